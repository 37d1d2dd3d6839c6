#include "scoring/CMatchScoreManager.h"

#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "flow/CGameFSM.h"
#include "flow/teamstats.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CTeamDataVO.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"

using Innings = CGameSettings_EMatchInnings;
namespace S = CGameSettings;
using Out = CGameSettings_OutTypeForAchievement;
using Wicket = CGameSettings_EWicketType;
using namespace Tournaments;

int CMatchScoreManager::GetExtras() const {
    const Side batting = BattingSide();
    return batting ? batting->m_TotalExtras : 0;
}

int CMatchScoreManager::GetFirstInningWickets() const {
    const Innings innings = CGameSettings::ECurrentInning;
    if (innings != Innings::FirstInning && innings != Innings::SecondInning) return 0;
    const bool isUsers = CGameSettings::IsPlayerBatting == (innings == Innings::FirstInning);
    return (isUsers ? m_UserMatchData : m_OpponentMatchData)->m_TotalWickets;
}

int CMatchScoreManager::GetTotalTestMatchDayBalls() { return CGameSettings::t_DayBallsPlayedCount_TestMatch; }

// In spite of its name: true if no batsman of the user's team was out in this way.
bool CMatchScoreManager::GetIfAnyBatsmanOutBy(Out a_OutType) {
    static const std::map<Out, Wicket> wickets{{Out::CatchWicket, Wicket::CATCH},
                                               {Out::BowledWicket, Wicket::BOWLED},
                                               {Out::RunoutWicket, Wicket::RUNOUT},
                                               {Out::LBWWicket, Wicket::LBW}};
    if (a_OutType == Out::NoWicket) return m_UserMatchData->m_TotalWickets == 0;
    const auto wicket = wickets.find(a_OutType);
    return wicket != wickets.end() && std::ranges::none_of(m_UserMatchData->m_TeamData, [&](const auto& player) {
               return player->m_WicketType == wicket->second;
           });
}

int CMatchScoreManager::GetDuckCountOfOpponent() {
    int ducks = 0;
    for (const auto& player : m_OpponentMatchData->m_TeamData) {
        DebugUtils::Log("For Duck Count Wicket : " + NameOf(player->m_WicketType));
        ducks += IsWicket(player->m_WicketType) && player->m_RunsScored < 1;
    }
    return ducks;
}

int CMatchScoreManager::GetHighestRunScorer() {
    const auto striker = m_UserMatchData->GetPlayerByID(m_UserMatchData->m_CurrentStrikerId);
    const int runs = striker ? striker->m_RunsScored + S::ScoreScored : 0;
    return runs > 99 ? 2 : runs > 49 ? 1 : 0;
}

bool CMatchScoreManager::SetSemiFinalMatchResult(CFixtures& Fixtures, int, const teamstats&,
                                                 bool currentGroupSemifinalCompleted) {
    const auto stages = Stages(*CGameFSM::S_FSM, *CurrentCup());
    return currentGroupSemifinalCompleted && &Fixtures == stages.back().get() && ContinueOrEndKnockOut(stages);
}

// Tells whether the user has qualified for the first knock-out round, even if this is a quarter-final.
bool CMatchScoreManager::IsUserQualifiedForSemiFinal(const teamstats& userTeam) {
    const auto& game = *CGameFSM::S_FSM;
    const int place = std::max(PositionInTable(game.m_lstOfCurrentGroupATeamStats, userTeam.ID),
                               PositionInTable(game.m_lstOfCurrentGroupBTeamStats, userTeam.ID));
    const auto* cup = CurrentCup();
    return !cup || place <= cup->QualifyingTeamsPerGroup;
}

void CMatchScoreManager::RemoveUnusedTrajectoryPoints() {
    if (!m_BallDataVO || m_BallDataVO->size() < m_CurrentOverData->size()) return;
    const auto older = m_BallDataVO->end() - std::ssize(*m_CurrentOverData);
    for (auto ball = m_BallDataVO->begin(); ball != older; ++ball)
        if ((*ball)->m_lstOfPoints) (*ball)->m_lstOfPoints->clear();
}

void CMatchScoreManager::GivePointsForVPL() { GivePoints(); } // `GivePoints` also follows the rules of the Vorn Premier League

std::shared_ptr<CBallDataVO> CMatchScoreManager::GetBallDataFromIndex(int index) const {
    return m_BallDataVO && index >= 0 && index < std::ssize(*m_BallDataVO) ? (*m_BallDataVO)[static_cast<size_t>(index)]
                                                                           : nullptr;
}

std::vector<std::shared_ptr<CBallDataVO>> CMatchScoreManager::GetBallData(int a_teamId) const {
    std::vector<std::shared_ptr<CBallDataVO>> found;
    if (m_BallDataVO)
        std::ranges::copy_if(*m_BallDataVO, std::back_inserter(found),
                             [&](const auto& ball) { return ball->m_TeamId == a_teamId; });
    return found;
}
