/*
 * Maps numbers between ranges, and works out directions and angles on the ground plane, where x
 * and z count and y is ignored. `MathEx::Remap` passes its ranges to `NormaliseInRange`, which
 * clamps the result of the plain linear mapping. The functions keep no state.
 */
#include "foundation/CUtilities_Ranges.h"

namespace CUtilities {
float NormaliseInRange(float Input, float InputLow, float InputHigh, float OutputLow, float OutputHigh) {
    const float value = RemapValueFromOneRangeToAnotherRange(Input, InputLow, InputHigh, OutputLow, OutputHigh);
    // `std::clamp` needs its lower bound first, so a descending output range is sorted.
    return std::clamp(value, std::min(OutputLow, OutputHigh), std::max(OutputLow, OutputHigh));
}

float RemapValueFromOneRangeToAnotherRange(float value, float from1, float to1, float from2, float to2) {
    // An empty input range would divide by zero, so it acts as a step: values below it give
    // `from2`, others `to2`.
    if (from1 == to1) return value < from1 ? from2 : to2;
    return (value - from1) / (to1 - from1) * (to2 - from2) + from2;
}

Vec3 ConvertQuendryVectorsToEngineVectors(Vec3 a_vector) { return VectorUtils::ConvertQuendryVectorsToEngineVectors(a_vector); }

Vec3 GetDirectionVectorFrom(float AngleInDegrees) {
    // Converts to radians and turns by a quarter circle, so 0 degrees gives (0, 0, -1).
    const float angle = -AngleInDegrees * 0.017453292f - 1.5707964f;
    return {std::cos(angle), 0, std::sin(angle)};
}

float Cross(Vec3 a, Vec3 b) { return a.z * b.x - a.x * b.z; }

Quat GetRotationForLookAt(Vec3 a_endPosition, const SceneObject& a_transform) {
    // Keeps only the yaw, so the object stays upright.
    return FromEuler({0, ToEuler(LookRotation(a_endPosition - a_transform.Position())).y, 0});
}

float GetAngleOfTransformWithTargetPosition(const SceneObject& a_Source, Vec3 a_target) {
    const auto heading = [](Vec3 direction) { return std::atan2(direction.x, direction.z) * 57.29578f; };
    const float turn = heading(a_target - a_Source.Position()) - heading(a_Source.Rotation() * Vec3(0, 0, 1));
    // Brings the turn into the range above -180 up to 180: 270 becomes -90, and -180 becomes 180.
    return turn - 360 * std::ceil((turn - 180) / 360);
}

float ConvertMeterPerSecondFrom(float kmph) { return kmph * 0.277778f; }
float GetRestitutionFactor(float) { return 0.5f; }

std::string GetPositionOfObject(float x, float y, float z) {
    using Describing::NumberToText;
    return "(" + NumberToText(x) + ", " + NumberToText(y) + ", " + NumberToText(z) + ")";
}
std::string GetPositionOfObject2D(float x, float y) {
    return "(" + Describing::NumberToText(x) + ", " + Describing::NumberToText(y) + ")";
}
} // namespace CUtilities

float Tavmo::Foundation::Math::MathEx::Remap(MinMaxRange<float> output, MinMaxRange<float> input, float valueInInputRange) {
    return CUtilities::NormaliseInRange(valueInInputRange, input.Min, input.Max, output.Min, output.Max);
}
