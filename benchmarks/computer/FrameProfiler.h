// Finds the slowest frames of a match that is drawn, and the functions in which they spend their time.
#pragma once

struct FrameProfiler {
    static void Start();       // begins to sample the current thread
    static void PrintReport(); // prints the slowest frames, once by simulation time and once by drawing time
};
