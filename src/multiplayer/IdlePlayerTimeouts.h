// Limits how long one user of a match may keep the other waiting. Both devices measure the waiting times: the bowler's device
// shows a countdown, and the batsman's device ends the match if the bowler is still connected but no longer plays.
#pragma once

class IdlePlayerTimeouts {
public:
    void Update(float seconds); // called once per frame of an online match
    // Seconds left to bowl this ball, including the time for placing the fielders and aiming. Touching the controls does not add
    // any time.
    float SecondsLeftToBowl() const;
    bool IsOpponentIdle() const; // the opponent is still connected, but has not played for too long
    // Whether the opponent may end the match because the bowler takes too long. On the bowler's own device this is true some
    // seconds earlier, because the opponent's device may have measured more time.
    bool IsBowlerLate() const;

private:
    // Innings, balls, runs and so on. When one of them changes, the two waiting times start again from 0.
    std::array<int, 5> MatchProgressAtLastUpdate{};
    float SecondsWaitedForBowler = 0, SecondsWaitedForAnythingElse = 0;
    static bool IsWaitingForBowler();
};
