// How a body stands at one moment, told as a person would tell it: where the feet are, how hips and chest are turned, where the
// hands or the bat go. Solving it gives the turns of all joints.
#pragma once
#include "presentation/figure/Skeleton.h"

// In metres and degrees, seen from the figure's own place on the ground: +z is ahead, +x to its right. Turns are pitch (forward),
// yaw (to the right) and roll.
struct Posture {
    Vec3 Way{0};  // along the ground: x, z and the turn; the figure itself moves
    Vec3 Hips{0}; // away from where they are when standing upright
    Vec3 Pelvis{0}, Chest{0}, Head{0};
    struct Foot {
        Vec3 Place{0};  // x, z, and the direction of the toes
        float Heel = 0; // degrees that the heel is raised; below 0 the toes are
        float Lift = 0;
        float Knee = 0; // degrees that the knee points outwards
    };
    struct Hand {
        Vec3 Place{0};
        float Elbow = 0; // degrees that the elbow is raised
        Vec3 Palm{0};    // the direction that it faces; zero: as it comes
        float Fist = 0.3f, Point = 0;
        float Holds = 0; // how much it holds the bat; its place counts for the rest
    };
    std::array<Foot, 2> Feet; // left, right
    std::array<Hand, 2> Hands;
    Vec3 Bat{0}, Blade{0, -1, 0}, Face{0, 0, 1}; // where the lower hand holds it, where the blade points and where it faces
    float Mood = 0;                              // -1 sorry to 1 glad, in the face
    Posture();
};
constexpr size_t PostureSize = sizeof(Posture) / sizeof(float);
Posture Mirrored(const Posture& posture);

struct Joints {                         // solved
    std::array<Quat, BoneCount> Turns;  // to the parent
    std::array<Vec3, BoneCount> Places; // in the figure's space
    std::array<Quat, BoneCount> Whole;  // in the figure's space
    Vec3 Hips{0};
    std::array<float, 4> Missing{}; // metres by which feet and hands do not get where they should
};
Joints Solve(const Posture& posture);

// Hands and bat swing around the chest: between two moments they are followed from there.
struct ChestFrame {
    Vec3 Place;
    Quat Turn;
};
ChestFrame ChestOf(const Posture& posture); // feet, hips and trunk decide it: hands and bat may be anywhere
void FollowChest(Posture& posture, const ChestFrame& chest);
void LeaveChest(Posture& posture);
