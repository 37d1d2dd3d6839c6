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

// What every concrete machine shares: states bound under the ids of their own enum, exit before enter, and the texts of its
// assertions. A state class has `StateEvents m_stateEvent` and may keep its machine.
template <class TState> class CStateMachine : public CFSM {
public:
    using StateEvents = typename TState::StateEvents;
    std::map<StateEvents, Ref<TState>> m_dicOfStates;
    Ref<TState> m_currentState, m_previousState;

    void AddTransition(Ref<TState> a_state, StateEvents a_event);
    Ref<TState> GetState(StateEvents a_event) const; // empty when none is bound
    virtual void TransitionTo(Ref<TState> a_state);
    virtual void TransitionTo(StateEvents a_event);
    void GameUpdate(float a_fDeltaTime) override;
    void LateGameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;

protected:
    void
    BindStates(const std::vector<Ref<TState>>& a_states); // Init's work: forgets the current state, runs each Init and binds it
};
