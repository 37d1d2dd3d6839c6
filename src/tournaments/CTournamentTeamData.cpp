#include "tournaments/CTournamentTeamData.h"

#include "platform/core/Describe.h"

const std::vector<int>* CTournamentTeamData::GetTeamListByTournament(Mode tournament) const {
    const auto entry = std::ranges::find(m_TournamentTeamData, tournament, &CTournamentBase::m_TournamentName);
    return entry == m_TournamentTeamData.end() ? nullptr : &entry->m_TeamsInTournament;
}
bool CTournamentTeamData::IsTeamInList(std::vector<int> CTournamentBase::* list, int teamID, Mode tournament) const {
    return std::ranges::any_of(m_TournamentTeamData, [&](const CTournamentBase& entry) {
        return entry.m_TournamentName == tournament && std::ranges::count(entry.*list, teamID) > 0;
    });
}

DESCRIBE_ENUM(CTournamentBaseType, GROUP_BASE, ROUND_ROBIN)
DESCRIBE(CTournamentBase, m_tournamentBaseType, m_TournamentName, m_TeamsInTournament, m_TeamsInGroupA, m_TeamsInGroupB)
DESCRIBE(CTournamentTeamData, m_TournamentTeamData)
