// One whole match in which the computer leads both sides, without a window.
#pragma once

struct MatchOrder {
    int Overs = 20;
    uint64_t Seed = 1;      // the same one gives the same match
    bool IsWordy = false;   // tells what the game logs
    bool IsTest = false;    // four innings in five days of so many overs
    bool IsDrawn = false;   // every frame, to find the long ones
    bool IsWatched = false; // for what looks wrong
    float Seconds = 0;      // of a drawn match, with its loading; 0: all of it
};

// Plays it in this process, which is used up then, and writes what happened: a line "ball ..." for each, a line "side ..." for
// each side in the order of batting (a test match: "day ..." at each stumps and "result ..."), "took" with the seconds of the
// match and of the processor, and "end" or "failed" with the reason. Gives the exit status.
int PlayMatch(const MatchOrder& order);
