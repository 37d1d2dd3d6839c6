// The ball of the one-over online match. The master device simulates its path; the other device only shows the positions that it
// receives.
#pragma once
#include "netmatch/BallTrajectory.h"

class Trail;

namespace tAvmo::CricketGame {}
namespace tAvmo::CricketGame::Entities {
class BallEntity : public Behaviour {
public:
    Ref<Trail> m_Trail;
    GameLogic::BallTrajectory Trajectory;
    GameLogic::StateTimelineSampler<GameLogic::BallTrajectoryArc> TrajectorySampler{Trajectory};
    // The position in the last update. Together with the current one, it tells whether the ball has just crossed a line such as
    // the boundary.
    Vec3 PreviousPosition{0};

    float TrajectoryElapsedSeconds() const { return TrajectorySampler.ElapsedSeconds; }
    Vec3 CurrentPosition() const { return Object().Position(); }
    void OnTick(float dt);
    void ClearTrajectory();
    // Removes the part of the path that lies ahead, so that new arcs continue from the ball's current position.
    void TrimTrajectory();
    void AttachTo(Ref<PlayerEntity> player);
    void LaunchBounceAtAndSpin(Vec3 launchPosition, Vec2 bounce_xz, float launchSpeed, float spinDeviationDegrees);
    GameLogic::BallTrajectoryArc LaunchBounceAt(Vec3 launchPosition, Vec3 bouncePosition, float launchSpeed);
    void SetVisible(bool isVisible);
    void RPC_SetTrailEnabled(bool isEnabled);
    void RPC_SetBallVisible(bool isVisible);
    // Plays the sound of a catch, or else of the ball touching the pitch.
    void RPC_OnTouched(bool isInHands);

protected:
    void Awake() override;
    void LateUpdate() override;

private:
    void OnTrajectoryArcEntered(int index);
    void UpdatePosition();
};
} // namespace tAvmo::CricketGame::Entities
