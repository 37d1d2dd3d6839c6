#include "bowling/CPredictProjectile.h"
#include "bowling/BallPath.h"
#include "bowling/CBallModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Shot.h"
#include "data/GameplayConstants.h"
#include "match/CGameModuleHandler.h"

using Ball = GameplayConstants::Config::Ball;

void CPredictProjectile::SetPredictionParameters(const CProjectileDataWithDirectionElevation& shot) {
    m_startPos = shot.m_vecStartPos;
    m_DirectionOfShot = shot.m_vecDirection;
    m_magnitude = shot.m_forceMagnitude;
    m_elevationAngle = shot.m_elevationAngle;
    ResetPredictionparameters();
    CalculateInitialVelocity();
}
void CPredictProjectile::ResetPredictionparameters() {
    m_CumulativeTrajectoriesTime = 0;
    bounceCount = 0;
    StartRollingTheBall = false;
}
void CPredictProjectile::CalculateInitialVelocity() {
    StartFlight(CBallModuleHandler::CalculateShotDirection(m_DirectionOfShot.x, m_DirectionOfShot.z, m_elevationAngle) *
                m_magnitude);
}
void CPredictProjectile::BounceOff(Vec3 place, Vec3 normal, float keptSpeedShare) {
    Vec3 back = glm::reflect(m_CurrentVelocity, normal) * keptSpeedShare;
    if (StartRollingTheBall) back.y = 1.5f; // even a rolling ball jumps a little when it hits a hard object
    ResetPredictionparameters();
    m_startPos = m_CurrentPos = place;
    StartFlight(back);
}
void CPredictProjectile::StartFlight(Vec3 velocity) {
    m_InitialVelocity = m_IntialSavedVelocity = velocity;
    m_FirstProjectileTime = GetProjectileTimeToReachGround(m_InitialVelocity, m_startPos);
    m_CumulativeTrajectoriesTime = m_previousTrajectoryTime = m_CurrentProjectileTime = m_FirstProjectileTime;
    const float seconds = m_FirstProjectileTime;
    FirstLandingPoint = m_startPos + m_InitialVelocity * seconds + CGameSettings::m_GravityVector * (seconds * seconds / 2);
}

float CPredictProjectile::GetProjectileTimeToReachGround(Vec3 velocity, Vec3 position) {
    const float gravity = std::abs(CGameSettings::m_GravityVector.y);
    const float climb = velocity.y / gravity; // seconds to the highest point; negative if the ball is already falling
    m_MaxHeightOfBallDuringProjectile = position.y + velocity.y * velocity.y / (2 * gravity);
    if (m_MaxHeightOfBallDuringProjectile <= CGameSettings::m_MinBounceRoll) StartRollingTheBall = true;
    return climb + std::sqrt(2 * std::max(m_MaxHeightOfBallDuringProjectile, 0.0f) / gravity);
}
Vec3 CPredictProjectile::GetBallPositionByVelocity(Vec3 start, Vec3 velocity, float seconds) {
    finalPosition = start + velocity * seconds + CGameSettings::m_GravityVector * (seconds * seconds / 2);
    m_CurrentVelocity = velocity + CGameSettings::m_GravityVector * seconds;
    if (finalPosition.y <= CGameSettings::m_ballRadius || StartRollingTheBall) finalPosition.y = CGameSettings::m_ballRadius;
    return finalPosition;
}
bool CPredictProjectile::CheckForBallStop() const { return glm::length(m_IntialSavedVelocity) < Ball::StoppingMagnitude; }

Vec3 CPredictProjectile::GetBallPositionByTime(float seconds) {
    if (seconds <= m_FirstProjectileTime) return GetBallPositionByVelocity(m_startPos, m_InitialVelocity, seconds);
    if (CheckForBallStop()) return finalPosition;
    if (seconds > m_CumulativeTrajectoriesTime) {
        m_previousTrajectoryTime = m_CumulativeTrajectoriesTime;
        UpdateVelocityAndStartPosAfterBounceNew();
    }
    return GetBallPositionByVelocity(m_startPos, m_IntialSavedVelocity, seconds - m_previousTrajectoryTime);
}

void CPredictProjectile::UpdateVelocityAndStartPosAfterBounceNew() {
    m_startPos = m_CurrentPos = GetBallPositionByVelocity(m_startPos, m_IntialSavedVelocity, m_CurrentProjectileTime);
    const Vec3 landing = m_IntialSavedVelocity + CGameSettings::m_GravityVector * m_CurrentProjectileTime;
    const auto module =
        CGameModuleHandler::Instance() ? CGameModuleHandler::Instance()->BallModuleHandler() : Ref<CBallModuleHandler>();
    float bounce = module ? module->m_BounceFactorThirdProjectile : CBallModuleHandler::DefaultVerticalBounceFactor;
    const float keeps = module ? module->m_SpeedFactorThirdProjectile : CBallModuleHandler::DefaultSpeedFactor;
    if (CGameSettings::ShotType == CGameSettings::EShotType::Grounded && bounceCount <= 6) bounce *= Ball::GroundedShotFriction;
    constexpr float Grass = 4; // metres a second that a rolling ball loses in each second
    const float along = glm::length(Vec2(landing.x, landing.z));
    const float left = StartRollingTheBall && along > 0 ? std::max(0.0f, 1 - Grass * m_CurrentProjectileTime / along) : keeps;
    m_IntialSavedVelocity = {landing.x * left, -landing.y * bounce, landing.z * left};
    m_CurrentProjectileTime = GetProjectileTimeToReachGround(m_IntialSavedVelocity, m_startPos);
    m_CumulativeTrajectoriesTime += m_CurrentProjectileTime;
    ++bounceCount;
}

float CPredictProjectile::CalculateAngleOfImpact(Vec3 velocity) { return glm::degrees(std::atan(velocity.y / velocity.x)); }
bool CPredictProjectile::SolveQuadratic(float a, float b, float c, float& first, float& second) {
    const float inside = b * b - 4 * a * c, root = std::sqrt(std::abs(inside));
    if (inside < 0) {
        first = -b / (2 * a);
        second = root / (2 * a);
        return false;
    }
    first = (root - b) / (2 * a);
    second = (-b - root) / (2 * a);
    return true;
}
