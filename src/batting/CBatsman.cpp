#include "batting/CBatsman.h"

#include "data/CQBModelPlayerEnums.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"

std::string CBatsman::GetAnimationNameOf(int ePlayerTier, int region, int grid) const {
    DebugUtils::Log("REGION:" + std::to_string(region) + " GRID:" + std::to_string(grid));
    DebugUtils::Log("PlayerTYpe:" + NameOf(static_cast<CQBModelPlayer_EPlayerTier>(ePlayerTier)));
    using Tables = Batsman_Constants::AnimationData;
    static constexpr std::array tables{&Tables::BronzeAnimData, &Tables::SilverAnimData, &Tables::GoldAnimData,
                                       &Tables::PlatinumAnimData};
    const auto& table =
        0 <= ePlayerTier && ePlayerTier < 4 ? *tables[static_cast<size_t>(ePlayerTier)] : Tables::LegendaryAnimData;
    return table.at(static_cast<size_t>(region)).at(static_cast<size_t>(grid));
}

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

static void SwitchColliders(const CBatsman& batsman, bool isOn) {
    for (const Ref<Collider> part :
         std::initializer_list<Ref<Collider>>{batsman.m_Box1, batsman.m_Box2, batsman.m_Box3, batsman.m_Box4, batsman.m_Box5,
                                              batsman.m_capsule1, batsman.m_capsule2})
        if (part) part->SetEnabled(isOn);
}
void CBatsman::EnableAllColliders() { SwitchColliders(*this, true); }
void CBatsman::DisableAllColliders() { SwitchColliders(*this, false); }
void CBatsman::SetGridAndRegionCalculations() { NOT_BUILT(); }

DESCRIBE(CBatsman, m_FootSteps, m_RightHandBone, m_LeftHandBone, m_Box1, m_Box2, m_Box3, m_Box4, m_Box5, m_capsule1, m_capsule2)
