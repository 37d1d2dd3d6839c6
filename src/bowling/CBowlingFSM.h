// State machine of the bowler until the release; afterwards the bowler is controlled as a fielder.
#pragma once
#include "foundation/CMatchStateMachine.h"

class CBowler;
class CBowlingFSM;
class CBowlingModuleHandler;
enum class CBowlingState_EStateEvents;

class CBowlingState : public CMachineState<CBowlingState, CBowlingFSM, CBowlingState_EStateEvents> {
public:
    Ref<CBowlingFSM> BowlerFSM() const { return m_fsm; }

protected:
    void Start() override;
    static Ref<CBowlingModuleHandler> Module();
    static Ref<CBowler> Bowler();
};

extern template class CStateMachine<CBowlingState>;

class CBowlingFSM : public CMatchStateMachine<CBowlingFSM, CBowlingState> {
public:
    static Ref<CBowlingFSM> s_BowlerFSM; // the instance of the running match
    static Ref<CBowlingFSM> Instance() { return s_BowlerFSM; }
    std::map<StateEvents, Ref<CBowlingState>>& m_DictBowlerStates = m_dicOfStates;
    std::vector<Ref<CBowlingState>> m_listOfBowlerStates;

    CBowlingFSM() : CMatchStateMachine(Reentry::Restart) {}
    void AddState(Ref<CBowlingState> a_state) { m_listOfBowlerStates.push_back(a_state); }
    void Init() override { SetupStates(); }
    void SetupStates() { Bind(m_listOfBowlerStates); }
    using CMatchStateMachine::TransitionTo;
    void TransitionTo(StateEvents a_event) override; // logs an error if there is no state for `a_event`

protected:
    void Awake() override { s_BowlerFSM = this; }
};
