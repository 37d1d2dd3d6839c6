#include "data/CGameSettings_Shot.h"

#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/Facts.h"
#include "presentation/CAnimationEnums.h"

namespace CGameSettings {
EShotStrategy m_ShotStrategy;
EShotType ShotType;
bool m_IsGroundShot, loftOn;
std::string ShotRegion;
float m_BattingAngle;
bool m_ApplyNewBattedBallVelocity;
Vec3 m_vDirectionalSwipe, m_vecShotStartPos, m_vecShotDirection, m_ShotLocalContactPoint, m_ShotWorldContactPoint;
bool m_StopBallOnRegion;
float StrikersXPositionAlongCrease;
int m_ReplicatedAnimationCountID;
CAnimationEnums::BatsmanAnimation CurrentBatsmanAnimation;
float ballTime, shotDepthTime;
int BlendTreeWeight;
float ShotAnimationWeight;
int AnimationHash;
std::string m_LastBallShotType;
bool m_bIsShotHit;
std::string MajorShot;
EdgeType m_eEdgeParamBackup;

// These variables return to their first value after each ball.
BALL_FACT(m_IsUserChangedShotDirection);
BALL_FACT(m_flastballHitTime);
BALL_FACT(m_BallHitTime);
BALL_FACT(BallCanBeHit);
BALL_FACT(BallAndShotInSameRegion);
BALL_FACT(TimingFeedback, ETimingFeedback::None);
BALL_FACT(ShotProbability, BattingShotProbability::None);
BALL_FACT(m_ExpectedBattingGridName);
BALL_FACT(m_shotData);
BALL_FACT(m_eMissedProbability);
BALL_FACT(m_bShotAnimationPlayed);
BALL_FACT(isFrontFootAnimation);
BALL_FACT(m_BatsmanAnimationTargetSpeed, 1);
BALL_FACT(m_WicketkeeperAnimationTargetSpeed, 1);
BALL_FACT(ScoreScored);
BALL_FACT(m_EMajorShot, EMajorShot::None);
BALL_FACT(m_bBoundaryHit);
BALL_FACT(m_bBallBodyHit);
BALL_FACT(ShotTrajectoryCategory, EBattingShotTrajectoryCategory::None);
BALL_FACT(m_edgeCategory, EdgeCategory::None);
BALL_FACT(EdgeAngle);
BALL_FACT(IsLateEdge, true);
BALL_FACT(m_eEdgeParam, EdgeType::None);
BALL_FACT(m_bEdgeHitProbability);

// This variable returns to its first value when another match begins.
MATCH_FACT(m_ShotAngle);
} // namespace CGameSettings
