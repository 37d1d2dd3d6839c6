#include "flow/teamstats.h"

#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"
#include "platform/core/Describe.h"

teamstats::teamstats(int teamId) : ID(teamId) {
    const auto& teams = CGameFSM::S_FSM->m_TeamData;
    if (const auto team = teams ? teams->GetTeamByID(teamId) : nullptr) name = team->ScroeBoardName();
}

DESCRIBE(teamstats, ID, name, Played, Win, Lose, Draw, TotalPoints, Runrate)
