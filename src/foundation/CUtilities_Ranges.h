#pragma once
#include "platform/core/Describe.h"
#include "platform/maths/Maths.h"

namespace CUtilities {
// Maps a value linearly from one range to another, and clamps it. The output range may descend.
float NormaliseInRange(float Input, float InputLow, float InputHigh, float OutputLow, float OutputHigh);
float RemapValueFromOneRangeToAnotherRange(float value, float from1, float to1, float from2, float to2);
Vec3 ConvertQuendryVectorsToEngineVectors(Vec3 a_vector); // converts imported animation data to the game's axes
Vec3 GetDirectionVectorFrom(float AngleInDegrees);        // on the ground: 0 degrees is -z, 90 degrees is -x
float Cross(Vec3 a, Vec3 b); // seen from above: positive if `b` points to the right of `a`, negative if it points to the left
Quat GetRotationForLookAt(Vec3 a_endPosition, const SceneObject& a_transform); // rotates only around the vertical axis
float GetAngleOfTransformWithTargetPosition(const SceneObject& a_Source, Vec3 a_target);
float ConvertMeterPerSecondFrom(float kmph);
float GetRestitutionFactor(float a_AngleOfImpact);
std::string GetPositionOfObject(float x, float y, float z);
std::string GetPositionOfObject2D(float x, float y);
} // namespace CUtilities

namespace VectorUtils {
inline Vec2 Flip(Vec2 v) { return -v; }
inline Vec3 Flip(Vec3 v) { return -v; }
inline Vec2 Flip_x(Vec2 v) { return {-v.x, v.y}; }
inline Vec3 Flip_x(Vec3 v) { return {-v.x, v.y, v.z}; }
inline Vec2 Flip_y(Vec2 v) { return {v.x, -v.y}; }
inline Vec3 Flip_y(Vec3 v) { return {v.x, -v.y, v.z}; }
inline Vec3 Flip_z(Vec3 v) { return {v.x, v.y, -v.z}; }
inline Vec3 xy_To_x0z(Vec2 v) { return {v.x, 0, v.y}; }
inline Vec3 x0z(Vec3 v) { return {v.x, 0, v.z}; }
inline Vec3 OnGround(Vec3 v) { return {v.x, 0, v.z}; }
inline Vec2 xz(Vec3 v) { return {v.x, v.z}; }
inline Vec2 xy(Vec3 v) { return {v.x, v.y}; }
inline float Cross(Vec2 a, Vec2 b) { return a.y * b.x - a.x * b.y; }
inline Vec3 ConvertQuendryVectorsToEngineVectors(Vec3 v) { return {-v.x, v.z, -v.y}; }
} // namespace VectorUtils

namespace Tavmo::Foundation::Math {
template <class T> struct MinMaxRange {
    T Min{}, Max{};
    MinMaxRange() = default;
    MinMaxRange(T min, T max) : Min(min), Max(max) {
        if (min > max)
            throw std::invalid_argument("min must be <= max! min = " + Describing::StringOrNumberToText(min) +
                                        ", max = " + Describing::StringOrNumberToText(max));
    }
    static MinMaxRange Corrected(T a, T b) { return b < a ? MinMaxRange(b, a) : MinMaxRange(a, b); }
    bool Contains_MinInclusive(T value) const { return Min <= value && value < Max; }
    bool Contains_MaxInclusive(T value) const { return Min < value && value <= Max; }
    bool Contains_MinAndMaxInclusive(T value) const { return Min <= value && value <= Max; }
};
struct MathEx {
    static float Remap(MinMaxRange<float> output, MinMaxRange<float> input, float valueInInputRange);
};
} // namespace Tavmo::Foundation::Math

template <class T> struct Range {
    T Minimum{}, Maximum{};
    std::string ToString() const {
        return "[" + Describing::StringOrNumberToText(Minimum) + " - " + Describing::StringOrNumberToText(Maximum) + "]";
    }
    bool IsValid() const { return Minimum <= Maximum; }
    bool ContainsValue(T value) const { return Minimum <= value && value <= Maximum; }
    bool ContainsRange(const Range& range) const {
        return IsValid() && range.IsValid() && ContainsValue(range.Minimum) && ContainsValue(range.Maximum);
    }
    bool IsInsideRange(const Range& range) const { return range.ContainsRange(*this); }
};
