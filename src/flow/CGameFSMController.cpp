/*
 * Hands the scene's start and end to the machine in `S_FSM`, which must exist at the start but may
 * be gone by the end.
 */
#include "flow/CGameFSMController.h"

#include "flow/CGameFSM.h"
#include "platform/core/Describe.h"

void CGameFSMController::Start() { CGameFSM::S_FSM->OnStart(); }
void CGameFSMController::OnDestroy() {
    if (CGameFSM::S_FSM) CGameFSM::S_FSM->OnStop();
}

DESCRIBE(CGameFSMController)
