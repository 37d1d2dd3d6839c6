#include "GameTest.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/Striker.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingSimulation.h"
#include "bowling/CBowlingStates.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"
#include "match/CGameModuleHandler.h"
#include "modes/BasicBowlingTrainingManager.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Clips.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CTeamDataVO.h"

using EBowlerType = CQBModelPlayer_EBowlerType;
using Hand = CPlayerModel::EPlayerHandness;

class Bowling : public GameTest {
protected:
    Ref<CGameModuleHandler> Hub;
    Ref<CBowlingModuleHandler> Module;
    Ref<CBowler> Bowler;
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("BaseScene");
        Hub = CGameModuleHandler::Instance();
        Module = Hub->BowlingModuleHandler();
        Module->LoadBowlingAnimationData();
    }
    void CreateBowler(EBowlerType type, CPlayerAttributes::Bowling skill = {}) {
        Bowler = SceneObject::Create("bowler")->Add<CBowler>();
        Bowler->m_FielderHandTransform = SceneObject::Create("hand", &Bowler->Object());
        const auto player = std::make_shared<CQBModelPlayer>();
        player->PlayerModelDetail = std::make_shared<CPlayerModel>();
        player->m_PlayerBowlerType = CGameSettings::CurrentBowlerType = type;
        player->m_PlayerAttributes.m_Bowling = skill;
        Bowler->SetQBPlayer(player);
        Module->m_bowlerInstance = &Bowler->Object();
        Module->CurrentBowlingAnimData = Module->GetBowlingAnimationData(Module->ConvertToBowlingAnimationEnum(type));
        CGameSettings::IsBowlerSpinner = Module->IsBowlerSpinner();
    }
};

TEST_F(Bowling, PitchesWhereItIsAimedAndGoesOnToTheKeeper) {
    const auto balls = Hub->BallModuleHandler();
    balls->Run(balls->SetupAvatar());
    AdvanceFrames(3);
    struct Case {
        EBowlerType Type;
        int Speed;
        // the turn in degrees, and limits for the ball's height at the stumps in metres
        float Turn, MinHeightAtStumps, MaxHeightAtStumps;
    };
    for (const auto& [type, speed, turn, lowest, highest] :
         {Case{EBowlerType::Fast_RH, 140, 0, 0.45f, 1.1f}, Case{EBowlerType::LegSpin_RH, 80, -8, 0.2f, 0.9f}}) {
        CreateBowler(type);
        Bowler->m_FielderHandTransform->SetPosition({-0.7f, 2.1f, -9.2f});
        const auto delivery = Hub->BowlingData();
        delivery->SetBouncePosition({-0.2f, 0, 4.2f});
        delivery->bowlingAttributes.Speed = static_cast<int16_t>(speed);
        delivery->SetSpinAngle(turn);
        balls->Ball()->m_bowlingSimulation->PredictProjectileMotionPath(delivery);
        const auto path = Module->GetBowlingTrajectoryPointsList();
        ASSERT_GT(path->size(), 30u);
        const auto bounce =
            std::ranges::find_if(*path, [](auto& point) { return point.second.m_position.y <= CGameSettings::m_ballRadius; });
        ASSERT_NE(bounce, path->end());
        // the path has one point for each fixed step, so the bounce may be one step off
        EXPECT_NEAR(bounce->first, 4.2f, speed / 3.6f * 0.025f) << speed;
        const Vec3 wicket = Module->GetBallPointInTrajectoryForZ(10).m_position;
        EXPECT_GT(wicket.y, lowest) << speed;
        EXPECT_LT(wicket.y, highest) << speed;
        // Without spin, the ball would pass the wicket here: on a straight line from the hand through the landing point.
        const float straight = -0.2f + 0.5f / 13.4f * 5.8f;
        EXPECT_NEAR(wicket.x, straight + std::tan(glm::radians(turn)) * 5.8f, 0.12f) << speed;
        EXPECT_GT(path->rbegin()->first, 21) << "it reaches the keeper";
        EXPECT_TRUE(std::ranges::is_sorted(*path, {}, [](auto& point) { return point.second.m_time; }));
    }
}

// Every type of bowler from both sides of the wicket: the ball lands at the marker, turns by the given angle, and comes to rest.
TEST_F(Bowling, FliesToTheMarkFromEveryHand) {
    const auto balls = Hub->BallModuleHandler();
    balls->Run(balls->SetupAvatar());
    AdvanceFrames(3);
    using enum CQBModelPlayer_EBowlerType;
    const auto delivery = Hub->BowlingData();
    for (const auto type : {LegSpin_RH, LegSpin_LH, OffSpin_RH, OffSpin_LH, Fast_RH, Fast_LH, Medium_RH, Medium_LH})
        for (const bool isOver : {true, false}) {
            SCOPED_TRACE(NameOf(type) + (isOver ? " over the wicket" : " round the wicket"));
            CreateBowler(type);
            const auto& action = *Module->CurrentBowlingAnimData;
            const Vec3 hand = isOver ? action.m_ReleasePostionOverWicket : action.m_ReleasePostionAroundWicket;
            Bowler->m_FielderHandTransform->SetPosition(hand);
            Bowler->m_FielderLeftHandTransform = Bowler->m_FielderHandTransform;
            const Vec3 mark{0.3f, 0, 5};
            delivery->SetBouncePosition(mark);
            const float speed = CBowlingModuleHandler::GetSpeedRange(type).Max, turn = isOver ? 5.0f : -5.0f;
            delivery->bowlingAttributes.Speed = static_cast<int16_t>(speed);
            delivery->SetSpinAngle(turn);
            balls->Ball()->m_bowlingSimulation->PredictProjectileMotionPath(delivery);
            EXPECT_NE(CGameSettings::m_EBallType, CGameSettings::EBallType::DEAD_BALL);
            const auto path = Module->GetBowlingTrajectoryPointsList();
            EXPECT_LT(glm::distance(path->begin()->second.m_position, hand), 0.001f);
            const auto bounce =
                std::ranges::find_if(*path, [](auto& point) { return point.second.m_position.y <= CGameSettings::m_ballRadius; });
            ASSERT_TRUE(bounce != path->end() && std::next(bounce) != path->end());
            // The path has one point for each fixed step, so the bounce may be about one step away from the mark.
            EXPECT_LT(glm::distance(bounce->second.m_position, mark), speed / 3.6f * 0.025f);
            const auto heading = [](Vec3 way) { return glm::degrees(std::atan2(way.x, way.z)); };
            const Vec3 after = std::next(bounce)->second.m_position - bounce->second.m_position;
            EXPECT_NEAR(heading(after) - heading(mark - hand), turn, 0.1f);
            EXPECT_LT(path->rbegin()->second.m_time, 20);
        }
}

TEST_F(Bowling, GivesUpADeliveryWithoutSenseOrEnd) {
    const auto balls = Hub->BallModuleHandler();
    balls->Run(balls->SetupAvatar());
    AdvanceFrames(3);
    balls->DoStart();
    Module->DoStart();
    CreateBowler(EBowlerType::Fast_RH);
    Bowler->m_FielderHandTransform->SetPosition({-0.7f, 2.1f, -9.2f});
    const auto delivery = Hub->BowlingData();
    const auto flight = balls->Ball()->m_bowlingSimulation;
    const auto usual = flight->m_SpeedFactorFastBowler;
    constexpr float nothing = std::numeric_limits<float>::quiet_NaN(), endless = std::numeric_limits<float>::infinity();
    struct Case {
        const char* What;
        Vec3 Mark;
        int Speed;
        // `SpeedKeptAtBounce` is the share of its speed that the ball keeps at a bounce; 0 stands for the usual share.
        float Turn, SpeedKeptAtBounce;
        bool IsDeadBall;
    };
    for (const auto& [what, mark, speed, turn, kept, isDead] :
         {Case{"a common ball", {0, 0, 5}, 140, 2, 0, false}, Case{"no speed", {0, 0, 5}, 0, 2, 0, false},
          Case{"a ball that keeps its speed", {0, 0, 5}, 140, 2, 1, true}, Case{"one that gains", {0, 0, 5}, 140, 2, 1.5f, true},
          Case{"no mark", {0, 0, nothing}, 140, 2, 0, true}, Case{"an endless way", {0, 0, endless}, 140, 2, 0, true},
          Case{"a mark behind him", {0, 0, -12}, 140, 2, 0, true}, Case{"back to him", {0, 0, 5}, 140, 180, 0, true},
          Case{"no turn at all", {0, 0, 5}, 140, nothing, 0, true}}) {
        CGameSettings::m_EBallType = CGameSettings::EBallType::NORMAL_BALL;
        flight->m_SpeedFactorFastBowler = kept > 0 ? Curve{{{0, kept, 0}}} : usual;
        delivery->bouncePosition = mark;
        delivery->bowlingAttributes.Speed = static_cast<int16_t>(speed);
        delivery->SetSpinAngle(turn);
        flight->PredictProjectileMotionPath(delivery);
        EXPECT_EQ(CGameSettings::m_EBallType == CGameSettings::EBallType::DEAD_BALL, isDead) << what;
        EXPECT_LT(Module->GetBowlingTrajectoryPointsList()->size(), 4000u) << what;
    }
}

TEST_F(Bowling, KnowsWhereTheBallWillBe) {
    const auto path = std::make_shared<CBowlingModuleHandler::BallPathByZ>();
    for (const auto& [z, time] : {std::pair{1.0f, 0.1f}, {2.0f, 0.2f}, {3.0f, 0.2f}})
        path->emplace(z, CBallPositionNTime{{0, 0, z}, time});
    Module->SetBowlingTrajectoryPointsList(path);
    for (const auto& [asked, found] : {std::pair{0.5f, 1.0f}, {2.0f, 2.0f}, {2.5f, 3.0f}, {9.0f, 3.0f}})
        EXPECT_EQ(Module->GetBallPositionAsPerBatingGrid(asked).z, found) << asked;
    EXPECT_EQ(Module->GetBallPointInTrajectoryForTime(0.15f).m_position.z, 2) << "the first of two at one time";
    for (const auto& [asked, found] : {std::pair{0.0f, 1.0f}, {0.15f, 1.5f}, {9.0f, 2.0f}})
        EXPECT_FLOAT_EQ(Module->BallPositionAt(asked).z, found) << asked;
    Module->SetBowlingTrajectoryPointsList(std::make_shared<CBowlingModuleHandler::BallPathByZ>());
    EXPECT_EQ(Module->GetBallPointInTrajectoryForTime(0.15f).m_position.z, 0) << "nothing is left of the last ball";
}

TEST_F(Bowling, TurnsAndSpeedsWithTheSkillOfTheBowler) {
    struct Case {
        EBowlerType Type;
        float Right, Left; // how far the ball turns after a full swipe to the right and to the left, in degrees
    };
    CGameSettings::IsPlayerBatting = false;
    for (const auto& [type, right, left] :
         {Case{EBowlerType::LegSpin_RH, 0, -12}, Case{EBowlerType::OffSpin_LH, 12, 0}, Case{EBowlerType::Fast_RH, 6, -6}}) {
        CGameSettings::CurrentBowlerType = type;
        EXPECT_FLOAT_EQ(Module->GetSwingToAngle(100, 1), right);
        EXPECT_FLOAT_EQ(Module->GetSwingToAngle(100, -2), left);
        EXPECT_FLOAT_EQ(Module->GetSwingToAngle(30, 1), 0);
    }
    CreateBowler(EBowlerType::OffSpin_RH, {80, 50, 50, 50});
    Module->SetBowlingSpeed(1);
    EXPECT_EQ(Hub->BowlingData()->BowlingAttributes().Speed, 97);
    EXPECT_EQ(Module->GetFinalPitchPosition(100, {0.3f, 0, 5}), Vec3(0.3f, 0, 5));
    EXPECT_NEAR(glm::distance(Module->GetFinalPitchPosition(30, {0.3f, 0, 5}), Vec3(0.3f, 0, 5)), 0.313f * std::sqrt(2.0f),
                0.001f);
}

// The match, the feedback to the user and the drills must classify a landing point alike.
TEST_F(Bowling, HasTheLengthsOfTheAction) {
    using enum CGameSettings_eBallPitchingRegion;
    using Action = CBowlingModuleHandler::BowlerAnimation;
    constexpr std::array landings{0.4f, 2.0f, 4.0f, 5.6f, 7.2f, 8.4f, 9.2f, 10.8f};
    const std::vector plain{Very_Short, Short, Good, Full, Full, Yorker, Full_Toss, Full_Toss},
        own{Very_Short, Very_Short, Short, Good, Full, Yorker, Full_Toss, Full_Toss};
    for (const auto& [type, action, lengths] : {std::tuple(EBowlerType::Fast_RH, Action::Fast_Bowler_Right, plain),
                                                // stands for most actions of fast bowlers, which have the same lengths
                                                {EBowlerType::Fast_RH, Action::Fast_Bowler_Right1, own},
                                                {EBowlerType::OffSpin_RH, Action::Off_Spin_Bowler_Right, own}}) {
        CreateBowler(type);
        Module->CurrentBowlingAnimData = Module->GetBowlingAnimationData(action);
        for (size_t i = 0; i < landings.size(); ++i) {
            const Vec3 landing(0, 0, landings[i]);
            SCOPED_TRACE(NameOf(action) + ", " + std::to_string(landings[i]) + " m");
            Hub->BowlingData()->SetBouncePosition(landing);
            EXPECT_EQ(NameOf(CGameSettings::CurrentBallPitchingRegion), NameOf(lengths[i]));
            EXPECT_EQ(NameOf(Module->GetPitchRegionForCurrentBowler(landing)), NameOf(lengths[i]));
            EXPECT_EQ(NameOf(BasicBowlingTrainingManager::GetPitchRegion(CQWBowlerType::Fast, landing)), NameOf(lengths[i]));
        }
    }
}

TEST_F(Bowling, HasItsShareOfOvers) {
    struct Case {
        int Overs, Balls;
        bool HasBowledQuota;
    };
    CGameSettings::m_ballsPerOver = 6;
    for (const auto& [overs, balls, isDone] :
         {Case{5, 5, false}, Case{5, 6, true}, Case{10, 18, true}, Case{20, 23, false}, Case{20, 24, true}, Case{50, 59, false},
          Case{50, 60, true}, Case{12, 6, true}, Case{90, 539, false}}) {
        CGameSettings::MaxBallToLoopAGame = overs * 6;
        CTeamDataVO player;
        player.m_BallsBowled = static_cast<int16_t>(balls);
        EXPECT_EQ(CBowlingModuleHandler::TestMaxOver(player), isDone) << overs << " " << balls;
    }
    CGameSettings::MaxBallToLoopAGame = 120;
    CTeamDataVO player;
    player.m_ModelPlayer = std::make_shared<CQBModelPlayer>();
    player.m_ModelPlayer->m_iID = 7;
    player.m_ModelPlayer->PlayerType = CQBModelPlayer_EPlayerType::Bowler;
    CMatchDataVO side;
    for (const int last : {7, 8}) {
        side.m_CurrentBowlerId = last;
        EXPECT_EQ(CBowlingModuleHandler::IsValidBowlerSelected(player, side), last != 7) << "no two overs in a row";
    }
}

// The AI's grid, its positions on the pitch and the limits of spin are separate tables that must fit together.
TEST_F(Bowling, OfTheComputerFindsAPlaceForEveryBowlerAndStriker) {
    const auto ai = Module->BowlingAI();
    using enum CQBModelPlayer_EBowlerType;
    for (const auto hand : {Hand::Right, Hand::Left})
        for (const auto type : {Fast_RH, Fast_LH, Medium_RH, Medium_LH, OffSpin_RH, OffSpin_LH, LegSpin_RH, LegSpin_LH}) {
            CreateStriker(hand);
            CreateBowler(type);
            int lengths = 0;
            for (int row = 0; row < 10; ++row) {
                std::optional<CBowlerGridData> cell;
                if (!Module->GetPitchingGrid({}, type, hand, row, cell)) continue;
                ++lengths;
                ASSERT_TRUE(cell && cell->m_row == row);
                const Rect region = Module->GetRegionRect(cell->m_row, cell->m_col);
                const float across = region.X + region.Width / 2, along = region.Y + region.Height / 2;
                EXPECT_LT(std::abs(across), 1.0f);
                EXPECT_TRUE(along > 0 && along < 9) << along;
                const auto* limits =
                    CBowlingAI::GetRegoinSpecificListOf(CBowlingModuleHandler::GetBowlerTypeBasedOnBattingHand(type, hand));
                EXPECT_TRUE(CBowlingAI::GetRegionSpecificDataFor(limits, *cell)) << cell->m_row << cell->m_col;
                ai->aPitchingGridId = *cell;
                EXPECT_LE(std::abs(ai->GetRandomSpinAngle(100)), 12);
            }
            EXPECT_GE(lengths, 4) << static_cast<int>(type);
        }
}

TEST_F(Bowling, OfTheComputerOverstepsAFewTimes) {
    CGameSettings::m_ballsPerOver = 6;
    CGameSettings::MaxBallToLoopAGame = 120;
    Module->BowlingAI()->Init();
    const auto plan = CGameSettings::m_NoBallsOnBall;
    EXPECT_EQ(plan.size(), 4u);
    EXPECT_TRUE(std::ranges::is_sorted(plan));
    EXPECT_EQ(std::set(plan.begin(), plan.end()).size(), 4u);
    CGameFSM::S_FSM->CurrentGameMode = CGameFSM::EGameMode::WorldCup23;
    Module->BowlingAI()->Init();
    EXPECT_TRUE(CGameSettings::m_NoBallsOnBall.empty());
}

// Every type and style of bowler needs a run-up animation that releases the ball.
TEST_F(Bowling, BeginsWithARunUpThatLetsGoOfTheBall) {
    const auto balls = Hub->BallModuleHandler();
    balls->Run(balls->SetupAvatar());
    AdvanceFrames(3);
    balls->DoStart();
    Module->DoStart();
    const auto controller = Load<AnimationController>("AnimationController/FielderAnimationController_NewImpBowler");
    ASSERT_TRUE(controller);
    using enum CQBModelPlayer_EBowlerType;
    for (const auto type : {LegSpin_RH, LegSpin_LH, OffSpin_RH, OffSpin_LH, Fast_RH, Fast_LH, Medium_RH, Medium_LH})
        for (int style = 0; style <= 6; ++style) {
            const int trigger = CBowlerBowlingState::GetBowlingAction(type, static_cast<EBowlingStyle>(style)).AnimatorTrigger;
            const auto state = std::ranges::find_if(controller->States, [&](const AnimationState& state) {
                return std::ranges::any_of(
                    state.Enters, [&](const StateEntryCondition& entry) { return AnimationName(entry.By).Hash == trigger; });
            });
            ASSERT_NE(state, controller->States.end()) << NameOf(type) << " " << style;
            const auto clip = Load<Clip>("clips/" + state->Clip);
            EXPECT_TRUE(clip && std::ranges::count(clip->Events, std::string("AnimEventDetachBall"), &AnimationEvent::Call))
                << state->Clip;
        }

    CreateBowler(Fast_RH);
    Module->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState);
    EXPECT_EQ(balls->Ball()->Object().Parent()->Name, "hand");
    EXPECT_LT(Bowler->Object().Position().z, -20) << "at the top of his mark";
    Module->m_bBowlerFielding = true;
    Module->ChangeStateTo(CBowlingState_EStateEvents::BowlingNone);
    EXPECT_EQ(CBowlingFSM::Instance()->m_currentState->m_stateEvent, CBowlingState_EStateEvents::BowlingIdleState) << "he fields";
}
