#include "bowling/CBowlingFSM.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "foundation/CUtility.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"

Ref<CBowlingFSM> CBowlingFSM::s_BowlerFSM;

Ref<CBowlingModuleHandler> CBowlingState::Module() { return CGameModuleHandler::Instance()->BowlingModuleHandler(); }
Ref<CBowler> CBowlingState::Bowler() { return Module()->Bowler(); }
void CBowlingState::Start() {
    Initialize();
    if (const auto machine = CBowlingFSM::Instance())
        machine->AddState(this);
    else
        DebugUtils::Log("CBowlerFSM.Instance is NULL");
}
void CBowlingState::SetFSM(Ref<CBowlingFSM> a_fsm) {
    QB::CUtility::NullAssert(a_fsm, "Null FSM");
    m_fsm = a_fsm;
}
void CBowlingState::Init(CBowlingFSM& a_fsm) {
    SetFSM(&a_fsm);
    Init();
}
void CBowlingState::Init(CBowlingFSM& a_fsm, StateEvents a_event) {
    Init(a_fsm);
    a_fsm.AddTransition(this, a_event);
}

void CBowlingFSM::Init() {
    CFSM::Init();
    m_currentState = {};
    m_DictBowlerStates.clear();
    SetupStates();
}
void CBowlingFSM::SetupStates() {
    for (const auto& state : m_listOfBowlerStates)
        if (state) state->Init(*this, state->m_stateEvent);
}
void CBowlingFSM::AddTransition(Ref<CBowlingState> a_state, StateEvents a_event) {
    QB::CUtility::NullAssert(a_state, "Provided state for adding transition is null for FSM: '" + Object().Name + "'");
    a_state->m_stateEvent = a_event;
    QB::CUtility::Assert(m_DictBowlerStates.emplace(a_event, a_state).second,
                         "Two states under the id '" + NameOf(a_event) + "' in FSM: '" + Object().Name + "'");
}
void CBowlingFSM::TransitionTo(StateEvents a_event) {
    const auto found = m_DictBowlerStates.find(a_event);
    if (found == m_DictBowlerStates.end())
        DebugUtils::Error("No such state found: '" + NameOf(a_event) + "' in FSM: '" + Object().Name + "'");
    else
        TransitionTo(found->second);
}
void CBowlingFSM::TransitionTo(Ref<CBowlingState> a_state) {
    QB::CUtility::NullAssert(a_state, "Nul state provided to fsm: " + Object().Name);
    if (m_currentState) m_currentState->OnExit();
    m_currentState = a_state;
    a_state->OnEnter();
}
void CBowlingFSM::GameUpdate(float a_fDeltaTime) {
    CFSM::GameUpdate(a_fDeltaTime);
    if (m_currentState) m_currentState->GameUpdate(a_fDeltaTime);
}
void CBowlingFSM::LateGameUpdate(float a_fDeltaTime) {
    CFSM::LateGameUpdate(a_fDeltaTime);
    if (m_currentState) m_currentState->LateGameUpdate(a_fDeltaTime);
}
void CBowlingFSM::FixGameUpdate(float a_fDeltaTime) {
    CFSM::FixGameUpdate(a_fDeltaTime);
    if (m_currentState) m_currentState->FixGameUpdate(a_fDeltaTime);
}

DESCRIBE(CBowlingFSM)
