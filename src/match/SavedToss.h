// The result of the toss, saved at once, so that the user cannot repeat an unwelcome toss by leaving the match before its first
// ball.
#pragma once

struct SavedToss {
    bool HasUserWonToss = false;
    std::optional<bool> DoesUserBatFirst; // empty until the winner of the toss has chosen

    void Save() const;
    static std::optional<SavedToss> Load();
    static void Delete(const std::string& matchFile); // called when the first ball has been played, or when the match is given up
};
