#pragma once
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

// Coordinates are left-handed with y up, and angles are in degrees. Other code must not call GLM's own functions for angles and
// rotations, because they use radians.
using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

struct Colour {
    float R = 1, G = 1, B = 1, A = 1;
    bool operator==(const Colour&) const = default;
};
struct Rect {
    float X = 0, Y = 0, Width = 0, Height = 0;
    bool Contains(Vec2 point) const;
    bool operator==(const Rect&) const = default;
};
struct Bounds {
    Vec3 Centre{0}, Size{0};
};

Quat FromEuler(Vec3 degrees);
Vec3 ToEuler(Quat turn);
Quat LookRotation(Vec3 direction, Vec3 up = {0, 1, 0});
bool IsSameRotation(Quat a, Quat b);
Vec3 Normalised(Vec3 vector);
float Angle(Vec3 a, Vec3 b);
float Lerp(float a, float b, float t);
Vec2 Lerp(Vec2 a, Vec2 b, float t);
Vec3 Lerp(Vec3 a, Vec3 b, float t);
Colour Lerp(Colour a, Colour b, float t);
Vec3 Slerp(Vec3 a, Vec3 b, float t);
Quat Slerp(Quat a, Quat b, float t);
float SmoothStep(float a, float b, float t);
Vec3 MoveTowards(Vec3 from, Vec3 to, float step);
double Round(double value, int decimals = 0);
Colour ColourFromHtml(std::string_view text);

struct CurveKey {
    float Time = 0, Value = 0, Slope = 0;
};
struct Curve {
    std::vector<CurveKey> Keys;
    bool Repeats = false;
    float At(float time) const;
};
