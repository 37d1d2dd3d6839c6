#include <gtest/gtest.h>

#include "netmatch/BallTrajectory.h"
#include "netmatch/GroundConfigs.h"
#include "netmatch/Projectile.h"

using namespace tAvmo::CricketGame;
using namespace tAvmo::CricketGame::GameLogic;
using namespace tAvmo::CricketGame::Data::Scriptables;

namespace {
constexpr float Infinite = std::numeric_limits<float>::infinity();
struct TestState {
    float Duration = 0;
    bool operator==(const TestState&) const = default;
};
std::shared_ptr<std::vector<TestState>> MakeStates(std::vector<TestState> waits) {
    return std::make_shared<std::vector<TestState>>(std::move(waits));
}
using ArcType = BallTrajectoryArcType;
} // namespace

TEST(NetFlight, TheGroundIsMeasured) {
    const PitchConfig pitch;
    EXPECT_FLOAT_EQ(pitch.GetPositionOnBowlingCreaseFromNormalized(0.5f).z, -8.84f);
    EXPECT_FLOAT_EQ(pitch.GetPositionOnBowlingCreaseFromNormalized(-1).x, -1.525f);
    EXPECT_FLOAT_EQ(pitch.StumpsBoundsFar().Centre.z, 10.06f);
    EXPECT_EQ(pitch.NormalizedToPointOnPitch({0.5f, 0.5f}), Vec2(0));
    EXPECT_EQ(pitch.NormalizedToPointOnPitch({1.2f, -0.1f}), Vec2(1.83f, -11.28f));
    const FieldConfig field;
    EXPECT_TRUE(field.IsInsideBoundary({0, 5, 99}));
    EXPECT_FALSE(field.IsInsideBoundary({70.1f, 0, 70.1f}));
    EXPECT_NEAR(field.BoundaryLinePosition(0.25f).z, 99, 1e-3f);
    EXPECT_EQ((InitialPositionsConfig{.m_StrikerRH = {0.4f, 8.9f}}).StrikerLHPosition(), Vec2(-0.4f, 8.9f));
}

TEST(NetFlight, ACursorWalksAlongTheTimeline) {
    struct {
        std::vector<float> Steps;
        int Index;
        float SecondsInState, SecondsSinceTimelineStart;
        bool HasTimelineEnded;
    } const cases[]{
        {{1}, 0, 1, 1, false}, // after exactly one second, the first state has not ended yet
        {{1, 0.5f}, 1, 0.5f, 1.5f, false},
        {{5}, 2, 2, 3, true},
        {{5, 1}, 2, 2, 3, true},
    };
    const StateTimeline<TestState> line(MakeStates({{1}, {2}}));
    for (const auto& [steps, index, inState, elapsed, isEnd] : cases) {
        StateTimelineSampler sampler(line);
        bool ended = false;
        for (const float step : steps) ended = sampler.Advance(step);
        EXPECT_EQ(std::tuple(sampler.CurrentStateIndex, sampler.ElapsedSecondsInState, sampler.ElapsedSeconds, ended),
                  std::tuple(index, inState, elapsed, isEnd));
    }
    StateTimelineSampler sampler(line);
    sampler.Advance(0.25f);
    StateTimelineSampler ahead = sampler.Clone();
    EXPECT_FALSE(ahead.AdvanceToNextState());
    EXPECT_EQ(ahead.ElapsedSeconds, 1);
    EXPECT_EQ(sampler.ElapsedSeconds, 0.25f);
    EXPECT_TRUE(ahead.AdvanceToNextState());
    EXPECT_THROW(ahead.CurrentState(), std::out_of_range);
    const StateTimeline<TestState> empty(4);
    EXPECT_TRUE(StateTimelineSampler(empty).Advance(1));
}

TEST(NetFlight, ATimelineIsCutAndGoesOnWithoutAJump) {
    const auto waits = MakeStates({{1}, {1}, {Infinite}});
    StateTimeline<TestState> line(waits);
    EXPECT_EQ(line.Duration(), Infinite);
    EXPECT_THROW(line.Trim(3, 1), std::out_of_range);
    StateTimelineSampler sampler(line);
    sampler.Advance(1.25f);
    line.Trim(sampler.CurrentStateIndex, sampler.ElapsedSecondsInState);
    EXPECT_EQ(line.Duration(), 1.25f) << "what never ends is gone without a trace";
    EXPECT_EQ(waits->size(), 2u) << "the list that it was made of is the one that changes";
    line.Add({4});
    sampler.Advance(0.5f);
    EXPECT_EQ(sampler.CurrentStateIndex, 2);
    EXPECT_EQ(sampler.ElapsedSecondsInState, 0.5f);
    line.Trim(1, 0);
    EXPECT_EQ(line.Count(), 1);
    line.Insert(0, {3});
    EXPECT_TRUE(line.Remove({1}));
    EXPECT_FALSE(line.Remove({1}));
    EXPECT_EQ(line.ToArray(), (std::vector<TestState>{{3}}));
}

TEST(NetFlight, AThrownBallHitsItsMark) {
    const Vec3 from(0.3f, 2.1f, -8.7f);
    // the last throw goes straight across the pitch
    for (const Vec3 to : {Vec3(0, 0.03565f, 4), Vec3(-1, 0.03565f, 9), Vec3(40, 0.5f, -8.7f)}) {
        const Vec3 velocity = Projectile::CalcInitialVelocity(from, to, 30, -9.81f);
        const float time = Projectile::CalcTimeOfTravel(from, to, velocity);
        EXPECT_NEAR(glm::length(velocity), 30, 1e-3f);
        EXPECT_LT(glm::distance(Physics::Kinematics::CalcPosition(from, velocity, {0, -9.81f, 0}, time), to), 1e-2f);
    }
    EXPECT_EQ(Projectile::CalcInitialVelocity(from, from, 30, -9.81f), Vec3(0));
    EXPECT_EQ(Projectile::CalcInitialVelocity(from, Vec3(0), 0, -9.81f), Vec3(0));
    EXPECT_THROW(Projectile::CalcInitialVelocity(from, {0, 0, 90}, 10, -9.81f), std::runtime_error);
    EXPECT_THROW(Projectile::CalcTimeToRest(3, 0), std::invalid_argument);
}

TEST(NetFlight, ABallComesDownToAHeight) {
    struct {
        float From, Up, To, Seconds;
    } const cases[]{{1, 0, 0.03565f, 0.4434f}, {0.03565f, 9.81f, 0.03565f, 2}, {0, 9.81f, 4.905f, 1}, {0.5f, -5, 0.5f, 0}};
    for (const auto& [from, up, to, seconds] : cases)
        EXPECT_NEAR(Projectile::CalcTimeOfTravelFromHeights(from, up, to, -9.81f), seconds, 1e-3f) << from << " " << up;
    EXPECT_THROW(Projectile::CalcTimeOfTravelFromHeights(0, 1, 5, -9.81f), std::runtime_error);
    float first = 0, second = 0;
    EXPECT_TRUE(Projectile::CalcTimeOfTravelFromHeights(0, 9.81f, 0, -9.81f, first, second));
    EXPECT_NEAR(second, 2, 1e-4f);
    EXPECT_FALSE(Projectile::CalcTimeOfTravelFromHeights(0, 1, 5, -9.81f, first, second));
    EXPECT_TRUE(std::isnan(first));
}

TEST(NetFlight, ABallBouncesRollsAndRests) {
    const auto ball = std::make_shared<BallConfig>();
    BallTrajectory way(ball);
    const Vec3 pitched(0, ball->m_BallRadius, 4);
    way.AddBowlerLaunchArc({0, 2, -8.7f}, pitched, 14.5f);
    EXPECT_LT(glm::distance(way[0].FinalPosition(), pitched), 1e-3f);
    const Vec3 landing = way[0].FinalVelocity();
    way.AddArcsTillBounceAndRoll();
    const auto& bounce = way[1];
    EXPECT_EQ(bounce.Type, ArcType::Bounce);
    EXPECT_FLOAT_EQ(bounce.InitialVelocity.y, -landing.y * 0.8f);
    EXPECT_FLOAT_EQ(bounce.InitialVelocity.z, landing.z * 0.99f);
    EXPECT_NEAR(bounce.FinalPosition().y, ball->m_BallRadius, 1e-4f);
    EXPECT_NEAR(way[2].Duration / bounce.Duration, 0.8f, 1e-3f);
    const auto& roll = way[way.Count() - 2];
    EXPECT_EQ(roll.Type, ArcType::Roll);
    EXPECT_NEAR(roll.Duration, way[way.Count() - 3].FinalVelocity().z * 0.99f / 3.5f, 1e-3f);
    EXPECT_NEAR(glm::length(roll.FinalVelocity()), 0, 1e-4f);
    EXPECT_EQ(ListUtils::LastItem(way).Type, ArcType::Rest);
    EXPECT_GT(way.CalcPoints(2, 10).size(), 10u);
}

// The ball must come to rest whatever happens: when it keeps bouncing, drops vertically, or is hit while it rolls.
TEST(NetFlight, EveryBallComesToRest) {
    const auto lively = std::make_shared<BallConfig>(BallConfig{.m_BounceDamp_xz = 1});
    const struct {
        std::shared_ptr<BallConfig> Ball;
        Vec3 From, Velocity;
    } cases[]{{lively, {0, 1, 0}, {0, 5, 40}},
              {lively, {0, 1, 0}, {0, 0, 0}},
              {std::make_shared<BallConfig>(), {0, 0.0356499f, 0}, {10, 0, 10}},
              {std::make_shared<BallConfig>(), {0, 0.03565f, 0}, {10, 8, 10}}};
    for (const auto& [ball, from, velocity] : cases) {
        BallTrajectory way(ball);
        way.AddBatHitArc(from, velocity, {});
        way.AddArcsTillBounceAndRoll();
        EXPECT_LE(way.Count(), 103);
        const auto& rest = ListUtils::LastItem(way);
        EXPECT_EQ(rest.Type, ArcType::Rest);
        EXPECT_EQ(rest.Duration, Infinite);
        EXPECT_TRUE(std::isfinite(glm::length(rest.InitialPosition)));
        for (const auto& arc : way) EXPECT_GE(arc.Duration, 0);
    }
}

TEST(NetFlight, APlaneIsCrossedByTheFirstArcThatReachesIt) {
    const auto arcs = std::make_shared<std::vector<BallTrajectoryArc>>(
        std::vector<BallTrajectoryArc>{{.Type = ArcType::Attached, .Duration = 2},
                                       {.Type = ArcType::Launch, .InitialVelocity = {0, 0, 10}, .Duration = 1},
                                       {.Type = ArcType::Rest, .InitialPosition = {0, 0, 10}, .Duration = Infinite}});
    const BallTrajectory way(nullptr, arcs);
    int index = 0;
    float time = 0, fromStart = 0;
    ASSERT_TRUE(way.TryFindArcThatIntesectsZPlane(5, index, time, fromStart));
    EXPECT_EQ(std::tuple(index, time, fromStart), std::tuple(1, 0.5f, 2.5f));
    ASSERT_TRUE(way.TryFindArcThatIntesectsZPlane(12, index, time)) << "it stops short";
    EXPECT_EQ(std::tuple(index, time), std::tuple(2, Infinite));
    EXPECT_FALSE(BallTrajectory().TryFindArcThatIntesectsZPlane(12, index, time));
}
