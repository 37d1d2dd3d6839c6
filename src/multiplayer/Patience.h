// How long one player of a match may keep the other waiting. Both devices count alike: a bowler's own shows him when his time
// runs out, and the other one goes on without him when he is still there but plays no more.
#pragma once

class Patience {
public:
    void Turn(float seconds);  // once a frame of such a match
    float LeftToBowl() const;  // for this ball, whoever bowls: his field and his aim, however often he touches the controls
    bool IsOver() const;       // the other player has given up
    bool IsBowlerLate() const; // by this device's own count, which may run a little behind the other's

private:
    std::array<int, 5> Known{};           // how far the match has come
    float WithBowler = 0, WithOthers = 0; // seconds since then
    static bool IsWithBowler();
};
