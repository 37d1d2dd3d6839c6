// The current innings: its length, who bats, and how far the match and the day have progressed
#pragma once

enum class CGameSettings_EMatchInnings;

namespace CGameSettings {
extern int16_t m_ballsPerOver;
extern int16_t MaxBallToLoopAGame; // balls in an innings; in a test match, balls in a day
extern int16_t PowerPlayOvers;
extern int m_MaxWickets;
extern int m_TotalNumberOfOvers; // set only in online matches
extern CGameSettings_EMatchInnings ECurrentInning;
extern bool IsPlayerBatting; // whether the user's team bats
extern int16_t testMatchDay, t_DayBallsPlayedCount_TestMatch;
// When the AI's lead passes 400, 450 and 500 runs, it declares with a chance of 25, 50 and 75 per cent. Each chance is drawn
// only once in an innings: `is25PercentUsed` and the like are true from then on.
extern bool isDeclarButtonEnable, isFollowOn, is25PercentUsed, is50PercentUsed;
extern bool is75PercentUsed;
extern bool IsDayStarted, IsDayEnded, IsFirstInningsEnded, IsSecondInningsEnded;
extern bool IsMatchCompleted; // the result is decided, though it may not have been shown yet
extern bool bMatchEnded;
extern bool ResumeMatch;          // the match is loaded from a save instead of starting anew
extern bool m_userPlayedTutorial; // the user has finished the tutorial; all code asks this copy of the saved preference
extern int TeamOverall;           // strength of the user's eleven
extern int totalTeamStrength, OpptotalTeamStrength, m_MyTeamStrength, m_MyTeamStrengthBeforeBoost, m_TotalMatchXp;
// The user's achievements in this match, for the profile. The score with which a scenario begins does not count, nor do
// simulated innings.
extern int MatchRuns, HundredCounter, MatchWicketsTaken, MatchRunsConcededByUser;
extern bool IsHalfCentury, HasUserPlayedThisMatch;
extern std::vector<std::string> m_overData; // results of the balls of the last completed over

void TestDayIncrease();
bool DisableCutscenes();
bool EnableGameAssist();
} // namespace CGameSettings
