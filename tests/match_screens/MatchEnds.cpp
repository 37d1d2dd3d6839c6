#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Sides.h"
#include "data/CPlayerModel.h"
#include "data/DataManager.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match/CInGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match_screens/CAutoPlayPage.h"
#include "match_screens/CNewBatsmanPopups.h"
#include "match_screens/CNewPauseMenuPage.h"
#include "match_screens/CNewScorePage.h"
#include "match_screens/CNewWinLosePage.h"
#include "match_screens/CScoreCardPage.h"
#include "match_screens/CScoreCardStrip.h"
#include "match_screens/MatchPages.h"
#include "match_screens/TeamSummary.h"
#include "modes/ChaptersConfig.h"
#include "multiplayer/Countdown.h"
#include "multiplayer/MPTimerSubPanels.h"
#include "multiplayer/TestRelay.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchData.h"
#include "scoring/Scores.h"
#include "services/UserStatsKey.h"
#include "tournaments/TournamentEnums.h"

using Id = VQ_UIPage_EUIPageId;
using Phase = CInGameState_StateEvents;
using Status = CMatchScoreManager::EMatchStatus;

// A match with all its phases and pages, but without players on the field.
class MatchEndTest : public Scores {
protected:
    Ref<VQ_UIManager> Pages;
    void SetUp() override {
        SetUpTestInBaseScene(true);
        Pages = VQ_UIManager::Instance();
        const auto hub = CGameModuleHandler::Instance();
        hub->InGameModuleHandler()->DoStart();
        hub->BatsmanModuleHandler()->DoStart();
        S::ECurrentInning = Innings::SecondInning;
        int place = 0;
        for (const auto& side : {ScoreManager->m_UserMatchData, ScoreManager->m_OpponentMatchData})
            for (const auto& player : side->m_TeamData) {
                player->m_BattingIndex = player->m_BowlingIndex = static_cast<int16_t>(place++ % 11);
                player->m_ModelPlayer->m_strPlayerDisplayName = player->m_ModelPlayer->m_strPlayerName;
            }
    }
    void SetScores(int user, int opponent) {
        ScoreManager->m_UserMatchData->m_TotalScore = static_cast<int16_t>(user);
        ScoreManager->m_OpponentMatchData->m_TotalScore = static_cast<int16_t>(opponent);
    }
    bool IsPageShown(Id page) { return Pages->GetPagebyID(page) && Pages->GetPagebyID(page)->Active; }
    void EnterPhase(Phase phase) { CInGameFSM::InGameFSM()->TransitionTo(phase); }
};

TEST_F(MatchEndTest, ResultNamesTheWinnerAndTheMargin) {
    struct Case {
        bool HasUserChased;
        int User, Opponent;
        Status Result;
        const char* Text;
    };
    ScoreManager->m_UserMatchData->m_TotalWickets = 4;
    for (const auto& match : {Case{true, 151, 150, Status::WIN, "Reds won the match by 6 wickets"},
                              Case{true, 140, 150, Status::LOSE, "Blues won the match by 10 runs"},
                              Case{true, 150, 150, Status::DRAW, "It's a tie: both sides scored 150 runs"},
                              Case{false, 150, 140, Status::WIN, "Reds won the match by 10 runs"},
                              Case{false, 150, 151, Status::LOSE, "Blues won the match by 10 wickets"},
                              Case{false, 150, 150, Status::DRAW, "It's a tie: both sides scored 150 runs"}}) {
        S::IsPlayerBatting = match.HasUserChased;
        SetScores(match.User, match.Opponent);
        ScoreManager->SetMatchResult();
        EXPECT_EQ(ScoreManager->MatchResult, match.Result) << match.Text;
        ScoreManager->SetQuikMatchResult();
        EXPECT_EQ(ScoreManager->MatchResult, match.Result) << match.Text;
        EXPECT_EQ(ScoreManager->MatchResultDescription, match.Text);
    }
    S::m_MaxWickets = 2; // in a super over two wickets end the innings
    S::IsPlayerBatting = true;
    ScoreManager->m_UserMatchData->m_TotalWickets = 1;
    ScoreManager->m_TiedMatchScores = "Blues 150/4, Reds 150/9";
    SetScores(15, 14);
    ScoreManager->SetQuikMatchResult();
    EXPECT_EQ(ScoreManager->MatchResultDescription,
              "Reds won the super over by 1 wicket\nThe match was a tie: Blues 150/4, Reds 150/9");
    ScoreManager->m_TiedMatchScores.clear();
    SetScores(15, 15);
    Machine->CurrentGameMode = Mode::WorldCup; // a knock-out match needs a winner, even after a tie
    Machine->m_UserNoOfMatchecsPlayed = 7;
    ScoreManager->SetQuikMatchResult();
    EXPECT_EQ(ScoreManager->MatchResultDescription, "Reds won the match on run rate");
}

TEST_F(MatchEndTest, ADefeatIsPaidByWhatWasPlayed) {
    struct Case {
        int ChosenOvers, FirstInningsBalls, SecondInningsBalls, RewardedOvers;
    };
    for (const auto& match :
         {Case{50, 300, 290, 50}, Case{50, 210, 96, 50}, Case{50, 35, 1, 5}, Case{20, 120, 80, 20}, Case{20, 54, 1, 5},
          Case{10, 60, 40, 10}, Case{10, 24, 1, 2}, Case{5, 30, 1, 2}, Case{5, 30, 6, 5}, Case{2, 12, 1, 2}}) {
        S::MaxBallToLoopAGame = static_cast<int16_t>(match.ChosenOvers * 6);
        ScoreManager->m_OpponentMatchData->m_BallsBowled = static_cast<int16_t>(match.FirstInningsBalls);
        ScoreManager->m_UserMatchData->m_BallsBowled = static_cast<int16_t>(match.SecondInningsBalls);
        EXPECT_EQ(CNewWinLosePage::OversForDefeatReward(), match.RewardedOvers)
            << match.ChosenOvers << " overs, " << match.FirstInningsBalls;
    }
}
TEST_F(MatchEndTest, TheRestOfAnInningsCostsNoMoreThanFiveOversAtATime) {
    const auto page = Pages->GetPage<CAutoPlayPage>(Id::AUTO_PLAY_POPUP_PAGE);
    ASSERT_TRUE(page);
    for (const auto& [overs, left, price] :
         {std::tuple(50, 50, 2600), {50, 10, 600}, {20, 20, 1150}, {20, 11, 900}, {20, 3, 300}}) {
        page->_remainingOversToSimulateInning = static_cast<int16_t>(left);
        page->ShowButtons(overs);
        EXPECT_EQ(page->_coinsNeededToSimulateInning, price) << left << " of " << overs;
    }
    Preferences::Set("PaidSimulation", "five overs");
    CMatchData saved;
    saved.m_Facts["PaidOvers"] = "\"five overs\"";
    CAutoPlayPage::TakeOverOlderPayment(saved);
    page->_remainingOversToSimulateInning = 50;
    page->ShowButtons(50);
    EXPECT_EQ(page->_coinsNeededToSimulateInning, 2300) << "he has paid 300 already";
}
TEST_F(MatchEndTest, BallsEarnExperienceAndMaidensCount) {
    const auto earn = [&](bool isBatting, int runs, Wicket wicket) {
        const int before = Preferences::Get("TotalMatchXp", 0);
        S::IsPlayerBatting = isBatting;
        CBallDataVO ball;
        ball.m_RunsScored = static_cast<int16_t>(runs);
        ball.m_Wicket = wicket;
        ScoreManager->SetUserXp(ball);
        return Preferences::Get("TotalMatchXp", 0) - before;
    };
    EXPECT_EQ(earn(true, 6, Wicket::NOT_OUT), 15);
    EXPECT_EQ(earn(true, 5, Wicket::NOT_OUT), 0);
    EXPECT_EQ(earn(false, 0, Wicket::BOWLED), 205);
    EXPECT_EQ(earn(false, 1, Wicket::LBW), 100);
    const auto maidens = [&](std::vector<std::string> over) {
        *ScoreManager->m_CurrentOverData = std::move(over);
        ScoreManager->CheckIfMaidenOver();
        return std::exchange(ScoreManager->m_UserMatchData->noOfMaidenOvers, int16_t(0));
    };
    EXPECT_EQ(maidens({"0", "0", "WK", "0", " ", "0", "0"}), 1);
    EXPECT_EQ(maidens({"0", "0", "0", "0", "0", "1"}), 0);
    EXPECT_EQ(maidens({"0", "NB", "0", "0", "0", "0", "0"}), 0);
}

TEST_F(MatchEndTest, CardTurnsBetweenTheInnings) {
    SetScores(120, 154);
    ScoreManager->m_OpponentMatchData->m_TotalWickets = 6;
    ScoreManager->m_OpponentMatchData->m_BallsBowled = 27;
    std::swap(ScoreManager->m_UserMatchData->m_TeamData[0]->m_BattingIndex,
              ScoreManager->m_UserMatchData->m_TeamData[4]->m_BattingIndex);
    auto& bowling = ScoreManager->m_OpponentMatchData->m_TeamData;
    for (const size_t place : {7, 8, 9, 10}) bowling[place]->m_BowlingIndex = CTeamDataVO::IndexNotYetAssigned;
    std::swap(bowling[8], bowling[10]); // the other device may have the players in another order
    for (const auto& player : {ScoreManager->m_UserMatchData->m_TeamData[4], bowling[0]}) { // both have batted and bowled
        player->m_RunsScored = 44;
        player->m_BallsFaced = 30;
        player->m_Fours = 5;
        player->m_RunsGiven = 31;
        player->m_BallsBowled = 15;
        player->m_WicketsGained = 2;
    }
    EnterPhase(Phase::ScoreState);
    const auto page = Pages->GetPage<CNewScorePage>(Id::SCORE_CARD_PAGE);
    ASSERT_TRUE(page->Active && page->isShowing);
    EXPECT_EQ(page->m_Total->Text + " " + page->m_OverText->Text + " " + page->m_InningText->Text, "120/0 4.3 INNINGS 2/2");
    ASSERT_EQ(page->m_lstOfBatsmanStrips.size(), 11U);
    EXPECT_EQ(page->m_lstOfBatsmanStrips[0]->m_playerID, 105);
    EXPECT_TRUE(page->m_lstOfBatsmanStrips[0]->Object().IsActiveInScene());
    EXPECT_FALSE(page->m_lstOfBowlerStrips[0]->Object().IsActiveInScene());
    const auto figures = [](const CScoreCardStrip& row) {
        return row.m_Run->Text + " " + row.m_Ball->Text + " " + row.m_four->Text;
    };
    EXPECT_EQ(figures(*page->m_lstOfBatsmanStrips[0]), "44 30 5");
    EXPECT_EQ(figures(*page->m_lstOfBowlerStrips[0]), "31 2.3 2");
    for (const int place : {7, 8, 9, 10})
        EXPECT_EQ(page->m_lstOfBowlerStrips[place]->m_playerID, bowling[7]->m_ModelPlayer->m_iID + 10 - place)
            << "who has not bowled";
    page->OnLeftArrowClick();
    EXPECT_EQ(page->m_Total->Text + page->m_InningText->Text, "154/6INNINGS 1/2");
    EXPECT_EQ(page->battingTeamName->Text, "BLUES");
    page->OnRightArrowClick();
    EXPECT_EQ(page->m_Total->Text + page->m_InningText->Text, "120/0INNINGS 2/2");
    EnterPhase(Phase::None);
    EXPECT_FALSE(page->Active || page->isShowing);
}

TEST_F(MatchEndTest, DecidedMatchShowsItsResultAndLeadsOn) {
    SetScores(151, 150);
    for (const int place : {2, 5, 7, 9}) ScoreManager->m_UserMatchData->m_TeamData[place]->m_BallsFaced = 1;
    ScoreManager->m_UserMatchData->m_TeamData[5]->m_RunsScored = 60;
    S::bMatchEnded = true;
    EnterPhase(Phase::ResultState);
    ASSERT_TRUE(WaitUntil([&] { return IsPageShown(Id::RESULT_PAGE); }, 2));
    const auto page = Pages->GetPage<CNewWinLosePage>(Id::RESULT_PAGE);
    EXPECT_EQ(page->winLoseText->Text, "REDS WON THE MATCH BY 10 WICKETS");
    EXPECT_EQ(page->m_Team1Score->Text + " " + page->m_Team2Score->Text, "150/0 151/0");
    ASSERT_EQ(page->m_Team2BattingDetailsContent->Children().size(), 3U);
    EXPECT_EQ(page->m_Team2BattingDetailsContent->Children()[0]->Get<ResultScreenPlayerDetails>()->m_PlayerName->Text,
              "Player 6");
    ASSERT_EQ(page->m_Team2BowlingDetailsContent->Children().size(), 1U);
    EXPECT_EQ(page->m_Team2BowlingDetailsContent->Children()[0]->Get<ResultScreenPlayerDetails>()->m_PlayerName->Text, "-")
        << "nobody has bowled";
    EXPECT_TRUE(page->go_NextButton->IsActive()) << "without a reward nothing holds the player back";
    page->ResultClickSkipCallback();
    EXPECT_TRUE(IsPageShown(Id::SCORE_CARD_PAGE));
    EXPECT_FALSE(IsPageShown(Id::RESULT_PAGE));
}

TEST_F(MatchEndTest, BothDevicesShowTheFlagsOfWinnerAndBatsman) {
    constexpr int master = 1, other = 2;
    DataManager::Instance()->teamsData.clear();
    for (const auto& [id, flag] : {std::pair(master, "India"), std::pair(other, "Australia")}) {
        const auto& team = DataManager::Instance()->teamsData.emplace_back(std::make_shared<QWTeamData>());
        team->ID = id;
        team->Flag = flag;
    }
    S::SetUserTeamID(master);
    S::SetOppoTeamID(other);
    Machine->CurrentGameMode = Mode::Multiplayer;
    Pages->ShowPage(Id::RESULT_PAGE);
    const auto page = Pages->GetPage<CNewWinLosePage>(Id::RESULT_PAGE);
    const auto flagOf = [&](int team) {
        MatchPages::ShowFlag(page->m_UserImage, team);
        return page->m_UserImage->Shown;
    };
    const auto ofMaster = flagOf(master), ofOther = flagOf(other);
    ASSERT_TRUE(ofMaster && ofOther && ofMaster != ofOther);
    for (const bool isMaster : {true, false})
        for (const bool isWon : {true, false}) {
            S::isUserPlayerOfMultiplayer = isMaster;
            ScoreManager->MatchResult = isWon ? Status::WIN : Status::LOSE;
            page->SetData();
            EXPECT_EQ(page->m_UserImage->Shown, isMaster == isWon ? ofMaster : ofOther) << isMaster << isWon;
        }
    ScoreManager->m_UserMatchData->m_TeamId = master;
    ScoreManager->m_OpponentMatchData->m_TeamId = other;
    const auto out = Pages->GetPage<CNewBatsmanExitPage>(Id::BATSMAN_EXIT_PAGE);
    for (const bool isMaster : {true, false})
        for (const bool bats : {true, false}) {
            S::isUserPlayerOfMultiplayer = isMaster;
            S::IsPlayerBatting = bats;
            out->SetCallBack();
            EXPECT_EQ(out->teamIcon->Shown, isMaster == bats ? ofMaster : ofOther) << isMaster << bats;
        }
    S::isUserPlayerOfMultiplayer = false;
}

TEST_F(MatchEndTest, WhoeverIsBehindTakesOverTheNextBatsman) {
    const auto room = std::make_shared<TestRelay>();
    room->CurrentState = RelayState::InRoom;
    room->IsRoomMaster = false;
    ServiceSlot<Relay>() = room;
    Machine->CurrentGameMode = Mode::Multiplayer;
    S::IsPlayerBatting = S::isUserPlayerOfMultiplayer = S::isMultiplayerMatchWithBot = S::isResultDeclaredForceFully = false;
    const auto next = ScoreManager->BattingSide()->m_TeamData[4];
    next->m_bStillToBat = true;
    EnterPhase(Phase::Idle); // this device has not shown the wicket yet, so the message must wait
    Machine->RPC_BattingSelectionNextButtonClicked(4, 0);
    AdvanceFrames(5);
    EXPECT_TRUE(next->m_bStillToBat && CInGameFSM::InGameFSM()->IsCurrentState(Phase::Idle));
    EnterPhase(Phase::BatsmanExit);
    AdvanceFrames(5);
    EXPECT_FALSE(next->m_bStillToBat || IsPageShown(Id::BATTING_ORDER_SELECTION_PAGE));
    EXPECT_FALSE(CInGameFSM::InGameFSM()->IsCurrentState(Phase::BatsmanExit));
    ExpectCaughtExceptions(); // the next batsman's entrance fails, because this test has no camera
    ServiceSlot<Relay>().reset();
}

TEST_F(MatchEndTest, PauseStopsTheMatchUntilItGoesOn) {
    const auto hub = CGameModuleHandler::Instance();
    hub->StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    hub->NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    EnterPhase(Phase::Idle);
    S::m_AfterScoreCard = false;
    GameplayManager::Instance()->OnPauseButtonClicked();
    ASSERT_TRUE(IsPageShown(Id::PAUSE_PAGE));
    EXPECT_TRUE(Machine->PauseGame);
    const auto page = Pages->GetPage<CNewPauseMenuPage>(Id::PAUSE_PAGE);
    const bool isOn = S::m_CanPlayMusic();
    page->m_MusicOnToggle->Set(!isOn);
    EXPECT_EQ(S::m_CanPlayMusic(), !isOn);
    page->OnScoreCardButtonClicked();
    EXPECT_TRUE(IsPageShown(Id::SCORECARD));
    EXPECT_FALSE(IsPageShown(Id::PAUSE_PAGE));
    Pages->GetPage<CScoreCardPage>(Id::SCORECARD)->onBackClick();
    EXPECT_TRUE(IsPageShown(Id::PAUSE_PAGE) && !IsPageShown(Id::SCORECARD));
    page->OnResumeButtonClicked();
    EXPECT_FALSE(Machine->PauseGame || IsPageShown(Id::PAUSE_PAGE));
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(CInGameFSM::InGameFSM()->IsCurrentState(Phase::Idle));
}
TEST_F(MatchEndTest, OnlineTheScoreCardStaysOpenUntilTheUserIsNeeded) {
    Machine->CurrentGameMode = Mode::Multiplayer;
    Pages->ShowPage(Id::PAUSE_PAGE);
    const auto open = [this] { Pages->GetPage<CNewPauseMenuPage>(Id::PAUSE_PAGE)->OnScoreCardButtonClicked(); };
    open();
    Pages->HideAllpages(); // as after each ball
    EXPECT_TRUE(IsPageShown(Id::SCORECARD));
    ScoreManager->BattingSide()->m_TotalScore = 42;
    CGameModuleHandler::Instance()->UpdateScore();
    EXPECT_EQ(Pages->GetPage<CScoreCardPage>(Id::SCORECARD)->m_Total->Text, ScoreOfInnings(*ScoreManager->BattingSide()));
    Countdown::Start(Countdown::Face::TimerUIType_Clock, 5);
    EXPECT_TRUE(!IsPageShown(Id::SCORECARD) && IsPageShown(Id::PAUSE_PAGE));
    open();
    EnterPhase(Phase::ResultState);
    EXPECT_FALSE(IsPageShown(Id::SCORECARD) || IsPageShown(Id::PAUSE_PAGE));
}
TEST_F(MatchEndTest, PauseBringsTheMeterBackOnlyWhereItWas) {
    S::IsPlayerBatting = S::m_userPlayedTutorial = true;
    const auto hub = CGameModuleHandler::Instance();
    hub->StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    hub->NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    EnterPhase(Phase::BattingControlState);
    for (const bool isReady : {false, true}) {
        isReady ? Pages->ShowPage(Id::BATTING_PRECISION_TIMER_PAGE) : Pages->HidePage(Id::BATTING_PRECISION_TIMER_PAGE);
        GameplayManager::Instance()->OnPauseButtonClicked();
        ASSERT_TRUE(IsPageShown(Id::PAUSE_PAGE));
        EXPECT_FALSE(IsPageShown(Id::BATTING_PRECISION_TIMER_PAGE));
        Pages->GetPage<CNewPauseMenuPage>(Id::PAUSE_PAGE)->OnResumeButtonClicked();
        EXPECT_EQ(IsPageShown(Id::BATTING_PRECISION_TIMER_PAGE), isReady);
    }
}
