#include "data/CGameSettings_Running.h"

#include "batting/CBatsman.h"
#include "data/BattingEnums.h"
#include "data/ResettableVariables.h"

namespace CGameSettings {
float m_RunCompleteAnimationTime = 0.3f + 0.68549f;
Vec3 m_CNonStrikerEndAnimationShiftPosition = {0, 0, -4.120678f};
Vec3 m_NonStrikerEndCreasePosition = {0, 0, -9};
Vec3 m_StrikerEndCreasePosition = {0, 0, 9};
Vec3 m_BatsmanPositionOnUmpireFocus = {1.5f, 0, -9};
float m_RunoutCloseCallCloseRange = 3;
float m_RunoutCloseCallCloseStartRange = 0.5f;
float m_RunoutCloseCallCloseEndRange = 1;

// These variables return to their first value after each ball.
PER_BALL_VARIABLE(m_bBallHit);
PER_BALL_VARIABLE(m_canBatsmenRun);
PER_BALL_VARIABLE(m_bBatsmanRunningStarted);
PER_BALL_VARIABLE(m_bCancelTheRunNow);
PER_BALL_VARIABLE(m_bBatsmanCrossOverDone);
PER_BALL_VARIABLE(m_bStrikerARunCompleted);
PER_BALL_VARIABLE(m_bNonStrikerARunCompleted);
PER_BALL_VARIABLE(m_bStrikerConsecutiveRun);
PER_BALL_VARIABLE(m_bNonStrikerConsecutiveRun);
PER_BALL_VARIABLE(m_iStrikerScoreForRunning);
PER_BALL_VARIABLE(m_iNonStrikerScoreForRunning);
PER_BALL_VARIABLE(m_CancelRunCounter);
PER_BALL_VARIABLE(m_iBothBatsmanRunCompletedCounter);
PER_BALL_VARIABLE(m_BattingAIRuns);
PER_BALL_VARIABLE(IsBallFieldedAndThrown);
PER_BALL_VARIABLE(IsRunout);
PER_BALL_VARIABLE(m_CloseCallRange);

PER_MATCH_VARIABLE(m_bQueueContinuousRun);
PER_MATCH_VARIABLE(m_ListOfRunningAction);
PER_MATCH_VARIABLE(IsRunoutCloseCall);
PER_MATCH_VARIABLE(OutBatsman);
PER_MATCH_VARIABLE(m_IsStrikerOutOnLastBall);
PER_MATCH_VARIABLE(m_IsNonStrikerOutOnLastBall);
} // namespace CGameSettings
