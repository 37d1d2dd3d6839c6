// Speed, swing and spin, accuracy and length of a delivery.
#include "bowling/Bowler_Constants.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/FloatMinMax.h"
#include "data/GameplayConstants.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"
#include "presentation/StadiumEnums.h"

#include <fmt/format.h>

using CUtilities::NormaliseInRange;
using Attributes = CPlayerAttributes::Bowling;
using Limits = GameplayConstants::Config::Bowling;

FloatMinMax CBowlingModuleHandler::GetSpeedRange(EBowlerType type) {
    return IsFastBowler(type)      ? Limits::Speed::FastBowler
           : IsSpinnerBowler(type) ? Limits::Speed::SpinnerBowler
                                   : Limits::Speed::MediumBowler;
}
FloatMinMax CBowlingModuleHandler::GetSpinRange(EBowlerType type) {
    return IsSpinnerBowler(type) ? Limits::Spin::SpinnerBowler : Limits::Spin::FastAndMediumBowler;
}

float CBowlingModuleHandler::MaxDeliverySpeed() const {
    const auto limits = GetSpeedRange(CGameSettings::CurrentBowlerType);
    const auto bowler = Bowler();
    const auto& level = CGameFSM::S_FSM->m_DifficultyConfig;
    const int best = Attributes::Max + (CGameSettings::IsPlayerBatting && level ? Attributes::Max * level->Speed / 100 : 0);
    const float rating = bowler && bowler->QBPlayer() ? bowler->QBPlayer()->m_PlayerAttributes.m_Bowling.Speed : Attributes::Min;
    return NormaliseInRange(rating, Attributes::Min, static_cast<float>(best), limits.Min, limits.Max);
}

float CBowlingModuleHandler::GetSwingToAngle(int swing, float direction) const {
    const auto type = CGameSettings::CurrentBowlerType;
    const auto& level = CGameFSM::S_FSM->m_DifficultyConfig;
    const int harder = CGameSettings::IsPlayerBatting && level ? 100 * level->Spin / 100 : 0;
    const float most = NormaliseInRange(static_cast<float>(swing), Attributes::Min, static_cast<float>(Attributes::Max + harder),
                                        0, GetSpinRange(type).Max);
    const float angle = NormaliseInRange(std::clamp(direction, -1.0f, 1.0f), -1, 1, -most, most);
    if (IsBowlerOffSpinner(type)) return std::max(angle, 0.0f);
    if (IsBowlerLegSpinner(type)) return std::min(angle, 0.0f);
    return angle;
}

float CBowlingModuleHandler::GetRandomOf(float value) { return random.Between(0, 10) % 2 ? value : -value; }
Vec3 CBowlingModuleHandler::GetFinalPitchPosition(int accuracy, Vec3 aimed) {
    const float miss = NormaliseInRange(static_cast<float>(accuracy), Attributes::Min, Attributes::Max,
                                        Bowler_Constants::Config::MarkerRadius, 0);
    const float across = GetRandomOf(miss), along = GetRandomOf(miss);
    return aimed + Vec3(across, 0, along);
}

float CBowlingModuleHandler::ProcessBounceAsPerThePitchType(float drop) const {
    const float sweetSpot = CGameSettings::SweetSpotPct_BowlingPrecisionMeter;
    if (sweetSpot <= 0) return drop;
    DebugUtils::Log(fmt::format(">>> Before ProcessBounceAsPerThePitchType - Bounce:{}", drop));
    if (CGameSettings::PitchType == PitchType::Hard) drop += m_PitchInfo.Hard_Bounce_Pct / 100 * drop * (sweetSpot / 100);
    DebugUtils::Log(fmt::format(">>> After ProcessBounceAsPerThePitchType - Bounce:{}", drop));
    return drop;
}
void CBowlingModuleHandler::ProcessAngleAsPerThePitchType(CBowlingData& delivery) const {
    const float sweetSpot = CGameSettings::SweetSpotPct_BowlingPrecisionMeter;
    const float help = CGameSettings::PitchType == PitchType::Green   ? m_PitchInfo.Green_Swing_Pct
                       : CGameSettings::PitchType == PitchType::Dusty ? m_PitchInfo.Dry_Spin_Pct
                                                                      : 0;
    if (sweetSpot > 0) delivery.SetSpinAngle(delivery.SpinAngle() * (1 + help / 100 * sweetSpot / 100));
}

void CBowlingModuleHandler::CheckNoBallWaistLineFullToss(Vec3 ball) {
    if (ball.y <= m_WaistPositionStriker.y || CGameSettings::CurrentBallPitchingRegion != eBallPitchingRegion::Full_Toss) return;
    if (CGameSettings::IsPlayerBatting && !CurrentMode().DoesAIBowlNoBalls) {
        DebugUtils::Log("This is FullToss No Ball  but in worldcup2023 No ball not allowed");
        return;
    }
    DebugUtils::Log("Yes No Ball Delivered.");
    CGameSettings::m_EBallType = CGameSettings::EBallType::NO_BALL;
    CGameModuleHandler::Instance()->BowlingData()->isNoBall = true;
}

void CBowlingModuleHandler::SetBowlingDataExplicitly() {
    if (!CGameSettings::m_SetCheatForBowlingToBowlSpecificPosition) return;
    const auto delivery = CGameModuleHandler::Instance()->BowlingData();
    delivery->SetBouncePosition(CGameSettings::m_CheatBouncePosition);
    delivery->bowlingAttributes.Speed = static_cast<int16_t>(CGameSettings::m_CheatBallSpeed);
    delivery->SetSpinAngle(CGameSettings::m_CheatBallSpin);
}

namespace {
// The length of a ball that pitches in this cell of the pitch. Cells are counted from the bowler's end; `yorker` is the cell
// for yorkers. Returns nothing for a good length and beyond the last cell, where `DeliveryLengthAt` chooses.
std::optional<CGameSettings_eBallPitchingRegion> Length(int cell, int yorker) {
    using enum CGameSettings_eBallPitchingRegion;
    if (cell == 4 || cell == 5 || cell > yorker + 2) return {};
    return cell < 2 ? Very_Short : cell < 4 ? Short : cell < yorker ? Full : cell == yorker ? Yorker : Full_Toss;
}
} // namespace
static CGameSettings_eBallPitchingRegion DeliveryLengthAt(const std::optional<CBowlingAnimData>& action, float z, int yorker) {
    if (!action || action->m_Total_No_PitchGrid <= 0) return CGameSettings_eBallPitchingRegion::Good;
    const float first = action->m_MinimumPitchPositionForBallDelivery, last = action->m_MaximumPitchPositionForBallDelivery;
    const auto cell =
        static_cast<int>(std::floor((z - first) / ((last - first) / static_cast<float>(action->m_Total_No_PitchGrid))));
    return Length(cell, yorker)
        .value_or(z > last ? CGameSettings_eBallPitchingRegion::Full_Toss : CGameSettings_eBallPitchingRegion::Good);
}
CBowlingModuleHandler::eBallPitchingRegion CBowlingModuleHandler::GetPitchRegionForFastBowler(Vec3 bouncePoint) const {
    return DeliveryLengthAt(CurrentBowlingAnimData, bouncePoint.z, 10);
}
CBowlingModuleHandler::eBallPitchingRegion CBowlingModuleHandler::GetPitchRegionForSpinBowler(Vec3 bouncePoint) const {
    return DeliveryLengthAt(CurrentBowlingAnimData, bouncePoint.z, 8);
}

CBowlingModuleHandler::eBallPitchingRegion CBowlingModuleHandler::GetPitchRegionForCurrentBowler(Vec3 bouncePoint) const {
    return IsCurrentBowlerIsFastBowler() ? GetPitchRegionForFastBowler(bouncePoint) : GetPitchRegionForSpinBowler(bouncePoint);
}
std::optional<std::pair<float, float>>
CBowlingModuleHandler::FindPitchRange(const std::function<bool(Vec3 landing)>& holds) const {
    std::optional<std::pair<float, float>> part;
    if (!CurrentBowlingAnimData) return part;
    constexpr float Step = 0.05f;
    const auto& action = *CurrentBowlingAnimData;
    for (float z = action.m_MinimumPitchPositionForBallDelivery; z < action.m_MaximumPitchPositionForBallDelivery; z += Step)
        if (holds({0, 0, z})) part = {part ? part->first : z, z + Step};
    return part;
}
