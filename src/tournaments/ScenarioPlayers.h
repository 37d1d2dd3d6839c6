// The players' scores in the JSON document of a live scenario. All numbers are decimal text.
#pragma once

struct CInningPlayers {
    std::string playerID, playerName, sixes, fours;
    // "x1" is the striker, "x2" the non-striker, and "x" the bowler of this over, if they belong to the user's team. For
    // opponents the letter is "y".
    std::string status;
    std::string totalBalls, totalRuns; // balls faced and runs scored by a batsman, or balls bowled and runs conceded by a bowler
};
struct CInningBatsmanPlayer : CInningPlayers {
    std::string wicketDescription;
};
struct CInningBowlerPlayer : CInningPlayers {
    std::string wickets;
};
struct BattingPlayerContents {
    CInningBatsmanPlayer batsman_0, batsman_1, batsman_2, batsman_3, batsman_4, batsman_5, batsman_6, batsman_7, batsman_8,
        batsman_9, batsman_10;
};
struct BowlingPlayerContents {
    CInningBowlerPlayer bowler_0, bowler_1, bowler_2, bowler_3, bowler_4, bowler_5, bowler_6, bowler_7, bowler_8, bowler_9,
        bowler_10;
};
