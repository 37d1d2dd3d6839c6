// The skeleton that batsmen, bowlers, fielders, wicketkeepers and umpires share. In the rest pose it faces +z, has its right hand
// at +x and its arms held out halfway, and no joint except the grips is rotated. templates/Figure.xml has the same joints; the
// test `Figures` compares them.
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
    Mouth, // moves the corners of the mouth up and down; moved forward, it shows the teeth
    Count
};
constexpr size_t BoneCount = static_cast<size_t>(Bone::Count);

struct BoneInfo {
    const char* Name;
    Bone Parent;
    Vec3 Place; // position in model space, in the rest pose
};
const BoneInfo& BoneInfoOf(Bone bone);
int JointNumberOf(Bone bone); // the number of the joint in clips
inline Vec3 PositionOf(Bone bone) { return BoneInfoOf(bone).Place; }
Bone MirroredBone(Bone bone);
inline Bone BoneOnSide(Bone left, bool isRight) { return isRight ? MirroredBone(left) : left; }
constexpr Vec3 SmileOffset(0, 0.018f, 0.018f), FrownOffset(0, -0.018f, -0.014f); // how far the mouth moves for each expression
// Rotation of an object relative to the hand that holds it. The object's handle lies along y, and its front faces +z.
Quat GripRotation(bool isRight);
