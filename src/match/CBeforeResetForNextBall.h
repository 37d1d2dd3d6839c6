#pragma once
#include "data/ResettableVariables.h"
#include "match/CInGameFSM.h"
#include "match/ExecutionSteps.h"

enum class CGameSettings_EWicketType;
enum class EReplayFor;
struct RelayValue;

// The phase between two balls: determines what happened, shows it with signals and banners, and records the ball in the score.
// Then a cut-scene, a replay, a review or the next ball follows.
class CBeforeResetForNextBall : public CInGameState {
public:
    enum class eBeforeBallState { // the outcomes of a ball that have different signals or banners
        None,
        Normal,
        WideBall,
        WideBallWithFreeHit,
        WideBallWithFreeHitBye,
        WideBallWithFourHitFreeHit,
        WideBallWithRunOut,
        WideBallWithFour,
        NoBall,
        DeadBall,
        DeadBallWithFreeHit,
        OneRun,
        TwoRun,
        ThreeRun,
        FourHit,
        SixHit,
        NoBallWithFourFreeHit,
        NoBallWithFourFreeHitBye,
        NoBallWithSixWithFreeHit,
        NoBallWithRunOutFreeHit,
        NoBallWithCaught,
        WicketLBW,
        WicketCaught,
        WicketBowled,
        WicketNotOut,
        WicketStumping,
        WicketRunOut,
        NetsNormal,
        NetsDead,
        NetsNoBall,
        NetsWideBall,
        NormalBallByeRun,
        WideBallByeRun,
        NoBallByeRun,
        WideBallWithStumping,
        WideBallWithStumpingHatrick,
        WicketLBWHatrick,
        WicketCaughtHatrick,
        WicketBowledHatrick,
        WicketStumpingHatrick,
        ThirdUmpire
    };
    struct UmprireCameraSwitchBallStates {
        eBeforeBallState m_BallState{};
        int m_CameraSwitchProbability = 0; // percent
    };

    eBeforeBallState m_BallState = eBeforeBallState::Normal;
    eBeforeBallState BallState() const { return m_BallState; }
    // how often the camera turns to the umpire, for each outcome
    std::vector<UmprireCameraSwitchBallStates> m_UmprireCameraSwitchBallStates;
    ExecutionSteps m_arrayOfStepsToExecute;
    int m_StepsRemaingToDo = 0; // steps that have not reported their end yet
    RoutineHandle StartExecutionReference, DelayExecutionReference;
    bool m_IsBeforeInResetForNextBallState = false;
    // Online only: notes that the ball is over on this device, and returns whether the other device has sent its outcome.
    static bool MarkBallOverOnThisDevice();

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

    // CBeforeResetForNextBall.cpp: determines what happened, and records the ball in the score
    void DecideTheBallType();
    void InvokeResetBall();
    static bool CheckGameEnd(int runs); // whether the batting side would win the match with this many more runs
    void CheckForCameraSwitch();
    // Saves the match as if the ball was already in the score, so that closing the game during the presentation does not undo it.
    void SaveMatchBeforePresentation();

    // CBeforeResetForNextBall_Steps.cpp: presents the outcome with signals, banners and commentary
    void SetSequenceToExecute();
    Routine StartExecution();
    void SkipButtonCalled();
    void OnSkipPressed();
    void DelayCoroutineCreater(float seconds);
    void DelayWithBlackScreenCoroutineCreator(float seconds);
    void UmpireAnimationCompleted(CUmpireState_StateEvents) { --m_StepsRemaingToDo; }
    void OnVFXCompletedCallBack(CNewIngameEventPopups_eInGamePopUp);
    void OnNextStepExecuteCallBack(CNewIngameEventPopups_eInGamePopUp) { --m_StepsRemaingToDo; }
    Routine PlayCelebrationAfterDelay(float seconds);

    // CBeforeResetForNextBall_After.cpp: cut-scene, replay, review
    Routine ExecuteCutSceneState();
    void ShowReplay();

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility. Defined in src/older.
    void ShowCheerLeader();
    static bool IsShowReplayFirst();
    bool thirdUmpireCall() const { return m_BallState == eBeforeBallState::ThirdUmpire; }
    static CGameSettings_EWicketType calledThirdUmpireFor();
    static bool Umpire_NotOut_Runout();    // the third umpire has decided that the batsman is not out
    static bool m_InvokeResetBallCalled(); // the signals and banners are over

private:
    void PresentBallOutcome();
    void ContinueAfterSignalsAndBanners();
    void RecordBallAndSaveMatch();
    Routine RegisterBallOutcomeHandler();
    static bool ApplyReceivedBallOutcome(const std::vector<RelayValue>& facts); // false if the values are invalid
    Routine PresentOutcomeWhenBallIsOver(std::vector<RelayValue> facts);
    Routine DelayHandler(float seconds);
    Routine DelayWithBlackScreenHandler(float seconds);
    Routine RunThirdUmpireReview();
    void StartReplay(EReplayFor what);
    void StartLegBeforeReview(bool isOut);
    // online, for the current ball: whether its outcome has arrived, and whether it is over on this device
    static inline bool m_HasReceivedBallOutcome = false, m_IsBallOverOnThisDevice = false;
    const PerMatchVariables ResetForEachMatch{m_HasReceivedBallOutcome, m_IsBallOverOnThisDevice};
    // True if the user paused during this state, which is now entered again. Sounds and experience points are not repeated
    // then.
    bool m_IsPhaseReenteredAfterPause = false;
};
