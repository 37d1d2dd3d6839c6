#pragma once
#include "data/Facts.h"
#include "match/CInGameFSM.h"
#include "match/ExecutionSteps.h"

enum class CGameSettings_EWicketType;
enum class EReplayFor;
struct RelayValue;

// Between two balls: the ball is classed, umpires and banners tell what happened, it is booked, and a cut-scene, a replay, a
// review or the next ball follows.
class CBeforeResetForNextBall : public CInGameState {
public:
    enum class eBeforeBallState { // the class of the ball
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
    CGameSettings_EWicketType calledThirdUmpireFor{};
    bool thirdUmpireCall = false;
    bool Umpire_NotOut_Runout = false;                                          // the third umpire saved him
    std::vector<UmprireCameraSwitchBallStates> m_UmprireCameraSwitchBallStates; // how often the camera turns to the umpire
    ExecutionSteps m_arrayOfStepsToExecute;
    int m_StepsRemaingToDo = 0; // not reported yet
    RoutineHandle StartExecutionReference, DelayExecutionReference;
    bool m_InvokeResetBallCalled = false; // this ball has been handed over
    bool m_IsThirdUmpireAsked = false;    // and will answer by himself
    bool m_IsBeforeInResetForNextBallState = false;
    static bool MayEnd(); // asked by a device that only hears what became of the ball

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

    // CBeforeResetForNextBall.cpp: what happened, and the ball's booking
    void DecideTheBallType();
    void InvokeResetBall();
    static bool CheckGameEnd(int runs); // do they win the match?
    void CheckForCameraSwitch();
    void KeepSeenBall(); // on disk, also with a run that is completed while it is told

    // CBeforeResetForNextBall_Steps.cpp: how it is told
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
    void ShowCheerLeader();
    static bool IsShowReplayFirst();

private:
    void Begin();
    void End(); // it has been told
    void Book();
    Routine RegisterMessage();
    static bool TakeFacts(const std::vector<RelayValue>& facts); // false: it cannot be read
    Routine BeginOnceEntered(std::vector<RelayValue> facts);
    Routine DelayHandler(float seconds);
    Routine DelayWithBlackScreenHandler(float seconds);
    Routine AskThirdUmpire();
    void Replay(EReplayFor what);
    void ReviewRunOut();
    void ReviewLegBefore(bool isOut);
    static inline bool m_IsTold = false, m_IsOverHere = false; // by the other device; as far as this one sees
    const MatchFacts OfThisMatch{m_IsTold, m_IsOverHere};
    bool m_IsInterrupted = false; // left for a pause
    bool m_IsAfterPause = false;  // this ball has been told in part
    bool m_IsReferred = false;    // left before the third umpire decided
};
