// Several matches without a restart of the game: nothing of one match may affect the next.
#include "batting/CBatsmenRunningModuleHandler.h"
#include "batting/StrokeNote.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingData.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Running.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/SavedToss.h"
#include "match/WholeMatch.h"
#include "match_screens/CNewTossPage.h"
#include "modes/CCareerModeManager.h"
#include "modes/CGameAssistModuleHandler.h"
#include "modes/CareerMap.h"
#include "platform/application/ScriptedInput.h"
#include "platform/core/Engine.h"
#include "platform/input/Input.h"
#include "platform/storage/Storage.h"
#include "presentation/StadiumEnums.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/AnalyticsParameters.h"
#include "services/PlatformServices.h"
#include "services/UserStatsKey.h"

namespace {
class SuccessiveMatchTest : public WholeMatch {
public:
    static bool IsBallDue() { return Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE); }
    int FramesSinceHit = 0;
    void CallRuns() override { // takes one run after each stroke
        FramesSinceHit = S::m_bBallHit && S::m_canBatsmenRun ? FramesSinceHit + 1 : 0;
        if (FramesSinceHit == 10 && S::IsPlayerBatting)
            CGameModuleHandler::Instance()->BatsmenRunningModuleHandler()->RegisterInput(BatsmenInputEnum::Run);
    }
    void SetUp() override {
        WholeMatch::SetUp();
        SimulatedUser = SimulatedPlayer();
        SimulatedUser->StrokeStyle = SimulatedPlayer::Strokes::Loft;
        SimulatedUser->TimingStandardDeviation = 0.02f;
        S::m_userPlayedTutorial = true;
        S::SetShouldShowGameAssistIntro(false);
        CGameAssistModuleHandler::SetHasShownBowlingIntro(true);
    }
    void ReturnToMenu() {
        const std::string agree = "    tap \"STAY\"\n    tap \"COLLECT\"\n    tap \"NOT NOW\"\n    tap \"LEAVE\"\n    tap "
                                  "\"NO\"\n    tap \"OK\"\n    tap \"NEXT\"\n";
        CarryOutSteps("until \"MATCH OF THE DAY\" 120\n" + agree +
                      "    tap \"GO ON\"\n    tap \"HOME\"\n    tap Head/Back\n    tap Back\n");
        const auto news = RunInputSteps("until Nothing 3\n" + agree); // closes dialogs that sometimes appear in the menu
        WaitUntil([&] { return news.IsDone(); });
    }
    void QuitMatch() {
        CarryOutSteps(
            "pause 1\ntap Pause\nwait \"QUIT MATCH\"\npause 0.5\ntap \"QUIT MATCH\"\nwait Panel/Yes\npause 0.3\ntap Panel/Yes");
        ReturnToMenu();
    }

    void PlaySuperOver() {
        CarryOutSteps(
            "tap \"SUPER OVER\"\nwait \"YOUR OWN TIE\"\npause 0.5\ntap \"YOUR OWN TIE\"\nwait \"CHOOSE YOUR SIDE\"\npause 1\n"
            "tap Play\nwait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"");
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::SUPER_OVER_SCORECARD_PAGE)); }, 90));
        CarryOutSteps("pause 1\ntap \"NEXT\"");
        PlayUntil([] { return S::IsMatchCompleted; });
        ReturnToMenu();
    }
    void PlayLiveChallenge() {
        CarryOutSteps("tap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\npause 0.5\ntap LiveChallenge/Play");
        PlayUntil([] { // the challenge may be decided before the match is over
            return S::IsMatchCompleted || Shown(Page::LIVE_CHALLENGE_REWARD_POPUP) ||
                   Shown(Page::LIVE_CHALLENGE_WATCH_AD_RETRY_POPUP);
        });
        ReturnToMenu();
    }
    void StartQuickMatch(const std::string& stepsBeforePlay = "") {
        CarryOutSteps(
            "tap \"QUICK MATCH\"\nwait \"AGAINST\"\npause 0.5\ntap \"2\"\ntap \"NEXT\"\nwait Bench\ntap \"NEXT\"\nwait \"CHOOSE "
            "THE GROUND\"\n" +
            stepsBeforePlay + "tap \"PLAY\"\nwait \"HEADS\"");
        Game->TossPlayerSelectedBowlingCallback();
        PlayUntil(IsBallDue);
    }
    void StartCareerMatch(int chapter, int step) {
        const auto career = CCareerModeManager::Instance;
        const Node& node = career->m_ChaptersConfig->GetNodeFromChapter({chapter, step});
        career->m_SelectedMatch = {chapter, step, node.m_Title, node.m_ObjectiveDescription};
        career->a_PlayMatch();
    }
    void StartOnlineMatch() { // nobody else is online in a test, so the AI plays the other team
        CarryOutSteps(
            "tap \"CAREER AND MORE\"\npause 1\ntap \"MULTIPLAYER\"\nwait \"ONE AGAINST ONE\"\npause 0.5\ntap \"ONE AGAINST "
            "ONE\"\ntap \"NEXT\"\n"
            "wait \"FIND OPPONENT\"\npause 1\ntap \"FIND OPPONENT\"\nwait \"GET READY\"\npause 3\ntap \"GET READY\"");
        PlayUntil(IsBallDue);
    }
};

TEST_F(SuccessiveMatchTest, ABallOfAnOnlineMatchEndsAfterAnyOther) {
    for (const auto before : {&SuccessiveMatchTest::PlaySuperOver, &SuccessiveMatchTest::PlayLiveChallenge}) {
        (this->*before)();
        StartOnlineMatch();
        EXPECT_EQ(S::OutfieldType, OutfieldType::Dry); // the grass has its usual colour, whatever the match before has set
        PlayUntil([this] { return Score->GetTotalBalls() > 0 && IsBallDue(); });
        QuitMatch();
    }
}

TEST_F(SuccessiveMatchTest, NothingWaitsAnyMoreForTheLastBallOfAnOpponentWhoHasLeft) {
    StartOnlineMatch();
    PlayUntil([] { return IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall); });
    Score->m_NewBallDataAdded = S::isMultiplayerMatchWithBot = false; // as if the opponent's device had still to book this ball
    AdvanceTime(10);
    S::isMultiplayerMatchWithBot = true;
    CGameModuleHandler::Instance()->ForceDeclareWinnerOnMultiplayerDisconnection(
        AnalyticsParameters_EMultiplayerMatchDisconnectionReasons::win_opponent_quit_app, true, false);
    ReturnToMenu();
    Score->m_NewBallDataAdded = true; // as after the first ball of the next match
    AdvanceFrames(2);
    EXPECT_TRUE(IsInPhase(CInGameState_StateEvents::Idle));
}

TEST_F(SuccessiveMatchTest, AnOnlineMatchIsLostOnlyOnce) {
    const auto played = [] { return PlatformServices::Instance()->GetUserStat(UserStatsKey::TOTAL_MATCHES_PLAYED_MP); };
    StartOnlineMatch();
    const int before = played();
    CarryOutSteps("pause 1\ntap Pause\nwait \"QUIT MATCH\"\npause 0.5\ntap \"QUIT MATCH\"\nwait Panel/Yes\npause 0.3\n"
                  "tap Panel/Yes\nuntil \"HOME\" 30\n    tap \"COLLECT\"\n    tap \"NEXT\"\n    tap \"OK\"\ntap \"HOME\"");
    Engine::NotifyAppPaused(true); // the user leaves the game as well, before the menu has opened
    AdvanceFrames(1);
    Engine::NotifyAppPaused(false);
    ReturnToMenu();
    EXPECT_EQ(played(), before + 1);
}

TEST_F(SuccessiveMatchTest, AMatchBeginsWithAFieldOfItsOwn) {
    CarryOutSteps("tap \"NETS\"\nwait \"BOWL\"\npause 0.5\ntap \"BOWL\"");
    PlayUntil([this] { return !Score->m_BallDataVO->empty() && IsBallDue(); });
    const auto hub = CGameModuleHandler::Instance();
    hub->BowlingData()->bowlingSide = CBowlingData_EBowlingSide::RoundTheWicket;
    QuitMatch();
    StartQuickMatch();
    EXPECT_EQ(hub->BowlingData()->bowlingSide, CBowlingData_EBowlingSide::OverTheWicket);
    ASSERT_TRUE(hub->IsPowerPlayOn());
    const auto fielding = hub->FieldingModuleHandler();
    EXPECT_TRUE(fielding->IsPowerPlayFielding(fielding->m_ifieldsetID));
}

TEST_F(SuccessiveMatchTest, WhatNobodyChoosesIsNotTheLastMatchs) {
    StartQuickMatch();
    S::m_SelectedDayMode = DayMode::Night;
    S::PitchType = PitchType::Dusty;
    const auto expectDay = [&](const char* what) {
        SCOPED_TRACE(what);
        PlayUntil(IsBallDue);
        EXPECT_EQ(S::m_SelectedDayMode, DayMode::Afternoon);
        EXPECT_EQ(S::PitchType, PitchType::Hard);
        S::m_SelectedDayMode = DayMode::Night;
        S::PitchType = PitchType::Dusty;
        QuitMatch();
    };
    QuitMatch();
    CarryOutSteps("tap \"NETS\"\nwait \"BOWL\"\npause 0.5\ntap \"BOWL\"");
    expectDay("nets");
    CarryOutSteps(
        "tap \"TOURNAMENTS\"\npause 1\ntap \"ALL TOURNAMENTS\"\nwait \"ONLY BATTING\"\npause 0.5\ntap \"ONLY BATTING\"\nwait "
        "\"WHOM "
        "DO YOU BAT FOR?\"\npause 0.5\ntap \"JAMAICA\"\nwait \"ANOTHER SIDE\"\npause 0.5\ntap \"BAT\"");
    expectDay("only batting");
    CarryOutSteps("tap \"QUICK MATCH\"\nwait \"NEW MATCH\"\npause 0.5\ntap \"NEW MATCH\"\nwait \"AGAINST\"\nexpect Own/Name \"" +
                  OwnTeamName() +
                  "\"\n"
                  "expect Other/Name \"ENGLAND\"\npause 0.5\ntap Home\nwait \"MATCH OF THE DAY\"\npause 1");
    StartCareerMatch(0, 7);
    CarryOutSteps("wait \"HEADS\"");
    Game->TossPlayerSelectedBowlingCallback();
    expectDay("a match of the career");
}

TEST_F(SuccessiveMatchTest, WhyAStrokeFailedIsNotToldOverTheMenu) {
    CarryOutSteps(
        "tap \"NETS\"\nwait \"BAT\"\npause 0.5\ntap \"BAT\"\nuntil StrokeNote/Panel 120\n    tap \"I AM READY\"\n    tap "
        "Strokes/Loft after 0.05");
    AdvanceTime(0.5f);
    CarryOutSteps("tap Pause\nwait \"QUIT MATCH\"");
    const auto& note = *StrokeNote::Instance->m_Panel;
    EXPECT_TRUE(note.IsActive());
    CarryOutSteps("pause 0.3\ntap \"QUIT MATCH\"\nwait Panel/Yes\npause 0.3\ntap Panel/Yes");
    EXPECT_FALSE(note.IsActive());
}

TEST_F(SuccessiveMatchTest, ATieOfHisOwnBeginsWithHisOwnSide) {
    Preferences::Set("UserTeamID", 40015);
    CarryOutSteps("tap \"SUPER OVER\"\nwait \"YOUR OWN TIE\"\npause 0.5\ntap \"YOUR OWN TIE\"\nwait \"CHOOSE YOUR SIDE\"\nexpect "
                  "Team/Name \"SRI LANKA\"");
}

TEST_F(SuccessiveMatchTest, AMatchThatWaitedHasItsOwnPitchAgain) {
    StartQuickMatch("pause 0.5\ntap Pitch/Tabs/Dusty\n");
    PlayUntil([this] { return Score->GetTotalBalls() > 0 && IsBallDue(); });
    QuitMatch();
    CarryOutSteps(
        "tap \"CAREER AND MORE\"\npause 1\ntap \"TEST MATCH\"\nwait \"OVERS A DAY\"\npause 0.5\ntap \"NEXT\"\nwait Playing\ntap "
        "\"NEXT\"\nwait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"\nwait \"HEADS\"\npause 1\ntap Home");
    ReturnToMenu();
    CarryOutSteps("tap \"QUICK MATCH\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
    PlayUntil(IsBallDue);
    EXPECT_EQ(S::PitchType, PitchType::Dusty);
    EXPECT_EQ(Preferences::Get("PitchType", 0), static_cast<int>(PitchType::Dusty)) << "the strip looks like another one";
}

TEST_F(SuccessiveMatchTest, APaidMatchWaitsAtItsTossWhileSomethingElseIsPlayed) {
    CarryOutSteps(
        "tap \"QUICK MATCH\"\nwait \"AGAINST\"\npause 0.5\ntap \"NEXT\"\nwait Bench\ntap \"NEXT\"\nwait \"CHOOSE THE GROUND\"\n"
        "tap \"PLAY\"\nwait \"HEADS\"\npause 1\ntap Home");
    ReturnToMenu();
    const int coins = Coins();
    CarryOutSteps(
        "tap \"CAREER AND MORE\"\npause 1\ntap \"TEST MATCH\"\nwait \"OVERS A DAY\"\npause 0.5\ntap \"NEXT\"\nwait Playing\n"
        "pause 0.5\ntap Home");
    ReturnToMenu();
    CarryOutSteps("tap \"NETS\"\nwait \"BOWL\"\npause 0.5\ntap \"BOWL\"");
    PlayUntil([this] { return !Score->m_BallDataVO->empty() && IsBallDue(); });
    QuitMatch();
    CarryOutSteps("tap \"QUICK MATCH\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\"\nwait \"HEADS\"");
    EXPECT_EQ(Coins(), coins);
}

TEST_F(SuccessiveMatchTest, AMatchThatIsPaidOnAnotherDeviceMeanwhileStaysPaid) {
    CarryOutSteps(
        "tap \"QUICK MATCH\"\nwait \"AGAINST\"\npause 0.5\ntap \"NEXT\"\nwait Bench\ntap \"NEXT\"\nwait \"CHOOSE THE GROUND\"\n"
        "tap \"PLAY\"\nwait \"HEADS\"\npause 1");
    const std::string key = S::GetCheckPointKey(CGameFSM::EGameMode::QuickMatch), setUp = S::GetData(key);
    auto playBall = [this, before = 0]() mutable {
        PlayUntil([&] { return Score->GetTotalBalls() > before && IsBallDue(); });
        before = Score->GetTotalBalls();
    };
    Game->TossPlayerSelectedBattingCallback();
    playBall();
    EXPECT_EQ(S::GetData(key), "");
    playBall();
    QuitMatch();
    S::SetData(key, setUp);
    CarryOutSteps("tap \"QUICK MATCH\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
    playBall();
    EXPECT_EQ(S::GetData(key), setUp);
}

TEST_F(SuccessiveMatchTest, ATossIsNotRepeatedUntilItIsWon) {
    const auto page = [] { return Shown(Page::TossResult_PAGE).As<CNewTossPage>(); };
    const std::string goOn = "tap \"QUICK MATCH\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\"\nwait \"WON THE TOSS\"\npause 1";
    const auto begin = [this](const std::string& steps) {
        CarryOutSteps(steps + "wait \"AGAINST\"\npause 0.5\ntap \"NEXT\"\nwait Bench\ntap \"NEXT\"\nwait \"CHOOSE THE GROUND\"\n"
                              "tap \"PLAY\"\nwait \"HEADS\"\npause 1\ntap \"HEADS\"\nwait \"WON THE TOSS\"\npause 1");
    };
    std::set<std::string> fallen;
    for (int match = 0; match < 8 && fallen.size() < 3; ++match) { // repeats until all three results of a toss have come up
        begin(match == 0 ? "tap \"QUICK MATCH\"\n" : "tap \"QUICK MATCH\"\nwait \"NEW MATCH\"\npause 0.5\ntap \"NEW MATCH\"\n");
        const bool isWon = page()->m_IsUserWonToss, doTheyBat = page()->aiChooseBatting;
        const std::string what = isWon ? "won" : doTheyBat ? "they bat" : "they bowl";
        CarryOutSteps("tap Home");
        ReturnToMenu();
        if (!fallen.insert(what).second) continue;
        CarryOutSteps(goOn);
        EXPECT_EQ(page()->m_IsUserWonToss, isWon);
        EXPECT_EQ(page()->aiChooseBatting, doTheyBat);
        EXPECT_EQ(page()->userWonPanel->IsActive(), isWon) << "he has not chosen yet";
        CarryOutSteps("tap Home");
        ReturnToMenu();
    }
    EXPECT_EQ(fallen.size(), 3u);
}

TEST_F(SuccessiveMatchTest, HomeInTheFrameInWhichTheTossBeginsDoesNotBeginTheMatch) {
    const auto page = [] { return Shown(Page::TossResult_PAGE).As<CNewTossPage>(); };
    CarryOutSteps(
        "tap \"QUICK MATCH\"\nwait \"AGAINST\"\npause 0.5\ntap \"NEXT\"\nwait Bench\ntap \"NEXT\"\nwait \"CHOOSE THE GROUND\"\n"
        "tap \"PLAY\"\nwait \"HEADS\"");
    SavedToss{false, true}.Save(); // whoever comes back to this toss need not choose anything
    int frames = 0;
    for (const bool isMeasured : {false, true}) {
        page()->HomeClick();
        ReturnToMenu();
        CarryOutSteps("tap \"QUICK MATCH\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
        WaitUntil([&] { return static_cast<bool>(page()); });
        if (isMeasured) AdvanceFrames(frames - 2);
        for (; !isMeasured && !page()->m_TossResultPanel->IsActive(); ++frames) AdvanceFrames(1);
    }
    const Vec2 home = FindTouchTargetPosition("Home")->Position;
    QueueTouch({TouchEvent::Phase::Pressed, 0, home});
    AdvanceFrames(1);
    QueueTouch({TouchEvent::Phase::Released, 0, home});
    AdvanceTime(10);
    EXPECT_TRUE(Game->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE)) << "an empty screen, with nothing to touch";
}

TEST_F(SuccessiveMatchTest, ADrillCountsRunsAfterAMatchThatABoundaryHasWon) {
    StartQuickMatch();
    PlayUntil([] {
        return S::ECurrentInning == CGameSettings_EMatchInnings::SecondInning && S::m_bBallHit && S::m_FieldingAIData &&
               (S::m_FieldingAIData->IsFour || S::m_FieldingAIData->IsSix);
    });
    Score->m_UserMatchData->m_TotalScore = 200;
    PlayUntil([] { return S::IsMatchCompleted; });
    ReturnToMenu();
    StartCareerMatch(1, 1);
    const auto career = CCareerModeManager::Instance;
    ASSERT_TRUE(career->IsBatsmenRunningDrill());
    PlayUntil([&] { return career->taskDone > 0 || Shown(Page::CAREERMODE_RESULT_PAGE); });
    EXPECT_GT(career->taskDone, 0);
}

TEST_F(SuccessiveMatchTest, AStepOfTheCareerThatWasLeftAtTheTossIsNotWonByAnotherMatch) {
    StartCareerMatch(0, 7);
    CarryOutSteps("wait \"HEADS\"\npause 1\ntap Home");
    ReturnToMenu();
    const std::string before = S::GetCareermodeProgressData();
    StartQuickMatch();
    PlayUntil([] { return S::ECurrentInning == CGameSettings_EMatchInnings::SecondInning && S::m_bBallHit; });
    Score->m_UserMatchData->m_TotalScore = 200;
    PlayUntil([] { return S::IsMatchCompleted; });
    AdvanceTime(1);
    EXPECT_EQ(S::GetCareermodeProgressData(), before);
    EXPECT_FALSE(CCareerModeManager::Instance->IsSuccess);
}
} // namespace
