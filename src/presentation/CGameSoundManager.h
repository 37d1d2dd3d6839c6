// Plays all sounds of the game: effects and players' voices by CSFX::Type, the crowd, the menu music and the commentary. It is
// loaded from the catalogue's "SoundManager", which holds every sound. `Instance` is empty before that, and also if loading
// fails.
#pragma once
#include "foundation/CGameManager.h"
#include "platform/core/Random.h"
#include "presentation/CSFX.h"

class AudioSource;
class CBackgroundMusic;
class CommentaryManager;
struct AudioClip;

struct Sound { // older format of a sound; the game plays `CSound` objects instead
    static constexpr float m_FadeDuration = 1.5f;
    SoundType m_type = SoundType::None;
    std::shared_ptr<const AudioClip> m_clip, m_Hindi_clip, m_ReplayClip;
    bool m_bLoop = false, m_CanApplyFadeEffect = false;
    Ref<AudioSource> m_Source;
    float m_fEarlierVolume = 1;
    ESoundCategory m_SoundCategory = ESoundCategory::SFX;
    Routine FadeInPlay(std::function<void()> callback) const;
    Routine FadeOutStop(std::function<void()> callback) const;
};

class CGameSoundManager : public QB::CQBGameManager {
public:
    using CommentaryType = CGameSoundManager_CommentaryType;
    static Ref<CGameSoundManager> Instance;
    static Random random; // separate from the match's random numbers, so that a match runs the same with and without sound

    std::vector<Sound> m_Sounds; // no longer used by the game
    SoundType m_SelectedBackgroundMusic = SoundType::mus_tobrix_zen_trabo_menu;
    std::vector<Ref<CBackgroundMusic>> m_BackgroundMusics;    // all tracks; the first one is the default
    Ref<CBackgroundMusic> m_BackgroundMusic;                  // the selected track or, with shuffle, the current one
    std::vector<Ref<CBackgroundMusic>> m_BackgroundMusicCopy; // the unlocked tracks in shuffled order
    std::vector<Ref<CSFX>> m_CrowdBackgroundSound;
    Ref<CSFX> m_LastPlayedCrowdSound;
    std::vector<Ref<CSFX>> m_SFXs, m_PlayerVocals;
    int m_SelectedMusicTrack = 0, m_noOfMusicTracks = 4;
    std::vector<CSFX::Type> m_LoudCrowdSoundList; // cheers that have not been played since the list was last refilled
    int m_LastPlayedIndex = 0;                    // index of the current track in `m_BackgroundMusicCopy`

    Ref<CommentaryManager> m_CommentaryManager();

    // Effects and players' voices. Nothing is played if there is no sound of the given type.
    void PlaySound(CSFX::Type type, float volume = 1, float pitch = 1, bool shouldMuteOnReplay = true);
    void PlaySound(CSFX::Type type, Vec3 position, bool shouldMuteOnReplay = true);
    void PlayPlayerVocal(CSFX::Type type, Vec3 position, float volume = 1, float pitch = 1);
    void StopSound(CSFX::Type type);
    static CSFX::Type GetRandomBatterVocalAfterBallHit();
    static CSFX::Type GetRandomPerfectlyTimeBatBallContactSfx();
    void SetAudioMute(bool mute); // only affects the audio sources that are active at this moment

    // Crowd. `PlayCrowdSound` and the functions that use it do nothing in the main menu.
    void PlayCrowdSound(CSFX::Type type, bool loop); // replaces the crowd sound that was started last
    Ref<CSFX> GetCrowdSound(CSFX::Type type) const;
    void PlayRandomTossStateCrowdCheer(bool loop);
    void PlayRandomTossWinResultCrowdCheer(bool loop);
    void PlayRandomBowlerRunnerUpCrowdCheer(bool loop);
    void PlayRandomBatterEntryCrowdCheer(bool loop);
    void PlayRandomDemotivatedCrowdCheer(bool loop);
    void PlayRandomAvailableLoudCrowdCheer(bool loop); // plays every loud cheer once before one is repeated
    void AddAllLoudCrowdToTemporaryList();
    void StopLastPlayedCrowdSound(bool instant);
    void PlayLastCrowdSound();
    void MuteLastPlayedCrowdSound(bool mute);
    void StopEntireCrowdSound(bool instant);
    void StopCrowdHumming(bool instant);
    void PlayRandomPitchingUpCrowdCheerBG(bool shouldMuteOnReplay);
    void PlayContinueCrowdSound(CSFX::Type type, float volume); // loops in addition to other crowd sounds

    // Menu music: one track that loops or, with shuffle, all unlocked tracks in turn.
    Ref<CBackgroundMusic> GetSelectedBackgroundMusic();
    void PlayBackgroundMusic(bool m_CanPlayInGamePlayState);
    void StopBackgroundMusic();
    void SetBackgroundMusicVolume(float volume);
    static Listeners<std::string> OnShuffledTrackStarted; // called with the name of each new track while shuffle is on
    void m_MusicStatusChanged(bool isOn);
    void ToggleMusic();
    void GetShuffledBackgroundMusicTrackList();
    void OnMusicCompleted();
    void RestoreSoundSettings();
    static bool IsInMatch(); // menu music does not play during a match
    template <class T> static void ShuffleMusicList(std::vector<T>& list) {
        const int count = static_cast<int>(list.size());
        for (int i = 0; i < count; ++i) std::swap(list[i], list[random.Between(i, count)]);
    }

protected:
    void Awake() override;
    void Start() override;

private:
    void StartTrack(Ref<CBackgroundMusic> track);
    Ref<CommentaryManager> p_CommentaryManager;
};
