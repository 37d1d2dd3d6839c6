// How a batsman's attributes and the timing of a stroke change the speed and the elevation of the ball.
#pragma once

class CQBPlayer;
enum class CAnimationEnums_BatsmanAnimation;
enum class CGameSettings_BattingShotTimingRegion;
enum class CGameSettings_EdgeCategory;
enum class CQBModelPlayer_EBowlerType;
struct CBatsman_Elevation;
struct CBatsman_Power;
struct CHitRegionInUse_ShotData;

namespace ExtensionMethods {
// power of the weakest batsman, as a share of the strongest one's
extern float m_LoftShotPowerMultiplier, m_GroundShotPowerMultiplier;

// the upper bound of each timing zone, in per cent of the swing
using TimingZones = std::map<CGameSettings_BattingShotTimingRegion, float>;
TimingZones CreateBattingTimingZonePercentages(float timingAttributeValue);
std::pair<CGameSettings_BattingShotTimingRegion, float> ToBattingShotTimingRegion(const TimingZones& timingZonePercentages,
                                                                                  float timingPercentage);

// Sets power and elevation for a grounded or lofted stroke, as in CGameSettings::ShotType. The parameter timingZonePercentages is
// ignored.
void ProcessBattingPowerAndElevation(const TimingZones& timingZonePercentages, const CHitRegionInUse_ShotData& shotData,
                                     CBatsman_Power& power, CBatsman_Elevation& elevation, const CQBPlayer& batsman);
void FilterAndMapPowerBasedOnShotType(const CHitRegionInUse_ShotData& shotData, CBatsman_Power& power, const CQBPlayer& batsman);
void FilterAndMapElevationBasedOnShotType(const CHitRegionInUse_ShotData& shotData, CBatsman_Elevation& elevation);
float GetMaxLimitFor(float m_PowerAttribute, float Min, float Max);
float GetAverage(float x, float y);
// the greatest speed of a stroke's clip, as a multiple of its normal speed
float MaxStrokeAnimationSpeed();

CGameSettings_EdgeCategory ToEdgeType(CAnimationEnums_BatsmanAnimation batsmanAnimation, CGameSettings_EdgeCategory edgeCatory);
// Obsolete: the game no longer calls this. It is only kept for compatibility. Returns a time in seconds.
float GetPrecisionMeterTime(CQBModelPlayer_EBowlerType bowlerType);
} // namespace ExtensionMethods
