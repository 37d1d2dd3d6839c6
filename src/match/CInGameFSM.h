#pragma once
#include "foundation/CFSM.h"
#include "match/CInGameStateEnums.h"

class CInGameFSM;

class CInGameState : public CState { // a phase of a match
public:
    using StateEvents = CInGameState_StateEvents;
    Ref<CInGameFSM> m_fsm;
    Ref<CInGameState> m_parentState;
    StateEvents m_stateEvent{};

    virtual void Initialize() {} // sets the id
    virtual void OnSkip() {}     // the skip button while this phase lasts, where it has an answer of its own
    using CState::Init;
    void Init(CInGameFSM& a_fsm);
    void Init(CInGameFSM& a_fsm, StateEvents a_event); // binds it too
    void SetFSM(Ref<CInGameFSM> a_fsm);
    Ref<CInGameFSM> GetFSM() const { return m_fsm; }
    void TransitionTo(StateEvents a_event);
    bool HasParent() const { return static_cast<bool>(m_parentState); }
    Ref<CInGameState> RevertBackToParent();
    Ref<CInGameState> ParentState() const { return m_parentState; }
    void SetParentState(Ref<CInGameState> state) { m_parentState = state; }
    StateEvents TransitionEvent() const { return m_stateEvent; }

protected:
    void Awake() override;
};

class CIdleState : public CInGameState {
public:
    void Initialize() override { m_stateEvent = StateEvents::Idle; }
};
class CNoneState : public CInGameState {
public:
    void Initialize() override { m_stateEvent = StateEvents::None; }
};

// Runs the phases of a match. The in-match module handler ticks it.
class CInGameFSM : public CFSM {
public:
    using StateEvents = CInGameState_StateEvents;
    static std::map<StateEvents, Ref<CInGameState>> m_DictGameStates;
    static std::vector<Ref<CInGameState>> m_lstGameStates;
    static Ref<CInGameFSM> s_InGameFSM;
    static Ref<CInGameFSM> InGameFSM() { return s_InGameFSM; }
    static const std::vector<Ref<CInGameState>>& ListOfGameState() { return m_lstGameStates; }
    static const std::map<StateEvents, Ref<CInGameState>>& DictOfGameState() { return m_DictGameStates; }

    Ref<CInGameState> m_currentInGameState, m_previousInGameState;

    void Init() override;
    void GameUpdate(float a_fDeltaTime) override;
    void LateGameUpdate(float a_fDeltaTime) override;
    virtual void TransitionTo(StateEvents a_event);
    void TransitionTo(Ref<CInGameState> a_state); // the phase between balls is never left for itself
    template <class T = CInGameState> Ref<T> GetCurrentState() const { return m_currentInGameState.template As<T>(); }
    template <class T = CInGameState> Ref<T> GetStateByTransitionEvent(StateEvents a_event) const {
        const auto found = m_DictGameStates.find(a_event);
        return found == m_DictGameStates.end() ? Ref<T>() : found->second.template As<T>();
    }
    bool IsCurrentState(StateEvents a_event) const {
        return m_currentInGameState && m_currentInGameState->m_stateEvent == a_event;
    }
    static void AddState(Ref<CInGameState> a_state);
    void InitialiseState(Ref<CInGameState> a_state, StateEvents a_event) { a_state->Init(*this, a_event); }
    void AddTransition(Ref<CInGameState> a_state, StateEvents a_event); // the first state keeps an id

protected:
    void Start() override { s_InGameFSM = this; }
};
