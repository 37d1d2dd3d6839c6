#pragma once

// How a camera that stands still keeps the ball and the ground below it in the picture, with the nearest fielder or the rope when
// they are not too far away.
struct BallFraming {
    Vec3 Aim{0};    // a point to look at
    float Lens = 0; // degrees up and down
    static BallFraming For(Vec3 eye, Vec3 ball, float narrowest, bool withRope = true);
};
