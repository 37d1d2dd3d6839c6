// What the pages of the dated world cup have in common.
#pragma once

class CWorldCup2023;

namespace WorldCupRows {
std::string NameOfSide(int teamId); // as on the scoreboard; "TBD" where nobody knows yet
Ref<CWorldCup2023> Page();
} // namespace WorldCupRows
