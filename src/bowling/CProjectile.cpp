#include "bowling/CProjectile.h"
#include "bowling/BallPath.h"
#include "data/CGameSettings_Delivery.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"

void CProjectile::Awake() {
    m_rigidBody = Object().Get<Body>();
    if (!m_rigidBody) DebugUtils::Error(" Rigid Body not present ");
    SetEnabled(false);
}
void CProjectile::OnDisable() {
    if (!m_rigidBody) return;
    m_lastVelocity = m_rigidBody->Velocity;
    m_lastGravityOn = m_rigidBody->HasGravity;
    m_lastConstantForce = m_rigidBody->Force;
    m_lastConstantForceOn = m_lastConstantForce != Vec3(0);
    m_rigidBody->Force = Vec3(0);
    m_rigidBody->SetKinematic(false);
    m_rigidBody->Velocity = m_rigidBody->Spin = Vec3(0);
    m_rigidBody->HasGravity = false;
    Object().SetRotation(Quat(1, 0, 0, 0));
}

void CProjectile::StartProjectile(const CProjectileDataWithDirectionElevation& shot) {
    SetEnabled(true);
    if (!m_rigidBody) return;
    m_rigidBody->HasGravity = true;
    Object().SetPosition(shot.m_vecStartPos);
    Object().SetRotation(Quat(1, 0, 0, 0));
    m_directionShot = Normalised(shot.m_vecDirection);
    const Vec3 way = FromEuler({shot.m_elevationAngle, 0, 0}) * m_directionShot;
    m_rigidBody->AddVelocity(Vec3(way.x, std::abs(way.y), way.z) * shot.m_forceMagnitude);
}
void CProjectile::StartProjectile(const CProjectileDataWithDirectionForce& ballThrow) {
    SetEnabled(true);
    if (!m_rigidBody) return;
    Object().SetPosition(ballThrow.m_vecStartPos);
    const Vec3 target = ballThrow.useBounceForThrowing ? ballThrow.m_vecBouncePos : ballThrow.m_vecEndPos;
    m_rigidBody->AddVelocity(
        CalculateVelocityBySpeedAndGravity(ballThrow.m_vecStartPos, target, ballThrow.m_forceMagnitude, ballThrow.m_Gravity));
    m_rigidBody->HasGravity = !ballThrow.isBounced;
}

Vec3 CProjectile::CalculateVelocityBySpeedAndGravity(Vec3 origin, Vec3 target, float speed, float gravity) {
    // At least 1 km/h, so that a throw without speed, or to the ball's own position, does not divide by zero.
    constexpr float slowest = 1;
    const float metresASecond = std::max(speed, slowest) * 5 / 18;
    const float distance = glm::length(Vec2(target.x - origin.x, target.z - origin.z));
    return calculateBestThrowSpeedByGravity(origin, target, std::max(distance / metresASecond, 0.02f), gravity);
}
Vec3 CProjectile::calculateBestThrowSpeedByGravity(Vec3 origin, Vec3 target, float seconds, float) {
    const float fall = glm::length(CGameSettings::m_GravityVector);
    return {(target.x - origin.x) / seconds, (target.y - origin.y) / seconds + fall * seconds / 2,
            (target.z - origin.z) / seconds};
}

DESCRIBE(CProjectile)
