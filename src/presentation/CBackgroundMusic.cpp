/*
 * Plays a track of menu music and decides what follows when it ends. With shuffle off, the audio
 * source loops the track by itself. With shuffle on, the source plays it once, and a routine that
 * waits for the length of the clip calls back, so that the caller can go on to another track. The
 * routine reads the shuffle setting again after the wait, because the user may have changed it
 * meanwhile.
 */
#include "presentation/CBackgroundMusic.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Screens.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CGameSoundManager.h"

// Tells a finished timer whether its track is still the latest one; an older track must not start
// again.
Ref<CBackgroundMusic> CGameSettings::m_LastPlayingBackgroundMusic;

bool CBackgroundMusic::IsUnlocked() const {
    return m_StoreInfo.m_IsFreeOnStore || CGameSettings::GetBGMusicUnlockState(m_StoreInfo.m_StoreItemID);
}
// If the music may not play, there is no source, or the source is already playing and not fading
// out, this returns without ever calling `callback`. A track that is fading out may be started
// again.
void CBackgroundMusic::Play(CallBack callback) {
    const auto source = GetAudioSource();
    if (!CGameSettings::m_CanPlayMusic() || !source || (source->IsPlaying() && !IsSoundFadingOut())) return;
    // Set before each start, because the shuffle setting may have changed since the last one.
    source->Loops = !CGameSettings::m_IsMusicShuffleToggleOn();
    source->Sound = m_clip;
    CSound::Play(std::move(callback));
    // a track that begins again after a match also ends later
    if (MusicCompleted && CGameSettings::m_IsMusicShuffleToggleOn()) MusicStarted(MusicCompleted);
}

// Keeps the callback for later starts and begins a new countdown of one track length.
void CBackgroundMusic::MusicStarted(CallBack musicCompleted) {
    // Copied, not moved, because the routine below needs it too. `Play` passes this very member;
    // as the parameter is a copy of its own, moving from it further down leaves the member intact.
    MusicCompleted = musicCompleted;
    // Ends the countdown of an earlier start, which would otherwise call back in the middle of
    // this one.
    StopRoutines();
    Run(MusicTrackOver(GetAudioSource(), std::move(musicCompleted)));
}
Routine CBackgroundMusic::MusicTrackOver(Ref<AudioSource> source, CallBack callback) {
    // Counts the clip's length instead of watching the source. Without a clip the wait is 0
    // seconds.
    co_await RealSeconds(m_clip ? m_clip->Seconds : 0);
    // With shuffle on, the callback decides what comes next. With shuffle off, the track repeats
    // only if it is the latest one and no match is on.
    if (CGameSettings::m_IsMusicShuffleToggleOn()) {
        if (callback) callback();
    } else if (CGameSettings::m_LastPlayingBackgroundMusic == Ref<CBackgroundMusic>(this) && !CGameSoundManager::IsInMatch()) {
        source->Loops = true; // shuffle was switched off while this track played: repeat it from now on
        // Starts the track again if the source has stopped. If it is still playing, `Play` returns
        // early and the loop flag set above is enough. As shuffle is off, `Play` starts no new
        // countdown.
        Play();
    }
}

DESCRIBE(BGStoreInfo, m_TrackName, m_StoreItemID, m_MainSprite, m_IsFreeOnStore)
DESCRIBE(CBackgroundMusic, m_Loop, m_StoreInfo)
