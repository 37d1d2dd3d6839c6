#include "data/CGameSettings_Shot.h"

#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/ResettableVariables.h"
#include "presentation/CAnimationEnums.h"

namespace CGameSettings {
EShotType ShotType;
bool m_IsGroundShot;
std::string ShotRegion;
float m_BattingAngle;
bool m_ApplyNewBattedBallVelocity;
Vec3 m_vDirectionalSwipe, m_vecShotStartPos, m_vecShotDirection, m_ShotLocalContactPoint, m_ShotWorldContactPoint;
bool m_StopBallOnRegion;
float StrikersXPositionAlongCrease;
int m_ReplicatedAnimationCountID;
CAnimationEnums::BatsmanAnimation CurrentBatsmanAnimation;
float shotDepthTime;
int BlendTreeWeight;
float ShotAnimationWeight;
int AnimationHash;
std::string m_LastBallShotType;
bool m_bIsShotHit;
std::string MajorShot;
EdgeType m_eEdgeParamBackup;

// These variables return to their first value after each ball.
PER_BALL_VARIABLE(m_ShotStrategy);
PER_BALL_VARIABLE(loftOn);
PER_BALL_VARIABLE(m_IsUserChangedShotDirection);
PER_BALL_VARIABLE(m_flastballHitTime);
PER_BALL_VARIABLE(m_BallHitTime);
PER_BALL_VARIABLE(ballTime);
PER_BALL_VARIABLE(BallCanBeHit);
PER_BALL_VARIABLE(BallAndShotInSameRegion);
PER_BALL_VARIABLE(TimingFeedback, ETimingFeedback::None);
PER_BALL_VARIABLE(ShotProbability, BattingShotProbability::None);
PER_BALL_VARIABLE(m_ExpectedBattingGridName);
PER_BALL_VARIABLE(m_shotData);
PER_BALL_VARIABLE(m_eMissedProbability);
PER_BALL_VARIABLE(m_bShotAnimationPlayed);
PER_BALL_VARIABLE(isFrontFootAnimation);
PER_BALL_VARIABLE(m_BatsmanAnimationTargetSpeed, 1);
PER_BALL_VARIABLE(m_WicketkeeperAnimationTargetSpeed, 1);
PER_BALL_VARIABLE(ScoreScored);
PER_BALL_VARIABLE(m_EMajorShot, EMajorShot::None);
PER_BALL_VARIABLE(m_bBoundaryHit);
PER_BALL_VARIABLE(m_bBallBodyHit);
PER_BALL_VARIABLE(ShotTrajectoryCategory, EBattingShotTrajectoryCategory::None);
PER_BALL_VARIABLE(m_edgeCategory, EdgeCategory::None);
PER_BALL_VARIABLE(EdgeAngle);
PER_BALL_VARIABLE(IsLateEdge, true);
PER_BALL_VARIABLE(m_eEdgeParam, EdgeType::None);
PER_BALL_VARIABLE(m_bEdgeHitProbability);

PER_MATCH_VARIABLE(m_ShotAngle);
} // namespace CGameSettings
