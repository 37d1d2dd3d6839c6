// What the bowler does until the ball has left his hand; then he is a fielder.
#pragma once
#include "bowling/BowlingEnums.h"
#include "foundation/CFSM.h"

class CBowler;
class CBowlingFSM;
class CBowlingModuleHandler;

class CBowlingState : public CState {
public:
    using StateEvents = CBowlingState_EStateEvents;
    Ref<CBowlingFSM> m_fsm;
    StateEvents m_stateEvent{};

    virtual void Initialize() {} // sets the id
    using CState::Init;
    void Init(CBowlingFSM& a_fsm);
    void Init(CBowlingFSM& a_fsm, StateEvents a_event); // binds it too
    void SetFSM(Ref<CBowlingFSM> a_fsm);
    Ref<CBowlingFSM> BowlerFSM() const { return m_fsm; }

protected:
    void Start() override;
    static Ref<CBowlingModuleHandler> Module();
    static Ref<CBowler> Bowler();
};

class CBowlingFSM : public CFSM {
public:
    using StateEvents = CBowlingState_EStateEvents;
    static Ref<CBowlingFSM> s_BowlerFSM; // of the running match
    static Ref<CBowlingFSM> Instance() { return s_BowlerFSM; }
    std::map<StateEvents, Ref<CBowlingState>> m_DictBowlerStates;
    std::vector<Ref<CBowlingState>> m_listOfBowlerStates;
    Ref<CBowlingState> m_currentState;

    void AddState(Ref<CBowlingState> a_state) { m_listOfBowlerStates.push_back(a_state); }
    void Init() override;
    void SetupStates();
    void InitialiseState(Ref<CBowlingState> a_state, StateEvents a_event) { a_state->Init(*this, a_event); }
    void AddTransition(Ref<CBowlingState> a_state, StateEvents a_event);
    virtual void TransitionTo(StateEvents a_event);                    // one that the match has not is logged
    void TransitionTo(Ref<CBowlingState> a_state);                     // also to the current one, which begins anew
    void ChangeStateTo(StateEvents a_event) { TransitionTo(a_event); } // also while the bowler fields
    void GameUpdate(float a_fDeltaTime) override;
    void LateGameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;

protected:
    void Awake() override { s_BowlerFSM = this; }
};
