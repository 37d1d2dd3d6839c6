// The base of all state machines in a match, such as those of the ball, the bowler, the fielders and the cameras. They differ in
// what happens when a machine is told to enter the state that it is already in.
#pragma once
#include "foundation/CFSM.h"
#include "foundation/CState.h"
#include "foundation/CUtility.h"

template <class Self, class Machine, class Events> class CMachineState : public CState {
public:
    using StateEvents = Events;
    Ref<Machine> m_fsm;
    Ref<Self> m_parentState;
    StateEvents m_stateEvent{};

    virtual void Initialize() {} // each state overrides this to set its `m_stateEvent`
    using CState::Init;
    void Init(Machine& a_fsm) {
        SetFSM(&a_fsm);
        this->Init();
    }
    void Init(Machine& a_fsm, StateEvents a_event) { // registers the state in the machine, too
        Init(a_fsm);
        a_fsm.AddTransition(static_cast<Self*>(this), a_event);
    }
    void SetFSM(Ref<Machine> a_fsm) {
        QB::CUtility::NullAssert(a_fsm, "Null FSM");
        m_fsm = a_fsm;
    }
    Ref<Machine> GetFSM() const { return m_fsm; }
    void TransitionTo(StateEvents a_event) {
        QB::CUtility::NullAssert(m_fsm, "null base fsm");
        m_fsm->TransitionTo(a_event);
    }
    bool HasParent() const { return static_cast<bool>(m_parentState); }
    Ref<Self> RevertBackToParent() {
        QB::CUtility::NullAssert(m_parentState, "null parent to revert for state: " + this->Object().Name);
        TransitionTo(m_parentState->m_stateEvent);
        return m_parentState;
    }
};

// What a machine does when it is told to enter the state that it is already in: nothing, leave the state and enter it again, or
// only call its `OnExit`.
enum class Reentry { Ignore, Restart, ExitOnly };

template <class Machine, class TState> class CMatchStateMachine : public CStateMachine<TState> {
public:
    using typename CStateMachine<TState>::StateEvents;
    using CStateMachine<TState>::TransitionTo;
    void TransitionTo(Ref<TState> a_state) override {
        if (a_state && a_state == this->m_currentState && ReentryBehaviour != Reentry::Restart) {
            if (ReentryBehaviour == Reentry::ExitOnly) a_state->OnExit();
        } else {
            CStateMachine<TState>::TransitionTo(a_state);
        }
    }
    void ChangeStateTo(StateEvents a_event) { this->TransitionTo(a_event); }
    bool IsInState(StateEvents a_event) const { return this->m_currentState && this->m_currentState->m_stateEvent == a_event; }
    template <class T = TState> Ref<T> GetCurrentState() const { return this->m_currentState.template As<T>(); }
    template <class T = TState> Ref<T> GetStateByTransitionEvent(StateEvents a_event) const {
        return this->GetState(a_event).template As<T>();
    }
    void InitialiseState(Ref<TState> a_state, StateEvents a_event) { a_state->Init(static_cast<Machine&>(*this), a_event); }

protected:
    explicit CMatchStateMachine(Reentry ofItself) : ReentryBehaviour(ofItself) {}
    void Bind(const std::vector<Ref<TState>>& a_states) {
        this->m_currentState = this->m_previousState = {};
        this->m_dicOfStates.clear();
        for (const auto& state : std::vector(a_states))
            if (state) InitialiseState(state, state->m_stateEvent);
    }
    // also removes states whose scene has been unloaded
    static void AddStateToList(std::vector<Ref<TState>>& a_states, Ref<TState> a_state) {
        std::erase_if(a_states, [](const auto& state) { return !state; });
        if (a_state) a_states.push_back(a_state);
    }

private:
    Reentry ReentryBehaviour;
};
