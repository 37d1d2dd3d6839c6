#pragma once
#include "bowling/BowlingEnums.h"
#include "match/CBaseModuleHandler.h"

class CBall;

class CBallModuleHandler : public CBaseModuleHandler {
public:
    using eLBWStates = CBallModuleHandler_eLBWStates;
    Ref<CBall> m_ball;

    void ChangeStateTo(CBallState_StateEvents a_event);
    void ShotSelected(); // the ball's colour stands still
};
