#pragma once

struct CBallDataVO;

// The text for a ball in the scoreboard's list of the over, such as "4", "WK" or "1WD".
std::string BallSymbolOf(const CBallDataVO& ball);
