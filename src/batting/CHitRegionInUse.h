// Judges the timing of a shot by how far down the pitch the ball has come when the user strikes. The zones are computed for every
// delivery: the better the striker's timing, the wider the perfect zone.
#pragma once
#include "data/BattingEnums.h"
#include "foundation/Singletons.h"

enum class CGameSettings_BattingShotTimingRegion;

// a timing zone along the pitch, from m_ZMin up to but not including m_ZMax
struct CDropSlopeRegionInUse {
    enum class eSlopeLocation { BeforePerfect, AfterPerfect };
    float m_ZMin = 0, m_ZMax = 0, m_Angle = 0;
    eSlopeLocation m_Type{};
    bool Contains(float z) const { return z >= m_ZMin && z < m_ZMax; }
    float Middle() const { return (m_ZMin + m_ZMax) / 2; }
    float PositionAt(float share) const { return m_ZMin + (m_ZMax - m_ZMin) * share; }

    // Obsolete: the game no longer calls this. It is only kept for compatibility. Defined in src/older. aValue is 0 beside the
    // perfect zone and 100 at the far end.
    bool IsPresentInDropSlope(float aBallZDepth, float& aValue) const;
};

struct CPlataueRegionInUse {
    float m_ZMin = 0, m_ZMax = 0;

    // Obsolete: the game no longer calls this. It is only kept for compatibility. Defined in src/older.
    bool IsPresentInPlataue(float aBallZDepth, float& aValue) const;
};

class CHitRegionInUse : public Singleton<CHitRegionInUse> {
public:
    using ShotData = CHitRegionInUse_ShotData;
    using BattingShotTimingRegion = CGameSettings_BattingShotTimingRegion;

    float m_RegionStart = -10, m_RegionEnd = 10, m_PerfectRegion = 50, m_Plataue = 10, m_DropAngle = 30;
    CDropSlopeRegionInUse m_RegionEarlyEdge, m_RegionEarly, m_RegionPerfect, m_RegionLate, m_RegionLateEdge;
    // Where the perfect zone begins (left) and ends (right), for batsmen with a timing of 30 and of 100
    float m_LeftLimitFor100Attribute = 1.5f, m_LeftLimitFor30Attribute = 2;
    float m_RightLimitFor30Attribute = 2.5f, m_RightLimitFor100Attribute = 3;
    std::string m_DefaultBattingPerfectRegion = "{1.5f,2f,2.5f,3f}";
    // limits of the zones along the pitch in metres; the first and the last are the positions of the stumps
    std::array<float, 6> m_TimingBarLimits{-10, -4, 1.5f, 2.5f, 8, 10};
    ShotData m_ShotData;

    void Initialize() override;
    void OnRemoteConfigFetchComplete();
    void SetShotTimeRegionsBy(float m_TimingAttribute);
    // Judges the stroke, and also sets the timing feedback and the edge in CGameSettings.
    ShotData GetHitRegionTiming(float aBallZDepth);
    // Returns a random time in this zone, in seconds from the bowler's release.
    float GetHitTimeByRegion(BattingShotTimingRegion shotTimingRegion);
    // 1 in the perfect zone, 0 to 1 along the early and the late zone, 0 elsewhere
    float GetRelativeValues(float aBallZDepth) const;
    static float GetPerfectZoneValueBasedOn(float m_TimingAttribute, float min, float max);
    // In spite of its name: how far the AI misses the perfect zone, drawn at random. 0 is just beside the perfect zone, 1 the far
    // end of the early or late zone.
    static float m_ShotTimePerfection();
    static float GetAverageValue(float value1, float value2) { return (value1 + value2) * 0.5f; }
    void BatsmanStats(float aPlataeu, float aDropAngle);
    static float SetTweakedValuePerTimingRegion(float aValue, const std::array<float, 4>& a_TweakValues);

    // Zone limits saved as preferences, for the developers' timing panel
    static float m_TooEarlyValue(), m_EarlyValue(), m_PerfectValue(), m_LateValue(), m_TooLateValue();
    static void Set(const char* zone, float value); // `zone` is the name of the preference, such as "m_EarlyValue"

    // Obsolete: the game no longer calls this. It is only kept for compatibility. Defined in src/older.
    float GetAIHitRegionOutput(float aBallZDepth) const { return m_RegionPerfect.Contains(aBallZDepth) ? 100.0f : 0.0f; }
    static std::string GetShotType();
    // Interpolates: m_ShotTimePerfection 0 gives value1, and 1 gives value2.
    static float GetClampedValue(float m_ShotTimePerfection, float value1, float value2);
    float GetHitRegionOutputWhenContactPointReached(float aBallZDepth, const std::array<float, 4>& a_TweakValues) const;

private:
    friend class Singleton<CHitRegionInUse>;
    CHitRegionInUse() = default;
};
