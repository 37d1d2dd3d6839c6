// Invents the players' scores for overs that nobody has played. The scores add up to the team's total and look realistic.
#pragma once

struct CMatchDataVO;
struct CTeamDataVO;

namespace PlausibleScorecard {
// Distributes the score, wickets and balls among the batsmen and bowlers. If the innings goes on, the two current batsmen get a
// part of the runs. The bowlers in `yetToBowl` get no overs, because they are needed next.
void InventScores(CMatchDataVO& batting, CMatchDataVO& bowling, bool isInningsUnfinished, const std::vector<int>& yetToBowl);
void InventBoundaries(CTeamDataVO& batsman); // chooses fours and sixes that fit the batsman's runs and balls
} // namespace PlausibleScorecard
