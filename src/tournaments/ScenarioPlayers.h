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
struct BattingPlayerContents { // the eleven of an innings
    CInningBatsmanPlayer batsman_0, batsman_1, batsman_2, batsman_3, batsman_4, batsman_5, batsman_6, batsman_7, batsman_8,
        batsman_9, batsman_10;
};
struct BowlingPlayerContents {
    CInningBowlerPlayer bowler_0, bowler_1, bowler_2, bowler_3, bowler_4, bowler_5, bowler_6, bowler_7, bowler_8, bowler_9,
        bowler_10;
};
