// Speaks a line of the chosen commentator for what has just happened. One voice: a new line takes the place of the last.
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

    struct Data { // the lines of one kind
        CommentaryType m_Type{};
        std::vector<Ref<CCommentary>> m_Commentries;
        std::vector<Ref<CCommentary>> m_CommentryCopy, m_CommentaryReplayList, m_HindiCommentryCopy; // shuffled
        int SoundClipIndex = 0;
        Ref<CCommentary> clip; // picked last
        bool m_isSecondInningsStarted = false;

        // A line that fits the ball, none twice before all have had their turn. Empty when none fits.
        Ref<CCommentary> GetRandomNonRepeatableSoundClip(const std::vector<std::shared_ptr<const AudioClip>>& ignoredDotBalls);

    private:
        void HandleCommentaryCopyReset();
    };
    struct ProfileData {
        Commentator m_Commentator{};
        std::shared_ptr<const Sprite> m_ProfilePictures; // shown while he speaks
    };

    static Ref<CCommentary> lastplayed;
    static int LastPlayedIndex;
    static Commentator m_previousCommentator; // what analytics knows
    static LanguageType m_previousLanguage;
    static CommentaryType nextReplayCommentaryType;

    std::vector<ProfileData> m_ProfileData;
    Ref<AudioSource> m_AudioSource;
    std::vector<Data> m_DefaultCommentries, m_EzroQuarnelCommentries, m_VarekMoltzCommentries, m_VarekMoltzHindiCommentries;
    std::map<std::string, Ref<SceneObject>> m_CommentaryPackObjects;                     // by key of the catalogue
    std::vector<std::shared_ptr<const AudioClip>> m_DotBallHindiCommentaryClipsToIgnore; // while there are no runs yet
    Ref<CGameSoundManager> m_GameSoundManager;

    void PlayCommentary(CommentaryType type, bool shouldNotPlayOnReplay = true);
    void PlayCommentaryAsNext(CommentaryType type,
                              bool shouldNotPlayOnReplay = true); // after the line now spoken, even if a scene was skipped
    void PlayReplayCommentary(CommentaryType type);
    void StopLastPlayedCommentary(bool m_InstantStop); // and whatever was to come next
    void PauseLastplayedCommentary();
    void ResumeLastPlayedCommentary();
    void DisplayCommentatorSpeakingPage();

    std::vector<Data>& GetCommentatorData(); // of the chosen voice
    void SetupCommentries(const std::vector<Data>& data, LanguageType languageType);
    std::vector<Data>& GetCommentriesData(LanguageType languageType);
    static bool IsTypeBoundaryOrOut(CommentaryType type);
    Ref<AudioSource> GetAudioSource() const { return m_AudioSource; }

    static void CommentarySelectionBiEvent(const std::string& uiPageId); // tells analytics of a changed choice
    static void SetPreviousCommentaryData(Commentator selectedCommentator, LanguageType selectedLanguage);

protected:
    void Start() override;

private:
    double m_SpokenFor = 0; // until this time by the lines that wait
    Data* DataOf(CommentaryType type);
    void Speak(Ref<CCommentary> line);
    Routine SpeakLater(Ref<CCommentary> line, float delay, bool isInMenu);
};
