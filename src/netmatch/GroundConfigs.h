// Measures of the ground in the one-over online match, in metres. The origin is the middle of the pitch; the bowler's end is at
// negative z, the striker's at positive z. Points in two dimensions are (x, z).
#pragma once
#include "platform/maths/Maths.h"

namespace tAvmo::CricketGame::Data::Scriptables {
struct PitchConfig {
    float m_WicketToWicket = 20.12f, m_CreateToCrease = 17.68f;
    float m_PitchLength = 22.56f;
    float m_PitchWidth = 3.05f; // width of the area in which the bowler may release the ball
    float m_FullWidth = 3.66f;
    float m_StumpsWidth = 0.2286f, m_StumpsHeight = 0.711f, m_StumpsDiameter = 0.0381f;
    float m_WideOffsetFromStump = 1.32f; // distance from the pitch's centre line at which a ball is wide

    float WicketToWicket() const { return m_WicketToWicket; }
    float CreateToCrease() const { return m_CreateToCrease; }
    float PitchLength() const { return m_PitchLength; }
    float PitchWidth() const { return m_PitchWidth; }
    float FullWidth() const { return m_FullWidth; }
    float WideOffsetFromStump() const { return m_WideOffsetFromStump; }
    Vec3 WicketPositionNear() const { return {0, 0, -m_WicketToWicket / 2}; } // the stumps at the bowler's end
    Vec3 WicketPositionFar() const { return {0, 0, m_WicketToWicket / 2}; }
    Bounds StumpsBoundsNear() const { return StumpsBoundsAt(WicketPositionNear()); }
    Bounds StumpsBoundsFar() const { return StumpsBoundsAt(WicketPositionFar()); }
    Rect PitchBounds() const { return {-m_FullWidth / 2, -m_PitchLength / 2, m_FullWidth, m_PitchLength}; }
    float PitchMin_z() const { return -m_PitchLength / 2; }
    float PitchMax_z() const { return m_PitchLength / 2; }
    // Converts shares of the pitch's width and length into a position. (0, 0) is the corner with the lowest x and z, at the
    // bowler's end. Values beyond 0 and 1 are clamped.
    Vec2 NormalizedToPointOnPitch(Vec2 normalized_xz) const;
    Vec3 GetPositionOnBowlingCreaseFromNormalized(float normalizedPosOnCrease_x) const;

private:
    Bounds StumpsBoundsAt(Vec3 wicket) const;
};

struct FieldConfig {
    float m_Diameter_z = 198, m_Diameter_x = 198;
    float Radius_z() const { return m_Diameter_z / 2; }
    float Radius_x() const { return m_Diameter_x / 2; }
    // As `t` grows from 0 to 1, the position goes once around the ground. It starts on the positive x axis and reaches the
    // positive z axis at 0.25.
    Vec3 BoundaryLinePosition(float t) const;
    // Ignores the height. A ball exactly on the boundary line counts as inside.
    bool IsInsideBoundary(Vec3 p) const;
};

struct InitialPositionsConfig {
    Vec2 m_Keeper{0}, m_StrikerRH{0}, m_NonStrikerRH{0};
    Vec2 KeeperPosition() const { return m_Keeper; }
    Vec2 StrikerRHPosition() const { return m_StrikerRH; }
    Vec2 StrikerLHPosition() const { return {-m_StrikerRH.x, m_StrikerRH.y}; }
    Vec2 NonStrikerRHPosition() const { return m_NonStrikerRH; }
    Vec2 NonStrikerLHPosition() const { return {-m_NonStrikerRH.x, m_NonStrikerRH.y}; }
};
} // namespace tAvmo::CricketGame::Data::Scriptables
