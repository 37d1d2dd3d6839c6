#include "GameTest.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "officials/CUmpire.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/UmpireSignals.h"
#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

class Umpires : public GameTest {
protected:
    Ref<CUmpireModuleHandler> Module;
    void SetUp() override {
        GameTest::SetUp();
        SceneObject::Create("Machine")->Add<CGameFSM>()->SetEnabled(false);
        SceneObject::Create("Pages")->Add<VQ_UIManager>();
        const auto hub = SceneObject::Create("Hub")->Add<CGameModuleHandler>();
        Module =
            Instantiate(*Load<SceneObject>("scenes/BaseScene/43-handlers/CUmpireModuleHandler"))->Get<CUmpireModuleHandler>();
        hub->AddModuleHandlerToList(Module);
        CGameSettings::ECurrentInning = CGameSettings::EMatchInnings::FirstInning;
        AdvanceFrames(1);
        Module->Run(Module->SetupAvatar());
        AdvanceFrames(3);
        Module->DoStart();
        AdvanceFrames(1);
    }
};

TEST_F(Umpires, AnswerEverySignalOnce) {
    using enum CUmpireState_StateEvents;
    ASSERT_EQ(Module->ListOfUmpire().size(), 2u);
    EXPECT_EQ(Module->GetUmpire().Get(), Module->_umpire1.Get());
    EXPECT_EQ(Module->_umpire1->Object().Position(), Vec3(0, 0, -14));
    std::set<std::string> shown;
    for (const std::string& name : Types::EnumNames(typeid(CUmpireState_StateEvents))) {
        const auto signal = *EnumMemberNamed<CUmpireState_StateEvents>(name);
        // Alert, Idle, Move and CutScene are no signals, and NotOut needs batsmen
        if (std::set{Alert, Idle, Move, CutScene, NotOut}.contains(signal)) continue;
        for (const bool again : {false, true}) {
            std::vector<CUmpireState_StateEvents> heard;
            Module->ChangeState(signal, [&](CUmpireState_StateEvents done) { heard.push_back(done); });
            EXPECT_TRUE(CGameSettings::isUmpireInMotion);
            if (!again)
                EXPECT_TRUE(shown.insert(Module->_umpire1->m_Animator->State()->Name).second) << name << " looks like another";
            WaitUntil(
                [&] {
                    // called here, because this test has no `GameProgram` to update the umpires
                    Module->GameUpdate(1.0f / 60);
                    return !heard.empty();
                },
                10);
            AdvanceTime(1);
            EXPECT_EQ(heard, std::vector{signal}) << name;
        }
    }
    EXPECT_FALSE(shown.contains("umpire_alert"));
    Module->ChangeState(Alert);
    EXPECT_FALSE(CGameSettings::isUmpireInMotion);
    EXPECT_THROW(Module->ChangeState(Idle), std::exception);
}

TEST_F(Umpires, AskTheThirdOneByRadioAndPutItAway) {
    const auto& umpire = *Module->_umpire1;
    ASSERT_TRUE(umpire.WalkieTalkie);
    bool isOver = false, wasSeen = false;
    Module->ChangeState(CUmpireState_StateEvents::UmpireWalkieTalkie, [&](CUmpireState_StateEvents) { isOver = true; });
    EXPECT_TRUE(WaitUntil(
        [&] {
            Module->GameUpdate(1.0f / 60);
            wasSeen |= umpire.WalkieTalkie->IsActive();
            return isOver;
        },
        10));
    EXPECT_TRUE(wasSeen);
    EXPECT_FALSE(umpire.WalkieTalkie->IsActive());
}

// The match waits for the end of the signal, so a batsman who is still running must not interrupt it.
TEST_F(Umpires, DoNotStepAsideWhileTheySignal) {
    using enum CUmpireState_StateEvents;
    bool isOver = false;
    Module->ChangeState(Four, [&](CUmpireState_StateEvents) { isOver = true; });
    Module->ChangeState(Move);
    EXPECT_TRUE(WaitUntil([&] { return isOver; }, 10));
}
TEST_F(Umpires, StepAsideForTheBallAwayFromItsLine) {
    const auto umpire = Module->GetUmpire();
    const Vec3 bat(0.3f, 0, 9);
    // the ball passes about this far to the side of the umpire, in metres
    for (const float beside : {-2.0f, -0.3f, 0.3f, 2.0f}) {
        Module->ResetUmpirePosition();
        const Vec3 place = umpire->Object().Position();
        Module->MoveUmpiresAside(bat, place + Vec3(beside, 0, 0) + Normalised(place - bat) * 5.0f);
        // an umpire who has moved aside stays there for the throw
        Module->ChangeState(CUmpireState_StateEvents::Move);
        AdvanceTime(1.5f);
        const float moved = umpire->Object().Position().x - place.x;
        EXPECT_NEAR(moved, std::abs(beside) > 1 ? 0 : -std::copysign(1.0f, beside), 0.2f) << beside;
    }
}
TEST_F(Umpires, LowerTheirArmsAlsoWhenASignalIsBrokenOff) {
    const auto hand = Module->_umpire1->Object().Find("LeftHand");
    Module->ChangeState(CUmpireState_StateEvents::Six);
    AdvanceTime(1.5f);
    float height = hand->Position().y;
    ASSERT_GT(height, 2);
    Module->ChangeState(CUmpireState_StateEvents::Alert);
    for (int frame = 0; frame < 30; ++frame) {
        AdvanceFrames(1);
        EXPECT_LT(std::exchange(height, hand->Position().y) - hand->Position().y, 0.2f) << frame;
    }
    EXPECT_LT(height, 1.3f);
}
TEST_F(Umpires, ASignalEndsAlsoWhereItsClipDoesNotTell) {
    using enum CUmpireState_StateEvents;
    // nobody receives the event at the end of the animation, so the signal must end without it
    Module->_umpire1->m_umpireModuleHandler = {};
    for (const auto signal : {Four, Four, Out}) {
        std::vector<CUmpireState_StateEvents> heard;
        Module->ChangeState(signal, [&](CUmpireState_StateEvents done) { heard.push_back(done); });
        // In a match, `CGameModuleHandler` updates the umpires' module. This test has none.
        for (int frame = 0; frame < 12 * 60; ++frame) {
            Module->GameUpdate(1.0f / 60);
            AdvanceFrames(1);
        }
        EXPECT_EQ(heard, std::vector{signal});
    }
}
