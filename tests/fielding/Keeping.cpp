// The wicketkeeper behind the stumps takes deliveries that nobody plays, and throws from the field.
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayerEnums.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperFSM.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldTest.h"
#include "fielding/FieldingEnums.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CInGameModuleHandler.h"
#include "officials/CCameraModuleHandler.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "presentation/CGameSoundManager.h"

using KeeperStateId = CWicketKeeperState_EStateEvents;
using BallStateId = CBallState_StateEvents;

class WicketKeepingTest : public FieldTest {
protected:
    Ref<CWicketKeeperModuleHandler> Module;
    Ref<CWicketKeeper> Wicketkeeper;
    void SetUp() override {
        SetUpFieldTestInBaseScene();
        Module = Hub->WicketKeeperModuleHandler();
        SetUpPlayers({Hub->InGameModuleHandler(), Hub->FieldingModuleHandler(), Module, Hub->BowlingModuleHandler(),
                      Hub->BallModuleHandler(), Hub->StumpsModuleHandler()});
        Hub->CameraModuleHandler()->DoStart();
        Wicketkeeper = Module->m_WicketKeeperInstance;
        ASSERT_TRUE(Wicketkeeper);
        ResetAfterBall();
    }
    void ResetAfterBall() {
        ResetFieldingSide();
        Module->ChangeStateTo(KeeperStateId::WicketKeeperAlertState);
        AdvanceFrames(30);
    }
    void Bowl(Vec3 atKeeper, float speed) { // the ball flies straight along the pitch, at one height
        const auto path = std::make_shared<CGameModuleHandler::BallPathByZ>();
        for (int i = 0; i <= 100; ++i) {
            const float time = static_cast<float>(i) * 0.02f, z = -9 + time * speed;
            (*path)[z] = {{atKeeper.x, atKeeper.y, z}, time};
        }
        Hub->BallModuleHandler()->Reparent();
        Machine->ProcessSetTrajectory(path);
        Hub->BallModuleHandler()->ChangeStateTo(BallStateId::BowlingProjectile);
    }
    bool IsBallInState(BallStateId state) const { return Hub->BallModuleHandler()->BallFSM->IsInState(state); }
};

TEST_F(WicketKeepingTest, SeesWhereTheBallWillComeToHim) {
    using enum CGameSettings_EWicketkeeperMovement;
    struct Case {
        float BallOffsetX, BallHeight;
        const char* Cell;
        CGameSettings_EWicketkeeperMovement ExpectedMovement;
        bool IsOutOfKeepersReach;
    };
    const float x = Wicketkeeper->Object().Position().x;
    for (const Case& c : {Case{0, 1, "H21", RightSideMovement, false}, Case{0.01f, 1.5f, "H12", LeftSideMovement, false},
                          Case{-1.99f, 0.65f, "H21", RightSideMovement, false}, Case{-2.7f, 0.3f, "W31", DiveRightSide, false},
                          Case{2.7f, 2.6f, "W12", DiveLeftSide, false}, Case{-2.8f, 0.3f, "W31", DiveRightSide, true}}) {
        Module->CalculateWicketkeeperGrid({x + c.BallOffsetX, c.BallHeight, 16});
        EXPECT_EQ(Module->m_Grid, c.Cell) << c.BallOffsetX;
        EXPECT_EQ(S::m_eWKSideMovement, c.ExpectedMovement) << c.BallOffsetX;
        EXPECT_EQ(S::m_bWicketkeeperMissTheBall, c.IsOutOfKeepersReach) << c.BallOffsetX;
    }
}

TEST_F(WicketKeepingTest, TheGlovesMeetTheBall) {
    for (const float across : {0.0f, 0.4f, -0.4f, 1.4f, -1.4f, 2.2f, -2.2f})
        for (const float height : {0.4f, 1.1f, 1.8f})
            for (const float speed : {38.0f, 22.0f}) {
                ResetAfterBall();
                Bowl({Wicketkeeper->Object().Position().x + across, height, 0}, speed);
                Vec3 ball{0};
                EXPECT_TRUE(WaitUntil(
                    [&] {
                        if (IsBallInState(BallStateId::BowlingProjectile))
                            ball = Hub->BallModuleHandler()->Ball()->Object().Position();
                        return IsBallInState(BallStateId::WicketKeeperInHandState);
                    },
                    3))
                    << across << " " << height << " " << speed;
                // a fast ball flies 0.8 m in one fixed step, so it may still be that far from the hand
                const Vec3 away = ball - Wicketkeeper->HandTransform()->Position();
                EXPECT_LT(glm::length(Vec2(away)), std::abs(across) > 2 ? 0.7f : 0.25f)
                    << across << " " << height << " " << speed;
                EXPECT_LT(std::abs(away.z), 1) << across << " " << height << " " << speed;
                EXPECT_TRUE(
                    WaitUntil([&] { return Module->WicketKeeperFSM->IsInState(KeeperStateId::WicketKeeperRelaxIdleState); }, 3));
            }
}

TEST_F(WicketKeepingTest, ABallOutOfReachRunsOnAndHeGoesToTheStumps) {
    Bowl({Wicketkeeper->Object().Position().x + 3.2f, 0.5f, 0}, 30);
    EXPECT_TRUE(WaitUntil([&] { return Module->WicketKeeperFSM->IsInState(KeeperStateId::WicketKeeperWaitForThrowState); }, 8));
    EXPECT_FALSE(IsBallInState(BallStateId::WicketKeeperInHandState));
    AdvanceTime(0.3f); // the wicketkeeper's last step to the stumps
    EXPECT_LT(glm::distance(Wicketkeeper->Object().Position(), Vec3(0, 0, 10)), 1.4f);
}

TEST_F(WicketKeepingTest, EndsOnlyABallThatHeHasTaken) {
    const auto isOver = [] { return CInGameFSM::InGameFSM()->IsCurrentState(CInGameState_StateEvents::BeforeResetForNextBall); };
    for (const bool isBowledOffNoBall : {false, true}) {
        ResetAfterBall();
        S::IsPlayerBatting = true; // while the user bats, the ball ends later, so that the user can still run a bye
        if (isBowledOffNoBall) S::TempWicketType = CGameSettings_EWicketType::BOWLED;
        Wicketkeeper->AnimEventOnStumpingCompleted();
        EXPECT_NE(WaitUntil(isOver, 4), isBowledOffNoBall);
    }
}

TEST_F(WicketKeepingTest, TakesThrowsInTime) {
    using End = CGameSettings_EFielderThrowAtEnd;
    const auto& machine = *Module->WicketKeeperFSM;
    S::m_eThrowAt = End::WicketkeeperInHand;
    Module->SetBallThrowTime(0.2f); // at normal speed the catching clip needs half a second
    EXPECT_FLOAT_EQ(S::m_WicketkeeperAnimationTargetSpeed, 2.5f);
    EXPECT_TRUE(machine.IsInState(KeeperStateId::WicketKeeperCollectFromFielderState));

    ResetAfterBall();
    S::m_eThrowAt = End::WicketkeeperInHand;
    Module->SetBallThrowTime(1.5f);
    AdvanceTime(0.9f);
    EXPECT_TRUE(machine.IsInState(KeeperStateId::WicketKeeperAlertState));
    S::m_eThrowAt = End::NonStrikerEndDirectHit; // the throw now goes to the other end
    AdvanceTime(0.2f);
    EXPECT_TRUE(machine.IsInState(KeeperStateId::WicketKeeperRelaxIdleState));
}

TEST_F(WicketKeepingTest, TurnsToTheThrowThatHeTakes) {
    Wicketkeeper->Object().SetRotation(FromEuler({0, 180, 0}));
    Hub->BallModuleHandler()->Ball()->Object().SetPosition(Wicketkeeper->Object().Position() + Vec3(9, 0, 0));
    Module->WicketKeeperFSM->ChangeStateTo(KeeperStateId::WicketKeeperCollectFromFielderState);
    AdvanceFrames(2);
    EXPECT_NEAR(ToEuler(Wicketkeeper->Object().Rotation()).y, 180, 30) << "not in a single frame";
    AdvanceTime(0.3f);
    EXPECT_NEAR(ToEuler(Wicketkeeper->Object().Rotation()).y, 90, 10);
}

TEST_F(WicketKeepingTest, AThrowIsHeardOnceItIsInTheHands) {
    const auto object = SceneObject::Create("Sounds");
    const auto source = object->Add<AudioSource>();
    const auto catching = object->Add<CSFX>();
    catching->m_Type = CSFX_Type::sfx_ball_keeper_contact_fielder;
    const auto clip = std::make_shared<AudioClip>();
    clip->Seconds = 1;
    catching->m_clip = clip;
    object->Add<CGameSoundManager>()->m_SFXs = {catching};
    const auto takes = {
        std::pair<const char*, std::function<void()>>{
            "the keeper", [&] { Module->WicketKeeperFSM->ChangeStateTo(KeeperStateId::WicketKeeperCollectFromFielderState); }},
        {"the keeper, at the wicket", [&] { Wicketkeeper->PlayAnimation(Wicketkeeper->m_RunoutCatchAnimation.m_Animation); }},
        {"the bowler", [&] { Hub->BowlingModuleHandler()->Bowler()->StartStumping(); }}};
    for (const auto& [who, take] : takes) {
        SCOPED_TRACE(who);
        ResetAfterBall();
        Hub->BallModuleHandler()->ChangeStateTo(BallStateId::Throw);
        take();
        AdvanceTime(0.2f);
        EXPECT_FALSE(source->IsPlaying()) << "it is still metres away";
        EXPECT_TRUE(WaitUntil([&] { return source->IsPlaying(); }, 1));
        EXPECT_TRUE(IsBallInState(BallStateId::FielderInHand) || IsBallInState(BallStateId::WicketKeeperInHandState));
        source->Stop();
    }
}

TEST_F(WicketKeepingTest, StandsWhereTheBowlerWantsHim) {
    EXPECT_EQ(Wicketkeeper->Object().Position(), Vec3(-0.69f, 0, 16));
    Hub->BowlingModuleHandler()->Bowler()->QBPlayer()->m_PlayerBowlerType = CQBModelPlayer::EBowlerType::OffSpin_RH;
    Wicketkeeper->SetDefaultPosition();
    EXPECT_EQ(Wicketkeeper->Object().Position(), Vec3(-0.69f, 0, 11));
    EXPECT_TRUE(Wicketkeeper->m_SpinnerPosition);
}

// When the user skips a replay, the ball is reset while the wicketkeeper is still moving.
TEST_F(WicketKeepingTest, ABallThatIsBrokenOffMovesHimNoFurther) {
    const float x = Wicketkeeper->Object().Position().x;
    Wicketkeeper->CanMove(true);
    Wicketkeeper->MoveWicketKeeper(1, x + 1);
    AdvanceFrames(6);
    ResetAfterBall();
    EXPECT_NEAR(Wicketkeeper->Object().Position().x, x, 0.01f);
}
