// Running actions of one batsman. They are carried out in order; a run that is requested during another one waits until that is
// complete.
#include "batting/CBatsman.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "data/CGameSettings_Running.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"

using Events = CBatsmanState_StateEvents;
using Input = BatsmenInputEnum;

bool CBatsman::HasPendingRun() const { return !m_PendingInput.empty() && m_PendingInput.back().action == Input::Run; }
void CBatsman::ChangeStateTo(Events a_event) {
    const auto hub = GameModuleHandler();
    m_bIsStriker ? hub->StrikerChangeStateTo(a_event) : hub->NonStrikerChangeStateTo(a_event);
}

void CBatsman::RegisterRunAction(const BatsmenInput& input) {
    if (m_CurrentAction != Input::Run)
        m_InputQueue.push_back(input);
    else if (HasPendingRun())
        DebugUtils::Log("(RM) pending input is there already!");
    else
        m_PendingInput.push_back(input);
}
void CBatsman::RegisterCancelAction(const BatsmenInput& input) {
    if (HasPendingRun())
        m_PendingInput.pop_back();
    else
        m_InputQueue.push_back(input);
}
void CBatsman::RegisterDiveAction(const BatsmenInput& input) {
    if (HasPendingRun()) m_PendingInput.pop_back();
    m_InputQueue.push_back(input);
}
void CBatsman::ProcessInput() {
    if (m_InputQueue.empty()) return;
    const BatsmenInput input = m_InputQueue.front();
    m_InputQueue.erase(m_InputQueue.begin());
    if (input.action == Input::Dive) Dive();
    if (input.action == Input::CancelRun) CancelRun();
    if (input.action == Input::Run) TakeRun();
    m_CurrentAction = input.action;
}

void CBatsman::TakeRun() {
    CGameSettings::m_bBatsmanRunningStarted = true;
    CGameSettings::m_bCancelTheRunNow = false;
    ChangeStateTo(Events::Run);
}
void CBatsman::CancelRun() {
    CGameSettings::m_bCancelTheRunNow = true;
    ChangeStateTo(Events::CancelRun);
}
void CBatsman::TurnBack() {
    m_CurrentAction = Input::CancelRun;
    ChangeStateTo(Events::CancelRun);
}
// Only the batsman who runs to the danger end dives, whichever batsman received the action.
void CBatsman::Dive() {
    const auto running = GameModuleHandler()->BatsmenRunningModuleHandler();
    if (const auto endangered = running ? running->GetBatsmanRunningTowardsDangerEnd() : Ref<CBatsman>())
        endangered->ChangeStateTo(Events::Dive);
    else
        DebugUtils::Log("INFO: No Batsmen Found to Dive!");
}

void CBatsman::StartPendingRun() {
    m_PendingInput.pop_back();
    m_CurrentAction = Input::Run;
    TakeRun();
}
void CBatsman::OnRunCompleteAnimComplete() {
    m_CurrentAction = Input::None;
    ++m_BatsmanReachedCreaseCounter;
    ++m_ProvisionalRuns;
    if (m_PendingInput.empty())
        GetRandomBatsmanIdleAnimation();
    else
        StartPendingRun();
}
void CBatsman::AboutToConsecutiveRunOrComplete() {
    if (m_PendingInput.empty()) {
        // the current run is completed first; another one can only be requested after that
        ChangeStateTo(Events::CompleteRun);
    } else {
        ++m_ProvisionalRuns;
        StartPendingRun();
    }
}
void CBatsman::CheckForConsecutiveOrCompleteRun() {
    ChangeStateTo(m_PendingInput.empty() ? Events::CompleteRun : Events::ConsecutiveRun);
}
void CBatsman::OnCancelAnimComplete() { m_BatsmanReachedCreaseCounter = 0; }
void CBatsman::OnDiveAnimComplete() { ++m_BatsmanReachedCreaseCounter; }
void CBatsman::ResetRunningThings() {
    m_CurrentAction = Input::None;
    m_PendingInput.clear();
    m_InputQueue.clear();
    m_BatsmanReachedCreaseCounter = m_ProvisionalRuns = 0;
}
