// Bodies and clothes are described by functions that tell how far a point lies outside them. A surface is found by searching
// outwards from an axis. Parts that overlap use the same function and the same bone weights, so that no seam is visible between
// them.
#pragma once

using DistanceFunction = std::function<float(const Vec3&)>; // signed distance to a surface in metres, negative inside

struct TaperedCapsule { // a rounded bar between two points, with its own radii at each end
    Vec3 From, To, RadiiAtStart, RadiiAtEnd;
    float operator()(const Vec3& point) const;
};
float Union(float a, float b, float softness);
float Subtract(float a, float b, float softness);
// Details smaller than `step` metres do not affect the normal.
Vec3 NormalOf(const DistanceFunction& shape, const Vec3& point, float step = 0.004f);

// The bare body without head and hands. Clothes subtract their thickness from the result.
float ArmDistance(const Vec3& point);
float LegDistance(const Vec3& point);
float TorsoDistance(const Vec3& point);
float HeadDistance(const Vec3& point, float width, float nose, float jaw);
