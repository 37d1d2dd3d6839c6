// Functions that several pages of the daily world cup use.
#pragma once

class CWorldCup2023;

namespace WorldCupRows {
// the team's name as on the scoreboard; "TBD" if the team is not decided yet
std::string NameOfSide(int teamId);
Ref<CWorldCup2023> FindPage();
} // namespace WorldCupRows
