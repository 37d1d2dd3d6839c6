// The game has its own rules for whether the ball meets the bat, and where it flies then. As drawn, a missed ball could fly
// through the bat, and a struck one through the striker. So the drawn bat or ball gives way by a few centimetres.
#pragma once

class CBatsman;

class ClosePass {
public:
    // For each frame in which the ball comes and the bat will miss it. `ball`: where it is drawn.
    void TurnBatAside(const CBatsman& striker, Vec3 ball);
    // How far beside its path a struck ball is drawn now, `seconds` after the contact. `path`: where it is drawn otherwise.
    static Vec3 AroundStriker(const CBatsman& striker, float seconds, const std::function<Vec3(float seconds)>& path);

private:
    Vec3 LastBall{0}, LastSpeed{0}; // relative to the bat, in the bat's axes
    double LastFrameTime = 0;
    size_t Side = 0; // where the ball passes the blade
    float Angle = 0; // by which the bat is turned, in radians
};
