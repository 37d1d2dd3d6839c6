#pragma once
#include "presentation/CSound.h"

// An effect, a sound of the crowd or a player's voice.
class CSFX : public CSound {
public:
    using Type = CSFX_Type;
    Type m_Type = Type::None;
    bool m_IsVaried = false; // slightly changes volume and pitch each time, so that repeated sounds do not seem mechanical
    // recordings that alternate with `m_clip`; none is played twice in a row
    std::vector<std::shared_ptr<const AudioClip>> m_OtherTakes;

    using CSound::Play;
    void Play(CallBack callback = {}) override;
    void Play(float volume, float pitch, bool shouldMuteOnReplay);

private:
    bool IsButtonSound() const;
    bool MayPlay() const;
    bool AssignNextClip();
    std::shared_ptr<const AudioClip> TakeNextSoundVariant();
};
