// How well a shot was timed, by how far down the pitch the ball has come. The zones are drawn anew for every delivery: the better
// the striker's timing, the wider the perfect one.
#pragma once
#include "data/BattingEnums.h"
#include "foundation/Singletons.h"

enum class CGameSettings_BattingShotTimingRegion;

struct CDropSlopeRegionInUse { // along the pitch, its end not included
    enum class eSlopeLocation { BeforePerfect, AfterPerfect };
    float m_ZMin = 0, m_ZMax = 0, m_Angle = 0;
    eSlopeLocation m_Type{};
    bool Holds(float z) const { return z >= m_ZMin && z < m_ZMax; }
    float Middle() const { return (m_ZMin + m_ZMax) / 2; }
    float At(float share) const { return m_ZMin + (m_ZMax - m_ZMin) * share; }

    // Older names, which nothing here calls
    bool IsPresentInDropSlope(float aBallZDepth, float& aValue) const; // both ends included; 0 to 100 down the slope
};

struct CPlataueRegionInUse {
    float m_ZMin = 0, m_ZMax = 0;

    // Older names, which nothing here calls
    bool IsPresentInPlataue(float aBallZDepth, float& aValue) const;
};

class CHitRegionInUse : public Singleton<CHitRegionInUse> {
public:
    using ShotData = CHitRegionInUse_ShotData;
    using BattingShotTimingRegion = CGameSettings_BattingShotTimingRegion;

    float m_RegionStart = -10, m_RegionEnd = 10, m_PerfectRegion = 50, m_Plataue = 10, m_DropAngle = 30;
    CDropSlopeRegionInUse m_RegionEarlyEdge, m_RegionEarly, m_RegionPerfect, m_RegionLate, m_RegionLateEdge;
    // Where the perfect zone begins and ends for a timing of 30 and of 100
    float m_LeftLimitFor100Attribute = 1.5f, m_LeftLimitFor30Attribute = 2;
    float m_RightLimitFor30Attribute = 2.5f, m_RightLimitFor100Attribute = 3;
    std::string m_DefaultBattingPerfectRegion = "{1.5f,2f,2.5f,3f}";
    std::array<float, 6> m_TimingBarLimits{-10, -4, 1.5f, 2.5f, 8, 10}; // the first and the last: the stumps
    ShotData m_ShotData;

    void Initialize() override;
    void OnRemoteConfigFetchComplete();
    void SetShotTimeRegionsBy(float m_TimingAttribute);
    ShotData GetHitRegionTiming(float aBallZDepth);                     // and what the ball in play shares of it
    float GetHitTimeByRegion(BattingShotTimingRegion shotTimingRegion); // seconds from the release
    float GetRelativeValues(float aBallZDepth) const;                   // 0 to 1: how near to perfect, from either side
    static float GetPerfectZoneValueBasedOn(float m_TimingAttribute, float min, float max);
    static float m_ShotTimePerfection(); // what the computer misses the perfect zone by, as a share of the zone beside it
    static float GetAverageValue(float value1, float value2) { return (value1 + value2) * 0.5f; }
    void BatsmanStats(float aPlataeu, float aDropAngle);
    static float SetTweakedValuePerTimingRegion(float aValue, const std::array<float, 4>& a_TweakValues);

    // Kept for the developers' timing panel
    static float m_TooEarlyValue(), m_EarlyValue(), m_PerfectValue(), m_LateValue(), m_TooLateValue();
    static void Set(const char* zone, float value); // "m_EarlyValue"

    // Older names, which nothing here calls
    float GetAIHitRegionOutput(float aBallZDepth) const { return m_RegionPerfect.Holds(aBallZDepth) ? 100.0f : 0.0f; }
    static std::string GetShotType();
    static float GetClampedValue(float m_ShotTimePerfection, float value1, float value2); // 0 gives the first, 1 the second
    float GetHitRegionOutputWhenContactPointReached(float aBallZDepth, const std::array<float, 4>& a_TweakValues) const;

private:
    friend class Singleton<CHitRegionInUse>;
    CHitRegionInUse() = default;
};
