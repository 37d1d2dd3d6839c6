#include "bowling/CBallFSM.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "foundation/CUtility.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"

std::map<CBallFSM::StateEvents, Ref<CBallState>> CBallFSM::m_DictBallStates;
std::vector<Ref<CBallState>> CBallFSM::m_lstBallStates;
Ref<CBallFSM> CBallFSM::S_FSM;

Ref<CBallModuleHandler> CBallState::Balls() {
    return CGameModuleHandler::Instance() ? CGameModuleHandler::Instance()->BallModuleHandler() : Ref<CBallModuleHandler>();
}
Ref<CBall> CBallState::GetBall() const {
    const auto module = Balls();
    return module ? module->Ball() : Ref<CBall>();
}
void CBallState::Awake() {
    Initialize();
    CBallFSM::AddState(this);
}
void CBallState::OnEnter() {
    CState::OnEnter();
    OnStateEnter(m_stateEvent);
}
void CBallState::SetFSM(Ref<CBallFSM> a_fsm) {
    QB::CUtility::NullAssert(a_fsm, "Null FSM");
    m_fsm = a_fsm;
}
void CBallState::Init(CBallFSM& a_fsm) {
    SetFSM(&a_fsm);
    Init();
}
void CBallState::Init(CBallFSM& a_fsm, StateEvents a_event) {
    Init(a_fsm);
    a_fsm.AddTransition(this, a_event);
}
void CBallState::TransitionTo(StateEvents a_event) {
    QB::CUtility::NullAssert(m_fsm, "null base fsm");
    m_fsm->TransitionTo(a_event);
}
Ref<CBallState> CBallState::RevertBackToParent() {
    QB::CUtility::NullAssert(m_parentState, "null parent to revert for state: " + Object().Name);
    TransitionTo(m_parentState->m_stateEvent);
    return m_parentState;
}

void CBallFSM::AddState(Ref<CBallState> a_state) {
    std::erase_if(m_lstBallStates, [](const auto& state) { return !state; });
    if (a_state) m_lstBallStates.push_back(a_state);
}
void CBallFSM::Init() {
    CFSM::Init();
    m_currentState = m_previousState = {};
    m_DictBallStates.clear();
    SetupStates();
}
void CBallFSM::SetupStates() {
    for (const auto& state : std::vector(m_lstBallStates))
        if (state) state->Init(*this, state->m_stateEvent);
}
void CBallFSM::AddTransition(Ref<CBallState> a_state, StateEvents a_event) {
    QB::CUtility::NullAssert(a_state, "Provided state for adding transition is null for FSM: '" + Object().Name + "'");
    a_state->m_stateEvent = a_event;
    QB::CUtility::Assert(m_DictBallStates.emplace(a_event, a_state).second,
                         "Two states under the id '" + NameOf(a_event) + "' in FSM: '" + Object().Name + "'");
}
void CBallFSM::TransitionTo(StateEvents a_event) {
    const auto state = GetStateByTransitionEvent(a_event);
    QB::CUtility::NullAssert(state, "No such state found: '" + NameOf(a_event) + "' in FSM: '" + Object().Name + "'");
    TransitionTo(state);
}
void CBallFSM::TransitionTo(Ref<CBallState> a_state) {
    QB::CUtility::NullAssert(a_state, "Nul state provided to fsm: " + Object().Name);
    if (a_state == m_currentState) {
        DebugUtils::Log("The ball is in " + NameOf(a_state->m_stateEvent) + " already");
        return;
    }
    if (const auto left = m_currentState) {
        m_previousState = left;
        left->OnExit();
    }
    m_currentState = a_state;
    a_state->OnEnter();
}
void CBallFSM::ChangeStateTo(StateEvents a_event, Ref<SceneObject> a_parent) {
    m_ParentTransform = a_parent;
    TransitionTo(a_event);
}
void CBallFSM::GameUpdate(float a_fDeltaTime) {
    CFSM::GameUpdate(a_fDeltaTime);
    if (m_currentState) m_currentState->GameUpdate(a_fDeltaTime);
}
void CBallFSM::LateGameUpdate(float a_fDeltaTime) {
    CFSM::LateGameUpdate(a_fDeltaTime);
    if (m_currentState) m_currentState->LateGameUpdate(a_fDeltaTime);
}
void CBallFSM::FixGameUpdate(float a_fDeltaTime) {
    CFSM::FixGameUpdate(a_fDeltaTime);
    if (m_currentState) m_currentState->FixGameUpdate(a_fDeltaTime);
}
void CBallFSM::TriggerEnter(Collider& other) {
    if (m_currentState) m_currentState->TriggerEnter(other);
}
void CBallFSM::TriggerExit(Collider& other) {
    if (m_currentState) m_currentState->TriggerExit(other);
}

DESCRIBE(CBallFSM)
