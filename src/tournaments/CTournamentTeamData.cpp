#include "tournaments/CTournamentTeamData.h"

#include "platform/core/Describe.h"

DESCRIBE_ENUM(CTournamentBaseType, GROUP_BASE, ROUND_ROBIN)
DESCRIBE(CTournamentBase, m_tournamentBaseType, m_TournamentName, m_TeamsInTournament, m_TeamsInGroupA, m_TeamsInGroupB)
DESCRIBE(CTournamentTeamData, m_TournamentTeamData)
