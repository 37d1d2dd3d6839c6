// How far the batsmen have run between the wickets at the current ball, and whether one was run out
#pragma once

class CBatsman;
struct BatsmenInput;

namespace CGameSettings {
extern bool m_bBallHit, m_canBatsmenRun, m_bBatsmanRunningStarted, m_bCancelTheRunNow, m_bBatsmanCrossOverDone;
extern bool m_bStrikerARunCompleted, m_bNonStrikerARunCompleted, m_bStrikerConsecutiveRun, m_bNonStrikerConsecutiveRun;
extern bool m_bQueueContinuousRun;
extern int m_iStrikerScoreForRunning, m_iNonStrikerScoreForRunning, m_CancelRunCounter, m_iBothBatsmanRunCompletedCounter;
extern int m_BattingAIRuns;
extern bool IsBallFieldedAndThrown;
extern std::vector<BatsmenInput> m_ListOfRunningAction;
extern float m_RunCompleteAnimationTime;
extern Vec3 m_CNonStrikerEndAnimationShiftPosition, m_NonStrikerEndCreasePosition, m_StrikerEndCreasePosition;
extern Vec3 m_BatsmanPositionOnUmpireFocus;
extern bool IsRunout, IsRunoutCloseCall, m_CloseCallRange;
// The fielders appeal if a batsman is run out by at most this many metres, and celebrate at once if it is more. The closest calls
// go to the third umpire.
extern float m_RunoutCloseCallCloseRange;
extern float m_RunoutCloseCallCloseStartRange, m_RunoutCloseCallCloseEndRange;
extern Ref<CBatsman> OutBatsman;
extern bool m_IsStrikerOutOnLastBall, m_IsNonStrikerOutOnLastBall;
} // namespace CGameSettings
