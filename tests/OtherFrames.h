// Tests can be run as on a device that draws less evenly: FRAME=15 gives that many pictures a second, FRAME=uneven pictures of 8
// to 70 ms, FRAME=hiccup 60 a second, of which one in a hundred lasts up to two seconds. Long frames are gone through in parts,
// but not by a device that is too slow for that: WHOLE=1.
#pragma once

struct OtherFrames {
    static inline float SincePicture = 0; // seconds
};
