#include "match/CGameModuleHandler.h"

void CGameModuleHandler::CheckForLBW() { NOT_BUILT(); }
void CGameModuleHandler::DecideLBW(CBallModuleHandler_eLBWStates) { NOT_BUILT(); }
Routine CGameModuleHandler::WaitBeforeGameResetInLBWDecision() {
    NOT_BUILT();
    co_return;
}
