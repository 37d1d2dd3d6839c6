#include "GameTest.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "multiplayer/MPTimerPage.h"
#include "multiplayer/MPTimerSubPanels.h"
#include "multiplayer/MPUIWaitingForOpponentPanel.h"
#include "platform/interface/Interface.h"

using Page = VQ_UIPage_EUIPageId;
using enum MPTimerPage_TimerUIType;

class Countdowns : public GameTest {
protected:
    Ref<MPTimerPage> Timers;
    int EndedTimerCount = 0;
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("BaseScene");
        VQ_UIManager::Instance()->ShowPage(Page::MP_TIMER_PAGE);
        Timers = VQ_UIManager::Instance()->GetPage<MPTimerPage>(Page::MP_TIMER_PAGE);
        ASSERT_TRUE(Timers);
    }
    Ref<MPTimerSubPanels> StartTimer(MPTimerPage_TimerUIType kind, float seconds, float shorter = 0) {
        const auto timer = Timers->GetTimer(kind);
        timer->UpdateUISpecificComponent(seconds, shorter, "Choose");
        Timers->SetTimer(false, kind);
        timer->TimerEnded.Add([this](MPTimerSubPanels&) { ++EndedTimerCount; });
        return timer;
    }
};

TEST_F(Countdowns, EndOnceAndAreShortenedByTheTimeAway) {
    const auto clock = StartTimer(TimerUIType_Clock, 30, 4);
    AdvanceTime(1);
    EXPECT_EQ(clock.As<ClockTypeTimer>()->m_ClockTimerText->Text, "30"); // the timer shows full seconds, rounded up
    Timers->SetTimer(true, TimerUIType_Clock);
    EXPECT_EQ(clock->Timer(), 4);
    AdvanceTime(1);
    Timers->SetTimer(true, TimerUIType_Clock);
    EXPECT_LT(clock->Timer(), 3.1f); // the remaining time must never get longer
    clock->PauseTimer();
    AdvanceTime(5);
    EXPECT_EQ(EndedTimerCount, 0);
    Timers->UpdateTimerAfterPause(12);
    EXPECT_EQ(clock->Timer(), 0);
    AdvanceTime(1);
    EXPECT_EQ(EndedTimerCount, 1);
    Timers->SetTimer(false, TimerUIType_Clock); // the timer has already reported its end
    clock->m_Timer = 0;
    AdvanceTime(1);
    EXPECT_EQ(EndedTimerCount, 1);
    Timers->DisableTimer(TimerUIType_Clock);
    Timers->SetTimer(false, TimerUIType_Clock);
    clock->m_Timer = 0;
    AdvanceTime(1);
    EXPECT_EQ(EndedTimerCount, 1); // disabling the timer has removed the listener
}

TEST_F(Countdowns, ShareAPageThatGoesWithTheLast) {
    StartTimer(TimerUIType_Banner, 65);
    StartTimer(TimerUIType_FieldingPresetClock, 60);
    AdvanceTime(0.1f);
    EXPECT_EQ(Timers->GetTimer(TimerUIType_Banner).As<BannerTypeTimer>()->m_DescriptionText->Text, "Choose");
    Timers->DisableTimer(TimerUIType_Banner);
    AdvanceTime(1);
    EXPECT_TRUE(Timers->Active);
    Timers->DisableTimer(TimerUIType_FieldingPresetClock);
    AdvanceTime(1);
    EXPECT_FALSE(Timers->Active);
    StartTimer(TimerUIType_FieldingPresetClock, 60);
    VQ_UIManager::Instance()->HideAllpages(); // the game also hides all pages at the end of a match
    VQ_UIManager::Instance()->ShowPage(Page::MP_TIMER_PAGE);
    EXPECT_FALSE(Timers->GetTimer(TimerUIType_FieldingPresetClock)->Object().IsActive());
}

TEST_F(Countdowns, WaitingPanelSlidesInAndOut) {
    const auto pages = VQ_UIManager::Instance();
    pages->ShowPage(Page::MP_WAITING_FOR_OPPONENT_PANEL);
    const auto panel = pages->GetPage<MPUIWaitingForOpponentPanel>(Page::MP_WAITING_FOR_OPPONENT_PANEL);
    panel->SetText("Wait");
    EXPECT_EQ(panel->m_Panel->Place.x, panel->m_StartPosition.x);
    AdvanceTime(1);
    EXPECT_EQ(panel->m_Panel->Place.x, 0);
    panel->HideWaitingPage();
    AdvanceTime(1);
    EXPECT_FALSE(panel->Active);
}
