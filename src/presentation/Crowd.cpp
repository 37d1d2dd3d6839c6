/*
 * Turns events of a match into calls on the current sound manager, which plays the sounds and
 * remembers the last crowd sound. Shots, and wickets while `UseNewSfxClips` is on, alternate
 * between two cheers by looking at that memory, whereas a boundary plays fixed sounds. The hum is
 * handled apart from the cheers, with its own check before starting and its own call to stop.
 */
#include "presentation/Crowd.h"
#include "data/CGameSettings_Features.h"
#include "foundation/ModeInfo.h"
#include "platform/audio/Audio.h"
#include "presentation/CGameSoundManager.h"

using enum CSFX_Type;

namespace {
// Plays one of two sounds, but not the one that was played last, because it would start again from its beginning.
void PlayAlternately(CSFX_Type one, CSFX_Type other) {
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds) return;
    const auto last = sounds->m_LastPlayedCrowdSound;
    // If the last crowd sound was one of the pair, its partner follows: after `other` comes `one`,
    // and after `one` comes `other`. If it was neither, or there was none, chance decides.
    const bool isFirst = last && (last->m_Type == one || last->m_Type == other) ? last->m_Type == other
                                                                                : CGameSoundManager::random.Between(0, 2) == 0;
    sounds->PlayCrowdSound(isFirst ? one : other, false);
}
} // namespace

void Crowd::StartHum() {
    const auto sounds = CGameSoundManager::Instance;
    const auto hum = sounds ? sounds->GetCrowdSound(sfx_Crowd_Hum) : Ref<CSFX>();
    if (!hum || CurrentMode().IsPractice) return; // nobody watches in the nets
    const auto source = hum->GetAudioSource();
    // A steady hum is left alone, so repeated calls do not restart it. One that is fading out may
    // still be playing, but would soon be silent, so it is started again.
    if (source && (!source->IsPlaying() || hum->IsSoundFadingOut())) sounds->PlayContinueCrowdSound(sfx_Crowd_Hum, 1);
}
void Crowd::Stop() {
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds) return;
    sounds->StopLastPlayedCrowdSound(false);
    sounds->StopCrowdHumming(false);
}
void Crowd::CheerShot(bool isInAir) {
    isInAir ? PlayAlternately(CROWD_9, CROWD_11)
            : PlayAlternately(sfx_Stadium_India_Crowd_Cheer_Boundary, sfx_Crowd_Cheer_Boundary_and_Wicket_Intl2);
}
void Crowd::CheerBoundary(bool isSix) {
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds) return;
    sounds->PlaySound(sfx_cricket_inGame_pitching_crowd_cheer);
    if (isSix) sounds->PlaySound(sfx_cricket_inGame_crowd_cheer_6s_01); // a six is also cheered by the whole ground
}
void Crowd::CheerWicket() {
    if (CGameSettings::UseNewSfxClips)
        PlayAlternately(sfx_Stadium_India_Crowd_Cheer_Wicket_fall, sfx_Crowd_Cheer_Boundary_and_Wicket_Intl3);
    else if (const auto sounds = CGameSoundManager::Instance)
        sounds->PlaySound(sfx_cricket_inGame_crowd_cheer_wicket_01);
}
void Crowd::CheerLoudly(CSFX_Type otherwise) {
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds) return;
    if (CGameSettings::UseNewSfxClips)
        sounds->PlayRandomAvailableLoudCrowdCheer(false);
    else
        sounds->PlaySound(otherwise);
}
