#pragma once

struct CBallDataVO;

// Calculates how many experience points a finished match is worth, from the records of the score manager.
struct ExperienceCalculatorEvents {
    static int GetMatchExperiencePoints(int teamId, bool hasWon);
    static int GetTeamStrengthDiff(); // positive if the opponent is stronger
    static void GetNRR(float& own, float& opponent);
    static void GetBattingInfo(int& fifties, int& hundreds, int& fours, int& sixes);
    static int GetWickets(int teamId);
    static void GetBowlingInfo(int teamId, int& maidens, int& hattricks);
    static int GetMatchBonus() { return 10000; }
    static int GetTournamentXP();
    static int GetMegaWinXP() { return 1000000; }
    static int GetCountiuousWicketCount(const CBallDataVO& ball, int count);
    // Returns the updated number of the bowler's dot balls. A wide or no-ball takes one away.
    static int checkForBowlingData(const CBallDataVO& ball, int bowlerId, int count);
};
