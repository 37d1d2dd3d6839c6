#pragma once
#include "flow/CGameState.h"

class CWorldTourProgressionResultsState : public CGameState { // after a match of the world tour
public:
    void SetUpdateProfileAtWorldTour(bool updatesProfile) { NOT_BUILT(); }
};
