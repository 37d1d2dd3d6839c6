// The ball's path is computed ahead whenever something acts on the ball: arcs of constant acceleration with known durations, up
// to the moment at which the ball comes to rest.
#pragma once
#include "netmatch/StateTimeline.h"
#include "platform/maths/Maths.h"

namespace tAvmo::CricketGame::Entities {
class PlayerEntity;
}
namespace tAvmo::CricketGame::Data::Scriptables {
struct BallConfig {
    float m_BallRadius = 0.03565f; // metres; also the height of the ball's centre when it touches the ground
    float m_Gravity = -9.81f;
    float m_BounceDamp_y = 0.8f, m_BounceDamp_xz = 0.99f; // shares of the speed that remain after a bounce
    float m_BallRollSpeedKmph = 50;                       // below this speed, the ball rolls instead of bouncing
    float m_RollDeceleration = -3.5f;

    float BallRadius() const { return m_BallRadius; }
    float RollDeceleration() const { return m_RollDeceleration; }
    float BallRollSpeedSqr() const;
    Vec3 Gravity() const { return {0, m_Gravity, 0}; }
    Vec3 BounceDamp() const { return {m_BounceDamp_xz, m_BounceDamp_y, m_BounceDamp_xz}; }
};
} // namespace tAvmo::CricketGame::Data::Scriptables

namespace tAvmo::CricketGame::GameLogic {
enum class BallTrajectoryArcType : uint8_t { None, Attached, Launch, BatHit, Bounce, Roll, Rest };

struct BallTrajectoryArc {
    BallTrajectoryArcType Type{};
    Vec3 InitialPosition{0}, InitialVelocity{0}, Acceleration{0};
    float Duration = 0;
    Ref<Entities::PlayerEntity> AttachedTo; // the player who holds the ball; an attached arc has no motion of its own
    Ref<Entities::PlayerEntity> Striker;    // the batsman who hit the ball
    Vec3 CalcPosition(float t) const { return InitialPosition + InitialVelocity * t + Acceleration * (t * t / 2); }
    Vec3 CalcVelocity(float t) const { return InitialVelocity + Acceleration * t; }
    Vec3 FinalPosition() const { return CalcPosition(Duration); }
    Vec3 FinalVelocity() const { return CalcVelocity(Duration); }
    bool operator==(const BallTrajectoryArc&) const = default;
};

class BallTrajectory : public StateTimeline<BallTrajectoryArc> {
public:
    static constexpr int InitialCapacity = 60;
    using BallConfig = Data::Scriptables::BallConfig;
    BallTrajectory() : BallTrajectory(nullptr) {}
    explicit BallTrajectory(std::shared_ptr<const BallConfig> config)
        : StateTimeline(InitialCapacity), m_BallConfig(std::move(config)) {}
    BallTrajectory(std::shared_ptr<const BallConfig> config, std::shared_ptr<List> arcs)
        : StateTimeline(std::move(arcs)), m_BallConfig(std::move(config)) {}

    void AddBowlerLaunchArc(Vec3 launchPosition, Vec3 finalBouncePosition, float launchSpeed);
    void AddBatHitArc(Vec3 hitPosition, Vec3 ballVelocityOffBat, Ref<Entities::PlayerEntity> striker);
    // Adds the arcs in which the ball bounces, rolls and comes to rest, starting where the last arc ends.
    void AddArcsTillBounceAndRoll(Vec3 velocityJustBeforeBounce);
    void AddArcsTillBounceAndRoll() { AddArcsTillBounceAndRoll(ListUtils::LastItem(*this).FinalVelocity()); }
    void AddBounceArc(Vec3 initialVelocity, Vec3 bouncePosition);
    void AddBounceRollAndRestArcs(Vec3 initialVelocity, Vec3 bouncePosition);

    // Finds where the ball crosses the plane at `z`, which must lie ahead of the ball. If the ball stops short of the plane, the
    // result is the last arc, in which the ball rests, with an infinite time.
    bool TryFindArcThatIntesectsZPlane(float z, int& arcIndex, float& secondsIntoArc) const;
    bool TryFindArcThatIntesectsZPlane(float z, int& arcIndex, float& secondsIntoArc, float& secondsFromStart) const;
    std::vector<Vec3> CalcPoints(int maxArcs, int resolutionPartsOfOneSecond) const; // for debug drawing

private:
    const BallConfig& Ball() const;
    Vec3 BounceDamp() const;
    std::shared_ptr<const BallConfig> m_BallConfig;
};
} // namespace tAvmo::CricketGame::GameLogic
