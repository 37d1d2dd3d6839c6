#include "modes/PlausibleScorecard.h"
#include "data/BallEnums.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CTeamDataVO.h"

#include <numeric>

using Wicket = CGameSettings_EWicketType;
using Players = std::vector<std::shared_ptr<CTeamDataVO>>;

namespace {
constexpr int BallsPerOver = 6;
// Index in the batting order. Players from here on are bowlers; the others only bowl if there are too few bowlers.
constexpr size_t FirstBowlerIndex = 6;

Players SortByBattingOrder(const CMatchDataVO& side) {
    Players players = side.m_TeamData;
    std::ranges::stable_sort(players, {}, [](const auto& player) { return player->m_ModelPlayer->PlayerOrder; });
    return players;
}
// Splits a number in proportion to the weights. The parts always add up to the number.
std::vector<int> SplitByWeights(int whole, const std::vector<int>& weights) {
    const int sum = std::max(1, std::accumulate(weights.begin(), weights.end(), 0));
    std::vector<int> parts;
    for (int given = 0, seen = 0; const int weight : weights) {
        seen += weight;
        parts.push_back(whole * seen / sum - given);
        given += parts.back();
    }
    return parts;
}
std::string NameOf(const CTeamDataVO& player) { return player.m_ModelPlayer->m_strPlayerName; }

Players ChooseBowlers(const CMatchDataVO& side, int overs, const std::vector<int>& yetToBowl) {
    const Players order = SortByBattingOrder(side);
    Players can;
    const auto add = [&](const std::shared_ptr<CTeamDataVO>& player) {
        const auto& model = *player->m_ModelPlayer;
        if (model.PlayerType != CQBModelPlayer::EPlayerType::WicketKeeper && std::ranges::count(yetToBowl, model.m_iID) == 0)
            can.push_back(player);
    };
    for (size_t i = FirstBowlerIndex; i < order.size(); ++i) add(order[i]);
    for (size_t i = std::min(FirstBowlerIndex, order.size()); i-- > 0;) add(order[i]);
    if (std::ssize(can) > overs) can.resize(static_cast<size_t>(overs));
    return can;
}
} // namespace

void PlausibleScorecard::InventScores(CMatchDataVO& batting, CMatchDataVO& bowling, bool isInningsUnfinished,
                                      const std::vector<int>& yetToBowl) {
    const int balls = bowling.m_BallsBowled, wickets = batting.m_TotalWickets;
    const auto bowlers = ChooseBowlers(bowling, balls / BallsPerOver, yetToBowl);
    if (balls <= 0 || bowlers.empty()) return;

    const auto isIn = [&](const std::shared_ptr<CTeamDataVO>& player) {
        const int id = player->m_ModelPlayer->m_iID;
        return isInningsUnfinished && (id == batting.m_CurrentStrikerId || id == batting.m_CurrentNonStrikerId);
    };
    Players batsmen; // everybody who has batted: first those who are out, then the two who are not out
    for (const auto& player : SortByBattingOrder(batting))
        if (!isIn(player) && std::ssize(batsmen) < wickets + (isInningsUnfinished ? 0 : 2)) batsmen.push_back(player);
    for (const auto& player : batting.m_TeamData)
        if (isIn(player)) batsmen.push_back(player);

    static constexpr int Likely[] = {5, 9, 4, 7, 3, 6, 2, 4, 1, 3, 1};
    std::vector<int> weights;
    for (size_t i = 0; i < batsmen.size(); ++i) weights.push_back(Likely[i % std::size(Likely)]);
    const auto runs = SplitByWeights(batting.m_TotalScore, weights);
    for (size_t i = 0; i < weights.size(); ++i) weights[i] = runs[i] + 3; // a batsman with more runs has faced more balls
    const auto faced = SplitByWeights(balls, weights);
    for (size_t i = 0; i < batsmen.size(); ++i) {
        auto& player = *batsmen[i];
        player.m_RunsScored = static_cast<int16_t>(runs[i]);
        player.m_BallsFaced = static_cast<int16_t>(faced[i]);
        InventBoundaries(player);
        player.m_bStillToBat = false;
        if (player.m_BattingIndex == CTeamDataVO::IndexNotYetAssigned) batting.SetBattingIndex(player.m_ModelPlayer->m_iID);
        player.m_WicketType = Wicket::NOT_OUT;
        player.m_WicketString = "not out";
        if (std::cmp_greater_equal(i, wickets)) continue;
        auto& bowler = *bowlers[i % bowlers.size()];
        const auto& fielder = *bowling.m_TeamData[i % bowling.m_TeamData.size()];
        const bool isCaught = i % 2 == 0 && &fielder != &bowler;
        player.m_WicketType = isCaught ? Wicket::CATCH : Wicket::BOWLED;
        player.m_WicketString = (isCaught ? "c " + NameOf(fielder) + " b " : "b ") + NameOf(bowler);
        ++bowler.m_WicketsGained;
    }

    const int overs = balls / BallsPerOver;
    weights.clear();
    for (int over = 0; over < overs; ++over) weights.push_back(Likely[static_cast<size_t>(over) % std::size(Likely)] + 8);
    const auto given = SplitByWeights(batting.m_TotalScore, weights);
    for (int over = 0; over < overs; ++over) {
        auto& bowler = *bowlers[static_cast<size_t>(over) % bowlers.size()];
        bowler.m_BallsBowled = static_cast<int16_t>(bowler.m_BallsBowled + BallsPerOver);
        bowler.m_RunsGiven = static_cast<int16_t>(bowler.m_RunsGiven + given[static_cast<size_t>(over)]);
        if (bowler.m_BowlingIndex == CTeamDataVO::IndexNotYetAssigned) bowling.SetBowlingIndex(bowler.m_ModelPlayer->m_iID);
    }
}

void PlausibleScorecard::InventBoundaries(CTeamDataVO& batsman) {
    const int runs = batsman.m_RunsScored, balls = batsman.m_BallsFaced;
    // Runs without boundaries are plausible if they average at most 1 per ball. If nothing else fits, up to 3 are allowed.
    for (const int most : {1, 3})
        for (int sixes = runs / 30; sixes * 6 <= runs && sixes <= balls; ++sixes)
            for (int fours = runs / 12; fours * 4 + sixes * 6 <= runs && fours + sixes <= balls; ++fours)
                if (runs - fours * 4 - sixes * 6 <= (balls - fours - sixes) * most) {
                    batsman.m_Fours = static_cast<int16_t>(fours);
                    batsman.m_Sixes = static_cast<int16_t>(sixes);
                    return;
                }
}
