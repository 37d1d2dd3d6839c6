#include "bowling/CStumpsFSM.h"
#include "foundation/CUtility.h"
#include "platform/core/Describe.h"

Ref<CStumpsStrikerFSM> CStumpsStrikerFSM::s_StumpsFSM;
Ref<CStumpsNonStrikerFSM> CStumpsNonStrikerFSM::s_StumpsFSM;

void CStumpsState::SetFSM(Ref<CStumpsFSM> a_fsm) {
    QB::CUtility::NullAssert(a_fsm, "Null FSM");
    m_fsm = a_fsm;
}
void CStumpsState::Init(CStumpsFSM& a_fsm) {
    SetFSM(&a_fsm);
    Init();
}
void CStumpsState::Init(CStumpsFSM& a_fsm, StateEvents a_event) {
    Init(a_fsm);
    a_fsm.AddTransition(this, a_event);
}
void CStumpsState::TransitionTo(StateEvents a_event) {
    QB::CUtility::NullAssert(m_fsm, "null base fsm");
    m_fsm->TransitionTo(a_event);
}
Ref<CStumpsState> CStumpsState::RevertBackToParent() {
    QB::CUtility::NullAssert(m_parentState, "null parent to revert for state: " + Object().Name);
    TransitionTo(m_parentState->m_stateEvent);
    return m_parentState;
}

void CStumpsFSM::Init() {
    CFSM::Init();
    m_currentStumpsState = {};
    m_DictGameStates.clear();
    for (const auto& state : m_lstGameStates)
        if (state) state->Init(*this, state->m_stateEvent);
}
void CStumpsFSM::AddTransition(Ref<CStumpsState> a_state, StateEvents a_event) {
    QB::CUtility::NullAssert(a_state, "Provided state for adding transition is null for FSM: '" + Object().Name + "'");
    a_state->m_stateEvent = a_event;
    QB::CUtility::Assert(m_DictGameStates.emplace(a_event, a_state).second,
                         "Two states under the id '" + NameOf(a_event) + "' in FSM: '" + Object().Name + "'");
}
void CStumpsFSM::TransitionTo(StateEvents a_event) {
    const auto state = GetStateByTransitionEvent(a_event);
    QB::CUtility::NullAssert(state, "No such state found: '" + NameOf(a_event) + "' in FSM: '" + Object().Name + "'");
    TransitionTo(state);
}
void CStumpsFSM::TransitionTo(Ref<CStumpsState> a_state) {
    QB::CUtility::NullAssert(a_state, "Nul state provided to fsm: " + Object().Name);
    if (m_currentStumpsState) m_currentStumpsState->OnExit();
    m_currentStumpsState = a_state;
    a_state->OnEnter();
}
void CStumpsFSM::GameUpdate(float a_fDeltaTime) {
    if (m_currentStumpsState) m_currentStumpsState->GameUpdate(a_fDeltaTime);
}
void CStumpsFSM::LateGameUpdate(float a_fDeltaTime) {
    if (m_currentStumpsState) m_currentStumpsState->LateGameUpdate(a_fDeltaTime);
}

DESCRIBE(CStumpsStrikerFSM)
DESCRIBE(CStumpsNonStrikerFSM)
