// The ball of the match between two devices. The master plans its way and walks it; the other device sees where it is.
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
    Vec3 PreviousPosition{0}; // tells which lines it has crossed

    float TrajectoryElapsedSeconds() const { return TrajectorySampler.ElapsedSeconds; }
    Vec3 CurrentPosition() const { return Object().Position(); }
    void OnTick(float dt);
    void ClearTrajectory();
    void TrimTrajectory(); // what is added next goes on from where the ball is
    void AttachTo(Ref<PlayerEntity> player);
    void LaunchBounceAtAndSpin(Vec3 launchPosition, Vec2 bounce_xz, float launchSpeed, float spinDeviationDegrees);
    GameLogic::BallTrajectoryArc LaunchBounceAt(Vec3 launchPosition, Vec3 bouncePosition, float launchSpeed);
    void SetVisible(bool isVisible);
    void RPC_SetTrailEnabled(bool isEnabled);
    void RPC_SetBallVisible(bool isVisible);
    void RPC_OnTouched(bool isInHands); // or on the pitch

protected:
    void Awake() override;
    void LateUpdate() override;

private:
    void OnArcEntered(int index);
    void UpdatePosition();
};
} // namespace tAvmo::CricketGame::Entities
