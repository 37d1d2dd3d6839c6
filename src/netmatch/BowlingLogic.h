// Computes the speed, spin and path of a delivery from the bowler's gesture and skills.
#pragma once
#include "netmatch/BallTrajectory.h"
#include "netmatch/BowlerAnim.h"
#include "netmatch/GroundConfigs.h"

namespace tAvmo::CricketGame::Data::Scriptables {
// The limits are kept in km/h, while the trajectory code works in m/s, so read speeds through
// LaunchSpeed().
struct BowlingConfig {
    float MinLaunchSpeedKmph = 60, MaxLaunchSpeedKmph = 140;
    // A swing skill of 0 gives the minimum and 100 the maximum, before the drag offset scales it.
    // With the defaults, skill 50 and a full offset give 6 degrees.
    float MinSpinAngleDegrees = 0, MaxSpinAngleDegrees = 12;
    Tavmo::Foundation::Math::MinMaxRange<float> LaunchSpeed() const; // in m/s
    Tavmo::Foundation::Math::MinMaxRange<float> SpinDegrees() const { return {MinSpinAngleDegrees, MaxSpinAngleDegrees}; }
};
} // namespace tAvmo::CricketGame::Data::Scriptables

namespace tAvmo::CricketGame::GameLogic {
enum class BowlingPrecisionRegion { Cancel, Early, Perfect, Late, NoBall };

// What the bowler's gesture amounts to. BowlingLogic reads PrecisionPercent but not
// PrecisionRegion, so the region alone does not change a delivery.
struct BowlerInput {
    // Holds the pitch's x and z in its x and y; PitchConfig turns it into a point on the pitch.
    Vec2 NormalizedBounceOnPitch_xz{0};
    float NormalizedReleasePositionOnCrease = 0;
    float DragSpeed = 0;  // factor for the bowler's speed skill
    float DragOffset = 0; // -1 to 1: direction and strength of the spin
    // Scales the speed, swing and accuracy skills. It starts at 0, so it must be set for the
    // skills to count.
    uint16_t PrecisionPercent = 0;
    BowlingPrecisionRegion PrecisionRegion{};
};

// Type and hand together pick the recorded run-up, and the type also decides which way the spin is
// weaker.
struct CalcBallTrajectoryOnBowlingOptions {
    Data::BowlerType BowlerType{};
    Data::PlayerHand BowlerHand{};
    Data::PlayerAttributes Attributes;
    BowlerInput Input;
};

// Keeps no state between deliveries: the methods are const and work from their arguments and the
// configs.
class BowlingLogic {
public:
    using PlayerAttributes = Data::PlayerAttributes;
    BowlingLogic(std::shared_ptr<const Data::Scriptables::PitchConfig> pitch,
                 std::shared_ptr<const Data::Scriptables::BowlingConfig> bowling,
                 std::shared_ptr<const Data::Scriptables::BowlerAnimConfig> anims,
                 std::shared_ptr<const Data::Scriptables::BallConfig> ball);
    // The methods below do not apply precision themselves. Pass them the result of this one, and
    // apply it once, or the skills are scaled twice.
    PlayerAttributes ApplyPrecision(const PlayerAttributes& attributes, const BowlerInput& input) const;
    float CalcLaunchSpeed(const PlayerAttributes& attributes, const BowlerInput& input) const; // returns the ball's speed in m/s
    float CalcSpinAngleFromSwingAttribute(const PlayerAttributes& attributes, const BowlerInput& input,
                                          Data::BowlerType bowlerType) const;
    Vec3 ApplySpinDeviation(const PlayerAttributes& attributes, const BowlerInput& input, Data::BowlerType bowlerType,
                            Vec3 velocityJustBeforeBounce) const;
    // The limits are fixed: where the striker stands makes no difference.
    bool IsWide(const BallTrajectory& trajectory, Ref<Entities::PlayerEntity> striker) const;
    // Throws std::runtime_error if no run-up is recorded for the bowler's type and hand.
    void CalcBallTrajectoryOnBowling(const CalcBallTrajectoryOnBowlingOptions& options, BallTrajectory& inOutTrajectory) const;

private:
    // The configs are shared with other owners and are read-only here.
    std::shared_ptr<const Data::Scriptables::PitchConfig> m_PitchConfig;
    std::shared_ptr<const Data::Scriptables::BowlingConfig> m_BowlingConfig;
    std::shared_ptr<const Data::Scriptables::BowlerAnimConfig> m_AnimConfig;
    std::shared_ptr<const Data::Scriptables::BallConfig> m_BallConfig;
};
} // namespace tAvmo::CricketGame::GameLogic
