#include "flow/CGameState.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CUtility.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

void CGameState::Awake() {
    Initialize();
    CGameFSM::AddState(this);
}
void CGameState::OnEnter() {
    DebugUtils::Log("State OnEnter : " + NameOf(m_stateEvent) + " For FSM : " + (m_fsm ? m_fsm->Object().Name : ""));
}
void CGameState::SetFSM(Ref<CGameFSM> a_fsm) {
    QB::CUtility::NullAssert(a_fsm, "Null FSM");
    m_fsm = a_fsm;
}
void CGameState::Init(CGameFSM& a_fsm) {
    SetFSM(&a_fsm);
    Init();
}
void CGameState::Init(CGameFSM& a_fsm, StateEvents a_event) {
    Init(a_fsm);
    a_fsm.AddTransition(this, a_event);
}
void CGameState::TransitionTo(StateEvents a_event, bool a_useLoading) { m_fsm->TransitionTo(a_event, a_useLoading); }
Ref<CGameState> CGameState::RevertBackToParent() {
    QB::CUtility::NullAssert(m_parentState, "null parent to revert for state: " + Object().Name);
    m_fsm->TransitionTo(m_parentState->m_stateEvent, false);
    return m_parentState;
}
void CGameState::ProceedToNextScreen() { DebugUtils::Log("Proceed to next :" + NameOf(m_stateEvent)); }
void CGameState::ShephertzDataCallBackRecived() { DebugUtils::Log("ShephertzCallBackRecived for data Callback"); }
void CNoneGameState::Initialize() { m_stateEvent = StateEvents::NONE_STATE; }

DESCRIBE(CNoneGameState)
