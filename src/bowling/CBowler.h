#pragma once
#include "fielding/CFielder.h"

class CBowler : public CFielder { // the one who bowls this over; after the release he fields like the others
public:
    Ref<SceneObject> m_FootStepTransform, m_OtherFoot, m_parentBoneTransform; // his feet and his body
    float m_lastSpeed = 1;                                                    // of his animation, while it stands still
    Vec3 BallReleasePosition{0};                                              // of his action, on the side that he bowls from

    Vec3 BowlerPosition() const;
    void SetBowlerPosition(Vec3 position);            // also while his animation drives him
    Ref<SceneObject> GetBowlersHandTransform() const; // that holds the ball
    Ref<SceneObject> GetBowlersBodyTransform() const { return m_parentBoneTransform; }
    Ref<SceneObject> GetBowlersFootTransform() const { return m_FootStepTransform; }
    void AnimEventDetachBall(); // these three: of his clips
    void AnimEventJumpedForBowling();
    void AnimEventBowlerLandedAfterJump();

    // Older names, which nothing here calls
    void PauseRunningAnimation();
    void ResumeRunningAnimation();
};
