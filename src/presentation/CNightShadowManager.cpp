/*
 * Moves and turns flat shadow objects so that they follow a character. The night shadows are first
 * placed under both legs and then turned towards shared points, one for each pair of a left and a
 * right shadow. The blob shadow simply copies its target's position plus an offset. The shadow
 * caster restarts from the ground position in each update and then shifts and shrinks with the
 * jump height.
 */
#include "presentation/CNightShadowManager.h"

#include "platform/core/Describe.h"

DESCRIBE(CNightShadowManager, shadow_left_leg_front_side, shadow_left_leg_back_side, shadow_left_leg_left_side,
         shadow_left_leg_right_side, shadow_right_leg_front_side, shadow_right_leg_back_side, shadow_right_leg_left_side,
         shadow_right_leg_right_side, m_PlayerLeftLegRef, m_PlayerRightLegRef)
DESCRIBE(CBlobNightShadow, m_BlobNightShadow, m_Target, m_OffsetFromTarget)
DESCRIBE(CShadowCaster, m_MainCharacter, m_ShadowModel, m_SelfTransform, m_MaxJumpHeight, m_MinHeightScale)
DESCRIBE(CShadowParent, TrueParent)

void CNightShadowManager::OnGameUpdate(float a_fDeltaTime) {
    CObjectBehaviour::OnGameUpdate(a_fDeltaTime);
    constexpr float height = 0.006451f; // metres: just above the grass, which would otherwise hide the shadow
    // The order must match the offsets below, because both arrays are read with the same index.
    const std::array<std::pair<Ref<SceneObject>, Ref<SceneObject>>, 4> sides{
        {{shadow_left_leg_front_side, shadow_right_leg_front_side},
         {shadow_left_leg_back_side, shadow_right_leg_back_side},
         {shadow_left_leg_left_side, shadow_right_leg_left_side},
         {shadow_left_leg_right_side, shadow_right_leg_right_side}}};
    constexpr std::array<Vec3, 4> offsets{Vec3(1, 0, 1), Vec3(-1, 0, -1), Vec3(1, 0, -1), Vec3(-1, 0, 1)};
    const Vec3 left = m_PlayerLeftLegRef->Position(), right = m_PlayerRightLegRef->Position();
    // All shadows must be in place before the next loop, which reads their positions back.
    for (const auto& [leftShadow, rightShadow] : sides) {
        leftShadow->SetPosition({left.x, height, left.z});
        rightShadow->SetPosition({right.x, height, right.z});
    }
    for (size_t i = 0; i < sides.size(); ++i) {
        const auto& [leftShadow, rightShadow] = sides[i];
        // This is the midpoint of the pair plus the offset. With legs at x 0 and 0.4, z 0 and
        // offset (1, 0, 1), the target is x 1.2, z 1, so both shadows point to one spot.
        m_TargetPosition = (leftShadow->Position() + offsets[i] + rightShadow->Position() + offsets[i]) * 0.5f;
        leftShadow->SetRotation(GetLookAtRotation(leftShadow->Position(), m_TargetPosition));
        rightShadow->SetRotation(GetLookAtRotation(rightShadow->Position(), m_TargetPosition));
    }
}

Quat CNightShadowManager::GetLookAtRotation(Vec3 a_ObjectPosition, Vec3 a_TargetPosition) {
    m_LookAtDirection = a_TargetPosition - a_ObjectPosition;
    // Only the yaw of the direction is kept; the pitch is fixed at -90.
    return FromEuler({-90, ToEuler(LookRotation(m_LookAtDirection)).y, 0}); // the shadow lies flat on the ground
}

void CBlobNightShadow::Update() {
    if (m_BlobNightShadow && m_BlobNightShadow->IsActiveInScene() && m_Target)
        m_BlobNightShadow->SetPosition(m_Target->Position() + m_OffsetFromTarget);
}

void CShadowCaster::Update() {
    // Only the yaw is copied, so a leaning character does not tilt its shadow.
    m_ShadowModel->SetLocalRotation(FromEuler({0, ToEuler(m_MainCharacter->Rotation()).y, 0}));
    const Vec3 character = m_MainCharacter->Position();
    // Setting the position afresh keeps the shift below from adding up over the frames.
    m_SelfTransform->SetPosition({character.x, 0, character.z});
    const float height = m_MainCharacter->LocalPosition().y;
    if (height <= 0.1f) return;
    m_SelfTransform->SetLocalPosition(m_SelfTransform->LocalPosition() - Vec3(0, 0, height));
    Vec3 scale = m_SelfTransform->LocalScale();
    // The scale falls linearly from 1 on the ground to m_MinHeightScale at m_MaxJumpHeight, which
    // must not be zero. With the defaults, a height of 0.75 gives 0.75 / 1.5 * -0.5 + 1 = 0.75.
    scale.y = height / m_MaxJumpHeight * (m_MinHeightScale - 1) + 1;
    m_SelfTransform->SetLocalScale(scale);
}
