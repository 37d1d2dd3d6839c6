#include "match_screens/BestOfSide.h"

#include "data/CQBModelPlayer.h"
#include "match_screens/CScoreCardStrip.h"
#include "match_screens/MatchPages.h"
#include "scoring/CMatchDataVO.h"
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
        for (const auto& player : players) {
            const auto shown = Instantiate(*row, list)->template Get<ResultScreenPlayerDetails>();
            const auto [score, balls] = figures(*player);
            MatchPages::Write(shown->m_PlayerName, player->m_ModelPlayer->m_strPlayerDisplayName);
            MatchPages::Write(shown->m_playerScoreDetailsText, score);
            MatchPages::Write(shown->m_playerBallsDetailsText, balls);
        }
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
