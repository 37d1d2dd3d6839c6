#include "data/CGameSettings_Innings.h"

#include "data/BallEnums.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Screens.h"
#include "data/KeptFact.h"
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
bool ResumeMatch, m_userPlayedTutorial;
int TeamOverall, totalTeamStrength, OpptotalTeamStrength, m_MyTeamStrength, m_MyTeamStrengthBeforeBoost, m_TotalMatchXp;
int MatchRuns, HundredCounter, MatchWicketsTaken, MatchRunsConceded;
bool IsHalfCentury, HasUserPlayed;

// These variables are reset when another match begins.
MATCH_FACT(testMatchDay, 1);
MATCH_FACT(t_DayBallsPlayedCount_TestMatch);
MATCH_FACT(m_overData);
MATCH_FACT(isFollowOn);
KEPT_FACT(is25PercentUsed);
KEPT_FACT(is50PercentUsed);
KEPT_FACT(is75PercentUsed);
MATCH_FACT(IsDayStarted);
MATCH_FACT(IsDayEnded);
MATCH_FACT(IsFirstInningsEnded);
MATCH_FACT(IsSecondInningsEnded);
MATCH_FACT(IsMatchCompleted);
MATCH_FACT(bMatchEnded);
} // namespace CGameSettings

void CGameSettings::TestDayIncrease() {
    ++testMatchDay;
    t_DayBallsPlayedCount_TestMatch = 0;
    DebugUtils::Log("[Test Match] Day Changed  " + std::to_string(testMatchDay));
}
bool CGameSettings::DisableCutscenes() { return IsMultiplayer() || m_DisableCutscenes; }
bool CGameSettings::EnableGameAssist() { return m_EnableGameAssist = m_CurrentTeamIdMode == TeamIdMode::QuickMatch; }
