// Runs the career: sets a step up, and books how it ended. While the player is in the nets the match asks here what his drill
// wants.
#pragma once
#include "data/CPlayerAttributes.h"
#include "modes/ChaptersConfig.h"

class BaseTrainingManager;
enum class CBowlingData_EBowlingSide;
enum class CPlayerModel_EPlayerHandness;
enum class CQBTeam_ETeamDifficulty;
enum class CWorldTourTeam_EMatchStatus;
enum class CutSceneState;
struct CCareerModeMatchObjective;

class CCareerModeManager : public Behaviour {
public:
    static inline Ref<CCareerModeManager> Instance;
    static Ref<CCareerModeManager> InNets();                 // nobody in a match
    std::function<void()> a_PlayMatch;                       // the map's
    std::function<void(bool)> userSelectToBat = [](bool) {}; // hears who bats first: the user or not
    std::function<void(const std::string&)> a_BowlingRegionUpdate;

    std::shared_ptr<ChaptersConfig> m_ChaptersConfig;
    MatchInformation m_SelectedMatch;
    int m_CurrentChapterIndex = 0, m_CurrentMatchIndex = 0;
    NodeType CurrentNodeType = NodeType::None; // this and the next: of the step under way
    TrainingModeType CurrentTrainingType = TrainingModeType::None;
    const Node* CurrentNode = nullptr;
    ShotType currentShotType{};
    bool IsSuccess = false;     // the last step
    bool HasOpenedNext = false; // and it was the newest one
    std::optional<CMProgressData> m_ProgressData;
    std::string progressJson;

    // A drill counts here, and the display of the nets reads it. `ballsLeft` is how many balls the drill has in all.
    int16_t ballsLeft = 0, ballCount = 0, totalTaskToDo = 0, taskDone = 0;

    // What the drill under way wants of the match
    bool IsBattingEnabled = true; // in a bowling drill: somebody faces the balls
    bool IsWicketKeeperEnabled = true;
    bool isFieldingEnabled = false, AllowCameraMovement = false;
    bool EnableFieldingPresetGround = false; // he may choose the field
    BasicFieldingData fieldingData;
    float TrainingModeBallResetTime = 1.5f; // seconds from one ball to the next
    int16_t CustomBowlingSpeed = 80;        // km/h
    CQWBowlerType TrainingModeBowlerType = CQWBowlerType::Medium;
    CPlayerModel_EPlayerHandness TraingModeBatsmanHandness{}, TraingModeBowlerHandness{};
    CQBModelPlayer_EPlayerTier TrainingModeBatsmanTier{}, TrainingModeBowlerTier{};
    CBowlingData_EBowlingSide TrainingModeBowlingSide{};
    bool m_UseRandomSpinAngle = false;
    float trainingModeAISpinAngle = 0;
    bool m_UseBowlerPitchPosition = true; // his own in place of the next one
    Vec3 TrainingModeAIPitchPosition{0};
    CPlayerAttributes::Batting batting;
    CPlayerAttributes::Bowling bowling; // how well he does
    CPlayerAttributes::Fielding fielding;

    CQBModelPlayer_EPlayerTier BattingTier{}, BowlingTier{};
    std::shared_ptr<CCareerModeMatchObjective> m_CareerModeMatchObjective;
    CutSceneState m_WinningTeamForCutscene{};
    std::shared_ptr<std::vector<int>> m_SkillMatchAiBowlerSequence;
    int m_SkillMatchAiBowlerIndex = 0;
    std::vector<std::string> m_FieldingPreseTypes;

    // The way through a step
    void SetupGameFromNode();
    void GoOnWithMatch();          // with the selected step's, which was interrupted
    std::string MatchFile() const; // of the selected step; a match may wait at each of them. "" for a drill
    void SetupBattingTraining(const Node& node);
    void SetupBowlingTraining(const Node& node);
    void SetupCompleteMatch(const Node& node);
    void OnTrainingEnd(bool isCompleted);
    void OnMatchEnd(CWorldTourTeam_EMatchStatus status);
    void CleanupOnQuit();
    void AfterMatch(); // the menu's scenes are there again
    void LeaveResult(bool toTryAgain);
    void ForgetDrill(); // the match is again as it is without one
    void BeginFreePractice(bool isBatting);
    void OnLoadingComplete();
    std::string RewardOf(const MatchInformation& step) const; // in words
    bool HasComeAllTheWay() const;                            // with the step that he has just won
    void ShowSinglePageInstructionPopup();

    const Node& GetNode(const MatchInformation& match);
    NodeType GetNodeType(const MatchInformation& match) const { return m_ChaptersConfig->GetNodeType(match); }
    TrainingModeType GetTrainingType(const MatchInformation& match) const { return m_ChaptersConfig->GetTrainingModeType(match); }
    static ShotType GetCurrentShotType(const Node& node);
    bool IsCurrentTrainingTypeEquals(TrainingModeType type) const { return CurrentTrainingType == type; }
    bool IsCareerModeSelected() const;
    bool CanOverrideAttributes() const { return false; }
    bool IsRunningDrill() const; // the player practises running
    bool IsSwingDrill() const;
    std::string AdviceAfterBall() const; // the drill's
    // The ball is in play so long after a hit, and the next one follows then. Whoever practises running needs the time.
    // A ball that is only watched ends sooner, as soon as one has seen how far it goes.
    float SecondsAfterHit() const { return IsRunningDrill() ? TrainingModeBallResetTime : IsBallWatched() ? 12 : 0.5f; }
    bool IsBallWatched() const { return AllowCameraMovement && !IsRunningDrill(); } // nobody has anything to do meanwhile
    float SecondsToNextBall() const { return IsRunningDrill() ? 0.5f : TrainingModeBallResetTime; }
    float TrainingModeAISpinAngle() const; // another one each time, where the drill leaves it to chance
    void UpdateBowlingSpeed(int speed) { CustomBowlingSpeed = static_cast<int16_t>(speed); }
    static int GetOpponentTeamByDifficulty(CQBTeam_ETeamDifficulty difficulty);
    static Ref<SceneObject> FindDeepChild(Ref<SceneObject> parent, std::string_view name);

    void SetSkillMatchAiBowlerSequence(std::shared_ptr<std::vector<int>> players);
    bool HasSkillMatchBowlerSequence() const { return static_cast<bool>(m_SkillMatchAiBowlerSequence); }
    int GetNextAiIdBowlerForSkillMatch();
    void SetFieldingPresetList(const std::vector<std::string>& presets) { m_FieldingPreseTypes = presets; }
    void RemoveCurrentFieldingPresetOfSkillMatch();
    bool IsPowerPlayOn() const { return !m_FieldingPreseTypes.empty() && m_FieldingPreseTypes.front() == "A"; }
    void SetWinningTeamForCutscene(CutSceneState winner) { m_WinningTeamForCutscene = winner; }
    CutSceneState GetWinningTeamForCutscene() const { return m_WinningTeamForCutscene; }

    // Progress
    const CMProgressData& GetProgressData();
    void InitializeProgressData();
    bool IsNextMatchUnlocked();
    bool IsLastNodeOfCurrentChapter() const;
    static bool HasAccountData();
    static int ActiveChapterId();
    static int ActiveMatchId();
    static void SetActive(int chapter, int match);

protected:
    void Awake() override;
    void Start() override;
    void OnDestroy() override;

private:
    void SaveProgress();
    Routine BookOnceKnown(int chapter, int match); // the account's progress is still on its way
    void OnNodeComplete();
    void OnNodeCompleteFail();
    void SetupSkillMatch(const Node& node);
    bool OfferMatchThatWaits();                                 // false: the selected step has none
    const Node* EnterStep();                                    // none when its sides cannot be read
    void AwaitResult(const Node& node, int user, int opponent); // of a whole match
    bool BookStep();                                            // whether it has opened another; then it is paid too
    void EnterNets(bool isBatting);
    void StopNetsMode();
    void Report(const char* event, bool isTimed = false) const;
    template <class Drill, class Record> void Begin(const char* name, const Record& record);
    Ref<BaseTrainingManager> Drill;
    Ref<SceneObject> WholeMatch;
    bool IsFreePractice = false, WantsAnotherTry = false;
    bool IsProvisional = false;       // the progress is that of a new player until the account's is known
    std::optional<bool> CameraBefore; // the player's own choice
};
