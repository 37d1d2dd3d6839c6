#pragma once
#include "fielding/FieldingEnums.h"
#include "match/CBaseModuleHandler.h"

class CWicketKeeperModuleHandler : public CBaseModuleHandler {
public:
    void ChangeStateTo(CWicketKeeperState_EStateEvents a_event); // not while the keeper fields
};
