#include "platform/animation/Director.h"

#include "platform/animation/Animator.h"
#include "platform/animation/Clips.h"
#include "platform/animation/PoseMixer.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"

DESCRIBE(SequenceClip, Start, Seconds, Clip, Loop, Mirrored)
DESCRIBE(SequenceTrack, Name, IsMuted, Object, Parts)
DESCRIBE(Director, Tracks, PlaysAtOnce)
DESCRIBE_ACTIONS(Director, Play, Stop)

struct Director::Binding {
    std::string Track;
    Ref<Animator> BoundAnimator; // this animator plays no states of its own while the director poses its object
    Ref<SceneObject> Object;
    std::optional<PoseMixer> Body;
};

namespace {
float SecondsOf(const SequenceClip& part) {
    if (part.Seconds > 0) return part.Seconds;
    const auto clip = Load<Clip>("clips/" + part.Clip);
    return clip ? clip->Seconds() : 0;
}
} // namespace

Director::Director() = default;
Director::~Director() = default;

double Director::Length() const {
    float end = 0;
    for (const SequenceTrack& track : Tracks)
        for (const SequenceClip& part : track.Parts) end = std::max(end, part.Start + SecondsOf(part));
    return end;
}

void Director::Bind(std::string_view name, Ref<Animator> animator) {
    const bool isKnown = std::any_of(Tracks.begin(), Tracks.end(), [&](const auto& track) { return track.Name == name; });
    if (!isKnown) return;
    std::erase_if(TrackBindings, [&](const auto& bound) {
        if (bound->Track != name) return false;
        if (bound->BoundAnimator) bound->BoundAnimator->IsPosedByDirector = false;
        return true;
    });
    if (!animator) return;
    auto bound = std::make_unique<Binding>();
    bound->Track = name;
    bound->BoundAnimator = animator;
    bound->Object = &animator->Object();
    TrackBindings.push_back(std::move(bound));
}

void Director::PreloadClips() const {
    std::vector<std::string> names;
    for (const SequenceTrack& track : Tracks)
        for (const SequenceClip& part : track.Parts) names.push_back(part.Clip);
    QueueClipsToPreload(names);
}

void Director::Play() {
    if (!Playing) SequencePlaybackTime = 0;
    Playing = true;
    for (const SequenceTrack& track : Tracks) {
        const bool isBound = std::any_of(TrackBindings.begin(), TrackBindings.end(),
                                         [&](const auto& bound) { return bound->Track == track.Name; });
        if (track.Object.empty() || isBound) continue;
        if (const auto object = Object().Find(track.Object)) {
            auto bound = std::make_unique<Binding>();
            bound->Track = track.Name;
            bound->Object = object;
            TrackBindings.push_back(std::move(bound));
        }
    }
    ApplyPoses();
}

void Director::Stop() {
    if (!Playing) return; // listeners of `Stopped` may call this function again
    Playing = false;
    ReleaseAnimators();
    Stopped(*this);
}

void Director::KeepLastPose() {
    for (const auto& bound : TrackBindings)
        if (bound->BoundAnimator) bound->BoundAnimator->IsPosedByDirector = true;
}

void Director::ReleaseAnimators() {
    for (const auto& bound : TrackBindings)
        if (bound->BoundAnimator) bound->BoundAnimator->IsPosedByDirector = false;
}

void Director::SetPlaybackTime(double seconds) {
    SequencePlaybackTime = std::clamp(seconds, 0.0, Length());
    if (Playing) ApplyPoses();
}

void Director::ApplyPoses() {
    for (const SequenceTrack& track : Tracks) {
        const auto bound =
            std::find_if(TrackBindings.begin(), TrackBindings.end(), [&](const auto& each) { return each->Track == track.Name; });
        if (bound == TrackBindings.end() || !(*bound)->Object) continue;
        Binding& binding = **bound;
        const SequenceClip *playing = nullptr, *before = nullptr;
        for (const SequenceClip& part : track.Parts)
            if (part.Start <= SequencePlaybackTime && (!playing || part.Start >= playing->Start))
                before = std::exchange(playing, &part);
        if (binding.BoundAnimator)
            binding.BoundAnimator->IsPosedByDirector = playing && !track.IsMuted;
        else
            binding.Object->SetActive(playing && !track.IsMuted && SequencePlaybackTime <= playing->Start + SecondsOf(*playing));
        if (!playing || track.IsMuted) continue;
        if (!binding.Body) binding.Body.emplace(*binding.Object);
        binding.Body->BeginPose();
        const float now = static_cast<float>(SequencePlaybackTime);
        const auto add = [&](const SequenceClip& part, float share) {
            const auto clip = Load<Clip>("clips/" + part.Clip);
            if (!clip) return;
            float frame = (now - part.Start) * Clip::AnimationFramesPerSecond;
            if (part.Loop && clip->Frames > 0) frame = std::fmod(frame, clip->Frames);
            binding.Body->BlendInClip(*clip, std::min(frame, clip->Frames), share, part.Mirrored, true);
        };
        constexpr float fade = 0.25f; // seconds of the blend from one part into the next
        const float share = before ? SmoothStep(0, 1, (now - playing->Start) / fade) : 1;
        if (share < 1) add(*before, 1);
        add(*playing, share);
        binding.Body->Apply();
    }
}

struct DirectorUpdater {
    static std::vector<Ref<Director>>& All() {
        static std::vector<Ref<Director>> all;
        return all;
    }
    static void Step(float seconds) {
        std::erase_if(All(), [](const auto& director) { return !director; });
        const auto directors = All();
        for (const Ref<Director>& director : directors) {
            if (!director || !director->Playing) continue;
            director->SequencePlaybackTime = std::min(director->SequencePlaybackTime + seconds, director->Length());
            director->ApplyPoses();
            if (director->SequencePlaybackTime >= director->Length()) director->Stop();
        }
    }
};
static const bool UpdatesDirectors = OnFramePhase(FramePhase::Animators, 1, &DirectorUpdater::Step);

void Director::OnEnable() {
    DirectorUpdater::All().push_back(this);
    if (PlaysAtOnce) Play();
}

void Director::OnDisable() {
    std::erase(DirectorUpdater::All(), Ref<Director>(this));
    Stop();
}
