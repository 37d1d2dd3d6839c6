#include "data/CGameSettings_CutScenes.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtility.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "officials/CUmpireFSM.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"

Ref<CUmpireFSM> CUmpireFSM::S_FSM;
std::map<CUmpireFSM::StateEvents, Ref<CUmpireState>> CUmpireFSM::m_DictUmpireStates;
std::vector<Ref<CUmpireState>> CUmpireFSM::m_lstUmpireStates;

Ref<CUmpireModuleHandler> CUmpireState::Umpires() {
    return CGameModuleHandler::Instance() ? CGameModuleHandler::Instance()->UmpireModuleHandler() : Ref<CUmpireModuleHandler>();
}
void CUmpireState::Play(CAnimationEnums::UmpireAnimation animation) {
    if (const auto module = Umpires()) module->PlayUmpireAnimation(animation, m_lstOfUmpire);
}

void CUmpireState::Awake() {
    Initialize();
    CUmpireFSM::AddState(this);
}
void CUmpireState::SetFSM(Ref<CUmpireFSM> a_fsm) {
    QB::CUtility::NullAssert(a_fsm, "Null FSM");
    m_fsm = a_fsm;
}
void CUmpireState::Init(CUmpireFSM& a_fsm) {
    SetFSM(&a_fsm);
    Init();
}
void CUmpireState::Init(CUmpireFSM& a_fsm, StateEvents a_event) {
    Init(a_fsm);
    a_fsm.AddTransition(this, a_event);
}
void CUmpireState::OnEnter() {
    CState::OnEnter();
    const auto module = Umpires();
    if (!module) return;
    m_lstOfUmpire = module->ListOfUmpire();
    CGameSettings::isUmpireInMotion = false;
    using enum CUmpireState_StateEvents;
    if (m_stateEvent == Alert || m_stateEvent == Idle || m_stateEvent == Move)
        module->ResetUmpirePosition();
    else if (m_stateEvent != CutScene) { // a signal has the picture to itself
        module->SetUmpireToCutSceneCamera();
        CGameSettings::isUmpireInMotion = true;
        if (VQ_UIManager::Instance()) VQ_UIManager::Instance()->HideAllpages();
    }
}
void CUmpireState::OnExit() {
    CState::OnExit();
    if (CGameFSM::S_FSM) CGameFSM::S_FSM->RemoveSkipPage();
}
void CUmpireState::TransitionTo(StateEvents a_stateEvent) {
    QB::CUtility::NullAssert(m_fsm, "null base fsm");
    m_fsm->TransitionTo(a_stateEvent);
}
Ref<CUmpireState> CUmpireState::RevertBackToParent() {
    QB::CUtility::NullAssert(m_parentState, "null parent to revert for state: " + Object().Name);
    TransitionTo(m_parentState->m_stateEvent);
    return m_parentState;
}

void CUmpireFSM::AddState(Ref<CUmpireState> a_state) {
    std::erase_if(m_lstUmpireStates, [](const auto& state) { return !state; });
    if (a_state) m_lstUmpireStates.push_back(a_state);
}
void CUmpireFSM::Init() {
    m_currentState = m_previousState = {};
    m_DictUmpireStates.clear();
    SetupStates();
}
void CUmpireFSM::SetupStates() {
    for (const auto& state : std::vector(m_lstUmpireStates))
        if (state) state->Init(*this, state->m_stateEvent);
}
void CUmpireFSM::AddTransition(Ref<CUmpireState> a_state, StateEvents a_stateEvent) {
    QB::CUtility::NullAssert(a_state, "Provided state for adding transition is null for FSM: '" + Object().Name + "'");
    a_state->m_stateEvent = a_stateEvent;
    QB::CUtility::Assert(m_DictUmpireStates.emplace(a_stateEvent, a_state).second,
                         "Two states under the id '" + NameOf(a_stateEvent) + "' in FSM: '" + Object().Name + "'");
}
void CUmpireFSM::TransitionTo(StateEvents a_stateEvent) {
    const auto state = GetStateByTransitionEvent(a_stateEvent);
    QB::CUtility::NullAssert(state, "No such state found: '" + NameOf(a_stateEvent) + "' in FSM: '" + Object().Name + "'");
    TransitionTo(state);
}
void CUmpireFSM::TransitionTo(Ref<CUmpireState> a_state) {
    QB::CUtility::NullAssert(a_state, "Nul state provided to fsm: " + Object().Name);
    if (a_state == m_currentState) return;
    m_previousState = m_currentState;
    if (m_currentState) m_currentState->OnExit();
    m_currentState = a_state;
    a_state->OnEnter();
}
void CUmpireFSM::ChangeStateTo(StateEvents a_event, Ref<SceneObject> a_parent) {
    m_ParentTransform = a_parent;
    TransitionTo(a_event);
}
void CUmpireFSM::GameUpdate(float a_fDeltaTime) {
    CFSM::GameUpdate(a_fDeltaTime);
    if (m_currentState) m_currentState->GameUpdate(a_fDeltaTime);
}
void CUmpireFSM::LateGameUpdate(float a_fDeltaTime) {
    CFSM::LateGameUpdate(a_fDeltaTime);
    if (m_currentState) m_currentState->LateGameUpdate(a_fDeltaTime);
}
void CUmpireFSM::FixGameUpdate(float a_fDeltaTime) {
    CFSM::FixGameUpdate(a_fDeltaTime);
    if (m_currentState) m_currentState->FixGameUpdate(a_fDeltaTime);
}
DESCRIBE(CUmpireFSM)
