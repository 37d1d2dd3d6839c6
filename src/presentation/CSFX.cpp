/*
 * Decides whether an effect may sound, chooses the recording for it and leaves the playback itself
 * to `CSound`. Both versions of `Play` ask `MayPlay` first and `AssignNextClip` second, so a
 * refused sound does not use up a recording. A successful `AssignNextClip` also guarantees that
 * `m_Source` is set.
 */
#include "presentation/CSFX.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Preferences.h"
#include "foundation/CurrentGameStatus.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "presentation/CGameSoundManager.h"

bool CSFX::IsButtonSound() const {
    return m_Type == Type::sfx_cricket_zentrabo_button_press1_03 || m_Type == Type::old_Screen_transition_on_button ||
           m_Type == Type::old_button_over_effect;
}
bool CSFX::MayPlay() const {
    return CGameSettings::m_CanPlaySfx() && (!IsButtonSound() || CurrentGameStatus::Get().HasButtonSounds);
}
std::shared_ptr<const AudioClip> CSFX::TakeNextSoundVariant() {
    // The returned clip trades places with a random waiting one. If A is the clip and B and C
    // wait, drawing B plays A now and B next, while A and C wait.
    const auto take = m_clip;
    if (!m_OtherTakes.empty())
        std::swap(m_clip, m_OtherTakes[CGameSoundManager::random.Between(0, static_cast<int>(m_OtherTakes.size()))]);
    return take;
}
bool CSFX::AssignNextClip() { // sets the clip of the audio source before each sound, because `StopSound` removes it
    const auto source = GetAudioSource();
    if (!source || !m_clip) return false;
    source->Sound = TakeNextSoundVariant();
    if (IsButtonSound()) source->IsMuted = false; // a paused match mutes all sources, but the buttons of its menu must be heard
    return true;
}

void CSFX::Play(CallBack callback) {
    if (MayPlay() && AssignNextClip()) CSound::Play(std::move(callback));
}
void CSFX::Play(float volume, float pitch, bool shouldMuteOnReplay) {
    if ((shouldMuteOnReplay && CGameSettings::ReplayMode) || !MayPlay() || !AssignNextClip()) return;
    // A fade that is still running would overwrite the volume set below.
    CancelFade();
    const auto about = [this](float value, float least, float most) {
        // A varied sound asked for at volume 0.5 gets between 0.4 and 0.5, so it is never louder
        // than requested.
        return m_IsVaried ? value * CGameSoundManager::random.Between(least, most) : value;
    };
    m_Source->Volume = about(volume, 0.8f, 1.0f);
    m_Source->Pitch = about(pitch, 0.97f, 1.03f);
    CSound::Play();
}

DESCRIBE(CSFX, m_Type, m_IsVaried, m_OtherTakes)
