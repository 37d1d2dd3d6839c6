#include "match_screens/BestOfSide.h"

#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "flow/GameModes.h"
#include "flow/ModePlan.h"
#include "match_screens/CScoreCardStrip.h"
#include "match_screens/MatchPages.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

void ShowBest(const CMatchDataVO& side, const Ref<SceneObject>& row, int most, const Ref<SceneObject>& batsmen,
              const Ref<SceneObject>& bowlers) {
    const auto fill = [&](const Ref<SceneObject>& list, const auto& merit, const auto& figures) {
        if (!list || !row) return;
        MatchPages::Empty(list);
        auto players = side.m_TeamData;
        std::erase_if(players, [&merit](const auto& line) { return merit(line) == decltype(merit(line))(); }); // who did nothing
        std::ranges::stable_sort(players, std::greater<>(), merit);
        players.resize(std::min(players.size(), static_cast<size_t>(std::max(0, most))));
        const auto write = [&](const std::string& name, const auto& results) {
            const auto shown = Instantiate(*row, list)->template Get<ResultScreenPlayerDetails>();
            MatchPages::Write(shown->m_PlayerName, name);
            MatchPages::Write(shown->m_playerScoreDetailsText, results.first);
            MatchPages::Write(shown->m_playerBallsDetailsText, results.second);
        };
        for (const auto& player : players) write(player->m_ModelPlayer->m_strPlayerDisplayName, figures(*player));
        if (players.empty()) write("-", std::pair("", "")); // in some matches one side only bats
    };
    using Line = CTeamDataVO;
    fill(
        batsmen, [](const auto& line) { return std::pair(line->m_RunsScored, line->m_BallsFaced); },
        [](const Line& line) { return std::pair(std::to_string(line.m_RunsScored), std::to_string(line.m_BallsFaced)); });
    fill(
        bowlers, [](const auto& line) { return std::pair(line->m_WicketsGained, line->m_BallsBowled); },
        [](const Line& line) {
            return std::pair(std::to_string(line.m_WicketsGained) + "-" + std::to_string(line.m_RunsGiven),
                             MatchPages::SixBallOvers(line.m_BallsBowled));
        });
}

std::string ScoreOfInnings(const CMatchDataVO& side) {
    const std::string score = std::to_string(side.m_TotalScore);
    if (Playing().HasDays && side.m_TotalWickets >= 10) return score; // all out
    return score + "/" + std::to_string(side.m_TotalWickets) + (side.isInningsDeclared ? "d" : "");
}
std::string ScoreOfSide(const std::shared_ptr<CMatchDataVO>& side) {
    const std::string now = ScoreOfInnings(*side);
    using enum CGameSettings_EMatchInnings;
    const auto innings = CGameSettings::ECurrentInning;
    if (!Playing().HasDays || (innings != ThirdInning && innings != FourthInning)) return now;
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    const auto& before = side == score.m_UserMatchData ? score.rec_m_UserMatchData_1_2 : score.rec_m_OpponentMatchData_1_2;
    if (!before) return now;
    const bool isSecondBegun = innings == FourthInning || side == score.BattingSide();
    const std::string first = ScoreOfInnings(*before);
    return isSecondBegun ? first + " & " + now : first;
}
