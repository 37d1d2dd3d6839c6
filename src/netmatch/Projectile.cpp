/*
 * Solves motion under constant acceleration in closed form, with no state kept between calls. A
 * launch velocity is found from a target and a speed, travel times come from the roots of the
 * quadratic for height, and `Kinematics` then gives displacement, position and velocity at a
 * chosen time. Gravity and deceleration are signed, so a downward pull is a negative `gravity_y`.
 * Where no real solution exists, the functions either throw or, in the overload with two output
 * times, return false.
 */
#include "netmatch/Projectile.h"

#include "foundation/CUtilities_Ranges.h"

using Describing::NumberToText;

namespace tAvmo::CricketGame {
namespace {
// Returns the later of the two times at which a body passes `to`. For a ball in the air, that is on its way down.
std::optional<float> LaterCrossingTime(float from, float velocity, float to, float acceleration) {
    // The squared velocity at `to`. A negative value means that the body turns back before it gets
    // there. From 2 with velocity 3 to 0 at acceleration -10, it is 9 + 40 = 49, the roots are
    // -0.4 and 1, and 1 is returned.
    const float square = velocity * velocity + 2 * acceleration * (to - from);
    // Written as a negated comparison so that NaN is rejected too.
    if (!(square >= 0)) return {};
    // Which root is later depends on the sign of the acceleration, so the larger one is taken
    // instead of a fixed one.
    return std::max((std::sqrt(square) - velocity) / acceleration, (-velocity - std::sqrt(square)) / acceleration);
}
} // namespace

namespace GameLogic {
Vec3 Projectile::CalcInitialVelocity(Vec3 initialPos, Vec3 finalPos, float initialSpeed, float gravity_y) {
    if (initialPos == finalPos || initialSpeed <= 0) return Vec3(0);
    const Vec3 way = finalPos - initialPos, onGround = VectorUtils::OnGround(way);
    const float x = glm::length(onGround), square = initialSpeed * initialSpeed;
    // The discriminant of the equation for the tangent of the launch angle. With speed 10, gravity
    // -10 and a level target 6 away, it is 10000 - 3600 = 6400.
    const float reach = square * square + gravity_y * (2 * way.y * square - gravity_y * x * x);
    if (!(reach >= 0)) throw std::runtime_error("No solution!");
    // Subtracting the root selects the flatter path; adding it would give the lob. In the example
    // above, atan2(100 - 80, 60) is about 18 degrees, against about 72 for the lob.
    const float elevation = std::atan2(square - std::sqrt(reach), -gravity_y * x);
    return (Normalised(onGround) * std::cos(elevation) + Vec3(0, std::sin(elevation), 0)) * initialSpeed;
}

// Relies on the horizontal velocity being constant during the flight, so height and gravity play
// no part.
float Projectile::CalcTimeOfTravel(Vec3 launchPosition, Vec3 bouncePosition, Vec3 launchVelocity) {
    const Vec3 way = bouncePosition - launchPosition;
    // Computed from the distance along x or z, whichever is longer. The shorter one may be zero, such as z in a throw straight
    // across the pitch.
    return std::abs(way.x) > std::abs(way.z) ? way.x / launchVelocity.x : way.z / launchVelocity.z;
}

float Projectile::CalcTimeToRest(float speed, float deceleration) {
    if (!(deceleration < 0)) throw std::invalid_argument("Deceleration=" + NumberToText(deceleration) + " must < 0!");
    // The minus sign cancels that of the deceleration: speed 6 at -2 comes to rest after 3
    // seconds.
    return -speed / deceleration;
}

float Projectile::CalcTimeOfTravelFromHeights(float initialHeight, float initialVelocity_y, float finalHeight, float gravity_y) {
    if (const auto time = LaterCrossingTime(initialHeight, initialVelocity_y, finalHeight, gravity_y)) return *time;
    throw std::runtime_error("No solutions. h0=" + NumberToText(initialHeight) + " h1=" + NumberToText(finalHeight) +
                             " u=" + NumberToText(initialVelocity_y));
}

// Gives both crossings instead of only the later one, and reports failure by returning false.
// Under negative gravity, `time0` is the crossing on the way up and may lie before the launch, and
// `time1` is the one on the way down. Thrown up at 10 from height 0 with gravity -10, the ball is
// at height 0 at times 0 and 2.
bool Projectile::CalcTimeOfTravelFromHeights(float initialHeight, float initialVelocity_y, float finalHeight, float gravity_y,
                                             float& time0, float& time1) {
    // Set before the check, so that both outputs are NaN when the result is false.
    time0 = time1 = std::numeric_limits<float>::quiet_NaN();
    const float square = initialVelocity_y * initialVelocity_y + 2 * gravity_y * (finalHeight - initialHeight);
    if (gravity_y == 0 || !(square >= 0)) return false;
    time0 = (std::sqrt(square) - initialVelocity_y) / gravity_y;
    time1 = (-initialVelocity_y - std::sqrt(square)) / gravity_y;
    return true;
}
} // namespace GameLogic

namespace Physics {
Vec3 Kinematics::CalcDisplacement(Vec3 startVelocity, Vec3 acceleration, float time) {
    return startVelocity * time + acceleration * (time * time / 2);
}
Vec3 Kinematics::CalcPosition(Vec3 startPosition, Vec3 startVelocity, Vec3 acceleration, float time) {
    return startPosition + CalcDisplacement(startVelocity, acceleration, time);
}
Vec3 Kinematics::CalcVelocity(Vec3 startVelocity, Vec3 acceleration, float time) { return startVelocity + acceleration * time; }
// Works along one axis and for either sign of acceleration: from 0 to 2 with velocity 3 and
// acceleration 10, the roots are -1 and 0.4, and 0.4 is returned.
float Kinematics::CalcTimeOfTravel(float startPosition, float startVelocity, float finalPosition, float acceleration) {
    if (const auto time = LaterCrossingTime(startPosition, startVelocity, finalPosition, acceleration)) return *time;
    throw std::runtime_error("No solutions. x0=" + NumberToText(startPosition) + " u=" + NumberToText(startVelocity) +
                             " x1=" + NumberToText(finalPosition) + " a=" + NumberToText(acceleration));
}
} // namespace Physics
} // namespace tAvmo::CricketGame
