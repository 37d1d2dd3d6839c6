#include "platform/maths/Maths.h"

#include <gtest/gtest.h>

namespace {
void ExpectNear(Vec3 a, Vec3 b, float most = 1e-3f) {
    EXPECT_LT(glm::length(a - b), most) << a.x << " " << a.y << " " << a.z << ", not " << b.x << " " << b.y << " " << b.z;
}
} // namespace

TEST(Maths, TurnsAreLeftHandedAndInDegrees) {
    ExpectNear(FromEuler({0, 90, 0}) * Vec3(0, 0, 1), {1, 0, 0});          // a positive yaw turns +z towards +x
    ExpectNear(FromEuler({30, 0, 0}) * Vec3(0, 0, 1), {0, -0.5f, 0.866f}); // a positive pitch looks down
    ExpectNear(FromEuler({0, 0, 90}) * Vec3(1, 0, 0), {0, 1, 0});          // a positive roll turns +x towards +y
    ExpectNear(FromEuler({90, 0, 90}) * Vec3(1, 0, 0), {0, 0, 1});         // the rotation about z is applied first
    for (const Vec3 angles :
         {Vec3(10, 20, 30), Vec3(350, 200, 359), Vec3(89, 5, 0), Vec3(90, 40, 0), Vec3(270, 123, 0), Vec3(0)}) {
        ExpectNear(ToEuler(FromEuler(angles)), angles, 0.1f);
    }
    const Vec3 beyond = ToEuler(FromEuler({100, 0, 0})); // the same rotation, expressed by other angles
    EXPECT_TRUE(IsSameRotation(FromEuler(beyond), FromEuler({100, 0, 0})));
}

TEST(Maths, LooksAlongADirection) {
    for (const Vec3 way : {Vec3(0, 0, 1), Vec3(1, 0, 0), Vec3(0, 0, -4), Vec3(1, 2, 3), Vec3(0, 1, 0), Vec3(0, -1, 0)}) {
        const Quat turn = LookRotation(way);
        ExpectNear(turn * Vec3(0, 0, 1), Normalised(way));
        if (way.x != 0 || way.z != 0) {
            EXPECT_NEAR((turn * Vec3(1, 0, 0)).y, 0, 1e-4f); // no roll: the x axis stays horizontal
            EXPECT_GT((turn * Vec3(0, 1, 0)).y, 0);
        }
    }
    EXPECT_TRUE(IsSameRotation(LookRotation(Vec3(0)), Quat(1, 0, 0, 0)));
    EXPECT_EQ(Normalised(Vec3(0)), Vec3(0));
    EXPECT_FALSE(IsSameRotation(FromEuler({0, 0.3f, 0}), FromEuler(Vec3(0))));
    EXPECT_TRUE(IsSameRotation(FromEuler({0, 0.1f, 0}), FromEuler(Vec3(0))));
}

TEST(Maths, Blends) {
    EXPECT_EQ(Lerp(2.0f, 4.0f, 3), 4);
    EXPECT_EQ(SmoothStep(0, 2, 0.25f), 0.3125f);
    ExpectNear(Slerp(Vec3(0, 0, 2), Vec3(4, 0, 0), 0.5f), Vec3(1, 0, 1) * (3 / std::sqrt(2.0f)));
    // halfway between opposite vectors, any perpendicular vector is right
    EXPECT_NEAR(glm::length(Slerp(Vec3(0, 0, 1), Vec3(0, 0, -1), 0.5f)), 1, 1e-4f);
    // takes the short way, through 0 degrees
    ExpectNear(Slerp(FromEuler({0, 350, 0}), FromEuler({0, 10, 0}), 0.5f) * Vec3(0, 0, 1), {0, 0, 1});
    ExpectNear(MoveTowards({0, 0, 0}, {0, 0, 5}, 2), {0, 0, 2});
    ExpectNear(MoveTowards({0, 0, 0}, {0, 0, 5}, 9), {0, 0, 5});
    EXPECT_NEAR(Angle({1, 0, 0}, {0, 3, 0}), 90, 1e-3f);
    EXPECT_EQ(Angle({1, 0, 0}, Vec3(0)), 0);
}

TEST(Maths, RoundsHalvesToTheEvenNeighbour) {
    const std::vector<std::array<double, 3>> cases{{0.5, 0, 0},   {1.5, 0, 2},      {2.5, 0, 2},      {-0.5, 0, 0},
                                                   {-1.5, 0, -2}, {0.125, 2, 0.12}, {7.346, 2, 7.35}, {250, -2, 200}};
    for (const auto& [value, decimals, expected] : cases)
        EXPECT_DOUBLE_EQ(Round(value, static_cast<int>(decimals)), expected) << value;
}

TEST(Maths, CurvesHoldTheirEndsOrRepeat) {
    Curve curve{{{0, 0, 1}, {1, 1, 1}, {3, 1, 0}}, false};
    const std::vector<std::pair<float, float>> cases{{-1, 0}, {0.25f, 0.25f}, {0.5f, 0.5f}, {1, 1}, {3, 1}, {9, 1}};
    for (const auto& [time, value] : cases) EXPECT_NEAR(curve.At(time), value, 1e-5f) << time;
    curve.Repeats = true;
    EXPECT_NEAR(curve.At(3.25f), 0.25f, 1e-5f);
    EXPECT_NEAR(curve.At(-2.75f), 0.25f, 1e-5f);
    EXPECT_EQ(Curve().At(5), 0);
}

TEST(Maths, ReadsColours) {
    EXPECT_EQ(ColourFromHtml("#FF0080"), (Colour{1, 0, 128 / 255.0f, 1}));
    EXPECT_EQ(ColourFromHtml("ff008000").A, 0);
    EXPECT_EQ(ColourFromHtml("yellow"), (Colour{1, 1, 0, 1}));
    EXPECT_EQ(ColourFromHtml("#12"), Colour());
}
