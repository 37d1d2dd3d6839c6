#pragma once
#include "match/SimulatedPlayer.h"

// Another hand for each ball: now he runs with sense, now he presses as fast as he can, now he lets the ball go.
class ManyHands {
public:
    SimulatedPlayer Hand;
    void Change();
    void Bat();
    void CallRuns();

private:
    bool Leaves = false;
    std::array<float, 3> Taps{}; // RUN, GO BACK and DIVE: how likely in a frame. Without any he runs with sense
};
