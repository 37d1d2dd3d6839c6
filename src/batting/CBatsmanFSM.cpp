#include "batting/CBatsmanFSM.h"

#include "foundation/CStateMachine.h"

template class CStateMachine<CBatsmanState>;

void CBatsmanState::SetFSM(Ref<CBatsmanFSM> a_fsm) {
    QB::CUtility::NullAssert(a_fsm, "Null FSM");
    m_BatsmanFSM = a_fsm;
}
void CBatsmanState::Init(CBatsmanFSM& a_fsm) {
    SetFSM(&a_fsm);
    Init();
}
void CBatsmanState::Init(CBatsmanFSM& a_fsm, StateEvents a_event) {
    Init(a_fsm);
    a_fsm.AddTransition(this, a_event);
}
void CBatsmanState::TransitionTo(StateEvents a_event) {
    QB::CUtility::NullAssert(m_BatsmanFSM, "null base fsm");
    m_BatsmanFSM->TransitionTo(a_event);
}
Ref<CBatsmanState> CBatsmanState::RevertBackToParent() {
    QB::CUtility::NullAssert(m_parentState, "null parent to revert for state: " + Object().Name);
    TransitionTo(m_parentState->m_stateEvent);
    return m_parentState;
}

void CBatsmanFSM::Init() {
    CStateMachine::Init();
    m_currentState = m_previousState = {};
    m_dicOfStates.clear();
    m_IsInitialised = true;
    SetupStates();
}
void CBatsmanFSM::SetupStates() {
    for (const auto& state : std::vector(m_lstBatsmanStates))
        if (state) state->Init(*this, state->m_stateEvent);
}
void CBatsmanFSM::AddState(Ref<CBatsmanState> a_state) {
    std::erase_if(m_lstBatsmanStates, [](const auto& state) { return !state; });
    if (a_state) m_lstBatsmanStates.push_back(a_state);
}
void CBatsmanFSM::TransitionTo(StateEvents a_event) {
    if (m_IsInitialised) CStateMachine::TransitionTo(a_event);
}
