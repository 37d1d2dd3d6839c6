// Plays a whole match without a window, in which the AI plays for both teams.
#pragma once

struct MatchOptions {
    int Overs = 20;
    uint64_t Seed = 1;               // the same seed gives the same match
    bool ShouldPrintLog = false;     // prints the game's log to the standard error output
    bool IsTestMatch = false;        // a test match: four innings on five days of `Overs` overs each
    bool ShouldDrawFrames = false;   // draws every frame, to find the slowest ones
    bool ShouldCheckVisuals = false; // looks for visual errors
    float MaxGameSeconds = 0; // game time after which a drawn match ends, counted from the start of loading; 0: plays to the end
};

// Plays the match and ends this process with the exit status. Prints a line "ball ..." for each ball and a line "side ..." for
// each team in the order of batting; for a test match "day ..." at the end of each day and "result ..." instead. Then follow
// "took" with the seconds of game time and of processor time, and "end" or "failed" with the reason.
int PlayMatch(const MatchOptions& order);
