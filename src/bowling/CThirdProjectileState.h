// The ball's state after it was hit, until a fielder takes it or it reaches the boundary.
#pragma once
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "bowling/CPredictProjectile.h"

namespace QB {
class CFieldingAIData;
}

class CThirdProjectileState : public CBallState {
public:
    float m_CumTime = 0; // seconds since the shot
    // the ball's path; the fielders compute it in the same way, so they expect the ball where it really goes
    CPredictProjectile PredictedFlight;
    bool startFixUpdate = false;
    // Sounds and commentary that were already played for this shot
    bool m_IsOnLofShotCheerSoundPlayed = false, m_IsOutFieldSoundPlayed = false, m_IsOutFieldCommentaryPlayed = false;
    bool m_IsBoundaryHitSfxPlayed = false, m_CatchVocalPlayed = false;
    Vec3 _tempStartPos{0}; // start of the last shot, stored so that its replay begins at the same point
    float _tempTime = 0;   // seconds until the last shot first landed, also stored for its replay

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    Vec3 GetBallPositionByHeight(float seconds);
    void InvokeTriggerTimingPopup();
    void BounceOff(Vec3 place, Vec3 normal); // in a drill, the ball bounces off an obstacle at `place`

private:
    void BounceOffRopeOrBanner(Vec3 place);
    void RecordBoundaryInNets(bool hitsRope);
    void PlayCommentary(Vec3 place, const QB::CFieldingAIData& decision);
    void PlayCrowdReaction(Vec3 place, const QB::CFieldingAIData& decision);
};
