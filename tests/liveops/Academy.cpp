// The academy: how its tasks are unlocked, won and paid, and which progress is saved.
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "liveops/WeeklyGoalsManager.h"
#include "liveops/ZRTAcademyManager.h"
#include "match/CGameModuleHandler.h"
#include "modes/CheckCondition.h"
#include "modes/ScriptedMatches.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchScoreManager.h"
#include "services/PlatformServices.h"

using Tavmo::Framework::PlatformServices::PlatformServices;

class Academy : public ScriptedMatches {
protected:
    Ref<ZRTAcademyManager> Series;
    void SetUp() override {
        WholeMatch::SetUp();
        Series = FindFirstInScenes<ZRTAcademyManager>();
    }
    void OpenSeason() {
        CarryOutSteps(
            "tap \"CAREER AND MORE\"\npause 0.7\ntap \"ACADEMY\"\nwait \"NEXT DOOR\"\npause 1\ntap \"NEXT DOOR\"\nwait c0\npause "
            "0.5");
    }
    void GoToFirstBall() {
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::CAREERMODE_INSTRUCTION_PAGE)); }, 60));
        CarryOutSteps("tap Panel/Go");
    }
    void EndMatch(bool isWon) {
        DecideWithNextBall(*Series, isWon);
        const auto after = isWon ? Page::ZRT_ACADEMY_REWARD_POPUP : Page::ZRT_ACADEMY_NO_WATCH_AD_RETRY_POPUP;
        PlayUntil([&] { return static_cast<bool>(Shown(after)) || Shown(Page::ZRT_ACADEMY_SELECTION_PAGE); });
        AdvanceTime(1);
    }
};

TEST_F(Academy, IsLostTriedAgainWonAndPaidOnce) {
    const auto keep = [&](int coins) {
        S::DeductUserCurrency(S::GetUserCurrency() - coins);
        EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins; }, 5));
    };
    OpenSeason();
    const int fee = Series->GetSoftCurrencyBet("s0c0t0"), reward = Series->GetSoftCurrencyReward("s0c0t0");
    keep(2 * fee);
    CarryOutSteps("tap c0\nwait \"TASK 1/3\"\npause 0.5\ntap Info/Play");
    GoToFirstBall();
    EndMatch(false);
    CarryOutSteps("expect \"RETRY BY SPENDING : " + std::to_string(fee) + " COINS\"\ntap \"RETRY\"");
    GoToFirstBall();
    EndMatch(true);
    CarryOutSteps("expect \"X" + std::to_string(reward) +
                  "\"\ntap \"COLLECT\"\nwait c1\npause 1\ntap c0\nwait \"TASK 2/3\"\npause 0.5\ntap Info/Tasks/Task1\n"
                  "wait \"PLAY AGAIN\"\npause 0.3\ntap \"PLAY AGAIN\"");
    EXPECT_TRUE(Series->IsChallengeUnlocked("s0", "c1"));
    GoToFirstBall();
    EndMatch(true); // a second victory in the same task brings no reward
    EXPECT_TRUE(Shown(Page::ZRT_ACADEMY_SELECTION_PAGE));
    EXPECT_EQ(S::GetUserCurrency(), reward);
    Series->m_CurrentMatchId = "s0c0t1"; // the next task has a reward of its own
    Series->PayRewardOnce();
    const int both = reward + Series->GetSoftCurrencyReward("s0c0t1");
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == both; }, 3));
    const int next = Series->GetSoftCurrencyBet("s0c0t1");
    EXPECT_GT(next, 0);
    keep(next);
    EXPECT_TRUE(Series->DeductBetAmountForSelectedMatchEntry("s0c0t1"));
    AdvanceTime(0.5f);
    EXPECT_EQ(S::GetUserCurrency(), 0);
    EXPECT_FALSE(Series->DeductBetAmountForSelectedMatchEntry("s0c1t0"));
}

// The game was closed between payment and match, and the user plays other tasks first.
TEST_F(Academy, RemembersEachTaskThatIsPaid) {
    OpenSeason();
    Series->SaveMatchData("s0c0t0", [](bool) {}, [] {});
    AdvanceTime(0.5f);
    for (const char* task : {"s0c0t1", "s0c1t0"}) {
        Series->PayEntryFee(task, 50, false, [](bool) {});
        AdvanceTime(0.5f);
    }
    const auto play = [&](const char* task) {
        Series->m_CurrentMatchId = task;
        Series->StartMatch();
        GoToFirstBall();
        EndMatch(false);
        CarryOutSteps("tap \"LEAVE\"\nwait c0\npause 1");
    };
    const int coins = S::GetUserCurrency();
    play("s0c0t0");
    play("s0c1t0");
    CarryOutSteps("tap c0\nwait \"TASK 2/3\"\nexpect \"PAID\"\npause 0.5\ntap Info/Play");
    GoToFirstBall();
    EXPECT_EQ(S::GetUserCurrency(), coins);
    EXPECT_FALSE(Series->IsEntryFeePaid("s0c0t1"));
    EXPECT_FALSE(Series->IsEntryFeePaid("s0c1t0"));
}

TEST_F(Academy, SaysThatAVictoryIsBeingSaved) {
    OpenSeason();
    CarryOutSteps("tap c0\nwait \"TASK 1/3\"\npause 0.5\ntap Info/Play");
    GoToFirstBall();
    DecideWithNextBall(*Series, true);
    PlayUntil([] { return S::bMatchEnded; });
    ServiceRequestQueue::AreResponsesDelayed = true;
    CarryOutSteps("wait \"ONE MOMENT\"");
    ServiceRequestQueue::AreResponsesDelayed = false;
    CarryOutSteps("wait \"COLLECT\"");
}

// A task may end long before its last ball, when its goal is reached.
TEST_F(Academy, TasksCountAsMatchesOfTheWeek) {
    const auto played = std::make_shared<General_PlayTotalMatches>();
    const auto won = std::make_shared<General_WinTotalMatches>();
    played->totalMatchesToPlay = won->totalMatchesToWin = 5;
    for (const std::shared_ptr<WeeklyGoal>& goal : {std::shared_ptr<WeeklyGoal>(played), std::shared_ptr<WeeklyGoal>(won)}) {
        goal->Initialize();
        WeeklyGoalsManager::Instance->weeklyGoals.push_back(goal);
    }
    OpenSeason();
    CarryOutSteps("tap c0\nwait \"TASK 1/3\"\npause 0.5\ntap Info/Play");
    for (const bool isWon : {false, true}) {
        GoToFirstBall();
        EXPECT_FALSE(Series->m_SkillMatchConfig->GetCustomTargetConditionList().empty());
        EndMatch(isWon);
        EXPECT_EQ(played->progressCount, 1 + isWon);
        EXPECT_EQ(won->progressCount, isWon);
        if (!isWon) CarryOutSteps("tap \"RETRY\"");
    }
}

TEST_F(Academy, GoalsCountNoWicketThatFellBeforeATask) {
    const auto taken = std::make_shared<TeamBased_TakeTotalWickets>();
    taken->teamName = "India";
    taken->totalWicketsToTake = 30;
    taken->Initialize();
    WeeklyGoalsManager::Instance->weeklyGoals.push_back(taken);
    OpenSeason();
    Series->m_CurrentMatchId = "s0c0t2"; // in this task India bats second, and has already taken six wickets
    Series->StartMatch();
    GoToFirstBall();
    EndMatch(false);
    EXPECT_EQ(taken->progressCount, 0);
}

TEST_F(Academy, OpensTaskByTask) {
    OpenSeason();
    const auto open = [&] {
        std::string tasks;
        for (const auto& match : Series->m_ListOfSkillMatches)
            if (Series->IsTaskUnlocked(match->MatchId))
                tasks += match->MatchId + (Series->IsTaskCompleted(match->MatchId) ? "+ " : " ");
        return tasks;
    };
    int written = 0, wonBefore = 0;
    const auto win = [&](const char* task) {
        Series->SaveMatchData(task, [&](bool isWritten) { written += isWritten; }, [&] { ++wonBefore; });
        AdvanceTime(1);
        return open();
    };
    EXPECT_EQ(open(), "s0c0t0 ");
    EXPECT_EQ(win("s0c0t0"), "s0c0t0+ s0c0t1 s0c1t0 ");
    EXPECT_EQ(win("s0c0t1"), "s0c0t0+ s0c0t1+ s0c0t2 s0c1t0 ");
    EXPECT_EQ(win("s0c0t2"), "s0c0t0+ s0c0t1+ s0c0t2+ s0c1t0 ");
    EXPECT_TRUE(Series->IsChallengeCompleted("s0", "c0"));
    EXPECT_EQ(written, 3);
    EXPECT_EQ(win("s0c0t1"), open());
    EXPECT_EQ(wonBefore, 1);
    win("s0c1t0");
    EXPECT_TRUE(win("s0c2t0").ends_with("s0c3t0 ")) << "the last challenge opens, too";
    EXPECT_FALSE(Series->DeductBetAmountForSelectedMatchEntry("s0c0t1"));

    // Adding a season to the list must not change the progress in the old one.
    auto seasons = Series->m_SeasonData;
    seasons.push_back({"s9", "Later"});
    Series->m_SeasonData = seasons;
    Series->GetAcademyPlayedStatus();
    EXPECT_TRUE(Series->IsTaskCompleted("s0c0t2"));
    EXPECT_TRUE(Series->IsTaskUnlocked("s9c0t0"));
    EXPECT_FALSE(Series->IsTaskUnlocked("s9c0t1"));
    EXPECT_NE(PlatformServices::Instance()->GetUserData(Series->m_ProgressKey).find("s9c0t0"), std::string::npos);
}

TEST_F(Academy, GoesOnWhereItWasLeft) {
    OpenSeason();
    for (const char* task : {"s0c0t0", "s0c0t1"}) {
        Series->SaveMatchData(task, [](bool) {}, [] {});
        AdvanceTime(0.2f);
    }
    CarryOutSteps("tap c0\nwait \"TASK 3/3\"\npause 0.5\ntap Info/Play");
    GoToFirstBall();
    const int bowled = Score->GetTotalBalls();
    PlayUntil([&] { return Score->GetTotalBalls() > bowled && Shown(Page::BATTING_CONTROL_PAGE); });
    const int score = Score->GetTotalScore();
    Game->SetupMatchExit();
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 60));
    CarryOutSteps(
        "pause 1\ntap \"CAREER AND MORE\"\npause 0.7\ntap \"ACADEMY\"\nwait \"FAR COASTS\"\npause 1\ntap \"FAR COASTS\"\nwait "
        "\"THE FIRST BOAT\"\n" // this season opens without a question, because it has no unfinished match
        "pause 0.5\ntap Back\nwait \"NEXT DOOR\"\npause 1\ntap \"NEXT DOOR\"\nwait \"GO ON\"\ntap \"GO ON\"");
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); }, 60));
    EXPECT_EQ(Score->GetTotalScore(), score);
    DecideWithNextBall(*Series, true);
    PlayUntil([] { return static_cast<bool>(Shown(Page::ZRT_ACADEMY_REWARD_POPUP)); });
    EXPECT_TRUE(Series->IsChallengeCompleted("s0", "c0"));
    AdvanceTime(1);
    // The task is won, so the season must open without asking about an unfinished match.
    CarryOutSteps("tap \"COLLECT\"\nwait c1\npause 1\ntap Back\nwait \"FAR COASTS\"\npause 1\ntap \"NEXT DOOR\"\nwait c1");
}

// The progress of a task's goals is saved, whatever they count.
TEST_F(Academy, GoalsGoOnWhereTheyWereLeft) {
    OpenSeason();
    for (const char* task : {"s0c0t0", "s0c0t1", "s0c1t0", "s0c1t1", "s0c2t0", "s0c3t0", "s0c3t2"}) {
        SCOPED_TRACE(task);
        Series->m_CurrentMatchId = task;
        Series->StartMatch();
        GoToFirstBall();
        const auto isReady = [] { return Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE); };
        PlayUntil(isReady);
        const auto& goals = Series->m_SkillMatchConfig->GetCustomTargetConditionList();
        ASSERT_FALSE(goals.empty());
        int given = 1; // gives each counter another value, as if balls had been played
        for (const auto& goal : goals)
            for (int* count : static_cast<CheckCondition&>(*goal).SavedCounters()) *count = given++;
        const auto counts = Series->m_SkillMatchConfig->SavedCounters();
        CGameModuleHandler::Instance()->SavingLogic();
        Game->SetupMatchExit();
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 60));
        CarryOutSteps(
            "pause 1\ntap \"CAREER AND MORE\"\npause 0.7\ntap \"ACADEMY\"\nwait \"NEXT DOOR\"\npause 1\ntap \"NEXT DOOR\"\n"
            "wait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
        PlayUntil(isReady);
        EXPECT_EQ(Series->m_SkillMatchConfig->SavedCounters(), counts);
        EXPECT_TRUE(Series->m_HasCustomGoal);
        AdvanceTime(2);
        Game->SetupMatchExit();
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 60));
        CarryOutSteps(
            "pause 1\ntap \"CAREER AND MORE\"\npause 0.7\ntap \"ACADEMY\"\nwait \"NEXT DOOR\"\npause 1\ntap \"NEXT DOOR\"\n"
            "wait \"GO ON\"\npause 0.5\ntap \"NEW MATCH\"\nwait c0\npause 1");
    }
}

TEST(AcademyTasks, AreNamedByTheirPlace) {
    using Part = EMatchIdKeyParam;
    const struct {
        const char* Id;
        EMatchIdKeyParam Part;
        const char* Key;
        int Number;
    } cases[] = {{"s0c2t1", Part::Season, "s0", 0},
                 {"s0c12t1", Part::Challenge, "c12", 12},
                 {"s10c2t3", Part::Task, "t3", 3},
                 {"sc4", Part::Season, "", 0},
                 {"", Part::Task, "", 0}};
    for (const auto& c : cases) {
        EXPECT_EQ(ZRTAcademyManager::GetKeyFromMatchId(c.Id, c.Part), c.Key);
        EXPECT_EQ(ZRTAcademyManager::GetKeyIndexFromMatchId(c.Id, c.Part), c.Number);
    }
}
