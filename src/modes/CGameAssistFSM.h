// State machine of the coach who helps the user during a match. Its states register themselves in `Awake`.
#pragma once
#include "foundation/CFSM.h"
#include "foundation/CState.h"

class CGameAssistFSM;
// An `enum class` without a stated base is an int, so this declaration is enough for the members
// and map keys below. The enumerators are needed only where they are named.
enum class CGameAssistState_StateEvents;

class CGameAssistState : public CState {
public:
    using StateEvents = CGameAssistState_StateEvents;
    // Set by `Init(CGameAssistFSM&)`. `TransitionTo` asserts that it is not null, so a state can't
    // change the machine's state before that.
    Ref<CGameAssistFSM> m_fsm;
    // Starts as AssistNone. `AddTransition` writes it as well, so that it agrees with the state's
    // key in the map.
    StateEvents m_stateEvent{};
    float m_battingAssistMaxAllowedTimeScale = 1, m_battingAssistMinAllowedTimeScale = 0;

    virtual void Initialize() {} // each state sets its `m_stateEvent` here
    using CState::Init;
    void Init(CGameAssistFSM& a_fsm);
    void Init(CGameAssistFSM& a_fsm, StateEvents a_event); // also registers this state in the state machine
    StateEvents TransitionEvent() const { return m_stateEvent; }
    void TransitionTo(StateEvents a_event);
    float GetMaxOrMinTimeScaleForAssist(bool returnMax, bool returnMin) const;

protected:
    void Awake() override;
};

class CGameAssistFSM : public CFSM {
public:
    using StateEvents = CGameAssistState_StateEvents;
    // The machine that awoke last, or null before any has.
    static Ref<CGameAssistFSM> S_FSM;
    static Ref<CGameAssistFSM> Instance() { return S_FSM; }
    // Survives `Init`, which rebuilds the map below from it.
    static std::vector<Ref<CGameAssistState>> m_listOfGameAssistStates;
    static std::map<StateEvents, Ref<CGameAssistState>> m_DictionaryOfGameAssistStates;
    Ref<CGameAssistState> m_currentState, m_previousState;

    static void AddState(Ref<CGameAssistState> a_state);
    void Init() override;
    // The state must not be null: it is dereferenced without a check.
    void InitialiseState(Ref<CGameAssistState> a_state, StateEvents a_event) { a_state->Init(*this, a_event); }
    void AddTransition(Ref<CGameAssistState> a_state, StateEvents a_event);
    void TransitionTo(Ref<CGameAssistState> a_state); // does nothing if this is already the current state
    virtual void TransitionTo(StateEvents a_event);
    void ChangeStateTo(StateEvents a_event) { TransitionTo(a_event); }
    // Compares the event stored in the state, not the key in the map. False for every event while
    // no state has been entered.
    bool IsInState(StateEvents a_event) const { return m_currentState && m_currentState->m_stateEvent == a_event; }
    // An event without a state gives an empty reference, so callers have to test the result.
    template <class T = CGameAssistState> Ref<T> GetStateByTransitionEvent(StateEvents a_event) const {
        const auto found = m_DictionaryOfGameAssistStates.find(a_event);
        return found == m_DictionaryOfGameAssistStates.end() ? Ref<T>() : found->second.template As<T>();
    }
    void GameUpdate(float a_fDeltaTime) override;
    void LateGameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;

protected:
    void Awake() override { S_FSM = this; }
};
