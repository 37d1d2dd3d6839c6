#pragma once
#include "fielding/FieldingEnums.h"
#include "match/CBaseModuleHandler.h"

class CFielder;

class CFieldingModuleHandler : public CBaseModuleHandler {
public:
    std::vector<Ref<CFielder>> m_listOfFielders; // the fielding decisions speak of them by their places
    std::vector<Ref<CFielder>>& ListOfFielder() { return m_listOfFielders; }
    int m_ifieldsetID = 0; // the field in use

    void Initialize() override { m_eModuleHandler = EModuleHandler::FieldingModule; }
    void ChangeStateTo(CFieldingState_StateEvents a_event);
    void SetFielderPosition(); // everybody to his place of the current field
    void ResetFieldSetWithBackUp();
};
