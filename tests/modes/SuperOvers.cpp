// Both super over modes, from their tile to the reward and back to the menu.
#include "batting/CBatsman.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "data/SerializedSave.h"
#include "economy/Catalog.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "modes/CCustomSuperOverScoreBoardState.h"
#include "modes/ChaptersConfig.h"
#include "modes/ScriptedMatches.h"
#include "modes/SuperOverAutoPlaySim.h"
#include "modes/SuperOverManager.h"
#include "modes/SuperOverPages.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "services/PlayfabManager.h"
#include "tournaments/TournamentEnums.h"

using Status = CWorldTourTeam_EMatchStatus;

class SuperOversTest : public WholeMatch {
protected:
    Ref<SuperOverManager> Series;
    void OpenFlashbackSuperOvers() {
        CarryOutSteps("tap \"SUPER OVER\"\nwait \"FLASHBACK\"\npause 0.5\ntap \"FLASHBACK\"\nwait \"TIED MATCHES\"\npause 0.5");
        Series = Game->m_FlashbackSuperOverManager;
    }
    void Begin(const std::string& match) {
        OpenFlashbackSuperOvers();
        CarryOutSteps("tap " + match +
                      "/Play\nwait \"THE MATCH WAS TIED\"\npause 1\ntap \"NEXT\"\nwait \"SWAP SIDES\"\npause 0.5\ntap Play");
        ASSERT_TRUE(WaitUntil([] { return Shown(Page::BattingSelection_PAGE) || Shown(Page::BowlingSelection_PAGE); }, 60));
    }
    // Ends the second innings with this difference between the scores; a positive one is a victory for the user.
    void EndMatchWithUserLead(int lead) {
        PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning && S::bMatchEnded; });
        Score->m_OpponentMatchData->m_TotalScore = 9;
        Score->m_UserMatchData->m_TotalScore = static_cast<int16_t>(9 + lead);
    }
    static bool IsDialogShown() { return static_cast<bool>(Shown(Page::GENERIC_DB)); }
    static bool AreControlsShown() { return Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE); }
};

TEST_F(SuperOversTest, LostTiedAndWon) {
    constexpr int coins = 300, cash = 2; // exactly enough for the match and another try
    S::DeductUserCurrency(S::GetUserCurrency() - coins);
    S::DeductPremiumCurrency(S::GetUserPremiumCurrency() - cash);
    Begin("M1");
    EXPECT_FALSE(S::IsPlayerBatting) << "who batted first bowls first";
    EXPECT_EQ(S::GetUserPremiumCurrency(), cash - 2);
    EXPECT_TRUE(Game->m_DifficultyConfig) << "the first match since the game was started has a level, too";
    EndMatchWithUserLead(-3);
    PlayUntil(IsDialogShown);
    CarryOutSteps("expect \"MATCH LOST\"\nexpect Pay \"300\"");
    ServiceRequestQueue::AreResponsesDelayed = true;
    CarryOutSteps("tap Pay\nwait \"ONE MOMENT\"\ngone GENERIC_DB"); // now it is too late for NO
    ServiceRequestQueue::AreResponsesDelayed = false;
    PlayUntil([] { return AreControlsShown(); });
    EXPECT_EQ(S::GetUserCurrency(), coins - 300);
    EXPECT_FALSE(S::IsPlayerBatting);
    EXPECT_EQ(Score->m_UserMatchData->m_BallsBowled + Score->GetTotalScore(), 0);

    const auto striker = CGameModuleHandler::Instance()->GetStriker();
    const int out = striker->QBPlayer()->m_iID;
    striker->m_IsBatsmanOut = true;
    Series->OnBallResetDone();
    striker->m_IsBatsmanOut = false;
    EndMatchWithUserLead(0);
    const auto bowled = Series->m_Team2BowledList, ours = Series->m_Team1BowledList;
    ASSERT_EQ(bowled.size(), 1u);
    ASSERT_EQ(ours.size(), 1u);
    const auto& others = Score->m_OpponentMatchData->m_TeamData;
    EXPECT_FALSE(CBowlingModuleHandler::SuperOverRulesCheck(others, *others[static_cast<size_t>(bowled[0])]));
    const int theirs = Score->m_OpponentMatchData->m_CurrentBowlerId, own = Score->m_UserMatchData->m_CurrentBowlerId;
    PlayUntil(IsDialogShown);
    CarryOutSteps("expect \"MATCH TIED\"\ntap \"YES\"");
    PlayUntil([] { return AreControlsShown(); });
    EXPECT_TRUE(S::IsPlayerBatting) << "who bowled first in the tie bats first";
    EXPECT_NE(Score->m_OpponentMatchData->m_CurrentBowlerId, theirs) << "he has bowled already";
    EndMatchWithUserLead(1);
    EXPECT_NE(Score->m_UserMatchData->m_CurrentBowlerId, own);
    const auto& batting = *Score->m_OpponentMatchData;
    EXPECT_EQ(batting.GetPlayerByID(out)->m_BallsFaced, 0) << "he was out in the tie";
    EXPECT_NE(batting.GetPlayerByID(batting.m_CurrentStrikerId)->m_BattingIndex, CTeamDataVO::IndexNotYetAssigned)
        << "who bats is on the card";
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins - 300 + 900; }, 5));
    PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
    EXPECT_TRUE(Series->m_Team2BowledList.empty());
    AdvanceTime(1);
    OpenFlashbackSuperOvers(); // the list of tied matches opens only if no unfinished match is left
}

TEST_F(SuperOversTest, AreOfferedAgainIfAnotherTryIsNotPaid) {
    Begin("M1");
    EndMatchWithUserLead(-3);
    PlayUntil(IsDialogShown);
    const int coins = S::GetUserCurrency();
    S::DeductUserCurrency(coins);
    CarryOutSteps("pause 0.3\ntap Pay\nwait \"NOT ENOUGH COINS\"\npause 0.3\ntap GENERIC_DB/Ok\nwait \"MATCH LOST\"\npause 0.3");
    S::AddUserCurrency(coins);
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins; }, 2));
    SimulatedBackendFault = [](std::string_view) { return std::optional<std::string>("NoRoom"); };
    CarryOutSteps("pause 0.3\ntap Pay\nwait \"NOT PAID\"");
    SimulatedBackendFault = nullptr;
    CarryOutSteps("pause 0.3\ntap GENERIC_DB/Ok\nwait \"MATCH LOST\"\npause 0.3\ntap Pay");
    PlayUntil([] { return AreControlsShown(); });
}

TEST_F(SuperOversTest, LeaveNoPagesBehindWhenAnotherTryIsGivenUp) {
    Begin("M1");
    EndMatchWithUserLead(-3);
    PlayUntil(IsDialogShown);
    CarryOutSteps("tap Pay");
    PlayUntil([] { return AreControlsShown(); });
    CarryOutSteps(
        "pause 1\ntap Pause\nwait \"QUIT MATCH\"\npause 0.5\ntap \"QUIT MATCH\"\nwait \"STAY\"\npause 0.3\ntap \"QUIT\"\n"
        "wait \"MATCH OF THE DAY\"\npause 1");
    EXPECT_FALSE(Scenes::IsLoaded("GameplayUIScene")) << "the next match would have the pages of this one";
}

TEST_F(SuperOversTest, BeginForWhoeverPressesBackWhileHePays) {
    const int cash = S::GetUserPremiumCurrency();
    OpenFlashbackSuperOvers();
    ServiceRequestQueue::AreResponsesDelayed = true;
    CarryOutSteps("tap M1/Play\nkey escape\npause 1");
    ServiceRequestQueue::AreResponsesDelayed = false;
    CarryOutSteps("wait \"THE MATCH WAS TIED\"");
    EXPECT_EQ(S::GetUserPremiumCurrency(), cash - 2);
    EXPECT_TRUE(Game->m_FlashbackSuperOverManager->IsEntryFeePaid("M1"));
}

TEST_F(SuperOversTest, ThatWerePaidInAnOlderGameStayPaid) {
    Preferences::Set("FlashbackSuperOverPaid", ";M1;M2");
    const int cash = S::GetUserPremiumCurrency();
    Begin("M1");
    PlayUntil([this] { return Score->GetTotalBalls() > 0 && AreControlsShown(); });
    EXPECT_EQ(S::GetUserPremiumCurrency(), cash);
    EXPECT_FALSE(Series->IsEntryFeePaid("M1"));
    EXPECT_TRUE(Series->IsEntryFeePaid("M2"));
}

TEST_F(SuperOversTest, ArePlayedWithTheSideThatWasChosenLast) {
    const auto& teams = DataManager::Instance()->teamsData;
    const int before = DataManager::GetIndexOfFrom(teams, S::QuickMatchTeamID());
    CarryOutSteps("tap \"SUPER OVER\"\nwait \"FLASHBACK\"\npause 0.5\ntap \"YOUR OWN TIE\"\nwait \"CHOOSE YOUR SIDE\"\npause 1\n"
                  "tap After\ntap After\ntap Play\nwait \"CHOOSE THE GROUND\""); // the ring is still turning
    EXPECT_EQ(S::UserTeamID(), teams[(static_cast<size_t>(before) + 2) % teams.size()]->ID);
}

TEST_F(SuperOversTest, GoOnWhereTheyWereLeft) {
    Begin("M2");
    PlayUntil([this] { return Score->GetTotalBalls() == 2 && AreControlsShown(); });
    const int runs = Score->GetTotalScore(), user = S::UserTeamID();
    Game->SetupMatchExit();
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 60));
    CarryOutSteps("pause 1\ntap \"SUPER OVER\"\nwait \"FLASHBACK\"\npause 0.5\ntap \"FLASHBACK\"\nwait \"GO ON\"\npause 0.5\ntap "
                  "\"GO ON\"");
    ASSERT_TRUE(WaitUntil([] { return AreControlsShown(); }, 60));
    Series = Game->m_FlashbackSuperOverManager;
    EXPECT_EQ(Score->GetTotalScore(), runs);
    EXPECT_EQ(S::UserTeamID(), user);
    EXPECT_EQ(Series->m_currentSuperOverMatchData->MatchId, "M2");
    EndMatchWithUserLead(2);
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
}

TEST_F(SuperOversTest, ShowTheSameTieAgainAfterTheSidesWereSwapped) {
    OpenFlashbackSuperOvers();
    const std::string openTie = "tap M1/Play\nwait \"THE MATCH WAS TIED\"\nwait \"NOT OUT\"";
    CarryOutSteps(openTie + "\ntap \"NEXT\"\nwait \"SWAP SIDES\"\npause 0.5\ntap \"SWAP SIDES\"\ntap Play");
    ASSERT_TRUE(WaitUntil([] { return Shown(Page::BattingSelection_PAGE) || Shown(Page::BowlingSelection_PAGE); }, 60));
    EndMatchWithUserLead(1);
    PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
    AdvanceTime(1);
    OpenFlashbackSuperOvers();
    CarryOutSteps(openTie);
}

TEST_F(SuperOversTest, OfOnesOwnFollowASimulatedTie) {
    const int coins = S::GetUserCurrency();
    CarryOutSteps(
        "tap \"SUPER OVER\"\nwait \"YOUR OWN TIE\"\npause 0.5\ntap \"YOUR OWN TIE\"\nwait \"CHOOSE YOUR SIDE\"\npause 1\n"
        "tap Play\nwait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"");
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::SUPER_OVER_SCORECARD_PAGE)); }, 90));
    AdvanceTime(1);
    EXPECT_EQ(S::GetUserCurrency(), coins - 150);
    EXPECT_EQ(Preferences::Get("TotalMatchXp", 0), 0) << "he has not played yet";
    const bool battedFirst = S::IsPlayerBatting;
    const auto page = Shown(Page::SUPER_OVER_SCORECARD_PAGE).As<SuperOverScorecardPage>();
    ASSERT_TRUE(page);
    EXPECT_EQ(page->m_ScoreCardStrips.size(), 22u);
    EXPECT_EQ(page->m_UserTeam->m_TotalScoreUnitsPlace->Text, page->m_OpponentTeam->m_TotalScoreUnitsPlace->Text);
    EXPECT_EQ(page->m_UserTeam->m_TotalScoreTenthssPlace->Text, page->m_OpponentTeam->m_TotalScoreTenthssPlace->Text);
    CarryOutSteps("tap \"NEXT\"");
    PlayUntil([] { return AreControlsShown(); });
    EXPECT_NE(S::IsPlayerBatting, battedFirst);
    EXPECT_EQ(S::MaxBallToLoopAGame, 6);
    EndMatchWithUserLead(1);
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins - 150 + 400; }, 5));
    PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
    CarryOutSteps("pause 1\ntap \"SUPER OVER\"\nwait \"YOUR OWN TIE\"\npause 0.5\nexpect Fee \"150\"");
    for (const CatalogItem& item : Catalog::Current()->CatalogItems())
        EXPECT_FALSE(item.ItemType == CatalogItemType::COINS && item.ItemId.starts_with("SUPEROVER"))
            << "the store sells it as coins";
}

// The account has taken the fee, but the response is lost. Each tap on PLAY draws another opponent.
TEST_F(SuperOversTest, OfOnesOwnAreChargedOnceIfTheUserMustPayAgain) {
    int coins = S::GetUserCurrency();
    for (const float wait : {0.3f, 10.0f}) { // the game has found the payment after the longer one
        CarryOutSteps("tap \"SUPER OVER\"\nwait \"YOUR OWN TIE\"\npause 0.5\ntap \"YOUR OWN TIE\"\nwait \"CHOOSE YOUR SIDE\"\n"
                      "pause 1");
        SimulatedBackendFault = [](std::string_view name) -> std::optional<std::string> {
            if (name == "UserData") return "Unavailable";
            if (name == "ChangeCurrency") return "ResponseLost";
            return std::nullopt;
        };
        CarryOutSteps("tap Play\nwait \"NOT PAID\"\npause 0.3\ntap GENERIC_DB/Ok");
        SimulatedBackendFault = nullptr;
        AdvanceTime(wait);
        CarryOutSteps(wait > 1 ? "gone Fee" : "expect Fee \"150\"");
        CarryOutSteps("tap Play\nwait \"CHOOSE THE GROUND\"\npause 1");
        coins -= 150;
        EXPECT_EQ(S::GetUserCurrency(), coins) << wait;
        S::ResetCheckPointData(CGameFSM_EGameMode::CustomSuperOver);
        Game->ChangeStateToMainMenu();
        AdvanceTime(1);
    }
}

TEST_F(SuperOversTest, SimulatedInningsAreLegal) {
    SetUpQuickMatch();
    CCustomSuperOverScoreBoardState::GetTotalNumOfOvers();
    S::m_MaxWickets = 10;
    S::ECurrentInning = S::EMatchInnings::FirstInning;
    const auto user = Score->m_UserMatchData, opponent = Score->m_OpponentMatchData;
    for (const auto& [batting, bowling] : {std::pair(user, opponent), {opponent, user}}) {
        SuperOverAutoPlaySim sim(batting, bowling, 20);
        for (int i = 0; i < 400 && !sim.IsInningEnd(); ++i) sim.SimulateAutoPlayBallByBall({}, {}, false);
        EXPECT_TRUE(sim.IsInningEnd());
        EXPECT_LE(bowling->m_BallsBowled, 120);
        EXPECT_LE(batting->m_TotalWickets, 10);
    }
    const auto addUp = [](const CMatchDataVO& batting, const CMatchDataVO& bowling) {
        int runs = batting.m_TotalExtras, faced = 0, given = 0, balls = 0, noBalls = 0, out = 0;
        for (const auto& player : batting.m_TeamData) {
            runs += player->m_RunsScored;
            faced += player->m_BallsFaced;
            out += player->m_WicketType != CGameSettings_EWicketType::NOT_OUT;
            EXPECT_LE(player->m_RunsScored, player->m_BallsFaced * 6);
            EXPECT_LE(player->m_Fours * 4 + player->m_Sixes * 6, player->m_RunsScored);
        }
        for (const auto& player : bowling.m_TeamData) {
            given += player->m_RunsGiven;
            balls += player->m_BallsBowled;
            noBalls += player->m_NoBall;
            EXPECT_LE(player->m_BallsBowled, 24);
        }
        EXPECT_EQ(runs, batting.m_TotalScore);
        EXPECT_EQ(given, batting.m_TotalScore);
        EXPECT_EQ(balls, bowling.m_BallsBowled);
        EXPECT_EQ(faced, balls + noBalls);
        EXPECT_EQ(out, batting.m_TotalWickets);
    };
    addUp(*user, *opponent);
    addUp(*opponent, *user);
    CCustomSuperOverScoreBoardState::BalanceScore();
    EXPECT_EQ(user->m_TotalScore, opponent->m_TotalScore);
    EXPECT_EQ(user->m_BallsBowled, opponent->m_BallsBowled);
    addUp(*user, *opponent);
    addUp(*opponent, *user);
}

class SuperOversInKilledGame : public SuperOversTest {
protected:
    void SetUp() override { GameTest::SetUp(); }
    static std::string OwedRewardsKey() { return "Owed_" + PlayfabManager::PlayfabId; }
};

TEST_F(SuperOversInKilledGame, PayOnceWhatWasWon) {
    RunInKilledProcess([this] {
        LaunchToMainMenu(true);
        Begin("M1");
        PlayUntil([] { return SerializedSave::FileExist(S::GetMatchFileName()); });
        const std::string file = S::GetMatchFileName();
        EndMatchWithUserLead(1);
        PlayUntil([&] { return !SerializedSave::FileExist(file); });
        EXPECT_FALSE(Shown(Page::RESULT_PAGE));
        EXPECT_EQ(Coins(), 0);
        Preferences::Set("OwedBefore", Preferences::Get(OwedRewardsKey(), ""));
        Preferences::Flush();
    });
    for (int run = 0; run < 2; ++run)
        RunInKilledProcess([this] {
            LaunchToMainMenu(false);
            EXPECT_TRUE(WaitUntil([] { return !Preferences::Has(OwedRewardsKey()) && Coins() == 900; }, 5));
            AdvanceTime(1);
            EXPECT_EQ(Coins(), 900);
            // As if the server's response had been lost: the next run tries to pay the reward again.
            Preferences::Set(OwedRewardsKey(), Preferences::Get("OwedBefore", ""));
            Preferences::Flush();
        });
}

TEST_F(SuperOversInKilledGame, BeforeTheirFirstBallCostNothingMore) {
    RunInKilledProcess([this] {
        LaunchToMainMenu(true);
        Begin("M1");
    });
    RunInKilledProcess([this] {
        LaunchToMainMenu(false);
        Begin("M1");
        EXPECT_EQ(Cash(), -2);
        EndMatchWithUserLead(-3);
        PlayUntil(IsDialogShown);
        CarryOutSteps("tap Pay");
        PlayUntil([] { return AreControlsShown(); });
    });
    // The user has paid for another try, and has closed the game before its first ball. This try must not cost the fee again.
    RunInKilledProcess([this] {
        LaunchToMainMenu(false);
        Begin("M1");
        PlayUntil([] { return AreControlsShown(); });
        EXPECT_EQ(Cash(), -2);
        EXPECT_EQ(Coins(), -300);
    });
}

// The game is closed at the scorecard between the innings, and several times before the first ball of the second innings.
TEST_F(SuperOversInKilledGame, MeetTheSameBowlerAgain) {
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        Begin("M1");
        EndInningsByRunOut();
        PlayUntil([] { return IsInPhase(CInGameState_StateEvents::ScoreState); });
        FlushSaves();
    });
    for (int run = 0; run < 3; ++run)
        RunInKilledProcess([&] {
            SCOPED_TRACE(run);
            LaunchToMainMenu(false);
            CarryOutSteps("wait \"YOUR MATCH WAITS\"\npause 0.5\ntap \"GO ON\"");
            PlayUntil(IsBallDue);
            const int bowler = Score->BowlingSide()->m_CurrentBowlerId;
            EXPECT_EQ(bowler, Preferences::Get("Bowler", bowler));
            Preferences::Set("Bowler", bowler);
            FlushSaves();
        });
}

const std::string GoOnWithFlashback =
    "tap \"SUPER OVER\"\nwait \"FLASHBACK\"\npause 0.5\ntap \"FLASHBACK\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\"";

// After a tie, the other team bats first, and a bowler who has bowled cannot bowl again, however often the game is closed.
TEST_F(SuperOversInKilledGame, AskAgainAfterATie) {
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        Begin("M1");
        EXPECT_FALSE(S::IsPlayerBatting);
        EndInTie();
        PlayUntil(IsDialogShown);
        Preferences::Set("Bowled", Score->m_UserMatchData->m_CurrentBowlerId);
        FlushSaves();
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        CarryOutSteps(GoOnWithFlashback);
        PlayUntil(IsDialogShown);
        CarryOutSteps("expect \"MATCH TIED\"\ntap \"YES\"");
        PlayUntil([] { return AreControlsShown(); });
        FlushSaves();
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        CarryOutSteps(GoOnWithFlashback);
        PlayUntil(IsDialogShown);
        Series = Game->m_FlashbackSuperOverManager;
        EXPECT_EQ(Series->m_Team1BowledList.size(), 1u) << "who was to bowl next has not";
        CarryOutSteps("expect \"MATCH TIED\"\ntap \"YES\"");
        PlayUntil([] { return AreControlsShown(); });
        EXPECT_TRUE(S::IsPlayerBatting);
        EndMatchWithUserLead(1);
        EXPECT_NE(Score->m_UserMatchData->m_CurrentBowlerId, Preferences::Get("Bowled", 0));
        PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
        EXPECT_TRUE(WaitUntil([] { return Coins() == 900; }, 5));
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        AdvanceTime(1);
        OpenFlashbackSuperOvers();
        EXPECT_EQ(Cash(), -2);
    });
}

// Another super over after a tie is free. Whoever agrees to it, closes the game and then declines it has no free match left.
TEST_F(SuperOversInKilledGame, ThatWereDeclinedAfterATieCostTheirFeeAgain) {
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        Begin("M1");
        EndInTie();
        PlayUntil(IsDialogShown);
        CarryOutSteps("expect \"MATCH TIED\"\ntap \"YES\"");
        PlayUntil([] { return AreControlsShown(); });
        FlushSaves();
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        CarryOutSteps(GoOnWithFlashback);
        PlayUntil(IsDialogShown);
        CarryOutSteps("expect \"MATCH TIED\"\npause 0.3\ntap \"NO\"");
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        AdvanceTime(1);
        OpenFlashbackSuperOvers();
        EXPECT_FALSE(Series->IsEntryFeePaid("M1"));
    });
}

TEST_F(SuperOversInKilledGame, OfOnesOwnAskAgainAfterATie) {
    constexpr int SriLanka = 40015; // not the team that the page proposes
    const std::string open = "tap \"SUPER OVER\"\nwait \"YOUR OWN TIE\"\npause 0.5\ntap \"YOUR OWN TIE\"\n",
                      goOn = open + "wait \"GO ON\"\npause 0.5\ntap \"GO ON\"";
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        Preferences::Set("UserTeamID", SriLanka);
        CarryOutSteps(open + "wait \"CHOOSE YOUR SIDE\"\npause 1\ntap Play\nwait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"");
        EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::SUPER_OVER_SCORECARD_PAGE)); }, 90));
        AdvanceTime(1);
        CarryOutSteps("tap \"NEXT\"");
        PlayUntil([] { return AreControlsShown(); });
        EndInTie();
        FlushSaves();
    });
    for (int run = 0; run < 2; ++run)
        RunInKilledProcess([&] {
            LaunchToMainMenu(false);
            CarryOutSteps(goOn);
            PlayUntil(IsDialogShown);
            CarryOutSteps("expect \"MATCH TIED\"\npause 0.5");
            if (run == 1) {
                CarryOutSteps("tap \"YES\"");
                PlayUntil([] { return AreControlsShown(); });
                Preferences::Set("BatsNext", S::IsPlayerBatting);
            }
            FlushSaves();
        });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        CarryOutSteps(goOn);
        PlayUntil(IsDialogShown);
        CarryOutSteps("expect \"MATCH TIED\"\npause 0.5\ntap \"YES\"");
        PlayUntil([] { return AreControlsShown(); });
        EXPECT_EQ(S::IsPlayerBatting, Preferences::Get("BatsNext", !S::IsPlayerBatting)) << "closing the game changes no turn";
        EXPECT_EQ(Score->m_UserMatchData->m_TeamId, SriLanka) << "nor the sides";
        EndMatchWithUserLead(1);
        PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
        EXPECT_TRUE(WaitUntil([] { return Coins() == 400 - 150; }, 5)) << Coins();
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        CarryOutSteps("pause 1\n" + open + "wait \"CHOOSE YOUR SIDE\"");
    });
}

// After a defeat, the game is closed before the question about another try, while it is shown, during the payment, and after the
// answer.
TEST_F(SuperOversInKilledGame, OfOnesOwnAskAgainAfterADefeat) {
    const std::string open = "tap \"SUPER OVER\"\nwait \"YOUR OWN TIE\"\npause 0.5\ntap \"YOUR OWN TIE\"\n",
                      goOn = open + "wait \"GO ON\"\npause 0.5\ntap \"GO ON\"\n",
                      play = "wait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"";
    const auto toQuestion = [&] {
        LaunchToMainMenu(false);
        CarryOutSteps(goOn);
        PlayUntil(IsDialogShown);
        CarryOutSteps("expect \"MATCH LOST\"\npause 0.5");
        EXPECT_EQ(S::GetTeamTotalMatchesPlayed(), Preferences::Get("Played", 0));
        EXPECT_EQ(S::GetPlayerXp(), Preferences::Get("Experience", 0)) << "the match has given it already";
    };
    const auto lose = [&] { // changes only values that are saved, because the game is closed afterwards
        CarryOutSteps("tap \"NEXT\"");
        PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning && IsBallDue(); });
        Score->m_UserMatchData->m_TotalScore = 0;
        Score->m_OpponentMatchData->m_TotalScore = 50;
        EndInningsByRunOut();
        PlayUntil([] { return IsInPhase(CInGameState_StateEvents::ScoreState); });
    };
    const auto tie = [&] {
        EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::SUPER_OVER_SCORECARD_PAGE)); }, 90));
        AdvanceTime(1);
    };
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        CarryOutSteps(open + "wait \"CHOOSE YOUR SIDE\"\npause 1\ntap Play\n" + play);
        tie();
        lose();
        AdvanceTime(0.5f);
        Preferences::Set("Played", S::GetTeamTotalMatchesPlayed());
        Preferences::Set("Experience", S::GetPlayerXp());
        FlushSaves();
    });
    RunInKilledProcess([&] {
        toQuestion();
        FlushSaves();
    });
    RunInKilledProcess([&] {
        toQuestion();
        Preferences::Set("CoinsBefore", S::GetUserCurrency());
        Preferences::Flush();
        SimulatedBackendFault = [](std::string_view request) -> std::optional<std::string> {
            static bool isPaid = false;
            if (isPaid) _exit(HasFailure()); // ends the app with the first request after the payment
            isPaid = request == "Buy";
            return std::nullopt;
        };
        CarryOutSteps("tap Pay\npause 5");
        ADD_FAILURE() << "nothing was paid";
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        CarryOutSteps(goOn + play);
        tie();
        EXPECT_EQ(Coins(), -100);
        lose();
        PlayUntil(IsDialogShown);
        EXPECT_EQ(S::GetTeamTotalMatchesPlayed(), Preferences::Get("Played", 0) + 1);
        CarryOutSteps("pause 0.5\ntap No\npause 0.1");
        FlushSaves();
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        CarryOutSteps(open + "wait \"CHOOSE YOUR SIDE\"");
        EXPECT_EQ(Coins(), -100);
    });
}

TEST_F(SuperOversInKilledGame, ThatWerePaidAreAllRemembered) {
    for (const char* match : {"M1", "M2"})
        RunInKilledProcess([&] {
            LaunchToMainMenu(std::string_view(match) == "M1");
            Begin(match);
            Preferences::Set("Spent", Cash());
            Preferences::Flush();
        });
    RunInKilledProcess([this] {
        LaunchToMainMenu(false);
        Begin("M1");
        EXPECT_LT(Cash(), -2);
        EXPECT_EQ(Cash(), Preferences::Get("Spent", 0));
        EndMatchWithUserLead(1);
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        AdvanceTime(1);
        Begin("M2");
        EXPECT_EQ(Cash(), Preferences::Get("Spent", 0)) << "it is forgotten with the end of the other one";
    });
}

TEST_F(SuperOversInKilledGame, OfOnesOwnCostNothingMoreEither) {
    const std::string open = "tap \"SUPER OVER\"\nwait \"YOUR OWN TIE\"\npause 0.5\ntap \"YOUR OWN TIE\"\n",
                      goOn = open + "wait \"GO ON\"\npause 0.5\ntap \"GO ON\"\n",
                      play = "wait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"";
    const auto hasTied = [] { return static_cast<bool>(Shown(Page::SUPER_OVER_SCORECARD_PAGE)); };
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        CarryOutSteps(open + "wait \"CHOOSE YOUR SIDE\"\npause 1\ntap Play\nwait \"CHOOSE THE GROUND\"\npause 0.5");
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        CarryOutSteps(goOn + play);
        EXPECT_TRUE(WaitUntil(hasTied, 90));
        AdvanceTime(1);
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        CarryOutSteps(goOn);
        EXPECT_TRUE(WaitUntil(hasTied, 90));
        AdvanceTime(1);
        EXPECT_EQ(Coins(), -150);
        CarryOutSteps("tap \"NEXT\"");
        PlayUntil([] { return AreControlsShown(); });
        EndMatchWithUserLead(-3);
        PlayUntil(IsDialogShown);
        CarryOutSteps("tap Pay");
        PlayUntil([] { return AreControlsShown(); });
        Preferences::Set("CoinsBefore", S::GetUserCurrency());
        Preferences::Flush();
    });
    // The user has paid for another try, and has closed the game before its first ball. This try must not cost the fee again.
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        CarryOutSteps(goOn + play);
        EXPECT_TRUE(WaitUntil(hasTied, 90));
        EXPECT_EQ(Coins(), 0);
    });
}

// The user pays with the last coins, and the app ends right after the payment.
TEST_F(SuperOversInKilledGame, OfOnesOwnArePaidTogetherWithTheirSides) {
    const std::string open = "tap \"SUPER OVER\"\nwait \"YOUR OWN TIE\"\npause 0.5\ntap \"YOUR OWN TIE\"\n";
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        S::DeductUserCurrency(S::GetUserCurrency() - 150);
        ASSERT_TRUE(WaitUntil([] { return S::GetUserCurrency() == 150; }, 5));
        CarryOutSteps(open + "wait \"CHOOSE YOUR SIDE\"\npause 1");
        SimulatedBackendFault = [](std::string_view request) -> std::optional<std::string> {
            static bool isPaid = false;
            if (isPaid) _exit(0); // ends the app with the first request after the payment
            isPaid = request == "ChangeCurrency" || request == "Buy";
            return std::nullopt;
        };
        CarryOutSteps("tap Play\npause 5");
        ADD_FAILURE() << "nothing was paid";
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        EXPECT_EQ(S::GetUserCurrency(), 0);
        CarryOutSteps(open + "wait \"GO ON\"\npause 0.5\ntap \"GO ON\"\nwait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"");
        EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::SUPER_OVER_SCORECARD_PAGE)); }, 90));
        EXPECT_NE(Game->UserTeamID(), Game->OppositionTeamID());
        CarryOutSteps("tap \"NEXT\"");
        PlayUntil([this] { return Score->GetTotalBalls() == 1 && AreControlsShown(); });
        AdvanceTime(1);
        FlushSaves();
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        EXPECT_EQ(S::GetUserCurrency(), 0);
        CarryOutSteps(open + "wait \"GO ON\"\npause 0.5\ntap \"GO ON\"\ngone \"GO ON\"");
        PlayUntil([] { return AreControlsShown(); });
        EXPECT_EQ(Score->GetTotalBalls(), 1);
    });
}

// Measures how often the AI wins a super over for the user: SUPEROVER=M1 [TRIES=10] build/tests
// --gtest_filter=SuperOversTest.Measure A good match is won in 2 to 7 of 10 tries. With HAND="Mixed Varied 0.045" a simulated
// person plays instead of the AI.
TEST_F(SuperOversTest, Measure) {
    const char* match = std::getenv("SUPEROVER");
    if (!match) GTEST_SKIP() << "for the authors of matches";
    Preferences::Set("RateUSFlowCompleted", std::string("yes"));
    SimulatedUser = SimulatedPlayer::FromEnvironment();
    if (SimulatedUser) S::SetShouldAssistGame(false);
    const int tries = std::getenv("TRIES") ? std::atoi(std::getenv("TRIES")) : 10;
    int won = 0;
    for (int i = 0; i < tries; ++i) {
        Preferences::Set("TotalMatchesCompleted", 0); // the menu asks experienced users questions, which would stop the test
        AIControl::PlaysBothSides = false;
        Begin(match);
        AIControl::PlaysBothSides = !SimulatedUser;
        PlayUntil([this] {
            return S::bMatchEnded && Score->MatchResult != Status::OnGoing && (IsDialogShown() || Shown(Page::RESULT_PAGE));
        });
        won += Score->MatchResult == Status::WIN;
        std::cout << match << ": " << NameOf(Score->MatchResult) << ", " << Score->m_UserMatchData->m_TotalScore << " against "
                  << Score->m_OpponentMatchData->m_TotalScore << std::endl;
        if (IsDialogShown()) CarryOutSteps("tap No");
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        AdvanceTime(1);
    }
    std::cout << match << ": won " << won << " times of " << tries << std::endl;
}
