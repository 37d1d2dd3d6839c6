#include "fielding/CFieldingModuleHandler.h"
#include "platform/core/Describe.h"

void CFieldingModuleHandler::ChangeStateTo(CFieldingState_StateEvents) { NOT_BUILT(); }
void CFieldingModuleHandler::SetFielderPosition() { NOT_BUILT(); }
void CFieldingModuleHandler::ResetFieldSetWithBackUp() { NOT_BUILT(); }
bool CFieldingModuleHandler::IsWicketKeeperFielding() const {
    NOT_BUILT();
    return false;
}
void CFieldingModuleHandler::SetFieldingForTutorial() { NOT_BUILT(); }
void CFieldingModuleHandler::SetFieldSetting(CQBModelPlayer_EBowlerType, CFielderSetting_EFieldingBehavior) { NOT_BUILT(); }
void CFieldingModuleHandler::SetFieldSettingForPowerPlay(CQBModelPlayer_EBowlerType) { NOT_BUILT(); }
void CFieldingModuleHandler::SetFieldSettingToDefence(CQBModelPlayer_EBowlerType) { NOT_BUILT(); }
void CFieldingModuleHandler::DisplayFieldSetOnUI() { NOT_BUILT(); }
void CFieldingModuleHandler::SetPowerPlayFielding() { NOT_BUILT(); }
void CFieldingModuleHandler::AddBowlerToFieldingList() { NOT_BUILT(); }
void CFieldingModuleHandler::AddWicketKeeperToFieldingList() { NOT_BUILT(); }
void CFieldingModuleHandler::RemoveBowlerFromList(Ref<CFielder> bowler) { std::erase(m_listOfFielders, bowler); }
void CFieldingModuleHandler::CancelNonStrikerStumpingInvokes() { NOT_BUILT(); }
void CFieldingModuleHandler::CheckForFieldingUpdate() { NOT_BUILT(); }
void CFieldingModuleHandler::ResetCustomPresetOnPowerPlay() { NOT_BUILT(); }

DESCRIBE(CFieldingModuleHandler)
