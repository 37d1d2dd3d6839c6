#include "data/CGameSettings_Delivery.h"

#include "bowling/BowlingEnums.h"
#include "data/BallEnums.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/Facts.h"
#include "multiplayer/BallBatHitRPCModel.h"
#include "scoring/ScoringEnums.h"

namespace CGameSettings {
std::vector<int16_t> m_NoBallsOnBall;
eBallPitchingRegion CurrentBallPitchingRegion = eBallPitchingRegion::None;
EBowlingSpeed m_BowlingSpeed;
BowlingPrecisionRegion m_BowlingPrecisionRegion = ::BowlingPrecisionRegion::None;
CQBModelPlayer_EBowlerType CurrentBowlerType;
bool IsBowlerSpinner;
float CurrentBowlerAnimTime;
bool m_IsBallDetached;
double m_TimeBallDetachedFromBowlerHand, m_TimeForDelivery;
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
Vec3 m_GravityVector = {0, -9.81f, 0};
float m_ballRadius = 0.04f;
float m_MinBounceRoll = 0.08f;
float m_BounceAt = 88;
float m_FrictionFactor = 0.7f;
float m_BoundaryCheck = 99;
float DistanceTravelled;

// Reset after each ball
BALL_FACT(m_EBallType, EBallType::NORMAL_BALL);
BALL_FACT(m_GoingToBeWideBall);
BALL_FACT(isBowlingProjectileUpdating);
BALL_FACT(m_SetBallPositionInRightHand);
BALL_FACT(IsFirstBounce);
BALL_FACT(IsFirstBounceOutOfBoundry);

// Reset when another match begins
MATCH_FACT(m_bIsFreeHit);
MATCH_FACT(OverComplete);
MATCH_FACT(m_GotHatRick);
MATCH_FACT(Islastballcancelled);
MATCH_FACT(IsLastBallStateDeadBall);
MATCH_FACT(IsLastBallStateDeadBallNetsMode);
MATCH_FACT(IsLastBallStateNoBallNetsMode);
MATCH_FACT(IsLastBallStateWideBallNetsMode);
MATCH_FACT(NetsModeBoundryType);
} // namespace CGameSettings
