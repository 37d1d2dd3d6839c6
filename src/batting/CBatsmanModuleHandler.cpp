#include "batting/CBatsmanModuleHandler.h"

void CBatsmanModuleHandler::StrikerChangeStateTo(CBatsmanState_StateEvents) { NOT_BUILT(); }
void CBatsmanModuleHandler::NonStrikerChangeStateTo(CBatsmanState_StateEvents) { NOT_BUILT(); }
void CBatsmanModuleHandler::OnStrikerNoneStateInitialization() { NOT_BUILT(); }
void CBatsmanModuleHandler::OnNonStrikerNoneStateInitialization() { NOT_BUILT(); }
void CBatsmanModuleHandler::OnNonStrikerIdleStateInitialization() { NOT_BUILT(); }
void CBatsmanModuleHandler::OnNonStrikerRunAlertStateInitialization() { NOT_BUILT(); }
void CBatsmanModuleHandler::OnNonStrikerRunReadyToRunStateInitialization() { NOT_BUILT(); }
void CBatsmanModuleHandler::OnNonStrikerRunReturnToCreaseStateInitialization() { NOT_BUILT(); }
void CBatsmanModuleHandler::OnNonStrikerEntry() { NOT_BUILT(); }
void CBatsmanModuleHandler::OnBatsmanEntry() { NOT_BUILT(); }
void CBatsmanModuleHandler::OnBatsmanExit() { NOT_BUILT(); }
void CBatsmanModuleHandler::SetDefaultResourceForBatsman() { NOT_BUILT(); }
void CBatsmanModuleHandler::ChangeBatsmanAttributes() { NOT_BUILT(); }
void CBatsmanModuleHandler::SetGroundShot(bool) { NOT_BUILT(); }
float CBatsmanModuleHandler::GetStrikerStrength() {
    NOT_BUILT();
    return 0;
}
float CBatsmanModuleHandler::GetStrikerElevationAngle() {
    NOT_BUILT();
    return 0;
}
void CBatsmanModuleHandler::InitiateBattingAIShots() { NOT_BUILT(); }
void CBatsmanModuleHandler::SetNonStrikerPositionOppositeToBowlerBowlingSide() { NOT_BUILT(); }
