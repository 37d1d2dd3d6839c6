#include "bowling/CBowler.h"

#include "platform/core/Describe.h"

Vec3 CBowler::BowlerPosition() const { return Object().Position(); }
void CBowler::SetBowlerPosition(Vec3 position) {
    SetRootMotionInAnimator(false);
    Object().SetPosition(position);
    SetRootMotionInAnimator(true);
}
Ref<SceneObject> CBowler::GetBowlersHandTransform() const {
    NOT_BUILT(); // the fielder's hands
    return &Object();
}

DESCRIBE(CBowler, m_FootStepTransform, m_parentBoneTransform)
