#include "data/CGameSettings_Innings.h"

#include "data/BallEnums.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Screens.h"
#include "data/SavedMatchVariable.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeEnums.h"

namespace CGameSettings {
int16_t m_ballsPerOver = 6;
int16_t MaxBallToLoopAGame = 12;
int16_t PowerPlayOvers = 1;
int m_MaxWickets = 10;
int m_TotalNumberOfOvers = 2;
EMatchInnings ECurrentInning;
bool IsPlayerBatting;
bool isDeclarButtonEnable = true;
bool m_userPlayedTutorial;
int TeamOverall, totalTeamStrength, OpptotalTeamStrength, m_MyTeamStrength, m_MyTeamStrengthBeforeBoost, m_TotalMatchXp;
int MatchRuns, HundredCounter, MatchWicketsTaken, MatchRunsConcededByUser;
bool IsHalfCentury, HasUserPlayedThisMatch;

PER_MATCH_VARIABLE(ResumeMatch);
PER_MATCH_VARIABLE(testMatchDay, 1);
PER_MATCH_VARIABLE(t_DayBallsPlayedCount_TestMatch);
PER_MATCH_VARIABLE(m_overData);
PER_MATCH_VARIABLE(isFollowOn);
SAVED_MATCH_VARIABLE(is25PercentUsed);
SAVED_MATCH_VARIABLE(is50PercentUsed);
SAVED_MATCH_VARIABLE(is75PercentUsed);
PER_MATCH_VARIABLE(IsDayStarted);
PER_MATCH_VARIABLE(IsDayEnded);
PER_MATCH_VARIABLE(IsFirstInningsEnded);
PER_MATCH_VARIABLE(IsSecondInningsEnded);
PER_MATCH_VARIABLE(IsMatchCompleted);
PER_MATCH_VARIABLE(bMatchEnded);
} // namespace CGameSettings

void CGameSettings::TestDayIncrease() {
    ++testMatchDay;
    t_DayBallsPlayedCount_TestMatch = 0;
    DebugUtils::Log("[Test Match] Day Changed  " + std::to_string(testMatchDay));
}
bool CGameSettings::DisableCutscenes() { return IsMultiplayer() || m_DisableCutscenes; }
bool CGameSettings::EnableGameAssist() { return m_EnableGameAssist = m_CurrentTeamIdMode == TeamIdMode::QuickMatch; }
