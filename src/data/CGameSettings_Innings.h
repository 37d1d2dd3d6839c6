// The innings that is played: its length, its side, and how far match and day have come.
#pragma once

enum class CGameSettings_EMatchInnings;

namespace CGameSettings {
extern int16_t m_ballsPerOver;
extern int16_t MaxBallToLoopAGame; // of an innings, or of a day of a test match
extern int16_t PowerPlayOvers;
extern int m_MaxWickets;
extern int m_TotalNumberOfOvers; // online
extern CGameSettings_EMatchInnings ECurrentInning;
extern bool IsPlayerBatting; // the user's side
extern int16_t testMatchDay, t_DayBallsPlayedCount_TestMatch;
extern bool isDeclarButtonEnable, isFollowOn, is25PercentUsed, is50PercentUsed;
extern bool is75PercentUsed; // chances of a declaration that this innings has used up
extern bool IsDayStarted, IsDayEnded, IsFirstInningsEnded, IsSecondInningsEnded;
extern bool IsMatchCompleted; // the result is decided
extern bool bMatchEnded;
extern bool ResumeMatch;          // from a running-match save
extern bool m_userPlayedTutorial; // copy of the preference
extern int TeamOverall;           // of the user's playing eleven
extern int totalTeamStrength, OpptotalTeamStrength, m_MyTeamStrength, m_MyTeamStrengthBeforeBoost, m_TotalMatchXp;
// What the player has done himself in this match, without what stood there before him and what was left to the computer
extern int MatchRuns, HundredCounter, MatchWicketsTaken, MatchRunsGiven;
extern bool IsHalfCentury, HasPlayedHimself;
extern std::vector<std::string> m_overData; // the finished over, ball by ball

void TestDayIncrease();
bool DisableCutscenes();
bool EnableGameAssist();
} // namespace CGameSettings
