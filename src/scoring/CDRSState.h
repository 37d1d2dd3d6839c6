#pragma once
#include "match/CInGameFSM.h"

class CDRSState : public CInGameState { // an umpire's decision is reviewed
public:
    bool DRSDecisionMade = false;
    void Initialize() override { m_stateEvent = StateEvents::DRSState; }
};
