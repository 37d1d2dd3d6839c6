#pragma once
#include "data/BattingEnums.h"
#include "match/CBaseModuleHandler.h"

class CBatsman;
class CBatsmanModuleHandler;
class CGameFSM;
class CNewRunningControlPage;
enum class RelayTarget;
struct RelayValue;

// Runs the batsmen between the wickets: passes on what is asked of them, counts a run once both are home, and says which buttons
// the player has. In an online match the room's master decides and the other device follows.
class CBatsmenRunningModuleHandler : public CBaseModuleHandler {
public:
    using Message = std::vector<RelayValue>;
    float m_CurrentTime = 0; // seconds since the ball was hit or missed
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

    void RegisterInput(BatsmenInputEnum action); // the only way in
    void StartAIRunning();                       // as many runs as CGameSettings::m_BattingAIRuns
    void RegisterAIRunInput();
    bool CanAITakeAnotherRun() const;
    void ResetTime();
    void StartActionReplay(); // runs as the last ball was run
    void StopActionReplay();
    void OnBallResetDone();
    void TakeInWhoIsHome(); // before somebody judges or books their run
    void NoteCrossing();    // until a wicket is broken: it decides who faces next

    // From the run states of either batsman
    void CheckForConsecutiveOrCompleteRun(bool isStriker); // near the crease
    void AboutToConsecutiveRunOrComplete(bool isStriker);  // home and turning
    void OnRunCompleteAnimComplete(bool isStriker);        // home
    void OnCancelAnimComplete(bool isStriker);             // back
    void OnDiveAnimComplete(bool isStriker);
    void RPC_RegisterInput(const Message& arguments);
    void RPC_CheckForConsecutiveOrCompleteRun(const Message& arguments);
    void RPC_AboutToConsecutiveRunOrComplete(const Message& arguments);
    void RPC_OnRunCompleteAnimComplete(const Message& arguments);
    void RPC_OnCancelAnimComplete(const Message& arguments);
    void RPC_OnDiveAnimComplete(const Message& arguments);

    bool IsBothBatsmenOutOfCrease() const;
    bool IsCrossoverDone() const;
    Ref<CBatsman> GetBatsmanRunningTowardsDangerEnd() const;
    void TakeRunUI();
    void CancelRunUI();
    void DiveUI();

private:
    bool IsMirror() const; // of the master's device
    void Tell(const char* id, RelayTarget target, const Message& arguments) const;
    Ref<CBatsman> Who(const Message& arguments) const;
    bool AreInOneRun() const; // neither has turned for the next one already
    bool IsNextRunAsked() const;
    bool IsLastRunOnItsWay() const;
    void CallOffNextRun();
    bool HaveCrossed() const; // in the run that has not been counted yet; whoever turns back undoes it
    void CountRunOnceBothAreHome();
    void OnBatsmenReachedInsideTheCrease();
    void UpdateRunningButtons();
    void ShowDebugTexts() const;
    Routine AiRunning();
    Routine PerformRunningActions();
    RoutineHandle m_AiRunning, m_PerformRunningActions;
    int m_OnBallResetDone = 0; // the subscription
};
