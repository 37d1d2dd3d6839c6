#include "GameTest.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CHitRegionInUse.h"
#include "batting/Striker.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBallStates.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingSimulation.h"
#include "bowling/CPredictProjectile.h"
#include "bowling/CProjectile.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsFSM.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CFielderThrowProjectileSimulation.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "older/CProjectileSimulation.h"
#include "older/PitchMarks.h"
#include "platform/physics/Physics.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CAnimationEnums.h"

using States = CBallState_StateEvents;
using EBallType = CGameSettings::EBallType;
using Verdict = CBallModuleHandler::eLBWStates;

class BallTest : public GameTest {
protected:
    Ref<CGameModuleHandler> Hub;
    Ref<CBallModuleHandler> Module;
    Ref<CStumpsModuleHandler> Wickets;
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("BaseScene");
        Hub = CGameModuleHandler::Instance();
        Module = Hub->BallModuleHandler();
        Wickets = Hub->StumpsModuleHandler();
        Module->Run(Module->SetupAvatar());
        Wickets->Run(Wickets->SetupAvatar());
        AdvanceFrames(3);
        Module->DoStart();
        Wickets->DoStart();
    }
};

TEST_F(BallTest, IsThereWithItsStatesAndWickets) {
    ASSERT_TRUE(Module->Ball());
    EXPECT_FLOAT_EQ(CGameSettings::m_ballRadius, 0.036f);
    EXPECT_EQ(CBallFSM::Instance()->m_DictBallStates.size(), 14u);
    EXPECT_LT(Wickets->m_fNegativeXValue, Wickets->m_fPositiveXValue);
    EXPECT_NEAR(Wickets->m_fHeightYValue, 0.72f, 0.01f);

    std::vector<States> entered;
    const auto idle = CBallFSM::Instance()->GetStateByTransitionEvent(States::Idle);
    idle->OnStateEnter.Add([&](States state) { entered.push_back(state); });
    Module->ChangeStateTo(States::Idle);
    Module->ChangeStateTo(States::Idle); // changing to the current state has no effect
    EXPECT_EQ(entered, std::vector{States::Idle});
    EXPECT_TRUE(Module->CheckIfBallInBowlersHand());
    Module->ChangeStateTo(States::FielderInHand, SceneObject::Create("hand"));
    EXPECT_EQ(Module->Ball()->Object().Parent()->Name, "hand");
    EXPECT_EQ(CBallFSM::Instance()->m_previousState, idle);
}

TEST_F(BallTest, IsSeenFromAfarWithARimAndWhole) {
    auto& ball = Module->Ball()->Object();
    const auto larger = ball.Find("Seen from afar"), rim = larger->Find("Rim");
    const auto isDrawn = [](const SceneObject& object) { return object.Get<Renderer>()->IsEnabled(); };
    Module->ChangeStateTo(States::Throw);
    ball.SetPosition({0, CGameSettings::m_ballRadius, 70});
    AdvanceFrames(1);
    EXPECT_TRUE(rim->IsActiveInScene());
    EXPECT_TRUE(isDrawn(*larger));
    EXPECT_FALSE(isDrawn(ball)) << "it lies inside the larger one";
    EXPECT_GE(larger->Position().y, CGameSettings::m_ballRadius * larger->LocalScale().y) << "half of it would lie in the grass";

    Module->ChangeStateTo(States::Idle);
    AdvanceFrames(1);
    EXPECT_FALSE(rim->IsActiveInScene());
    EXPECT_TRUE(isDrawn(ball));
}

TEST_F(BallTest, BouncesRollsAndStops) {
    CGameSettings::ShotType = CGameSettings::EShotType::Lofted;
    CPredictProjectile flight;
    // The batsman hits the ball horizontally, at a height of one metre.
    flight.SetPredictionParameters({{0, 1, 8}, {0, 0, -1}, 0, 20});
    EXPECT_NEAR(flight.m_FirstProjectileTime, std::sqrt(2 / 9.81f), 0.001f);
    const auto passes = [&](float to) {
        for (float time = 0; time < to; time += 0.02f) flight.GetBallPositionByTime(time);
    };
    passes(flight.m_FirstProjectileTime + 0.04f);
    EXPECT_EQ(flight.bounceCount, 1);
    EXPECT_NEAR(flight.m_IntialSavedVelocity.z, -20 * CBallModuleHandler::DefaultSpeedFactor, 0.01f);
    EXPECT_NEAR(flight.m_IntialSavedVelocity.y, 0.3f * std::sqrt(2 * 9.81f), 0.01f);
    passes(40);
    const Vec3 rests = flight.GetBallPositionByTime(40);
    EXPECT_TRUE(flight.StartRollingTheBall);
    EXPECT_EQ(flight.GetBallPositionByTime(41), rests);
    EXPECT_FLOAT_EQ(rests.y, CGameSettings::m_ballRadius);
}

TEST_F(BallTest, IsThrownSoThatItArrives) {
    float speed = 0, gravity = 0;
    Module->GetProjectileSpeedAndGravity(30, false, speed, gravity);
    EXPECT_EQ(speed, 68) << "a border belongs to the nearer row";
    Module->GetProjectileSpeedAndGravity(500, false, speed, gravity);
    EXPECT_EQ(speed, 0);

    CProjectileDataWithDirectionForce ballThrow;
    ballThrow.m_vecStartPos = {30, 1.8f, 10};
    ballThrow.m_vecEndPos = {0, 0.7f, 10};
    ballThrow.m_forceMagnitude = 72; // km/h, which is 20 m/s
    const float seconds = CFielderThrowProjectileSimulation(ballThrow).CalculateTimeAndEndPosition();
    EXPECT_NEAR(seconds, 1.5f, 0.001f);
    const auto ball = Module->Ball();
    ball->m_rigidBody->SetKinematic(false);
    ball->StartProjectileToReachWicketKeeper(ballThrow);
    AdvanceTime(seconds);
    EXPECT_LT(glm::distance(ball->Object().Position(), ballThrow.m_vecEndPos), 0.7f);
    // A throw without distance and speed must not lead to infinite values.
    ball->StartProjectileToReachWicketKeeper(CProjectileDataWithDirectionForce{});
    EXPECT_TRUE(std::isfinite(ball->m_rigidBody->Velocity.y));
}

TEST_F(BallTest, ComesOffTheRopeAndTheBoards) {
    const auto rope = CBallFSM::Instance()->GetStateByTransitionEvent<CRopeBounceState>(States::RopeBounceState);
    rope->SetValues({20, 0, 0});
    EXPECT_LT(glm::distance(rope->m_force, Vec3(14, 6, 0)), 0.001f);
    const auto boards =
        CBallFSM::Instance()->GetStateByTransitionEvent<CBoundaryBannerBounceState>(States::BoundaryBannerBounceState);
    boards->SetValuesForBannerBounce({30, 0, 0});
    EXPECT_LT(glm::distance(boards->m_force, Vec3(-16.5f, 6, 0)), 0.001f);

    const auto& ball = *Module->Ball();
    Module->ChangeStateTo(States::RopeBounceState);
    ball.Object().SetPosition({103, 0.5f, 0});
    boards->SetValuesForBannerBounce(ball.m_rigidBody->Velocity);
    Module->ChangeStateTo(States::BoundaryBannerBounceState);
    EXPECT_LT(ball.m_rigidBody->Velocity.x, 0) << "it goes through them";
}

TEST_F(BallTest, FallsIntoTheGrassAfterADirectHit) {
    const auto& ball = *Module->Ball();
    const auto hand = SceneObject::Create("hand");
    for (const bool isThrown : {true, false}) {
        Module->ChangeStateTo(States::FielderInHand, hand);
        if (isThrown) ball.Object().SetParent({});
        Module->ChangeStateTo(States::BallStumpsDirectHitState);
        EXPECT_EQ(ball.m_collider->IsEnabled(), isThrown) << "who has broken the wicket with his hand holds the ball";
    }
}

TEST_F(BallTest, IsWideBeyondTheLinesOfTheStrikersHand) {
    struct Case {
        CPlayerModel::EPlayerHandness Hand;
        float Ball, XAtStumps;
        EBallType Before, After;
    };
    using enum CPlayerModel_EPlayerHandness;
    for (const auto& [hand, x, atStumps, before, after] : {Case{Right, -1.3f, 0, EBallType::NORMAL_BALL, EBallType::WIDE_BALL},
                                                           Case{Right, -1.2f, 0, EBallType::NORMAL_BALL, EBallType::NORMAL_BALL},
                                                           Case{Right, 0.3f, 0.4f, EBallType::NORMAL_BALL, EBallType::WIDE_BALL},
                                                           Case{Left, 1.3f, 0, EBallType::NORMAL_BALL, EBallType::WIDE_BALL},
                                                           Case{Left, -0.3f, -0.4f, EBallType::NORMAL_BALL, EBallType::WIDE_BALL},
                                                           Case{Left, 1.2f, 0, EBallType::NORMAL_BALL, EBallType::NORMAL_BALL},
                                                           Case{Right, -1.3f, 0, EBallType::NO_BALL, EBallType::NO_BALL}}) {
        CreateStriker(hand);
        CGameSettings::m_EBallType = before;
        CGameSettings::BallCanBeHit = true;
        Module->CheckIfWideBall({x, 1, 9}, Vec3(0), {atStumps, 1, 10});
        EXPECT_EQ(CGameSettings::m_EBallType, after) << x;
        EXPECT_EQ(CGameSettings::BallCanBeHit, after != EBallType::WIDE_BALL) << x;
    }
}

TEST_F(BallTest, BreaksTheStrikersWicketOnItsWay) {
    const auto betweenBalls = SceneObject::Create("between balls")->Add<CInGameState>();
    const auto phases = CInGameFSM::InGameFSM();
    phases->Init();
    phases->AddTransition(betweenBalls, CInGameState_StateEvents::BeforeResetForNextBall);
    const auto balls = CBallFSM::Instance();
    const auto machine = CStumpsStrikerFSM::StumpsFSM();
    Wickets->ResetStumps();
    ASSERT_EQ(machine->m_currentStumpsState->m_stateEvent, CStumpsState_StateEvents::StrikerIdle);
    const auto ball = Module->Ball();
    ball->m_rigidBody->SetKinematic(true);
    const auto pass = [&](float end) { // moves the ball through a wicket in a single step
        ball->Object().SetPosition({0, 0.4f, end - 1});
        AdvanceTime(0.05f);
        ball->Object().SetPosition({0, 0.4f, end + 1});
        AdvanceTime(0.05f);
    };
    Module->ChangeStateTo(States::BallBodyHit);
    ball->m_rigidBody->SetKinematic(true);
    pass(10);
    EXPECT_EQ(machine->m_currentStumpsState->m_stateEvent, CStumpsState_StateEvents::StrikerIdle)
        << "off the pads it bowls nobody";
    balls->m_currentState = balls->GetStateByTransitionEvent(States::ThirdProjectile);
    pass(-10);
    EXPECT_EQ(machine->m_currentStumpsState->m_stateEvent, CStumpsState_StateEvents::StrikerIdle)
        << "the other end is not the striker's";
    pass(10);
    EXPECT_LT(ball->Object().Position().z, 10) << "it does not stop in the air behind the wicket";
    EXPECT_EQ(machine->m_currentStumpsState->m_stateEvent, CStumpsState_StateEvents::StrikerBowledState);
    EXPECT_EQ(CGameSettings::WicketType, CGameSettings::EWicketType::BOWLED);
    EXPECT_TRUE(phases->IsCurrentState(CInGameState_StateEvents::BeforeResetForNextBall)) << "the ball is over";
}

TEST_F(BallTest, FallsInFrontOfThePadThatItHits) {
    const auto machine = CBallFSM::Instance();
    const auto flight = machine->GetStateByTransitionEvent(States::BowlingProjectile);
    machine->m_currentState = flight;
    const auto leg = SceneObject::Create("leg");
    leg->Layer = LayerNumber("Body");
    leg->SetPosition({0, 0.3f, 8.2f});
    const auto ball = Module->Ball();
    ball->m_vecPreviousPosition = {0, 0.3f, 8};
    ball->Object().SetPosition({0, 0.3f, 8.5f}); // one step later it is behind the leg
    CGameSettings::BallCanBeHit = false;
    flight->TriggerEnter(*leg->Add<SphereCollider>());
    EXPECT_TRUE(machine->IsInState(States::BallBodyHit));
    EXPECT_NEAR(ball->Object().Position().z, 8.1f, 0.05f);
}

TEST_F(BallTest, KnocksTheStumpsThatItTouchesAwayFromTheThrower) {
    const auto ball = Module->Ball();
    const auto wicket = Wickets->StrikerStumps();
    const auto machine = CBallFSM::Instance();
    machine->m_currentState = machine->GetStateByTransitionEvent(States::Throw);
    for (const auto& [x, height, way, falls] : {std::tuple(0.0f, 0.4f, Vec3(0, 0, 20), "M"),
                                                {-0.1f, 0.4f, Vec3(0, 0, 20), "O"},
                                                {0.14f, 0.4f, Vec3(0, 0, -20), "L"},
                                                {0.048f, 0.2f, Vec3(0, 0, -20), "ML"},
                                                {0.0f, 0.74f, Vec3(0, 0, 20), ""},
                                                {0.0f, 0.2f, Vec3(20, 0, 1), "O"},
                                                {0.0f, 0.2f, Vec3(-20, 0, 1), "L"}}) {
        wicket->PlayAnimation(CStumps::StumpsAnimation::Idle, true);
        AdvanceFrames(1);
        ball->Object().SetPosition(wicket->Object().Position() + Vec3(x, height, 0));
        ball->m_rigidBody->Velocity = way;
        wicket->PlayAnimation(CStumps::StumpsAnimation::DirectHit, true);
        AdvanceTime(0.9f);
        std::string fallen;
        for (const char* name : {"MiddleStump", "OffStump", "LegStump"}) {
            const Vec3 top = wicket->Object().Find(name)->LocalRotation() * Vec3(0, 1, 0);
            if (top.y > 0.9f) continue;
            fallen += name[0];
            EXPECT_GT(glm::dot(top, way), 0) << name << " falls towards the thrower";
        }
        EXPECT_EQ(fallen, falls) << "ball at " << x << ", " << height;
        EXPECT_LT(wicket->Object().Find("OffBail")->LocalPosition().y, 0.1f) << "the bails always fall";
    }
}

TEST_F(BallTest, IsTimedByTheZonesOfTheStriker) {
    using Region = CGameSettings::BattingShotTimingRegion;
    using Feedback = CGameSettings::ETimingFeedback;
    auto& zones = CHitRegionInUse::Instance();
    zones.SetShotTimeRegionsBy(30);
    struct Case {
        float Z;
        Region Where;
        Feedback ExpectedFeedback;
        float Timing;
    };
    for (const auto& [z, region, feedback, timing] :
         {Case{-10.1f, Region::EarlyMiss, Feedback::Missed, 0}, Case{-10, Region::TooEarly, Feedback::Too_Early, 0},
          Case{-1.01f, Region::Early, Feedback::Early, 0.544f}, Case{-1, Region::Early, Feedback::Well_Timed, 0.545f},
          Case{2, Region::Perfect, Feedback::Perfectly_Timed, 1}, Case{2.5f, Region::Late, Feedback::Well_Timed, 0.99f},
          Case{8, Region::TooLate, Feedback::Too_Late, 0.1f}, Case{10, Region::LateMiss, Feedback::Missed, 0}}) {
        const auto shot = zones.GetHitRegionTiming(z);
        EXPECT_EQ(shot.type, region) << z;
        EXPECT_EQ(CGameSettings::TimingFeedback, feedback) << z;
        EXPECT_NEAR(shot.pyramidTime, timing, 0.002f) << z;
    }
    zones.SetShotTimeRegionsBy(100);
    EXPECT_FLOAT_EQ(zones.m_RegionPerfect.m_ZMin, 1.5f);
    EXPECT_FLOAT_EQ(zones.m_RegionPerfect.m_ZMax, 3);
}

TEST_F(BallTest, IsLookedAheadForInTheOlderWayToo) {
    CProjectileDataWithDirectionElevation shot;
    shot.m_vecDirection = {0, 0, 1};
    shot.m_forceMagnitude = 20;
    shot.m_elevationAngle = 30;
    const auto simulation = SceneObject::Create("Flight")->Add<CProjectileSimulation>();
    simulation->SetPredictionParameters(shot);
    float way = 0, last = 0;
    for (float seconds = 0; seconds < 30; seconds += 0.02f) {
        const Vec3 at = simulation->GetBallPositionByHeight(seconds);
        ASSERT_GE(at.y, 0);
        ASSERT_GE(at.z, way - 0.1f);
        last = at.z - way;
        way = at.z;
    }
    EXPECT_GT(way, 35);
    EXPECT_NEAR(last, 0, 0.1f);
    EXPECT_LT(simulation->m_magnitude, 20);
}
TEST_F(BallTest, TurnsMoreOnARoughPatch) {
    const auto manager = SceneObject::Create("Marks")->Add<PitchMarksManager>();
    for (const float z : {6.0f, 6.2f}) {
        const auto patch = SceneObject::Create("Patch")->Add<PitchRoughPatches>();
        patch->Object().SetPosition({0, 0, z});
        manager->_pitchMarks.push_back(patch);
    }
    const struct {
        bool IsSpinner, IsReplay;
        float At, Angle;
    } cases[] = {{true, false, 6, 11},
                 {false, false, 6, 10},
                 {true, true, 6, 10},
                 {true, false, 5.25f, 10},
                 {true, false, 6.2f, 10 + 11.0f / 15}};
    for (const auto& c : cases) {
        CBowlingData delivery;
        delivery.bouncePosition = {0, 0.036f, c.At};
        delivery.SetSpinAngle(10);
        CGameSettings::IsBowlerSpinner = c.IsSpinner;
        CGameSettings::ReplayMode = c.IsReplay;
        manager->ProcessEffectOfPitchMarks(delivery);
        EXPECT_NEAR(delivery.SpinAngle(), c.Angle, 0.001f) << c.At;
    }
    CGameSettings::ReplayMode = false;
}
