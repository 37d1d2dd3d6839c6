// A toss counts as soon as the coin lies: whoever leaves the match before its first ball finds it as it fell.
#pragma once

struct KeptToss {
    bool IsWon = false;              // by the user
    std::optional<bool> DoesUserBat; // once that has been chosen

    void Keep() const;
    static std::optional<KeptToss> OfThisMatch();
    static void Forget(const std::string& matchFile); // the match is under way, or given up
};
