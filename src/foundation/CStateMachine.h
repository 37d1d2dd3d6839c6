// Implementation of the template `CStateMachine`. Only the source files of state machines include it.
#pragma once
#include "foundation/CFSM.h"
#include "foundation/CUtility.h"
#include "foundation/TypeText.h"
#include "platform/core/Describe.h"

template <class TState> void CStateMachine<TState>::BindStates(const std::vector<Ref<TState>>& a_states) {
    // The old states are dropped without `OnExit`, and no state is current until the next
    // `TransitionTo`.
    m_currentState = m_previousState = {};
    m_dicOfStates.clear();
    for (const auto& state : a_states)
        if (state) {
            // Comes first because `Init` may set the `m_stateEvent` under which the state is then
            // registered.
            state->Init();
            AddTransition(state, state->m_stateEvent);
        }
}

template <class TState> void CStateMachine<TState>::AddTransition(Ref<TState> a_state, StateEvents a_event) {
    QB::CUtility::NullAssert(a_state, "Provided state for adding transition is null for FSM: '" + Object().Name + "'");
    a_state->m_stateEvent = a_event;
    // `emplace` does not replace an entry, so with a duplicate id the first state stays registered
    // and the assertion fails.
    QB::CUtility::Assert(m_dicOfStates.emplace(a_event, a_state).second,
                         "Two states under the id '" + NameOf(a_event) + "' in FSM: '" + Object().Name + "'");
}

// Returns null for an unknown id, whereas `TransitionTo` asserts that the id exists.
template <class TState> Ref<TState> CStateMachine<TState>::GetState(StateEvents a_event) const {
    const auto found = m_dicOfStates.find(a_event);
    return found == m_dicOfStates.end() ? Ref<TState>() : found->second;
}

template <class TState> void CStateMachine<TState>::TransitionTo(Ref<TState> a_state) {
    QB::CUtility::NullAssert(a_state, "Nul state provided to fsm: " + Object().Name);
    // During `OnExit` the old state is still the current one; during `OnEnter` the new one already
    // is. The first transition has nothing to leave and keeps `m_previousState` unchanged.
    if (const auto left = m_currentState) {
        m_previousState = left;
        left->OnExit();
    }
    m_currentState = a_state;
    a_state->OnEnter();
}

template <class TState> void CStateMachine<TState>::TransitionTo(StateEvents a_event) {
    const auto found = m_dicOfStates.find(a_event);
    QB::CUtility::Assert(found != m_dicOfStates.end(),
                         "No such state found: '" + NameOf(a_event) + "' in FSM: '" + NameAndTypeOf(*this) + "'");
    // Calls the virtual overload, so a derived machine's rule for re-entering the current state
    // applies to ids, too.
    TransitionTo(found->second);
}

template <class TState> void CStateMachine<TState>::GameUpdate(float a_fDeltaTime) {
    if (m_currentState) m_currentState->GameUpdate(a_fDeltaTime);
}
template <class TState> void CStateMachine<TState>::LateGameUpdate(float a_fDeltaTime) {
    if (m_currentState) m_currentState->LateGameUpdate(a_fDeltaTime);
}
template <class TState> void CStateMachine<TState>::FixGameUpdate(float a_fDeltaTime) {
    if (m_currentState) m_currentState->FixGameUpdate(a_fDeltaTime);
}
