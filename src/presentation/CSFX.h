#pragma once
#include "presentation/CSound.h"

// An effect, a sound of the crowd or a player's voice.
class CSFX : public CSound {
public:
    using Type = CSFX_Type;
    Type m_Type = Type::None;
    bool m_IsVaried = false;                                    // no two knocks are quite alike
    std::vector<std::shared_ptr<const AudioClip>> m_OtherTakes; // beside m_clip; none is heard twice running

    using CSound::Play;
    void Play(CallBack callback = {}) override;
    void Play(float volume, float pitch, bool shouldMuteOnReplay);

private:
    bool IsButton() const;
    bool IsAllowed() const;
    bool PutClip();
    std::shared_ptr<const AudioClip> NextTake();
};
