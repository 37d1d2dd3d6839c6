#include "flow/CGameFSM.h"

#include "platform/core/Describe.h"

DESCRIBE(CGameFSM)

Ref<CGameFSM> CGameFSM::S_FSM;

void CGameFSM::SetDifficultySettingConfig(int) { NOT_BUILT(); }
void CGameFSM::SetUserTeamPlayerData() { NOT_BUILT(); }
Task<> CGameFSM::SetInitialPlaying11(int) {
    NOT_BUILT();
    return {};
}
void CGameFSM::TeamSelectionNextButtonClicked(int, int, int, std::shared_ptr<COvers>) { NOT_BUILT(); }
