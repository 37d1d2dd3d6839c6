#include "batting/CBatsmenRunningModuleHandler.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CNewRunningControlPage.h"
#include "batting/CNonStrikerFSM.h"
#include "batting/CStrikerFSM.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "devtools/CDebugHUD.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "multiplayer/CRPCManager.h"
#include "platform/core/Describe.h"
#include "platform/services/Relay.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

using Input = BatsmenInputEnum;
namespace S = CGameSettings;
using enum CBatsman_ERunningStatus;

Ref<CBatsman> CBatsmenRunningModuleHandler::Striker() const {
    return CStrikerFSM::Instance ? CStrikerFSM::Instance->Striker() : Ref<CBatsman>();
}
Ref<CBatsman> CBatsmenRunningModuleHandler::NonStriker() const {
    return CNonStrikerFSM::Instance ? CNonStrikerFSM::Instance->NonStriker() : Ref<CBatsman>();
}
Ref<CGameFSM> CBatsmenRunningModuleHandler::GameFSM() const { return CGameFSM::S_FSM; }
Ref<CBatsmanModuleHandler> CBatsmenRunningModuleHandler::BatsmanModuleHandler() const {
    const auto hub = GameModuleHandler();
    return hub ? hub->BatsmanModuleHandler() : Ref<CBatsmanModuleHandler>();
}
Ref<CNewRunningControlPage> CBatsmenRunningModuleHandler::RunningControlPage() const {
    const auto pages = VQ_UIManager::Instance();
    return pages ? pages->GetPage<CNewRunningControlPage>(VQ_UIPage_EUIPageId::RUNNING_CONTROL_PAGE)
                 : Ref<CNewRunningControlPage>();
}

void CBatsmenRunningModuleHandler::Initialize() { m_ActionReplayInput.clear(); }
void CBatsmenRunningModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    if (const auto hub = GameModuleHandler()) {
        hub->OnBallResetDone.Remove(m_BallResetSubscription);
        m_BallResetSubscription = hub->OnBallResetDone.Add(this, [this] { OnBallResetDone(); });
    }
    CRPCManager::Listen(this, "RPC_RegisterInput", &CBatsmenRunningModuleHandler::RPC_RegisterInput);
    CRPCManager::Listen(this, "RPC_CheckForConsecutiveOrCompleteRun",
                        &CBatsmenRunningModuleHandler::RPC_CheckForConsecutiveOrCompleteRun);
    CRPCManager::Listen(this, "RPC_AboutToConsecutiveRunOrComplete",
                        &CBatsmenRunningModuleHandler::RPC_AboutToConsecutiveRunOrComplete);
    CRPCManager::Listen(this, "RPC_OnRunCompleteAnimComplete", &CBatsmenRunningModuleHandler::RPC_OnRunCompleteAnimComplete);
    CRPCManager::Listen(this, "RPC_OnCancelAnimComplete", &CBatsmenRunningModuleHandler::RPC_OnCancelAnimComplete);
    CRPCManager::Listen(this, "RPC_OnDiveAnimComplete", &CBatsmenRunningModuleHandler::RPC_OnDiveAnimComplete);
}
void CBatsmenRunningModuleHandler::OnStop() {
    if (const auto hub = GameModuleHandler()) hub->OnBallResetDone.Remove(m_BallResetSubscription);
    CBaseModuleHandler::OnStop();
}

void CBatsmenRunningModuleHandler::OnGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnGameUpdate(a_fDeltaTime);
    if (!Striker() || !NonStriker()) return;
    ShowDebugTexts();
    if (!S::m_canBatsmenRun) return CancelPendingRuns();
    m_CurrentTime += a_fDeltaTime;
    if (S::ReplayMode) return;
    UpdateCrossing();
    if (S::IsPlayerBatting) UpdateRunningButtons();
}

// A batsman on the way finishes the current run but begins no other. A batsman who has already turned for the next run comes
// back, because both would end up at the same end.
void CBatsmenRunningModuleHandler::CancelPendingRuns() {
    const auto striker = Striker(), nonStriker = NonStriker();
    for (const auto& [batsman, partner] : {std::pair(striker, nonStriker), {nonStriker, striker}}) {
        if (batsman->PendingInput().empty()) continue;
        const bool isPartnerAhead = partner->m_ProvisionalRuns > batsman->m_ProvisionalRuns;
        if (isPartnerAhead && partner->CurrentAction() == Input::None) continue; // the partner has completed the next run, too
        batsman->m_PendingInput.clear();
        if (isPartnerAhead && partner->CurrentAction() == Input::Run) partner->TurnBack();
    }
}

bool CBatsmenRunningModuleHandler::IsFollowingMaster() const {
    return GameFSM()->IsMultiplayerOnlineGame() && !GameFSM()->IsMultiplayerMasterGame();
}

void CBatsmenRunningModuleHandler::RegisterInput(Input action) {
    if (IsFollowingMaster() || (action == Input::Run && IsWinningRunUnderWay())) return;
    // A batsman who has just reached the crease is counted first, because then the partner can no longer be sent back.
    if (action != Input::Run) UpdateRunStatesNow();
    // Near the creases, and after the batsmen have crossed, GO BACK can only cancel the next run, so it is ignored if none was
    // requested. The button is hidden then, but may still be visible for a moment while the game is stopped.
    // A replay repeats what was accepted, although the batsmen may have crossed a moment earlier there.
    if (action == Input::CancelRun && !S::ReplayMode && (IsCrossoverDone() || !IsBothBatsmenOutOfCrease()) &&
        !IsNextRunRequested())
        return;
    CRPCManager::Send("RPC_RegisterInput", RelayTarget::Others, action);
    RPC_RegisterInput(action);
}
void CBatsmenRunningModuleHandler::RPC_RegisterInput(Input action) {
    const auto striker = Striker(), nonStriker = NonStriker();
    if (!striker || !nonStriker) return;
    const BatsmenInput input{action, m_CurrentTime};
    // Once one batsman has completed the run or has turned, the other cannot be sent back: both would end up at the same end.
    // Then only the next run is cancelled.
    if ((input.action == Input::CancelRun || input.action == Input::Dive) && !AreOnSameRun()) {
        if (!IsNextRunRequested()) return;
        CancelPendingRuns();
        if (IsNextRunRequested()) return;
        if (input.action == Input::CancelRun) {
            if (!S::ReplayMode) S::m_ListOfRunningAction.push_back(input);
            return;
        }
    }
    // A batsman who has dived does nothing else in this ball. The buttons may still be visible for a moment while the game is
    // stopped.
    const auto either = [&](Input action) { return striker->CurrentAction() == action || nonStriker->CurrentAction() == action; };
    if (either(Input::Dive)) return;
    // Only a running batsman can be sent back; otherwise both are already turning back or standing at their creases.
    if (input.action == Input::CancelRun && !either(Input::Run)) return;
    // A further run can only be requested once both batsmen have started the present one. Otherwise one might run alone.
    if (input.action == Input::Run && IsNextRunRequested()) return;
    for (const auto& batsman : {striker, nonStriker}) {
        if (input.action == Input::Run) batsman->RegisterRunAction(input);
        if (input.action == Input::CancelRun) batsman->RegisterCancelAction(input);
        if (input.action == Input::Dive) batsman->RegisterDiveAction(input);
    }
    if (!S::ReplayMode) S::m_ListOfRunningAction.push_back(input);
    striker->ProcessInput();
    nonStriker->ProcessInput();
}
bool CBatsmenRunningModuleHandler::AreOnSameRun() const {
    return Striker()->m_ProvisionalRuns == NonStriker()->m_ProvisionalRuns;
}
bool CBatsmenRunningModuleHandler::IsNextRunRequested() const {
    return !Striker()->PendingInput().empty() || !NonStriker()->PendingInput().empty();
}

// The run that wins the match is the last one: no other can be requested.
bool CBatsmenRunningModuleHandler::IsWinningRunUnderWay() const {
    const auto runs = [](const Ref<CBatsman>& batsman) { return batsman && batsman->CurrentAction() == Input::Run; };
    return IsMatchWonByThisBall(runs(Striker()) && runs(NonStriker()) ? 1 : 0);
}

// The AI requests one run at once, and each further one when the batsmen have crossed.
void CBatsmenRunningModuleHandler::StartAIRunning() {
    if (S::ReplayMode) return;
    RegisterAIRunInput();
    Stop(m_RequestAIRuns);
    m_RequestAIRuns = Run(RequestFurtherAIRuns());
}
void CBatsmenRunningModuleHandler::RegisterAIRunInput() {
    DebugUtils::Log("Total Register AI Run");
    RegisterInput(Input::Run);
}
bool CBatsmenRunningModuleHandler::CanAITakeAnotherRun() const {
    const auto batsmen = BatsmanModuleHandler();
    return batsmen && batsmen->m_ProvisionalRuns < S::m_BattingAIRuns - 1;
}
Routine CBatsmenRunningModuleHandler::RequestFurtherAIRuns() {
    // `called`: the runs requested so far; `StartAIRunning` has requested the first. `m_ProvisionalRuns` leaves out the run under
    // way, so it cannot replace this count.
    for (int called = 1; called < S::m_BattingAIRuns && CanAITakeAnotherRun();) {
        co_await NextFrame();
        const auto striker = Striker(), nonStriker = NonStriker();
        if (!striker || !nonStriker) co_return;
        if (!IsCrossoverDone() || IsNextRunRequested()) continue;
        RegisterAIRunInput();
        ++called;
    }
}

void CBatsmenRunningModuleHandler::ResetTime() { m_CurrentTime = 0; }
void CBatsmenRunningModuleHandler::StartActionReplay() {
    OnBallResetDone();
    const auto hub = GameModuleHandler();
    const auto ball = hub && hub->m_matchdata ? hub->m_matchdata->GetLastBallData() : nullptr;
    m_ActionReplayInput = ball && ball->m_ListOfRunningAction ? *ball->m_ListOfRunningAction : std::vector<BatsmenInput>();
    m_ReplayRunningActions = Run(PerformRunningActions());
}
void CBatsmenRunningModuleHandler::StopActionReplay() { Stop(m_ReplayRunningActions); }
Routine CBatsmenRunningModuleHandler::PerformRunningActions() {
    while (!m_ActionReplayInput.empty()) {
        co_await Until([this] { return m_ActionReplayInput.empty() || m_CurrentTime > m_ActionReplayInput.front().time; });
        if (m_ActionReplayInput.empty()) co_return;
        const Input action = m_ActionReplayInput.front().action;
        m_ActionReplayInput.erase(m_ActionReplayInput.begin());
        RegisterInput(action);
    }
}
static bool IsRunningState(CBatsmanState_StateEvents does) {
    using enum CBatsmanState_StateEvents;
    return does == Run || does == CancelRun || does == ConsecutiveRun || does == CompleteRun || does == Dive;
}
// ends all running, because otherwise a batsman would begin the next ball with the old run
void CBatsmenRunningModuleHandler::OnBallResetDone() {
    m_CurrentTime = 0;
    S::m_bBatsmanRunningStarted = S::m_bBatsmanCrossOverDone = S::m_bCancelTheRunNow = S::IsBallFieldedAndThrown = false;
    S::IsRunout = false; // cleared, because a replay repeats the run-out from the beginning
    for (const auto& machine : {Ref<CBatsmanFSM>(CStrikerFSM::Instance), Ref<CBatsmanFSM>(CNonStrikerFSM::Instance)}) {
        const auto state = machine ? machine->GetCurrentState() : Ref<CBatsmanState>();
        const auto batsman = machine == CStrikerFSM::Instance ? Striker() : NonStriker();
        if (!batsman) continue;
        if (state && IsRunningState(state->m_stateEvent)) batsman->ChangeStateTo(CBatsmanState_StateEvents::None);
        batsman->ResetRunningThings();
    }
    Stop(m_ReplayRunningActions);
    Stop(m_RequestAIRuns);
}

void CBatsmenRunningModuleHandler::CheckForConsecutiveOrCompleteRun(bool isStriker) {
    if (IsFollowingMaster()) return;
    if (GameFSM()->IsMultiplayerOnlineGame())
        CRPCManager::Send("RPC_CheckForConsecutiveOrCompleteRun", RelayTarget::All, isStriker); // also runs on this device
    else
        RPC_CheckForConsecutiveOrCompleteRun(isStriker);
}
void CBatsmenRunningModuleHandler::AboutToConsecutiveRunOrComplete(bool isStriker) {
    if (IsFollowingMaster()) return;
    RPC_AboutToConsecutiveRunOrComplete(isStriker);
    CRPCManager::Send("RPC_AboutToConsecutiveRunOrComplete", RelayTarget::Others, isStriker);
}
void CBatsmenRunningModuleHandler::OnRunCompleteAnimComplete(bool isStriker) {
    if (IsFollowingMaster()) return;
    RPC_OnRunCompleteAnimComplete(isStriker);
    CRPCManager::Send("RPC_OnRunCompleteAnimComplete", RelayTarget::Others, isStriker);
}
void CBatsmenRunningModuleHandler::OnCancelAnimComplete(bool isStriker) {
    RPC_OnCancelAnimComplete(isStriker);
    if (!IsFollowingMaster()) CRPCManager::Send("RPC_OnCancelAnimComplete", RelayTarget::Others, isStriker);
}
void CBatsmenRunningModuleHandler::OnDiveAnimComplete(bool isStriker) {
    if (IsFollowingMaster()) return;
    RPC_OnDiveAnimComplete(isStriker);
    CRPCManager::Send("RPC_OnDiveAnimComplete", RelayTarget::Others, isStriker);
}

// Runs the states once more between two fixed steps, so that a bat that has just come over the line counts. Otherwise an event
// before the next step could undo the run.
void CBatsmenRunningModuleHandler::UpdateRunStatesNow() {
    for (const auto& machine : {Ref<CBatsmanFSM>(CStrikerFSM::Instance), Ref<CBatsmanFSM>(CNonStrikerFSM::Instance)})
        // two updates, because a batsman first gets near the crease and then completes the run
        for (int steps = 0; steps < 2; ++steps) {
            const auto state = machine ? machine->GetCurrentState() : Ref<CBatsmanState>();
            if (state && IsRunningState(state->m_stateEvent)) state->FixGameUpdate(0);
        }
}

void CBatsmenRunningModuleHandler::RPC_CheckForConsecutiveOrCompleteRun(bool isStriker) {
    if (const auto batsman = Batsman(isStriker)) batsman->CheckForConsecutiveOrCompleteRun();
}
void CBatsmenRunningModuleHandler::RPC_AboutToConsecutiveRunOrComplete(bool isStriker) {
    const auto batsman = Batsman(isStriker);
    if (!batsman) return;
    // A run that goes straight into another one is counted here, any other run in `RPC_OnRunCompleteAnimComplete`.
    if (!batsman->PendingInput().empty()) {
        ++batsman->m_BatsmanReachedCreaseCounter;
        CountRunIfBothAreInCrease();
    }
    batsman->AboutToConsecutiveRunOrComplete();
}
void CBatsmenRunningModuleHandler::RPC_OnRunCompleteAnimComplete(bool isStriker) {
    const auto batsman = Batsman(isStriker);
    if (!batsman) return;
    batsman->OnRunCompleteAnimComplete();
    CountRunIfBothAreInCrease();
}
void CBatsmenRunningModuleHandler::RPC_OnCancelAnimComplete(bool isStriker) {
    const auto batsman = Batsman(isStriker);
    // A batsman who turns back from the second run has still completed the first one, so that run must stay counted.
    if (batsman && AreOnSameRun()) batsman->OnCancelAnimComplete();
}
void CBatsmenRunningModuleHandler::RPC_OnDiveAnimComplete(bool isStriker) {
    const auto batsman = Batsman(isStriker);
    if (!batsman) return;
    batsman->OnDiveAnimComplete();
    CountRunIfBothAreInCrease();
}
void CBatsmenRunningModuleHandler::CountRunIfBothAreInCrease() {
    const auto striker = Striker(), nonStriker = NonStriker();
    // after a run-out this run does not count, even while the umpires are still deciding
    if (!striker || !nonStriker || S::IsRunout) return;
    if (striker->m_BatsmanReachedCreaseCounter < 1 || nonStriker->m_BatsmanReachedCreaseCounter < 1) return;
    const bool isRunning = striker->CurrentAction() == Input::Run || nonStriker->CurrentAction() == Input::Run;
    OnBatsmenReachedInsideTheCrease();
    if (const auto batsmen = BatsmanModuleHandler()) ++batsmen->m_ProvisionalRuns;
    // one batsman has already started the next run, so the flag that was just cleared is set again
    if (isRunning) S::m_bBatsmanRunningStarted = true;
    GameFSM()->CalculateRunScored();
}
void CBatsmenRunningModuleHandler::OnBatsmenReachedInsideTheCrease() {
    // not set to 0, because a fast batsman may already have completed the next run, too
    --Striker()->m_BatsmanReachedCreaseCounter;
    --NonStriker()->m_BatsmanReachedCreaseCounter;
    S::m_bBatsmanCrossOverDone = S::m_bBatsmanRunningStarted = S::m_bCancelTheRunNow = false;
    if (const auto page = RunningControlPage()) page->SetDiveButton(false);
}

bool CBatsmenRunningModuleHandler::IsBothBatsmenOutOfCrease() const {
    const auto isOut = [](const Ref<CBatsmanFSM>& machine) {
        const auto state = machine ? machine->GetCurrentState() : Ref<CBatsmanState>();
        return state && state->IsBatsmanOutOfCrease();
    };
    return isOut(CStrikerFSM::Instance) && isOut(CNonStrikerFSM::Instance);
}
bool CBatsmenRunningModuleHandler::IsCrossoverDone() const {
    const auto striker = Striker(), nonStriker = NonStriker();
    if (!striker || !nonStriker) return false;
    const float his = striker->FeetPosition().z, other = nonStriker->FeetPosition().z;
    return (striker->ERunningStatus == RunningForNonStrikerEnd && his <= other) ||
           (striker->ERunningStatus == RunningForStrikerEnd && his >= other);
}
void CBatsmenRunningModuleHandler::UpdateCrossing() {
    if (!S::IsRunout && Striker() && NonStriker()) S::m_bBatsmanCrossOverDone = HaveCrossed();
}
bool CBatsmenRunningModuleHandler::HaveCrossed() const {
    const bool haveChanged = Striker()->FeetPosition().z < NonStriker()->FeetPosition().z;
    return haveChanged != (BatsmanModuleHandler()->m_ProvisionalRuns % 2 != 0);
}
Ref<CBatsman> CBatsmenRunningModuleHandler::GetBatsmanRunningTowardsDangerEnd() const {
    using End = S::EFielderThrowAtEnd;
    const auto striker = Striker(), nonStriker = NonStriker();
    const bool isStrikerEnd = S::m_eThrowAt == End::StrikerEndDirectHit || S::m_eThrowAt == End::WicketkeeperInHand;
    if (striker && striker->ERunningStatus == RunningForStrikerEnd) return isStrikerEnd ? striker : nonStriker;
    if (nonStriker && nonStriker->ERunningStatus == RunningForStrikerEnd) return isStrikerEnd ? nonStriker : striker;
    return {};
}

void CBatsmenRunningModuleHandler::TakeRunUI() {
    const auto page = RunningControlPage();
    if (!page) return;
    page->SetRunButton(false);
    page->SetCancelButton(true);
}
void CBatsmenRunningModuleHandler::CancelRunUI() {
    const auto page = RunningControlPage();
    if (!page) return;
    page->SetCancelButton(false);
    page->SetRunButton((!S::IsBallFieldedAndThrown || IsBothBatsmenOutOfCrease()) && !IsWinningRunUnderWay());
}
void CBatsmenRunningModuleHandler::DiveUI() {
    if (const auto page = RunningControlPage()) page->SetDiveButton(false);
}
void CBatsmenRunningModuleHandler::UpdateRunningButtons() {
    const auto page = RunningControlPage();
    if (!page) return;
    const auto striker = Striker(), nonStriker = NonStriker();
    const auto either = [&](Input action) { return striker->CurrentAction() == action || nonStriker->CurrentAction() == action; };
    const auto both = [&](Input action) { return striker->CurrentAction() == action && nonStriker->CurrentAction() == action; };
    if (either(Input::Dive)) return page->DisableActionButtons();
    const bool areOut = IsBothBatsmenOutOfCrease(), isFielded = S::IsBallFieldedAndThrown;
    page->SetDiveButton(areOut && isFielded && (both(Input::Run) || both(Input::CancelRun)));
    if (areOut && IsCrossoverDone()) {
        IsNextRunRequested() ? TakeRunUI() : CancelRunUI();
        return;
    }
    page->SetRunButton(!either(Input::Run) && (areOut || !isFielded) && !IsWinningRunUnderWay());
    page->SetCancelButton(either(Input::Run) && areOut);
}

void CBatsmenRunningModuleHandler::ShowDebugTexts() const {
    const auto pages = VQ_UIManager::Instance();
    const auto panels = pages ? pages->GetPage<CDebugHUD>(VQ_UIPage_EUIPageId::DEBUG_PAGE) : Ref<CDebugHUD>();
    if (!panels || !panels->Object().IsActiveInScene()) return;
    panels->SetLeftSideLogMessage("");
    panels->SetRightSideLogMessage("");
    if (!S::m_canBatsmenRun) return;
    const auto describe = [&](const char* who, const CBatsman& batsman, const Ref<CBatsmanFSM>& machine) {
        const auto state = machine->GetCurrentState();
        return who + batsman.Object().Name + "\nRunningStatus: " + NameOf(batsman.ERunningStatus) +
               "\nFSM: " + (state ? NameOf(state->m_stateEvent) : "") + "\nInput: " + NameOf(batsman.CurrentAction()) +
               "\nAnim: " + batsman.GetAnimationClipName() + "\nPending: " + std::to_string(batsman.PendingInput().size()) +
               "\nOutsideCrease: " + (state && state->IsBatsmanOutOfCrease() ? "True" : "False") +
               "\nPr.Run: " + std::to_string(batsman.m_ProvisionalRuns) +
               "Total Runs: " + std::to_string(BatsmanModuleHandler()->m_ProvisionalRuns) +
               "Reach Counter: " + std::to_string(batsman.m_BatsmanReachedCreaseCounter);
    };
    const auto striker = Striker();
    panels->SetLeftSideLogMessage(describe("NS: ", *NonStriker(), CNonStrikerFSM::Instance));
    panels->SetRightSideLogMessage(describe("S: ", *striker, CStrikerFSM::Instance) +
                                   "Power: " + Describing::NumberToText(striker->m_Power.NormalizedPower));
}

DESCRIBE(CBatsmenRunningModuleHandler)
