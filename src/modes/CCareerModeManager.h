// Runs the career: starts its steps and records their results. During a drill in the nets, the code of the match reads from this
// class which players, fielders and balls the drill needs.
#pragma once
#include "data/CPlayerAttributes.h"
#include "modes/ChaptersConfig.h"

class BaseTrainingManager;
class CMatchData;
enum class CBowlingData_EBowlingSide;
enum class CPlayerModel_EPlayerHandness;
enum class CQBTeam_ETeamDifficulty;
enum class CWorldTourTeam_EMatchStatus;
enum class CutSceneState;
enum class GoOnObstacle;
struct CCareerModeMatchObjective;
struct UnfinishedMatch;

class CCareerModeManager : public Behaviour {
public:
    static inline Ref<CCareerModeManager> Instance;
    static Ref<CCareerModeManager> InstanceIfInNets();       // null outside the nets, where no drill's settings apply
    std::function<void()> a_PlayMatch;                       // called by the career map to start the selected step
    std::function<void(bool)> userSelectToBat = [](bool) {}; // called after the toss; true if the user bats first
    std::function<void(const std::string&)> a_BowlingRegionUpdate;

    std::shared_ptr<ChaptersConfig> m_ChaptersConfig;
    MatchInformation m_SelectedMatch;
    int m_CurrentChapterIndex = 0, m_CurrentMatchIndex = 0;
    // `GetNode` sets these four members for the step that it returns
    NodeType CurrentNodeType = NodeType::None;
    TrainingModeType CurrentTrainingType = TrainingModeType::None;
    const Node* CurrentNode = nullptr;
    ShotType currentShotType{};
    bool IsSuccess = false;           // whether the user has won the step that was played last
    bool HasUnlockedNextStep = false; // whether the last victory has unlocked another step
    std::optional<CMProgressData> m_ProgressData;
    std::string progressJson;

    // Counters of the current drill, for the display in the nets. `ballsLeft` is the total number of balls, not what remains.
    int16_t ballsLeft = 0, ballCount = 0, totalTaskToDo = 0, taskDone = 0;

    // What the current drill needs from the match
    bool IsBattingEnabled = true; // false in a bowling drill without a batsman
    bool IsWicketKeeperEnabled = true;
    bool isFieldingEnabled = false, AllowCameraMovement = false;
    bool EnableFieldingPresetGround = false; // the user may choose the positions of the fielders
    BasicFieldingData fieldingData;
    // Seconds until the next ball is bowled. In drills with running: how many seconds a hit ball stays in play.
    float TrainingModeBallResetTime = 1.5f;
    int16_t CustomBowlingSpeed = 80; // speed of the AI's bowler in km/h
    CQWBowlerType TrainingModeBowlerType = CQWBowlerType::Medium;
    CPlayerModel_EPlayerHandness TraingModeBatsmanHandness{}, TraingModeBowlerHandness{};
    CQBModelPlayer_EPlayerTier TrainingModeBatsmanTier{}, TrainingModeBowlerTier{};
    CBowlingData_EBowlingSide TrainingModeBowlingSide{};
    bool m_UseRandomSpinAngle = false;
    float trainingModeAISpinAngle = 0;
    // True: the AI bowler chooses where the ball pitches. False: it pitches at `TrainingModeAIPitchPosition`.
    bool m_UseBowlerPitchPosition = true;
    Vec3 TrainingModeAIPitchPosition{0};
    CPlayerAttributes::Batting batting;
    CPlayerAttributes::Bowling bowling;
    CPlayerAttributes::Fielding fielding;

    CQBModelPlayer_EPlayerTier BattingTier{}, BowlingTier{};
    std::shared_ptr<CCareerModeMatchObjective> m_CareerModeMatchObjective;
    CutSceneState m_WinningTeamForCutscene{};
    std::shared_ptr<std::vector<int>> m_SkillMatchAiBowlerSequence;
    int m_SkillMatchAiBowlerIndex = 0;
    std::vector<std::string> m_FieldingPreseTypes;

    // Starting and ending a step of the career
    void SetupGameFromNode();
    static GoOnObstacle GoOn(const UnfinishedMatch& match);
    // Name of the save file for an unfinished match of the selected step; each step has its own file. Returns "" for a drill,
    // which is never saved.
    std::string MatchSaveFileName() const;
    static std::string SaveFileOfCurrentStep(const std::string&) { return Instance ? Instance->MatchSaveFileName() : ""; }
    void SetupBattingTraining(const Node& node);
    void SetupBowlingTraining(const Node& node);
    void SetupCompleteMatch(const Node& node);
    void OnTrainingEnd(bool isCompleted);
    void OnMatchEnd(CWorldTourTeam_EMatchStatus status);
    void CleanupOnQuit();
    // Called when the match is unloaded and the menu's scenes are back: opens the next page, or starts the same step again.
    void ContinueAfterMatch();
    void LeaveMatchAfterResult(bool toTryAgain);
    void RemoveDrill(); // also restores the default settings of the nets
    void StartFreePractice(bool isBatting);
    void OnLoadingComplete();
    std::string RewardText(const MatchInformation& step) const;
    bool HasJustCompletedCareer() const; // whether the step that was just won was the last one of the career
    void ShowSinglePageInstructionPopup();

    const Node& GetNode(const MatchInformation& match);
    NodeType GetNodeType(const MatchInformation& match) const { return m_ChaptersConfig->GetNodeType(match); }
    TrainingModeType GetTrainingType(const MatchInformation& match) const { return m_ChaptersConfig->GetTrainingModeType(match); }
    static ShotType GetCurrentShotType(const Node& node);
    bool IsCurrentTrainingTypeEquals(TrainingModeType type) const { return CurrentTrainingType == type; }
    bool IsCareerModeSelected() const;
    bool CanOverrideAttributes() const { return false; }
    bool IsBatsmenRunningDrill() const;
    bool IsSwingDrill() const;
    std::string HintAfterUnsuccessfulBall() const; // hint of the current drill, if the last ball did not count
    // How many seconds a hit ball stays in play. Drills with running need the time for the runs. If the camera follows the
    // ball, 12 is only a limit: the ball ends as soon as its distance is clear.
    float MaxSecondsInPlayAfterHit() const {
        return IsBatsmenRunningDrill() ? TrainingModeBallResetTime : DoesCameraFollowBall() ? 12 : 0.5f;
    }
    // The camera only follows a hit ball if the user does not have to control the runs.
    bool DoesCameraFollowBall() const { return AllowCameraMovement && !IsBatsmenRunningDrill(); }
    float SecondsToNextBall() const { return IsBatsmenRunningDrill() ? 0.5f : TrainingModeBallResetTime; }
    float TrainingModeAISpinAngle() const; // degrees; a new random angle for each ball if the drill asks for it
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

    // The user's progress in the career
    const CMProgressData& GetProgressData();
    void InitializeProgressData();
    bool IsNextMatchUnlocked();
    bool IsLastNodeOfCurrentChapter() const;
    static bool IsAccountDataLoaded();
    static int ActiveChapterIndex();
    static int ActiveStepIndex();
    static void SetActiveStep(int chapter, int match);

protected:
    void Awake() override;
    void Start() override;
    void OnDestroy() override;

private:
    void SaveProgress();
    Routine UnlockNextStepOnceLoaded(int chapter, int match); // waits until the account's progress has been loaded
    void OnNodeComplete();
    void OnNodeCompleteFail();
    void SetupSkillMatch(const Node& node);
    // Selects the step to which the save file belongs: its name ends with chapter and step, such as "_2_5".
    bool SelectStepOfSave(const std::string& file);
    bool OfferUnfinishedMatch();       // returns false if the selected step has no unfinished match
    const Node* PrepareSelectedStep(); // returns null if the teams cannot be loaded
    // Used for complete matches only: `CareerSeries` reports the results of scripted ones.
    void SetObjectiveAndResultCallback(const Node& node, int user, int opponent);
    bool UnlockNextStepAndPayReward(); // returns whether another step was unlocked; only then a reward is paid
    void EnterNets(bool isBatting);
    void StopNetsMode();
    void LogAnalyticsEvent(const char* event, bool isTimed = false) const;
    template <class Drill, class Record> void StartDrill(const char* name, const Record& record);
    Ref<BaseTrainingManager> Drill;
    Ref<SceneObject> CareerMatchObject;
    bool IsFreePractice = false, IsRetryRequested = false;
    // `m_ProgressData` is that of a new user, because the account's own has not been loaded yet
    bool IsProgressNotYetLoaded = false;
    std::optional<bool> CameraSettingBeforeDrill; // the user's setting, restored after the drill
};
