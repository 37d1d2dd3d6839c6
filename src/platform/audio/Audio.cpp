#include "platform/audio/Audio.h"

#include "platform/assets/Assets.h"
#include "platform/audio/Speaker.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/rendering/Rendering.h"

// Updates all playing sources once in each frame. Their time is counted here, so that sounds last equally long on machines
// without a sound device.
struct AudioSourceUpdater {
    static std::vector<AudioSource*>& PlayingSources() {
        static std::vector<AudioSource*> sources;
        return sources;
    }
    static inline float DuckingLevel = 0; // 0 to 1: how far all sources are lowered towards their `Beside` at the moment
    static void UpdateAllSources() {
        const auto sources = PlayingSources();
        const bool isLed =
            std::ranges::any_of(sources, [](const AudioSource* source) { return source->Leads && !source->Paused; });
        DuckingLevel = std::clamp(DuckingLevel + Time::RealDelta() * (isLed ? 8.0f : -1.6f), 0.0f, 1.0f);
        for (AudioSource* source : sources) source->Step(Time::RealDelta());
        Speaker::Update();
    }
    static Speaker::Setting SettingOf(const AudioSource& source) {
        constexpr float all = 0.8f; // below 1, so that a voice, two cheers and a banner's sound together do not clip
        const float volume = all * source.Volume * (1 - DuckingLevel * (1 - source.Beside));
        Speaker::Setting setting{source.IsMuted ? 0 : volume, source.Pitch, source.Loops, 0};
        const auto camera = source.IsPlaced ? Camera::Main() : Ref<Camera>();
        if (!camera) return setting;
        const Vec3 way = Normalised(source.Object().Position() - camera->Object().Position());
        setting.Pan = glm::dot(way, camera->Object().Rotation() * Vec3{1, 0, 0});
        return setting;
    }
};

AudioSource::~AudioSource() { Stop(); }

void AudioSource::Play() {
    Stop();
    if (!Sound) return;
    PlayingClip = Sound;
    Playing = true;
    AudioSourceUpdater::PlayingSources().push_back(this);
    Speaker::Play(this, PlayingClip, AudioSourceUpdater::SettingOf(*this));
}
void AudioSource::Stop() {
    Speaker::Stop(this);
    std::erase(AudioSourceUpdater::PlayingSources(), this);
    Playing = Paused = false;
    PlaybackTime = 0;
    PlayingClip = nullptr;
}
void AudioSource::SetPaused(bool paused) {
    if (!Playing || paused == Paused) return;
    Paused = paused;
    Speaker::Pause(this, paused);
}
void AudioSource::OnAppPause(bool paused) {
    if (Playing && !Paused) Speaker::Pause(this, paused);
}
void AudioSource::Step(float seconds) {
    if (Paused) return;
    PlaybackTime += seconds * Pitch;
    if (PlaybackTime >= PlayingClip->Seconds) {
        if (!Loops) {
            Speaker::PlayToEndWithoutOwner(this); // the sound device lags behind, so the end of the clip has not been heard yet
            return Stop();
        }
        PlaybackTime = PlayingClip->Seconds > 0 ? std::fmod(PlaybackTime, PlayingClip->Seconds) : 0;
    }
    Speaker::Change(this, AudioSourceUpdater::SettingOf(*this), PlaybackTime);
}

namespace {
[[maybe_unused]] const bool RegistersClipReader = Assets::AddReader(typeid(AudioClip), ".ogg", ReadAudioClip);
[[maybe_unused]] const bool UpdatesAudioSources =
    OnFramePhase(FramePhase::FrameEnd, 0, [](float) { AudioSourceUpdater::UpdateAllSources(); });
} // namespace
DESCRIBE(AudioSource, Sound, Volume, Pitch, Loops, IsMuted, IsPlaced, Leads, Beside)
