// Weekly goals: which week is current, what counts, which progress is saved, and that each reward is paid once.
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeamManagement.h"
#include "data/DataManager.h"
#include "data/QWPlayerData.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "liveops/WeeklyGoalsManager.h"
#include "liveops/WeeklyGoalsUI.h"
#include "match/WholeMatch.h"
#include "platform/core/Describe.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "scoring/AutoPlaySim.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "services/PlatformServices.h"

namespace {
DateTime ParseDateTime(const char* text) { return *DateTime::Parse(text, WeeklyGoalsManager::DatePattern); }
std::string CreateWeekJson(const char* start, const char* end, const std::string& goals) {
    return std::string(R"({"startDateUTC":")") + start + R"(","endDateUTC":")" + end + "\"" + goals + "}";
}
const std::string PlayThreeMatchesGoalJson =
    R"(,"general_PlayTotalMatches":{"goalID":"a","rewardID":"WG_1","totalMatchesToPlay":3})";
const std::string WinTwoMatchesGoalJson = R"(,"general_WinTotalMatches":{"goalID":"b","rewardID":"WG_2","totalMatchesToWin":2})";
const std::string GoalWithDuplicateIdJson =
    R"(,"general_WinTotalMatches":{"goalID":"a","rewardID":"WG_2","totalMatchesToWin":2})";
} // namespace

class WeeklyGoals : public WholeMatch {
protected:
    Ref<WeeklyGoalsManager> Goals;
};

TEST_F(WeeklyGoals, OfTheWeekThatRunsAreTaken) {
    const std::string first = CreateWeekJson("01-03-2027 00:00:00", "08-03-2027 00:00:00", PlayThreeMatchesGoalJson),
                      second = CreateWeekJson("05-03-2027 00:00:00", "12-03-2027 00:00:00", WinTwoMatchesGoalJson);
    const struct {
        std::string Document;
        const char* Now;
        std::vector<std::string> Goals;
    } cases[] = {
        {"[" + first + "," + second + "]", "02-03-2027 10:00:00", {"a"}},
        // if two weeks overlap, the later one in the list applies
        {"[" + first + "," + second + "]", "06-03-2027 10:00:00", {"b"}},
        {"[" + first + "]", "01-03-2027 00:00:00", {}},
        {"[" + first + "]", "08-03-2027 00:00:00", {}},
        {"[" + CreateWeekJson("1 March", "8 March", PlayThreeMatchesGoalJson) + "]", "02-03-2027 10:00:00", {}},
        {"[" + CreateWeekJson("01-03-2027 00:00:00", "08-03-2027 00:00:00", PlayThreeMatchesGoalJson + GoalWithDuplicateIdJson) +
             "]",
         "02-03-2027 10:00:00",
         {"a"}},
        {"[{", "02-03-2027 10:00:00", {}},
        {"", "02-03-2027 10:00:00", {}}};
    const auto manager = SceneObject::Create("Goals")->Add<WeeklyGoalsManager>();
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Document + " on " + c.Now);
        EXPECT_EQ(manager->InitializeData(c.Document, ParseDateTime(c.Now)), !c.Goals.empty());
        std::vector<std::string> ids;
        for (const auto& goal : manager->weeklyGoals) ids.push_back(goal->goalID);
        EXPECT_EQ(ids, c.Goals);
    }
}

TEST(WeeklyGoalsTime, IsToldInTheTwoGreatestUnits) {
    EXPECT_EQ(WeeklyGoalsUI::FormatTimeLeft(2 * 86400 + 5 * 3600 + 59), "02 D : 05 HR");
    EXPECT_EQ(WeeklyGoalsUI::FormatTimeLeft(3600 + 4 * 60), "01 HR : 04 MIN");
    EXPECT_EQ(WeeklyGoalsUI::FormatTimeLeft(59 * 60 + 7), "59 MIN : 07 SEC");
}

TEST_F(WeeklyGoals, CountInAMatchAndArePaidOnce) {
    Goals = WeeklyGoalsManager::Instance;
    ASSERT_TRUE(Goals && Goals->initialized) << "no week runs today";
    const DateTime now = DateTime::Utc();
    const std::string start = DateTime{now.Seconds - 86400}.Format(WeeklyGoalsManager::DatePattern),
                      end = DateTime{now.Seconds + 86400}.Format(WeeklyGoalsManager::DatePattern);
    const std::string week = "[" +
                             CreateWeekJson(start.c_str(), end.c_str(),
                                            R"(,"general_PlayTotalMatches":{"goalID":"a","rewardID":"WG_1","totalMatchesToPlay":1}
        ,"general_BowlTotalOvers":{"goalID":"b","rewardID":"WG_2","totalOversToBowl":2}
        ,"teamBased_ScoreTotalRuns":{"goalID":"c","rewardID":"WG_3","teamName":")" +
                                                OwnTeamName() +
                                                R"(","totalRunsToScore":500}
        ,"teamBased_PlayAgainstTeam":{"goalID":"d","rewardID":"WG_4","teamName":"nobody","totalMatchesToPlay":1})") +
                             "]";
    // Creates the manager again, as if the game had been restarted.
    const auto begin = [&] {
        DestroyNow(Ref<SceneObject>(&Goals->Object()));
        Goals = SceneObject::Create("Goals")->Add<WeeklyGoalsManager>();
        ASSERT_TRUE(Goals->InitializeData(week, now));
        Goals->initialized = true;
        for (const auto& goal : Goals->weeklyGoals) goal->Initialize();
        Goals->PullProgressFromServer();
    };
    const auto counts = [&] {
        std::vector<int> counts;
        for (const auto& goal : Goals->weeklyGoals) counts.push_back(goal->progressCount);
        return counts;
    };
    begin();
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    CBallDataVO four;
    four.m_RunsScored = 4;
    const auto mode = std::exchange(Game->CurrentGameMode, CGameFSM_EGameMode::Nets);
    Goals->OnAutoPlayBallSimulated(four); // balls in the nets do not count
    Game->CurrentGameMode = mode;
    PlayUntilAIChase();
    const int runs = Score->m_UserMatchData->m_TotalScore;
    begin();
    EXPECT_EQ(counts(), (std::vector{0, 0, runs, 0})) << "the game may be closed after any over";
    Score->m_UserMatchData->m_TotalScore = 200; // keeps the user's team ahead, so that the whole over is bowled
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_EQ(counts(), (std::vector{1, 1, runs, 0})) << "also if he closes the game here";
    PlayToTheEnd();
    AdvanceTime(1);
    EXPECT_EQ(counts(), (std::vector{1, 1, runs, 0}));

    General_WinByWickets byWickets;
    byWickets.winByWickets = 7;
    byWickets.Initialize();
    Score->m_OpponentMatchData->m_TotalScore = 200;
    Score->m_UserMatchData->m_TotalWickets = 3;
    // The user loses, ties and wins, each time with as many wickets left as the goal asks for.
    for (const int16_t total : {int16_t(0), int16_t(200), int16_t(201)}) {
        Score->m_UserMatchData->m_TotalScore = total;
        static_cast<WeeklyGoal&>(byWickets).OnBallResetDone();
        EXPECT_EQ(byWickets.progressCount, total > 200) << total;
    }

    begin();
    EXPECT_EQ(counts(), (std::vector{1, 1, runs, 0})) << "after a restart";
    const int coins = S::GetUserCurrency(), reward = Goals->GetRewardGC("WG_1");
    for (const char* id : {"WG_1", "WG_1", "WG_2", "WG_4"}) Goals->ClaimReward(id);
    ASSERT_TRUE(WaitUntil([&] { return S::GetUserCurrency() > coins; }, 5));
    begin();
    Goals->ClaimReward("WG_1");
    AdvanceTime(1);
    EXPECT_EQ(S::GetUserCurrency(), coins + reward);
}

TEST_F(WeeklyGoals, AreStillThereAfterAWrongDate) {
    const DateTime now = DateTime::Utc();
    // Creates the manager as on a device whose date is `weeksAhead` weeks ahead, and returns the loaded progress.
    const auto counted = [&](int weeksAhead) {
        DestroyNow(Ref<SceneObject>(&WeeklyGoalsManager::Instance->Object()));
        Goals = SceneObject::Create("Goals")->Add<WeeklyGoalsManager>();
        const auto day = [&](int days) {
            return DateTime{now.Seconds + (weeksAhead * 7 + days) * 86400}.Format(WeeklyGoalsManager::DatePattern);
        };
        EXPECT_TRUE(Goals->InitializeData(
            "[" +
                CreateWeekJson(day(-3).c_str(), day(4).c_str(),
                               R"(,"general_PlayTotalMatches":{"goalID":"a","rewardID":"WG_1","totalMatchesToPlay":9})") +
                "]",
            DateTime{now.Seconds + weeksAhead * 7 * 86400}));
        Goals->initialized = true;
        Goals->weeklyGoals.front()->Initialize();
        Goals->PullProgressFromServer();
        return Goals->weeklyGoals.front()->progressCount;
    };
    EXPECT_EQ(counted(0), 0);
    Goals->weeklyGoals.front()->UpdateProgress(4);
    Goals->PushProgressToServer();
    EXPECT_EQ(counted(1), 0);
    Goals->weeklyGoals.front()->UpdateProgress(1);
    Goals->PushProgressToServer();
    EXPECT_EQ(counted(0), 4);
    EXPECT_EQ(counted(1), 1) << "nobody knows which of the two dates was the wrong one";
    EXPECT_EQ(counted(2), 0) << "a week that is over does not go on";
}

TEST_F(WeeklyGoals, FollowThoseOfLastWeekInAGameThatStaysOpen) {
    Goals = WeeklyGoalsManager::Instance;
    const std::string last = Goals->weeklyGoals.front()->goalID;
    const int coins = S::GetUserCurrency(), reward = Goals->weeklyGoals.front()->rewardGC;
    Preferences::Set(last, 1000); // counted in a match
    setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + 7 * 86400).c_str(), true);
    CarryOutSteps(
        "wait \"GOALS YOU REACHED\"\npause 0.5\ntap \"COLLECT\"\npause 1\ntap Header/Right/Goals\nexpect Goals/Panel/Left \"D\"");
    EXPECT_EQ(S::GetUserCurrency(), coins + reward);
    EXPECT_NE(Goals->weeklyGoals.front()->goalID, last);
    Goals->weeklyGoals.front()->UpdateProgress(1);
    Goals->PushProgressToServer();
    DestroyNow(Ref<SceneObject>(&Goals->Object()));
    Goals = SceneObject::Create("Goals")->Add<WeeklyGoalsManager>();
    Goals->OnMainMenuActivated();
    EXPECT_EQ(Goals->weeklyGoals.front()->progressCount, 1) << "after the next start";
}

TEST_F(WeeklyGoals, StayTheSameUntilAMatchIsOver) {
    Goals = WeeklyGoalsManager::Instance;
    const DateTime end = Goals->endDate;
    BatInMatchOf(1);
    setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + 7 * 86400).c_str(), true);
    Game->RefreshTodayDate({}); // as after a match of the daily cup
    AdvanceTime(1);
    EXPECT_EQ(Goals->endDate, end);
    SimulatedBackendFault = [](std::string_view request) { // the device's own clock must do
        return request == "Now" ? std::optional<std::string>("Unavailable") : std::nullopt;
    };
    Game->SetupMatchExit();
    EXPECT_TRUE(WaitUntil([&] { return Shown(Page::MAIN_MENU_PAGE) && Goals->endDate > end; }, 60));
    SimulatedBackendFault = nullptr;
}

TEST_F(WeeklyGoals, OfLastWeekArePaidTheNextTimeTheMenuIsSeen) {
    for (const std::string week : {"14-12-2020", "21-12-2020"}) { // the same goals pay again in another week
        Goals = WeeklyGoalsManager::Instance;
        const int coins = S::GetUserCurrency();
        PlatformServices::Instance()->SetUserData(WeeklyGoalsManager::PROGRESS_DATA_KEY,
                                                  R"({"endDate":")" + week + R"( 00:00:00","goals":[
                {"goalID":"w","rewardID":"WG_2","rewardClaimed":false,"progressCount":3},
                {"goalID":"x","rewardID":"WG_2","rewardClaimed":false,"progressCount":3},
                {"goalID":"y","rewardID":"WG_3","rewardClaimed":true,"progressCount":3},{"goalID":"z","progressCount":1}]})");
        AdvanceTime(0.5f);
        DestroyNow(Ref<SceneObject>(&Goals->Object()));
        Goals = SceneObject::Create("Goals")->Add<WeeklyGoalsManager>();
        Goals->OnMainMenuActivated();
        SimulatedBackendFault = [](std::string_view request) -> std::optional<std::string> {
            if (request == "Buy") return "Unavailable";
            return std::nullopt;
        };
        CarryOutSteps("wait \"GOALS YOU REACHED\"\nexpect \"600\"\ntap \"COLLECT\"\npause 1");
        EXPECT_EQ(S::GetUserCurrency(), coins);
        SimulatedBackendFault = nullptr;
        EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins + 1200; }, 15))
            << "it is owed, whatever the account answers first";
        EXPECT_EQ(Goals->CountUnclaimedRewards(), 0);
        EXPECT_FALSE(Goals->showRewardPopUp);
    }
}

TEST_F(WeeklyGoals, CountSimulatedBallsLikePlayedOnes) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 60;
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    General_BatTotalOvers overs;
    overs.totalOversToBat = 5;
    TeamBased_HitBoundaries boundaries;
    boundaries.teamName = CQBTeamManagement::NameOfTeam(Game->UserTeamID());
    boundaries.totalBoundariesToHit = 50;
    for (WeeklyGoal* goal : {static_cast<WeeklyGoal*>(&overs), static_cast<WeeklyGoal*>(&boundaries)}) {
        goal->Initialize();
        AutoPlaySim::BallSimulatedEvent.Add(Game, [goal](const CBallDataVO& ball) { goal->OnAutoPlayBallSimulated(ball); });
    }
    const auto sim = std::make_shared<AutoPlaySim>(Score->BattingSide(), Score->BowlingSide(), 10);
    const auto always = [](auto& odds, int only) { odds = {{static_cast<int16_t>(only), 1}}; };
    always(sim->BallTypeProbabilty, static_cast<int>(CGameSettings_EBallType::NORMAL_BALL));
    always(sim->WicketTypeProbabilty, static_cast<int>(CGameSettings_EWicketType::NOT_OUT));
    always(sim->RunProbabilty, 4);
    sim->SimulateAutoPlay(12, false);
    EXPECT_EQ(overs.progressCount, 2);
    EXPECT_EQ(boundaries.progressCount, 12);
}

// Online `UserTeamID` is the team of the room's master on both devices.
TEST_F(WeeklyGoals, CountTheOwnTeamOfBothOnlineUsers) {
    SetUpQuickMatch();
    const auto names = CQBTeamManagement::TeamNamesInMatch();
    TeamBased_PlayAsTeam own;
    own.teamName = names.Opponent;
    TeamBased_PlayAgainstTeam other;
    other.teamName = names.User;
    Game->CurrentGameMode = CGameFSM_EGameMode::Multiplayer;
    for (const bool isMaster : {true, false}) {
        S::isUserPlayerOfMultiplayer = isMaster;
        EXPECT_EQ(own.ProgressFrom(*Score), !isMaster);
        EXPECT_EQ(other.ProgressFrom(*Score), !isMaster);
    }
}

// Each team has two innings in a test match, and the wickets of both count.
TEST_F(WeeklyGoals, CountEveryWicketOfATestMatch) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    TeamBased_TakeTotalWickets goal;
    goal.teamName = CQBTeamManagement::NameOfTeam(Game->UserTeamID());
    Score->m_OpponentMatchData->m_TotalWickets = 8;
    EXPECT_EQ(goal.ProgressFrom(*Score), 8);
    Score->storeInningsData();
    Game->CurrentGameMode = CGameFSM_EGameMode::TestMatch;
    S::ECurrentInning = S::EMatchInnings::FourthInning;
    Score->ResetRecordsForThirdInnings();
    Score->m_OpponentMatchData->m_TotalWickets = 5;
    EXPECT_EQ(goal.ProgressFrom(*Score), 13);
}

// A goal for one player only counts the balls of this player, even after the user has renamed the player. An extra after a
// complete over must not count as a second over.
TEST_F(WeeklyGoals, OfOnePlayerCountForHimAlone) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    const auto side = Score->BattingSide();
    const int id = side->m_TeamData[3]->m_ModelPlayer->m_iID;
    Individual_ScoreRuns runs;
    runs.goalID = "runs";
    runs.playerName = DataManager::Instance()->GetPlayerDataById(id)->DisplayName;
    runs.totalRunsToScore = 50;
    General_BatTotalOvers overs;
    overs.totalOversToBat = 5;
    for (WeeklyGoal* goal : {static_cast<WeeklyGoal*>(&runs), static_cast<WeeklyGoal*>(&overs)}) goal->Initialize();
    const std::string of = " (" + side->m_TeamFullName + ")";
    EXPECT_EQ(runs.Text(), "Score 50 runs with " + runs.playerName + of);
    Preferences::Set(std::to_string(id), "Our Best");
    // A copy of the player's record reads the new name.
    side->m_TeamData[3]->m_ModelPlayer = std::make_shared<CQBModelPlayer>(*side->m_TeamData[3]->m_ModelPlayer);
    EXPECT_EQ(runs.Text(), "Score 50 runs with Our Best" + of);
    CBallDataVO four;
    four.m_RunsScored = 4;
    for (const int batsman : {id, side->m_TeamData[4]->m_ModelPlayer->m_iID}) {
        four.m_BatsmanId = batsman;
        runs.OnAutoPlayBallSimulated(four);
    }
    EXPECT_EQ(Preferences::Get("runs", 0), 4);

    Score->BowlingSide()->m_BallsBowled = 6;
    for (const auto type :
         {CGameSettings_EBallType::NORMAL_BALL, CGameSettings_EBallType::WIDE_BALL, CGameSettings_EBallType::NO_BALL}) {
        four.m_BallType = type;
        overs.OnAutoPlayBallSimulated(four);
        EXPECT_EQ(overs.progressCount, 1) << NameOf(type);
    }
}
