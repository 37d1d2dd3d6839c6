// The ball's state at the moment of contact: computes the shot, then changes to `ThirdProjectile` within the same frame.
#pragma once
#include "bowling/BallPath.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"

class CBallBatHit : public CBallState {
public:
    // direction, force and elevation of the shot that debug settings can play in place of the real one
    float X_DirectionVal = 0, Y_DirectionVal = 0, Z_DirectionVal = -1, m_ForceMagnitude = 30, m_ElevationAngle = 20;
    CProjectileDataWithDirectionElevation m_shot2, m_shot;

    void Initialize() override;
    void OnEnter() override;
    void SetVerticalEdgeShots();
    void SetHorizontalEdgeShots();
    void PlayBallBatHitSound();
    static bool IsDefensiveBallHit();
    static void PlayCheerSfxOnBallBatHit();
    void CheckForResetForNets();
    static Routine ResetBall(float seconds, bool isWatched);

private:
    static Vec3 DeflectMistimedLoft(Vec3 way);
    void ApplyPlayedShot();
    void ApplyReplayedShot(const struct CBallDataVO& ball);
    void ApplyDebugShot();
    void NotifyShotPlayed();
};
