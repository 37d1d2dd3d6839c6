#include "presentation/figure/Shape.h"

float TaperedCapsule::operator()(const Vec3& point) const {
    const Vec3 along = To - From;
    const float length = glm::dot(along, along);
    const float t = length > 0 ? std::clamp(glm::dot(point - From, along) / length, 0.0f, 1.0f) : 0;
    const Vec3 size = RadiiAtStart + (RadiiAtEnd - RadiiAtStart) * t, away = point - From - along * t;
    const Vec3 scaled = away / size;
    const float far = glm::length(scaled);
    if (far < 1e-4f) return -std::min({size.x, size.y, size.z});
    return far * (far - 1) / glm::length(scaled / size);
}

float Union(float a, float b, float softness) {
    const float near = std::max(softness - std::abs(a - b), 0.0f) / softness;
    return std::min(a, b) - near * near * softness * 0.25f;
}

float Subtract(float a, float b, float softness) { return -Union(-a, b, softness); }

Vec3 NormalOf(const DistanceFunction& shape, const Vec3& point, float step) {
    const auto slope = [&](Vec3 way) { return shape(point + way) - shape(point - way); };
    return Normalised({slope({step, 0, 0}), slope({0, step, 0}), slope({0, 0, step})});
}

namespace {
// parts that come in pairs are only described for the left side
Vec3 Mirrored(Vec3 point) { return {-std::abs(point.x), point.y, point.z}; }
} // namespace

float TorsoDistance(const Vec3& point) {
    static const TaperedCapsule pelvis{{0, 0.95f, -0.012f}, {0, 1.0f, -0.01f}, {0.168f, 0.12f, 0.112f}, {0.155f, 0.1f, 0.105f}};
    static const TaperedCapsule waist{{0, 1.02f, 0}, {0, 1.15f, -0.002f}, {0.146f, 0.08f, 0.102f}, {0.142f, 0.08f, 0.1f}};
    static const TaperedCapsule ribs{{0, 1.2f, -0.008f}, {0, 1.35f, -0.02f}, {0.15f, 0.1f, 0.108f}, {0.166f, 0.1f, 0.113f}};
    static const TaperedCapsule breast{
        {-0.065f, 1.345f, 0.055f}, {-0.1f, 1.355f, 0.035f}, {0.07f, 0.06f, 0.048f}, {0.06f, 0.055f, 0.045f}};
    static const TaperedCapsule back{
        {-0.07f, 1.38f, -0.09f}, {-0.1f, 1.25f, -0.065f}, {0.07f, 0.08f, 0.045f}, {0.055f, 0.07f, 0.045f}};
    static const TaperedCapsule yoke{
        {0, 1.475f, -0.04f}, {-0.165f, 1.437f, -0.026f}, {0.07f, 0.058f, 0.06f}, {0.05f, 0.048f, 0.054f}};
    static const TaperedCapsule seat{
        {-0.078f, 0.925f, -0.062f}, {-0.085f, 0.96f, -0.055f}, {0.085f, 0.08f, 0.075f}, {0.08f, 0.07f, 0.065f}};
    static const TaperedCapsule neck{{0, 1.46f, -0.034f}, {0, 1.6f, -0.01f}, {0.062f, 0.06f, 0.062f}, {0.057f, 0.05f, 0.06f}};
    const Vec3 p = Mirrored(point);
    float distance = Union(pelvis(p), waist(p), 0.06f);
    distance = Union(distance, ribs(p), 0.06f);
    distance = Union(distance, breast(p), 0.05f);
    distance = Union(distance, back(p), 0.05f);
    distance = Union(distance, yoke(p), 0.06f);
    distance = Union(distance, seat(p), 0.05f);
    return Union(distance, neck(p), 0.05f);
}

float ArmDistance(const Vec3& point) {
    static const TaperedCapsule shoulder{
        {-0.176f, 1.438f, -0.024f}, {-0.225f, 1.4f, -0.022f}, {0.053f, 0.053f, 0.06f}, {0.052f, 0.052f, 0.056f}};
    static const TaperedCapsule upper{
        {-0.21f, 1.42f, -0.022f}, {-0.385f, 1.25f, -0.028f}, {0.05f, 0.05f, 0.054f}, {0.042f, 0.042f, 0.043f}};
    static const TaperedCapsule muscle{
        {-0.265f, 1.365f, -0.002f}, {-0.31f, 1.32f, -0.004f}, {0.04f, 0.04f, 0.036f}, {0.038f, 0.038f, 0.033f}};
    static const TaperedCapsule lower{
        {-0.39f, 1.246f, -0.027f}, {-0.455f, 1.18f, -0.02f}, {0.043f, 0.043f, 0.043f}, {0.042f, 0.042f, 0.043f}};
    static const TaperedCapsule wrist{
        {-0.455f, 1.18f, -0.02f}, {-0.575f, 1.062f, -0.008f}, {0.042f, 0.042f, 0.043f}, {0.0255f, 0.0255f, 0.031f}};
    const Vec3 p = Mirrored(point);
    float distance = Union(shoulder(p), upper(p), 0.04f);
    distance = Union(distance, muscle(p), 0.03f);
    distance = Union(distance, lower(p), 0.03f);
    return Union(distance, wrist(p), 0.02f);
}

float LegDistance(const Vec3& point) {
    static const TaperedCapsule thigh{
        {-0.094f, 0.9f, 0.002f}, {-0.1f, 0.54f, 0.008f}, {0.09f, 0.09f, 0.095f}, {0.058f, 0.06f, 0.062f}};
    static const TaperedCapsule front{
        {-0.102f, 0.82f, 0.035f}, {-0.104f, 0.62f, 0.03f}, {0.065f, 0.07f, 0.06f}, {0.045f, 0.06f, 0.042f}};
    static const TaperedCapsule knee{
        {-0.1f, 0.53f, 0.01f}, {-0.1f, 0.47f, 0.008f}, {0.055f, 0.05f, 0.06f}, {0.05f, 0.05f, 0.054f}};
    static const TaperedCapsule calf{
        {-0.102f, 0.42f, -0.012f}, {-0.102f, 0.31f, -0.02f}, {0.055f, 0.07f, 0.058f}, {0.048f, 0.07f, 0.052f}};
    static const TaperedCapsule shin{
        {-0.101f, 0.46f, 0.002f}, {-0.105f, 0.09f, -0.016f}, {0.047f, 0.05f, 0.048f}, {0.033f, 0.04f, 0.037f}};
    const Vec3 p = Mirrored(point);
    float distance = Union(thigh(p), front(p), 0.04f);
    distance = Union(distance, knee(p), 0.04f);
    distance = Union(distance, calf(p), 0.03f);
    return Union(distance, shin(p), 0.03f);
}

float HeadDistance(const Vec3& point, float width, float nose, float jaw) {
    const Vec3 p = Mirrored({point.x / width, point.y, point.z});
    static const TaperedCapsule skull{{0, 1.705f, -0.014f}, {0, 1.7f, -0.01f}, {0.075f, 0.09f, 0.095f}, {0.075f, 0.09f, 0.095f}};
    static const TaperedCapsule crown{{0, 1.738f, -0.028f}, {0, 1.742f, 0.002f}, {0.07f, 0.054f, 0.07f}, {0.066f, 0.05f, 0.07f}};
    static const TaperedCapsule face{{0, 1.685f, 0.022f}, {0, 1.625f, 0.03f}, {0.066f, 0.06f, 0.066f}, {0.05f, 0.045f, 0.052f}};
    static const TaperedCapsule cheek{
        {-0.038f, 1.654f, 0.052f}, {-0.046f, 1.66f, 0.034f}, {0.019f, 0.018f, 0.02f}, {0.018f, 0.02f, 0.024f}};
    static const TaperedCapsule brow{
        {-0.012f, 1.692f, 0.084f}, {-0.044f, 1.694f, 0.066f}, {0.013f, 0.0075f, 0.009f}, {0.013f, 0.0075f, 0.01f}};
    static const TaperedCapsule socket{
        {-0.028f, 1.676f, 0.1f}, {-0.038f, 1.676f, 0.096f}, {0.013f, 0.009f, 0.014f}, {0.012f, 0.008f, 0.013f}};
    static const TaperedCapsule lips{
        {0, 1.6175f, 0.0835f}, {-0.018f, 1.6165f, 0.074f}, {0.01f, 0.0075f, 0.009f}, {0.007f, 0.005f, 0.008f}};
    const TaperedCapsule bridge{
        {0, 1.684f, 0.082f}, {0, 1.645f, 0.094f + 0.012f * nose}, {0.008f, 0.012f, 0.01f}, {0.0105f, 0.0085f, 0.0115f}};
    const TaperedCapsule wing{
        {-0.009f, 1.642f, 0.09f}, {-0.012f, 1.641f, 0.085f}, {0.008f, 0.007f, 0.01f}, {0.006f, 0.006f, 0.008f}};
    const TaperedCapsule chin{
        {0, 1.588f, 0.055f}, {-0.018f * jaw, 1.589f, 0.048f}, {0.024f, 0.018f, 0.021f}, {0.019f, 0.015f, 0.02f}};
    const TaperedCapsule jawbone{
        {-0.055f * jaw, 1.625f, 0.002f}, {-0.03f * jaw, 1.592f, 0.042f}, {0.014f, 0.022f, 0.022f}, {0.016f, 0.014f, 0.018f}};
    static const TaperedCapsule neck{{0, 1.46f, -0.034f}, {0, 1.62f, -0.014f}, {0.06f, 0.06f, 0.062f}, {0.052f, 0.05f, 0.058f}};
    float distance = Union(Union(skull(p), crown(p), 0.02f), face(p), 0.03f);
    distance = Union(distance, cheek(p), 0.035f);
    distance = Union(distance, chin(p), 0.02f);
    distance = Union(distance, jawbone(p), 0.04f);
    distance = Union(distance, neck(p), 0.025f);
    distance = Union(distance, brow(p), 0.012f);
    distance = Subtract(distance, socket(p), 0.012f);
    distance = Union(distance, bridge(p), 0.008f);
    distance = Union(distance, wing(p), 0.005f);
    return Union(distance, lips(p), 0.006f);
}
