// Blends animation clips into one pose, and applies it to the joints below an object.
#pragma once

struct Clip;

class PoseMixer {
public:
    explicit PoseMixer(SceneObject& object) : PosedObject(&object) {}

    struct RootMovement { // the movement of the joint "Root" since the beginning of the clip
        Vec3 Place{0};
        Quat Turn{1, 0, 0, 0};
        RootMovement RelativeTo(const RootMovement& earlier) const;
        RootMovement FollowedBy(const RootMovement& later) const;
    };
    static RootMovement RootMovementAt(const Clip& clip, float frame, bool isMirrored);

    void BeginPose();
    // Blends a clip into the pose; the first clip of a pose always has full weight. `includesRootMovement` is false if the
    // object itself moves over the ground. The joint "Root" then stays at its origin.
    void BlendInClip(const Clip& clip, float frame, float weight, bool isMirrored, bool includesRootMovement);
    void SavePoseForFade(); // saves the visible pose for `FadeFromSavedPose`
    void FadeFromSavedPose(float share);
    void Apply();
    Ref<SceneObject> Find(int joint);

private:
    enum : uint8_t { RotationBit = 1, PositionBit = 2, ScaleBit = 4, AlphaBit = 8, FieldOfViewBit = 16, ActiveBit = 32 };
    struct Values {
        Quat Turn{1, 0, 0, 0};
        Vec3 Place{0}, Scale{1};
        float Alpha = 1, FieldOfView = 60, Switch = 1;
        uint8_t Has = 0;
    };
    struct AnimatedJoint {
        Ref<SceneObject> Object;
        Values Current, Saved;
    };
    AnimatedJoint* FindOrAddAnimatedJoint(int joint);

    SceneObject* PosedObject;
    // the index in `AnimatedJoints` for each joint number; -1: not searched yet, -2: the object has no such joint
    std::vector<int> AnimatedJointIndexByJoint;
    std::vector<AnimatedJoint> AnimatedJoints;
};
