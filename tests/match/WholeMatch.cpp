#include "Play.h"
#include "batting/CBatsman.h"
#include "batting/CNewBattingControlPage.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CNewBowlingControlPage.h"
#include "data/CGameSettings.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "data/SerializedSave.h"
#include "fielding/CFielder.h"
#include "fielding/FieldEditorWidgets.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/VQ_UIManager.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/DRSPages.h"

// Quick matches of one over a side, from the toss to the menu. The hand strikes at every ball and bowls as well as it can.
class WholeMatch : public Play {
protected:
    using S = CGameSettings;
    using Page = VQ_UIPage_EUIPageId;
    Ref<CGameFSM> Game;
    Ref<CMatchScoreManager> Score;
    bool HasStruck = false;
    int BallsBowled = 0; // by both sides, when the result was told

    static Ref<VQ_UIPage> Shown(Page page) {
        const auto shown = VQ_UIManager::Instance() ? VQ_UIManager::Instance()->GetPagebyID(page) : Ref<VQ_UIPage>();
        return shown && shown->Active ? shown : Ref<VQ_UIPage>();
    }
    void SetUp() override {
        Play::SetUp();
        Preferences::Set("IsGDPRTermsAccepted", true);
        Open("SplashScene");
        Do("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"");
        ASSERT_TRUE(Wait([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 90));
        Game = CGameFSM::S_FSM;
        Score = Game->MatchScoreManager;
        ASSERT_TRUE(Wait([this] { return Game->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE); }));
        Pass(1);
    }
    void Prepare() {
        Log::IsOn = true; // what goes wrong in a match is told
        Game->CurrentGameMode = CGameFSM::EGameMode::QuickMatch;
        S::m_CurrentTeamIdMode = S::TeamIdMode::QuickMatch;
        ASSERT_TRUE(DataManager::Instance()->LoadTeamDataAndPlayerDataForGameModeService(Game->CurrentGameMode));
        Game->SetUserTeamID(40009);
        Game->SetOppositionTeamID(40011);
        Game->SetAllPlayerAndTeamData();
        S::MaxBallToLoopAGame = S::m_ballsPerOver;
        S::m_SelectedStadiumScene = S::EGameScenes::GameScene_07_V1;
        S::m_userPlayedTutorial = true;
        VQ_UIManager::Instance()->HideAllpages();
        CSceneLoadingHandler::Instance()->LoadGameplayUIScene(); // as the toss does
        Score->InitialiseTeams();
        ASSERT_TRUE(Wait([this] { return Score->m_OpponentMatchData->m_TeamData.size() == 11; }, 20));
        ASSERT_TRUE(Wait([] { return static_cast<bool>(VQ_UIManager::Instance()->GetPagebyID(Page::BattingSelection_PAGE)); }));
    }
    void Bat() {
        const auto ball = CGameModuleHandler::Instance()->BallModuleHandler()->Ball();
        const auto flight = CBallFSM::Instance() ? CBallFSM::Instance()->CurrentState() : Ref<CBallState>();
        const bool isBowled = ball && flight && flight->m_stateEvent == CBallState_StateEvents::BowlingProjectile;
        if (!isBowled) HasStruck = false;
        if (!isBowled || HasStruck || ball->Object().Position().z < 3) return;
        HasStruck = true;
        Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>()->OnStrokeButtonClicked();
    }
    static void Bowl() {
        const auto bowler = CBowlingFSM::Instance()->m_currentState;
        if (bowler && bowler->m_stateEvent == CBowlingState_EStateEvents::BowlingIdleState)
            Shown(Page::BOWLING_CONTROL_PAGE).As<CNewBowlingControlPage>()->StartRunUp(BowlingPrecisionRegion::Perfect);
    }
    void PlayUntil(const std::function<bool()>& holds) {
        for (int frame = 0; frame < 60 * 60 * 12; ++frame) {
            Frames(1);
            if (holds()) return;
            if (Shown(Page::BATTING_CONTROL_PAGE)) Bat();
            if (frame % 60) continue;
            if (Shown(Page::BOWLING_CONTROL_PAGE)) Bowl();
            if (const auto question = Shown(Page::DRS_POPUP); question && !S::AICallForDRS)
                question.As<CDRSPopup>()->OnDRS_YesClick();
            for (const auto& [page, button] : {std::pair(Page::BattingSelection_PAGE, "Play"),
                                               {Page::BowlingSelection_PAGE, "Play"},
                                               {Page::BATTING_ORDER_SELECTION_PAGE, "Play"},
                                               {Page::BOWLING_ORDER_SELECTION_PAGE, "Play"},
                                               {Page::OVER_COMPLETE_INDICATOR_PAGE, "Go"},
                                               {Page::SCORE_CARD_PAGE, "Next"},
                                               {Page::RESULT_PAGE, "Next"}})
                if (const auto shown = Shown(page)) {
                    if (page == Page::RESULT_PAGE)
                        BallsBowled = Score->m_UserMatchData->m_BallsBowled + Score->m_OpponentMatchData->m_BallsBowled;
                    shown->Object().Find(button)->Get<Button>()->Click();
                }
        }
        const auto phase = CInGameFSM::InGameFSM()->m_currentInGameState;
        FAIL() << "the match hangs in " << (phase ? NameOf(phase->m_stateEvent) : "its loading");
    }
    void PlayToTheEnd() {
        BallsBowled = 0;
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        EXPECT_GT(BallsBowled, S::m_ballsPerOver) << "nobody batted second";
        EXPECT_NE(Score->MatchResult, CWorldTourTeam_EMatchStatus::NotPlayed);
    }
    // The ball counts as one that the umpire has decided like this; the user asks, and the next ball can be played.
    void ReviewAfterFirstBall(Page control, CGameSettings_EWicketType decision) {
        const auto hub = CGameModuleHandler::Instance();
        PlayUntil([&] { return hub->m_matchdata && hub->m_matchdata->GetLastBallData() && Shown(control) && !HasStruck; });
        const auto ball = hub->m_matchdata->GetLastBallData();
        ball->m_BallType = S::EBallType::NORMAL_BALL;
        ball->m_BoundaryRunType = QB::BOUNDARY_RUN_TYPE::NONE;
        ball->m_Wicket = decision;
        hub->InGameModuleHandler()->BeforeResetForNextBallstate()->ShowReplay();
        ASSERT_TRUE(CInGameFSM::InGameFSM()->IsCurrentState(CInGameState_StateEvents::DRSState));
        PlayUntil([&] { return static_cast<bool>(Shown(control)); });
        EXPECT_TRUE(S::TakeDRS);
        ExpectEverybodyInFullSize();
    }
    static void ExpectEverybodyInFullSize() {
        const auto hub = CGameModuleHandler::Instance();
        const auto size = [](const auto& who) { return glm::length(Vec3(who->Object().LocalToWorld()[0])); };
        EXPECT_NEAR(size(hub->BallModuleHandler()->Ball()), 1, 0.01) << "the ball";
        EXPECT_NEAR(size(hub->BowlingModuleHandler()->Bowler()), 1, 0.2) << "the bowler";
        EXPECT_NEAR(size(hub->GetStriker()), 1, 0.2) << "the striker";
    }
    static bool IsIn(CInGameState_StateEvents phase) {
        const auto phases = CInGameFSM::InGameFSM();
        return phases && phases->m_currentInGameState && phases->IsCurrentState(phase);
    }
    static int Striker() { return CGameModuleHandler::Instance()->GetStriker()->QBPlayer()->m_iID; }
    static std::shared_ptr<CMatchData> Saved() {
        std::shared_ptr<CMatchData> saved;
        SerializedSave::Load(S::GetMatchFileName(), saved);
        return saved;
    }
};

// What the umpires show counts on disk as soon as it is booked, and the first ball counts like any other.
TEST_F(WholeMatch, RemembersItsFirstBall) {
    Prepare();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return IsIn(CInGameState_StateEvents::BeforeResetForNextBall); });
    const int first = Striker();
    S::ScoreScored = 1;
    S::m_EMajorShot = S::EMajorShot::None;
    S::m_EBallType = S::EBallType::NORMAL_BALL;
    S::WicketType = S::TempWicketType = S::ThirdUmpireFor = CGameSettings_EWicketType::NOT_OUT;
    PlayUntil([this] { return Score->m_OpponentMatchData->m_BallsBowled == 1; });
    ASSERT_TRUE(SerializedSave::FileExist(S::GetMatchFileName()));
    const int next = Saved()->m_UserMatchData->m_CurrentStrikerId;
    EXPECT_NE(next, first);
    EXPECT_EQ(Saved()->m_UserMatchData->m_TotalScore, 1);
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)) && IsIn(CInGameState_StateEvents::BattingControlState); });
    EXPECT_EQ(Striker(), next);
}

TEST_F(WholeMatch, APauseDoesNotSaveABatsman) {
    Prepare();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    const auto hub = CGameModuleHandler::Instance();
    hub->CallThirdUmpireFor(CGameSettings_EWicketType::RUNOUT, true, hub->GetNonStriker());
    hub->SetGameReadyForReset(false);
    Pass(1);
    GameplayManager::Instance()->OnPauseButtonClicked();
    ASSERT_TRUE(IsIn(CInGameState_StateEvents::PauseState));
    Do("wait \"RESUME\"\ntap \"RESUME\"");
    PlayUntil([this] { return Score->m_OpponentMatchData->m_BallsBowled == 1; });
    EXPECT_EQ(Score->GetTotalWickets(), 1);
}

TEST_F(WholeMatch, LeadsFromTheTossToTheMenuAgainAndAgain) {
    Prepare();
    Game->TossPlayerSelectedBattingCallback();
    PlayToTheEnd();
    Prepare();
    Game->TossPlayerSelectedBowlingCallback();
    PlayToTheEnd();
}

TEST_F(WholeMatch, PaysAWinBeforeItIsCollected) {
    Prepare();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning && Shown(Page::BOWLING_CONTROL_PAGE); });
    Score->m_UserMatchData->m_TotalScore = 200;
    const int coins = S::GetUserCurrency();
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_TRUE(Wait([&] { return S::GetUserCurrency() > coins; }, 2));
    EXPECT_TRUE(Wait([] { return !SerializedSave::FileExist(S::GetMatchFileName()); }, 2)) << "it could be won again";
    const int paid = S::GetUserCurrency();
    Do("wait \"COLLECT\"\ntap \"COLLECT\"\nwait \"YOUR COINS\"\nwait \"NEXT\"");
    EXPECT_EQ(S::GetUserCurrency(), paid);
}

TEST_F(WholeMatch, GoesOnWithASuperOverAfterATie) {
    Prepare();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning && S::bMatchEnded; });
    Score->m_UserMatchData->m_TotalScore = Score->m_OpponentMatchData->m_TotalScore;
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    Do("wait \"NEXT\"\ntap \"NEXT\"\nwait \"MATCH TIED\"\ntap \"YES\"");
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    EXPECT_EQ(Score->GetTotalScore() + Score->GetTotalBalls(), 0);
    PlayToTheEnd();
}

TEST_F(WholeMatch, KeepsTheFieldThatThePlayerSets) {
    Prepare();
    Game->TossPlayerSelectedBowlingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
    const auto controls = Shown(Page::BOWLING_CONTROL_PAGE).As<CNewBowlingControlPage>();
    controls->ToggleCustomFielding();
    const auto editor = controls->GetCustomFieldingPage();
    ASSERT_TRUE(editor->Object().IsActive());
    const auto dot = editor->m_SpawnedFieldersFromPreset.at(0);
    const auto fielder = dot->m_FielderObj;
    dot->m_Button->Click();
    ASSERT_FALSE(editor->m_AvailableFielderSlotsForSwapping.empty());
    const auto slot = editor->m_AvailableFielderSlotsForSwapping.back();
    const auto place = slot->m_FieldingPositionName;
    ASSERT_NE(fielder->m_PositionName, place);
    slot->m_Button->Click();
    EXPECT_EQ(fielder->m_PositionName, place);
    editor->OnClickContinue();
    PlayUntil([this] { return Score->m_UserMatchData->m_BallsBowled == 1 && Shown(Page::BOWLING_CONTROL_PAGE); });
    EXPECT_EQ(fielder->m_PositionName, place) << "for the next ball too";
}

TEST_F(WholeMatch, GoesOnAfterTheFieldersAskForAReview) {
    Prepare();
    Game->TossPlayerSelectedBowlingCallback();
    ReviewAfterFirstBall(Page::BOWLING_CONTROL_PAGE, CGameSettings_EWicketType::UMPIRE_NOT_OUT);
}
TEST_F(WholeMatch, GoesOnAfterTheBatsmenAskForAReview) {
    Prepare();
    Game->TossPlayerSelectedBattingCallback();
    ReviewAfterFirstBall(Page::BATTING_CONTROL_PAGE, CGameSettings_EWicketType::LBW);
}

TEST_F(WholeMatch, LetsTheComputerPlayTheRestOfEachInnings) {
    Prepare();
    S::MaxBallToLoopAGame = static_cast<int16_t>(5 * S::m_ballsPerOver);
    Game->TossPlayerSelectedBattingCallback();
    const int coins = S::GetUserCurrency();
    const std::string simulate = "pause 1\ntap Pause\nwait \"SIMULATE\"\ntap \"SIMULATE\"\nwait \"LET THE COMPUTER PLAY\"\n"
                                 "tap \"100\"\nwait \"SKIP\"\ntap \"SKIP\"\nwait \"GO ON\"\ntap \"GO ON\"";
    PlayUntil(
        [this] { return Score->m_OpponentMatchData->m_BallsBowled == 1 && Shown(Page::BATTING_CONTROL_PAGE) && !HasStruck; });
    Do(simulate);
    PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
    EXPECT_TRUE(Score->m_OpponentMatchData->m_BallsBowled == 30 || Score->m_UserMatchData->m_TotalWickets == 10);
    Do(simulate);
    EXPECT_EQ(S::GetUserCurrency(), coins - 200);
    PlayToTheEnd();
}

TEST_F(WholeMatch, CanBeLeft) {
    Prepare();
    Game->TossPlayerSelectedBattingCallback();
    Do("wait \"PLAY\"\ntap \"PLAY\"\nwait Strokes\npause 1\ntap Pause\nwait \"RESUME\"\ntap \"RESUME\"\nwait Strokes\ntap "
       "Pause\nwait \"QUIT MATCH\"\ntap \"QUIT MATCH\"\nwait "
       "\"STAY\"\ntap \"QUIT\"\nwait \"QUICK MATCH\"");
    EXPECT_FALSE(Game->PauseGame);
    Prepare();
    Game->TossPlayerSelectedBattingCallback();
    PlayToTheEnd();
}

TEST_F(WholeMatch, GoesOnWhereItWasLeft) {
    Prepare();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil(
        [this] { return Score->m_OpponentMatchData->m_BallsBowled == 2 && Shown(Page::BATTING_CONTROL_PAGE) && !HasStruck; });
    const int runs = Score->GetTotalScore();
    Do("wait Strokes\ntap Pause\nwait \"QUIT MATCH\"\ntap \"QUIT MATCH\"\nwait \"STAY\"\ntap \"QUIT\"\nwait \"QUICK "
       "MATCH\"\npause 1\n"
       "tap \"QUICK MATCH\"\nwait \"GO ON\"\ntap \"GO ON\"\nwait Strokes");
    EXPECT_EQ(Score->m_OpponentMatchData->m_BallsBowled, 2);
    EXPECT_EQ(Score->GetTotalScore(), runs);
    PlayToTheEnd();
    Do("wait \"QUICK MATCH\"\npause 1\ntap \"QUICK MATCH\"\nwait \"AGAINST\""); // nothing is left of it
}
