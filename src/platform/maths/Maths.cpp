#include "platform/maths/Maths.h"

#include <glm/gtc/constants.hpp>

namespace {
constexpr float RadiansPerDegree = 0.017453292519943295f;
Quat AxisRotation(Vec3 axis, float degrees) {
    const float half = degrees * RadiansPerDegree / 2;
    return {std::cos(half), axis * std::sin(half)};
}
float WrapTo360Degrees(float degrees) {
    degrees = std::fmod(degrees, 360.0f);
    return degrees < 0 ? degrees + 360 : degrees;
}
float ClampToUnit(float t) { return std::clamp(t, 0.0f, 1.0f); }
} // namespace

bool Rect::Contains(Vec2 point) const { return point.x >= X && point.x < X + Width && point.y >= Y && point.y < Y + Height; }

Quat FromEuler(Vec3 degrees) {
    return AxisRotation({0, 1, 0}, degrees.y) * AxisRotation({1, 0, 0}, degrees.x) * AxisRotation({0, 0, 1}, degrees.z);
}

Vec3 ToEuler(Quat turn) {
    const Vec3 forward = turn * Vec3(0, 0, 1), up = turn * Vec3(0, 1, 0), right = turn * Vec3(1, 0, 0);
    const float pitch = std::asin(std::clamp(-forward.y, -1.0f, 1.0f));
    if (std::abs(forward.y) > 0.999999f)
        return {WrapTo360Degrees(pitch / RadiansPerDegree), WrapTo360Degrees(std::atan2(-right.z, right.x) / RadiansPerDegree),
                0};
    return {WrapTo360Degrees(pitch / RadiansPerDegree), WrapTo360Degrees(std::atan2(forward.x, forward.z) / RadiansPerDegree),
            WrapTo360Degrees(std::atan2(right.y, up.y) / RadiansPerDegree)};
}

Quat LookRotation(Vec3 direction, Vec3 up) {
    const Vec3 forward = Normalised(direction);
    if (forward == Vec3(0)) return {1, 0, 0, 0};
    Vec3 right = Normalised(glm::cross(up, forward));
    if (right == Vec3(0))
        right = Normalised(glm::cross(std::abs(forward.y) > 0.9f ? Vec3(0, 0, forward.y > 0 ? -1 : 1) : Vec3(0, 1, 0), forward));
    return glm::normalize(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

bool IsSameRotation(Quat a, Quat b) { return std::abs(glm::dot(a, b)) > std::cos(0.1f * RadiansPerDegree); }

Vec3 Normalised(Vec3 vector) {
    const float length = glm::length(vector);
    return length > 1e-5f ? vector / length : Vec3(0);
}

float Angle(Vec3 a, Vec3 b) {
    const float product = glm::length(a) * glm::length(b);
    return product > 1e-15f ? std::acos(std::clamp(glm::dot(a, b) / product, -1.0f, 1.0f)) / RadiansPerDegree : 0;
}

float Lerp(float a, float b, float t) { return a + (b - a) * ClampToUnit(t); }
Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * ClampToUnit(t); }
Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * ClampToUnit(t); }
Colour Lerp(Colour a, Colour b, float t) { return {Lerp(a.R, b.R, t), Lerp(a.G, b.G, t), Lerp(a.B, b.B, t), Lerp(a.A, b.A, t)}; }

Vec3 Slerp(Vec3 a, Vec3 b, float t) {
    const float length = Lerp(glm::length(a), glm::length(b), t), angle = Angle(a, b) * ClampToUnit(t);
    const Vec3 from = Normalised(a);
    Vec3 side = Normalised(glm::cross(from, b));
    if (side == Vec3(0)) {
        if (glm::dot(a, b) >= 0) return Lerp(a, b, t);
        // for opposite vectors any axis at right angles will do
        side = Normalised(glm::cross(from, std::abs(from.y) < 0.9f ? Vec3(0, 1, 0) : Vec3(1, 0, 0)));
    }
    return AxisRotation(side, angle) * from * length;
}

Quat Slerp(Quat a, Quat b, float t) { return glm::slerp(a, b, ClampToUnit(t)); }

float SmoothStep(float a, float b, float t) {
    const float u = ClampToUnit(t);
    return a + (b - a) * (3 * u * u - 2 * u * u * u);
}

Vec3 MoveTowards(Vec3 from, Vec3 to, float step) {
    const float distance = glm::length(to - from);
    return distance <= step || distance == 0 ? to : from + (to - from) / distance * step;
}

double Round(double value, int decimals) {
    const double scale = std::pow(10.0, decimals);
    return std::nearbyint(value * scale) / scale; // halves go to the even neighbour: 2.5 becomes 2, and 3.5 becomes 4
}

Colour ColourFromHtml(std::string_view text) {
    static const std::map<std::string_view, Colour> names{
        {"white", {1, 1, 1, 1}},         {"black", {0, 0, 0, 1}},         {"red", {1, 0, 0, 1}},
        {"green", {0, 0.5f, 0, 1}},      {"lime", {0, 1, 0, 1}},          {"blue", {0, 0, 1, 1}},
        {"yellow", {1, 1, 0, 1}},        {"cyan", {0, 1, 1, 1}},          {"orange", {1, 0.65f, 0, 1}},
        {"grey", {0.5f, 0.5f, 0.5f, 1}}, {"gray", {0.5f, 0.5f, 0.5f, 1}}, {"magenta", {1, 0, 1, 1}},
        {"clear", {0, 0, 0, 0}}};
    if (const auto named = names.find(text); named != names.end()) return named->second;
    if (text.starts_with('#')) text.remove_prefix(1);
    if ((text.size() != 6 && text.size() != 8) || text.find_first_not_of("0123456789abcdefABCDEF") != std::string_view::npos)
        return {};
    const auto part = [&](size_t i) { return static_cast<float>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16)) / 255; };
    return {part(0), part(2), part(4), text.size() == 8 ? part(6) : 1};
}

float Curve::At(float time) const {
    if (Keys.empty()) return 0;
    const float first = Keys.front().Time, length = Keys.back().Time - first;
    if (Repeats && length > 0) time = first + (time - first) - std::floor((time - first) / length) * length;
    if (time <= first) return Keys.front().Value;
    if (time >= Keys.back().Time) return Keys.back().Value;
    const auto next = std::upper_bound(Keys.begin(), Keys.end(), time, [](float t, const CurveKey& key) { return t < key.Time; });
    const CurveKey &a = *std::prev(next), &b = *next;
    const float span = b.Time - a.Time, t = (time - a.Time) / span, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.Slope + (3 * t2 - 2 * t3) * b.Value +
           (t3 - t2) * span * b.Slope;
}
