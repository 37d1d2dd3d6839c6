#include "menus/CTeamStrengthManager.h"

#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"

std::string CTeamStrengthManager::getMyTeamName() { return CQBTeamManagement::SideName(CGameFSM::S_FSM->UserTeamID()); }

std::string CTeamStrengthManager::getOpponentTeamName() {
    return CQBTeamManagement::SideName(CGameFSM::S_FSM->OppositionTeamID());
}
