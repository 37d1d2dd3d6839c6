#pragma once
#include "match/CBaseModuleHandler.h"

class CBatsmenRunningModuleHandler : public CBaseModuleHandler { // runs between the wickets
public:
    void ResetTime();         // the clock by which running inputs are kept
    void StartActionReplay(); // runs as the last ball was run
};
