/*
 * Decides whether a shot meets the ball and, if so, computes the new path.
 * EvaluateBatHitWillHappen finds where the ball crosses the striker's plane, then checks the reach
 * and the timing. Its result goes to CalcBallTrajectoryAfterHit, which needs the same, unchanged
 * trajectory, because the result refers to an arc by index. The object keeps only configurations,
 * so calls do not affect each other.
 */
#include "netmatch/BattingLogic.h"

namespace tAvmo::CricketGame {
namespace Data::Scriptables {
DESCRIBE(BattingConfig, MinBallSpeedOffBatKmph, MaxBallSpeedOffBatKmph, MinLoftShotElevationDegrees, MaxLoftShotElevationDegrees,
         MinGroundShotElevationDegrees, MaxGroundShotElevationDegrees)
}

namespace GameLogic {
namespace {
// Skill and timing multiply, so neither makes up for the other. Half the maximum skill with a
// timing of 0.5 gives a quarter of the range: for the default speeds, 70 + 94 / 4 = 93.5 km/h.
float ScaleBySkill(Data::Scriptables::BattingConfig::Range range, uint16_t skill, float timing) {
    return Lerp(range.Min, range.Max, static_cast<float>(skill) * timing / Data::PlayerAttributes::Maxf);
}
} // namespace

BattingLogic::BattingLogic(std::shared_ptr<const Data::Scriptables::BattingConfig> batting,
                           std::shared_ptr<const Data::Scriptables::StrikerGridRegionsConfig> grid,
                           std::shared_ptr<const Data::Scriptables::StrikerTimeRegionsConfig> timing,
                           std::shared_ptr<const Data::Scriptables::PitchConfig> pitch)
    : m_BattingConfig(std::move(batting)), m_GridRegions(std::move(grid)), m_TimingRegions(std::move(timing)),
      m_PitchConfig(std::move(pitch)) {}

bool BattingLogic::EvaluateBatHitWillHappen(const CalcBallTrajectoryAfterBatHitOptions& options,
                                            const BallTrajectory& ballTrajectory, WillBatHitHappenResult& result) const {
    // Clears what an earlier call left behind. When the method returns false, the fields found up
    // to that point stay filled, so only the return value tells whether there is a hit.
    result = {};
    const StrikerInput& input = options.Input;
    int arcIndex = 0;
    float time = 0;
    if (!ballTrajectory.TryFindArcThatIntesectsZPlane(input.StrikerPosition_z, arcIndex, time)) return false;
    result.IntersectingArcIndex = arcIndex;
    result.IntersectingArcTime = time;
    result.HitPosition = ballTrajectory[arcIndex].CalcPosition(time);
    result.HitRegion = m_GridRegions->FindContainingRegion(result.HitPosition, input.StrikerPosition_x,
                                                           options.StrikerHand == Data::PlayerHand::Left);
    if (result.HitRegion == StrikerGridRegion::None) return false;
    // Timing is judged by where the ball is when the shot is played, not by where it crosses the
    // striker's plane. This call also fills ShotTiming, which later scales speed and elevation.
    result.ShotTimingRegion =
        m_TimingRegions->FindTimeRegionFromBallZ(input.BallPosition_z, m_PitchConfig->PitchMin_z(), m_PitchConfig->PitchLength(),
                                                 options.Attributes.BattingTiming, result.ShotTiming);
    // A shot played too early or too late misses, even where the ball's path crosses the bat.
    return result.ShotTimingRegion >= StrikerTimeRegion::Early && result.ShotTimingRegion <= StrikerTimeRegion::Late;
}

void BattingLogic::CalcBallTrajectoryAfterHit(const CalcBallTrajectoryAfterBatHitOptions& options,
                                              const WillBatHitHappenResult& hitResult, BallTrajectory& inOutTrajectory) const {
    const float speed = CalcShotSpeed(hitResult.HitRegion, hitResult.ShotTiming, options.Attributes);
    const float elevation =
        CalcShotElevation(hitResult.HitRegion, hitResult.ShotTiming, options.Attributes, options.Input.IsGroundShot);
    const Vec3 direction = CalcShotDirection(options.Input.ShotDirectionDegrees, elevation, options.StrikerHand);
    // The old path stays up to the contact, so the ball still travels to the bat first. For a hit
    // 0.1 s into arc 1, that arc is cut there and the hit becomes arc 2. Trimming later would
    // remove the new arcs as well.
    inOutTrajectory.Trim(hitResult.IntersectingArcIndex, hitResult.IntersectingArcTime);
    inOutTrajectory.AddBatHitArc(hitResult.HitPosition, direction * speed, options.Striker);
    inOutTrajectory.AddArcsTillBounceAndRoll();
}

float BattingLogic::CalcShotSpeed(StrikerGridRegion, float shotTiming, const Data::PlayerAttributes& strikerAttributes) const {
    return ScaleBySkill(m_BattingConfig->BallSpeedOffBat(), strikerAttributes.BattingPower, shotTiming);
}

float BattingLogic::CalcShotElevation(StrikerGridRegion, float shotTiming, const Data::PlayerAttributes& strikerAttributes,
                                      bool isGroundShot) const {
    const auto range = isGroundShot ? m_BattingConfig->GroundShotElevationDegrees() : m_BattingConfig->LoftShotElevationDegrees();
    // By default, a ground shot leaves at -10 degrees for a share of 0, at 5 for 0.5 and at 20 for
    // 1. Below zero, the ball is hit down into the ground.
    return ScaleBySkill(range, strikerAttributes.BattingElevation, shotTiming);
}

Vec3 BattingLogic::CalcShotDirection(float shotDirectionDegrees, float shotElevation, Data::PlayerHand strikerHand) const {
    // Directions are given as for a right-handed batsman and mirrored for a left-handed one.
    const float turn = strikerHand == Data::PlayerHand::Left ? -shotDirectionDegrees : shotDirectionDegrees;
    // The result has length 1, so multiplying it by the speed gives exactly that speed. An
    // elevation of 30 degrees without a turn gives about (0, 0.5, -0.87).
    return Normalised(FromEuler({shotElevation, turn, 0}) * Vec3(0, 0, -1));
}
} // namespace GameLogic
} // namespace tAvmo::CricketGame
