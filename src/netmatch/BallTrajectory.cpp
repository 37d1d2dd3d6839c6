/*
 * Builds the ball's path from arcs that each start where the one before ends. A launch or a bat
 * hit comes first; AddArcsTillBounceAndRoll then appends bounces until the ball is slow enough,
 * followed by a roll and an endless rest. Since each arc is a formula over time, the searches and
 * the debug points need no simulation. The ball's configuration must be known before arcs are
 * computed, but not for reading them.
 */
#include "netmatch/BallTrajectory.h"

#include "foundation/DebugUtils.h"
#include "netmatch/Projectile.h"
#include "platform/core/Describe.h"

namespace tAvmo::CricketGame {
namespace Data::Scriptables {
DESCRIBE(BallConfig, m_BallRadius, m_Gravity, m_BounceDamp_y, m_BounceDamp_xz, m_BallRollSpeedKmph, m_RollDeceleration)

float BallConfig::BallRollSpeedSqr() const {
    // From km/h to m/s: 50 becomes 13.89, and its square 192.9. The square is compared with
    // dot(velocity, velocity), which saves a root.
    const float speed = m_BallRollSpeedKmph * 1000 / 3600;
    return speed * speed;
}
} // namespace Data::Scriptables

namespace GameLogic {
using Type = BallTrajectoryArcType;
DESCRIBE_ENUM(BallTrajectoryArcType, None, Attached, Launch, BatHit, Bounce, Roll, Rest)

namespace {
// Earlier arcs in the list count too. Bounces stop once there are 101 arcs; the roll and the rest
// can still bring the list to 103.
constexpr int TrajectoryArcWarningCount = 50, MaxTrajectoryArcs = 100;
constexpr float Infinite = std::numeric_limits<float>::infinity();
} // namespace

const Data::Scriptables::BallConfig& BallTrajectory::Ball() const {
    if (!m_BallConfig) throw std::logic_error("this trajectory does not know its ball");
    return *m_BallConfig;
}
// A share above 1 would let the ball gain speed with each bounce, so that it might never become
// slow enough to roll.
Vec3 BallTrajectory::BounceDamp() const { return glm::clamp(Ball().BounceDamp(), Vec3(0), Vec3(1)); }

void BallTrajectory::AddBowlerLaunchArc(Vec3 launchPosition, Vec3 finalBouncePosition, float launchSpeed) {
    const Vec3 velocity = Projectile::CalcInitialVelocity(launchPosition, finalBouncePosition, launchSpeed, Ball().m_Gravity);
    const float duration = Projectile::CalcTimeOfTravel(launchPosition, finalBouncePosition, velocity);
    Add({Type::Launch, launchPosition, velocity, Ball().Gravity(), duration});
}

void BallTrajectory::AddBatHitArc(Vec3 hitPosition, Vec3 ballVelocityOffBat, Ref<Entities::PlayerEntity> striker) {
    // The centre of a rolling ball may be slightly lower than its radius when the bat hits it. The flight then ends at that
    // height, because the ball might never be as high as its radius.
    const float ground = std::min(Ball().m_BallRadius, hitPosition.y);
    const float duration = Projectile::CalcTimeOfTravelFromHeights(hitPosition.y, ballVelocityOffBat.y, ground, Ball().m_Gravity);
    // The empty braces are AttachedTo: nobody holds a ball that was just hit.
    Add({Type::BatHit, hitPosition, ballVelocityOffBat, Ball().Gravity(), duration, {}, striker});
}

void BallTrajectory::AddArcsTillBounceAndRoll(Vec3 velocity) {
    // The last arc must have a finite duration. In an endless rest, zero velocity times infinity
    // is not a number, so such an arc has to be trimmed or followed by another one first.
    Vec3 position = ListUtils::LastItem(*this).FinalPosition();
    // The whole speed counts, not only its horizontal part. With the default share of 0.99, a ball
    // with 20 m/s along the ground needs at least 37 bounces to get below 13.89 m/s.
    while (glm::dot(velocity, velocity) > Ball().BallRollSpeedSqr()) {
        // Stop adding bounces: the ball must come to rest, or the delivery would never end.
        if (Count() > MaxTrajectoryArcs) {
            DebugUtils::Warning("Trajectory grown too large!");
            break;
        }
        AddBounceArc(velocity, position);
        velocity = ListUtils::LastItem(*this).FinalVelocity();
        position = ListUtils::LastItem(*this).FinalPosition();
        if (Count() > TrajectoryArcWarningCount) DebugUtils::Warning("Trajectory growing too large!");
    }
    AddBounceRollAndRestArcs(velocity, position);
}

void BallTrajectory::AddBounceArc(Vec3 initialVelocity, Vec3 bouncePosition) {
    // With the default shares, an impact at (0, -5, -20) leaves the ground at (0, 4, -19.8).
    const Vec3 velocity = initialVelocity * BounceDamp() * Vec3(1, -1, 1);
    const float duration = Projectile::CalcTimeOfFlightBetweenBounces(velocity, Ball().m_Gravity);
    Add({Type::Bounce, bouncePosition, velocity, Ball().Gravity(), duration});
}

void BallTrajectory::AddBounceRollAndRestArcs(Vec3 initialVelocity, Vec3 bouncePosition) {
    const Vec3 velocity = initialVelocity * BounceDamp() * Vec3(1, 0, 1);
    const float speed = glm::length(velocity), deceleration = Ball().m_RollDeceleration;
    if (speed > 0) { // a ball that drops vertically has no direction to roll in
        const float duration = Projectile::CalcTimeToRest(speed, deceleration);
        // The configured deceleration is negative, so this vector points against the motion. At
        // -3.5, a roll that starts with 7 m/s stops after 2 s and 7 m.
        Add({Type::Roll, bouncePosition, velocity, velocity / speed * deceleration, duration});
        bouncePosition = ListUtils::LastItem(*this).FinalPosition();
    }
    Add({Type::Rest, bouncePosition, Vec3(0), Vec3(0), Infinite});
}

bool BallTrajectory::TryFindArcThatIntesectsZPlane(float z, int& arcIndex, float& secondsIntoArc) const {
    float secondsFromStart = 0;
    return TryFindArcThatIntesectsZPlane(z, arcIndex, secondsIntoArc, secondsFromStart);
}

bool BallTrajectory::TryFindArcThatIntesectsZPlane(float z, int& arcIndex, float& secondsIntoArc, float& secondsFromStart) const {
    secondsIntoArc = secondsFromStart = 0;
    for (arcIndex = 0; arcIndex < Count(); ++arcIndex) {
        const BallTrajectoryArc& arc = (*this)[arcIndex];
        // A held ball has no velocity to search with, but the time it is held still counts towards
        // secondsFromStart.
        if (arc.Type != Type::Attached) {
            // From z = -9 at 30 m/s, the plane z = 9 is reached after 0.6 s. If the arc lasts only
            // 0.5 s, the next one is tried. At rest, dividing by zero gives infinity, which passes
            // the comparison with the endless duration.
            secondsIntoArc = (z - arc.InitialPosition.z) / arc.InitialVelocity.z;
            if (secondsIntoArc <= arc.Duration) {
                secondsFromStart += secondsIntoArc;
                return true;
            }
        }
        secondsFromStart += arc.Duration;
    }
    // arcIndex now equals Count() and must not be used as an index.
    return false;
}

std::vector<Vec3> BallTrajectory::CalcPoints(int maxArcs, int resolutionPartsOfOneSecond) const {
    std::vector<Vec3> points;
    points.reserve(100);
    for (int i = 0; i < std::min(Count(), maxArcs); ++i) {
        const BallTrajectoryArc& arc = (*this)[i];
        // The endless duration of a resting arc would keep the inner loop running forever.
        if (arc.Type == Type::Rest) break;
        if (arc.Type == Type::Attached) continue;
        const float step = 1.0f / static_cast<float>(resolutionPartsOfOneSecond);
        // With 10 parts per second, an arc of 0.25 s gives points at 0, 0.1 and 0.2 s, and then
        // its end.
        for (int part = 0; static_cast<float>(part) * step < arc.Duration; ++part)
            points.push_back(arc.CalcPosition(static_cast<float>(part) * step));
        points.push_back(arc.FinalPosition());
    }
    return points;
}
} // namespace GameLogic
} // namespace tAvmo::CricketGame
