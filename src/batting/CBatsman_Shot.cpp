// Which stroke he plays, and when the bat comes down.
#include "batting/CBatsman.h"
#include "data/CQBModelPlayerEnums.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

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
void CBatsman::SetGridAndRegionCalculations() { NOT_BUILT(); }
void CBatsman::PlayShotAnimation() { NOT_BUILT(); }
void CBatsman::AnimEventBallInBatZone() { NOT_BUILT(); }
void CBatsman::SetRegionSeleted(int) { NOT_BUILT(); }
void CBatsman::SetHeightGridAndRegionCalculations_Multiplayer(const std::string&, const std::string&) { NOT_BUILT(); }
std::string CBatsman::GetBallHitGridIdBy(Vec3, bool) const {
    NOT_BUILT();
    return {};
}
int CBatsman::GetHeightIndex(float, float) {
    NOT_BUILT();
    return {};
}
void CBatsman::ReceiveShotDirection(Vec3) { NOT_BUILT(); }
std::shared_ptr<CBatsmanAnimationData> CBatsman::GetAnimationFor(Vec3, const std::string&) {
    NOT_BUILT();
    return {};
}
void CBatsman::BlendTreeContactPointCalculation(CBatsmanAnimationData&) { NOT_BUILT(); }
Vec3 CBatsman::GetContactPosition(Vec3) const {
    NOT_BUILT();
    return Vec3(0);
}
bool CBatsman::IsAnimationFromBlendTree(const std::string&, const std::string&) {
    NOT_BUILT();
    return {};
}
void CBatsman::AssignAnimationEdgeCatogory() { NOT_BUILT(); }
void CBatsman::SetAnimationEdgeType(CGameSettings_EdgeCategory) { NOT_BUILT(); }
int CBatsman::GetAnimationIndexForCurrentShotForVisibility() const {
    NOT_BUILT();
    return {};
}
void CBatsman::InitiateBattingAIShots() { NOT_BUILT(); }
void CBatsman::SlideBatsmanTillXContactPosition(float) { NOT_BUILT(); }
Routine CBatsman::SlideBatsmanXDirection(float, float) {
    NOT_BUILT();
    co_return;
}

DESCRIBE_ACTIONS(CBatsman, BallInBatZone)
