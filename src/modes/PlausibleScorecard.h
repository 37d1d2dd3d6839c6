// What a scorecard says of overs that nobody has played: it adds up, and could have happened.
#pragma once

struct CMatchDataVO;
struct CTeamDataVO;

namespace PlausibleScorecard {
// Shares the score, the wickets and the balls so far among the batsmen and the bowlers. Who is at the crease, if the innings goes
// on, has come in already; whose turn to bowl comes next keeps his overs.
void Invent(CMatchDataVO& batting, CMatchDataVO& bowling, bool goesOn, const std::vector<int>& yetToBowl);
void InventBoundaries(CTeamDataVO& batsman); // fours and sixes that fit his runs and balls
} // namespace PlausibleScorecard
