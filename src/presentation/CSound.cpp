/*
 * Starts, stops and fades a sound on an audio source that is looked up on first use. `Play` and
 * `Stop` act at once or turn into a fade, depending on `m_EnableFadeEffect`. A fade is a tween on
 * the source's object that writes the source's volume, so a running one is cancelled before the
 * next start, stop or fade takes over.
 */
#include "presentation/CSound.h"
#include "foundation/DebugUtils.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "presentation/Commentary.h"
#include "presentation/CommentaryManager.h"

Ref<AudioSource> CSound::GetAudioSource() {
    // If the lookup below finds nothing, `m_Source` stays empty and the next call tries again.
    // Callers therefore have to check the result.
    if (m_Source) return m_Source;
    switch (m_SoundCategory) {
    case ESoundCategory::Commentary: // all lines share one source, so that two are never spoken at once
        if (const auto speaker = Commentary::Manager()) m_Source = speaker->GetAudioSource();
        break;
    case ESoundCategory::SFX:
    case ESoundCategory::BackgroundMusic: m_Source = Object().Get<AudioSource>(); break;
    default: DebugUtils::Error("ERROR: No Audio Source Found On: " + Object().Name);
    }
    return m_Source;
}

void CSound::Play(CallBack callback) {
    if (m_EnableFadeEffect) return FadeInPlay(std::move(callback));
    CancelFade();
    if (const auto source = GetAudioSource()) source->Play();
}
void CSound::Stop(CallBack callback) {
    if (IsSoundFadingOut() && !callback) return; // a second fade would begin at full volume again
    if (m_EnableFadeEffect) return FadeOutStop(std::move(callback));
    StopAtOnce();
}
void CSound::StopAtOnce() {
    CancelFade();
    if (const auto source = GetAudioSource()) source->Stop();
}

// Fades belong to the source's object. A new sound on that source ends them, because an old fade-out would silence it.
void CSound::CancelFade() {
    if (const auto source = GetAudioSource()) CancelTweens(&source->Object());
}
void CSound::FadeInPlay(CallBack callback) {
    const auto source = GetAudioSource();
    if (!source) return;
    CancelFade();
    // Silenced before `Play`, so that the sound does not begin at the volume left over from
    // earlier.
    source->Volume = 0;
    source->Play();
    TweenValue<float>(&source->Object(), 0, m_MaxVolume, m_FadeInDuration, [source](float volume) { source->Volume = volume; })
        .UsingClock(Clock::Real)
        .Then([callback] {
            if (callback) callback();
        });
}
void CSound::FadeOutStop(CallBack callback) {
    const auto source = GetAudioSource();
    if (!source) return;
    CancelFade();
    // Kept in a member, because `IsSoundFadingOut` reads it to let `Stop` ignore repeated calls.
    FadeOutTween = TweenValue<float>(&source->Object(), m_MaxVolume, 0, m_FadeOutDuration,
                                     [source](float volume) { source->Volume = volume; })
                       .UsingClock(Clock::Real)
                       .Then([source, callback] {
                           // The source stops before the callback runs; in the other order, a
                           // sound that the callback starts on this source would be cut off.
                           source->Stop();
                           if (callback) callback();
                       });
}

void CSound::OnStopPlayCallBack(CallBack callback, float multiplier) {
    m_OnStopPlayCallBack = std::move(callback);
    const auto source = GetAudioSource();
    // Measures the clip that is on the source now, so the source must have its sound before this
    // call. A clip of 4 seconds with a multiplier of 0.5 calls back after 2 seconds; without a
    // clip nothing is scheduled.
    if (source && source->Sound) Invoke(&CSound::InvokeCallBack, source->Sound->Seconds * multiplier);
}
void CSound::InvokeCallBack() {
    if (m_OnStopPlayCallBack) m_OnStopPlayCallBack();
}
void CSound::SetClipVolume(float volume) {
    m_MaxVolume = volume;
    if (const auto source = GetAudioSource()) source->Volume = volume;
}

DESCRIBE(CSound, m_SoundCategory, m_clip, m_EnableFadeEffect, m_FadeInDuration, m_FadeOutDuration, m_MaxVolume)
