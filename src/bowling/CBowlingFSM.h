#pragma once
#include "bowling/BowlingEnums.h"
#include "foundation/CFSM.h"

class CBowlingState : public CState { // what the bowler does
public:
    using StateEvents = CBowlingState_EStateEvents;
    StateEvents m_stateEvent{};
};

class CBowlingFSM : public CFSM {
public:
    static Ref<CBowlingFSM> s_BowlerFSM; // of the running match
    static Ref<CBowlingFSM> Instance() { return s_BowlerFSM; }
    std::vector<Ref<CBowlingState>> m_listOfBowlerStates;
    Ref<CBowlingState> m_currentState;

    virtual void TransitionTo(CBowlingState_EStateEvents a_event);
    void ChangeStateTo(CBowlingState_EStateEvents a_event) { TransitionTo(a_event); } // also while the bowler fields
};
