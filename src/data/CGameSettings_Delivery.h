// The delivery and the flight of the ball
#pragma once

class BallBatHitRPCModel;
enum class BowlingPrecisionRegion;
enum class CBallDataVO_eBallBoundryType;
enum class CGameSettings_EBallType;
enum class CGameSettings_eBallPitchingRegion;
enum class CQBModelPlayer_EBowlerType;
enum class EBowlingSpeed;

namespace CGameSettings {
extern CGameSettings_EBallType m_EBallType;
extern bool m_bIsFreeHit;
extern std::vector<int16_t> m_NoBallsOnBall; // numbers of the balls in this innings for which the AI bowler oversteps the crease
extern bool m_GoingToBeWideBall;
extern CGameSettings_eBallPitchingRegion CurrentBallPitchingRegion;
extern EBowlingSpeed m_BowlingSpeed;
extern ::BowlingPrecisionRegion m_BowlingPrecisionRegion; // where the user stopped the precision meter for the last delivery
extern CQBModelPlayer_EBowlerType CurrentBowlerType;
extern bool IsBowlerSpinner;
extern float CurrentBowlerAnimTime; // duration of the run-up in seconds
extern bool m_IsBallDetached, isBowlingProjectileUpdating;
extern double m_TimeBallDetachedFromBowlerHand, m_TimeForDelivery; // points in time, in seconds since the scene was loaded
extern Vec3 m_vBallStartPos;
extern bool m_UseBowlerAnimationData;
extern float m_fDistaceToTestForEndPoint;
extern Vec3 SecondTrajectoryEndPostion;
extern float SweetSpotPct_BowlingPrecisionMeter;
extern bool m_SetCheatForBowlingToBowlSpecificPosition;
extern Vec3 m_CheatBouncePosition;
extern float m_CheatBallSpeed, m_CheatBallSpin;
extern bool m_SetBallPositionInRightHand;
extern Vec3 BallReleasePositionForMultiplayer;
extern std::shared_ptr<BallBatHitRPCModel> m_ShotModelData;
extern bool OverComplete, m_GotHatRick, Islastballcancelled, IsLastBallStateDeadBall, IsLastBallStateDeadBallNetsMode;
extern bool IsLastBallStateNoBallNetsMode, IsLastBallStateWideBallNetsMode;

extern Vec3 m_GravityVector;
extern float m_ballRadius;
extern float m_MinBounceRoll; // metres; a ball that would bounce no higher than this rolls instead
extern float m_BounceAt;      // a long throw bounces after this percentage of its distance
extern float m_FrictionFactor;
extern float m_BoundaryCheck; // distance of the boundary from the centre of the pitch, in metres
extern bool IsFirstBounce;    // the ball has bounced at least once since the shot
extern bool IsFirstBounceOutOfBoundry;
extern float DistanceTravelled;
extern CBallDataVO_eBallBoundryType NetsModeBoundryType;
} // namespace CGameSettings
