#pragma once
#include "platform/core/Tween.h"
#include "presentation/SoundEnums.h"

class AudioSource;
struct AudioClip;

// Whatever the game plays: an object with its clip and, as a rule, a source of its own.
class CSound : public Behaviour {
public:
    using CallBack = std::function<void()>;
    ESoundCategory m_SoundCategory = ESoundCategory::SFX;
    std::shared_ptr<const AudioClip> m_clip;
    Ref<AudioSource> m_Source; // found on first use
    bool m_EnableFadeEffect = false;
    float m_FadeInDuration = 1.5f, m_FadeOutDuration = 3;
    float m_MaxVolume = 1; // where a fade-in ends and a fade-out begins
    CallBack m_OnStopPlayCallBack;

    Ref<AudioSource> GetAudioSource();
    virtual void Play(CallBack callback = {}); // calls back at the end of a fade only
    void Stop(CallBack callback = {});         // likewise
    void StopAtOnce();
    void FadeInPlay(CallBack callback);
    void FadeOutStop(CallBack callback);
    void OnStopPlayCallBack(CallBack callback, float multiplier); // after this share of the clip now on the source
    void InvokeCallBack();
    void SetClipVolume(float volume);

protected:
    void EndFade(); // also one that another sound began on the same source
    bool IsFadingOut() const { return static_cast<bool>(FadingOut); }

private:
    Tween FadingOut;
};
