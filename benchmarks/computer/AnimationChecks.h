// Finds visual errors in a match: feet that slide over the ground, a ball that misses the bat, people who jump from one frame to
// the next.
#pragma once

struct AnimationChecks {
    static void Start();       // begins to check every frame
    static bool PrintReport(); // prints all errors; false if more than one hit in twenty looks wrong, or if there were no hits
};
