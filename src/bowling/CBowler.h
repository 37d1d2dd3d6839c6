#pragma once
#include "fielding/CFielder.h"

class CBowler : public CFielder { // the bowler of the current over; after the release this player fields like the others
public:
    Ref<SceneObject> m_FootStepTransform, m_OtherFoot, m_parentBoneTransform; // the bowler's feet and the root of the body
    float m_lastSpeed = 1;                                                    // animation speed before `PauseRunningAnimation`
    Vec3 BallReleasePosition{0}; // position of the ball at the release, for the current action and side of the wicket

    Vec3 BowlerPosition() const;
    // switches root motion off for a moment, because the animation would overwrite the position
    void SetBowlerPosition(Vec3 position);
    Ref<SceneObject> GetBowlersHandTransform() const; // the hand that holds the ball, left or right
    Ref<SceneObject> GetBowlersBodyTransform() const { return m_parentBoneTransform; }
    Ref<SceneObject> GetBowlersFootTransform() const { return m_FootStepTransform; }
    void AnimEventDetachBall(); // the three `AnimEvent` functions are called by events in the animation clips
    void AnimEventJumpedForBowling();
    void AnimEventBowlerLandedAfterJump();

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility. Defined in src/older.
    void PauseRunningAnimation();
    void ResumeRunningAnimation();
};
