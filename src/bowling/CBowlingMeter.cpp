#include "bowling/CBowlingMeter.h"
#include "bowling/BowlingEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CPlayerAttributes.h"
#include "data/GameplayConstants.h"
#include "foundation/CUtilities_Ranges.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "services/RemoteConfigController.h"

using Attributes = CPlayerAttributes::Bowling;
using Limits = GameplayConstants::Config::Bowling;

void CBowlingMeter::ReadRemoteZoneWidths() {
    const auto config = RemoteConfigController::Instance;
    const std::string text = config ? config->GetValue(RemoteConfigKey::remoteValues, "") : "";
    RemoteValues values;
    if (text.empty() || !ReadJson(text, values)) return;
    m_NoBallZoneWidthPrecentage = {values.m_NoBallZoneWidthPrecentage.Min, values.m_NoBallZoneWidthPrecentage.Max};
    m_PerfectZoneWidthPercentage = values.m_PerfectZoneWidthPercentage;
    m_CancelZoneWidthPercentage = values.m_CancelZoneWidthPercentage;
}
float CBowlingMeter::PointerSpeedForPrecision(float bowlerPrecision) {
    const auto& speed = Limits::PrecisionPointerSpeedLimit;
    return CUtilities::NormaliseInRange(bowlerPrecision, Attributes::Min, Attributes::Max, speed.Max, speed.Min);
}
void CBowlingMeter::LayOutZones(float bowlerPrecision, std::optional<EBowlingSpeed> speed) {
    const auto& overstepping = m_NoBallZoneWidthPrecentage;
    const float noBall =
        CUtilities::NormaliseInRange(bowlerPrecision, Attributes::Min, Attributes::Max, overstepping.Max, overstepping.Min);
    const float cancel = m_LeftCancelZone ? m_CancelZoneWidthPercentage : 0;
    const float normal = (100 - m_PerfectZoneWidthPercentage - noBall - 2 * cancel) / 2;
    float left = normal, right = normal;
    if (speed == EBowlingSpeed::Thunder_Bolt) left += 30;
    if (speed == EBowlingSpeed::Lightning_Fast) left += 20;
    if (speed == EBowlingSpeed::Medium_Fast) right += 20;
    if (speed == EBowlingSpeed::Slow) right += 30;
    const float whole = m_PrecisionMeterContainer->Extent().x;
    const auto lay = [whole](const Ref<Rectangle>& zone, float wanted, float least) {
        const auto room = zone ? zone->Object().Get<Preferred>() : Ref<Preferred>();
        if (!room) return;
        room->Size.x = wanted * whole / 100;
        room->Minimum.x = least * whole / 100;
    };
    lay(m_LeftCancelZone, cancel, cancel);
    lay(m_RightCancelZone, cancel, cancel);
    lay(m_PerfectZone, m_PerfectZoneWidthPercentage, m_PerfectZoneWidthPercentage);
    lay(m_NoBallZone, noBall, overstepping.Min);
    lay(m_LeftNormalZone, left, 0);
    lay(m_RightNormalZone, right, 0);
    m_PrecisionMeterContainer->Relayout();
}
void CBowlingMeter::MovePointerToTime(float seconds) {
    PrecisionPointer->Place.x = MotionCurve_PrecisionMeter.At(seconds) * m_PrecisionMeterContainer->Extent().x;
}
int CBowlingMeter::PointerSideOfPerfectZone() const {
    const Rect bar = m_PrecisionMeterContainer->ScreenArea(), green = m_PerfectZone->ScreenArea();
    const float x = bar.X + PrecisionPointer->Place.x / m_PrecisionMeterContainer->Extent().x * bar.Width;
    return x < green.X ? -1 : x > green.X + green.Width ? 1 : 0;
}
void CBowlingMeter::MovePointerToPerfect() {
    const Rect bar = m_PrecisionMeterContainer->ScreenArea(), zone = m_PerfectZone->ScreenArea();
    PrecisionPointer->Place.x = (zone.X + zone.Width / 2 - bar.X) / bar.Width * m_PrecisionMeterContainer->Extent().x;
}

BowlingPrecisionRegion CBowlingMeter::RegionAtPointer(float& percentage) const {
    using enum BowlingPrecisionRegion;
    if (!CGameSettings::m_userPlayedTutorial) return Perfect;
    percentage = 100;
    CGameSettings::SweetSpotPct_BowlingPrecisionMeter = 0;
    const Rect bar = m_PrecisionMeterContainer->ScreenArea();
    const float x = bar.X + PrecisionPointer->Place.x / m_PrecisionMeterContainer->Extent().x * bar.Width;
    const auto span = [](const Ref<Rectangle>& zone) {
        const Rect place = zone->ScreenArea();
        return FloatMinMax{place.X, place.X + place.Width};
    };
    if (m_LeftCancelZone && (x < span(m_LeftCancelZone).Max || x > span(m_RightCancelZone).Min)) {
        percentage = 0;
        return Cancel;
    }
    const auto& limits = Limits::NormalDeliveryLimitInPercentage;
    const auto left = span(m_LeftNormalZone), right = span(m_RightNormalZone), perfect = span(m_PerfectZone),
               noBall = span(m_NoBallZone);
    if (left.Min <= x && x < left.Max) {
        percentage = CUtilities::NormaliseInRange(x, left.Min, left.Max, limits.Min, limits.Max);
        return Perfect;
    }
    if (right.Min < x && x <= right.Max) {
        percentage = limits.Max - CUtilities::NormaliseInRange(x, right.Min, right.Max, limits.Min, limits.Max);
        return Perfect;
    }
    const bool hasOverstepped = noBall.Min < x && x < noBall.Max;
    return !hasOverstepped && perfect.Min <= x && x <= perfect.Max ? Perfect : NoBall;
}
Colour CBowlingMeter::ZoneColour(BowlingPrecisionRegion region, float percentage) const {
    const auto zone = region != BowlingPrecisionRegion::Perfect ? m_NoBallZone
                      : percentage >= 100                       ? m_PerfectZone
                                                                : m_LeftNormalZone;
    return zone->Object().Get<Picture>()->Tint;
}
const char* CBowlingMeter::DescribeRelease(BowlingPrecisionRegion region, float percentage) const {
    constexpr float Little = 90;
    if (region != BowlingPrecisionRegion::Perfect) return "Released too late: no-ball";
    if (percentage >= 100) return "Perfect release";
    const bool isEarly = PointerSideOfPerfectZone() < 0;
    if (percentage >= Little) return isEarly ? "Released a little early" : "Released a little late";
    return isEarly ? "Released too early" : "Released too late";
}

DESCRIBE(CBowlingMeter, m_PrecisionMeterContainer, PrecisionPointer, m_LeftCancelZone, m_LeftNormalZone, m_PerfectZone,
         m_RightNormalZone, m_NoBallZone, m_RightCancelZone, MotionCurve_PrecisionMeter, m_NoBallZoneWidthPrecentage,
         m_CancelZoneWidthPercentage, m_PerfectZoneWidthPercentage)
