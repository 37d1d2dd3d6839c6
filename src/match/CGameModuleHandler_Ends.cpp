// Ends of overs, innings, days and matches.
#include "match/CGameModuleHandler.h"

void CGameModuleHandler::StartOverEndCutscene() { NOT_BUILT(); }
void CGameModuleHandler::checkInningEnd() { NOT_BUILT(); }
void CGameModuleHandler::InningEnd() { NOT_BUILT(); }
void CGameModuleHandler::onInningsEnd() { NOT_BUILT(); }
void CGameModuleHandler::checkDayEnd() { NOT_BUILT(); }
void CGameModuleHandler::checkMatchEnd() { NOT_BUILT(); }
Routine CGameModuleHandler::ExecuteOverEndCutscene() {
    NOT_BUILT();
    co_return;
}
Routine CGameModuleHandler::ExecuteInningsendCutScene() {
    NOT_BUILT();
    co_return;
}
Routine CGameModuleHandler::ExecuteDayEndCutScene() {
    NOT_BUILT();
    co_return;
}
Routine CGameModuleHandler::ExecuteMatchendCutScene() {
    NOT_BUILT();
    co_return;
}
void CGameModuleHandler::InningEndCalled() { NOT_BUILT(); }
void CGameModuleHandler::DayEndCalled() { NOT_BUILT(); }
void CGameModuleHandler::GameEndCalled() { NOT_BUILT(); }
void CGameModuleHandler::DestroyAllAvatar() { NOT_BUILT(); }
void CGameModuleHandler::CheckInningendtoDisableCutscenes(bool, bool) { NOT_BUILT(); }
void CGameModuleHandler::PlayFabInningsEndEvent() { NOT_BUILT(); }
