#pragma once

struct CBallDataVO;

// The experience that a finished match is worth, from the score keeper's records.
struct ExperienceCalculatorEvents {
    static int GetMatchExperiencePoints(int teamId, bool hasWon);
    static int GetTeamStrengthDiff(); // how much stronger the opponent is
    static void GetNRR(float& own, float& opponent);
    static void GetBattingInfo(int& fifties, int& hundreds, int& fours, int& sixes);
    static int GetWickets(int teamId);
    static void GetBowlingInfo(int teamId, int& maidens, int& hattricks);
    static int GetMatchBonus() { return 10000; }
    static int GetTournamentXP();
    static int GetMegaWinXP() { return 1000000; }
    static int GetCountiuousWicketCount(const CBallDataVO& ball, int count);
    static int checkForBowlingData(const CBallDataVO& ball, int bowlerId, int count); // balls towards a maiden
};
