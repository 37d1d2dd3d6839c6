#pragma once
#include "match/SimulatedPlayer.h"

// A simulated player whose style changes with each ball: sensible running, random presses as fast as possible, or no stroke at
// all.
class RandomPlayer {
public:
    SimulatedPlayer Player;
    void ChooseRandomStyle();
    void Bat();
    void CallRuns();

private:
    bool ShouldLeaveBallAlone = false;
    // Probabilities per frame of pressing RUN, GO BACK and DIVE. If all are 0, the player runs sensibly.
    std::array<float, 3> RunningButtonPressProbabilities{};
};
