// The ball's way is planned whenever something acts on it: arcs of constant acceleration, each of a known duration, down to the
// moment it comes to rest.
#pragma once
#include "netmatch/StateTimeline.h"
#include "platform/maths/Maths.h"

namespace tAvmo::CricketGame::Entities {
class PlayerEntity;
}
namespace tAvmo::CricketGame::Data::Scriptables {
struct BallConfig {
    float m_BallRadius = 0.03565f; // the height at which it touches the ground
    float m_Gravity = -9.81f;
    float m_BounceDamp_y = 0.8f, m_BounceDamp_xz = 0.99f; // what a bounce leaves of its speed
    float m_BallRollSpeedKmph = 50;                       // no faster than this, it rolls instead of bouncing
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
    Ref<Entities::PlayerEntity> AttachedTo; // who holds the ball: an attached arc has no motion of its own
    Ref<Entities::PlayerEntity> Striker;    // who hit it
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
    void AddArcsTillBounceAndRoll(Vec3 velocityJustBeforeBounce); // from where the last arc ends
    void AddArcsTillBounceAndRoll() { AddArcsTillBounceAndRoll(ListUtils::LastItem(*this).FinalVelocity()); }
    void AddBounceArc(Vec3 initialVelocity, Vec3 bouncePosition);
    void AddBounceRollAndRestArcs(Vec3 initialVelocity, Vec3 bouncePosition);

    // Where the ball crosses the plane, which has to lie ahead of it. A ball that stops short answers with its rest and an
    // infinite time.
    bool TryFindArcThatIntesectsZPlane(float z, int& arcIndex, float& secondsIntoArc) const;
    bool TryFindArcThatIntesectsZPlane(float z, int& arcIndex, float& secondsIntoArc, float& secondsFromStart) const;
    std::vector<Vec3> CalcPoints(int maxArcs, int resolutionPartsOfOneSecond) const; // to look at

private:
    const BallConfig& Ball() const;
    Vec3 BounceDamp() const;
    std::shared_ptr<const BallConfig> m_BallConfig;
};
} // namespace tAvmo::CricketGame::GameLogic
