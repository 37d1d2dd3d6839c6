/*
 * Maps the ball's place beside the striker to a grid cell, and its progress along the pitch to a
 * timing region. Both configs prepare derived tables first: `InitRects` lays out the cells for a
 * left-hander, and `AfterLoad` scales the timing widths to a sum of 1. The lookups read only these
 * tables, so they must be rebuilt after a width or height changes.
 */
#include "netmatch/StrikerRegions.h"

#include "netmatch/PlayerRecords.h"

namespace tAvmo::CricketGame {
namespace GameLogic {
DESCRIBE_ENUM(StrikerGridRegion, A1, A2, A3, B1, B2, B3, C1, C2, C3, Count, None)
DESCRIBE_ENUM(StrikerTimeRegion, EarlyMiss, TooEarly, Early, Perfect, Late, TooLate, LateMiss, Count)
DESCRIBE(StrikerTimeRegionWidths, TooEarly, Early, Perfect, Late, TooLate)

StrikerTimeRegionWidths StrikerTimeRegionWidths::Normalized() const {
    const float total = Total();
    return {TooEarly / total, Early / total, Perfect / total, Late / total, TooLate / total};
}
} // namespace GameLogic

namespace Data::Scriptables {
using GameLogic::StrikerGridRegion;
using GameLogic::StrikerTimeRegion;
DESCRIBE(StrikerGridRegionsConfig, m_Width_A, m_Width_B, m_Width_C, m_Height)
DESCRIBE(StrikerTimeRegionsConfig, m_RegionsFor100, m_RegionsFor30)

std::string StrikerGridRegionsConfig::GetName(int index) const { return NameOf(static_cast<Region>(index)); }

void StrikerGridRegionsConfig::InitRects() {
    // Left edge and width of columns A, B and C, each starting where the next one ends. Column C
    // reaches across the striker's own position at x = 0. With the default widths, C runs from
    // about -0.237 to 0.119, B on to 0.631 and A to 1.526.
    const std::array<std::pair<float, float>, 3> columns{
        {{m_Width_B + m_Width_C / 3, m_Width_A}, {m_Width_C / 3, m_Width_B}, {-2 * m_Width_C / 3, m_Width_C}}};
    for (size_t i = 0; i < m_RectsLH.size(); ++i) {
        const auto [left, width] = columns[i / 3];
        // The index counts down a column before it moves to the next. Index 4, which is B2, has i
        // / 3 = 1 and i % 3 = 1, so its lower edge is one row height above the ground.
        m_RectsLH[i] = {left, static_cast<float>(2 - i % 3) * m_Height, width, m_Height};
    }
}

Rect StrikerGridRegionsConfig::GetRect(int index, bool isLeftHanded) const {
    // Throws for an index outside 0 to 8, which includes `Count` and `None`.
    const Rect rect = m_RectsLH.at(static_cast<size_t>(index));
    return isLeftHanded ? rect : ToRH(rect);
}

StrikerGridRegion StrikerGridRegionsConfig::FindContainingRegion(Vec3 ballPosition, float striker_x, bool isLeftHanded) const {
    return FindContainingRegion(ballPosition.x, ballPosition.y, striker_x, isLeftHanded);
}

StrikerGridRegion StrikerGridRegionsConfig::FindContainingRegion(float ball_x, float ballHeight, float striker_x,
                                                                 bool isLeftHanded) const {
    // The ball's x is taken relative to the striker, so the cells move with him along the crease.
    // Cells are tried in enum order and the first match is returned.
    for (int i = 0; i < static_cast<int>(m_RectsLH.size()); ++i)
        if (GetRect(i, isLeftHanded).Contains({ball_x - striker_x, ballHeight})) return static_cast<StrikerGridRegion>(i);
    return StrikerGridRegion::None;
}

// Must run before strikers are looked up, because the normalized widths are all zero until then.
void StrikerTimeRegionsConfig::AfterLoad() {
    m_RegionsFor100_Norm = m_RegionsFor100.Normalized().AsArray();
    m_RegionsFor30_Norm = m_RegionsFor30.Normalized().AsArray();
}

std::array<float, 5> StrikerTimeRegionsConfig::GetRegionsForStriker(float strikerTimingAttribute) const {
    // 0 at the lowest attribute value and 1 at the highest. As both sets of widths sum to 1, so
    // does a blend of them, apart from rounding.
    const float skill = (strikerTimingAttribute - PlayerAttributes::Minf) / (PlayerAttributes::Maxf - PlayerAttributes::Minf);
    std::array<float, 5> widths{};
    for (size_t i = 0; i < widths.size(); ++i) widths[i] = Lerp(m_RegionsFor30_Norm[i], m_RegionsFor100_Norm[i], skill);
    return widths;
}

StrikerTimeRegion StrikerTimeRegionsConfig::FindTimeRegionFromBallZ(float ball_z, float pitchMin_z, float pitchLength,
                                                                    float strikerTimingAttribute, float& timing) const {
    timing = 0;
    float way = (ball_z - pitchMin_z) / pitchLength; // the share of the pitch's length that the ball has covered
    if (way < 0) return StrikerTimeRegion::EarlyMiss;
    if (way > 1) return StrikerTimeRegion::LateMiss;
    const auto widths = GetRegionsForStriker(strikerTimingAttribute);
    // Uses up the widths one by one, leaving in `way` the distance into region `i`. With five
    // widths of 0.2, a `way` of 0.3 stops at i = 1 with 0.1 left: `Early`, with timing 0.5.
    size_t i = 0;
    while (i < widths.size() && way > widths[i]) way -= widths[i++];
    // Timing rises from 0 to 1 across `Early`, stays 1 in `Perfect` and falls back to 0 across
    // `Late`. In the two outer regions it remains 0.
    if (i == 1) timing = way / widths[i];
    if (i == 2) timing = 1;
    if (i == 3) timing = 1 - way / widths[i];
    // The offset skips `EarlyMiss`. If rounding carries the loop past the last width, i = 5
    // becomes `LateMiss`.
    return static_cast<StrikerTimeRegion>(i + 1);
}
} // namespace Data::Scriptables
} // namespace tAvmo::CricketGame
