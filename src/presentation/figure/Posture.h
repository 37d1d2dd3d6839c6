// How a body stands at one moment, described as a person would do it: where the feet are, how hips and chest are turned, where
// the hands or the bat are. `Solve` computes the rotations of all joints from it.
#pragma once
#include "presentation/figure/Skeleton.h"

// Values are metres and degrees, relative to the figure's own place on the ground: +z is ahead, +x to its right. Rotations are
// pitch (forward), yaw (to the right) and roll.
struct Posture {
    Vec3 Way{0};  // where the figure itself is on the ground: x, z and its rotation
    Vec3 Hips{0}; // position of the hips, relative to a figure that stands upright
    Vec3 Pelvis{0}, Chest{0}, Head{0};
    struct Foot {
        Vec3 Place{0};                   // x, z, and the direction of the toes
        float HeelRaiseAngle = 0;        // degrees that the heel is raised; below 0, the toes are raised
        float FootHeightAboveGround = 0; // metres that the foot is above the ground
        float KneeOutwardAngle = 0;      // degrees that the knee points outwards
    };
    struct Hand {
        Vec3 Place{0};
        float ElbowRaiseAngle = 0; // degrees that the elbow is raised
        Vec3 PalmDirection{0};     // the direction that the palm faces; if it is zero, the hand follows the forearm
        float FistClosure = 0.3f, IndexFingerPointing = 0;
        float BatGripWeight = 0; // 0 to 1: how much the hand follows the bat's handle instead of `Place`
    };
    std::array<Foot, 2> Feet; // left, right
    std::array<Hand, 2> Hands;
    // position of the lower hand on the bat, direction from the handle to the tip, direction that the blade's front faces
    Vec3 Bat{0}, Blade{0, -1, 0}, Face{0, 0, 1};
    float Mood = 0; // facial expression: -1 (sad) to 1 (happy)
    Posture();
};
constexpr size_t FloatsPerPosture = sizeof(Posture) / sizeof(float);
Posture Mirrored(const Posture& posture);

struct Joints {                                 // the state of all joints, which `Solve` computes from a posture
    std::array<Quat, BoneCount> LocalRotations; // rotations relative to the parent bone
    std::array<Vec3, BoneCount> Positions;      // in model space
    std::array<Quat, BoneCount> Rotations;      // in model space
    Vec3 Hips{0};
    std::array<float, 4> ReachErrors{}; // metres by which feet and hands miss their goals
};
Joints Solve(const Posture& posture);

// Position and rotation of the chest. Hands and bat swing around the chest, so they are interpolated relative to it.
struct ChestTransform {
    Vec3 Place;
    Quat Turn;
};
// The result depends only on feet, hips and trunk, and not on hands and bat.
ChestTransform FindChestTransform(const Posture& posture);
void MoveHandsAndBatToChestSpace(Posture& posture, const ChestTransform& chest);
void FromChestSpace(Posture& posture);
