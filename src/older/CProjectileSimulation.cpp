/*
 * Predicts where a hit ball is at a given time by following it from arc to arc.
 * `SetPredictionParameters` must come first; `GetBallPositionByHeight` then evaluates the current
 * arc and, once its time is over, lands the ball and starts the next one. The state of the current
 * arc lives in `Flight`, so asking for a position can change later answers.
 */
#include "older/CProjectileSimulation.h"
#include "bowling/BallPath.h"
#include "bowling/CBallModuleHandler.h"
#include "data/CGameSettings_Delivery.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include <fmt/format.h>

namespace {
constexpr float VerticalBounceFactor = CBallModuleHandler::DefaultVerticalBounceFactor,
                HorizontalBounceFactor = CBallModuleHandler::DefaultSpeedFactor;
std::string Text(Vec3 v) { return fmt::format("({:.2f}, {:.2f}, {:.2f})", v.x, v.y, v.z); }
} // namespace

void CProjectileSimulation::SetPredictionParameters(CProjectileDataWithDirectionElevation shot) {
    // The shot begins at this object's position, whatever start the caller gave; the caller's copy
    // is not changed.
    shot.m_vecStartPos = Object().Position();
    Flight.SetPredictionParameters(shot);
    m_magnitude = shot.m_forceMagnitude;
}
// A returned height is either 0 or greater than the ball's radius.
Vec3 CProjectileSimulation::ClampToGround(Vec3 position) const {
    return {position.x, position.y <= CGameSettings::m_ballRadius ? 0 : position.y, position.z};
}
Vec3 CProjectileSimulation::GetBallPositionByHeight(float seconds) {
    if (seconds <= Flight.m_FirstProjectileTime)
        return ClampToGround(Flight.GetBallPositionByVelocity(Flight.m_startPos, Flight.m_InitialVelocity, seconds));
    if (ShouldStopBall()) return ClampToGround(Flight.finalPosition);
    if (seconds > Flight.m_CumulativeTrajectoriesTime) {
        // The end of the old arc must be saved before the bounce extends the total. If the total
        // is 2.0, `seconds` is 2.1 and the next arc lasts 1.5, the previous time becomes 2.0, the
        // total 3.5, and the new arc is evaluated at 0.1.
        Flight.m_previousTrajectoryTime = Flight.m_CumulativeTrajectoriesTime;
        UpdateVelocityAndStartPosAfterBounce();
    }
    return ClampToGround(Flight.GetBallPositionByVelocity(Flight.m_startPos, Flight.m_IntialSavedVelocity,
                                                          seconds - Flight.m_previousTrajectoryTime));
}

Vec3 CProjectileSimulation::LandAndGetImpactVelocity() {
    // Must run before `StartNextArc`, which replaces the velocity and duration read here. With
    // gravity at -9.8, an arc that starts upwards at 9.8 and lasts 2 seconds lands at 9.8 - 19.6 =
    // -9.8.
    const Vec3 velocity = Flight.m_IntialSavedVelocity + CGameSettings::m_GravityVector * Flight.m_CurrentProjectileTime;
    Flight.m_startPos = Flight.m_CurrentPos = ClampToGround(
        Flight.GetBallPositionByVelocity(Flight.m_startPos, Flight.m_IntialSavedVelocity, Flight.m_CurrentProjectileTime));
    return velocity;
}
// The flight time is computed from `m_startPos`, so the landing must already have moved it to the
// point of the bounce.
void CProjectileSimulation::StartNextArc(Vec3 velocity) {
    Flight.m_IntialSavedVelocity = velocity;
    Flight.m_CurrentProjectileTime = Flight.GetProjectileTimeToReachGround(velocity, Flight.m_startPos);
    Flight.m_CumulativeTrajectoriesTime += Flight.m_CurrentProjectileTime;
    ++Flight.bounceCount;
}
void CProjectileSimulation::UpdateVelocityAndStartPosAfterBounce() {
    const Vec3 before = LandAndGetImpactVelocity();
    m_magnitude *= HorizontalBounceFactor;
    const Vec3 away = CBallModuleHandler::CalculateShotDirection(Flight.m_DirectionOfShot.x, Flight.m_DirectionOfShot.z,
                                                                 Flight.m_elevationAngle) *
                      m_magnitude;
    DebugUtils::Log("VL : Third Projectile Changed Velocity before :: " + Text(before));
    // Only the horizontal parts of `away` are used. The height comes from the landing speed, whose
    // sign is turned so that the ball rises.
    StartNextArc({away.x, -before.y * VerticalBounceFactor, away.z});
    DebugUtils::Log("VL :" + Object().Name + " : " + Text(Flight.m_IntialSavedVelocity));
}
void CProjectileSimulation::UpdateVelocityAndStartPosAfterBounceNew() {
    const Vec3 landing = LandAndGetImpactVelocity();
    const float angle = std::abs(CPredictProjectile::CalculateAngleOfImpact(landing));
    // Flat landings keep more height: 30 degrees still gives 0.6, 60 gives 0.4, and anything
    // steeper gives no upward speed. A ball landing at 45 degrees with -10 downwards leaves with 4
    // upwards.
    const float bounce = angle <= 30 ? 0.6f : angle <= 60 ? 0.4f : 0;
    DebugUtils::Log(fmt::format("VL :{} : {}", Object().Name, glm::length(Vec2(landing.x, landing.z))));
    StartNextArc({landing.x * HorizontalBounceFactor, -landing.y * bounce, landing.z * HorizontalBounceFactor});
}

DESCRIBE(CProjectileSimulation)
