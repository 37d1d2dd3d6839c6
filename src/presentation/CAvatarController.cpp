/*
 * Registers the skeleton names of the roles as described fields, and turns an object a little
 * further in each frame.
 */
#include "presentation/CAvatarController.h"

#include "platform/core/Describe.h"

DESCRIBE(CAvatarController, m_BatsmanAvatar, m_BowlerAvatar, m_WicketkeeperAvatar, m_FielderAvatar, m_UmpireAvatar)
DESCRIBE(CRotateBody, m_speed)

void CRotateBody::Awake() { m_transform = &Object(); }

// Needs `Awake` to have run, which stores the object that is turned here.
void CRotateBody::Update() {
    Vec3 angles = ToEuler(m_transform->Rotation());
    // An angle per frame, not per second: with a speed of 2, sixty frames turn the object by 120,
    // whether they take one second or two.
    angles.y += m_speed;
    m_transform->SetRotation(FromEuler(angles));
}
