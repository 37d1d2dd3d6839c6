// The game has its own rules for whether the ball meets the bat. As drawn, a missed ball could fly through the bat, so the drawn
// bat gives way by a few centimetres.
#pragma once

class CBatsman;

class ClosePass {
public:
    // For each frame in which the ball comes and the bat will miss it. `ball`: where it is drawn.
    void TurnBatAside(const CBatsman& striker, Vec3 ball);

private:
    Vec3 LastBall{0}, LastSpeed{0}; // relative to the bat, in the bat's axes
    double LastFrameTime = 0;
    size_t Side = 0; // where the ball passes the blade
    float Angle = 0; // by which the bat is turned, in radians
};
