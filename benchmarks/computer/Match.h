// Plays a whole match without a window, in which the AI plays for both teams.
#pragma once

struct SimulatedMatchOptions {
    int Overs = 20;
    uint64_t Seed = 1;               // the same seed gives the same match
    bool ShouldPrintLog = false;     // prints the game's log to the standard error output
    bool IsTestMatch = false;        // a test match: four innings on five days of `Overs` overs each
    bool ShouldDrawFrames = false;   // draws every frame, to find the slowest ones
    bool ShouldCheckVisuals = false; // looks for visual errors, such as feet that slide
    // Ends the match after so many seconds of game time, counted from the start of loading. 0: plays to the end.
    float MaxGameSeconds = 0;
};

// Plays the match and ends this process with the exit status. Prints a line "ball ..." for each ball and a line "side ..." for
// each team in the order of batting. For a test match, it prints "day ..." at the end of each day and "result ..." at the end
// of the match instead. Then follow "took" with the seconds of game time and of processor time, and "end" or "failed" with the
// reason.
int PlayMatch(const SimulatedMatchOptions& order);
