// What a batsman's attributes and the timing of a stroke do to the ball.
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
extern float m_LoftShotPowerMultiplier, m_GroundShotPowerMultiplier; // what the weakest batsman has of the full power

using TimingZones = std::map<CGameSettings_BattingShotTimingRegion, float>; // each zone's upper bound in per cent
TimingZones CreateBattingTimingZonePercentages(float timingAttributeValue);
std::pair<CGameSettings_BattingShotTimingRegion, float> ToBattingShotTimingRegion(const TimingZones& timingZonePercentages,
                                                                                  float timingPercentage);

// Power and elevation of the stroke that CGameSettings::ShotType tells; the zones are not asked.
void ProcessBattingPowerAndElevation(const TimingZones& timingZonePercentages, const CHitRegionInUse_ShotData& shotData,
                                     CBatsman_Power& power, CBatsman_Elevation& elevation, const CQBPlayer& batsman);
void FilterAndMapPowerBasedOnShotType(const CHitRegionInUse_ShotData& shotData, CBatsman_Power& power, const CQBPlayer& batsman);
void FilterAndMapElevationBasedOnShotType(const CHitRegionInUse_ShotData& shotData, CBatsman_Elevation& elevation);
float GetMaxLimitFor(float m_PowerAttribute, float Min, float Max);
float GetAverage(float x, float y);
float FastestStroke(); // times as fast as it was made

CGameSettings_EdgeCategory ToEdgeType(CAnimationEnums_BatsmanAnimation batsmanAnimation, CGameSettings_EdgeCategory edgeCatory);
float GetPrecisionMeterTime(CQBModelPlayer_EBowlerType bowlerType); // seconds
} // namespace ExtensionMethods
