/*
 * Turns a bowler's gesture and skills into the path of a delivery. CalcBallTrajectoryOnBowling
 * leads: it scales the skills by precision, finds the release and bounce points and adds the arc
 * between them. It then turns the velocity at the bounce by the spin angle and adds the arcs that
 * follow. IsWide is a separate check on a path that already exists.
 */
#include "netmatch/BowlingLogic.h"

using Tavmo::Foundation::Math::MathEx;
using Tavmo::Foundation::Math::MinMaxRange;

namespace tAvmo::CricketGame {
namespace Data::Scriptables {
DESCRIBE(BowlingConfig, MinLaunchSpeedKmph, MaxLaunchSpeedKmph, MinSpinAngleDegrees, MaxSpinAngleDegrees)

MinMaxRange<float> BowlingConfig::LaunchSpeed() const {
    // Divides by 3.6 to get from km/h to m/s: the default limits of 60 and 140 become about 16.7
    // and 38.9.
    return {MinLaunchSpeedKmph * 0.2777778f, MaxLaunchSpeedKmph * 0.2777778f};
}
} // namespace Data::Scriptables

namespace GameLogic {
using Data::BowlerType;
using Data::PlayerAttributes;
DESCRIBE_ENUM(BowlingPrecisionRegion, Cancel, Early, Perfect, Late, NoBall)
DESCRIBE(BowlerInput, NormalizedBounceOnPitch_xz, NormalizedReleasePositionOnCrease, DragSpeed, DragOffset, PrecisionPercent,
         PrecisionRegion)

BowlingLogic::BowlingLogic(std::shared_ptr<const Data::Scriptables::PitchConfig> pitch,
                           std::shared_ptr<const Data::Scriptables::BowlingConfig> bowling,
                           std::shared_ptr<const Data::Scriptables::BowlerAnimConfig> anims,
                           std::shared_ptr<const Data::Scriptables::BallConfig> ball)
    : m_PitchConfig(std::move(pitch)), m_BowlingConfig(std::move(bowling)), m_AnimConfig(std::move(anims)),
      m_BallConfig(std::move(ball)) {}

PlayerAttributes BowlingLogic::ApplyPrecision(const PlayerAttributes& attributes, const BowlerInput& input) const {
    // Works on a copy, so the bowler's own skills stay as they were. A skill missing from the list
    // below is not affected by precision.
    PlayerAttributes scaled = attributes;
    for (const auto skill :
         {&PlayerAttributes::BowlingSpeed, &PlayerAttributes::BowlingSwing, &PlayerAttributes::BowlingAccuracy})
        scaled.*skill = PlayerAttributes::PercentScaleClamped(attributes.*skill, input.PrecisionPercent);
    return scaled;
}

float BowlingLogic::CalcLaunchSpeed(const PlayerAttributes& attributes, const BowlerInput& input) const {
    // Remap takes the target range first, then the source range. A drag speed of 0.5 with a skill
    // of 80 enters the mapping as 40.
    return MathEx::Remap(m_BowlingConfig->LaunchSpeed(), PlayerAttributes::Rangef(), input.DragSpeed * attributes.BowlingSpeed);
}

float BowlingLogic::CalcSpinAngleFromSwingAttribute(const PlayerAttributes& attributes, const BowlerInput& input,
                                                    BowlerType bowlerType) const {
    const bool isToTheLeft = input.DragOffset < 0;
    // Leg spin to the left and off spin to the right count as against the bowler's turn and get
    // half the swing skill.
    const bool isAgainstHisTurn = bowlerType == (isToTheLeft ? BowlerType::LegSpin : BowlerType::OffSpin);
    const float swing = isAgainstHisTurn ? attributes.BowlingSwing / 2.0f : attributes.BowlingSwing;
    const MinMaxRange<float> spin = m_BowlingConfig->SpinDegrees();
    // The skill is halved, not the angle, so the configured minimum still applies in full. With
    // the default 0 to 12 degrees, swing 80 and offset -0.5, a leg spinner gets 0.5 * 4.8 and
    // returns -2.4; another type gets 0.5 * 9.6 and returns -4.8.
    const float angle = std::abs(input.DragOffset) * Lerp(spin.Min, spin.Max, swing / 100);
    return isToTheLeft ? -angle : angle;
}

Vec3 BowlingLogic::ApplySpinDeviation(const PlayerAttributes& attributes, const BowlerInput& input, BowlerType bowlerType,
                                      Vec3 velocityJustBeforeBounce) const {
    // Turning about the vertical axis changes the heading but neither the speed nor the rate of
    // fall.
    return FromEuler({0, CalcSpinAngleFromSwingAttribute(attributes, input, bowlerType), 0}) * velocityJustBeforeBounce;
}

bool BowlingLogic::IsWide(const BallTrajectory& trajectory, Ref<Entities::PlayerEntity>) const {
    int arcIndex = 0;
    float time = 0, fromStart = 0;
    if (!trajectory.TryFindArcThatIntesectsZPlane(m_PitchConfig->StumpsBoundsFar().Centre.z, arcIndex, time, fromStart))
        return false;
    // If the ball stops short of the stumps, `time` is infinite and the position is NaN. The comparison is then false: no wide.
    return std::abs(trajectory[arcIndex].CalcPosition(time).x) >= m_PitchConfig->m_WideOffsetFromStump;
}

void BowlingLogic::CalcBallTrajectoryOnBowling(const CalcBallTrajectoryOnBowlingOptions& options,
                                               BallTrajectory& inOutTrajectory) const {
    const BowlerInput& input = options.Input;
    Data::BowlerAnim runUp;
    // This check comes before the first arc is added, so a throw leaves the caller's trajectory
    // untouched.
    if (!m_AnimConfig->TryGet(options.BowlerType, options.BowlerHand, runUp))
        throw std::runtime_error("Could not find anim config for type=" + NameOf(options.BowlerType) +
                                 " and hand=" + NameOf(options.BowlerHand));
    const PlayerAttributes attributes = ApplyPrecision(options.Attributes, input);
    const Vec2 pitched = m_PitchConfig->NormalizedToPointOnPitch(input.NormalizedBounceOnPitch_xz);
    const Vec3 release = runUp.TransformedBallReleasePosition(
        m_PitchConfig->GetPositionOnBowlingCreaseFromNormalized(input.NormalizedReleasePositionOnCrease));
    // The y of `pitched` is the pitch's z. The ball's centre is one radius above the ground when
    // the ball touches it, hence the height of the target.
    inOutTrajectory.AddBowlerLaunchArc(release, {pitched.x, m_BallConfig->m_BallRadius, pitched.y},
                                       CalcLaunchSpeed(attributes, input));
    // The last arc is the launch arc only at this point, so its final velocity must be read before
    // the arcs after the bounce are added.
    const Vec3 velocity = ListUtils::LastItem(inOutTrajectory).FinalVelocity();
    inOutTrajectory.AddArcsTillBounceAndRoll(ApplySpinDeviation(attributes, input, options.BowlerType, velocity));
}
} // namespace GameLogic
} // namespace tAvmo::CricketGame
