#include "fielding/CFieldingModuleHandler.h"

void CFieldingModuleHandler::ChangeStateTo(CFieldingState_StateEvents) { NOT_BUILT(); }
void CFieldingModuleHandler::SetFielderPosition() { NOT_BUILT(); }
void CFieldingModuleHandler::ResetFieldSetWithBackUp() { NOT_BUILT(); }
bool CFieldingModuleHandler::IsWicketKeeperFielding() const {
    NOT_BUILT();
    return false;
}
