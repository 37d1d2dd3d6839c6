#include "tournaments/CWorldTour.h"
#include "platform/core/Describe.h"

namespace {
template <class T> std::shared_ptr<T> CopyOf(const std::shared_ptr<T>& record) {
    return record ? std::make_shared<T>(*record) : nullptr;
}
template <class T> std::vector<std::shared_ptr<T>> CopiesOf(const std::vector<std::shared_ptr<T>>& records) {
    std::vector<std::shared_ptr<T>> copies;
    for (const auto& record : records) copies.push_back(CopyOf(record));
    return copies;
}
template <class T> std::shared_ptr<T> FindById(const std::vector<std::shared_ptr<T>>& records, int id) {
    const auto found = std::ranges::find_if(records, [id](const auto& record) { return record && record->m_iID == id; });
    return found == records.end() ? nullptr : *found;
}
} // namespace

CWorldTourTeam::CWorldTourTeam(const CWorldTourTeam& match)
    : m_iID(match.m_iID), m_iMatchID(match.m_iMatchID), m_VsTeam(match.m_VsTeam), m_team1ID(match.m_team1ID),
      m_team2ID(match.m_team2ID), m_winningTeamID(match.m_winningTeamID), m_Date(match.m_Date), m_RunRate(match.m_RunRate),
      m_MatchStatus(match.m_MatchStatus), m_InningsSimulated(match.m_InningsSimulated) {}
CFixtures::CFixtures(const CFixtures& stage)
    : m_iID(stage.m_iID), m_strFixtureName(stage.m_strFixtureName), m_lstOfTeam(CopiesOf(stage.m_lstOfTeam)),
      m_iMinimumPoints(stage.m_iMinimumPoints), m_bJustCompletedResult(stage.m_bJustCompletedResult),
      m_bCompleted(stage.m_bCompleted), m_lstOfSeasonUnlock(stage.m_lstOfSeasonUnlock),
      m_lstOfFixturesUnlock(stage.m_lstOfFixturesUnlock), m_bLock(stage.m_bLock),
      m_iUserPointForFixture(stage.m_iUserPointForFixture), m_MatchPlayed(stage.m_MatchPlayed), m_MatchWon(stage.m_MatchWon),
      m_MatchDrawn(stage.m_MatchDrawn), m_FixtureStatus(stage.m_FixtureStatus) {}
CSeason::CSeason(const CSeason& season)
    : m_iID(season.m_iID), m_strSeasonName(season.m_strSeasonName), m_lstOfFixtures(CopiesOf(season.m_lstOfFixtures)),
      m_bActive(season.m_bActive), m_bLock(season.m_bLock) {}
CWorldTour::CWorldTour(const CWorldTour& tour)
    : m_iID(tour.m_iID), m_iOnGoingSeason(CopyOf(tour.m_iOnGoingSeason)), m_UserTeamId(tour.m_UserTeamId), m_Overs(tour.m_Overs),
      m_PowerPlayOvers(tour.m_PowerPlayOvers), m_lstOfSeason(CopiesOf(tour.m_lstOfSeason)) {}

std::shared_ptr<CFixtures> CSeason::GetSeasonByID(int id) const { return FindById(m_lstOfFixtures, id); }
std::shared_ptr<CSeason> CWorldTour::GetSeasonByID(int id) const { return FindById(m_lstOfSeason, id); }
std::shared_ptr<CFixtures> CWorldTour::GetFixturesByID(int id) const {
    return m_iOnGoingSeason ? FindById(m_iOnGoingSeason->m_lstOfFixtures, id) : nullptr;
}

DESCRIBE_ENUM(CWorldTourTeam::ETeamStatus, DomesticBroze, DomesticSliver, DomesticGold, International)
DESCRIBE_ENUM(CFixtures::EFixtureCompletedStatus, NONE, WIN, LOOSE)
DESCRIBE_ENUM(CFixtures::EFixtureStatus, DomesticBronze, DomesticSliver, DomesticGold, International)
DESCRIBE(CWorldTourTeam, m_iID, m_iMatchID, m_VsTeam, m_team1ID, m_team2ID, m_winningTeamID, m_WinningWeightTeam1,
         m_WinningWeightTeam2, m_Date, m_RunRate, m_MatchStatus, m_MatchesWon, m_InningsSimulated, TeamStatus)
DESCRIBE(CFixtures, m_iID, m_strFixtureName, m_lstOfTeam, m_selectedOpponentTeam, m_iMinimumPoints, m_bJustCompletedResult,
         m_bCompleted, m_iFixtureTeamID, m_lstOfSeasonUnlock, m_lstOfFixturesUnlock, m_bLock, m_iUserPointForFixture,
         m_MatchPlayed, m_MatchWon, m_MatchDrawn, m_FixtureStatus)
DESCRIBE(CSeason, m_iID, m_strSeasonName, m_lstOfFixtures, m_bActive, m_bLock, m_iOnGoingFixture, m_iMinimumPlayers,
         SeasonPointsEarned, SeasonTotalPoints)
DESCRIBE(CWorldTour, m_iID, m_strTourName, m_iOnGoingSeason, m_UserTeamId, m_Overs, m_PowerPlayOvers, m_lstOfSeason,
         m_SelectedFixtureId, TrophyWonCount, TotalTrophyCount, m_LastMatchPlayed)
