#pragma once
#include "foundation/CMatchStateMachine.h"

class CInGameFSM;
enum class CInGameState_StateEvents;

class CInGameState : public CMachineState<CInGameState, CInGameFSM, CInGameState_StateEvents> { // a phase of a match
public:
    // called when the user presses the skip button during this phase; most phases leave it to `CGameFSM`
    virtual void OnSkip() {}
    StateEvents TransitionEvent() const { return m_stateEvent; }
    Ref<CInGameState> ParentState() const { return m_parentState; }
    void SetParentState(Ref<CInGameState> state) { m_parentState = state; }

protected:
    void Awake() override;
};

class CIdleState : public CInGameState {
public:
    void Initialize() override;
};
class CNoneState : public CInGameState {
public:
    void Initialize() override;
};

extern template class CStateMachine<CInGameState>;

// The state machine for the phases of a match. `CInGameModuleHandler` updates it.
class CInGameFSM : public CMatchStateMachine<CInGameFSM, CInGameState> {
public:
    static std::vector<Ref<CInGameState>> m_lstGameStates;
    static Ref<CInGameFSM> s_InGameFSM;
    static Ref<CInGameFSM> InGameFSM() { return s_InGameFSM; }
    static const std::vector<Ref<CInGameState>>& ListOfGameState() { return m_lstGameStates; }
    std::map<StateEvents, Ref<CInGameState>>& m_DictGameStates = m_dicOfStates;
    const std::map<StateEvents, Ref<CInGameState>>& DictOfGameState() const { return m_dicOfStates; }
    Ref<CInGameState>&m_currentInGameState = m_currentState, &m_previousInGameState = m_previousState;

    CInGameFSM() : CMatchStateMachine(Reentry::Restart) {}
    void Init() override { Bind(m_lstGameStates); }
    using CMatchStateMachine::TransitionTo;
    // ignores a second entry into the phase between two balls, because it would present the ball twice
    void TransitionTo(Ref<CInGameState> a_state) override;
    bool IsCurrentState(StateEvents a_event) const { return IsInState(a_event); }
    static void AddState(Ref<CInGameState> a_state) { AddStateToList(m_lstGameStates, a_state); }
    void AddTransition(Ref<CInGameState> a_state, StateEvents a_event); // if two states have the same id, the first one is used

protected:
    void Start() override { s_InGameFSM = this; }
};
