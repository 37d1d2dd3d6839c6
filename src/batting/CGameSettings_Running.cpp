#include "data/CGameSettings_Running.h"

#include "batting/CBatsman.h"
#include "data/BattingEnums.h"
#include "data/Facts.h"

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
BALL_FACT(m_bBallHit);
BALL_FACT(m_canBatsmenRun);
BALL_FACT(m_bBatsmanRunningStarted);
BALL_FACT(m_bCancelTheRunNow);
BALL_FACT(m_bBatsmanCrossOverDone);
BALL_FACT(m_bStrikerARunCompleted);
BALL_FACT(m_bNonStrikerARunCompleted);
BALL_FACT(m_bStrikerConsecutiveRun);
BALL_FACT(m_bNonStrikerConsecutiveRun);
BALL_FACT(m_iStrikerScoreForRunning);
BALL_FACT(m_iNonStrikerScoreForRunning);
BALL_FACT(m_CancelRunCounter);
BALL_FACT(m_iBothBatsmanRunCompletedCounter);
BALL_FACT(m_BattingAIRuns);
BALL_FACT(IsBallFieldedAndThrown);
BALL_FACT(IsRunout);
BALL_FACT(m_CloseCallRange);

// These variables return to their first value when another match begins.
MATCH_FACT(m_bQueueContinuousRun);
MATCH_FACT(m_ListOfRunningAction);
MATCH_FACT(IsRunoutCloseCall);
MATCH_FACT(OutBatsman);
MATCH_FACT(m_IsStrikerOutOnLastBall);
MATCH_FACT(m_IsNonStrikerOutOnLastBall);
} // namespace CGameSettings
