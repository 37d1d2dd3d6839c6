#pragma once
#include "platform/maths/Maths.h"

namespace tAvmo::CricketGame {
class CameraSystem : public Behaviour { // behind the bowler, until the ball is hit
public:
    Ref<SceneObject> m_BowlingCamera, m_PitchCamera;
    Ref<SceneObject> m_ShotCameraOrigin; // stands in the middle and is turned after the ball
    void OnNewBall();
    void OnBallHit(Vec3 ballDirection);
};
} // namespace tAvmo::CricketGame
