#include "menus/CTeamStrengthManager.h"

#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"

std::string CTeamStrengthManager::getMyTeamName() { return CQBTeamManagement::NameOfTeam(CGameFSM::S_FSM->UserTeamID()); }

std::string CTeamStrengthManager::getOpponentTeamName() {
    return CQBTeamManagement::NameOfTeam(CGameFSM::S_FSM->OppositionTeamID());
}
