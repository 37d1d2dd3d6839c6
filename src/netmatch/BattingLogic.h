#pragma once
#include "netmatch/BallTrajectory.h"
#include "netmatch/GroundConfigs.h"
#include "netmatch/PlayerRecords.h"
#include "netmatch/StrikerRegions.h"

namespace tAvmo::CricketGame::Data::Scriptables {
struct BattingConfig {
    using Range = Tavmo::Foundation::Math::MinMaxRange<float>;
    float MinBallSpeedOffBatKmph = 70, MaxBallSpeedOffBatKmph = 164;
    float MinLoftShotElevationDegrees = 25, MaxLoftShotElevationDegrees = 45;
    float MinGroundShotElevationDegrees = -10, MaxGroundShotElevationDegrees = 20;
    // in m/s
    Range BallSpeedOffBat() const { return {MinBallSpeedOffBatKmph * 0.2777778f, MaxBallSpeedOffBatKmph * 0.2777778f}; }
    Range LoftShotElevationDegrees() const { return {MinLoftShotElevationDegrees, MaxLoftShotElevationDegrees}; }
    Range GroundShotElevationDegrees() const { return {MinGroundShotElevationDegrees, MaxGroundShotElevationDegrees}; }
};
} // namespace tAvmo::CricketGame::Data::Scriptables

namespace tAvmo::CricketGame::GameLogic {
struct StrikerInput { // positions and choices at the moment of the shot
    float StrikerPosition_x = 0, StrikerPosition_z = 0;
    float ShotDirectionDegrees = 0; // 0 is straight back past the bowler
    float BallPosition_z = 0;
    bool IsGroundShot = false;
    bool IsLoftShot() const { return !IsGroundShot; }
};

struct CalcBallTrajectoryAfterBatHitOptions {
    Data::PlayerHand StrikerHand{};
    Data::PlayerAttributes Attributes;
    StrikerInput Input;
    Ref<Entities::PlayerEntity> Striker;
};

struct WillBatHitHappenResult {
    int IntersectingArcIndex = 0;
    float IntersectingArcTime = 0;
    Vec3 HitPosition{0};
    StrikerGridRegion HitRegion{};
    StrikerTimeRegion ShotTimingRegion{};
    float ShotTiming = 0;
};

class BattingLogic {
public:
    BattingLogic(std::shared_ptr<const Data::Scriptables::BattingConfig> batting,
                 std::shared_ptr<const Data::Scriptables::StrikerGridRegionsConfig> grid,
                 std::shared_ptr<const Data::Scriptables::StrikerTimeRegionsConfig> timing,
                 std::shared_ptr<const Data::Scriptables::PitchConfig> pitch);
    bool EvaluateBatHitWillHappen(const CalcBallTrajectoryAfterBatHitOptions& options, const BallTrajectory& ballTrajectory,
                                  WillBatHitHappenResult& result) const;
    // Replaces the rest of the ball's path by its flight off the bat, which begins where the ball passes the striker.
    void CalcBallTrajectoryAfterHit(const CalcBallTrajectoryAfterBatHitOptions& options, const WillBatHitHappenResult& hitResult,
                                    BallTrajectory& inOutTrajectory) const;
    // `shotTiming` and the batsman's skill decide how fast and how high the ball flies. `shotQuality`, the region in which the
    // bat meets the ball, is ignored.
    float CalcShotSpeed(StrikerGridRegion shotQuality, float shotTiming, const Data::PlayerAttributes& strikerAttributes) const;
    float CalcShotElevation(StrikerGridRegion shotQuality, float shotTiming, const Data::PlayerAttributes& strikerAttributes,
                            bool isGroundShot) const;
    Vec3 CalcShotDirection(float shotDirectionDegrees, float shotElevation, Data::PlayerHand strikerHand) const;

private:
    std::shared_ptr<const Data::Scriptables::BattingConfig> m_BattingConfig;
    std::shared_ptr<const Data::Scriptables::StrikerGridRegionsConfig> m_GridRegions;
    std::shared_ptr<const Data::Scriptables::StrikerTimeRegionsConfig> m_TimingRegions;
    std::shared_ptr<const Data::Scriptables::PitchConfig> m_PitchConfig;
};
} // namespace tAvmo::CricketGame::GameLogic
