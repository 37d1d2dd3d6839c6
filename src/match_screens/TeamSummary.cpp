/*
 * Sums up a team for the match's pages as score texts and as lists of its best batsmen and
 * bowlers. In the third and fourth innings of a test match, FirstInningsInTestMatch supplies the
 * team's earlier figures, and the other functions join them to the current ones. Elsewhere it
 * returns null and the current innings stands alone. All of this reads the global innings counter
 * and the score manager, so the results hold for the moment of the call.
 */
#include "match_screens/TeamSummary.h"

#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "match_screens/CScoreCardStrip.h"
#include "match_screens/MatchPages.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

namespace {
// the team's first innings in a test match; null before the third innings, and in other matches
std::shared_ptr<CMatchDataVO> FirstInningsInTestMatch(const CMatchDataVO& side) {
    using enum CGameSettings_EMatchInnings;
    const auto innings = CGameSettings::ECurrentInning;
    if (!CurrentMode().IsTestMatch || (innings != ThirdInning && innings != FourthInning)) return nullptr;
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    // The team is recognised by address, not by content. Callers must pass the score manager's own
    // object, because a copy of the user's data would be taken for the opponent's.
    return &side == score.m_UserMatchData.get() ? score.rec_m_UserMatchData_1_2 : score.rec_m_OpponentMatchData_1_2;
}
} // namespace
int BallsBowledBy(const CMatchDataVO& side) {
    const auto before = FirstInningsInTestMatch(side);
    return side.m_BallsBowled + (before ? before->m_BallsBowled : 0);
}
void ShowBestPlayers(const CMatchDataVO& side, const Ref<SceneObject>& row, int most, const Ref<SceneObject>& batsmen,
                     const Ref<SceneObject>& bowlers) {
    // Shared by both lists: merit gives the value by which players are ranked, figures the two
    // texts of a row.
    const auto fill = [&](const Ref<SceneObject>& list, const auto& merit, const auto& figures) {
        if (!list || !row) return;
        MatchPages::RemoveRows(list);
        // one list for each player, with the player's figures in each innings
        std::vector<std::vector<std::shared_ptr<CTeamDataVO>>> players;
        const auto before = FirstInningsInTestMatch(side);
        // The earlier innings comes first, so that front() is the older line of a player who has
        // two.
        for (const CMatchDataVO* innings : std::initializer_list<const CMatchDataVO*>{before.get(), &side}) {
            if (!innings) continue;
            for (const auto& line : innings->m_TeamData) {
                // Compares with an all-zero merit. A batsman with 0 runs from 0 balls is left out,
                // while 0 runs from 3 balls is (0, 3) and stays.
                if (merit(line) == decltype(merit(line))()) continue; // this player did not bat, or did not bowl
                const auto known = std::ranges::find_if(players, [&](const auto& lines) {
                    return lines.front()->m_ModelPlayer->m_iID == line->m_ModelPlayer->m_iID;
                });
                (known == players.end() ? players.emplace_back() : *known).push_back(line);
            }
        }
        // A player ranks by the better of the two innings, not by their sum. With one line,
        // front() and back() are the same.
        const auto best = [&merit](const auto& lines) { return std::max(merit(lines.front()), merit(lines.back())); };
        // The stable sort leaves players of equal merit in the order in which they were found.
        std::ranges::stable_sort(players, std::greater<>(), best);
        // A negative limit is raised to 0 first, since the cast to an unsigned size would turn it
        // into a huge number.
        players.resize(std::min(players.size(), static_cast<size_t>(std::max(0, most))));
        const auto write = [&](const std::string& name, const auto& results) {
            const auto shown = Instantiate(*row, list)->template Get<ResultScreenPlayerDetails>();
            MatchPages::WriteText(shown->m_PlayerName, name);
            MatchPages::WriteText(shown->m_playerScoreDetailsText, results.first);
            MatchPages::WriteText(shown->m_playerBallsDetailsText, results.second);
        };
        // Scores of 45 and 12 in two innings become "45 & 12" with no balls; a player with one
        // line keeps both texts.
        for (const auto& lines : players) {
            auto shown = figures(*lines.front());
            if (lines.size() > 1)
                // the row has no room for the balls of both innings
                shown = {shown.first + " & " + figures(*lines.back()).first, ""};
            write(lines.front()->m_ModelPlayer->m_strPlayerDisplayName, shown);
        }
        if (players.empty()) write("-", std::pair("", "")); // in some modes a team only bats, so it has no bowlers
    };
    using Line = CTeamDataVO;
    // Equal runs are decided by balls faced, the higher number first.
    fill(
        batsmen, [](const auto& line) { return std::pair(line->m_RunsScored, line->m_BallsFaced); },
        [](const Line& line) { return std::pair(std::to_string(line.m_RunsScored), std::to_string(line.m_BallsFaced)); });
    // Runs are negated so that fewer rank higher: 3 for 20 gives (3, -20) and beats 3 for 35,
    // which is (3, -35).
    fill(
        bowlers, [](const auto& line) { return std::tuple(line->m_WicketsGained, -line->m_RunsGiven, line->m_BallsBowled); },
        [](const Line& line) {
            return std::pair(std::to_string(line.m_WicketsGained) + "-" + std::to_string(line.m_RunsGiven),
                             MatchPages::SixBallOversText(line.m_BallsBowled));
        });
}

std::string ScoreOfInnings(const CMatchDataVO& side) {
    const std::string score = std::to_string(side.m_TotalScore);
    if (CurrentMode().IsTestMatch && side.m_TotalWickets >= 10)
        return score; // all out: in test matches the score is "250", not "250/10"
    return score + "/" + std::to_string(side.m_TotalWickets) + (side.isInningsDeclared ? "d" : "");
}
std::string ScoreOfSide(const std::shared_ptr<CMatchDataVO>& side) {
    const std::string now = ScoreOfInnings(*side);
    const auto before = FirstInningsInTestMatch(*side);
    if (!before) return now;
    // In the third innings just the batting side has begun its second innings, so the other side
    // shows its first score alone. In the fourth both have.
    const bool isSecondBegun = CGameSettings::ECurrentInning == CGameSettings_EMatchInnings::FourthInning ||
                               side == CGameFSM::S_FSM->MatchScoreManager->BattingSide();
    return ScoreOfInnings(*before) + (isSecondBegun ? " & " + now : "");
}
