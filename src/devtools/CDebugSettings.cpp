#include "devtools/CDebugSettings.h"

#include "platform/core/Describe.h"

DESCRIBE(CDebugSettings, isEnable, m_DisplayShotRegions, m_EnableShotTimingBar, IsBallTrajectorySimulationPath,
         isBallTrailVisibleWhileBowling, isBowlingPointsDebuggingOn, isFieldingAITrailOn,
         m_offsetToIncreaseYellowRingDisplayInAssist, m_TossWin, m_WeakAI, HitSix, UseOnceForFieldingCheat, m_SpeedCheatOn,
         m_CanSetPitchMarker, m_EnableMarkerMovement, CheatForEdge, CheatWithBatEdge, m_bOneBallOver, m_EnableCustomBallsInOver,
         changeTournamentover, m_iNumberOfBall, m_NumberOfBallsInOver, TournamentBalls, m_bShowWorldCupCutscene,
         m_UnlockAllChapterAndMatches, resetFTUE, skipFTUE, forceNewUserLogin, clearcahce, RunningForPCBuild,
         m_bLoadOnlyFromLocal, canBypassDateCheck, m_CanOnlyUseDefaultCommentary)

Ref<CDebugSettings> CDebugSettings::Instance;
