#include "data/GameplayConstants.h"
#include "data/FloatMinMax.h"

using Config = GameplayConstants::Config;

float Config::SingleRunTimeFactor = 0.7f;
FloatMinMax Config::TargetRunRateRange{4, 6};
Vec3 Config::WicketPosition{0, 0.78f, 10};
IntMinMax Config::BattingAngleMinMax{0, 180};
IntMinMax Config::IncidentBallSpeedMinMax{20, 90};
IntMinMax Config::BatSwingSpeedMinMax{10, 100};

float Config::Ball::SquareMagnitutudeForRolling = 200;
float Config::Ball::IncreaseFactorSpeedForRolling = 2;
float Config::Ball::StoppingMagnitude = 0.2f;
float Config::Ball::GroundedShotFriction = 1.2f;

FloatMinMax Config::Batting::DefensiveShotPower{15, 19};
FloatMinMax Config::Batting::Power{30, 100};
FloatMinMax Config::Batting::LoftShotPower{25, 125};
FloatMinMax Config::Batting::GroundShotPower{40, 117};
FloatMinMax Config::Batting::RunningSpeed{5, 8};
float Config::Batting::LoftShotProbability = 0;
FloatMinMax Config::Batting::LoftShotElevationAngle{30, 60};
FloatMinMax Config::Batting::GroundShotElevationAngle{5, 10};
float Config::Batting::NormalizedElevationForSpecificShotAnimations = -7;
float Config::Batting::m_MaxShotAffectingPercentageforPlayer = 90;
float Config::Batting::m_MaxShotAffectingPercentageforAI = 15;

FloatMinMax Config::Bowling::DragTimeInMinimap{0.1f, 1.2f};
FloatMinMax Config::Bowling::MiniPitchPointerSpeedLimit{1.4f, 2.268f};
FloatMinMax Config::Bowling::PrecisionPointerSpeedLimit{1, 1.89f};
FloatMinMax Config::Bowling::NormalDeliveryLimitInPercentage{1, 99};
FloatMinMax Config::Bowling::Speed::FastBowler{100, 160};
FloatMinMax Config::Bowling::Speed::MediumBowler{90, 140};
FloatMinMax Config::Bowling::Speed::SpinnerBowler{70, 90};
FloatMinMax Config::Bowling::Spin::FastAndMediumBowler{-6, 6};
FloatMinMax Config::Bowling::Spin::SpinnerBowler{-12, 12};

FloatMinMax Config::WicketKeeperRange::X_Dist{-10, 10};
FloatMinMax Config::WicketKeeperRange::Z_Dist{9, 25};
