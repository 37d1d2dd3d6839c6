// The match of the day on several dates, from its tile to the reward and back to the menu.
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "economy/Catalog.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "liveops/LiveChallengeManager.h"
#include "match_screens/CNewWinLosePage.h"
#include "menus/UnfinishedMatches.h"
#include "modes/ChaptersConfig.h"
#include "modes/MatchOfTheDayManager.h"
#include "modes/ScriptedMatches.h"
#include "platform/accounts/ContentDateResolver.h"
#include "platform/assets/Assets.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/PlatformServices.h"
#include "tournaments/TournamentEnums.h"

#include <numeric>

using Status = CWorldTourTeam_EMatchStatus;

class MatchOfTheDay : public ScriptedMatches {
protected:
    Ref<MatchOfTheDayManager> Today;
    void SetUp() override {
        WholeMatch::SetUp();
        Today = FindFirstInScenes<MatchOfTheDayManager>();
        ASSERT_TRUE(Today);
    }
    void Begin() {
        CarryOutSteps("tap \"MATCH OF THE DAY\"\nwait \"YOU PLAY\"\npause 0.5\ntap \"PLAY\"\nwait \"HEADS\"");
        Game->TossPlayerSelectedBattingCallback();
        PlayUntil(AreControlsShown);
        ASSERT_EQ(Game->m_CurrentLiveOpsChallengeManager.Get(), Today.Get());
    }
    static void GoToNextDay() { MoveClock(1); }
    static void MoveClock(int days) {
        setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + days * 86400).c_str(), true);
    }
    static bool AreControlsShown() { return Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE); }
    void SkipToSecondInnings() {
        Score->BattingSide()->m_TotalScore = 30; // more runs than one ball can bring
        Score->BowlingSide()->m_BallsBowled = static_cast<int16_t>(S::MaxBallToLoopAGame - 1);
        PlayUntil([] { return S::ECurrentInning == CGameSettings_EMatchInnings::SecondInning && AreControlsShown(); });
    }
    // Sets the score as if the last ball had been played. The user's team may be the one that bats or the one that bowls.
    void SetDecidedScore(bool isWon) {
        SkipToSecondInnings();
        const bool bats = S::IsPlayerBatting;
        auto& batting = *Score->BattingSide();
        if (isWon == bats)
            batting.m_TotalScore = static_cast<int16_t>(Score->GetTargetScore() + 1);
        else
            Score->BowlingSide()->m_BallsBowled = static_cast<int16_t>(S::MaxBallToLoopAGame - 1);
    }
    void EndMatch(bool isWon) {
        SetDecidedScore(isWon);
        PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
        AdvanceTime(2);
    }
    void ReturnToMenu() {
        PlayUntil([] {
            if (const auto page = Shown(Page::RESULT_PAGE)) page.As<CNewWinLosePage>()->ResultClickSkipCallback();
            return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE));
        });
        AdvanceTime(2);
    }
};

TEST_F(MatchOfTheDay, PaysOnceForEachDay) {
    const int before = S::GetUserCurrency(), reward = S::m_Reward_Win_MatchOfTheDay;
    ASSERT_GT(reward, 0);
    const std::string first = S::Match_Of_The_Day_Match_Id;
    Begin();
    EndMatch(false);
    EXPECT_NE(Score->MatchResult, Status::WIN);
    ReturnToMenu();
    EXPECT_EQ(S::GetUserCurrency(), before);

    Begin(); // a lost match can be played again
    EndMatch(true);
    EXPECT_EQ(Score->MatchResult, Status::WIN);
    ReturnToMenu();
    EXPECT_EQ(S::GetUserCurrency(), before + reward);
    CarryOutSteps("expect Day \"CLAIMED\"\ntap Shield/Claimed\nwait Panel/Ok\nexpect Panel \"Reward Claimed\"\ntap \"OK\"");

    // The next day has another match. Setting the clock back must not pay a second reward.
    const auto reopen = [this](int64_t days) {
        Game->m_TodayDate.Seconds += days * 24 * 60 * 60;
        CarryOutSteps("tap Settings\nwait \"GRAPHICS\"\ntap Back\nwait \"MATCH OF THE DAY\"\npause 1");
    };
    reopen(1);
    EXPECT_NE(S::Match_Of_The_Day_Match_Id, first);
    const int next = S::m_Reward_Win_MatchOfTheDay;
    CarryOutSteps("expect Day/Reward \"" + std::to_string(next) + "\"");
    Today->PayRewardOnce();
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == before + reward + next; }, 3));
    reopen(-1);
    EXPECT_EQ(S::Match_Of_The_Day_Match_Id, first);
    CarryOutSteps("expect Day \"CLAIMED\"");
    EXPECT_EQ(S::GetUserCurrency(), before + reward + next);
}

// The user may leave during the celebration and return on another day, so the reward must be paid before it.
TEST_F(MatchOfTheDay, PaysBeforeTheyCelebrate) {
    const int before = S::GetUserCurrency(), reward = S::m_Reward_Win_MatchOfTheDay;
    Begin();
    SetDecidedScore(true);
    PlayUntil([] { return S::bMatchEnded; });
    AdvanceTime(1);
    EXPECT_FALSE(Shown(Page::RESULT_PAGE));
    EXPECT_EQ(S::GetUserCurrency(), before + reward);
}

TEST_F(MatchOfTheDay, GoesOnWhereItWasLeft) {
    Begin();
    SkipToSecondInnings();
    PlayUntil([&] { return Score->GetTotalBalls() > 0 && AreControlsShown(); });
    const int score = Score->GetTotalScore();
    Game->SetupMatchExit();
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 60));
    CarryOutSteps("pause 1\ntap \"MATCH OF THE DAY\"\nwait \"GO ON\"\ntap \"GO ON\"");
    ASSERT_TRUE(WaitUntil(AreControlsShown, 60));
    EXPECT_EQ(Score->GetTotalScore(), score);
    Score->BattingSide()->m_TotalScore = static_cast<int16_t>(Score->GetTargetScore() + 1);
    const bool isWon = S::IsPlayerBatting;
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_EQ(Today->m_MatchStatus, isWon ? Status::WIN : Status::LOSE) << "its end is not told to the day";
}

TEST_F(MatchOfTheDay, CannotGoOnAfterItsDay) {
    Begin();
    SkipToSecondInnings();
    PlayUntil([&] { return Score->GetTotalBalls() > 0 && AreControlsShown(); });
    const auto leave = [this](const char* question) {
        CarryOutSteps(std::string("tap Pause\nwait \"QUIT MATCH\"\npause 0.5\ntap \"QUIT MATCH\"\nexpect Quit \"") + question +
                      "\"");
    };
    leave("You can go on with it later.");
    CarryOutSteps("pause 0.5\ntap \"STAY\"\npause 0.5");
    PlayUntil(AreControlsShown);
    GoToNextDay();
    leave("Do you want to give this up?");
    CarryOutSteps("pause 0.5\ntap \"QUIT\"\nwait \"MATCH OF THE DAY\"\ngone \"YOUR MATCH WAITS\"");
}

TEST_F(MatchOfTheDay, IsOfferedInTheMenuUntilItsDayEnds) {
    Begin();
    SkipToSecondInnings();
    CarryOutSteps(
        "tap Pause\nwait \"QUIT MATCH\"\npause 0.5\ntap \"QUIT MATCH\"\npause 0.5\ntap \"QUIT\"\nwait \"YOUR MATCH WAITS\"");
    GoToNextDay(); // while the menu is open
    CarryOutSteps("gone \"YOUR MATCH WAITS\"");
}

TEST_F(MatchOfTheDay, IsInTheMenuAfterALongSleep) {
    MoveClock(40); // the menu knows the matches of a month
    AdvanceTime(3);
    CarryOutSteps("expect Today/Day \"MATCH OF THE DAY\"\nexpect Today/Live \"LIVE CHALLENGE\"");
}

TEST_F(MatchOfTheDay, IsPaidForTheDayOnWhichItBegan) {
    CarryOutSteps("tap \"MATCH OF THE DAY\"\nwait \"YOU PLAY\"\npause 0.5");
    const std::string yesterday = Today->m_CurrentSkillMatchData->MatchId;
    GoToNextDay(); // while the page is open
    AdvanceTime(1);
    EXPECT_NE(Today->m_CurrentSkillMatchData->MatchId, yesterday);
    CarryOutSteps("tap Back\nwait \"QUICK MATCH\"\npause 0.5");
    int coins = S::GetUserCurrency();
    for (int day = 0; day < 2; ++day) {
        Begin();
        if (day == 0) GoToNextDay(); // while the match waits
        AdvanceTime(1);
        const int reward = Today->GetReward();
        EndMatch(true);
        ReturnToMenu();
        EXPECT_EQ(S::GetUserCurrency(), coins += reward);
    }
    CarryOutSteps("expect Day \"CLAIMED\"");
}

TEST_F(MatchOfTheDay, CanGoOnInAnAmericanEveningWithoutANetwork) {
    setenv("TZ", "EST5", true);
    tzset();
    const int64_t ahead = std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + 14 * 3600; // two in the night in Greenwich
    setenv("CRICKET_CLOCK_AHEAD", std::to_string(ahead).c_str(), true);
    SimulatedBackendFault = [](std::string_view request) {
        return request == "Now" ? std::optional<std::string>("Unavailable") : std::nullopt;
    };
    Game->RefreshTodayDate({});
    AdvanceTime(0.5f);
    Begin();
    SkipToSecondInnings();
    EXPECT_TRUE(UnfinishedMatches::IsCurrentMatchKept());
    SimulatedBackendFault = nullptr;
}

// The payment failed, or the game was closed after the match: the reward is paid once, when the menu opens again.
TEST_F(MatchOfTheDay, PaysLaterWhatCouldNotBePaid) {
    const int coins =
        S::GetUserCurrency() + PlatformServices::Instance()->Catalog()->GetCatalogItemByItemID("MOTDR_10")->BundledAmount("GC");
    Preferences::Set("MatchOfTheDayRewards", R"([{"Day": "2026-01-02", "ItemId": "MOTDR_10", "IsPaid": false}])");
    for (int i = 0; i < 2; ++i) {
        CarryOutSteps("tap Settings\nwait \"GRAPHICS\"\ntap Back\nwait \"MATCH OF THE DAY\"\npause 1");
        EXPECT_EQ(S::GetUserCurrency(), coins);
    }
    // Today's reward can still be won.
    CarryOutSteps("expect Day/Reward \"" + std::to_string(S::m_Reward_Win_MatchOfTheDay) + "\"");
}

TEST_F(MatchOfTheDay, LetsOneChooseTheSide) {
    CarryOutSteps("tap \"MATCH OF THE DAY\"\nwait \"YOU PLAY\"\npause 0.5");
    const int own = Today->GetUserTeamID(), other = Today->GetOpponentTeamID();
    CarryOutSteps("tap \"SWAP SIDES\"\ntap \"PLAY\"\nwait \"HEADS\"");
    EXPECT_EQ(Game->UserTeamID(), other);
    EXPECT_EQ(S::OppoTeamID(), own);
    EXPECT_EQ(S::MaxBallToLoopAGame, Today->GetOvers() * S::m_ballsPerOver);
}

TEST_F(MatchOfTheDay, IsAnotherOneEveryDayOfAMonth) {
    const auto text = Assets::ReadFile(Assets::AssetFolder() + "/backend/title/MatchOfTheDayMatchData.json");
    std::set<std::string> stories;
    for (int day = 0; day < 30; ++day) {
        Today->Initialize(ContentDateResolver::ExpandRepeatedDates(Game->m_TodayDate, *text));
        Today->SetCurrentMatchOfTheDay();
        ASSERT_TRUE(Today->m_CurrentSkillMatchData) << Game->m_TodayDate.Format("dd-MM-yyyy");
        EXPECT_TRUE(Today->CanSwapSides()) << "no whole match on " << Game->m_TodayDate.Format("dd-MM-yyyy");
        stories.insert(Today->m_CurrentSkillMatchData->MatchDescription);
        Game->m_TodayDate.Seconds += 24 * 60 * 60;
    }
    EXPECT_EQ(stories.size(), 30u);
    const auto challenges = FindFirstInScenes<LiveChallengeManager>();
    EXPECT_EQ(std::gcd(Today->m_ListOfSkillMatches.size(), challenges->m_ListOfSkillMatches.size()), 1u)
        << "it meets the same live challenge each month";
}
