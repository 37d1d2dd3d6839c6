// The batting user sees each ball from the end that is chosen in the settings.
#include "batting/CBatsman.h"
#include "batting/CNewBattingControlPage.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "match/CGameModuleHandler.h"
#include "match/WholeMatch.h"
#include "officials/CCameraSetting.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "scoring/CMatchScoreManager.h"

namespace {
class BattingView : public WholeMatch {
protected:
    // one letter for each ball that the user has played at: B = seen from the bowler's end, H = from behind the batsman
    std::string ViewOfEachBall;
    void Bat() override {
        const bool hadStruck = HasPlayedStroke;
        WholeMatch::Bat();
        if (hadStruck || !HasPlayedStroke) return;
        const bool isFromBowlersEnd = Camera::Main()->Object().LocalToWorld()[2].z > 0;
        ViewOfEachBall += isFromBowlersEnd ? 'B' : 'H';
        EXPECT_EQ(CCameraSetting::m_SwitchInGameCamera, isFromBowlersEnd) << "map and aim are turned the other way";
    }
};

TEST_F(BattingView, HoldsAfterAnOverAndWhenTheMatchGoesOn) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 18;
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([this] { return Score->GetTotalBalls() == 1 && IsBallDue(); });
    CarryOutSteps(
        "pause 1\ntap Pause\nwait \"QUIT MATCH\"\npause 0.5\ntap \"QUIT MATCH\"\nwait Panel/Yes\npause 0.3\ntap Panel/Yes\n"
        "wait \"QUICK MATCH\"\npause 1\ntap Settings\nwait \"BEHIND HIM\"\npause 0.5\ntap \"BEHIND HIM\"\nkey escape\n"
        "wait \"QUICK MATCH\"\npause 0.5\ntap \"QUICK MATCH\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
    PlayUntil([this] { return Score->GetTotalBalls() == 7; });
    EXPECT_EQ(ViewOfEachBall.front(), 'B');
    EXPECT_EQ(ViewOfEachBall.substr(1), std::string(ViewOfEachBall.size() - 1, 'H'));
    EXPECT_GE(ViewOfEachBall.size(), 7u);
}
TEST_F(BattingView, HeStepsAsideAsSoonAsTheArrowsAreThere) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    const auto page = [] { return Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>(); };
    PlayUntil([&] { return page() && page()->strikerMovements->IsActive(); });
    const auto place = [] { return CGameModuleHandler::Instance()->GetStriker()->Object().Position().x; };
    const float from = place();
    SetControl("Keyboard/leftArrow", 1);
    AdvanceTime(0.5f);
    SetControl("Keyboard/leftArrow", 0);
    EXPECT_GT(std::abs(place() - from), 0.1f);
}
TEST_F(BattingView, AFingerThatSlidesToTheOtherArrowTurnsHimBack) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    const auto page = [] { return Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>(); };
    PlayUntil([&] { return page() && page()->strikerMovements->IsActive(); });
    AdvanceTime(0.2f);
    const auto centreOf = [&](const char* arrow) {
        const Rect area = page()->MoveBatsmanButtonControls->Find(arrow)->Get<Rectangle>()->ScreenArea();
        return Vec2(area.X + area.Width / 2, area.Y + area.Height / 2);
    };
    const auto place = [] { return CGameModuleHandler::Instance()->GetStriker()->Object().Position().x; };
    const float from = place();
    QueueTouch({TouchEvent::Phase::Pressed, 0, centreOf("Left")});
    AdvanceTime(0.4f);
    const float turned = place();
    QueueTouch({TouchEvent::Phase::Moved, 0, centreOf("Right")});
    AdvanceTime(0.4f);
    EXPECT_GT((place() - turned) * (from - turned), 0) << "he went on, although the finger lay on the other arrow";
    QueueTouch({TouchEvent::Phase::Released, 0, centreOf("Right")});
    AdvanceTime(0.1f);
    EXPECT_EQ(InputControlValue("Keyboard/leftArrow") + InputControlValue("Keyboard/rightArrow"), 0);

    // A quick slide holds the right arrow for a moment longer. The next press of the left one ends that.
    for (const auto& [phase, arrow] : {std::pair(TouchEvent::Phase::Pressed, "Left"),
                                       {TouchEvent::Phase::Moved, "Right"},
                                       {TouchEvent::Phase::Released, "Right"},
                                       {TouchEvent::Phase::Pressed, "Left"},
                                       {TouchEvent::Phase::Released, "Left"}}) {
        QueueTouch({phase, 0, centreOf(arrow)});
        AdvanceTime(0.03f);
    }
    AdvanceTime(0.5f);
    EXPECT_EQ(InputControlValue("Keyboard/leftArrow") + InputControlValue("Keyboard/rightArrow"), 0);
}
TEST_F(BattingView, HeTurnsBackWithTheFingerThatDragsHim) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    const auto page = [] { return Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>(); };
    PlayUntil([&] { return page() && page()->strikerMovements->IsActive(); });
    AdvanceTime(0.2f);
    const Rect area = page()->MoveBatsmanSwipeControls->Get<Rectangle>()->ScreenArea();
    auto dragTo = [&, x = 0.0f](float to) mutable { // in layout units from the middle of the area, for 0.4 seconds
        const float from = std::exchange(x, to);
        for (int i = 1; i <= 24; ++i) {
            const float way = (from + (to - from) * static_cast<float>(i) / 24) * Canvas::ScreenScale();
            QueueTouch({TouchEvent::Phase::Moved, 0, {area.X + area.Width / 2 + way, area.Y + area.Height / 2}});
            AdvanceTime(1.0f / 60);
        }
    };
    const auto place = [] { return CGameModuleHandler::Instance()->GetStriker()->Object().Position().x; };
    const float from = place();
    QueueTouch({TouchEvent::Phase::Pressed, 0, {area.X + area.Width / 2, area.Y + area.Height / 2}});
    AdvanceTime(1.0f / 60);
    dragTo(300);
    const float turned = place();
    dragTo(100);
    EXPECT_GT((place() - turned) * (from - turned), 0) << "he went on while the finger was coming back";
}
} // namespace
