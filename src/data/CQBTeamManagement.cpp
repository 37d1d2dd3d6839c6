/*
 * Wraps each `QWTeamData` record in a `CQBTeam`, keeps the order of the records, and finds teams
 * by linear search, so the first match wins.
 */
#include "data/CQBTeamManagement.h"

#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBTeam.h"

CQBTeamManagement::CQBTeamManagement(const std::vector<std::shared_ptr<QWTeamData>>& teams) {
    for (const auto& team : teams) AddTeamtoList(std::make_shared<CQBTeam>(team));
}

void CQBTeamManagement::AddTeamtoList(std::shared_ptr<CQBTeam> team) { m_lstOfTeams.push_back(std::move(team)); }

std::shared_ptr<CQBTeam> CQBTeamManagement::GetTeamByID(int id) const {
    const auto found = std::ranges::find_if(m_lstOfTeams, [id](const auto& team) { return team->ID() == id; });
    return found == m_lstOfTeams.end() ? nullptr : *found;
}

// `Players()` must return a reference to the same list on both calls, because the iterator found
// in it is compared with its end. Null means that no team lists this player.
std::shared_ptr<CQBTeam> CQBTeamManagement::GetTeamByPlayerID(int id) const {
    const auto found = std::ranges::find_if(
        m_lstOfTeams, [id](const auto& team) { return std::ranges::find(team->Players(), id) != team->Players().end(); });
    return found == m_lstOfTeams.end() ? nullptr : *found;
}
