#include "presentation/figure/ClipPositions.h"

#include "platform/animation/Clips.h"
#include "platform/animation/PoseMixer.h"
#include "presentation/figure/Skeleton.h"

float FindEventFrame(const Clip& clip, std::string_view call) {
    for (const AnimationEvent& event : clip.Events)
        if (event.Call == call) return event.Frame;
    return -1;
}

Vec3 PositionInClip(const Clip& clip, float frame, Bone bone, Vec3 point) {
    const auto at = [&](const auto& values) { return values[std::min(static_cast<size_t>(frame), values.size() - 1)]; };
    while (bone != Bone::Root) {
        const Bone parent = BoneInfoOf(bone).Parent;
        const JointTrack* track = clip.Track(JointNumberOf(bone));
        const bool isGrip = bone == Bone::LeftGrip || bone == Bone::RightGrip;
        const Quat turn = track && !track->Rotations.empty() ? at(track->Rotations)
                          : isGrip                           ? GripRotation(bone == Bone::RightGrip)
                                                             : Quat(1, 0, 0, 0);
        point =
            (track && !track->Positions.empty() ? at(track->Positions) : PositionOf(bone) - PositionOf(parent)) + turn * point;
        bone = parent;
    }
    const PoseMixer::RootMovement way = PoseMixer::RootMovementAt(clip, frame, false);
    return way.Place + way.Turn * point;
}
