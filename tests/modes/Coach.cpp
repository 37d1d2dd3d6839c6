// The coach of a quick match: what he shows while the ball approaches, what he says and when, and that the game always continues.
#include "batting/CBatsman.h"
#include "batting/CHitRegionInUse.h"
#include "batting/CNewBattingControlPage.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "devtools/BareMatch.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match/WholeMatch.h"
#include "match_screens/CNewBattingSelection.h"
#include "menus/CSettingsPanel.h"
#include "modes/AssistPages.h"
#include "modes/AssistStates.h"
#include "officials/CCameraSetting.h"
#include "platform/core/Ref.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

using Help = CGameAssistState_StateEvents;

class Coach : public WholeMatch {
protected:
    static Ref<CGameAssistFSM> CoachStateMachine() { return CGameAssistFSM::Instance(); }
    static bool IsDeliveryInFlight() {
        return CBallFSM::Instance() && CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile);
    }
    static void Press(Page page, const char* button) { BareMatch::PressButton(page, button); }
};

TEST_F(Coach, SlowsTheBallAndColoursItsRing) {
    const auto timing = FindFirstInScenes<CAssistBattingTimingState>(); // called directly, because no match has begun yet
    ASSERT_TRUE(timing);
    timing->OnEnter();
    timing->m_RegionEarlyEdge = {-10, -4};
    timing->m_RegionEarly = {-4, 1.5f};
    timing->m_RegionPerfect = {1.5f, 2.5f};
    timing->m_RegionLate = {2.5f, 8};
    timing->m_RegionLateEdge = {8, 10};
    timing->m_offsetToIncreaseYellowRingDisplay = 0.1f;
    const Colour red = ColourFromHtml("#EE2463"), orange = ColourFromHtml("#EC8613"), green = ColourFromHtml("#2AAF00");
    for (const auto& [z, scale, ring] : {std::tuple(-11.0f, 1.0f, red),
                                         {-10.0f, 0.95f, red},
                                         {-4.0f, 0.75f, orange},
                                         {1.35f, 0.75f, orange},
                                         {1.45f, 0.65f, green},
                                         {2.55f, 0.65f, green},
                                         {2.65f, 0.75f, orange},
                                         {8.0f, 0.95f, red},
                                         {10.0f, 1.0f, red}}) {
        timing->UpdateTimeScaleAndRingColour(z, 0.02f);
        EXPECT_EQ(timing->m_scaleForTime, scale) << z;
        EXPECT_EQ(timing->m_BallRingColor, ring) << z;
    }
}

// A simulated user who taps a quarter of a second after the button has lit up, as a person would.
class UserWithReactionTime : public Coach {
protected:
    int FramesSinceButtonLit = 0;
    std::vector<float> BallZAtStrokes;
    void Bat() override {
        const auto page = Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>();
        const bool isLit = page->Object().Find("Strokes/Stroke/Now")->IsActive();
        FramesSinceButtonLit = IsDeliveryInFlight() && (isLit || FramesSinceButtonLit > 0) ? FramesSinceButtonLit + 1 : 0;
        if (FramesSinceButtonLit != 15) return;
        BallZAtStrokes.push_back(CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->Object().Position().z);
        page->OnStrokeButtonClicked();
    }
};
TEST_F(UserWithReactionTime, StrikesInTimeWhenTheButtonLightsUp) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([this] { return BallZAtStrokes.size() >= 5; });
    const auto& zones = CHitRegionInUse::Instance();
    for (const float z : BallZAtStrokes) {
        EXPECT_GT(z, zones.m_RegionEarly.Middle());
        EXPECT_LT(z, zones.m_RegionLate.Middle());
    }
}

TEST_F(Coach, IntroducesHimselfOnceAndHelpsUntilHeIsSentAway) {
    SetUpQuickMatch();
    S::SetShouldShowGameAssistIntro(true);
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::GAME_ASSIST_INTRO_PAGE)); });
    AdvanceTime(2);
    EXPECT_EQ(Time::Scale(), 0);
    GameplayManager::Instance()->OnPauseButtonClicked();
    EXPECT_FALSE(Game->PauseGame) << "he is speaking";
    for (int card = 0; card < 2; ++card) { // after the hint about the right moment, there are two more, for running and aiming
        Press(Page::GAME_ASSIST_INTRO_PAGE, "Panel/Go");
        EXPECT_FALSE(Shown(Page::GAME_ASSIST_INTRO_PAGE)) << "one a ball is read";
        EXPECT_TRUE(S::hasShownGameAssistIntro());
        PlayUntil([] { return static_cast<bool>(Shown(Page::GAME_ASSIST_INTRO_PAGE)); });
    }
    Press(Page::GAME_ASSIST_INTRO_PAGE, "Panel/Go");
    EXPECT_FALSE(Shown(Page::GAME_ASSIST_INTRO_PAGE));
    EXPECT_TRUE(Shown(Page::INGAME_SCORE_HUD_PAGE));
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_FALSE(S::hasShownGameAssistIntro());

    HasPlayedStroke = true; // the simulated user lets this ball pass
    ASSERT_TRUE(WaitUntil([] { return IsDeliveryInFlight() && Time::Scale() < 0.7f; })) << "the ball is not slowed down";
    const auto ring = CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->m_circle;
    EXPECT_TRUE(ring->IsActive());
    S::SetShouldAssistGame(false);
    AdvanceTime(0.1f);
    EXPECT_EQ(Time::Scale(), 1) << "a slow game without a coach";
    EXPECT_FALSE(ring->IsActive()) << "it would no longer tell when to tap";
    PlayUntil([this] {
        return Score->m_OpponentMatchData->m_BallsBowled >= 1 && Shown(Page::BATTING_CONTROL_PAGE) && IsDeliveryInFlight();
    });
    for (int i = 0; i < 60 && IsDeliveryInFlight(); ++i) {
        AdvanceFrames(1);
        if (!IsDeliveryInFlight()) break; // the ball may have hit the stumps, which is always shown in slow motion
        EXPECT_EQ(Time::Scale(), 1);
    }
}

TEST_F(Coach, AsksWhetherHeIsStillWantedAndLeavesInTheEnd) {
    SetUpQuickMatch();
    const auto coach = CGameModuleHandler::Instance()->GameAssistModuleHandler();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    const auto reminder = CoachStateMachine()->GetStateByTransitionEvent<CAssistReminderState>(Help::AssistReminderState);
    ASSERT_GE(reminder->m_remindAtMatches.size(), 2u);
    S::SetTotalMatchesPlayed(reminder->m_remindAtMatches.front());
    coach->ShowAssistGuidePopups();
    ASSERT_TRUE(Shown(Page::NPC_GAME_ASSIST_REMINDER_PAGE));
    EXPECT_EQ(Time::Scale(), 0);
    CarryOutSteps("expect \"SHALL I STAY?\"");
    Press(Page::NPC_GAME_ASSIST_REMINDER_PAGE, "Panel/Unsure/Yes");
    CarryOutSteps("wait \"COACH OFF\"");
    S::SetShouldAssistGame(true);
    S::SetRemindOfGameAssist(true);
    S::SetTeamTotalMatchesWon();
    coach->ShowAssistGuidePopups();
    CarryOutSteps("expect \"YOU ARE GETTING GOOD\"");
    Press(Page::NPC_GAME_ASSIST_REMINDER_PAGE, "Panel/Question/No");
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(S::shouldAssistGame() && S::remindOfGameAssist());

    S::SetTotalMatchesPlayed(reminder->m_finalReminderOfBattingAssistAtMatch);
    coach->ShowAssistGuidePopups();
    ASSERT_TRUE(Shown(Page::NPC_GAME_ASSIST_REMINDER_PAGE));
    EXPECT_FALSE(Shown(Page::NPC_GAME_ASSIST_REMINDER_PAGE)->Object().Find("Panel/Question")->IsActive());
    Press(Page::NPC_GAME_ASSIST_REMINDER_PAGE, "Panel/Go");
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_FALSE(S::shouldAssistGame() || S::remindOfGameAssist());
    coach->ShowAssistGuidePopups();
    EXPECT_FALSE(Shown(Page::NPC_GAME_ASSIST_REMINDER_PAGE));
}

TEST_F(Coach, SaysAfterAPauseOnceMoreWhenToTap) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    const auto isTime = [] {
        const auto timing = CoachStateMachine()->m_currentState.As<CAssistBattingTimingState>();
        return timing && timing->IsTimeToTap();
    };
    PlayUntil(isTime);
    GameplayManager::Instance()->OnPauseButtonClicked();
    CarryOutSteps("wait \"RESUME\"\npause 0.3\ntap \"RESUME\"");
    EXPECT_FALSE(isTime()) << "the ball comes again from the hand";
    EXPECT_TRUE(WaitUntil(isTime, 2));
}

TEST_F(Coach, KeepsOutOfOtherModes) {
    S::IsPlayerBatting = S::m_userPlayedTutorial = true;
    const auto coach = CGameModuleHandler::Instance()->GameAssistModuleHandler();
    S::m_CurrentTeamIdMode = S::TeamIdMode::QuickMatch;
    EXPECT_TRUE(coach->CanAssist());
    S::m_CurrentTeamIdMode = S::TeamIdMode::CareerMode;
    EXPECT_FALSE(coach->CanAssist());
    coach->ShowAssistGuidePopups();
    EXPECT_FALSE(Shown(Page::GAME_ASSIST_INTRO_PAGE));
}

TEST_F(Coach, StaysAwayWhereHeWasSentAway) {
    S::SetShouldAssistGame(false);
    CarryOutSteps("tap \"QUICK MATCH\"\nwait \"AGAINST\"\npause 1");
    EXPECT_FALSE(S::shouldAssistGame()) << "choosing a match has called him back";
}

TEST_F(Coach, SettingsOpenDuringAMatchAndLeadBackToIt) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    PlayUntil([] {
        return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)) && IsInPhase(CInGameState_StateEvents::BowlingControlState);
    });
    S::BowlingControlType = BowlingControlType::Touch_MiniPitch;
    GameplayManager::Instance()->OnPauseButtonClicked();
    CarryOutSteps(
        "wait \"SETTINGS\"\ntap \"SETTINGS\"\nwait \"METERS\"\nwait Tabs/Controls/On\ntap \"METERS\"\ntap \"BEHIND HIM\"\ntap "
        "Assist/Switch\npause 0.5");
    EXPECT_EQ(Preferences::Get("PlayerHasSwitchedInGameCamera", 1), 0);
    EXPECT_TRUE(CCameraSetting::m_SwitchInGameCamera) << "he bowls: his own batting will be seen from there";
    EXPECT_FALSE(Shown(Page::SETTINGS_PAGE)->Object().Find("Header/Right/Coins")->IsActive()) << "no shopping during a match";
    EXPECT_FALSE(S::shouldAssistGame());
    EXPECT_EQ(Time::Scale(), 0);
    CarryOutSteps("tap Settings/Header/Back\nwait \"RESUME\"\ntap \"RESUME\"");
    EXPECT_TRUE(Game->IsCurrentState(CGameState_StateEvents::GAMEPLAY_STATE));
    EXPECT_EQ(Time::Scale(), 1);
    AdvanceTime(1);
    ASSERT_TRUE(Shown(Page::BOWLING_CONTROL_PAGE));
    EXPECT_TRUE(Shown(Page::BOWLING_CONTROL_PAGE)->Object().Find("Meters")->IsActive());
    EXPECT_FALSE(Shown(Page::BOWLING_CONTROL_PAGE)->Object().Find("Small pitch")->IsActive());
    PlayUntil([this] { return Score->m_UserMatchData->m_BallsBowled >= 1; });
}

TEST_F(Coach, TheNextBatsmanOfAShortMatchGoesInByHimself) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 2 * S::m_ballsPerOver; // with a single over, the innings would end with the second wicket
    Game->TossPlayerSelectedBattingCallback();
    for (const bool chooses : {false, true}) {
        PlayUntil([] { return IsInPhase(CInGameState_StateEvents::BattingControlState) && IsDeliveryInFlight(); });
        PlayUntil([] { return IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall); });
        S::m_EBallType = S::EBallType::NORMAL_BALL;
        S::WicketType = CGameSettings_EWicketType::BOWLED;
        CGameModuleHandler::Instance()->GetStriker()->m_IsBatsmanOut = true;
        PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_ORDER_SELECTION_PAGE)); });
        const auto page = Shown(Page::BATTING_ORDER_SELECTION_PAGE).As<CNewBattingSelectionPage>();
        if (chooses) page->OnPlayerTapped(page->m_lstOfBatsmanStrips.back()->m_playerID);
        AdvanceTime(12);
        EXPECT_EQ(static_cast<bool>(Shown(Page::BATTING_ORDER_SELECTION_PAGE)), chooses)
            << "who chooses has all the time he wants";
    }
}
