#pragma once
#include "data/BattingEnums.h"
#include "match/CBaseModuleHandler.h"

class CBatsman;
class CBatsmanModuleHandler;
class CGameFSM;
class CNewRunningControlPage;

// Running between the wickets: passes actions to both batsmen, counts a run once both are home, and chooses the buttons that the
// user sees. In an online match the device of the room's master decides, and the other device follows it.
class CBatsmenRunningModuleHandler : public CBaseModuleHandler {
public:
    float m_CurrentTime = 0; // seconds since the ball was hit, or since the wicketkeeper missed it
    std::vector<BatsmenInput> m_ActionReplayInput;

    Ref<CBatsman> Striker() const;
    Ref<CBatsman> NonStriker() const;
    Ref<CGameFSM> GameFSM() const;
    Ref<CBatsmanModuleHandler> BatsmanModuleHandler() const;
    Ref<CNewRunningControlPage> RunningControlPage() const;

    void Initialize() override;
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;

    // every running action goes through this function, from the user, the AI and replays
    void RegisterInput(BatsmenInputEnum action);
    // requests CGameSettings::m_BattingAIRuns runs, one after the other
    void StartAIRunning();
    void RegisterAIRunInput();
    bool CanAITakeAnotherRun() const;
    void ResetTime();
    void StartActionReplay(); // repeats the running actions of the last ball
    void StopActionReplay();
    void OnBallResetDone();
    // Called before a run is judged or added to the score, so that a bat that has just come over the line counts.
    void UpdateRunStatesNow();
    // Finds out whether the batsmen have crossed. Stops at a run-out, because their positions at that moment decide who faces the
    // next ball.
    void UpdateCrossing();

    // Called when the batsman comes near the crease.
    void CheckForConsecutiveOrCompleteRun(bool isStriker);
    // Called at the crease, where the batsman turns if another run has been requested.
    void AboutToConsecutiveRunOrComplete(bool isStriker);
    void OnRunCompleteAnimComplete(bool isStriker);
    // Called when a batsman who turned back is at the crease again.
    void OnCancelAnimComplete(bool isStriker);
    void OnDiveAnimComplete(bool isStriker);
    void RPC_RegisterInput(BatsmenInputEnum action);
    void RPC_CheckForConsecutiveOrCompleteRun(bool isStriker);
    void RPC_AboutToConsecutiveRunOrComplete(bool isStriker);
    void RPC_OnRunCompleteAnimComplete(bool isStriker);
    void RPC_OnCancelAnimComplete(bool isStriker);
    void RPC_OnDiveAnimComplete(bool isStriker);

    bool IsBothBatsmenOutOfCrease() const;
    bool IsCrossoverDone() const;
    Ref<CBatsman> GetBatsmanRunningTowardsDangerEnd() const;
    void TakeRunUI();
    void CancelRunUI();
    void DiveUI();

private:
    bool IsFollowingMaster() const; // in an online match: true on the device that does not decide about the runs
    Ref<CBatsman> Batsman(bool isStriker) const { return isStriker ? Striker() : NonStriker(); }
    bool AreOnSameRun() const; // false once one batsman has already turned for the next run
    bool IsNextRunRequested() const;
    bool IsWinningRunUnderWay() const;
    void CancelPendingRuns();
    // whether the batsmen have crossed in the current run, which is not counted yet; false again if they turn back
    bool HaveCrossed() const;
    void CountRunIfBothAreInCrease();
    void OnBatsmenReachedInsideTheCrease();
    void UpdateRunningButtons();
    void ShowDebugTexts() const;
    Routine RequestFurtherAIRuns();
    Routine PerformRunningActions();
    RoutineHandle m_RequestAIRuns, m_ReplayRunningActions;
    int m_BallResetSubscription = 0;
};
