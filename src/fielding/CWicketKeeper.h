#pragma once
#include "fielding/CFielder.h"
#include "fielding/WicketKeeperRecords.h"

// The wicketkeeper stands behind the striker's stumps and faces the bowler: smaller x is the keeper's right. After a hit the
// keeper may be the one who fields the ball.
class CWicketKeeper : public CFielder {
public:
    using WicketKeeperAnimation = CAnimationEnums_WicketKeeperAnimation;

    Vec3 m_FastBowlerWicketKeeperPos{-0.69f, 0, 16}, m_MediumBowlerWicketKeeperPos{-0.69f, 0, 14},
        m_SpinnerBowlerWicketKeeperPos{-0.69f, 0, 11};
    // Blend weight: how far the gloves reach to the side. In the waiting pose, 1 is the crouch close to the stumps.
    float m_ShotAnimationWeight = 0;
    float m_WicketkeeperWaitingForThrowWeight = 0; // degrees; the direction that the waiting pose faces
    float m_MovementWeight = 0;                    // 0: the clip steps to the left, 1: to the right
    float m_AnimationTargetSpeed = 1;              // speed factor for the next clip
    Ref<SceneObject> m_RightHandTransform, m_LeftHandTransform;
    CWicketKeeperAnimationData m_RunoutCatchAnimation;
    bool m_SpinnerPosition = false; // true if the wicketkeeper stands close to the stumps, as for a spinner
    // How often the clip has reported the catch and its end for this ball. It may report twice; only the first time counts.
    int m_CatchBallCount = 0, m_StumpingCompletedCount = 0;
    bool m_IsWKLerp = false; // true while the wicketkeeper may slide sideways

    CWicketKeeper();
    void OnStart() override;
    using CFielder::PlayAnimation;
    void PlayAnimation(WicketKeeperAnimation animation);
    void ResetAllAnimations();
    void SetWicketkeeperAnimation(int a_Hash);
    void SetSpeed();                        // uses the speed that was computed for taking the last throw
    void SetDefaultPosition();              // far behind the stumps for fast bowling, close to them for spin
    Ref<SceneObject> HandTransform() const; // the glove that will take the ball
    void SetWicketKeeperAngle();            // turns the waiting pose to where the ball was hit
    void CanMove(bool canMove);             // true: sliding moves the wicketkeeper; false: the animation clips do
    void MoveWicketKeeper(float seconds, float x) { Run(SlideWicketkeeperXDirection(seconds, x)); }
    Routine SlideWicketkeeperXDirection(float seconds, float x);
    void Reset_WicketKeeperState();
    void ResetCounters() { m_CatchBallCount = m_StumpingCompletedCount = 0; }
    void DetroyAnimationControllers() { m_FielderRunTimeAnimController = nullptr; }
    std::optional<ComingCatch> FindComingCatch() const override;

    // Called at marked frames of animation clips
    void AnimEventCatchTheBall();
    void AnimEventCatchTheThrow();
    // called at the end of the clip that takes a delivery, even if the wicketkeeper missed it
    void AnimEventOnStumpingCompleted();
    void AnimEventOnRunoutStumpingCompleted();
    void Debug_ForceCallback() { AnimEventOnStumpingCompleted(); }

protected:
    void Awake() override;

private:
    void PlayGloveSound();
    void InvokeDelayResetThisBall();
    Routine EndBallOnTap();
};
