// The batsman's shot at the current ball: aim, timing, contact and result
#pragma once

enum class CAnimationEnums_BatsmanAnimation;
enum class CGameSettings_BattingShotProbability;
enum class CGameSettings_EBattingShotTrajectoryCategory;
enum class CGameSettings_EMajorShot;
enum class CGameSettings_EShotStrategy;
enum class CGameSettings_EShotType;
enum class CGameSettings_ETimingFeedback;
enum class CGameSettings_EdgeCategory;
enum class CGameSettings_EdgeType;
struct CHitRegionInUse_ShotData;

namespace CGameSettings {
extern CGameSettings_EShotStrategy m_ShotStrategy; // what the AI's batsman intends to do with the ball
extern CGameSettings_EShotType ShotType;
extern bool m_IsGroundShot;
extern bool loftOn;
extern std::string ShotRegion;
extern float m_ShotAngle, m_BattingAngle;
extern bool m_ApplyNewBattedBallVelocity;
extern bool m_IsUserChangedShotDirection; // the user has aimed with the joystick
extern Vec3 m_vDirectionalSwipe, m_vecShotStartPos, m_vecShotDirection, m_ShotLocalContactPoint, m_ShotWorldContactPoint;
extern float m_flastballHitTime, m_BallHitTime;
extern bool BallCanBeHit, BallAndShotInSameRegion;
extern bool m_StopBallOnRegion; // true from the shot on: the ball's marker on the timing meter stands still
extern CGameSettings_ETimingFeedback TimingFeedback;
extern CGameSettings_BattingShotProbability ShotProbability;
extern std::string m_ExpectedBattingGridName;
extern CHitRegionInUse_ShotData m_shotData;
extern bool m_eMissedProbability, m_bShotAnimationPlayed, isFrontFootAnimation;
extern float StrikersXPositionAlongCrease, m_BatsmanAnimationTargetSpeed, m_WicketkeeperAnimationTargetSpeed;
extern int m_ReplicatedAnimationCountID;
extern CAnimationEnums_BatsmanAnimation CurrentBatsmanAnimation; // stored for the replay, like all up to `AnimationHash`
extern float ballTime, shotDepthTime;
extern int BlendTreeWeight;
extern float ShotAnimationWeight;
extern int AnimationHash;
extern std::string m_LastBallShotType;
extern int16_t ScoreScored;
extern bool m_bIsShotHit;
extern CGameSettings_EMajorShot m_EMajorShot;
extern std::string MajorShot; // never set, so always ""
extern bool m_bBoundaryHit, m_bBallBodyHit;
extern CGameSettings_EBattingShotTrajectoryCategory ShotTrajectoryCategory;
extern CGameSettings_EdgeCategory m_edgeCategory;
extern float EdgeAngle;
extern bool IsLateEdge;
extern CGameSettings_EdgeType m_eEdgeParam, m_eEdgeParamBackup;
extern bool m_bEdgeHitProbability;
} // namespace CGameSettings
