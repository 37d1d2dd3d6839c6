// What an eye sees only when it is told where to look: feet that slide, a ball beside the bat, people who jump for one frame.
#pragma once

struct Looks {
    static void Watch(); // from now on, as the frames are drawn
    static bool Tell();  // whether bat and ball meet
};
