#pragma once

// Direction and field of view for a camera at a fixed position, so that it shows the ball and the ground below it. The nearest
// fielder and the boundary rope are included if they are close enough.
struct BallFraming {
    Vec3 Target{0};        // a point in the middle of the picture
    float FieldOfView = 0; // vertical field of view in degrees
    static BallFraming Compute(Vec3 eye, Vec3 ball, float narrowest, bool withRope = true);
};
