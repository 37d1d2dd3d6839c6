#include "platform/animation/PoseMixer.h"

#include "platform/animation/Clips.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

namespace {
const int root = JointNumber("Root"), itself = JointNumber(".");

// linear, because neighbouring samples are so similar that a spherical blend would look the same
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

PoseMixer::Step PoseMixer::Step::Since(const Step& earlier) const {
    const Quat back = glm::conjugate(earlier.Turn);
    return {back * (Place - earlier.Place), back * Turn};
}

PoseMixer::Step PoseMixer::Step::Then(const Step& later) const { return {Place + Turn * later.Place, Turn * later.Turn}; }

PoseMixer::Step PoseMixer::RootAt(const Clip& clip, float frame, bool isMirrored) {
    Step step;
    if (const JointTrack* track = clip.RootTrack()) {
        if (!track->Places.empty()) step.Place = Sample(track->Places, frame);
        if (!track->Turns.empty()) step.Turn = Sample(track->Turns, frame);
        if (isMirrored) step = {Mirror(step.Place), Mirror(step.Turn)};
    }
    return step;
}

PoseMixer::Part* PoseMixer::PartFor(int joint) {
    const size_t place = static_cast<size_t>(joint);
    if (place >= PartOf.size()) PartOf.resize(place + 1, -1);
    int& part = PartOf[place];
    if (part == -1) {
        const Ref<SceneObject> object = joint == itself ? Ref<SceneObject>(Top) : Top->Find(JointName(joint));
        part = object ? static_cast<int>(Parts.size()) : -2;
        if (object) Parts.push_back({object, {}, {}});
    }
    return part < 0 ? nullptr : &Parts[static_cast<size_t>(part)];
}

Ref<SceneObject> PoseMixer::Find(int joint) {
    const Part* part = PartFor(joint);
    return part ? part->Object : Ref<SceneObject>();
}

void PoseMixer::Begin() {
    for (Part& part : Parts) part.Now.Has = 0;
}

void PoseMixer::Add(const Clip& clip, float frame, float share, bool isMirrored, bool hasWay) {
    for (const JointTrack& track : clip.Tracks()) {
        Part* part = PartFor(isMirrored ? OtherSide(track.Joint) : track.Joint);
        if (!part) continue;
        Values& now = part->Now;
        const auto mix = [&](uint8_t what, auto& value, auto sample) {
            value = now.Has & what ? Blend(value, sample, share) : sample;
            now.Has |= what;
        };
        if (track.Joint == root && !hasWay) {
            mix(Turned, now.Turn, Quat(1, 0, 0, 0));
            mix(Placed, now.Place, Vec3(0));
            continue;
        }
        if (!track.Turns.empty()) {
            const Quat turn = Sample(track.Turns, frame);
            mix(Turned, now.Turn, isMirrored ? Mirror(turn) : turn);
        }
        if (!track.Places.empty()) {
            const Vec3 place = Sample(track.Places, frame);
            mix(Placed, now.Place, isMirrored ? Mirror(place) : place);
        }
        if (!track.Scales.empty()) mix(Scaled, now.Scale, Sample(track.Scales, frame));
        if (!track.Alphas.empty()) mix(Shaded, now.Alpha, Sample(track.Alphas, frame));
        if (!track.FieldsOfView.empty()) mix(Zoomed, now.FieldOfView, Sample(track.FieldsOfView, frame));
        if (!track.Switches.empty())
            mix(Switched, now.Switch, track.Switches[std::min(static_cast<size_t>(frame), track.Switches.size() - 1)]);
    }
}

void PoseMixer::KeepForFade() {
    for (Part& part : Parts) {
        if (!part.Object) continue;
        part.Before.Turn = part.Object->LocalRotation();
        part.Before.Place = part.Object->LocalPosition();
        part.Before.Scale = part.Object->LocalScale();
        part.Before.Has = Turned | Placed | Scaled;
    }
}

void PoseMixer::Fade(float share) {
    for (Part& part : Parts) {
        if (part.Object.Get() == Top) continue; // the game may have moved this object since the pose was saved
        const uint8_t both = part.Now.Has & part.Before.Has;
        if (both & Turned) part.Now.Turn = Blend(part.Before.Turn, part.Now.Turn, share);
        if (both & Placed) part.Now.Place = Blend(part.Before.Place, part.Now.Place, share);
        if (both & Scaled) part.Now.Scale = Blend(part.Before.Scale, part.Now.Scale, share);
    }
}

void PoseMixer::Apply() {
    for (Part& part : Parts) {
        const Values& now = part.Now;
        if (!now.Has) continue;
        SceneObject* object = part.Object.Get();
        if (!object) continue;
        if (now.Has & Turned) object->SetLocalRotation(now.Turn);
        if (now.Has & Placed) object->SetLocalPosition(now.Place);
        if (now.Has & Scaled) object->SetLocalScale(now.Scale);
        if (now.Has & Shaded) {
            if (auto group = object->Get<Group>())
                group->Alpha = now.Alpha;
            else if (auto picture = object->Get<Picture>())
                picture->Tint.A = now.Alpha;
            else if (auto label = object->Get<Label>())
                label->Tint.A = now.Alpha;
        }
        if (now.Has & Zoomed) {
            if (auto camera = object->Get<Camera>()) camera->FieldOfView = now.FieldOfView;
            if (auto camera = object->Get<VirtualCamera>()) camera->FieldOfView = now.FieldOfView;
        }
        if (now.Has & Switched) object->SetActive(now.Switch >= 0.5f);
    }
}
