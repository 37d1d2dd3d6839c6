#pragma once
#include "platform/maths/Maths.h"

namespace tAvmo::CricketGame {
// Shows the play from behind the bowler until the ball is hit, then follows the ball.
class CameraSystem : public Behaviour {
public:
    Ref<SceneObject> m_BowlingCamera, m_PitchCamera;
    // Stands in the middle of the pitch and is turned to match the direction of the shot.
    Ref<SceneObject> m_ShotCameraOrigin;
    void OnNewBall();
    void OnBallHit(Vec3 ballDirection);
};
} // namespace tAvmo::CricketGame
