#include "platform/animation/Clips.h"

#include <chrono>
#include <deque>

#include "platform/application/Window.h"
#include "platform/assets/Assets.h"
#include "platform/core/BackgroundJobs.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"

DESCRIBE(Joint, Name, Place, Turn, Scale, Alpha, FieldOfView, Active)
DESCRIBE(Pose, Frame, Joints)
DESCRIBE(AnimationEvent, Frame, Call)
DESCRIBE(Clip, Frames, Poses, Events)

namespace {
struct JointNames {
    std::vector<std::string> Names;
    std::unordered_map<std::string, int> Numbers;
    std::vector<int> Mirrored;
};
JointNames& JointRegistry() { // created at first use, because character models register their joints before `main`
    static JointNames names;
    return names;
}

std::string MirroredJointName(std::string name) {
    if (const size_t left = name.find("Left"); left != std::string::npos)
        name.replace(left, 4, "Right");
    else if (const size_t right = name.find("Right"); right != std::string::npos)
        name.replace(right, 5, "Left");
    return name;
}

// A smooth curve through keyframes. It never goes beyond their values, because it is flat at each highest and lowest one.
template <class V> struct KeyframeCurve {
    std::vector<float> FrameNumbers;
    std::vector<V> Values;

    void Add(float frame, V value) {
        if (!FrameNumbers.empty() && frame <= FrameNumbers.back()) {
            Values.back() = value;
            return;
        }
        FrameNumbers.push_back(frame);
        Values.push_back(value);
    }
    static float MonotoneSlope(float before, float after) {
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }
    static Vec3 MonotoneSlope(Vec3 before, Vec3 after) {
        return {MonotoneSlope(before.x, after.x), MonotoneSlope(before.y, after.y), MonotoneSlope(before.z, after.z)};
    }
    V SlopeAt(size_t key) const {
        if (key == 0 || key + 1 == Values.size()) return V(0);
        return MonotoneSlope((Values[key] - Values[key - 1]) / (FrameNumbers[key] - FrameNumbers[key - 1]),
                             (Values[key + 1] - Values[key]) / (FrameNumbers[key + 1] - FrameNumbers[key]));
    }
    V At(float frame) const {
        if (frame <= FrameNumbers.front()) return Values.front();
        if (frame >= FrameNumbers.back()) return Values.back();
        const size_t after =
            static_cast<size_t>(std::upper_bound(FrameNumbers.begin(), FrameNumbers.end(), frame) - FrameNumbers.begin());
        const size_t before = after - 1;
        const float span = FrameNumbers[after] - FrameNumbers[before], t = (frame - FrameNumbers[before]) / span, t2 = t * t,
                    t3 = t2 * t;
        return Values[before] * (2 * t3 - 3 * t2 + 1) + SlopeAt(before) * (span * (t3 - 2 * t2 + t)) +
               Values[after] * (3 * t2 - 2 * t3) + SlopeAt(after) * (span * (t3 - t2));
    }
    template <class To, class Make> void SampleEveryFrame(std::vector<To>& values, int frames, Make make) const {
        if (Values.empty()) return;
        const int count = Values.size() == 1 ? 0 : frames;
        for (int frame = 0; frame <= count; ++frame) values.push_back(make(At(static_cast<float>(frame))));
    }
};
struct JointCurves {
    KeyframeCurve<Vec3> Places, Turns, Scales;
    KeyframeCurve<float> Alphas, FieldsOfView;
    std::vector<std::pair<float, bool>> Switches;
};
} // namespace

int JointNumber(std::string_view name) {
    JointNames& names = JointRegistry();
    const auto [entry, isNew] = names.Numbers.try_emplace(std::string(name), static_cast<int>(names.Names.size()));
    const int number = entry->second;
    if (isNew) {
        names.Names.emplace_back(name);
        names.Mirrored.push_back(number);
        if (const std::string other = MirroredJointName(std::string(name)); other != name) {
            const int otherNumber = JointNumber(other);
            names.Mirrored[static_cast<size_t>(number)] = otherNumber;
            names.Mirrored[static_cast<size_t>(otherNumber)] = number;
        }
    }
    return number;
}

const std::string& JointName(int joint) { return JointRegistry().Names.at(static_cast<size_t>(joint)); }

int MirroredJoint(int joint) { return JointRegistry().Mirrored.at(static_cast<size_t>(joint)); }

const std::vector<JointTrack>& Clip::Tracks() const {
    if (!PrepareTrackBaking || std::exchange(AreTracksBaked, true)) return CachedTracks;
    CachedTracks = TracksBeingBaked ? std::move(TracksBeingBaked.Get()) : PrepareTrackBaking()().RunRemainingSlices();
    TracksBeingBaked = {};
    return CachedTracks;
}

void Clip::BakeInBackground() const {
    if (PrepareTrackBaking && !AreTracksBaked && !TracksBeingBaked)
        TracksBeingBaked = BackgroundJobs::Begin(PrepareTrackBaking());
}

static std::deque<std::string> AnimationClipsToPreload;
// Keeps the clips in memory. `UnloadUnusedAssets` would otherwise unload those that have not been played yet.
static std::map<std::string, std::shared_ptr<Clip>> PreloadedClips;
void QueueClipsToPreload(const std::vector<std::string>& names) {
    if (Window::ShouldDrawEveryFrame()) AnimationClipsToPreload.insert(AnimationClipsToPreload.end(), names.begin(), names.end());
}
static const bool PreloadsClips = OnFramePhase(FramePhase::Draw, 1, [](float) {
    if (Time::SinceSceneLoad() < 1) return; // while a scene is opening, other work is more urgent
    using Clock = std::chrono::steady_clock;
    for (const auto end = Clock::now() + std::chrono::milliseconds(3); !AnimationClipsToPreload.empty() && Clock::now() < end;
         AnimationClipsToPreload.pop_front())
        if (const auto clip = Load<Clip>("clips/" + AnimationClipsToPreload.front()))
            (PreloadedClips[AnimationClipsToPreload.front()] = clip)->BakeInBackground();
});

const JointTrack* Clip::Track(int joint) const {
    for (const JointTrack& track : Tracks())
        if (track.Joint == joint) return &track;
    return nullptr;
}

size_t Clip::MemorySize() const {
    size_t bytes = 0;
    for (const JointTrack& track : CachedTracks)
        bytes += track.Rotations.size() * sizeof(Quat) + (track.Positions.size() + track.Scales.size()) * sizeof(Vec3) +
                 (track.Alphas.size() + track.FieldsOfView.size() + track.ActiveStateByFrame.size()) * sizeof(float);
    return bytes;
}
const JointTrack* Clip::RootTrack() const {
    static const int root = JointNumber("Root");
    if (!BakeRoot || AreTracksBaked) return Track(root);
    if (!CachedRootTrack) CachedRootTrack = BakeRoot();
    return &*CachedRootTrack;
}

void Clip::AfterLoad() {
    std::map<int, JointCurves> joints;
    for (const Pose& pose : Poses) {
        for (const Joint& joint : pose.Joints) {
            JointCurves& keys = joints[JointNumber(joint.Name)];
            if (joint.Place) keys.Places.Add(pose.Frame, *joint.Place);
            if (joint.Turn) keys.Turns.Add(pose.Frame, *joint.Turn);
            if (joint.Scale) keys.Scales.Add(pose.Frame, *joint.Scale);
            if (joint.Alpha) keys.Alphas.Add(pose.Frame, *joint.Alpha);
            if (joint.FieldOfView) keys.FieldsOfView.Add(pose.Frame, *joint.FieldOfView);
            if (joint.Active) keys.Switches.emplace_back(pose.Frame, *joint.Active);
        }
    }
    const int frames = static_cast<int>(std::ceil(Frames));
    const auto same = [](const auto& value) { return value; };
    CachedTracks.clear();
    for (const auto& [number, keys] : joints) {
        JointTrack& track = CachedTracks.emplace_back();
        track.Joint = number;
        keys.Places.SampleEveryFrame(track.Positions, frames, same);
        keys.Turns.SampleEveryFrame(track.Rotations, frames, [](Vec3 degrees) { return FromEuler(degrees); });
        keys.Scales.SampleEveryFrame(track.Scales, frames, same);
        keys.Alphas.SampleEveryFrame(track.Alphas, frames, same);
        keys.FieldsOfView.SampleEveryFrame(track.FieldsOfView, frames, same);
        for (int frame = 0; !keys.Switches.empty() && frame <= frames; ++frame) {
            bool isOn = keys.Switches.front().second;
            for (const auto& [from, value] : keys.Switches)
                if (from <= static_cast<float>(frame)) isOn = value;
            track.ActiveStateByFrame.push_back(isOn ? 1.0f : 0.0f);
        }
    }
}
