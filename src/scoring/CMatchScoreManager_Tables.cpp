// Points tables, and the simulated matches between teams of the AI.
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/CupPlan.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"

namespace S = CGameSettings;
using namespace Tournaments;

// The runs of a team that was all out are divided by all overs of the innings, because losing wickets quickly would otherwise
// improve its run rate. For the user's team at least two balls count, so that one lucky shot does not decide the whole table.
float CMatchScoreManager::GetNetRunrate() {
    const auto rate = [](const CMatchDataVO& batting, const CMatchDataVO& bowling, int fewest) {
        const int balls = batting.m_TotalWickets >= S::m_MaxWickets ? S::MaxBallToLoopAGame : bowling.m_BallsBowled;
        return static_cast<float>(batting.m_TotalScore * 6) / static_cast<float>(std::max(balls, fewest));
    };
    return rate(*m_UserMatchData, *m_OpponentMatchData, 2) - rate(*m_OpponentMatchData, *m_UserMatchData, 1);
}

void CMatchScoreManager::GivePoints() {
    auto& game = *CGameFSM::S_FSM;
    const auto* cup = CurrentCup();
    if (cup) game.m_lstOfTeamStats = CalculatePointsTable(Stages(game, *cup), Sides(cup->Tournament), cup->Tournament);
}
void CMatchScoreManager::GivePointsForGroupFixture() {
    GivePoints();
    auto& game = *CGameFSM::S_FSM;
    const auto* cup = CurrentCup();
    if (!cup) return;
    const auto table = [&](bool isB) {
        return CalculatePointsTable(Stages(game, *cup), SidesOfGroup(cup->Tournament, isB), cup->Tournament);
    };
    game.m_lstOfCurrentGroupATeamStats = table(false);
    game.m_lstOfCurrentGroupBTeamStats = table(true);
}

void CMatchScoreManager::PickRandomWinner(CWorldTourTeam& match, bool isSecondTeamFavourite) {
    const bool isFirst = (random.Between(0, 100) < 51) != isSecondTeamFavourite;
    match.m_RunRate = random.Between(0.5f, 1.5f);
    match.m_MatchStatus = EMatchStatus::WIN;
    match.m_winningTeamID = isFirst ? match.m_team1ID : match.m_team2ID;
}
void CMatchScoreManager::CalculateAIMatchTillNextUserMatch() {
    auto& game = *CGameFSM::S_FSM;
    const int user = game.UserTeamID(), opponent = game.m_OnGoingQPLMatch ? OpponentOf(*game.m_OnGoingQPLMatch, user) : 0;
    if (!game.m_CurrentQPLTour) return;
    for (const auto& season : game.m_CurrentQPLTour->m_lstOfSeason)
        for (const auto& stage : season->m_lstOfFixtures) {
            auto free = Sides(S::m_CurrentTournamentMode); // AI teams that have not played in this round yet
            std::erase_if(free, [=](int side) { return side == user || side == opponent; });
            for (const auto& match : stage->m_lstOfTeam) {
                if (!HasBothTeams(*match)) continue;
                if (stage->m_iID != 0) { // in the knock-out, only the matches before the user's next match are decided now
                    if (HasResult(*match)) continue;
                    if (Plays(*match, user)) break;
                    PickRandomWinner(*match);
                } else if (!HasResult(*match) && std::ranges::count(free, match->m_team1ID) > 0 &&
                           std::ranges::count(free, match->m_team2ID) > 0) {
                    PickRandomWinner(*match);
                    std::erase_if(free, [&](int side) { return Plays(*match, side); });
                }
            }
        }
}
// No team of the AI gets more than one match ahead of the user's team. The user's next opponent does not get ahead at all.
void CMatchScoreManager::CalculateAIMatchTillNextUserMatchInGroupFixture() {
    auto& game = *CGameFSM::S_FSM;
    const int user = game.UserTeamID();
    std::vector<Match> matches;
    if (!game.m_CurrentGroupFixtureTour) return;
    for (const auto& season : game.m_CurrentGroupFixtureTour->m_lstOfSeason)
        for (const auto& stage : season->m_lstOfFixtures)
            std::ranges::copy_if(stage->m_lstOfTeam, std::back_inserter(matches),
                                 [](const Match& match) { return HasBothTeams(*match); });
    std::map<int, int> played;
    int next = 0;
    for (const auto& match : matches) {
        if (HasResult(*match)) {
            ++played[match->m_team1ID];
            ++played[match->m_team2ID];
        } else if (next == 0 && Plays(*match, user))
            next = OpponentOf(*match, user);
    }
    const int own = played[user];
    for (const auto& match : matches) {
        int &first = played[match->m_team1ID], &second = played[match->m_team2ID];
        if (HasResult(*match) || Plays(*match, user) || first > own || second > own) continue;
        if (Plays(*match, next) && played[next] >= own) continue;
        PickRandomWinner(*match);
        ++first;
        ++second;
    }
}
