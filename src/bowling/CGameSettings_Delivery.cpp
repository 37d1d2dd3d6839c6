#include "data/CGameSettings_Delivery.h"

#include "bowling/BowlingEnums.h"
#include "data/BallEnums.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/ResettableVariables.h"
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

PER_BALL_VARIABLE(m_EBallType, EBallType::NORMAL_BALL);
PER_BALL_VARIABLE(m_GoingToBeWideBall);
PER_BALL_VARIABLE(isBowlingProjectileUpdating);
PER_BALL_VARIABLE(m_SetBallPositionInRightHand);
PER_BALL_VARIABLE(IsFirstBounce);
PER_BALL_VARIABLE(IsFirstBounceOutOfBoundry);

PER_MATCH_VARIABLE(m_bIsFreeHit);
PER_MATCH_VARIABLE(OverComplete);
PER_MATCH_VARIABLE(m_GotHatRick);
PER_MATCH_VARIABLE(Islastballcancelled);
PER_MATCH_VARIABLE(IsLastBallStateDeadBall);
PER_MATCH_VARIABLE(IsLastBallStateDeadBallNetsMode);
PER_MATCH_VARIABLE(IsLastBallStateNoBallNetsMode);
PER_MATCH_VARIABLE(IsLastBallStateWideBallNetsMode);
PER_MATCH_VARIABLE(NetsModeBoundryType);
} // namespace CGameSettings
