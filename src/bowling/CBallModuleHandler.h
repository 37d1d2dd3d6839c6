#pragma once
#include "bowling/BowlingEnums.h"
#include "match/CBaseModuleHandler.h"

class CBallModuleHandler : public CBaseModuleHandler {
public:
    using eLBWStates = CBallModuleHandler_eLBWStates;
    void ChangeStateTo(CBallState_StateEvents a_event);
    void ShotSelected(); // the ball's colour stands still
};
