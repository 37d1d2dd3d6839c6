// A player's line in a match that the user takes over, as the scenario's document has it: numbers are decimal text.
#pragma once

struct CInningPlayers {
    std::string playerID, playerName, sixes, fours;
    std::string status;                // "x1" or "y1": on strike; "x2" or "y2": his partner; "x" or "y": bowls this over
    std::string totalBalls, totalRuns; // faced and scored, or bowled and given
};
struct CInningBatsmanPlayer : CInningPlayers {
    std::string wicketDescription; // how he was out
};
struct CInningBowlerPlayer : CInningPlayers {
    std::string wickets;
};
