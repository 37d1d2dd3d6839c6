#pragma once
#include "bowling/BowlingEnums.h"
#include "match/CBaseModuleHandler.h"

class CBowlingModuleHandler : public CBaseModuleHandler {
public:
    void ChangeStateTo(CBowlingState_EStateEvents a_event); // not while the bowler fields
};
