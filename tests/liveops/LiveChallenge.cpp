// The live challenge and the vault: entry, defeat, another attempt, victory and reward. Also the balls that the AI bowls.
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/TimeFormat.h"
#include "foundation/UIManager.h"
#include "liveops/LiveChallengeManager.h"
#include "liveops/VaultPages.h"
#include "liveops/WeeklyGoal.h"
#include "liveops/ZRTVaultChallengeManager.h"
#include "match/CGameModuleHandler.h"
#include "menus/CMainMenu.h"
#include "modes/ScriptedMatches.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Engine.h"
#include "platform/core/Ref.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "presentation/CCommentary.h"
#include "presentation/CommentaryManager.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/PlatformServices.h"
#include "services/StubServerBackend.h"
#include "store/CoinParticlePlacementController.h"
#include <filesystem>
#include <unistd.h>

class LiveChallenge : public ScriptedMatches {
protected:
    void GoToFirstBall() {
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::CAREERMODE_INSTRUCTION_PAGE)); }, 60));
        EXPECT_TRUE(Game->MainCamera()->IsEnabled()) << "nothing is seen of the field";
        CarryOutSteps("tap Panel/Go");
    }
    void EndMatch(bool isWon, Page won = Page::LIVE_CHALLENGE_REWARD_POPUP,
                  Page lost = Page::LIVE_CHALLENGE_WATCH_AD_RETRY_POPUP) {
        DecideWithNextBall(*Game->m_CurrentLiveOpsChallengeManager, isWon);
        PlayUntil([&] { return Shown(won) || Shown(lost); });
        ASSERT_EQ(static_cast<bool>(Shown(won)), isWon);
        AdvanceTime(1);
    }
};

TEST_F(LiveChallenge, IsLostTriedAgainWonAndPaid) {
    const int before = S::GetUserCurrency();
    CarryOutSteps("tap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\npause 0.5\ntap LiveChallenge/Play");
    GoToFirstBall();
    const auto series = Game->m_CurrentLiveOpsChallengeManager;
    ASSERT_TRUE(series);
    EXPECT_GT(series->FindMatch(series->m_CurrentMatchId)->EndTimeUTC, Game->GetCurrentServerTime().Seconds);
    const int fee = series->GetSoftCurrencyBet(series->m_CurrentMatchId),
              reward = series->GetSoftCurrencyReward(series->m_CurrentMatchId);
    const int score = Score->GetTotalScore();
    EXPECT_EQ(S::GetUserCurrency(), before - fee);
    EndMatch(false);
    CarryOutSteps("expect \"RETRY BY SPENDING : " + std::to_string(fee) + " COINS\"\ntap \"RETRY\"");
    GoToFirstBall();
    EXPECT_EQ(Score->GetTotalScore(), score) << "it does not begin where it began before";
    EndMatch(true);
    CarryOutSteps("expect \"X" + std::to_string(reward) + "\"\ntap \"COLLECT\"\nwait \"MATCH OF THE DAY\"\nexpect Team \"" +
                  OwnTeamName() + "\"");
    AdvanceTime(1);
    EXPECT_EQ(S::GetUserCurrency(), before - 2 * fee + reward);

    // A second victory on the same day returns the fee, but brings no further reward.
    CarryOutSteps("tap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\nexpect Price \"FEE BACK\"\npause 0.5\ntap LiveChallenge/Play");
    GoToFirstBall();
    EndMatch(true);
    CarryOutSteps("expect \"X" + std::to_string(fee) + "\"\ntap \"COLLECT\"\nwait \"MATCH OF THE DAY\"");
    AdvanceTime(1);
    EXPECT_EQ(S::GetUserCurrency(), before - 2 * fee + reward);
    const std::string today = series->m_CurrentMatchId;
    series->FindMatch(today)->EndTimeUTC += 31 * 86400; // the same challenge returns a month later
    EXPECT_EQ(series->GetSoftCurrencyReward(today), reward);
}

TEST_F(LiveChallenge, IsLeftBeforeAnotherMatchGoesOn) {
    CarryOutSteps(
        "tap \"QUICK MATCH\"\nwait \"AGAINST\"\npause 0.5\ntap \"NEXT\"\nwait Bench\npause 0.5\ntap \"NEXT\"\n"
        "wait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"\nwait \"CALL THE TOSS\"\npause 1\ntap Home\n"
        "wait \"YOUR MATCH WAITS\"\npause 1\ntap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\npause 0.5\ntap LiveChallenge/Play");
    GoToFirstBall();
    EndMatch(true);
    CarryOutSteps("tap \"COLLECT\"");
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }));
    Shown(Page::MAIN_MENU_PAGE).As<CMainMenu>()->OnClickOpenMatch(); // tapped as soon as the menu is visible
    CarryOutSteps("wait \"CALL THE TOSS\"\npause 1\ntap \"HEADS\"");
}

TEST_F(LiveChallenge, HeldWithATieIsAVictory) {
    CarryOutSteps("tap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\npause 0.5\ntap LiveChallenge/Play");
    GoToFirstBall();
    ASSERT_FALSE(S::IsPlayerBatting);
    S::ECurrentInning = S::EMatchInnings::SecondInning;
    Score->BowlingSide()->m_TotalScore = Score->BattingSide()->m_TotalScore;
    Score->PlayMatchStatusCommentary();
    EXPECT_NE(CommentaryManager::lastplayed->Object().Name.find("_win_"), std::string::npos);
    EXPECT_TRUE(WeeklyGoal::MatchWon(*Score)) << "it does not count for the weekly goals";
    const auto series = Game->m_CurrentLiveOpsChallengeManager;
    const int coins = S::GetUserCurrency() + series->GetSoftCurrencyReward(series->m_CurrentMatchId);
    series->PayRewardOfDailyMatch();
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins; }, 3)) << "who leaves during the celebration gets nothing";
}

// The first ball here is a wide that nobody can reach. If it was bowled again and again, the user would win without a stroke.
TEST_F(LiveChallenge, BowlsEachScriptedBallOnceAlsoIfTheMatchGoesOnLater) {
    const auto series = FindFirstInScenes<LiveChallengeManager>();
    series->FetchMatchData()->EndTimeUTC = 0;
    const auto scripted = series->FindMatch("turn01");
    ASSERT_TRUE(scripted);
    scripted->StartTimeUTC = 0;
    CarryOutSteps("pause 0.1\ntap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\npause 0.5\ntap LiveChallenge/Play");
    GoToFirstBall();
    auto& script = series->m_BallDataList;
    script.at(0).row = 8, script[0].coloumn = 4, script[0].spinAngle = 1.8f, script[0].speed = 120;
    script[1].isNoball = true;
    const auto progress = [this] { return Score->GetTotalScore() + Score->GetTotalBalls(); };
    const int balls = Score->GetTotalBalls();
    for (const std::string ball : {"wide", "no-ball", "run-out?"}) {
        SCOPED_TRACE(ball);
        const std::string next = script.at(1).id;
        const int before = progress();
        if (ball == "run-out?") { // the third umpire decides
            const auto hub = CGameModuleHandler::Instance();
            hub->CallThirdUmpireFor(CGameSettings_EWicketType::RUNOUT, false, hub->GetNonStriker());
            hub->SetGameReadyForReset(false);
        }
        PlayUntil([&] { return progress() > before && Shown(Page::BATTING_CONTROL_PAGE); });
        EXPECT_EQ(script.at(0).id, next);
    }
    EXPECT_EQ(Score->GetTotalBalls(), balls + 1);
    const std::string next = script.at(0).id;
    series->RestoreScriptedMatch(*LoadSavedMatch());
    EXPECT_EQ(script.at(0).id, next);
}

class ChallengeInKilledGame : public LiveChallenge {
protected:
    void SetUp() override { GameTest::SetUp(); }
};
// The user may leave during the celebrations and only come back on another day.
TEST_F(ChallengeInKilledGame, PaysOnceWhoeverLeavesWhileTheyCelebrate) {
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        CarryOutSteps("tap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\npause 0.5\ntap LiveChallenge/Play");
        GoToFirstBall();
        auto& series = *Game->m_CurrentLiveOpsChallengeManager;
        const std::string match = series.m_CurrentMatchId;
        Preferences::Set("Won", series.GetSoftCurrencyReward(match) - series.GetSoftCurrencyBet(match));
        DecideWithNextBall(series, true);
        PlayUntil([] { return S::bMatchEnded; });
        AdvanceTime(1);
        EXPECT_FALSE(Shown(Page::LIVE_CHALLENGE_REWARD_POPUP));
        // as if the game had been closed between the payment and this value
        PlatformServices::Instance()->SetUserData("LiveChallengeWon", "[]");
        AdvanceTime(1);
        FlushSaves();
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        AdvanceTime(2);
        EXPECT_EQ(Coins(), Preferences::Get("Won", 0));
        CarryOutSteps("tap Open");
        PlayUntil([] { return static_cast<bool>(Shown(Page::LIVE_CHALLENGE_REWARD_POPUP)); });
        CarryOutSteps("expect \"X200\"\npause 1\ntap \"COLLECT\"\nwait \"MATCH OF THE DAY\"\npause 1");
        EXPECT_EQ(Coins(), Preferences::Get("Won", 0));
        CarryOutSteps("tap \"LIVE CHALLENGE\"\nwait \"FEE BACK\""); // so it cannot be won twice
        FlushSaves();
    });
}

// The game is closed when the reward is paid, but the account has not stored the victory yet.
TEST_F(ChallengeInKilledGame, KeepsTheVictoryWithItsReward) {
    const std::string more = "tap \"CAREER AND MORE\"\npause 0.7\n",
                      academy = more + "tap \"ACADEMY\"\nwait \"NEXT DOOR\"\npause 1\ntap \"NEXT DOOR\"\n",
                      vault = more +
                              "tap \"THE VAULT\"\nwait \"HARBOUR DAYS\"\npause 1\ntap \"HARBOUR DAYS\"\nwait \"IF YOU WIN\"\n"
                              "pause 0.5\n";
    const struct {
        std::string Begin, Resume, Won;
        Page Reward;
    } cases[] = {{academy + "wait c0\npause 0.5\ntap c0\nwait \"TASK 1/3\"\npause 0.5\ntap Info/Play", academy,
                  "wait c1\npause 0.5\ntap c1\nwait \"TASK 1/3\"", Page::ZRT_ACADEMY_REWARD_POPUP},
                 {vault + "tap \"UNLOCK\"\nwait \"UNLOCK THIS MATCH?\"\npause 0.3\ntap \"YES\"\npause 0.7\ntap Info/Start",
                  vault + "tap Info/Start\n", "wait \"WON\"", Page::ZRT_VAULT_REWARD_POPUP}};
    bool isNewPlayer = true;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Resume);
        RunInKilledProcess([&] {
            LaunchToMainMenu(isNewPlayer);
            CarryOutSteps(c.Begin);
            GoToFirstBall();
            auto& series = *Game->m_CurrentLiveOpsChallengeManager;
            Preferences::Set("Balance", S::GetUserCurrency() + series.GetSoftCurrencyReward(series.m_CurrentMatchId));
            DecideWithNextBall(series, true);
            PlayUntil([] { return S::bMatchEnded; });
            SimulatedBackendFault = [](std::string_view request) -> std::optional<std::string> {
                static bool isPaid = false;
                if (isPaid) _exit(HasFailure());
                isPaid = request == "ChangeCurrency";
                return std::nullopt;
            };
            PlayUntil([] { return false; });
        });
        isNewPlayer = false;
        RunInKilledProcess([&] {
            LaunchToMainMenu(false);
            CarryOutSteps(c.Resume + "wait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
            PlayUntil([&] { return static_cast<bool>(Shown(c.Reward)); });
            CarryOutSteps("pause 1\ntap \"COLLECT\"\n" + c.Won);
            EXPECT_EQ(S::GetUserCurrency(), Preferences::Get("Balance", 0));
            FlushSaves();
        });
    }
}

// The challenge ends at midnight. What was paid for it counts for the next one, whether it had begun or not.
TEST_F(LiveChallenge, PaidYesterdayIsPaidToday) {
    const auto toNextDay = [] {
        setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + 86400).c_str(), true);
    };
    const int coins = S::GetUserCurrency();
    CarryOutSteps("tap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\npause 0.5\ntap LiveChallenge/Play");
    GoToFirstBall();
    const auto series = Game->m_CurrentLiveOpsChallengeManager;
    const std::string first = series->m_CurrentMatchId;
    const int fee = series->GetSoftCurrencyBet(first);
    PlayUntil(IsBallDue);
    Game->SetupMatchExit();
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 60));
    toNextDay();
    CarryOutSteps("pause 1\ntap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\nexpect \"PAID\"\npause 0.5\ntap LiveChallenge/Play");
    GoToFirstBall();
    EXPECT_NE(series->m_CurrentMatchId, first);
    EXPECT_EQ(S::GetUserCurrency(), coins - fee);
    EndMatch(false);
    series->PayEntryFee(series->m_CurrentMatchId, fee, false, [](bool) {}); // another try, before which the game is closed
    CarryOutSteps("pause 1\ntap \"LEAVE\"\nwait \"MATCH OF THE DAY\"");
    toNextDay();
    CarryOutSteps("pause 1\ntap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\nexpect \"PAID\"\npause 0.5\ntap LiveChallenge/Play");
    GoToFirstBall();
    EXPECT_EQ(S::GetUserCurrency(), coins - 2 * fee);
    EndMatch(false);
    CarryOutSteps("tap \"LEAVE\"\nwait \"MATCH OF THE DAY\"\npause 1\ntap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\nexpect \"" +
                  std::to_string(fee) + "\"");
}

TEST_F(LiveChallenge, OfTheVaultLeadsBackToTheVault) {
    const int before = S::GetUserCurrency();
    S::DeductPremiumCurrency(S::GetUserPremiumCurrency() - 5); // exactly enough for one match
    CarryOutSteps(
        "tap \"CAREER AND MORE\"\npause 0.7\ntap \"THE VAULT\"\nwait \"HARBOUR DAYS\"\npause 1\ntap \"HARBOUR DAYS\"\n"
        "wait \"IF YOU WIN\"\npause 0.5\ntap \"UNLOCK\"\nwait \"UNLOCK THIS MATCH?\"\npause 0.3\ntap \"YES\"\npause 0.7\ntap "
        "Info/Start");
    GoToFirstBall();
    const auto series = Game->m_CurrentLiveOpsChallengeManager;
    const int fee = series->GetRetryFee(), reward = series->GetSoftCurrencyReward(series->m_CurrentMatchId);
    const std::string other = series->m_ListOfSkillMatches.back()->MatchId;
    const int both = reward + series->GetSoftCurrencyReward(other);  // each match has a reward of its own
    series.As<ZRTVaultChallengeManager>()->SetMatchPurchased(other); // unlocked, but not won yet
    EndMatch(false, Page::ZRT_VAULT_REWARD_POPUP, Page::ZRT_VAULT_NO_WATCH_AD_RETRY_POPUP);
    CarryOutSteps("tap \"RETRY\"");
    GoToFirstBall();
    EndMatch(true, Page::ZRT_VAULT_REWARD_POPUP, Page::ZRT_VAULT_NO_WATCH_AD_RETRY_POPUP);
    CarryOutSteps("tap \"COLLECT\"\nwait \"IF YOU WIN\"\npause 1\nexpect Info/Start \"PLAY\"");
    EXPECT_EQ(S::GetUserCurrency(), before - fee + reward);
    // the store sells cards for the user's own team, not for the one of that match
    CarryOutSteps("tap Right/Coins\nwait \"CARDS\"\npause 0.3\ntap \"CARDS\"\nwait \"CLUB PACK\"\nexpect \"for players of " +
                  CQBTeamManagement::NameOfTeam(UserTeamId) +
                  "\"\npause 0.3\nkey escape\n"
                  "wait \"IF YOU WIN\"\npause 1");
    CarryOutSteps("expect \"WON\"\ntap Info/Start");
    GoToFirstBall();
    // A second victory in the same match brings no reward.
    EndMatch(true, Page::ZRT_VAULT_REWARD_POPUP, Page::ZRT_VAULT_NO_WATCH_AD_RETRY_POPUP);
    CarryOutSteps("tap \"OK\"");
    const auto page = [] { return Shown(Page::ZRT_VAULT_CHALLENGE_SELECTION_PAGE).As<CZRTVaultMenuPage>(); };
    ASSERT_TRUE(WaitUntil([&] { return static_cast<bool>(page()); }));
    EXPECT_EQ(S::GetUserCurrency(), before - fee + reward);
    const std::string match = std::exchange(series->m_CurrentMatchId, other);
    series->PayRewardOnce();
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == before - fee + both; }, 3));
    series->m_CurrentMatchId = match;
    page()->OnClickStart(); // tapped as soon as the page is visible
    GoToFirstBall();
}

TEST_F(LiveChallenge, IsThereInEveryMinute) {
    const auto series = FindFirstInScenes<LiveChallengeManager>();
    const auto& matches = series->m_ListOfSkillMatches; // the list has the last challenge, the current one and the following ones
    for (size_t i = 0; i + 1 < matches.size(); ++i)
        EXPECT_EQ(matches[i]->EndTimeUTC, matches[i + 1]->StartTimeUTC) << matches[i]->MatchId;
    const auto today = series->FetchMatchData();
    ASSERT_TRUE(today);
    // The menu is open when a new day begins, and when the device's clock is put back.
    for (const auto& [seconds, match] : {std::pair(86400, matches[2]), {-86400, today}}) {
        setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + seconds).c_str(), true);
        AdvanceTime(0.1f);
        EXPECT_EQ(S::LiveChallenge_Match_Id, match->MatchId);
        CarryOutSteps("expect \"" + match->MatchTitle + "\"");
    }
}

TEST_F(LiveChallenge, IsMissingInTheMenuOfAServerWithoutChallenges) {
    struct ServerWithoutTitleData : StubServerBackend {
        std::shared_ptr<Backend> Before = ServiceSlot<Backend>();
        int DateRequests = 0;
        Reply<DateTime> Now() override {
            ++DateRequests;
            return Before->Now();
        }
    };
    const auto server = std::make_shared<ServerWithoutTitleData>();
    ServiceSlot<Backend>() = server;
    setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + 40 * 86400).c_str(), true);
    S::m_Time = {0, 0, 0}; // the countdown has ended, too
    AdvanceTime(5);
    CarryOutSteps("expect Today/LiveSoon \"LIVE CHALLENGE\"");
    EXPECT_LE(server->DateRequests, 3) << "the menu asks for the date all the time";
}

// If adverts are available, the user can watch one instead of paying the entry fee or the first retry.
TEST_F(LiveChallenge, IsEnteredAndTriedAgainForAVideo) {
    Options options = Application::Arguments();
    options.HasRewardedAdverts = true;
    Application::SetArguments(options);
    const int before = S::GetUserCurrency();
    CarryOutSteps("tap \"LIVE CHALLENGE\"\nwait \"WATCH A VIDEO\"\npause 0.5\ntap \"WATCH A VIDEO\"");
    GoToFirstBall();
    EndMatch(false);
    CarryOutSteps("expect \"BETTER LUCK NEXT TIME CHAMP\"\ntap \"WATCH\"");
    GoToFirstBall();
    EXPECT_EQ(S::GetUserCurrency(), before);
    EndMatch(false);
    CarryOutSteps("expect \"RETRY BY SPENDING\"\ntap \"LEAVE\"\nwait \"MATCH OF THE DAY\"");
}

// A match neither starts nor is unlocked without its payment. A paid attempt that has not begun stays paid.
class ChallengeWithRefusedPaymentTest : public LiveChallenge {
protected:
    static void SetPaymentsRefused(bool isRefused, const char* why = "NoRoom") {
        SimulatedBackendFault = nullptr;
        if (isRefused)
            SimulatedBackendFault = [why](std::string_view name) -> std::optional<std::string> {
                if (name == "ChangeCurrency") return why;
                return std::nullopt;
            };
    }
    void TearDown() override {
        SetPaymentsRefused(false);
        LiveChallenge::TearDown();
    }
};
TEST_F(ChallengeWithRefusedPaymentTest, DoesNotBegin) {
    const int coins = S::GetUserCurrency();
    CarryOutSteps("tap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\npause 0.5");
    SetPaymentsRefused(true, "Unavailable"); // after this error, the game repeats the request several times before it gives up
    CarryOutSteps(
        "tap LiveChallenge/Play\nwait \"ONE MOMENT\"\nwait \"ENTRY FEE\"\ngone \"ONE MOMENT\"\ntap GENERIC_DB/Ok\npause 0.5\n"
        "expect \"A TRY COSTS\"");
    EXPECT_FALSE(Game->m_CurrentLiveOpsChallengeManager);
    SetPaymentsRefused(false);
    CarryOutSteps("tap LiveChallenge/Play");
    GoToFirstBall();
    const auto series = Game->m_CurrentLiveOpsChallengeManager;
    const int fee = series->GetSoftCurrencyBet(series->m_CurrentMatchId);
    EXPECT_EQ(S::GetUserCurrency(), coins - fee);
    EndMatch(false);
    SetPaymentsRefused(true);
    CarryOutSteps("tap \"RETRY\"\nwait \"NOT PAID\"\ntap GENERIC_DB/Ok\npause 0.5\nexpect \"RETRY\"");
    SetPaymentsRefused(false);
    // The payment succeeds, but the game is closed before the match has loaded.
    series->PayEntryFee(series->m_CurrentMatchId, fee, false, [](bool) {});
    AdvanceTime(1);
    EXPECT_EQ(S::GetUserCurrency(), coins - 2 * fee);
    S::DeductUserCurrency(S::GetUserCurrency()); // he has spent the rest elsewhere
    AdvanceTime(1);
    EXPECT_TRUE(series->DeductBetAmountForSelectedMatchEntry(series->m_CurrentMatchId));
    AdvanceTime(1);
    EXPECT_EQ(S::GetUserCurrency(), 0);
}
// On a poor line the user looks at something else while he waits for the answer.
TEST_F(ChallengeWithRefusedPaymentTest, IsTriedAgainByWhoHidesTheGameMeanwhile) {
    CarryOutSteps("tap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\npause 0.5\ntap LiveChallenge/Play");
    GoToFirstBall();
    EndMatch(false);
    SetPaymentsRefused(true);
    ServiceRequestQueue::AreResponsesDelayed = true;
    CarryOutSteps("tap \"RETRY\"\nwait \"ONE MOMENT\"");
    Engine::NotifyAppPaused(true);
    Engine::NotifyAppPaused(false);
    ServiceRequestQueue::AreResponsesDelayed = false;
    CarryOutSteps("wait \"NOT PAID\"\ntap \"OK\"\nwait \"RETRY\"\npause 1");
    SetPaymentsRefused(false);
    CarryOutSteps("tap \"RETRY\"");
    GoToFirstBall();
    EndMatch(true);
}
TEST_F(ChallengeWithRefusedPaymentTest, CountsThePrizeUpFromWhatTheUserHad) {
    CarryOutSteps("tap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\npause 0.5\ntap LiveChallenge/Play");
    GoToFirstBall();
    const auto series = Game->m_CurrentLiveOpsChallengeManager;
    const int coins = S::GetUserCurrency(), reward = series->GetSoftCurrencyReward(series->m_CurrentMatchId);
    SetPaymentsRefused(true, "Unavailable");
    EndMatch(true);
    CarryOutSteps("tap \"COLLECT\"");
    const auto purse = UIManager::Instance()->GcParticle->Get<CoinParticlePlacementController>();
    EXPECT_NEAR(std::stoi(purse->m_PurseText->Text), coins, reward / 2);
    AdvanceTime(purse->animDuration);
    EXPECT_EQ(purse->m_PurseText->Text, std::to_string(coins + reward));
}
TEST_F(ChallengeWithRefusedPaymentTest, OfTheVaultStaysLocked) {
    const int cash = S::GetUserPremiumCurrency();
    CarryOutSteps("tap \"CAREER AND MORE\"\npause 0.7\ntap \"THE VAULT\"\nwait \"HARBOUR DAYS\"\npause 1\ntap \"HARBOUR DAYS\"\n"
                  "wait \"IF YOU WIN\"\npause 0.5\ntap \"UNLOCK\"\nwait \"UNLOCK THIS MATCH?\"\npause 0.3");
    SetPaymentsRefused(true);
    CarryOutSteps("tap \"YES\"\nwait \"NOT BOUGHT\"\ntap GENERIC_DB/Ok\npause 0.5\nexpect \"UNLOCK\"");
    // Payment and unlocking are a single request, so a failing SetUserData must not matter.
    SimulatedBackendFault = [](std::string_view name) -> std::optional<std::string> {
        if (name == "SetUserData") return "NoRoom";
        return std::nullopt;
    };
    CarryOutSteps("tap \"UNLOCK\"\nwait \"UNLOCK THIS MATCH?\"\npause 0.3\ntap \"YES\"\npause 0.7\nexpect Info/Start \"PLAY\"");
    EXPECT_LT(S::GetUserPremiumCurrency(), cash);

    // The user pays for another match, but the response is lost. A third match is unlocked before the game finds out about that.
    const auto unlock = [](const std::string& match) {
        return "pause 0.3\ntap " + match + "\npause 0.3\ntap \"UNLOCK\"\nwait \"UNLOCK THIS MATCH?\"\npause 0.3\ntap \"YES\"\n";
    };
    SimulatedBackendFault = [](std::string_view name) -> std::optional<std::string> {
        if (name == "UserData") return "Unavailable";
        if (name == "ChangeCurrency") return "ResponseLost";
        return std::nullopt;
    };
    CarryOutSteps(unlock("s0m2") + "wait \"NOT BOUGHT\"\npause 8\ntap GENERIC_DB/Ok");
    SimulatedBackendFault = nullptr;
    CarryOutSteps(unlock("s0m3") + "pause 10");
    std::string unlocked;
    Service<Backend>().UserData({}).Then([&](const auto& task) {
        for (const auto& [key, value] : task.Result().Value)
            if (key.starts_with("ZRTVaultUnlocked_")) unlocked += key.substr(key.rfind('_') + 1) + ' ';
        EXPECT_EQ(task.Result().Value.at("ZRTVaultUnlocked"), R"(["s0m1","s0m3"])") << "older versions read only this list";
    });
    AdvanceTime(0.5f);
    EXPECT_EQ(unlocked, "s0m1 s0m2 s0m3 ");
    CarryOutSteps("tap s0m2\npause 0.3\nexpect Info/Start \"PLAY\"");
}

TEST(LiveChallengeBalls, AreReadUntilTheFirstMistake) {
    const std::string head = "id,row,column,spin,speed,no ball,wide,outcome\n", good = "a,4,3,0,138.5,False,TRUE,wide\n";
    const struct {
        std::string Text;
        size_t Balls;
        bool IsReadWithoutProblem;
    } cases[] = {{"", 0, true},
                 {head, 0, true},
                 {head + good + good, 2, true},
                 {head + good + "b,4,7,0,130,False,False,1\n" + good, 1, false},
                 {head + "b,four,3,0,130,False,False,1\n", 0, false},
                 {head + "b,4,3,0,130,no,False,1\n", 0, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Text);
        std::string problem;
        const auto balls = LiveChallengeManager::ReadBalls(c.Text, problem);
        EXPECT_EQ(balls.size(), c.Balls);
        EXPECT_EQ(problem.empty(), c.IsReadWithoutProblem);
        if (!balls.empty()) EXPECT_TRUE(balls[0].isWide && !balls[0].isNoball && balls[0].speed == 138.5f);
    }
}

TEST(LiveChallengeBalls, AreEnoughForWhatIsLeftOfTheInnings) {
    const auto list = Assets::ReadFile(Assets::AssetFolder() + "/backend/title/LiveChallengeMatchData.json").value();
    int scripts = 0;
    for (const auto& file : std::filesystem::directory_iterator(Assets::AssetFolder() + "/backend/title")) {
        const std::string name = file.path().stem(), key = "LiveChallengeAIBallData_";
        if (!name.starts_with(key)) continue;
        SCOPED_TRACE(name);
        std::string problem;
        EXPECT_GE(LiveChallengeManager::ReadBalls(*Assets::ReadFile(file.path()), problem).size(), 12);
        EXPECT_EQ(problem, "");
        EXPECT_NE(list.find("\"" + name.substr(key.size()) + "\""), list.npos) << "no challenge is called so";
        ++scripts;
    }
    EXPECT_GT(scripts, 0);
}
