/*
 * Keeps the assist states in a static list and runs one of them at a time, chosen by an event. A
 * state's `Awake` puts it in the list, and the machine's `Init` turns the list into the map from
 * events to states, so states should awake before it. A transition looks up the event, leaves the
 * old state and enters the new one, which then receives the three kinds of update.
 */
#include "modes/CGameAssistFSM.h"
#include "foundation/CUtility.h"
#include "foundation/DebugUtils.h"
#include "modes/CGameAssistModuleHandler.h"
#include "platform/core/Describe.h"

Ref<CGameAssistFSM> CGameAssistFSM::S_FSM;
std::vector<Ref<CGameAssistState>> CGameAssistFSM::m_listOfGameAssistStates;
std::map<CGameAssistFSM::StateEvents, Ref<CGameAssistState>> CGameAssistFSM::m_DictionaryOfGameAssistStates;

void CGameAssistState::Awake() {
    Initialize();
    CGameAssistFSM::AddState(this);
}
void CGameAssistState::Init(CGameAssistFSM& a_fsm) {
    m_fsm = &a_fsm;
    // `m_fsm` is set first, so code that runs in here can already reach the state machine.
    Init();
}
void CGameAssistState::Init(CGameAssistFSM& a_fsm, StateEvents a_event) {
    Init(a_fsm);
    a_fsm.AddTransition(this, a_event);
}
void CGameAssistState::TransitionTo(StateEvents a_event) {
    QB::CUtility::NullAssert(m_fsm, "null base fsm");
    m_fsm->TransitionTo(a_event);
}
float CGameAssistState::GetMaxOrMinTimeScaleForAssist(bool returnMax, bool returnMin) const {
    // Only (false, true) gives the minimum. The other three combinations give the maximum: with
    // the default values, (false, true) returns 0 and (true, true) returns 1.
    return !returnMax && returnMin ? m_battingAssistMinAllowedTimeScale : m_battingAssistMaxAllowedTimeScale;
}

void CGameAssistFSM::AddState(Ref<CGameAssistState> a_state) {
    // The list is static and can outlive the states in it, so empty references are dropped before
    // it grows.
    std::erase_if(m_listOfGameAssistStates, [](const auto& state) { return !state; });
    if (a_state) m_listOfGameAssistStates.push_back(a_state);
}
void CGameAssistFSM::Init() {
    CFSM::Init();
    // The old state is forgotten without `OnExit`, and no new one is entered: there is no current
    // state until the first transition.
    m_currentState = m_previousState = {};
    // Without this, a second `Init` would find every event taken and fail the assertion in
    // `AddTransition`.
    m_DictionaryOfGameAssistStates.clear();
    // Loops over a copy, because an `AddState` during initialisation would invalidate iterators of
    // the list itself.
    for (const auto& state : std::vector(m_listOfGameAssistStates))
        if (state) InitialiseState(state, state->m_stateEvent);
}
void CGameAssistFSM::AddTransition(Ref<CGameAssistState> a_state, StateEvents a_event) {
    QB::CUtility::NullAssert(a_state, "Provided state for adding transition is null for FSM: '" + Object().Name + "'");
    a_state->m_stateEvent = a_event;
    // `emplace` keeps the first state of an event and refuses a second. States that leave their
    // event at the default would collide here under AssistNone.
    QB::CUtility::Assert(m_DictionaryOfGameAssistStates.emplace(a_event, a_state).second,
                         "Two states under the id '" + NameOf(a_event) + "' in FSM: '" + Object().Name + "'");
}
void CGameAssistFSM::TransitionTo(Ref<CGameAssistState> a_state) {
    QB::CUtility::NullAssert(a_state, "Nul state provided to fsm: " + Object().Name);
    // Returns before `OnExit` and `OnEnter`, so a repeated request does not restart the state.
    if (a_state == m_currentState) return DebugUtils::Log("CGameAssistFSM :: **** TransitionTo() both states are same.");
    m_previousState = m_currentState;
    if (m_currentState) m_currentState->OnExit();
    m_currentState = a_state;
    // `OnEnter` comes last, when both state fields are up to date, so a state may move on to
    // another one from there.
    a_state->OnEnter();
}
void CGameAssistFSM::TransitionTo(StateEvents a_event) {
    const auto state = GetStateByTransitionEvent(a_event);
    QB::CUtility::NullAssert(state, "No such state found: '" + NameOf(a_event) + "' in FSM: '" + Object().Name + "'");
    TransitionTo(state);
}
void CGameAssistFSM::GameUpdate(float a_fDeltaTime) {
    CFSM::GameUpdate(a_fDeltaTime);
    if (m_currentState) m_currentState->GameUpdate(a_fDeltaTime);
}
void CGameAssistFSM::LateGameUpdate(float a_fDeltaTime) {
    CFSM::LateGameUpdate(a_fDeltaTime);
    if (m_currentState) m_currentState->LateGameUpdate(a_fDeltaTime);
}
void CGameAssistFSM::FixGameUpdate(float a_fDeltaTime) {
    CFSM::FixGameUpdate(a_fDeltaTime);
    if (m_currentState) m_currentState->FixGameUpdate(a_fDeltaTime);
}

DESCRIBE_ENUM(CGameAssistState_StateEvents, AssistNone, AssistBowlerRunUpState, AssistBattingTimingState, AssistShotHitState,
              AssistShotMissState, AssistShotNotAttemptedState, AssistReminderState, AssistIntroDisplayState)
DESCRIBE(CGameAssistState, m_battingAssistMaxAllowedTimeScale, m_battingAssistMinAllowedTimeScale)
DESCRIBE(CGameAssistFSM)
