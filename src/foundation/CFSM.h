#pragma once

class CFSM : public Behaviour {
public:
    virtual void Init() {}
    virtual void GameUpdate(float a_fDeltaTime) {}
    virtual void LateGameUpdate(float a_fDeltaTime) {}
    virtual void FixGameUpdate(float a_fDeltaTime) {}
    virtual void OnStart() {}
    virtual void OnStop() {}
};

// The base of all state machines: it registers states under the values of an enum, and leaves the old state before it enters the
// new one. A state class must have a member `StateEvents m_stateEvent`.
template <class TState> class CStateMachine : public CFSM {
public:
    using StateEvents = typename TState::StateEvents;
    std::map<StateEvents, Ref<TState>> m_dicOfStates;
    Ref<TState> m_currentState, m_previousState;

    void AddTransition(Ref<TState> a_state, StateEvents a_event);
    Ref<TState> GetState(StateEvents a_event) const; // null if no state is registered under this event
    virtual void TransitionTo(Ref<TState> a_state);
    virtual void TransitionTo(StateEvents a_event);
    void GameUpdate(float a_fDeltaTime) override;
    void LateGameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;

protected:
    // Initialises and registers the states. Until the first transition, there is no current state.
    void BindStates(const std::vector<Ref<TState>>& a_states);
};
