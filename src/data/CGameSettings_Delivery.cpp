#include "data/CGameSettings_Delivery.h"

#include "bowling/BowlingEnums.h"
#include "data/BallEnums.h"
#include "data/BallFact.h"
#include "data/CQBModelPlayerEnums.h"
#include "multiplayer/BallBatHitRPCModel.h"
#include "scoring/ScoringEnums.h"

namespace CGameSettings {
bool m_bIsFreeHit;
std::vector<int16_t> m_NoBallsOnBall;
eBallPitchingRegion CurrentBallPitchingRegion = eBallPitchingRegion::None;
EBowlingSpeed m_BowlingSpeed;
BowlingPrecisionRegion m_BowlingPrecisionRegion = ::BowlingPrecisionRegion::None;
CQBModelPlayer_EBowlerType CurrentBowlerType;
bool IsBowlerSpinner;
float CurrentBowlerAnimTime;
bool m_IsBallDetached;
float m_TimeBallDetachedFromBowlerHand, m_TimeForDelivery;
Vec3 m_vBallStartPos;
bool m_UseBowlerAnimationData = true;
float m_fDistaceToTestForEndPoint = 12;
Vec3 SecondTrajectoryEndPostion = {-0.55f, 0.9f, 10.5f};
float SweetSpotPct_BowlingPrecisionMeter;
bool m_SetCheatForBowlingToBowlSpecificPosition;
Vec3 m_CheatBouncePosition = {0, 0, 10};
float m_CheatBallSpeed = 110;
float m_CheatBallSpin = 2;
Vec3 BallReleasePositionForMultiplayer;
std::shared_ptr<BallBatHitRPCModel> m_ShotModelData;
bool OverComplete, m_GotHatRick, Islastballcancelled, IsLastBallStateDeadBall, IsLastBallStateDeadBallNetsMode,
    IsLastBallStateNoBallNetsMode, IsLastBallStateWideBallNetsMode;
Vec3 m_GravityVector = {0, -9.81f, 0};
float m_ballRadius = 0.04f;
float m_MinBounceRoll = 0.08f;
float m_BounceAt = 88;
float m_FrictionFactor = 0.7f;
float m_BoundaryCheck = 99;
float DistanceTravelled;
CBallDataVO_eBallBoundryType NetsModeBoundryType;

// Forgotten after each ball
BALL_FACT(m_EBallType, EBallType::NORMAL_BALL);
BALL_FACT(m_GoingToBeWideBall);
BALL_FACT(isBowlingProjectileUpdating);
BALL_FACT(m_SetBallPositionInRightHand);
BALL_FACT(IsFirstBounce);
BALL_FACT(IsFirstBounceOutOfBoundry);
} // namespace CGameSettings
