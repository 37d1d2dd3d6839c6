// Finals of the tournaments, played on the field: the prize after a victory, and the end of the cup after a defeat.
#include <ranges>

#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Tournaments.h"
#include "economy/Owed.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/WholeMatch.h"
#include "match_screens/CNewWinLosePage.h"
#include "modes/ChaptersConfig.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Ref.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/CTournamentModeSelection.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/CupPlan.h"
#include "tournaments/IslandCup.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"

using Status = CWorldTourTeam_EMatchStatus;
using Tournament = CGameSettings_ETournamentMode;

constexpr Tournament IslandCup{Types::HashedValue("ISLAND_CUP")};

namespace {
struct InterruptedAdvert : Adverts { // a single advert, which stops before its end
    bool IsAvailable = true;
    Task<bool> Load(Advert) override { co_return false; }
    bool IsReady(Advert kind) override { return kind == Advert::Rewarded && IsAvailable; }
    Task<bool> Show(Advert, std::string) override {
        IsAvailable = false;
        co_await NextFrame();
        co_return false;
    }
    void ShowBanner(std::string) override {}
    void HideBanner() override {}
};
} // namespace

class CupMatchTest : public WholeMatch, public testing::WithParamInterface<Tournament> {
protected:
    const CupPlan& Cup = (AddIslandCup(), *Tournaments::FindCup(GetParam()));
    void SelectCupAndPressPlay() {
        Game->ChangeStateToTournamentSelection();
        const auto page = Shown(Page::TOURNAMENT_SELECTION_PAGE).As<CTournamentModeSelection>();
        page->OnClicked(Cup.Teams);
        page->OnPlayButtonClicked();
    }
    // Simulates all matches before this round, counted from the end: 1 is the final.
    void SimulateMatchesBefore(size_t roundFromEnd) {
        const int user = S::UserTeamID();
        auto others = Tournaments::Sides(Cup.Tournament);
        std::erase(others, user);
        const auto stages = Tournaments::Stages(*Game, Cup);
        for (const auto& stage : stages | std::views::take(stages.size() + 1 - roundFromEnd)) {
            stage->m_bCompleted = stage != stages[stages.size() - roundFromEnd];
            for (const auto& match : stage->m_lstOfTeam) {
                const bool isOwn = match == stage->m_lstOfTeam.front();
                if (!Tournaments::HasBothTeams(*match)) {
                    match->m_team1ID = isOwn ? user : others[1];
                    match->m_team2ID = isOwn ? others[0] : others[2];
                }
                if (!stage->m_bCompleted) continue;
                match->m_MatchStatus = Status::WIN;
                match->m_winningTeamID = Tournaments::Plays(*match, user) ? user : match->m_team1ID;
                // one of the two innings in each match of the user is simulated
                match->m_InningsSimulated = Tournaments::Plays(*match, user);
            }
        }
        Tournaments::SaveProgress(*Game, Cup);
    }
    void PressNextMatch() {
        CarryOutSteps("tap \"NEXT MATCH\"");
        if (Cup.Tournament == Tournament::VornPremierLeagure) CarryOutSteps("wait \"PLAYER SELECTION\"\npause 0.5\ntap \"NEXT\"");
    }
    void PlayCupToToss(size_t round = 1) {
        S::ResumeMatch = true; // as if the user had resumed another match and left it before the next ball
        S::SetData(Cup.Key, true);
        SelectCupAndPressPlay();
        CarryOutSteps("wait \"TEAM SELECTION\"\ntap \"2\"\ntap \"NEXT\"\nwait \"YOUR MATCHES\"");
        EXPECT_EQ(S::GetData(Cup.Key), "True") << "he would have to pay for the cup once more";
        SimulateMatchesBefore(round);
        SelectCupAndPressPlay();
        CarryOutSteps(round == 1 ? "expect \"Win this one and the cup is yours\"" : "expect \"Win and you are in the final\"");
        PressNextMatch();
        CarryOutSteps("wait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"\nwait \"CALL THE TOSS\"");
        EXPECT_EQ(S::m_LastConfirmedEntryFeeForTournament, Tournaments::MatchFeeOf(Cup, round == 1 ? "FINAL" : "SEMI", 2));
    }
    void PlayCupMatchUntilAIChase(size_t round = 1) {
        Log::IsEnabled = true; // the released game turns its log off, which would hide the errors of the match
        PlayCupToToss(round);
        S::MaxBallToLoopAGame = S::m_ballsPerOver;
        Game->TossPlayerSelectedBattingCallback();
        PlayUntilAIChase();
    }
    // Returns to the page where the user chooses the next tournament.
    void ReturnToCupSelection() {
        PlayUntil([] { return static_cast<bool>(Shown(Page::TOURNAMENT_SELECTION_PAGE)); });
        EXPECT_EQ(Tournaments::CurrentTour(*Game, Cup)->m_UserTeamId, 0);
    }
};
TEST_P(CupMatchTest, BringsTheCupAndItsPrize) {
    PlayCupMatchUntilAIChase();
    Score->m_UserMatchData->m_TotalScore = 200;
    Score->m_OpponentMatchData->m_BallsSimulated = S::m_ballsPerOver;
    const int cash = S::GetUserPremiumCurrency();
    const auto match = Tournaments::CurrentMatch(*Game, Cup);
    const auto page = VQ_UIManager::Instance()->GetPage<CNewWinLosePage>(Page::RESULT_PAGE);
    const int id = std::exchange(match->m_iID, 1); // a match other than the final must not bring the prize
    const auto result = std::exchange(Score->MatchResult, CMatchScoreManager::EMatchStatus::WIN);
    page->RecordOwedReward();
    Owed::Pay();
    EXPECT_FALSE(WaitUntil([&] { return S::GetUserPremiumCurrency() > cash; }, 3));
    match->m_iID = id;
    Score->MatchResult = result;
    const std::string file = S::GetMatchFileName(), saved = GameDataFolder::Read(file).value_or("");
    PlayUntil([] { return IsInPhase(CInGameState_StateEvents::ResultState); });
    AdvanceTime(2);
    EXPECT_FALSE(Shown(Page::RESULT_PAGE)) << "first the cup goes round";
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserPremiumCurrency() == cash + Tournaments::CashPrizeOf(Cup, 2); }, 3));
    ReturnToCupSelection();
    EXPECT_EQ(Tournaments::TimesWon(Cup), 1);
    EXPECT_FALSE(GameDataFolder::Read(file) || saved.empty());
    GameDataFolder::Write(file, saved); // as if the game had been closed before it deleted the file
    SelectCupAndPressPlay();
    EXPECT_FALSE(GameDataFolder::Read(file)) << "it would count for the next cup";
}
TEST_P(CupMatchTest, IsTheEndForWhoeverLoses) {
    PlayCupMatchUntilAIChase();
    Score->m_UserMatchData->m_TotalScore = 0;
    Score->m_OpponentMatchData->m_TotalScore = 1;
    const std::string before = S::GetData(S::m_UserTourProgressData);
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_EQ(S::GetData(S::m_UserTourProgressData), before) << "he may try again";
    CarryOutSteps("pause 0.5\ntap \"NEXT\"\nwait \"MATCH LOST\"\npause 0.5\ntap No\nwait \"OUT OF THE CUP\"");
    EXPECT_NE(S::GetData(S::m_UserTourProgressData), before);
    CarryOutSteps("pause 0.5\ntap \"GO ON\"");
    ReturnToCupSelection();
}
INSTANTIATE_TEST_SUITE_P(Final, CupMatchTest,
                         testing::Values(Tournament::RoundRobin, Tournament::GroupFixture, Tournament::ChampionsTrophy2013,
                                         Tournament::ChampionsTrophy2022, Tournament::VadudoDovRoundRobin,
                                         Tournament::VornPremierLeagure, IslandCup),
                         [](const auto& cup) { return cup.param == IslandCup ? "IslandCup" : NameOf(cup.param); });

class CupWithTableOrGroups : public CupMatchTest { // one cup with a table, and one with groups
protected:
    // Begins a cup after the user has paid to play a lost match of an earlier one again, but gave up before the answer came.
    void PlayNextMatchWithFeeOf(int user, int opponent) {
        CCheckPointData paid;
        paid.m_GameMode = CGameFSM::EGameMode::QPLTournament;
        paid.m_TournamentMode = Cup.Tournament;
        paid.m_CompletedCheckPoint = S::ECheckPoints::STADIUM_SELECTION_COMPLETED;
        paid.m_UserTeamID = user;
        paid.m_OppoTeamID = opponent;
        paid.m_SelectedStadiumScene = S::EGameScenes::GameScene_07_V1;
        paid.m_EntryFeeAlreadyDeducted = true;
        S::SetCheckPointData(paid);
        S::DeductUserCurrency(S::GetUserCurrency()); // these were his last coins
        AdvanceTime(1);
        SelectCupAndPressPlay();
        CarryOutSteps("wait \"TEAM SELECTION\"\ntap \"2\"\ntap \"NEXT\"\nwait \"YOUR MATCHES\"");
        const int own = S::UserTeamID();
        const auto next = Tournaments::NextMatch(Tournaments::Stages(*Game, Cup), own);
        SelectCupAndPressPlay(); // he leaves the page and comes back
        PressNextMatch();
        CarryOutSteps("wait \"CALL THE TOSS\"");
        EXPECT_EQ(S::UserTeamID(), own);
        EXPECT_EQ(S::OppoTeamID(), Tournaments::OpponentOf(*next, own));
    }
};
INSTANTIATE_TEST_SUITE_P(Final, CupWithTableOrGroups, testing::Values(Tournament::VornPremierLeagure, Tournament::GroupFixture),
                         [](const auto& cup) { return NameOf(cup.param); });
TEST_P(CupWithTableOrGroups, IsPlayedAgainForItsFee) {
    PlayCupMatchUntilAIChase();
    Score->m_UserMatchData->m_TotalScore = 0;
    Score->m_OpponentMatchData->m_TotalScore = 1;
    const int user = S::UserTeamID(), opponent = S::OppoTeamID();
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_EQ(Tournaments::CurrentTour(*Game, Cup)->m_UserTeamId, 0) << "he is out";
    ServiceSlot<Adverts>() = std::make_shared<InterruptedAdvert>();
    CarryOutSteps("pause 0.5\ntap \"NEXT\"\nwait \"MATCH LOST\"\npause 0.5\ntap Yes\npause 1\nwait \"MATCH LOST\"");
    // He has exactly the fee. The account takes it, but the response is lost.
    const int fee = Tournaments::MatchFeeOf(Cup, "FINAL", 2);
    Tournaments::DoMatchesCostCash() ? S::DeductPremiumCurrency(S::GetUserPremiumCurrency() - fee)
                                     : S::DeductUserCurrency(S::GetUserCurrency() - fee);
    AdvanceTime(1);
    SimulatedBackendFault = [](std::string_view name) -> std::optional<std::string> {
        if (name == "UserData") return "Unavailable";
        if (name == "ChangeCurrency") return "ResponseLost";
        return std::nullopt;
    };
    CarryOutSteps("tap Pay\nwait \"NOT PAID\"");
    SimulatedBackendFault = nullptr;
    CarryOutSteps("pause 8\ntap GENERIC_DB/Ok\nwait \"MATCH LOST\"\npause 0.5\ntap Pay");
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::TossResult_PAGE)); }, 60));
    EXPECT_EQ(Tournaments::CurrentTour(*Game, Cup)->m_UserTeamId, user);
    const auto next = Tournaments::NextMatch(Tournaments::Stages(*Game, Cup), user);
    ASSERT_TRUE(next);
    EXPECT_EQ(Tournaments::OpponentOf(*next, user), opponent);
    ChooseToBatFirst();
    PlayUntilAIChase();
    EXPECT_EQ(Score->m_UserMatchData->BattingReview, std::max(Cup.Reviews, 1));
    Score->m_UserMatchData->m_TotalScore = 200;
    const int cash = S::GetUserPremiumCurrency();
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserPremiumCurrency() > cash; }, 3));
}
TEST_P(CupWithTableOrGroups, DeletesItsOwnSaveHoweverLateTheServerAnswers) {
    PlayCupMatchUntilAIChase(2);
    Score->m_UserMatchData->m_TotalScore = 200;
    const std::string own = S::GetMatchFileName(), other = S::GetMatchFileNameFromGameMode(CGameFSM::EGameMode::QuickMatch);
    PlayUntil([] { return ServiceRequestQueue::AreResponsesDelayed = S::bMatchEnded; });
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    const auto saved = GameDataFolder::Read(own);
    ASSERT_TRUE(saved);
    Game->CurrentGameMode = CGameFSM::EGameMode::QuickMatch; // meanwhile the user has gone on with another match
    GameDataFolder::Write(other, "unfinished");
    ServiceRequestQueue::AreResponsesDelayed = false;
    AdvanceTime(1);
    EXPECT_TRUE(GameDataFolder::Read(other));
    EXPECT_FALSE(GameDataFolder::Read(own));

    // The next opponent may be the same. If the game was closed before it deleted the save, the match must not count once more.
    Game->CurrentGameMode = CGameFSM::EGameMode::QPLTournament;
    CarryOutSteps("wait \"CONGRATULATIONS!\"\npause 0.5\ntap \"GO ON\"");
    PlayUntil([this] { return static_cast<bool>(Shown(Cup.Page)); });
    const auto next = Tournaments::NextMatch(Tournaments::Stages(*Game, Cup), S::UserTeamID());
    (next->m_team1ID == S::UserTeamID() ? next->m_team2ID : next->m_team1ID) = S::OppoTeamID();
    Tournaments::SaveProgress(*Game, Cup);
    GameDataFolder::Write(own, *saved);
    SelectCupAndPressPlay();
    EXPECT_FALSE(GameDataFolder::Read(own));
}
TEST_P(CupWithTableOrGroups, BringsNoCashToWhoLeftMostOfItToTheComputer) {
    PlayCupMatchUntilAIChase();
    Score->m_UserMatchData->m_TotalScore = 200;
    for (const auto& side : {Score->m_UserMatchData, Score->m_OpponentMatchData}) side->m_BallsSimulated = S::m_ballsPerOver;
    const int cash = S::GetUserPremiumCurrency();
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    CarryOutSteps("wait \"THE CUP IS YOURS\"\npause 0.5\ntap GENERIC_DB/Ok");
    ReturnToCupSelection();
    EXPECT_EQ(S::GetUserPremiumCurrency(), cash);
    EXPECT_EQ(Tournaments::TimesWon(Cup), 1);
}
TEST_P(CupWithTableOrGroups, TellsWhoTiesTheSemiFinalThatHeIsThrough) {
    PlayCupMatchUntilAIChase(2);
    PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
    Score->m_UserMatchData->m_TotalScore = Score->m_OpponentMatchData->m_TotalScore = 7;
    Score->m_OpponentMatchData->m_TotalWickets = 9;
    const auto hub = CGameModuleHandler::Instance();
    hub->CallThirdUmpireFor(CGameSettings_EWicketType::RUNOUT, true, hub->GetNonStriker());
    hub->SetGameReadyForReset(false);
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    CarryOutSteps(
        "pause 0.5\ntap \"NEXT\"\nwait \"MATCH TIED\"\nexpect \"GOES THROUGH\"\npause 0.5\ntap No\nwait \"CONGRATULATIONS!\"");
}
TEST_P(CupWithTableOrGroups, IsPaidOnceIfItWasLeftAtTheToss) {
    S::DeductUserCurrency(S::GetUserCurrency() - Tournaments::MatchFeeOf(Cup, "FINAL", 2)); // he has exactly the fee
    AdvanceTime(1);
    PlayCupToToss();
    EXPECT_EQ(S::GetUserCurrency(), 0);
    CarryOutSteps("pause 0.5\ntap Home\nwait \"QUICK MATCH\"");
    SelectCupAndPressPlay();
    CarryOutSteps("wait \"CALL THE TOSS\"");
    EXPECT_EQ(S::GetUserCurrency(), 0);
    Game->ChangeToStadiumSelectionState(); // goes back to the payment, as if its response had been lost
    CarryOutSteps("wait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"\nwait \"CALL THE TOSS\"");
    EXPECT_EQ(S::GetUserCurrency(), 0);
}
// The answer to the payment for another try was lost, so the user has given the lost match up, and a new cup begins.
TEST_P(CupWithTableOrGroups, CountsWhatWasPaidForALostMatchForTheNextOne) { PlayNextMatchWithFeeOf(Cup.Sides[0], Cup.Sides[1]); }
TEST_P(CupWithTableOrGroups, IsPlayedByTheSideThatTheUserHasNow) { PlayNextMatchWithFeeOf(Cup.Sides[1], Cup.Sides[0]); }
TEST_P(CupWithTableOrGroups, GoesOnAfterItWasLeft) {
    PlayCupMatchUntilAIChase();
    Score->m_UserMatchData->m_TotalScore = 150;
    PlayUntil([this] { return Score->m_UserMatchData->m_BallsBowled == 1 && Shown(Page::BOWLING_CONTROL_PAGE); });
    CarryOutSteps(
        "pause 1\ntap Pause\nwait \"QUIT MATCH\"\ntap \"QUIT MATCH\"\nwait \"STAY\"\ntap \"QUIT\"\nwait \"QUICK MATCH\"");
    Game->m_OnGoingQPLMatch = Game->m_CurrentOnGoingGroupFixtureGame = nullptr; // as after a restart of the game
    Game->ChangeStateToTournamentSelection();
    EXPECT_EQ(
        Shown(Page::TOURNAMENT_SELECTION_PAGE).As<CTournamentModeSelection>()->GetTournamentUIStrip(Cup.Teams)->m_Line->Text,
        "You are in this one");
    SelectCupAndPressPlay();
    CarryOutSteps("wait \"GO ON\"\nexpect \"GIVE THE CUP UP\"\npause 0.5\ntap \"GO ON\"");
    PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
    EXPECT_EQ(Score->m_UserMatchData->m_TotalScore, 150);
    ReturnToCupSelection();
}

// On another device the user has given the cup up, and has come as far with another side.
TEST_P(CupWithTableOrGroups, IsNotContinuedWithTheMatchOfAnotherSide) {
    PlayCupMatchUntilAIChase();
    CarryOutSteps(
        "pause 1\ntap Pause\nwait \"QUIT MATCH\"\ntap \"QUIT MATCH\"\nwait \"STAY\"\ntap \"QUIT\"\nwait \"QUICK MATCH\"");
    const int other = Score->m_OpponentMatchData->m_TeamId;
    Tournaments::CurrentTour(*Game, Cup)->m_UserTeamId = other;
    Tournaments::SaveProgress(*Game, Cup);
    SelectCupAndPressPlay();
    PressNextMatch();
    EXPECT_EQ(S::UserTeamID(), other);
}

// Phones may close the game at any moment. After a lost final, the game asks whether the user wants to try again, and repeats
// this question after each restart until it is answered. The fee is paid once, and the defeat counts once.
class CupInKilledGame : public CupMatchTest {
protected:
    void SetUp() override { GameTest::SetUp(); }
    // Ends the process as soon as another request follows `request`.
    static void KillGameAtRequestAfter(std::string_view request) {
        static std::string last;
        last = request;
        SimulatedBackendFault = [](std::string_view next) -> std::optional<std::string> {
            static bool isDone = false;
            if (isDone) {
                FlushSaves();
                _exit(HasFailure());
            }
            isDone = next == last;
            return std::nullopt;
        };
    }
    void LoseMatch() {
        Score->m_UserMatchData->m_TotalScore = 0;
        Score->m_OpponentMatchData->m_TotalScore = 1;
        PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    }
    void GoToRetryQuestion() {
        const std::string price = std::to_string(Tournaments::MatchFeeOf(Cup, "FINAL", 2));
        CarryOutSteps("pause 0.5\ntap \"NEXT\"\nwait \"MATCH LOST\"\npause 0.5\nexpect Pay \"" + price + "\"");
    }
    void ResumeLostFinal() {
        LaunchToMainMenu(false);
        Log::IsEnabled = true;
        SelectCupAndPressPlay();
        CarryOutSteps("wait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
        PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
        EXPECT_EQ(Coins(), Preferences::Get("Spent", 0));
        EXPECT_EQ(S::GetTeamTotalMatchesPlayed(), Preferences::Get("Played", 0)) << "it is one match, however often it ends";
        GoToRetryQuestion();
    }
};
INSTANTIATE_TEST_SUITE_P(Final, CupInKilledGame, testing::Values(Tournament::RoundRobin),
                         [](const auto& cup) { return NameOf(cup.param); });

// The app ends right after the payment.
TEST_P(CupInKilledGame, IsOpenToWhoeverHasPaidForIt) {
    const std::string choose = "tap \"TOURNAMENTS\"\npause 0.7\ntap \"ALL TOURNAMENTS\"\nwait \"THE WORLD CUPS\"\npause 0.5\n"
                               "tap \"MEN'S T20 WORLD CUP\"\npause 0.5\n";
    const int fee = Tournaments::MatchFeeOf(*Tournaments::FindCupByKey("T20_WC_2016"), "QUALIFIER", 2);
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        S::DeductUserCurrency(S::GetUserCurrency() - 1000); // exactly enough
        AdvanceTime(1);
        KillGameAtRequestAfter("ChangeCurrency");
        CarryOutSteps(choose + "tap Enter\nwait \"ENTER THIS TOURNAMENT?\"\npause 0.3\ntap \"PAY\"\npause 5");
        ADD_FAILURE() << "nothing was paid";
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        EXPECT_EQ(S::GetUserCurrency(), 0);
        S::AddUserCurrency(fee);
        AdvanceTime(1);
        CarryOutSteps(choose + "tap \"PLAY\"\nwait \"TEAM SELECTION\"\ntap \"2\"\ntap \"NEXT\"\n"
                               "wait \"NEXT MATCH\"\ntap \"NEXT MATCH\"\nwait \"CHOOSE THE GROUND\"\npause 0.5");
        KillGameAtRequestAfter("ChangeCurrency"); // the same with the fee of a match
        CarryOutSteps("tap \"PLAY\"\npause 5");
        ADD_FAILURE() << "nothing was paid";
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        CarryOutSteps(choose + "tap \"PLAY\"\nwait \"CALL THE TOSS\"");
        EXPECT_EQ(S::GetUserCurrency(), 0);
    });
}

TEST_P(CupInKilledGame, AsksWhoeverLostUntilHeHasAnswered) {
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        PlayCupMatchUntilAIChase();
        LoseMatch();
        Preferences::Set("Spent", Coins());
        Preferences::Set("Played", S::GetTeamTotalMatchesPlayed());
        FlushSaves();
    });
    RunInKilledProcess([&] {
        ResumeLostFinal();
        FlushSaves();
    });
    RunInKilledProcess([&] {
        ResumeLostFinal();
        KillGameAtRequestAfter("ChangeCurrency");
        CarryOutSteps("tap Pay\npause 5");
        ADD_FAILURE() << "nothing was paid";
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        SelectCupAndPressPlay();
        CarryOutSteps("wait \"CALL THE TOSS\"");
        EXPECT_EQ(Coins(), Preferences::Get("Spent", 0) - Tournaments::MatchFeeOf(Cup, "FINAL", 2));
        S::MaxBallToLoopAGame = S::m_ballsPerOver;
        Game->TossPlayerSelectedBattingCallback();
        PlayUntilAIChase();
        LoseMatch();
        GoToRetryQuestion();
        EXPECT_EQ(S::GetTeamTotalMatchesPlayed(), Preferences::Get("Played", 0) + 1);
        Preferences::Set("Spent", Coins());
        KillGameAtRequestAfter("SetUserData");
        CarryOutSteps("tap No\npause 5");
        ADD_FAILURE() << "the defeat does not count";
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        S::SetData(Cup.Key, true);
        SelectCupAndPressPlay();
        CarryOutSteps("wait \"TEAM SELECTION\""); // the lost cup has ended, and a new one begins
        EXPECT_EQ(Coins(), Preferences::Get("Spent", 0));
    });
}
class CupCeremonyTest : public WholeMatch {};
TEST_F(CupCeremonyTest, EndsByItself) {
    SetUpQuickMatch();
    const auto switches =
        CDebugSettings::Instance ? CDebugSettings::Instance : SceneObject::Create("Switches")->Add<CDebugSettings>();
    switches->m_bShowWorldCupCutscene = true;
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return IsInPhase(CInGameState_StateEvents::CupceremonyState); });
    AdvanceTime(10);
    ASSERT_TRUE(IsInPhase(CInGameState_StateEvents::CupceremonyState));
    EXPECT_TRUE(FindByName("WorldCup(Clone)"));
    EXPECT_TRUE(WaitUntil([] { return !IsInPhase(CInGameState_StateEvents::CupceremonyState); }, 6));
    PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
    EXPECT_FALSE(FindByName("WorldCup(Clone)"));
}
