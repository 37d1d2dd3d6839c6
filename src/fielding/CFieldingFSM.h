#pragma once
#include "fielding/FieldingEnums.h"
#include "foundation/CFSM.h"

class CFieldingState : public CState { // what the chosen fielder does
public:
    using StateEvents = CFieldingState_StateEvents;
    StateEvents m_stateEvent{};
};

class CFieldingFSM : public CFSM {
public:
    static Ref<CFieldingFSM> S_FSM; // of the running match
    static Ref<CFieldingFSM> Instance() { return S_FSM; }
    Ref<CFieldingState> m_currentState, m_previousState;
};
