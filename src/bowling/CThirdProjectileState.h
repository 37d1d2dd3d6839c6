// The hit ball, until somebody takes it.
#pragma once
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "bowling/CPredictProjectile.h"

namespace QB {
class CFieldingAIData;
}

class CThirdProjectileState : public CBallState {
public:
    float m_CumTime = 0;       // seconds since the shot
    CPredictProjectile Flight; // the same arithmetic as the fielders'
    bool startFixUpdate = false;
    // What is said and cheered once in a flight
    bool m_IsOnLofShotCheerSoundPlayed = false, m_IsOutFieldSoundPlayed = false, m_IsOutFieldCommentaryPlayed = false;
    bool m_IsBoundaryHitSfxPlayed = false, m_CatchVocalPlayed = false;
    Vec3 _tempStartPos{0}; // of the last live flight: its replay begins there
    float _tempTime = 0;   // and lands at the same time

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    Vec3 GetBallPositionByHeight(float seconds);
    void InvokeTriggerTimingPopup();
    void BounceOff(Vec3 place, Vec3 normal); // something in its way, in a drill

private:
    void CheckBoundary(Vec3 place);
    void CheckBoundaryOfNets(bool hitsRope);
    void Comment(Vec3 place, const QB::CFieldingAIData& decision);
    void Cheer(Vec3 place, const QB::CFieldingAIData& decision);
};
