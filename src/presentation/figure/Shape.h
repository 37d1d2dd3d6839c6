// Bodies and clothes are described by how far a point lies outside them; surfaces are found by going outwards from an axis
// until they are reached. Parts that overlap follow the same surface, bend by the same weights and therefore show no seam.
#pragma once

using Distance = std::function<float(const Vec3&)>; // metres outside the surface, negative inside

struct Lump { // an egg drawn out from one point to another
    Vec3 From, To, FromSize, ToSize;
    float operator()(const Vec3& point) const;
};
float Union(float a, float b, float softness);
float Without(float a, float b, float softness);
Vec3 NormalOf(const Distance& shape, const Vec3& point, float step = 0.004f); // without what is smaller than the step

// The bare body without head and hands; with clothes of the given thickness.
float ArmDistance(const Vec3& point);
float LegDistance(const Vec3& point);
float TrunkDistance(const Vec3& point);
float HeadDistance(const Vec3& point, float width, float nose, float jaw);
