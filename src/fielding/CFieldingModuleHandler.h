#pragma once
#include "match/CBaseModuleHandler.h"

class CFieldingModuleHandler : public CBaseModuleHandler {
public:
    void ResetFieldSetWithBackUp();
};
