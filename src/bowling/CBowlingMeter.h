#pragma once
#include "data/FloatMinMax.h"
#include "platform/maths/Maths.h"

class Rectangle;
enum class BowlingPrecisionRegion;
enum class EBowlingSpeed;

// A bar of zones, and a pointer that sweeps along it until the player stops it: how well the ball leaves the hand. Two of the
// ways to bowl have one; cancel zones only count where the bar has them.
class CBowlingMeter : public Behaviour {
public:
    Ref<Rectangle> m_PrecisionMeterContainer, PrecisionPointer;
    Ref<Rectangle> m_LeftCancelZone, m_LeftNormalZone, m_PerfectZone, m_RightNormalZone, m_NoBallZone, m_RightCancelZone;
    Curve MotionCurve_PrecisionMeter; // from seconds to a part of the bar
    FloatMinMax m_NoBallZoneWidthPrecentage{3, 9};
    float m_CancelZoneWidthPercentage = 8, m_PerfectZoneWidthPercentage = 7.5f;

    void ReadRemoteValues();
    // The better the bowler, the narrower the zone of no-balls. A fast ball moves the perfect zone on, a slow one back.
    void Lay(float bowlerPrecision, std::optional<EBowlingSpeed> speed = {});
    void SetPointer(float seconds);
    int WhereItStopped() const; // -1 before the green, 0 in it, 1 behind it
    void PointAtPerfect();
    BowlingPrecisionRegion RegionAtPointer(float& percentage) const;            // perfect before the first match has been played
    Colour ColourOf(BowlingPrecisionRegion region, float percentage) const;     // of the zone
    const char* InWords(BowlingPrecisionRegion region, float percentage) const; // how well he has let go
    static float PointerSpeedOf(float bowlerPrecision);
};
