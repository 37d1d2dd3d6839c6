#pragma once
#include "flow/CGameState.h"

// entered between two matches of an event; leads to the fixtures, or to the choice of a team
class CEventsProgressState : public CGameState {
public:
    void ProceedToNextScreen() override;

protected:
    void Initialize() override;
};
