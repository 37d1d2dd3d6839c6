#pragma once
#include "fielding/FieldingEnums.h"
#include "match/CBaseModuleHandler.h"

class CFieldingModuleHandler : public CBaseModuleHandler {
public:
    void Initialize() override { m_eModuleHandler = EModuleHandler::FieldingModule; }
    void ChangeStateTo(CFieldingState_StateEvents a_event);
    void SetFielderPosition(); // everybody to his place of the current field
    void ResetFieldSetWithBackUp();
};
