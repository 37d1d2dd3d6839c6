#pragma once
#include "flow/CGameState.h"

class CEventsProgressState : public CGameState { // between the matches of an event
public:
    void ProceedToNextScreen() override;

protected:
    void Initialize() override;
};
