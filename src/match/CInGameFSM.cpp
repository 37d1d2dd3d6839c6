#include "match/CInGameFSM.h"
#include "foundation/CStateMachine.h"
#include "match/CInGameStateEnums.h"

template class CStateMachine<CInGameState>;

std::vector<Ref<CInGameState>> CInGameFSM::m_lstGameStates;
Ref<CInGameFSM> CInGameFSM::s_InGameFSM;

void CInGameState::Awake() {
    Initialize();
    CInGameFSM::AddState(this);
}
void CInGameFSM::AddTransition(Ref<CInGameState> a_state, StateEvents a_event) {
    if (!m_dicOfStates.contains(a_event)) CStateMachine::AddTransition(a_state, a_event);
}
void CInGameFSM::TransitionTo(Ref<CInGameState> a_state) {
    const bool isBetweenBalls = a_state && a_state->m_stateEvent == StateEvents::BeforeResetForNextBall;
    if (!isBetweenBalls || !IsInState(a_state->m_stateEvent)) CMatchStateMachine::TransitionTo(a_state);
}
void CIdleState::Initialize() { m_stateEvent = StateEvents::Idle; }
void CNoneState::Initialize() { m_stateEvent = StateEvents::None; }

DESCRIBE(CInGameFSM)
DESCRIBE(CIdleState)
DESCRIBE(CNoneState)
