// Speed, turn, scatter and length of a delivery.
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings.h"
#include "foundation/DebugUtils.h"

#include <fmt/format.h>

FloatMinMax CBowlingModuleHandler::GetSpeedRange(EBowlerType) {
    NOT_BUILT();
    return {};
}
FloatMinMax CBowlingModuleHandler::GetSpinRange(EBowlerType) {
    NOT_BUILT();
    return {};
}
void CBowlingModuleHandler::SetBowlingSpeed(float) { NOT_BUILT(); }
float CBowlingModuleHandler::GetBowlingSpeedfromStats(float) {
    NOT_BUILT();
    return 0;
}
float CBowlingModuleHandler::GetSwingToAngle(int, float) const {
    NOT_BUILT();
    return 0;
}
Vec3 CBowlingModuleHandler::GetFinalPitchPosition(int, Vec3 aimed) {
    NOT_BUILT();
    return aimed;
}
float CBowlingModuleHandler::GetRandomOf(float value) {
    NOT_BUILT();
    return value;
}
float CBowlingModuleHandler::GetOutputAccuracyToUse() const {
    NOT_BUILT();
    return 0;
}
void CBowlingModuleHandler::ProcessAngleAsPerThePitchType(CBowlingData&) const { NOT_BUILT(); }
void CBowlingModuleHandler::CheckNoBallWaistLineFullToss(Vec3) { NOT_BUILT(); }
void CBowlingModuleHandler::SetFTUEForcedBall(Vec3, float, float) { NOT_BUILT(); }
void CBowlingModuleHandler::DisableFTUEForcedBall() { NOT_BUILT(); }
void CBowlingModuleHandler::SetBowlingDataExplicitly() { NOT_BUILT(); }
CBowlingModuleHandler::eBallPitchingRegion CBowlingModuleHandler::GetPitchRegion(EBowlerType, Vec3) const {
    NOT_BUILT();
    return {};
}
CBowlingModuleHandler::eBallPitchingRegion CBowlingModuleHandler::GetPitchRegionForFastBowler(Vec3) const {
    NOT_BUILT();
    return {};
}
CBowlingModuleHandler::eBallPitchingRegion CBowlingModuleHandler::GetPitchRegionForSpinBowler(Vec3) const {
    NOT_BUILT();
    return {};
}
Vec2 CBowlingModuleHandler::GetPitchGridFromPosition(Vec3) const {
    NOT_BUILT();
    return {};
}
Vec3 CBowlingModuleHandler::CalculationOfExpectedEndPoint(const CBowlingData&) {
    NOT_BUILT();
    return {};
}
Vec3 CBowlingModuleHandler::RotatedVector(Vec3 root, float, float) {
    NOT_BUILT();
    return root;
}

float CBowlingModuleHandler::ProcessBounceAsPerThePitchType(float drop) const {
    const float sweetSpot = CGameSettings::SweetSpotPct_BowlingPrecisionMeter;
    if (sweetSpot <= 0) return drop;
    DebugUtils::Log(fmt::format(">>> Before ProcessBounceAsPerThePitchType - Bounce:{}", drop));
    if (CGameSettings::PitchType == PitchType::Hard) drop += m_PitchInfo.Hard_Bounce_Pct / 100 * drop * (sweetSpot / 100);
    DebugUtils::Log(fmt::format(">>> After ProcessBounceAsPerThePitchType - Bounce:{}", drop));
    return drop;
}
