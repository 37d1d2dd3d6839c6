// Runs the tests at another frame rate, set by the environment variable FRAME: "15" for 15 frames per second, "uneven" for frames
// of 8 to 70 ms, "hiccup" for 60 frames per second of which one in a hundred lasts up to two seconds. The game updates a long
// frame in several parts; WHOLE=1 updates it in one, as a device does that is too slow for more.
#pragma once

struct SimulatedFrameTimer {
    static inline float SecondsSinceSimulatedFrame = 0; // seconds of game time since the last simulated frame
};
