#pragma once
#include "platform/core/Tween.h"
#include "presentation/SoundEnums.h"

class AudioSource;
struct AudioClip;

// Base class of every sound: a clip and, except for commentary, an audio source of its own.
class CSound : public Behaviour {
public:
    using CallBack = std::function<void()>;
    ESoundCategory m_SoundCategory = ESoundCategory::SFX;
    std::shared_ptr<const AudioClip> m_clip;
    Ref<AudioSource> m_Source; // set by `GetAudioSource` on first use
    bool m_EnableFadeEffect = false;
    float m_FadeInDuration = 1.5f, m_FadeOutDuration = 3;
    float m_MaxVolume = 1; // volume at the end of a fade-in and at the start of a fade-out
    CallBack m_OnStopPlayCallBack;

    Ref<AudioSource> GetAudioSource();
    virtual void Play(CallBack callback = {}); // only calls back if the sound fades in, at the end of the fade
    void Stop(CallBack callback = {});         // only calls back if the sound fades out, at the end of the fade
    void StopAtOnce();
    void FadeInPlay(CallBack callback);
    void FadeOutStop(CallBack callback);
    // calls back after `multiplier` times the length of the current clip
    void OnStopPlayCallBack(CallBack callback, float multiplier);
    void InvokeCallBack();
    void SetClipVolume(float volume);
    bool IsSoundFadingOut() const { return static_cast<bool>(FadeOutTween); }

protected:
    void CancelFade(); // also ends a fade that another sound has started on the same source

private:
    Tween FadeOutTween;
};
