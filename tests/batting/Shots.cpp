#include "GameTest.h"
#include "batting/CBattingAI.h"
#include "batting/CHitRegionInUse.h"
#include "batting/Striker.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/GameModes.h"
#include "match/CGameModuleHandler.h"
#include "multiplayer/BallBatHitRPCModel.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

namespace {
namespace S = CGameSettings;
using Contact = S::EConnectedBallType;
using Feedback = S::ETimingFeedback;
using Region = S::BattingShotTimingRegion;
using enum CPlayerModel_EPlayerHandness;
} // namespace

class Shots : public GameTest {
protected:
    Ref<CGameModuleHandler> Hub;
    Ref<CBatsmanModuleHandler> Batting;
    Ref<CBatsman> Striker;
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("BaseScene");
        Hub = CGameModuleHandler::Instance();
        Batting = Hub->BatsmanModuleHandler();
        const auto balls = Hub->BallModuleHandler();
        const auto wickets = Hub->StumpsModuleHandler();
        balls->Run(balls->SetupAvatar());
        wickets->Run(wickets->SetupAvatar());
        AdvanceFrames(3);
        balls->DoStart();
        wickets->DoStart();
        Batting->LoadAnimationsData();
        Batting->LoadBattingRegionData();
        S::IsPlayerBatting = S::m_userPlayedTutorial = true;
        SetUpStriker(Right);
    }
    void SetUpStriker(CPlayerModel::EPlayerHandness hand) {
        ::CreateStriker(hand);
        Striker = Batting->m_Striker;
        Striker->Object().SetPosition({hand == Left ? -0.4f : 0.4f, 0, 8.9f});
        Striker->Object().SetRotation(FromEuler({0, 180, 0}));
        Skills().Range = Skills().Timing = Skills().Power = Skills().Elevation = 65;
    }
    CPlayerAttributes::Batting& Skills() { return Striker->m_QBPlayer->m_PlayerAttributes.m_Batting; }
    // Bowls a ball that stays at one height and passes the whole pitch in 1.5 seconds, divided by `stepsAtOnce`.
    void Bowl(float x, float height, float stepsAtOnce = 1) {
        const auto path = std::make_shared<CGameModuleHandler::BallPathByZ>();
        for (int i = 0; i <= 75; ++i) {
            const float z = -9 + static_cast<float>(i) * 0.27f;
            (*path)[z] = {{x, height, z}, static_cast<float>(i) * 0.02f / stepsAtOnce};
        }
        Hub->SetBowlingTrajectoryPositions(path);
        Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::BowlingProjectile);
    }
};

TEST_F(Shots, AreTimedByTheZonesOfThePitch) {
    auto& zones = CHitRegionInUse::Instance();
    // These remote settings are invalid and must be ignored: they would leave no zone for perfect timing.
    for (const char* unsound : {"3,2.5,2,1.5", "1.5,2,2.5", "10,20,30,40"}) {
        zones.m_DefaultBattingPerfectRegion = unsound;
        zones.OnRemoteConfigFetchComplete();
    }
    for (const auto& [timing, from, to] : {std::tuple{20.0f, 2.0f, 2.5f}, {65.0f, 1.75f, 2.75f}, {120.0f, 1.5f, 3.0f}}) {
        zones.SetShotTimeRegionsBy(timing);
        EXPECT_FLOAT_EQ(zones.m_RegionPerfect.m_ZMin, from);
        EXPECT_FLOAT_EQ(zones.m_RegionPerfect.m_ZMax, to);
    }
    const float stumps = Hub->StumpsModuleHandler()->StrikerStumps()->Object().Position().z;
    S::m_edgeCategory = S::EdgeCategory::Vertical;
    const struct {
        float Z;
        Region Timing;
        float Value, EdgeAngle;
        Feedback ExpectedFeedback;
    } cases[] = {{-30, Region::EarlyMiss, 0, 170, Feedback::Missed},
                 {-4, Region::Early, 0.1f, 170 - 10 * 170 / 99.0f, Feedback::Early},
                 {-1.25f, Region::Early, 0.545f, 170 - 54.5f * 170 / 99, Feedback::Well_Timed},
                 {1.5f, Region::Perfect, 1, 170 - 54.5f * 170 / 99, Feedback::Perfectly_Timed},
                 {3, Region::Late, 0.99f, 0, Feedback::Well_Timed},
                 {5.5f, Region::Late, 0.545f, 170 - 54.5f * 170 / 99, Feedback::Well_Timed},
                 {6, Region::Late, 0.456f, 170 - 45.6f * 170 / 99, Feedback::Late},
                 {8, Region::TooLate, 0.1f, 170 - 10 * 170 / 99.0f, Feedback::Too_Late},
                 {stumps, Region::LateMiss, 0, 170, Feedback::Missed}};
    for (const auto& [z, timing, value, edge, told] : cases) {
        S::BallCanBeHit = true;
        const auto shot = zones.GetHitRegionTiming(z);
        EXPECT_EQ(shot.type, timing) << z;
        EXPECT_NEAR(shot.pyramidTime, value, 1e-4f) << z;
        EXPECT_NEAR(S::EdgeAngle, edge, 0.01f) << z;
        EXPECT_EQ(S::TimingFeedback, told) << z;
        EXPECT_EQ(S::BallCanBeHit, told != Feedback::Missed) << z;
    }
}

TEST_F(Shots, FindTheCellThatTheBallComesTo) {
    const struct {
        CPlayerModel::EPlayerHandness Hand;
        Vec3 Ball;
        const char *Cell, *Height;
    } cases[] = {
        {Right, {0.5f, 0.3f, 9}, "C3", "H3"},  {Right, {0.2f, 0.9f, 9}, "B2", "H2"},  {Right, {-0.5f, 1.5f, 9}, "A1", "H1"},
        {Right, {-1.2f, 0.3f, 9}, "D3", "H3"}, {Right, {0.5f, 1.85f, 9}, "D1", "H1"}, {Right, {0.5f, -0.1f, 9}, "C1", "H1"},
        {Left, {-0.5f, 0.3f, 9}, "C3", "H3"},  {Left, {0.5f, 0.7f, 9}, "A2", "H2"},   {Left, {-0.9f, 0.3f, 9}, "D3", "H3"}};
    for (const auto& [hand, ball, cell, height] : cases) {
        SetUpStriker(hand);
        EXPECT_EQ(Striker->GetBallHitGridIdBy(ball, false), cell) << ball.x << " " << ball.y;
        EXPECT_EQ(Striker->GetBallHitGridIdBy(ball, true), height) << ball.y;
    }
}

TEST_F(Shots, AreMetInLineOrEdgedByTheirAngle) {
    const auto ranges = std::make_shared<CBatsmanRangeScriptableObject>();
    ranges->m_GridData = {{CAnimationEnums::GridRegion::A1, {150, 210}}, {CAnimationEnums::GridRegion::B2, {-65, 40}}};
    Batting->m_BatsmanRangeData = ranges;
    const struct {
        int16_t Range;
        const char* Cell;
        float Angle;
        Contact ExpectedContact;
        float ExpectedPowerLossPercent;
    } cases[] = {{100, "A1", 250, Contact::Edge, 7.5f}, {100, "A1", 100, Contact::Edge, 15}, {100, "A1", 121, Contact::InLine, 0},
                 {30, "A1", 149, Contact::Edge, 0.6f},  {30, "B2", 300, Contact::InLine, 0}, {30, "B2", 350, Contact::InLine, 0},
                 {30, "B2", 39, Contact::InLine, 0},    {100, "C3", 180, Contact::Miss, 90}, {100, "D2", 180, Contact::Miss, 90}};
    for (const auto& [range, cell, angle, met, share] : cases) {
        Skills().Range = range;
        float percentage = -1;
        EXPECT_EQ(Batting->GetConnectedBallType(cell, angle, percentage), met) << cell << " " << angle;
        EXPECT_NEAR(percentage, share, 0.01f) << cell << " " << angle;
    }
}

TEST_F(Shots, FollowTheSwipe) {
    CHitRegionInUse::Instance().SetShotTimeRegionsBy(65);
    const auto ball = Hub->BallModuleHandler()->Ball();
    const Vec3 straight{0, 0, -1}, cover{-1, 0, -1}, square{-1, 0, 0}, fine{0.3f, 0, 1}, midWicket{1, 0, -0.4f};
    const struct {
        Vec2 Line; // the ball's position across the pitch, and its height
        Vec3 Swipe;
        bool IsGrounded;
        float Depth;
        const char* Stroke;
        bool IsHit;
        Feedback ExpectedFeedback;
    } cases[] = {{{0.2f, 0.3f}, straight, true, 2, "H3_StraightDrive", true, Feedback::Perfectly_Timed},
                 {{0.2f, 0.3f}, straight, false, 2, "H3_StraightShot_Loft", true, Feedback::Perfectly_Timed},
                 {{-0.4f, 0.3f}, cover, true, -3, "H3_StraightDrive", true, Feedback::Early},
                 {{-0.4f, 0.7f}, square, true, 2, "H2_Vintage_SquareDrive_Ground", true, Feedback::Perfectly_Timed},
                 {{0.5f, 1.3f}, midWicket, true, 7, "H1_FrontfootStraightDrive", true, Feedback::Late},
                 {{0.5f, 0.3f}, fine, true, 9, "H3_Paddlesweep_Ground", true, Feedback::Too_Late},
                 {{-1.4f, 0.3f}, cover, true, 2, "H3_StraightDrive", false, Feedback::Missed}}; // this ball is out of reach
    for (const auto& [line, swipe, isGrounded, depth, stroke, isHit, told] : cases) {
        Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
        Bowl(line.x, line.y);
        ball->Object().SetPosition({line, depth});
        S::TimingFeedback = Feedback::None;
        Hub->InitiateBattingInput(isGrounded, swipe);
        ASSERT_TRUE(Striker->m_currentShotData) << stroke;
        EXPECT_EQ(NameOf(Striker->m_currentShotData->m_Animation), stroke);
        EXPECT_EQ(S::BallCanBeHit, isHit) << stroke;
        EXPECT_EQ(S::TimingFeedback, told) << stroke;
        EXPECT_GE(S::m_BatsmanAnimationTargetSpeed, 0.6f) << stroke;
        EXPECT_GT(Striker->m_Power.NormalizedPower, 0) << stroke;
    }
}

TEST_F(Shots, CalledWellTimedMeetTheFastestBallBeforeTheStumps) {
    CHitRegionInUse::Instance().SetShotTimeRegionsBy(65);
    const auto ball = Hub->BallModuleHandler()->Ball();
    const float stumps = Hub->StumpsModuleHandler()->StrikerStumps()->Object().Position().z;
    for (const auto& [depth, told] : {std::pair{5.2f, Feedback::Well_Timed}, {7.0f, Feedback::Late}}) {
        Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
        Bowl(0.2f, 0.3f, 3); // three times the usual speed: 40 metres per second
        ball->Object().SetPosition({0.2f, 0.3f, depth});
        Hub->InitiateBattingInput(false, {0, 0, -1});
        ASSERT_EQ(S::TimingFeedback, told);
        const float clip = static_cast<float>(CGameFSM::S_FSM->GetUpdatedBatsmanHitFrameNumber()) / 30;
        const float bat = clip / S::m_BatsmanAnimationTargetSpeed;
        const float there = Hub->GetBallPointInTrajectoryForZ(stumps).m_time - Hub->GetBallPointInTrajectoryForZ(depth).m_time;
        EXPECT_EQ(bat < there, told == Feedback::Well_Timed) << "the bat takes " << bat << " s, the ball " << there;
    }
}

TEST_F(Shots, ThatComeBehindTheStumpsMissTheBall) {
    S::ShotType = S::EShotType::Lofted;
    Bowl(0.2f, 0.3f);
    Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
    for (const float depth : {9.8f, 10.2f}) {
        Hub->BallModuleHandler()->Ball()->Object().SetPosition({0.2f, 0.3f, depth});
        S::BallCanBeHit = true;
        Hub->BallModuleHandler()->BallInBatZone();
        EXPECT_EQ(S::BallCanBeHit, depth < 10);
    }
    // The ball may be a wide, even if the wicketkeeper takes it before the bat comes down.
    Bowl(-1.5f, 0.3f);
    S::BallCanBeHit = true;
    S::TimingFeedback = Feedback::Late;
    AdvanceTime(1.5f);
    Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::WicketKeeperInHandState);
    EXPECT_EQ(S::m_EBallType, S::EBallType::WIDE_BALL);
    Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
    // A replay repeats what has happened, even if the bat meets the ball a moment later there.
    S::BallCanBeHit = S::ReplayMode = true;
    Hub->BallModuleHandler()->BallInBatZone();
    EXPECT_TRUE(S::BallCanBeHit);
    S::ReplayMode = false;
}

TEST_F(Shots, AlongTheGroundAreNotHitIntoHands) {
    CHitRegionInUse::Instance().SetShotTimeRegionsBy(65);
    auto& fielders = Hub->FieldingModuleHandler()->ListOfFielder();
    fielders.assign(1, SceneObject::Create("fielder")->Add<CFielder>());
    fielders[0]->m_RunningSpeed = 7;
    const auto strike = [&](Vec3 fielder, float depth) {
        fielders[0]->Object().SetPosition(Striker->Object().Position() + fielder);
        Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
        Bowl(0.2f, 0.3f);
        Hub->BallModuleHandler()->Ball()->Object().SetPosition({0.2f, 0.3f, depth});
        Hub->InitiateBattingInput(true, {0, 0, -1});
        Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
        Hub->BallModuleHandler()->Ball()->Object().SetPosition({0.2f, 0.3f, 8});
        Hub->BallModuleHandler()->BallInBatZone();
        return S::m_ShotModelData->m_ElevationAngle;
    };
    const float free = strike({30, 0, 0}, 2);
    EXPECT_GT(free, 4);
    EXPECT_LT(strike({0.5f, 0, -20}, 2), free / 4) << "a man in the way";
    EXPECT_EQ(strike({5, 0, -20}, 2), free) << "it is past him before he can be there";
    EXPECT_EQ(strike({2, 0, -70}, 2), free) << "he is far out";
    EXPECT_GT(strike({0.5f, 0, -15}, -6), free / 4) << "mistimed";
}

TEST_F(Shots, LoftedTooEarlyGoToTheLegSideOfEitherHand) {
    for (const auto hand : {Right, Left})
        for (const bool isLate : {false, true}) {
            SetUpStriker(hand);
            S::ShotType = S::EShotType::Lofted;
            S::IsLateEdge = isLate;
            S::m_shotData.pyramidTime = 0.8f;
            S::m_ShotModelData = std::make_shared<BallBatHitRPCModel>();
            S::m_ShotModelData->m_SwipeDirection = {0, 0, -1};
            Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
            Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::BatHit);
            const float leg = hand == Right ? S::m_vecShotDirection.x : -S::m_vecShotDirection.x;
            EXPECT_NEAR(leg, isLate ? -0.56f : 0.56f, 0.01f);
        }
}

TEST_F(Shots, OfTheComputerGoThroughTheGaps) {
    S::IsPlayerBatting = false;
    auto& mind = Batting->m_BattingAI();
    const auto ranges = std::make_shared<CBatsmanRangeScriptableObject>();
    ranges->m_GridData = {{CAnimationEnums::GridRegion::A3, {60, 120}}};
    Batting->m_BatsmanRangeData = ranges;
    const struct {
        std::vector<float> Field; // angles of the fielders, who all stand 50 metres away
        float ExpectedShotAngle;
    } cases[] = {{{}, 90}, {{200, 300}, 90}, {{70, 80, 110}, 95}, {{100, 180, 0}, 50}, {{90, 130, 10}, 50}};
    auto& fielders = Hub->FieldingModuleHandler()->ListOfFielder();
    // the field is mirrored for a left-hander
    for (const auto hand : {Right, Left}) {
        SetUpStriker(hand);
        Skills().Range = 30; // with the lowest skill, the angles in `ranges` apply as they are; a better batsman has wider ones
        const Vec3 striker = Striker->Object().Position();
        for (const auto& [field, aim] : cases) {
            fielders.clear();
            for (const float angle : field) {
                fielders.push_back(SceneObject::Create("fielder")->Add<CFielder>());
                fielders.back()->Object().SetPosition(striker +
                                                      CUtilities::GetDirectionVectorFrom(hand == Left ? -angle : angle) * 50.0f);
            }
            EXPECT_NEAR(Batting->GetShotAngleInDegree(mind.GetShotDirectionByGrid("A3")), aim, 0.1f)
                << NameOf(hand) << " " << field.size();
        }
        Striker->m_BallTargetPosition = striker + Vec3(1, 0, 0);
        EXPECT_EQ(mind.GetShotDirectionByGrid("D3"), Vec3(1, 0, 0)) << "after a ball out of reach";
    }
}

TEST_F(Shots, OfTheComputerFollowTheScore) {
    S::IsPlayerBatting = false;
    const auto scores = CGameFSM::S_FSM->MatchScoreManager;
    const auto user = scores->m_UserMatchData = std::make_shared<CMatchDataVO>();
    const auto computer = scores->m_OpponentMatchData = std::make_shared<CMatchDataVO>();
    S::MaxBallToLoopAGame = 300;
    S::m_ballsPerOver = 6;
    S::m_MaxWickets = 10;
    user->m_BallsBowled = 270;
    Skills().Power = Skills().Elevation = 100;
    auto& mind = Batting->m_BattingAI();
    using Tactics = EBattingTactics;
    const struct {
        S::EMatchInnings Innings;
        float Rate;
        int UserLead;
        Tactics Chosen;
        int Lofted; // per hundred shots
    } cases[] = {{S::EMatchInnings::FirstInning, 5.9f, 0, Tactics::Aggressive, 40},
                 {S::EMatchInnings::FirstInning, 6, 0, Tactics::Defensive, 5},
                 {S::EMatchInnings::SecondInning, 0, 18, Tactics::Defensive, 5},
                 {S::EMatchInnings::SecondInning, 0, 19, Tactics::Balanced, 30},
                 {S::EMatchInnings::SecondInning, 0, 29, Tactics::Balanced, 30},
                 {S::EMatchInnings::SecondInning, 0, 104, Tactics::Aggressive, 70},
                 {S::EMatchInnings::SecondInning, 0, 300, Tactics::Aggressive, 100}};
    // In the scripted matches of the career mode, the AI's tactics follow from its run rate, or in a chase from the required
    // run rate.
    const auto mode = std::exchange(CGameFSM::S_FSM->CurrentGameMode, CGameFSM_EGameMode::CareerMode);
    for (const auto& [innings, rate, lead, chosen, lofted] : cases) {
        S::ECurrentInning = innings;
        computer->m_CurrentRunRate = rate;
        user->m_TotalScore = static_cast<decltype(user->m_TotalScore)>(lead);
        EXPECT_EQ(mind.GetBattingTactics(), chosen) << lead;
        int count = 0;
        for (int i = 0; i < 1000; ++i) count += mind.GetShotTypeFor(Tactics::None);
        EXPECT_NEAR(count, lofted * 10, 50) << lead;
    }
    CGameFSM::S_FSM->CurrentGameMode = mode;
    // Two overs of a whole match, in which the share of lofted shots follows from the run rate that the AI wants.
    S::MaxBallToLoopAGame = 12;
    user->m_BallsBowled = 6;
    for (const auto& [innings, lead, lofted] : {std::tuple(S::EMatchInnings::FirstInning, 0, 75),
                                                {S::EMatchInnings::SecondInning, 0, 5},
                                                {S::EMatchInnings::SecondInning, 17, 75},
                                                {S::EMatchInnings::SecondInning, 300, 95}}) {
        S::ECurrentInning = innings;
        user->m_TotalScore = static_cast<decltype(user->m_TotalScore)>(lead);
        int count = 0;
        for (int i = 0; i < 1000; ++i) count += mind.GetShotTypeFor(Tactics::None);
        EXPECT_NEAR(count, lofted * 10, 50) << "short, " << lead;
    }
}
