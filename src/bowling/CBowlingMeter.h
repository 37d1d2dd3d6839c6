#pragma once
#include "data/FloatMinMax.h"
#include "platform/maths/Maths.h"

class Rectangle;
enum class BowlingPrecisionRegion;
enum class EBowlingSpeed;

// A bar of coloured zones, and a pointer that sweeps along it until the user stops it. The zone tells how well the ball is
// released. Two of the bowling controls use this meter; cancel zones are optional.
class CBowlingMeter : public Behaviour {
public:
    Ref<Rectangle> m_PrecisionMeterContainer, PrecisionPointer;
    Ref<Rectangle> m_LeftCancelZone, m_LeftNormalZone, m_PerfectZone, m_RightNormalZone, m_NoBallZone, m_RightCancelZone;
    Curve MotionCurve_PrecisionMeter; // maps seconds to the pointer's position, from 0 to 1
    FloatMinMax m_NoBallZoneWidthPrecentage{3, 9};
    float m_CancelZoneWidthPercentage = 8, m_PerfectZoneWidthPercentage = 7.5f;

    void ReadRemoteZoneWidths();
    // Sets the widths of the zones. A better bowler gets a narrower no-ball zone; a fast ball moves the perfect zone towards the
    // end of the bar, a slow one towards its start.
    void LayOutZones(float bowlerPrecision, std::optional<EBowlingSpeed> speed = {});
    void MovePointerToTime(float seconds);
    int PointerSideOfPerfectZone() const; // -1 before the perfect zone, 0 inside it, 1 behind it
    void MovePointerToPerfect();
    BowlingPrecisionRegion RegionAtPointer(float& percentage) const; // always `Perfect` until the user has played the tutorial
    Colour ZoneColour(BowlingPrecisionRegion region, float percentage) const;
    // feedback for the user, such as "Released too late"
    const char* DescribeRelease(BowlingPrecisionRegion region, float percentage) const;
    static float PointerSpeedForPrecision(float bowlerPrecision);
};
