#pragma once
#include "platform/maths/Maths.h"

namespace tAvmo::CricketGame::GameLogic {
struct Projectile {
    // Of the two directions in which a ball of this speed reaches `finalPos`, returns the velocity of the flatter one. Throws "No
    // solution!" if the point is out of reach.
    static Vec3 CalcInitialVelocity(Vec3 initialPos, Vec3 finalPos, float initialSpeed, float gravity_y);
    static float CalcTimeOfTravel(Vec3 launchPosition, Vec3 bouncePosition, Vec3 launchVelocity);
    static float CalcTimeOfFlightBetweenBounces(Vec3 velocity, float gravity_y) { return -2 * velocity.y / gravity_y; }
    static float CalcTimeToRest(float speed, float deceleration);
    // Returns the time until the ball comes down through `finalHeight`.
    static float CalcTimeOfTravelFromHeights(float initialHeight, float initialVelocity_y, float finalHeight, float gravity_y);
    static bool CalcTimeOfTravelFromHeights(float initialHeight, float initialVelocity_y, float finalHeight, float gravity_y,
                                            float& time0, float& time1);
};
} // namespace tAvmo::CricketGame::GameLogic

namespace tAvmo::CricketGame::Physics {
struct Kinematics {
    static Vec3 CalcDisplacement(Vec3 startVelocity, Vec3 acceleration, float time);
    static Vec3 CalcPosition(Vec3 startPosition, Vec3 startVelocity, Vec3 acceleration, float time);
    static Vec3 CalcVelocity(Vec3 startVelocity, Vec3 acceleration, float time);
    static float CalcTimeOfTravel(float startPosition, float startVelocity, float finalPosition, float acceleration);
};
} // namespace tAvmo::CricketGame::Physics
