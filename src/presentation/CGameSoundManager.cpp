#include "presentation/CGameSoundManager.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Screens.h"
#include "data/DataManager.h"
#include "economy/Inventory.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/CurrentGameStatus.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "presentation/CBackgroundMusic.h"
#include "presentation/CommentaryManager.h"
#include "presentation/MenuSounds.h"

using enum CSFX_Type;

Ref<CGameSoundManager> CGameSoundManager::Instance;
Listeners<std::string> CGameSoundManager::OnShuffledTrackStarted;
Random CGameSoundManager::random{static_cast<uint64_t>(DateTime::Utc().Seconds)};

namespace {
template <size_t N> CSFX::Type RandomSoundOf(const std::array<CSFX::Type, N>& types) {
    return types[CGameSoundManager::random.Between(0, static_cast<int>(N))];
}
Ref<CSFX> FindSound(const std::vector<Ref<CSFX>>& sounds, CSFX::Type type) {
    for (const auto& sound : sounds)
        if (sound && sound->m_Type == type) return sound;
    return {};
}
} // namespace

void CGameSoundManager::Awake() {
    if (Instance) return Destroy(&Object());
    Instance = this;
    RestoreSoundSettings();
}
void CGameSoundManager::Start() {
    if (Instance != Ref<CGameSoundManager>(this)) return;
    CGameSettings::m_MusicStatusChanged.Add(this, [this](bool isOn) { m_MusicStatusChanged(isOn); });
    if (CGameSettings::m_IsMusicShuffleToggleOn()) {
        GetShuffledBackgroundMusicTrackList();
        CGameSettings::m_LastPlayingBackgroundMusic = m_BackgroundMusic;
    } else
        m_BackgroundMusic = GetSelectedBackgroundMusic();
    if (const auto data = FindFirstInScenes<DataManager>()) data->OnSoundManagerLoaded();
}
Ref<CommentaryManager> CGameSoundManager::m_CommentaryManager() {
    if (!p_CommentaryManager) p_CommentaryManager = Object().Get<CommentaryManager>();
    return p_CommentaryManager;
}

// --- Effects and voices

void CGameSoundManager::PlaySound(CSFX::Type type, float volume, float pitch, bool shouldMuteOnReplay) {
    if (const auto sound = FindSound(m_SFXs, type)) sound->Play(volume, pitch, shouldMuteOnReplay);
}
void CGameSoundManager::PlaySound(CSFX::Type type, Vec3 position, bool shouldMuteOnReplay) {
    const auto sound = FindSound(m_SFXs, type);
    if (!sound) return;
    sound->Object().SetPosition(position);
    sound->Play(1, 1, shouldMuteOnReplay);
}
void CGameSoundManager::PlayPlayerVocal(CSFX::Type type, Vec3 position, float volume, float pitch) {
    const auto sound = FindSound(m_PlayerVocals, type);
    if (!sound) return;
    sound->Object().SetPosition(position);
    sound->Play(volume, pitch, true);
}
void CGameSoundManager::StopSound(CSFX::Type type) {
    const auto sound = FindSound(m_SFXs, type);
    if (!sound) return;
    sound->Stop([sound] {
        if (const auto source = sound->GetAudioSource()) {
            source->Sound = nullptr;
            source->Loops = false;
        }
    });
}
CSFX::Type CGameSoundManager::GetRandomBatterVocalAfterBallHit() {
    return RandomSoundOf(std::array{sfx_player_vo_batter_one_run, sfx_player_vo_batter_yes});
}
CSFX::Type CGameSoundManager::GetRandomPerfectlyTimeBatBallContactSfx() {
    return random.Between(0, 10) > 4 ? sfx_cricket_inGame_bat_hit_ball_loft_shot_perfect_shot2
                                     : sfx_cricket_inGame_bat_hit_ball_loft_shot_perfect_shot1;
}
void CGameSoundManager::SetAudioMute(bool mute) {
    for (const auto& source : FindAllInScenes<AudioSource>(Search::Active)) source->IsMuted = mute;
}

// --- Crowd

Ref<CSFX> CGameSoundManager::GetCrowdSound(CSFX::Type type) const { return FindSound(m_SFXs, type); }

void CGameSoundManager::PlayCrowdSound(CSFX::Type type, bool loop) {
    if (CurrentGameStatus::Get().IsInMenu) return;
    StopLastPlayedCrowdSound(false);
    const auto sound = GetCrowdSound(type);
    if (!sound) return;
    if (const auto source = sound->GetAudioSource()) source->Loops = loop;
    sound->Play(1, 1, true);
    m_LastPlayedCrowdSound = sound;
}
void CGameSoundManager::PlayRandomTossStateCrowdCheer(bool loop) {
    PlayCrowdSound(RandomSoundOf(std::array{CROWD_17, sfx_Stadium_Sports_Crowd_Entering_Stadium_Horns_Voices,
                                            sfx_Stadium_Sports_Crowd_Entering_Stadium_Horns_Voices_2}),
                   loop);
}
void CGameSoundManager::PlayRandomTossWinResultCrowdCheer(bool loop) {
    PlayCrowdSound(
        RandomSoundOf(std::array{sfx_Crowd_Cheer_Boundary_and_Wicket_Intl2, sfx_Crowd_Cheer_Boundary_and_Wicket_Intl4}), loop);
}
void CGameSoundManager::PlayRandomBowlerRunnerUpCrowdCheer(bool loop) {
    PlayCrowdSound(RandomSoundOf(std::array{sfx_Stadium_India_Crowd_Cheer_First_ball, sfx_Crowd_Cheer_bowler_runner_up_Intl}),
                   loop);
}
void CGameSoundManager::PlayRandomBatterEntryCrowdCheer(bool loop) {
    PlayCrowdSound(RandomSoundOf(std::array{sfx_CrowdApplause, sfx_CrowdApplauseCh_2}), loop);
}
void CGameSoundManager::PlayRandomDemotivatedCrowdCheer(bool loop) {
    PlayCrowdSound(sfx_Stadium_India_Crowd_Cheer_catch_drop1, loop);
}
void CGameSoundManager::PlayRandomPitchingUpCrowdCheerBG(bool shouldMuteOnReplay) {
    PlaySound(
        RandomSoundOf(std::array{sfx_Crowd_Cheer_applause_new_1, sfx_Crowd_Cheer_applause_new_2, sfx_Crowd_Cheer_applause_new_3}),
        1, 1, shouldMuteOnReplay);
}
void CGameSoundManager::AddAllLoudCrowdToTemporaryList() {
    m_LoudCrowdSoundList.insert(m_LoudCrowdSoundList.end(),
                                {sfx_Stadium_India_Crowd_Cheer_Wicket_fall, sfx_Stadium_India_Crowd_Cheer_Boundary,
                                 sfx_Crowd_Cheer_Boundary_and_Wicket_Intl1, sfx_Crowd_Cheer_Boundary_and_Wicket_Intl3});
}
void CGameSoundManager::PlayRandomAvailableLoudCrowdCheer(bool loop) {
    if (m_LoudCrowdSoundList.empty()) {
        AddAllLoudCrowdToTemporaryList();
        StopLastPlayedCrowdSound(false);
    }
    const auto cheer = m_LoudCrowdSoundList.begin() + random.Between(0, static_cast<int>(m_LoudCrowdSoundList.size()));
    PlayCrowdSound(*cheer, loop);
    m_LoudCrowdSoundList.erase(cheer);
}
void CGameSoundManager::PlayContinueCrowdSound(CSFX::Type type, float volume) {
    const auto sound = GetCrowdSound(type);
    if (!sound) return;
    if (const auto source = sound->GetAudioSource()) source->Loops = true;
    sound->Play(volume, 1, true);
}
void CGameSoundManager::StopLastPlayedCrowdSound(bool instant) {
    if (!m_LastPlayedCrowdSound) return;
    instant ? m_LastPlayedCrowdSound->StopAtOnce() : m_LastPlayedCrowdSound->Stop();
    m_LastPlayedCrowdSound = {};
}
void CGameSoundManager::PlayLastCrowdSound() {
    if (m_LastPlayedCrowdSound) m_LastPlayedCrowdSound->Play(1, 1, true);
}
void CGameSoundManager::MuteLastPlayedCrowdSound(bool mute) {
    const auto source = m_LastPlayedCrowdSound ? m_LastPlayedCrowdSound->GetAudioSource() : Ref<AudioSource>();
    if (source) source->IsMuted = mute;
}
void CGameSoundManager::StopEntireCrowdSound(bool instant) {
    if (CurrentGameStatus::Get().IsInMenu) return;
    for (const auto& sound : m_CrowdBackgroundSound) instant ? sound->StopAtOnce() : sound->Stop();
}
void CGameSoundManager::StopCrowdHumming(bool instant) {
    if (const auto hum = GetCrowdSound(sfx_Crowd_Hum)) instant ? hum->StopAtOnce() : hum->Stop();
}

// --- Menu music

bool CGameSoundManager::IsInMatch() { return CurrentGameStatus::Get().IsInMatch; }
Ref<CBackgroundMusic> CGameSoundManager::GetSelectedBackgroundMusic() {
    if (m_BackgroundMusics.empty()) return {};
    auto& selected = CGameSettings::m_LastPlayingBackgroundMusic;
    if (!selected) { // restores the track that the user chose in an earlier session
        const auto kept = std::ranges::find(m_BackgroundMusics, Preferences::Get(MenuSounds::SelectedTrackPreference, ""),
                                            [](const auto& track) { return track->m_StoreInfo.m_StoreItemID; });
        selected = kept == m_BackgroundMusics.end() ? m_BackgroundMusics.front() : *kept;
    }
    if (Inventory::isLoaded && !selected->IsUnlocked()) { // the selected track was bought by another account
        selected->StopAtOnce();
        selected = m_BackgroundMusics.front();
    }
    return selected;
}
void CGameSoundManager::PlayBackgroundMusic(bool m_CanPlayInGamePlayState) {
    if (CGameSettings::m_IsMusicShuffleToggleOn()) return;
    // cancels the timers that would start the next shuffled track
    for (const auto& track : m_BackgroundMusics) track->StopRoutines();
    m_BackgroundMusic = GetSelectedBackgroundMusic();
    if (!m_BackgroundMusic) return;
    if (const auto source = m_BackgroundMusic->GetAudioSource()) source->Loops = true;
    if (m_CanPlayInGamePlayState || !IsInMatch()) m_BackgroundMusic->Play();
}
void CGameSoundManager::StopBackgroundMusic() {
    if (!m_BackgroundMusic) return;
    m_BackgroundMusic->StopRoutines(); // otherwise the next shuffled track would begin, perhaps above other music
    m_BackgroundMusic->Stop();
}
void CGameSoundManager::SetBackgroundMusicVolume(float volume) {
    if (m_BackgroundMusic) m_BackgroundMusic->SetClipVolume(volume);
}
void CGameSoundManager::m_MusicStatusChanged(bool isOn) {
    if (!m_BackgroundMusic) return;
    if (!isOn)
        m_BackgroundMusic->StopAtOnce();
    else if (!IsInMatch())
        m_BackgroundMusic->Play();
}
void CGameSoundManager::ToggleMusic() {
    StopBackgroundMusic();
    if (!CDebugSettings::IsOn(&CDebugSettings::RunningForPCBuild)) m_noOfMusicTracks = 2;
    m_SelectedMusicTrack = (m_SelectedMusicTrack + 1) % m_noOfMusicTracks;
    m_SelectedBackgroundMusic = SoundType::mus_tobrix_zen_trabo_menu;
    PlayBackgroundMusic(false);
    Preferences::Set("SelectedMusic", NameOf(m_SelectedBackgroundMusic));
    Preferences::Set("SelectedMusicIndex", m_SelectedMusicTrack);
}
void CGameSoundManager::RestoreSoundSettings() {
    constexpr auto otherwise = SoundType::mus_tobrix_zen_trabo_menu;
    m_SelectedBackgroundMusic =
        EnumMemberNamed<SoundType>(Preferences::Get("SelectedMusic", NameOf(otherwise))).value_or(otherwise);
    m_SelectedMusicTrack = Preferences::Get("SelectedMusicIndex", 0);
}

void CGameSoundManager::GetShuffledBackgroundMusicTrackList() {
    for (const auto& track : m_BackgroundMusics) track->StopRoutines();
    m_BackgroundMusicCopy.clear();
    for (const auto& track : m_BackgroundMusics)
        if (track->IsUnlocked()) m_BackgroundMusicCopy.push_back(track);
    ShuffleMusicList(m_BackgroundMusicCopy);
    if (m_BackgroundMusicCopy.empty()) return;
    m_LastPlayedIndex = 0;
    StartTrack(m_BackgroundMusicCopy.front());
    OnShuffledTrackStarted(CUtilities::ToUpper(m_BackgroundMusic->m_StoreInfo.m_TrackName));
}
void CGameSoundManager::OnMusicCompleted() {
    if (const auto last = CGameSettings::m_LastPlayingBackgroundMusic) last->Stop();
    // at the start the user's items are not loaded yet, and he may buy a track later
    for (const auto& track : m_BackgroundMusics)
        if (track->IsUnlocked() && !std::ranges::count(m_BackgroundMusicCopy, track)) m_BackgroundMusicCopy.push_back(track);
    if (m_BackgroundMusicCopy.empty()) return;
    m_LastPlayedIndex = (m_LastPlayedIndex + 1) % static_cast<int>(m_BackgroundMusicCopy.size());
    StartTrack(m_BackgroundMusicCopy[m_LastPlayedIndex]);
    OnShuffledTrackStarted(m_BackgroundMusic->m_StoreInfo.m_TrackName);
}
void CGameSoundManager::StartTrack(Ref<CBackgroundMusic> track) {
    m_BackgroundMusic = CGameSettings::m_LastPlayingBackgroundMusic = track;
    if (!IsInMatch()) track->Play();
    track->MusicStarted([this] { OnMusicCompleted(); });
}

// --- Sounds in the older format

namespace {
Routine Fade(Sound sound, float from, float to, std::function<void()> callback) {
    if (!sound.m_Source) co_return;
    if (to > from) sound.m_Source->Play();
    for (float passed = 0; passed < Sound::m_FadeDuration; passed += Time::Delta()) {
        sound.m_Source->Volume = Lerp(from, to, passed / Sound::m_FadeDuration);
        co_await NextFrame();
    }
    if (to < from) sound.m_Source->Stop();
    if (callback) callback();
}
} // namespace
Routine Sound::FadeInPlay(std::function<void()> callback) const { return Fade(*this, 0, 1, std::move(callback)); }
Routine Sound::FadeOutStop(std::function<void()> callback) const { return Fade(*this, 1, 0, std::move(callback)); }

DESCRIBE(Sound, m_type, m_clip, m_Hindi_clip, m_ReplayClip, m_bLoop, m_CanApplyFadeEffect, m_Source, m_fEarlierVolume,
         m_SoundCategory)
DESCRIBE(CGameSoundManager, m_Sounds, m_BackgroundMusics, m_CrowdBackgroundSound, m_SFXs, m_PlayerVocals)
