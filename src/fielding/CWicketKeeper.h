#pragma once
#include "fielding/CFielder.h"
#include "fielding/WicketKeeperRecords.h"

// Behind the striker's stumps, facing the bowler: smaller x is his right. After a hit he may be the one who fields.
class CWicketKeeper : public CFielder {
public:
    using WicketKeeperAnimation = CAnimationEnums_WicketKeeperAnimation;

    Vec3 m_FastBowlerWicketKeeperPos{-0.69f, 0, 16}, m_MediumBowlerWicketKeeperPos{-0.69f, 0, 14},
        m_SpinnerBowlerWicketKeeperPos{-0.69f, 0, 11};
    float m_ShotAnimationWeight = 0;               // how far to his side the gloves reach; up to the stumps he crouches
    float m_WicketkeeperWaitingForThrowWeight = 0; // degrees
    float m_MovementWeight = 0;                    // 0: to his left, 1: to his right
    float m_AnimationTargetSpeed = 1;              // of the next clip
    Ref<SceneObject> m_RightHandTransform, m_LeftHandTransform;
    CWicketKeeperAnimationData m_RunoutCatchAnimation;
    bool m_SpinnerPosition = false;                         // he stands up to the stumps
    int m_CatchBallCount = 0, m_StumpingCompletedCount = 0; // of this ball: clips may tell twice
    bool m_IsWKLerp = false;                                // he may slide to the side

    CWicketKeeper();
    void OnStart() override;
    using CFielder::PlayAnimation;
    void PlayAnimation(WicketKeeperAnimation animation);
    void ResetAllAnimations();
    void SetWicketkeeperAnimation(int a_Hash);
    void SetSpeed();                        // of the last throw's take
    void SetDefaultPosition();              // back for pace, up to the stumps for spin
    Ref<SceneObject> HandTransform() const; // the glove that the ball goes into
    void SetWicketKeeperAngle();            // where the hit ball went
    void CanMove(bool canMove);             // by a slide; otherwise his clips move him
    void MoveWicketKeeper(float seconds, float x) { Run(SlideWicketkeeperXDirection(seconds, x)); }
    Routine SlideWicketkeeperXDirection(float seconds, float x);
    void Reset_WicketKeeperState();
    void ResetCounters() { m_CatchBallCount = m_StumpingCompletedCount = 0; }
    void DetroyAnimationControllers() { m_FielderRunTimeAnimController = nullptr; }

    // Of his clips
    void AnimEventCatchTheBall();
    void AnimEventCatchTheThrow();
    void AnimEventOnStumpingCompleted(); // the end of a take
    void AnimEventOnRunoutStumpingCompleted();
    void Debug_ForceCallback() { AnimEventOnStumpingCompleted(); }

protected:
    void Awake() override;

private:
    void HearGloves();
    void InvokeDelayResetThisBall();
    Routine GoOnAtATap();
};
