#pragma once
#include "batting/BattingEnums.h"
#include "foundation/CFSM.h"

class CBatsmanState : public CState {
public:
    using StateEvents = CBatsmanState_StateEvents;
    StateEvents m_stateEvent{};
};

class CBatsmanFSM : public CFSM { // the striker and the non-striker have one each
public:
    Ref<CBatsmanState> m_currentState;
};
