// The joints of everybody on the field: one skeleton for batsmen, bowlers, fielders, keepers and umpires. It stands with its
// arms held out halfway, faces +z, has its right hand at +x, and all its joints are unturned; templates/Figure.xml is written
// from it.
#pragma once
#include "platform/maths/Maths.h"

enum class Bone {
    Root,
    Hips,
    Spine,
    Chest,
    UpperChest,
    Neck,
    Head,
    LeftShoulder,
    LeftDeltoid,
    LeftArm,
    LeftForearm,
    LeftHand,
    LeftIndex,
    LeftIndexTip,
    LeftFingers,
    LeftFingerTips,
    LeftThumb,
    LeftGrip,
    RightShoulder,
    RightDeltoid,
    RightArm,
    RightForearm,
    RightHand,
    RightIndex,
    RightIndexTip,
    RightFingers,
    RightFingerTips,
    RightThumb,
    RightGrip,
    LeftThigh,
    LeftShin,
    LeftFoot,
    LeftToes,
    RightThigh,
    RightShin,
    RightFoot,
    RightToes,
    Mouth, // its corners go up and down with it; out in front it shows the teeth
    Count
};
constexpr size_t BoneCount = static_cast<size_t>(Bone::Count);

struct BoneInfo {
    const char* Name;
    Bone Parent;
    Vec3 Place; // in the figure's space
};
const BoneInfo& InfoOf(Bone bone);
int JointOf(Bone bone); // its number in clips
inline Vec3 PlaceOf(Bone bone) { return InfoOf(bone).Place; }
Bone OtherSide(Bone bone);
// The bone of the given side that stands at the same place as this left one.
inline Bone OfSide(Bone left, bool isRight) { return isRight ? OtherSide(left) : left; }
constexpr Vec3 Smile(0, 0.018f, 0.018f), Frown(0, -0.018f, -0.014f); // where the mouth goes
Quat GripTurn(bool isRight); // how what a hand holds lies in it: its handle along y, its front along z
