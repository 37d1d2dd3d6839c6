// Tests of bowling, batting, fielding and the score in the one-over online match, without its scene.
#include <gtest/gtest.h>

#include "netmatch/BatsmanAnimationData.h"
#include "netmatch/BattingLogic.h"
#include "netmatch/FielderPresets.h"
#include "netmatch/FieldingLogic.h"
#include "netmatch/InningsData.h"
#include "netmatch/KeeperLogic.h"
#include "platform/animation/Clips.h"
#include "platform/assets/Assets.h"
#include "presentation/figure/ClipPositions.h"
#include "presentation/figure/Skeleton.h"

using namespace tAvmo::CricketGame;
using namespace tAvmo::CricketGame::GameLogic;
using namespace tAvmo::CricketGame::Data;
using namespace tAvmo::CricketGame::Data::Scriptables;

namespace {
template <class T> std::shared_ptr<T> Make(T value = {}) { return std::make_shared<T>(std::move(value)); }
BallTrajectory StraightPath(Vec3 from, Vec3 velocity, float seconds) {
    BallTrajectory way(Make<BallConfig>());
    way.Add({.Type = BallTrajectoryArcType::Launch, .InitialPosition = from, .InitialVelocity = velocity, .Duration = seconds});
    way.Add({.Type = BallTrajectoryArcType::Rest,
             .InitialPosition = from + velocity * seconds,
             .Duration = std::numeric_limits<float>::infinity()});
    return way;
}
} // namespace

TEST(NetBowling, AGestureTurnsTheBall) {
    const BowlingLogic logic(Make<PitchConfig>(), Make<BowlingConfig>(), Make<BowlerAnimConfig>(), Make<BallConfig>());
    const struct {
        BowlerType Type;
        float Offset;
        uint16_t Swing;
        float SpinDegrees;
    } turns[]{{BowlerType::Fast, 1, 100, 12},        {BowlerType::Fast, -1, 100, -12}, {BowlerType::LegSpin, 1, 100, 12},
              {BowlerType::LegSpin, -1, 100, -6},    {BowlerType::OffSpin, 1, 100, 6}, {BowlerType::OffSpin, -1, 100, -12},
              {BowlerType::OffSpin, 0.5f, 80, 2.4f}, {BowlerType::LegSpin, 0, 100, 0}};
    for (const auto& [type, offset, swing, degrees] : turns)
        EXPECT_NEAR(logic.CalcSpinAngleFromSwingAttribute({.BowlingSwing = swing}, {.DragOffset = offset}, type), degrees, 1e-4f)
            << NameOf(type) << " " << offset;
    EXPECT_GT(logic.ApplySpinDeviation({.BowlingSwing = 100}, {.DragOffset = 1}, BowlerType::Fast, {0, 0, 30}).x, 6);

    for (const auto& [speed, drag, kmph] :
         {std::tuple{100, 1.0f, 140.0f}, {100, 0.3f, 60.0f}, {65, 1.0f, 100.0f}, {100, 2.0f, 140.0f}})
        EXPECT_NEAR(logic.CalcLaunchSpeed({.BowlingSpeed = static_cast<uint16_t>(speed)}, {.DragSpeed = drag}), kmph / 3.6f,
                    1e-3f);
    const PlayerAttributes tired = logic.ApplyPrecision(
        {.BattingPower = 90, .BowlingSpeed = 80, .BowlingSwing = 50, .BowlingPrecision = 90}, {.PrecisionPercent = 50});
    EXPECT_EQ(std::tuple(tired.BattingPower, tired.BowlingSpeed, tired.BowlingSwing, tired.BowlingPrecision),
              std::tuple(90, 40, 30, 90));
    BallTrajectory way;
    EXPECT_THROW(logic.CalcBallTrajectoryOnBowling({.BowlerType = BowlerType::Fast}, way), std::runtime_error);
    EXPECT_THROW(BowlingLogic(nullptr, Make(BowlingConfig{.MinSpinAngleDegrees = 20}), nullptr, nullptr)
                     .CalcSpinAngleFromSwingAttribute({}, {}, {}),
                 std::invalid_argument);
}

TEST(NetBowling, AWidePassesTheStumpsFarOut) {
    const BowlingLogic logic(Make<PitchConfig>(), nullptr, nullptr, nullptr);
    for (const auto& [x, isWide] : {std::pair{1.33f, true}, {-1.32f, true}, {1.31f, false}})
        EXPECT_EQ(logic.IsWide(StraightPath({x, 1, 0}, {0, 0, 20}, 1), {}), isWide) << x;
    EXPECT_FALSE(logic.IsWide(StraightPath({5, 1, 0}, {0, 0, 2}, 1), {})) << "it never got there";
}

TEST(NetBatting, TheReachLiesOnOneSideOfTheBody) {
    const StrikerGridRegionsConfig grid;
    const float edge = grid.GetRect(4, true).X; // the border between columns B and C
    const struct {
        float X, Height;
        bool IsLeftHanded;
        StrikerGridRegion Region;
    } cases[]{{-1, 0.3f, false, StrikerGridRegion::A3}, {1, 0.3f, false, StrikerGridRegion::None},
              {1, 0.3f, true, StrikerGridRegion::A3},   {edge, 0.6f, true, StrikerGridRegion::B2},
              {0, 1.5f, false, StrikerGridRegion::C1},  {0, 1.81f, false, StrikerGridRegion::None}};
    for (const auto& [x, height, isLeftHanded, region] : cases)
        EXPECT_EQ(grid.FindContainingRegion(x, height, 0, isLeftHanded), region) << x << " " << height;
    EXPECT_EQ(grid.GetName(5), "B3");
}

TEST(NetBatting, OnlyATimelyShotMeetsTheBall) {
    auto timing = Make<StrikerTimeRegionsConfig>();
    timing->m_RegionsFor100 = {2, 2, 2, 2, 2};
    timing->m_RegionsFor30 = {4, 1, 0.5f, 0.5f, 4};
    timing->AfterLoad();
    EXPECT_NEAR(timing->GetRegionsForStriker(65)[0], 0.3f, 1e-5f);
    const auto pitch = Make<PitchConfig>();
    const BattingLogic logic(Make<BattingConfig>(), Make<StrikerGridRegionsConfig>(), timing, pitch);
    const BallTrajectory way = StraightPath({0, 0.5f, -9}, {0, 0, 20}, 1.5f);
    using Region = StrikerTimeRegion;
    const struct {
        float BallProgressAlongPitch;
        Region Timing;
        float TimingQuality;
        bool IsHit;
    } cases[]{{-0.1f, Region::EarlyMiss, 0, false}, {0.1f, Region::TooEarly, 0, false}, {0.3f, Region::Early, 0.5f, true},
              {0.5f, Region::Perfect, 1, true},     {0.7f, Region::Late, 0.5f, true},   {0.95f, Region::TooLate, 0, false},
              {1.1f, Region::LateMiss, 0, false}};
    WillBatHitHappenResult result;
    for (const auto& [share, region, quality, isHit] : cases) {
        const StrikerInput input{.StrikerPosition_x = 0.4f,
                                 .StrikerPosition_z = 9,
                                 .BallPosition_z = pitch->PitchMin_z() + share * pitch->PitchLength()};
        EXPECT_EQ(logic.EvaluateBatHitWillHappen({.Attributes = {.BattingTiming = 100}, .Input = input}, way, result), isHit)
            << share;
        EXPECT_EQ(result.ShotTimingRegion, region) << share;
        EXPECT_NEAR(result.ShotTiming, quality, 1e-4f) << share;
    }
    EXPECT_FALSE(logic.EvaluateBatHitWillHappen({.Input = {.StrikerPosition_x = -2, .StrikerPosition_z = 9}}, way, result))
        << "out of reach";
    EXPECT_EQ(result.HitRegion, StrikerGridRegion::None);
    EXPECT_FALSE(logic.EvaluateBatHitWillHappen({.Input = {.StrikerPosition_z = 40}}, way, result))
        << "the ball stops short of him";
}

TEST(NetBatting, SkillAndTimingMakeTheShot) {
    const BattingLogic logic(Make<BattingConfig>(), nullptr, nullptr, nullptr);
    const PlayerAttributes best{.BattingPower = 100, .BattingElevation = 100};
    const struct {
        float Timing;
        bool IsGroundShot;
        float ShotSpeedKmph, ElevationDegrees;
    } cases[]{{1, true, 164, 20}, {0, true, 70, -10}, {1, false, 164, 45}, {0.5f, false, 117, 35}};
    for (const auto& [timing, isGroundShot, kmph, degrees] : cases) {
        EXPECT_NEAR(logic.CalcShotSpeed({}, timing, best) * 3.6f, kmph, 1e-2f);
        EXPECT_NEAR(logic.CalcShotElevation({}, timing, best, isGroundShot), degrees, 1e-3f);
    }
    const Vec3 right = logic.CalcShotDirection(30, 20, PlayerHand::Right),
               left = logic.CalcShotDirection(30, 20, PlayerHand::Left);
    EXPECT_LT(glm::distance(right, Vec3(-0.4698f, 0.3420f, -0.8138f)), 1e-3f);
    EXPECT_LT(glm::distance(right, left * Vec3(-1, 1, 1)), 1e-5f);
}

TEST(NetFielding, TheShortestRunGoesFirst) {
    const FieldingLogic logic(Make<PitchConfig>());
    const BallTrajectory way = StraightPath({0, 0.1f, 0}, {20, 0, 0}, 3);
    std::vector<FielderInterceptResult<uint32_t>> results;
    const std::map<uint32_t, Vec3> places{{1, {20, 0, 0}}, {2, {70, 0, 30}}, {3, {40, 0, 5}}};
    const std::function<Vec3(const uint32_t&)> placeOf = [&](const uint32_t& id) { return places.at(id); };
    logic.CalcFieldingIntercepts(way, 0.5f, std::vector<uint32_t>{1, 2, 3}, placeOf, results);
    ASSERT_EQ(results.size(), 3u);
    EXPECT_EQ(results[2].Fielder, 2u);
    EXPECT_EQ(results[2].CatchArcIndex, 1) << "he fetches the ball that lies still";
    EXPECT_NEAR(results[2].TimeToCatchSinceStart, std::hypot(10, 30) / 6.9444447f, 1e-3f);
    for (const auto& taken : results) {
        if (taken.CatchArcIndex == 1) continue;
        // The fielder arrives in time, and could not have caught the ball one metre earlier.
        const float ballAt = 20 * taken.CatchTimeIntoArc, before = ballAt - 1;
        const auto run = [&](float x) { return glm::distance(Vec3(x, 0, 0), places.at(taken.Fielder)) / 6.9444447f; };
        EXPECT_NEAR(taken.TimeToReachCatchPosSinceStart, run(ballAt), 1e-3f);
        EXPECT_LE(run(ballAt) + 0.2f, taken.TimeToCatchSinceStart + 1e-4f);
        EXPECT_GT(run(before) + 0.2f, taken.TimeToCatchSinceStart - 0.05f - 1e-4f);
    }
    const BallTrajectory high = StraightPath({0, 5, 0}, {20, 0, 0}, 1);
    EXPECT_EQ(logic.CalcFielderIntercept(StateTimelineSampler<BallTrajectoryArc>(high), {10, 0, 0}, 7).CatchArcIndex, 1)
        << "over his head";
    EXPECT_GT(logic.CalcFielderThrowToAfterBallIsIntercepted({30, 0, 0}).z, 0) << "halfway: to the striker's end";
    EXPECT_LT(logic.CalcFielderThrowToAfterBallIsIntercepted({30, 0, -1}).z, 0);
}

TEST(NetFielding, TheKeeperTakesWhateverPassesHim) {
    KeeperBallInterceptResult result;
    EXPECT_TRUE(KeeperLogic().EvaluateBallWillBeIntercepted({0, 0, 15}, StraightPath({3, 2, 5}, {0, 0, 20}, 1), result));
    EXPECT_EQ(result.CatchPosition, Vec3(3, 2, 15));
    EXPECT_EQ(result.CatchTime, 0.5f);
    EXPECT_TRUE(KeeperLogic().EvaluateBallWillBeIntercepted({0, 0, 50}, StraightPath({3, 0, 5}, {0, 0, 20}, 1), result));
    EXPECT_EQ(result.CatchPosition, Vec3(3, 0, 25)) << "he fetches the ball that stops short of him";
    EXPECT_EQ(result.CatchTime, 1);
    EXPECT_FALSE(KeeperLogic().EvaluateBallWillBeIntercepted({0, 0, 15}, BallTrajectory(), result));
    EXPECT_FALSE(result.Success);
}

TEST(NetInnings, EveryBallIsBooked) {
    InningsData innings({.ID = 2}, {.ID = 1});
    innings.NewOver({.ID = 20});
    const auto ball = [&](uint32_t striker) { innings.NewBall({.ID = striker}, {}); };
    ball(10);
    innings.SetLastBallRunsScored(1);
    ball(11);
    innings.SetLastBallIsWide();
    ball(11);
    innings.SetLastBallCaughtOut(11);
    ball(10);
    innings.SetLastBallRunsScored(4);
    ball(10);
    innings.SetLastBallIsNoBall();
    innings.SetLastBallRunsScored(2);
    ball(10);
    ball(10);
    EXPECT_FALSE(innings.IsCurrentOverConcluded()); // seven balls were bowled, but the wide and the no-ball do not count
    ball(10);
    EXPECT_TRUE(innings.IsCurrentOverConcluded());
    EXPECT_TRUE(innings.IsInningsConcluded());
    EXPECT_EQ(std::tuple(innings.RunScored, innings.WicketsTaken, innings.Balls), std::tuple(9, 1, 6));
    EXPECT_EQ(
        WriteJson(innings.Summarize()),
        R"({"BattingTeamId":1,"BowlingTeamId":2,"RunsScored":9,"NumWickets":1,"NumOvers":1,"NumBalls":6,)"
        R"("BattingSummary":[{"BatsmanId":10,"BallsFaced":1,"RunsScored":1},{"BatsmanId":11,"BallsFaced":1,"RunsScored":0},{"BatsmanId":10,"BallsFaced":5,"RunsScored":6}],)"
        R"("BowlingSummary":[{"BowlerId":20,"NumBallsBowled":6,"RunsGiven":9,"WicketsTaken":1}]})");
    innings.SetLastBallRunsScored(200);
    innings.SetLastBallRunsScored(200);
    EXPECT_EQ(innings.LastBallSummary().RunsScored, 144);
    EXPECT_EQ(innings.RunScored, 409);
}

// Tests with the game's real tables: each team must be able to play, the run-ups must fit their clips, and each shot must end.
class NetMatchTablesTest : public testing::Test {
protected:
    std::shared_ptr<PitchConfig> Pitch = Load<PitchConfig>("NetMatch/Pitch");
    std::shared_ptr<FieldConfig> Field = Load<FieldConfig>("NetMatch/Field");
    std::shared_ptr<BallConfig> Ball = Load<BallConfig>("NetMatch/Ball");
    std::shared_ptr<InitialPositionsConfig> InitialPositions = Load<InitialPositionsConfig>("NetMatch/InitialPositions");
    std::shared_ptr<BowlerAnimConfig> BowlerAnimations = Load<BowlerAnimConfig>("NetMatch/BowlerAnims");
    Teams Sides{Load<Tables::TeamDataConfig>("NetMatch/TeamData"), Load<Tables::PlayerDataConfig>("NetMatch/PlayerData"),
                Load<Tables::PlayerAttributesConfig>("NetMatch/PlayerAttributes")};
    std::shared_ptr<Tables::FielderPresetsConfig> Presets = Load<Tables::FielderPresetsConfig>("NetMatch/FielderPresets");
    FielderPresets Fields{Presets, Load<Tables::FielderPositionsConfig>("NetMatch/FielderPositions")};
    BowlingLogic Bowling{Pitch, Load<BowlingConfig>("NetMatch/Bowling"), BowlerAnimations, Ball};
    FieldingLogic Fielding{Pitch};
    BattingLogic Batting{Load<BattingConfig>("NetMatch/Batting"), Load<StrikerGridRegionsConfig>("NetMatch/StrikerGrid"),
                         Load<StrikerTimeRegionsConfig>("NetMatch/StrikerTiming"), Pitch};
};

TEST_F(NetMatchTablesTest, AnySideCanPlay) {
    ASSERT_GE(Sides.NumTeams(), 2);
    for (int i = 0; i < Sides.NumTeams(); ++i) {
        const TeamData side = Sides.GetTeamByIndex(i);
        PlayerAndAttributes keeper;
        auto eleven = Sides.GetBowlingLineupAndKeeper(side.ID, keeper);
        EXPECT_EQ(keeper.Player.PlayerType, PlayerType::WicketKeeper) << side.FullName;
        BowlerAnim runUp;
        EXPECT_TRUE(BowlerAnimations->TryGet(eleven[0].Player.BowlerType, eleven[0].Player.BowlingHand, runUp))
            << eleven[0].ToString();
        EXPECT_LT(runUp.BallReleaseTime, runUp.Duration);
        for (const auto& lineUp : {eleven, Sides.GetBattingLineup(side.ID)})
            for (const auto& player : lineUp) {
                EXPECT_EQ(player.Player.TeamID, side.ID) << player.ToString();
                EXPECT_TRUE(player.Attributes.BowlingSpeed >= 30 && player.Attributes.BattingTiming <= 100) << player.ToString();
            }
    }
    for (const FielderPreset& preset : *Presets)
        for (const Vec2 place : Fields.GetPositions(preset))
            EXPECT_TRUE(Field->IsInsideBoundary({place.x, 0, place.y})) << preset.NormalName;
    const auto clips = Load<BatsmanAnimationData>("NetMatch/BatsmanAnimations");
    EXPECT_EQ(clips->GetAnimation("NonStrikerIdleState"), CAnimationEnums::BatsmanAnimation::batsman_non_striker_idle);
    for (const Vec2 guard : {InitialPositions->m_StrikerRH, InitialPositions->m_NonStrikerRH})
        EXPECT_GT(std::abs(guard.y), Pitch->m_CreateToCrease / 2 + 0.2f);
}

TEST_F(NetMatchTablesTest, RunUpsAgreeWithTheirClips) {
    const std::map<BowlerType, std::string> clips{{BowlerType::LegSpin, "bowl_leg_spin"},
                                                  {BowlerType::OffSpin, "bowl_off_spin"},
                                                  {BowlerType::Fast, "bowl_fast"},
                                                  {BowlerType::Medium, "bowl_medium"}};
    ASSERT_EQ(BowlerAnimations->m_AnimData.size(), 2 * clips.size());
    for (const BowlerAnim& anim : BowlerAnimations->m_AnimData) {
        const auto clip = Load<Clip>("clips/" + clips.at(anim.BowlerType));
        ASSERT_TRUE(clip);
        constexpr float speed = 1.82f; // the speed at which the main game plays the bowlers' clips
        const float frame = FindEventFrame(*clip, "AnimEventDetachBall");
        Vec3 hand = PositionInClip(*clip, frame, Bone::RightGrip);
        if (anim.Hand == PlayerHand::Left) hand.x = -hand.x;
        EXPECT_NEAR(anim.Duration, clip->Seconds() / speed, 1e-3f) << NameOf(anim.BowlerType);
        EXPECT_NEAR(anim.BallReleaseTime, frame / Clip::AnimationFramesPerSecond / speed, 1e-3f) << NameOf(anim.BowlerType);
        EXPECT_LT(glm::distance(anim.BallReleasePosition, hand), 0.02f) << hand.x << " " << hand.y << " " << hand.z;
    }
}

TEST_F(NetMatchTablesTest, ABallIsBowledHitFieldedAndBooked) {
    const TeamData batting = Sides.GetTeamByIndex(0), bowling = Sides.GetTeamByIndex(1);
    PlayerAndAttributes keeper;
    const auto fielders = Sides.GetBowlingLineupAndKeeper(bowling.ID, keeper);
    const PlayerAndAttributes bowler = fielders[0], striker = Sides.GetBattingLineup(batting.ID)[0];
    const auto places = Fields.GetFielderPositionsByPresetKey(Fields.DefaultPresetKey());
    const bool isLeftHanded = striker.Player.BattingHand == PlayerHand::Left;
    const Vec2 guard = isLeftHanded ? InitialPositions->StrikerLHPosition() : InitialPositions->StrikerRHPosition();
    const std::function<Vec3(const uint32_t&)> placeOf = [&](const uint32_t& i) { return Vec3(places.at(i).x, 0, places[i].y); };
    InningsData innings(bowling, batting);
    innings.NewOver(bowler.Player);

    for (const float drag : {0.3f, 0.6f, 1.0f})
        for (const float length : {0.55f, 0.75f, 0.88f}) {
            const BowlerInput input{.NormalizedBounceOnPitch_xz = {0.5f, length},
                                    .NormalizedReleasePositionOnCrease = 0.25f,
                                    .DragSpeed = drag,
                                    .PrecisionPercent = 100};
            BallTrajectory way(Ball);
            Bowling.CalcBallTrajectoryOnBowling({bowler.Player.BowlerType, bowler.Player.BowlingHand, bowler.Attributes, input},
                                                way);
            innings.NewBall(striker.Player, input);
            EXPECT_FALSE(Bowling.IsWide(way, {}));
            KeeperBallInterceptResult taken;
            ASSERT_TRUE(KeeperLogic().EvaluateBallWillBeIntercepted(
                {InitialPositions->m_Keeper.x, 0, InitialPositions->m_Keeper.y}, way, taken));
            EXPECT_NE(way[taken.IntersectingArcIndex].Type, BallTrajectoryArcType::Rest)
                << "the keeper waits in vain for " << drag << " at " << length;
            EXPECT_LT(taken.CatchPosition.y, 2.6f);

            for (const float direction : {0.0f, 60.0f, 120.0f, 300.0f})
                // the ball's z when the batsman plays: almost too early, perfect, and almost too late
                for (const float playedAt : {1.3f, 3.0f, 8.3f})
                    for (const bool isGroundShot : {true, false}) {
                        BallTrajectory hit(Ball, std::make_shared<std::vector<BallTrajectoryArc>>(way.ToArray()));
                        const CalcBallTrajectoryAfterBatHitOptions shot{striker.Player.BattingHand,
                                                                        striker.Attributes,
                                                                        {guard.x, guard.y, direction, playedAt, isGroundShot},
                                                                        {}};
                        WillBatHitHappenResult met;
                        ASSERT_TRUE(Batting.EvaluateBatHitWillHappen(shot, hit, met))
                            << NameOf(met.HitRegion) << ", " << NameOf(met.ShotTimingRegion);
                        Batting.CalcBallTrajectoryAfterHit(shot, met, hit);
                        EXPECT_LT(hit.Count(), 50) << "it bounces for too long";
                        StateTimelineSampler<BallTrajectoryArc> sampler(hit);
                        while (sampler.CurrentState().Type != BallTrajectoryArcType::BatHit) sampler.AdvanceToNextState();
                        EXPECT_LT(glm::distance(sampler.CurrentState().InitialPosition, met.HitPosition), 1e-3f);
                        std::vector<FielderInterceptResult<uint32_t>> results;
                        Fielding.CalcFieldingIntercepts(hit, sampler.ElapsedSeconds,
                                                        std::vector<uint32_t>{0, 1, 2, 3, 4, 5, 6, 7, 8}, placeOf, results);
                        const Vec3 taken = hit[results.at(0).CatchArcIndex].CalcPosition(results[0].CatchTimeIntoArc);
                        if (isGroundShot && met.ShotTiming < 0.5f)
                            EXPECT_TRUE(Field->IsInsideBoundary(taken)) << "nobody stops a poor shot to " << direction;
                    }
            innings.SetLastBallRunsScored(1);
        }
    EXPECT_EQ(innings.Summarize().RunsScored, 9u);
    EXPECT_EQ(innings.Summarize().BowlingSummary[0].BowlerId, bowler.Player.ID);
}

// Every shot can be stopped by some field, and every field leaves gaps. The ball is hit slightly too early here, because a
// perfect shot by the best batsmen may cross the boundary without bouncing.
TEST_F(NetMatchTablesTest, EveryLoftIsStoppedBySomeFieldAndNoFieldStopsAll) {
    const PlayerAndAttributes striker = Sides.GetBattingLineup(Sides.GetTeamByIndex(0).ID)[0];
    ASSERT_EQ(striker.Player.BattingHand, PlayerHand::Right);
    const Vec2 guard = InitialPositions->StrikerRHPosition();
    const BallTrajectory bowled = StraightPath({0, 0.5f, -9}, {0, 0, 20}, 1.5f);
    std::map<std::string, int> gaps;
    int directions = 0;
    for (float direction = 0; direction < 360; direction += 5, ++directions) {
        BallTrajectory hit(Ball, std::make_shared<std::vector<BallTrajectoryArc>>(bowled.ToArray()));
        const CalcBallTrajectoryAfterBatHitOptions loft{
            PlayerHand::Right, striker.Attributes, {guard.x, guard.y, direction, 0.6f, false}, {}};
        WillBatHitHappenResult met;
        ASSERT_TRUE(Batting.EvaluateBatHitWillHappen(loft, hit, met));
        Batting.CalcBallTrajectoryAfterHit(loft, met, hit);
        bool isStopped = false;
        for (const std::string& field : Fields.Keys()) {
            const auto places = Fields.GetFielderPositionsByPresetKey(field);
            std::vector<FielderInterceptResult<Vec2>> results;
            Fielding.CalcFieldingIntercepts<std::vector<Vec2>, Vec2>(
                hit, met.IntersectingArcTime, places, [](const Vec2& place) { return Vec3(place.x, 0, place.y); }, results);
            // only the first two fielders run for the ball
            const bool stops = std::any_of(results.begin(), results.begin() + 2, [&](const auto& taken) {
                return Field->IsInsideBoundary(hit[taken.CatchArcIndex].CalcPosition(taken.CatchTimeIntoArc));
            });
            isStopped |= stops;
            gaps[field] += !stops;
        }
        EXPECT_TRUE(isStopped) << "nobody can do anything about a loft to " << direction;
    }
    for (const auto& [field, count] : gaps) EXPECT_GT(count, directions / 3) << field << " stops nearly all";
}
