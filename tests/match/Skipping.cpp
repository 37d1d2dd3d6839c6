// Users who want to skip a wicket tap SKIP, and often tap again in the same place without looking.
#include "batting/CBatsman.h"
#include "bowling/CBowlingInput_DPad.h"
#include "bowling/CNewBowlingControlPage.h"
#include "bowling/MinipitchBowlingControl.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Running.h"
#include "data/SerializedSave.h"
#include "devtools/BareMatch.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIPage.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/WholeMatch.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CFadeEffect.h"
#include "officials/CinematicHandler.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "scoring/CMatchScoreManager.h"

using Wicket = CGameSettings_EWicketType;

class Skipping : public WholeMatch {
protected:
    Vec2 SkipButtonPosition{0};
    void Begin(bool bats) {
        SetUpQuickMatch();
        S::MaxBallToLoopAGame = 60;
        bats ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
        PlayUntil(IsBallDue);
        AdvanceTime(1);
    }
    void TapSkipPosition() {
        QueueTouch({TouchEvent::Phase::Pressed, 0, SkipButtonPosition});
        AdvanceFrames(4);
        QueueTouch({TouchEvent::Phase::Released, 0, SkipButtonPosition});
        AdvanceFrames(4);
    }
    void DismissAndSkip(Wicket wicket, float reactionSeconds = 0.5f) {
        const auto hub = CGameModuleHandler::Instance();
        if (wicket == Wicket::RUNOUT) {
            hub->CallThirdUmpireFor(wicket, true, hub->GetNonStriker());
        } else {
            hub->GetStriker()->m_IsBatsmanOut = true;
            S::WicketType = wicket;
            S::m_bBallHit = wicket == Wicket::CATCH;
        }
        hub->SetGameReadyForReset(false);
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::SKIP_PAGE)); }));
        AdvanceTime(reactionSeconds);
        const Rect area = Shown(Page::SKIP_PAGE)->Object().Find("Button")->Get<Rectangle>()->ScreenArea();
        SkipButtonPosition = {area.X + area.Width / 2, area.Y + area.Height / 2};
        TapSkipPosition();
    }
    static bool IsSkippableSceneVisible() { // true if a scene is visible that should have been skipped
        const auto cameras = CGameModuleHandler::Instance()->CameraModuleHandler();
        return S::ReplayMode || cameras->CinematicHandler_->currentCinematic || Shown(Page::BATSMAN_EXIT_PAGE) ||
               Shown(Page::BATSMAN_ENTRY_PAGE);
    }
};

TEST_F(Skipping, OneMoreTapBringsTheNextBatsmanAndHisBall) {
    Begin(true);
    for (const Wicket wicket : {Wicket::BOWLED, Wicket::CATCH, Wicket::RUNOUT}) {
        const int wickets = Score->GetTotalWickets();
        DismissAndSkip(wicket);
        bool isSceneSeen = false;
        const auto comes = [&](auto what, float seconds) {
            return WaitUntil(
                [&] {
                    isSceneSeen |= IsSkippableSceneVisible();
                    return static_cast<bool>(what());
                },
                seconds);
        };
        ASSERT_TRUE(comes([] { return Shown(Page::BATTING_ORDER_SELECTION_PAGE); }, 2.5f)) << BareMatch::CurrentMatchPhaseName();
        AdvanceTime(0.4f);
        TapSkipPosition();
        EXPECT_TRUE(comes(IsBallDue, 1)) << BareMatch::CurrentMatchPhaseName();
        EXPECT_EQ(isSceneSeen, wicket == Wicket::RUNOUT) << "only the run out about which the third umpire was asked";
        EXPECT_EQ(Score->GetTotalWickets(), wickets + 1);
        AdvanceTime(1);
    }
}

// Parts of the replay are faster or slower.
TEST_F(Skipping, TheThirdUmpiresVerdictIsAlwaysShownForTheSameTime) {
    Begin(true);
    for (const float reaction : {0.1f, 1.2f}) {
        DismissAndSkip(Wicket::RUNOUT, reaction);
        const double skipped = Time::RealNow();
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::BATTING_ORDER_SELECTION_PAGE)); }, 5));
        EXPECT_NEAR(Time::RealNow() - skipped, 1.4, 0.1) << "skipped after " << reaction << " s";
        AdvanceTime(0.4f);
        TapSkipPosition();
        ASSERT_TRUE(WaitUntil(IsBallDue, 3));
        AdvanceTime(1);
    }
}

TEST_F(Skipping, TheLastBallLeavesNoMatchThatWaits) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntilAIChase();
    AdvanceTime(1);
    S::MaxBallToLoopAGame = static_cast<int16_t>(Score->GetTotalBalls() + 1);
    DismissAndSkip(Wicket::BOWLED);
    ASSERT_TRUE(WaitUntil([] { return CInGameFSM::InGameFSM()->IsCurrentState(CInGameState_StateEvents::ResultState); }, 5))
        << BareMatch::CurrentMatchPhaseName();
    EXPECT_GT(CFadeEffect::Instance->m_FaderImage->Tint.A, 0.9f) << "the empty field flashes up";
    EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); }, 0.1f));
    EXPECT_TRUE(WaitUntil([] { return !SerializedSave::FileExist(S::GetMatchFileName()); }, 2));
}

TEST_F(Skipping, TapsThatWereMeantForItChooseNoLength) {
    Begin(false);
    using enum BowlingControlType;
    for (const auto control : {Touch_MiniPitch, D_Pad})
        for (const float pause : {0.3f, 0.6f, 0.9f}) {
            S::BowlingControlType = control;
            DismissAndSkip(Wicket::BOWLED);
            const auto page = [] { return Shown(Page::BOWLING_CONTROL_PAGE).As<CNewBowlingControlPage>(); };
            const auto waits = [&] {
                using enum MinipitchBowlingControl::ControlState;
                return control == D_Pad ? page()->_DPadBowlingControl->Hint->IsActive()
                                        : page()->_MinipitchBowlingControl->GetCurrentControlState() == MovePointer;
            };
            for (float passed = 0; passed < 2.5f; passed += pause) {
                AdvanceTime(pause - 8 / 60.0f);
                TapSkipPosition();
            }
            ASSERT_TRUE(page()) << "one tap is enough";
            EXPECT_TRUE(waits()) << pause;
            AdvanceTime(1.5f);
            TapSkipPosition();
            EXPECT_FALSE(waits()) << "now he means it";
            const int balls = Score->GetTotalBalls();
            PlayUntil([&] { return Score->GetTotalBalls() > balls && IsBallDue(); });
            AdvanceTime(1);
        }
}
