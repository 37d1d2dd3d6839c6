#include "Play.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "officials/CUmpire.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/UmpireSignals.h"
#include "officials/UmpireStates.h"
#include "presentation/CHashId.h"

class Umpires : public Play {
protected:
    Ref<CUmpireModuleHandler> Module;
    void SetUp() override {
        Play::SetUp();
        SceneObject::Create("Machine")->Add<CGameFSM>()->SetEnabled(false);
        SceneObject::Create("Pages")->Add<VQ_UIManager>();
        const auto hub = SceneObject::Create("Hub")->Add<CGameModuleHandler>();
        const auto signals = SceneObject::Create("Signals");
        signals->Add<CUmpireAlertState>();
        signals->Add<CUmpireWideBallState>();
        signals->Add<CUmpireNoBallState>();
        signals->Add<CUmpireFourState>();
        signals->Add<CUmpireSixState>();
        signals->Add<CUmpireOutState>();
        signals->Add<CUmpireDeadBallState>();
        signals->Add<CUmpireByeState>();
        signals->Add<CUmpireFreeHitState>();
        signals->Add<CUmpireThirdUmpireState>();
        signals->Add<CUmpireRevokeLastDecision>();
        signals->Add<CUmpireMove>();
        Module = SceneObject::Create("Umpires")->Add<CUmpireModuleHandler>();
        Module->m_UmpireFSM = SceneObject::Create("Umpire machine")->Add<CUmpireFSM>();
        hub->AddModuleHandlerToList(Module);
        CGameSettings::ECurrentInning = CGameSettings::EMatchInnings::FirstInning;
        Frames(1);
        Module->Run(Module->SetupAvatar());
        Frames(3);
        Module->DoStart();
        Frames(1);
    }
};

TEST_F(Umpires, AnswerEverySignalOnce) {
    using enum CUmpireState_StateEvents;
    ASSERT_EQ(Module->ListOfUmpire().size(), 2u);
    EXPECT_EQ(Module->GetUmpire().Get(), Module->_umpire1.Get());
    EXPECT_EQ(Module->_umpire1->Object().Position(), Vec3(0, 0, -14));
    for (const auto signal :
         {WideBall, NoBall, Four, Six, FreeHit, Out, DeadBall, Bye, ThirdUmpire, RevokeLastDecision, RevokeLastDecision}) {
        std::vector<CUmpireState_StateEvents> heard;
        Module->ChangeState(signal, [&](CUmpireState_StateEvents done) { heard.push_back(done); });
        EXPECT_TRUE(CGameSettings::isUmpireInMotion);
        Wait([&] { return !heard.empty(); }, 10);
        Pass(1);
        EXPECT_EQ(heard, std::vector{signal}) << "signal " << static_cast<int>(signal);
    }
    Module->ChangeState(Alert);
    EXPECT_FALSE(CGameSettings::isUmpireInMotion);
    EXPECT_THROW(Module->ChangeState(Idle), std::exception);
}

// The match waits for the signal; somebody who still runs must not take it from him.
TEST_F(Umpires, DoNotStepAsideWhileTheySignal) {
    using enum CUmpireState_StateEvents;
    bool isOver = false;
    Module->ChangeState(Four, [&](CUmpireState_StateEvents) { isOver = true; });
    Module->ChangeState(Move);
    EXPECT_TRUE(Wait([&] { return isOver; }, 10));
}
TEST_F(Umpires, ASignalEndsAlsoWhereItsClipDoesNotTell) {
    using enum CUmpireState_StateEvents;
    Module->_umpire1->m_umpireModuleHandler = {}; // nobody hears the clip's event
    for (const auto signal : {Four, Four, Out}) {
        std::vector<CUmpireState_StateEvents> heard;
        Module->ChangeState(signal, [&](CUmpireState_StateEvents done) { heard.push_back(done); });
        for (int frame = 0; frame < 12 * 60; ++frame) { // the hub that leads him is not running here
            Module->GameUpdate(1.0f / 60);
            Frames(1);
        }
        EXPECT_EQ(heard, std::vector{signal});
    }
}
