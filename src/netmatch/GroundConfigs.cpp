/*
 * Computes positions on the pitch and the boundary from the configured measures.
 */
#include "netmatch/GroundConfigs.h"

#include "platform/core/Describe.h"

namespace tAvmo::CricketGame::Data::Scriptables {
DESCRIBE(PitchConfig, m_WicketToWicket, m_CreateToCrease, m_PitchLength, m_PitchWidth, m_FullWidth, m_StumpsWidth, m_StumpsHeight,
         m_StumpsDiameter, m_WideOffsetFromStump)
DESCRIBE(FieldConfig, m_Diameter_z, m_Diameter_x)
DESCRIBE(InitialPositionsConfig, m_Keeper, m_StrikerRH, m_NonStrikerRH)

Bounds PitchConfig::StumpsBoundsAt(Vec3 wicket) const {
    // Bounds are given by their centre, so half the height is added to let the stumps stand on the
    // ground: 0.711 m puts the centre at 0.3555 m.
    return {wicket + Vec3(0, m_StumpsHeight / 2, 0), {m_StumpsWidth, m_StumpsHeight, m_StumpsDiameter}};
}

Vec2 PitchConfig::NormalizedToPointOnPitch(Vec2 normalized_xz) const {
    return {Lerp(-m_FullWidth / 2, m_FullWidth / 2, normalized_xz.x), Lerp(PitchMin_z(), PitchMax_z(), normalized_xz.y)};
}

Vec3 PitchConfig::GetPositionOnBowlingCreaseFromNormalized(float normalizedPosOnCrease_x) const {
    // Uses the narrower release width, not the full width. 0.25 gives x = -0.7625 and z = -8.84.
    return {Lerp(-m_PitchWidth / 2, m_PitchWidth / 2, normalizedPosOnCrease_x), 0, -m_CreateToCrease / 2};
}

Vec3 FieldConfig::BoundaryLinePosition(float t) const {
    const float turn = t * 6.2831855f;
    return {Radius_x() * std::cos(turn), 0, Radius_z() * std::sin(turn)};
}

bool FieldConfig::IsInsideBoundary(Vec3 p) const {
    // Ellipse equation, which also works for unequal diameters. With radii of 99, the point (80,
    // 80) gives about 1.31 and is outside.
    const float z = p.z / Radius_z(), x = p.x / Radius_x();
    return z * z + x * x <= 1;
}
} // namespace tAvmo::CricketGame::Data::Scriptables
