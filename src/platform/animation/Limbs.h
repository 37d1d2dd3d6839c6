// Inverse kinematics: bends arms and legs, and turns heads, towards points in the world after a clip has posed the body.
#pragma once

class PoseMixer;
enum class Limb;

// How far each part of the body turns towards the target, 0 to 1. `Clamp` limits the angle: 0 allows 180 degrees, 1 no turn.
struct LookWeights {
    float All = 0, Body = 0, Head = 1, Eyes = 0, Clamp = 0.5f;
};
void BendLimb(PoseMixer& body, Limb limb, Vec3 point, float weight);
void TurnHeadTowards(PoseMixer& body, SceneObject& object, Vec3 point, const LookWeights& weights);
