#include "platform/animation/PoseMixer.h"

#include "platform/animation/Clips.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

namespace {
const int root = JointNumber("Root"), itself = JointNumber(".");

// Blends linearly, which is fast, and looks the same as a spherical blend if the two rotations are similar.
Quat Blend(const Quat& a, Quat b, float t) {
    if (a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w < 0) b = Quat(-b.w, -b.x, -b.y, -b.z);
    const Quat mixed(a.w + (b.w - a.w) * t, a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.z + (b.z - a.z) * t);
    const float length = std::sqrt(mixed.x * mixed.x + mixed.y * mixed.y + mixed.z * mixed.z + mixed.w * mixed.w);
    const float scale = length > 0 ? 1 / length : 1;
    return Quat(mixed.w * scale, mixed.x * scale, mixed.y * scale, mixed.z * scale);
}
Vec3 Blend(const Vec3& a, const Vec3& b, float t) { return a + (b - a) * t; }
float Blend(float a, float b, float t) { return a + (b - a) * t; }

template <class V> V Sample(const std::vector<V>& values, float frame) {
    const size_t last = values.size() - 1;
    if (last == 0 || frame <= 0) return values.front();
    const size_t before = static_cast<size_t>(frame);
    if (before >= last) return values.back();
    return Blend(values[before], values[before + 1], frame - static_cast<float>(before));
}

Vec3 Mirror(Vec3 place) { return {-place.x, place.y, place.z}; }
Quat Mirror(Quat turn) { return Quat(turn.w, turn.x, -turn.y, -turn.z); }
} // namespace

PoseMixer::RootMovement PoseMixer::RootMovement::RelativeTo(const RootMovement& earlier) const {
    const Quat back = glm::conjugate(earlier.Turn);
    return {back * (Place - earlier.Place), back * Turn};
}

PoseMixer::RootMovement PoseMixer::RootMovement::FollowedBy(const RootMovement& later) const {
    return {Place + Turn * later.Place, Turn * later.Turn};
}

PoseMixer::RootMovement PoseMixer::RootMovementAt(const Clip& clip, float frame, bool isMirrored) {
    RootMovement step;
    if (const JointTrack* track = clip.RootTrack()) {
        if (!track->Positions.empty()) step.Place = Sample(track->Positions, frame);
        if (!track->Rotations.empty()) step.Turn = Sample(track->Rotations, frame);
        if (isMirrored) step = {Mirror(step.Place), Mirror(step.Turn)};
    }
    return step;
}

PoseMixer::AnimatedJoint* PoseMixer::FindOrAddAnimatedJoint(int joint) {
    const size_t place = static_cast<size_t>(joint);
    if (place >= AnimatedJointIndexByJoint.size()) AnimatedJointIndexByJoint.resize(place + 1, -1);
    int& part = AnimatedJointIndexByJoint[place];
    if (part == -1) {
        const Ref<SceneObject> object = joint == itself ? Ref<SceneObject>(PosedObject) : PosedObject->Find(JointName(joint));
        part = object ? static_cast<int>(AnimatedJoints.size()) : -2;
        if (object) AnimatedJoints.push_back({object, {}, {}});
    }
    return part < 0 ? nullptr : &AnimatedJoints[static_cast<size_t>(part)];
}

Ref<SceneObject> PoseMixer::Find(int joint) {
    const AnimatedJoint* part = FindOrAddAnimatedJoint(joint);
    return part ? part->Object : Ref<SceneObject>();
}

void PoseMixer::BeginPose() {
    for (AnimatedJoint& part : AnimatedJoints) part.Current.Has = 0;
}

void PoseMixer::BlendInClip(const Clip& clip, float frame, float weight, bool isMirrored, bool includesRootMovement) {
    for (const JointTrack& track : clip.Tracks()) {
        AnimatedJoint* part = FindOrAddAnimatedJoint(isMirrored ? MirroredJoint(track.Joint) : track.Joint);
        if (!part) continue;
        Values& now = part->Current;
        const auto mix = [&](uint8_t what, auto& value, auto sample) {
            value = now.Has & what ? Blend(value, sample, weight) : sample;
            now.Has |= what;
        };
        if (track.Joint == root && !includesRootMovement) {
            mix(RotationBit, now.Turn, Quat(1, 0, 0, 0));
            mix(PositionBit, now.Place, Vec3(0));
            continue;
        }
        if (!track.Rotations.empty()) {
            const Quat turn = Sample(track.Rotations, frame);
            mix(RotationBit, now.Turn, isMirrored ? Mirror(turn) : turn);
        }
        if (!track.Positions.empty()) {
            const Vec3 place = Sample(track.Positions, frame);
            mix(PositionBit, now.Place, isMirrored ? Mirror(place) : place);
        }
        if (!track.Scales.empty()) mix(ScaleBit, now.Scale, Sample(track.Scales, frame));
        if (!track.Alphas.empty()) mix(AlphaBit, now.Alpha, Sample(track.Alphas, frame));
        if (!track.FieldsOfView.empty()) mix(FieldOfViewBit, now.FieldOfView, Sample(track.FieldsOfView, frame));
        if (!track.ActiveStateByFrame.empty())
            mix(ActiveBit, now.Switch,
                track.ActiveStateByFrame[std::min(static_cast<size_t>(frame), track.ActiveStateByFrame.size() - 1)]);
    }
}

void PoseMixer::SavePoseForFade() {
    for (AnimatedJoint& part : AnimatedJoints) {
        if (!part.Object) continue;
        part.Saved.Turn = part.Object->LocalRotation();
        part.Saved.Place = part.Object->LocalPosition();
        part.Saved.Scale = part.Object->LocalScale();
        part.Saved.Has = RotationBit | PositionBit | ScaleBit;
    }
}

void PoseMixer::FadeFromSavedPose(float share) {
    for (AnimatedJoint& part : AnimatedJoints) {
        if (part.Object.Get() == PosedObject) continue; // the game may have moved this object since the pose was saved
        const uint8_t both = part.Current.Has & part.Saved.Has;
        if (both & RotationBit) part.Current.Turn = Blend(part.Saved.Turn, part.Current.Turn, share);
        if (both & PositionBit) part.Current.Place = Blend(part.Saved.Place, part.Current.Place, share);
        if (both & ScaleBit) part.Current.Scale = Blend(part.Saved.Scale, part.Current.Scale, share);
    }
}

void PoseMixer::Apply() {
    for (AnimatedJoint& part : AnimatedJoints) {
        const Values& now = part.Current;
        if (!now.Has) continue;
        SceneObject* object = part.Object.Get();
        if (!object) continue;
        if (now.Has & RotationBit) object->SetLocalRotation(now.Turn);
        if (now.Has & PositionBit) object->SetLocalPosition(now.Place);
        if (now.Has & ScaleBit) object->SetLocalScale(now.Scale);
        if (now.Has & AlphaBit) {
            if (auto group = object->Get<Group>())
                group->Alpha = now.Alpha;
            else if (auto picture = object->Get<Picture>())
                picture->Tint.A = now.Alpha;
            else if (auto label = object->Get<Label>())
                label->Tint.A = now.Alpha;
        }
        if (now.Has & FieldOfViewBit) {
            if (auto camera = object->Get<Camera>()) camera->FieldOfView = now.FieldOfView;
            if (auto camera = object->Get<VirtualCamera>()) camera->FieldOfView = now.FieldOfView;
        }
        if (now.Has & ActiveBit) object->SetActive(now.Switch >= 0.5f);
    }
}
