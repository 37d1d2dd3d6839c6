// Which frames of a drawn match take longest, and what the game does in them.
#pragma once

struct Frames {
    static void Watch(); // from now on, on this thread
    static void Tell();  // the longest of the simulation and of the drawing
};
