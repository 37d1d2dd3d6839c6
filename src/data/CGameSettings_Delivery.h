// The delivery and the ball's flight.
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
extern std::vector<int16_t> m_NoBallsOnBall; // balls of the innings on which the computer will overstep
extern bool m_GoingToBeWideBall;
extern CGameSettings_eBallPitchingRegion CurrentBallPitchingRegion;
extern EBowlingSpeed m_BowlingSpeed;
extern ::BowlingPrecisionRegion m_BowlingPrecisionRegion; // of the user's last delivery
extern CQBModelPlayer_EBowlerType CurrentBowlerType;
extern bool IsBowlerSpinner;
extern float CurrentBowlerAnimTime; // of the run-up
extern bool m_IsBallDetached, isBowlingProjectileUpdating;
extern double m_TimeBallDetachedFromBowlerHand, m_TimeForDelivery; // seconds since the ground was loaded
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

// Flight
extern Vec3 m_GravityVector;
extern float m_ballRadius;
extern float m_MinBounceRoll; // a path no higher than this rolls
extern float m_BounceAt;      // percent of a long throw's way
extern float m_FrictionFactor;
extern float m_BoundaryCheck; // from the centre of the pitch
extern bool IsFirstBounce;    // it has bounced once
extern bool IsFirstBounceOutOfBoundry;
extern float DistanceTravelled;
extern CBallDataVO_eBallBoundryType NetsModeBoundryType;
} // namespace CGameSettings
