#include "batting/CHitRegionInUse.h"

#include "data/CGameSettings_Shot.h"
#include "foundation/CUtilities_Ranges.h"

using CUtilities::NormaliseInRange;

bool CDropSlopeRegionInUse::IsPresentInDropSlope(float aBallZDepth, float& aValue) const {
    aValue = 0;
    if (aBallZDepth < m_ZMin || aBallZDepth > m_ZMax) return false;
    const float way = m_Type == eSlopeLocation::BeforePerfect ? m_ZMax - aBallZDepth : aBallZDepth - m_ZMin;
    aValue = m_ZMax > m_ZMin ? std::clamp(way * 100 / (m_ZMax - m_ZMin), 0.0f, 100.0f) : 0;
    return true;
}

bool CPlataueRegionInUse::IsPresentInPlataue(float aBallZDepth, float& aValue) const {
    const bool isInside = m_ZMin <= aBallZDepth && aBallZDepth <= m_ZMax;
    aValue = isInside ? 100.0f : 0.0f;
    return isInside;
}

std::string CHitRegionInUse::GetShotType() { return NameOf(CGameSettings::m_shotData.type); }

float CHitRegionInUse::GetClampedValue(float m_ShotTimePerfection, float value1, float value2) {
    return NormaliseInRange(m_ShotTimePerfection, 0, 1, value1, value2);
}

float CHitRegionInUse::GetHitRegionOutputWhenContactPointReached(float aBallZDepth,
                                                                 const std::array<float, 4>& a_TweakValues) const {
    const auto across = [aBallZDepth](const CDropSlopeRegionInUse& zone) {
        return NormaliseInRange(aBallZDepth, zone.m_ZMin, zone.m_ZMax, 0, 100);
    };
    if (m_RegionEarlyEdge.Contains(aBallZDepth)) return -1;
    if (m_RegionEarly.Contains(aBallZDepth)) return SetTweakedValuePerTimingRegion(across(m_RegionEarly), a_TweakValues);
    if (m_RegionPerfect.Contains(aBallZDepth)) return 100;
    if (m_RegionLate.Contains(aBallZDepth)) return across(m_RegionLate);
    return m_RegionLateEdge.Contains(aBallZDepth) ? -2 : 0;
}
