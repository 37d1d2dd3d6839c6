#include "tournaments/CToursData.h"

#include "platform/core/Describe.h"
#include "tournaments/CWorldTour.h"

void CToursData::ChangeTeamIds() {
    const auto change = [this](int& team) {
        const auto old = static_cast<size_t>(std::ranges::find(oldTeamIdList, team) - oldTeamIdList.begin());
        if (old < newTeamIdList.size() && old < oldTeamIdList.size()) team = newTeamIdList[old];
    };
    for (const auto& match : m_lstOfTours.at(7)->m_lstOfSeason.at(0)->m_lstOfFixtures.at(0)->m_lstOfTeam) {
        change(match->m_team1ID);
        change(match->m_team2ID);
    }
}

DESCRIBE(CToursData, m_lstOfTours, oldTeamIdList, newTeamIdList)
