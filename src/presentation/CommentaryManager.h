// Speaks a line of the chosen commentator about what has just happened in the match. Only one line is heard at a time: a new line
// interrupts the last.
#pragma once

class AudioSource;
class CCommentary;
class CGameSoundManager;
enum class CGameSoundManager_CommentaryType;
enum class CommentaryManager_Commentator;
enum class CommentaryManager_LanguageType;
struct AudioClip;
struct Sprite;

class CommentaryManager : public Behaviour {
public:
    using Commentator = CommentaryManager_Commentator;
    using LanguageType = CommentaryManager_LanguageType;
    using CommentaryType = CGameSoundManager_CommentaryType;

    struct Data { // the lines for one type of event
        CommentaryType m_Type{};
        std::vector<Ref<CCommentary>> m_Commentries;
        // the same lines in shuffled order: for the match, for replays, and for Hindi comments on a dot ball before the first run
        std::vector<Ref<CCommentary>> m_CommentryCopy, m_CommentaryReplayList, m_HindiCommentryCopy;
        int SoundClipIndex = 0;
        Ref<CCommentary> clip; // the commentary line that was picked last
        bool m_isSecondInningsStarted = false;

        // Picks a line that fits the ball, and repeats one only after all others that fit. Empty if no line fits.
        Ref<CCommentary> GetRandomNonRepeatableSoundClip(const std::vector<std::shared_ptr<const AudioClip>>& ignoredDotBalls);

    private:
        void HandleCommentaryCopyReset();
    };
    struct ProfileData {
        Commentator m_Commentator{};
        std::shared_ptr<const Sprite> m_ProfilePictures; // shown while the commentator speaks
    };

    static Ref<CCommentary> lastplayed;
    static int LastPlayedIndex;
    static Commentator m_previousCommentator; // the choice that was last reported to analytics
    static LanguageType m_previousLanguage;
    static CommentaryType nextReplayCommentaryType;

    std::vector<ProfileData> m_ProfileData;
    Ref<AudioSource> m_AudioSource;
    std::vector<Data> m_DefaultCommentries, m_EzroQuarnelCommentries, m_VarekMoltzCommentries, m_VarekMoltzHindiCommentries;
    std::map<std::string, Ref<SceneObject>> m_CommentaryPackObjects; // the map's keys are the packs' keys in the catalogue
    // comments on a dot ball that mention the runs so far; they are left out while the batting team has none
    std::vector<std::shared_ptr<const AudioClip>> m_DotBallHindiCommentaryClipsToIgnore;
    Ref<CGameSoundManager> m_GameSoundManager;

    void PlayCommentary(CommentaryType type, bool shouldNotPlayOnReplay = true);
    // plays after the current line, even if the scene was skipped
    void PlayCommentaryAsNext(CommentaryType type, bool shouldNotPlayOnReplay = true);
    void PlayReplayCommentary(CommentaryType type);
    void StopLastPlayedCommentary(bool m_InstantStop); // also cancels the lines that wait to be spoken
    void PauseLastplayedCommentary();
    void ResumeLastPlayedCommentary();
    void DisplayCommentatorSpeakingPage();

    std::vector<Data>& GetCommentatorData(); // the lines of the chosen commentator in the chosen language
    void SetupCommentries(const std::vector<Data>& data, LanguageType languageType);
    std::vector<Data>& GetCommentriesData(LanguageType languageType);
    static bool IsTypeBoundaryOrOut(CommentaryType type);
    Ref<AudioSource> GetAudioSource() const { return m_AudioSource; }

    static void CommentarySelectionBiEvent(const std::string& uiPageId); // reports a changed choice of commentator to analytics
    static void SetPreviousCommentaryData(Commentator selectedCommentator, LanguageType selectedLanguage);

protected:
    void Start() override;

private:
    double m_CommentaryQueueEndTime = 0; // game time at which the last waiting line will end
    Data* FindData(CommentaryType type);
    void Speak(Ref<CCommentary> line);
    Routine SpeakLater(Ref<CCommentary> line, float delay);
};
