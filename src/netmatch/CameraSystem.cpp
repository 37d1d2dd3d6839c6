/*
 * Switches scene objects on and off to change from the delivery view to the shot view, and back
 * for the next ball.
 */
#include "netmatch/CameraSystem.h"

#include "netmatch/BallEntity.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

namespace tAvmo::CricketGame {
DESCRIBE(CameraSystem, m_BowlingCamera, m_PitchCamera, m_ShotCameraOrigin)

void CameraSystem::OnNewBall() {
    m_ShotCameraOrigin->SetActive(false);
    m_PitchCamera->SetActive(false);
    m_BowlingCamera->SetActive(true);
}
void CameraSystem::OnBallHit(Vec3 ballDirection) {
    m_BowlingCamera->SetActive(false);
    m_ShotCameraOrigin->SetActive(true);
    // The shot's direction turned a quarter on the ground: (0, 0, 1) gives (1, 0, 0). A nearly
    // vertical shot leaves almost no length, so the previous rotation is kept.
    const Vec3 across(ballDirection.z, 0, -ballDirection.x);
    if (glm::length(across) > 0.01f) m_ShotCameraOrigin->SetRotation(LookRotation(across));
    if (const auto ball = FindFirstInScenes<Entities::BallEntity>())
        m_PitchCamera->Get<VirtualCamera>()->Target = &ball->Object();
    m_PitchCamera->SetActive(true);
}
} // namespace tAvmo::CricketGame
