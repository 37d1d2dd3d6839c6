// Limits how long one user of a match may keep the other waiting. Both devices measure the same times: the bowler's device shows
// a countdown, and the other one ends the match if the bowler is still connected but does not play any more.
#pragma once

class IdleTimeouts {
public:
    void Update(float seconds); // called once per frame of an online match
    // Seconds left to bowl this ball, including the time for placing the field and aiming. Touching the controls does not extend
    // it.
    float SecondsLeftToBowl() const;
    bool IsOpponentIdle() const; // the opponent is still connected, but has not played for too long
    // Whether the time to bowl has run out. Both devices measure this time; the opponent's device may be slightly ahead.
    bool IsBowlerLate() const;

private:
    std::array<int, 5> LastMatchProgress{}; // innings, balls, runs and so on; the times below are reset when one of them changes
    float SecondsWaitedForBowler = 0, SecondsWaitedForOthers = 0; // seconds of waiting for the bowler, and for anything else
    static bool IsWaitingForBowler();
};
