// Finds the slowest frames of a match that is drawn, and the functions in which they spend their time.
#pragma once

struct Frames {
    static void Watch(); // begins to sample the current thread
    static void Tell();  // prints the slowest frames, once by simulation time and once by drawing time
};
