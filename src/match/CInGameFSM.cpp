#include "match/CInGameFSM.h"
#include "foundation/CUtility.h"
#include "foundation/DebugUtils.h"
#include "foundation/TypeText.h"
#include "platform/core/Describe.h"

std::map<CInGameFSM::StateEvents, Ref<CInGameState>> CInGameFSM::m_DictGameStates;
std::vector<Ref<CInGameState>> CInGameFSM::m_lstGameStates;
Ref<CInGameFSM> CInGameFSM::s_InGameFSM;

void CInGameState::Awake() {
    Initialize();
    CInGameFSM::AddState(this);
}
void CInGameState::SetFSM(Ref<CInGameFSM> a_fsm) {
    QB::CUtility::NullAssert(a_fsm, "Null FSM");
    m_fsm = a_fsm;
}
void CInGameState::Init(CInGameFSM& a_fsm) {
    SetFSM(&a_fsm);
    Init();
}
void CInGameState::Init(CInGameFSM& a_fsm, StateEvents a_event) {
    Init(a_fsm);
    a_fsm.AddTransition(this, a_event);
}
void CInGameState::TransitionTo(StateEvents a_event) { m_fsm->TransitionTo(a_event); }
Ref<CInGameState> CInGameState::RevertBackToParent() {
    QB::CUtility::NullAssert(m_parentState, "null parent to revert for state: " + Object().Name);
    m_fsm->TransitionTo(m_parentState->m_stateEvent);
    return m_parentState;
}

void CInGameFSM::AddState(Ref<CInGameState> a_state) {
    std::erase_if(m_lstGameStates, [](const auto& state) { return !state; });
    if (a_state) m_lstGameStates.push_back(a_state);
}
void CInGameFSM::AddTransition(Ref<CInGameState> a_state, StateEvents a_event) {
    if (m_DictGameStates.contains(a_event)) return;
    QB::CUtility::NullAssert(a_state, "Provided state for adding transition is null for FSM: '" + Object().Name + "'");
    a_state->m_stateEvent = a_event;
    m_DictGameStates.emplace(a_event, a_state);
}
void CInGameFSM::Init() {
    DebugUtils::Log("InGameFSM Base Inited");
    m_currentInGameState = {};
    m_DictGameStates.clear();
    for (const auto& state : std::vector(m_lstGameStates))
        if (state) state->Init(*this, state->m_stateEvent);
}
void CInGameFSM::GameUpdate(float a_fDeltaTime) {
    if (m_currentInGameState) m_currentInGameState->GameUpdate(a_fDeltaTime);
}
void CInGameFSM::LateGameUpdate(float a_fDeltaTime) {
    if (m_currentInGameState) m_currentInGameState->LateGameUpdate(a_fDeltaTime);
}
void CInGameFSM::TransitionTo(Ref<CInGameState> a_state) {
    QB::CUtility::NullAssert(a_state, "Nul state provided to fsm: " + Object().Name);
    if (const auto left = m_currentInGameState) {
        if (left->m_stateEvent == StateEvents::BeforeResetForNextBall && a_state->m_stateEvent == left->m_stateEvent) return;
        m_previousInGameState = left;
        left->OnExit();
    }
    m_currentInGameState = a_state;
    a_state->OnEnter();
}
void CInGameFSM::TransitionTo(StateEvents a_event) {
    const auto found = m_DictGameStates.find(a_event);
    QB::CUtility::Assert(found != m_DictGameStates.end(),
                         "No such state found: '" + NameOf(a_event) + "' in FSM: '" + TextOf(*this) + "'");
    TransitionTo(found->second);
}

DESCRIBE(CInGameFSM)
DESCRIBE(CIdleState)
DESCRIBE(CNoneState)
