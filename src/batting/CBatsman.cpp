#include "batting/CBatsman.h"

#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"

void CBatsman::AssignControllerAndAvatar(bool) { NOT_BUILT(); }
void CBatsman::DetroyAnimationControllers(bool) { NOT_BUILT(); }
void CBatsman::PlayAnimation(CAnimationEnums::BatsmanAnimation, bool) { NOT_BUILT(); }
void CBatsman::SetBasicValues() { NOT_BUILT(); }
void CBatsman::SetDefaultResourceForBatsman() { NOT_BUILT(); }
float CBatsman::GetStrikerElevationAngle() {
    NOT_BUILT();
    return 0;
}
void CBatsman::ResetStriker() { NOT_BUILT(); }
void CBatsman::ResetNonStriker() { NOT_BUILT(); }

DESCRIBE(CBatsman, m_FootSteps, m_RightHandBone, m_LeftHandBone, m_Box1, m_Box2, m_Box3, m_Box4, m_Box5, m_capsule1, m_capsule2)
