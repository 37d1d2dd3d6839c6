#include "batting/ExtensionMethods_Batting.h"

#include "bowling/CBowlingData.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/FloatMinMax.h"
#include "data/GameplayConstants.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/CGameModuleHandler.h"
#include "match/WholeMatches.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CQBPlayer.h"

using CUtilities::NormaliseInRange;
using Config = GameplayConstants::Config;

namespace {
bool IsLofted() { return CGameSettings::ShotType == CGameSettings::EShotType::Lofted; }

// Speed of the batted ball in km/h: a share of the delivery's speed and a share of the bat's. m_BattingAngle decides how large
// each share is.
float BattedBallSpeed(float shotSpeed) {
    const auto share = [](const IntMinMax& percent, bool isReversed) {
        const IntMinMax& angle = Config::BattingAngleMinMax;
        return NormaliseInRange(CGameSettings::m_BattingAngle, static_cast<float>(angle.Min), static_cast<float>(angle.Max),
                                static_cast<float>(isReversed ? percent.Max : percent.Min),
                                static_cast<float>(isReversed ? percent.Min : percent.Max)) /
               100;
    };
    const float ballSpeed = CGameModuleHandler::m_ModuleHandler->BowlingData()->bowlingAttributes.Speed;
    return ballSpeed * share(Config::IncidentBallSpeedMinMax, false) + shotSpeed * share(Config::BatSwingSpeedMinMax, true);
}
} // namespace

namespace ExtensionMethods {
float m_LoftShotPowerMultiplier = 0.77f, m_GroundShotPowerMultiplier = 0.88f;

TimingZones CreateBattingTimingZonePercentages(float timingAttributeValue) {
    using enum CGameSettings_BattingShotTimingRegion;
    constexpr float Miss = 14.285714f, Poor = 2.5f;
    const float perfect = NormaliseInRange(timingAttributeValue, 30, 100, 0, Miss);
    const float fair = (66.42857f - perfect) * 0.5f;
    TimingZones zones;
    float bound = 0;
    for (const auto& [zone, width] :
         {std::pair{EarlyMiss, Miss}, {TooEarly, Poor}, {Early, fair}, {Perfect, perfect}, {Late, fair}, {TooLate, Poor}})
        zones[zone] = bound += width;
    zones[LateMiss] = 100;
    return zones;
}

std::pair<CGameSettings_BattingShotTimingRegion, float> ToBattingShotTimingRegion(const TimingZones& timingZonePercentages,
                                                                                  float timingPercentage) {
    const float percentage = std::clamp(timingPercentage, 0.0f, 100.0f);
    for (const auto& [zone, bound] : timingZonePercentages)
        if (bound >= percentage) return {zone, bound};
    throw std::out_of_range("The timing zones end below 100 per cent");
}

void ProcessBattingPowerAndElevation(const TimingZones&, const CHitRegionInUse_ShotData& shotData, CBatsman_Power& power,
                                     CBatsman_Elevation& elevation, const CQBPlayer& batsman) {
    FilterAndMapPowerBasedOnShotType(shotData, power, batsman);
    FilterAndMapElevationBasedOnShotType(shotData, elevation);
}

void FilterAndMapPowerBasedOnShotType(const CHitRegionInUse_ShotData& shotData, CBatsman_Power& power, const CQBPlayer& batsman) {
    const FloatMinMax& range = IsLofted() ? Config::Batting::LoftShotPower : Config::Batting::GroundShotPower;
    const float weakest = IsLofted() ? m_LoftShotPowerMultiplier : m_GroundShotPowerMultiplier;
    const float attribute = batsman.m_QBPlayer->m_PlayerAttributes.m_Batting.Power;
    // The timing (0 to 1) of a lofted shot is raised to this power, so that even a small mistake costs much of its speed.
    constexpr float Falls = 5;
    const float timing = IsLofted() && IsWholeMatch() ? std::pow(shotData.pyramidTime, Falls) : shotData.pyramidTime;
    float speed = NormaliseInRange(timing, 0, 1, range.Min, GetMaxLimitFor(attribute, range.Max * weakest, range.Max));
    if (!CGameSettings::IsPlayerBatting && CDebugSettings::IsOn(&CDebugSettings::m_WeakAI)) speed = range.Min * 0.1f;
    if (CGameSettings::m_ApplyNewBattedBallVelocity) speed = BattedBallSpeed(speed);
    power.NormalizedPower = CUtilities::ConvertMeterPerSecondFrom(speed);
}

void FilterAndMapElevationBasedOnShotType(const CHitRegionInUse_ShotData& shotData, CBatsman_Elevation& elevation) {
    // A better timed lofted shot flies flatter, and a better timed grounded shot a little higher.
    if (IsLofted()) {
        const FloatMinMax& angle = Config::Batting::LoftShotElevationAngle;
        elevation.NormalizedElevation =
            GetAverage(NormaliseInRange(shotData.pyramidTime, 0, 1, angle.Max, angle.Min), elevation.NormalizedElevationLoftShot);
    } else {
        const FloatMinMax& angle = Config::Batting::GroundShotElevationAngle;
        elevation.NormalizedElevation = GetAverage(NormaliseInRange(shotData.pyramidTime, 0, 1, angle.Min, angle.Max),
                                                   elevation.NormalizedElevationGroundShot);
    }
}

float GetMaxLimitFor(float m_PowerAttribute, float Min, float Max) {
    return NormaliseInRange(m_PowerAttribute, CPlayerAttributes::Batting::Min, CPlayerAttributes::Batting::Max, Min, Max);
}

float GetAverage(float x, float y) { return (x + y) * 0.5f; }

CGameSettings_EdgeCategory ToEdgeType(CAnimationEnums::BatsmanAnimation batsmanAnimation, CGameSettings_EdgeCategory edgeCatory) {
    using enum CAnimationEnums::BatsmanAnimation;
    switch (batsmanAnimation) {
    case H3_CoverDrive:
    case H3_StraightDrive:
    case H3_OnDrive:
    case H3_FrontfootFlick:
    case H3_LegGlance:
    case H2_BackfootStraightDrive:
    case H2_Backfoot_CoverShot:
    case H2_FrontfootSquareCut:
    case H2_LateCut:
    case H2_BackfootLegGlance:
    case H3_StraightShot_Loft:
    case H3_CoverShot_Loft:
    case H3_Slog_Onside_Loft:
    case H2_FrontFoot_StraightShot_Loft:
    case H2_BackFoot_CoverDrive_Ground:
    case H2_Vintage_SquareDrive_Ground:
    case H2_BackFoot_OnDrive_Ground:
    case H2_FrontFootOndrive: return CGameSettings_EdgeCategory::Vertical;
    case H3_SquareCut:
    case H3_ThirdMan:
    case H3_Sweep:
    case H2_FrontfootPull:
    case H2_SlogShotOnDrive:
    case H1_FrontfootStraightDrive:
    case H1_BackfootStraightCoverDrive:
    case H1_FrontfootStraightSquareCut:
    case H1_Uppercut:
    case H1_FrontfootPull:
    case H1_BackfootPull:
    case H3_Sweep_Loft:
    case H2_BackFoot_Pull_Ground:
    case H1_FrontFoot_CoverShot_Loft:
    case H1_Uppercut_2: return CGameSettings_EdgeCategory::Horizontal;
    default: return edgeCatory;
    }
}

float GetPrecisionMeterTime(CQBModelPlayer_EBowlerType bowlerType) {
    using enum CQBModelPlayer_EBowlerType;
    switch (bowlerType) {
    case LegSpin:
    case LegSpin_RH:
    case LegSpin_LH:
    case Fast:
    case Fast_RH:
    case Fast_LH: return 2.25f;
    case OffSpin:
    case OffSpin_RH:
    case OffSpin_LH:
    case Medium:
    case Medium_RH:
    case Medium_LH: return 1.75f;
    default: return 1.5f;
    }
}
} // namespace ExtensionMethods
