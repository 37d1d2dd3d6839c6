// The daily world cup: the match of the day, its leaderboards, and the cup that follows.
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/GameProgram.h"
#include "foundation/CDebugSettings.h"
#include "foundation/EUIPageId.h"
#include "foundation/HorizontalScrollSnap.h"
#include "foundation/ModeEnums.h"
#include "match/WholeMatch.h"
#include "platform/accounts/ContentDateResolver.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Ref.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/services/Services.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/PlatformServices.h"
#include "tournaments/CWorldCup2023.h"
#include "tournaments/LeaderboardHandler.h"
#include "tournaments/NameReport.h"
#include "tournaments/WCLeaderboards.h"
#include "tournaments/WorldCup2023TeamSelectionPanel.h"

class WorldCupDayTest : public WholeMatch {
protected:
    void SetToday(DateTime india) {
        CDebugSettings::Instance->canBypassDateCheck = true;
        CDebugSettings::Instance->debug_TodayDate = india;
        GameProgram::Instance()->GetTimeFromServer();
    }
    // Sets the game's clock to a date and time in India, and opens the world cup's page.
    void OpenCupPageOnDay(const char* india) {
        SetToday(*DateTime::Parse(india, "dd-MM-yyyy HH:mm"));
        Game->ChangeStateToMainMenu();
        Game->ChangeStateToWorldCup2023();
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::WorldCup_2023_Page)); }));
    }
    static void MoveClockForward(int64_t seconds) {
        setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + seconds).c_str(), true);
    }
    Ref<CWorldCup2023> Cup() { return Shown(Page::WorldCup_2023_Page).As<CWorldCup2023>(); }
    const WorldCup::ScheduleData& Match(int number) { return Schedule[static_cast<size_t>(number - 1)]; }
    std::vector<WorldCup::ScheduleData> Schedule;
    void SetUp() override {
        WholeMatch::SetUp();
        ASSERT_TRUE(SO_WorldCup23Data::Shared().LoadWorldCup2023Data());
        Schedule = SO_WorldCup23Data::Shared().AllMatches();
        ASSERT_EQ(Schedule.size(), 48u);
    }
    std::vector<Rank> LoadLeaderboard(const std::string& name) {
        std::optional<std::vector<Rank>> rows;
        Service<Backend>().Leaderboard(name, 0, 10).Then([&](const Reply<std::vector<Rank>>& reply) {
            rows = reply.Result().Value;
        });
        EXPECT_TRUE(WaitUntil([&] { return rows.has_value(); }, 5));
        return rows.value_or(std::vector<Rank>());
    }
};

TEST_F(WorldCupDayTest, OpenAMatchADay) {
    for (const int number : {2, 30}) {
        OpenCupPageOnDay((Match(number).date + " 00:01").c_str());
        const auto list = Cup()->panel_matches;
        EXPECT_EQ(list->selectedMatchCardIndex, number - 1);
        for (const auto& card : list->mMatchCards)
            EXPECT_EQ(card->Lockobj()->IsActive(), card->GetScheduleData().matchId > number) << card->GetScheduleData().matchId;
        EXPECT_TRUE(list->btn_Continue->IsUsable);
        list->OnClick_MatchCard(number);
        EXPECT_FALSE(list->btn_Continue->IsUsable);
        EXPECT_FALSE(GameProgram::Instance()->WC2023TournamentIsOver);
    }
    OpenCupPageOnDay((Match(3).date + " 23:59").c_str());
    EXPECT_EQ(Cup()->panel_matches->selectedMatchCardIndex, 2);
    OpenCupPageOnDay((SO_WorldCup23Data::Shared().worldCupData.worldCupEndDate + " 00:00").c_str());
    EXPECT_TRUE(GameProgram::Instance()->WC2023TournamentIsOver);
}

TEST_F(WorldCupDayTest, CanBePlayedAtOnce) {
    for (const int number : {30, 1}) {
        OpenCupPageOnDay((Match(number).date + " 12:00").c_str());
        AdvanceTime(0.3f); // the list still scrolls to the match
        Cup()->panel_matches->OnClick_Continue();
        EXPECT_TRUE(Cup()->panel_TeamSelection->IsActive()) << number;
    }
}

TEST_F(WorldCupDayTest, BeginAlsoForAGameThatWasLeftOpen) {
    const auto before = Game->m_TodayDate;
    MoveClockForward(2 * 86400);
    Game->ChangeStateToWorldCup2023();
    EXPECT_TRUE(WaitUntil([&] { return Game->m_TodayDate.Seconds >= before.Seconds + 2 * 86400; }, 5));
    const std::string now = Game->GetTodayDateInIST().Format("dd-MM-yyyy");
    const auto match = std::ranges::find(Schedule, now, &WorldCup::ScheduleData::date);
    if (match != Schedule.end()) EXPECT_EQ(Cup()->panel_matches->selectedMatchData.matchId, match->matchId);
}

TEST_F(WorldCupDayTest, TheCupEndsAtTheSameTimeForAGameThatWasLeftOpen) {
    const auto& end = GameProgram::Instance()->endsystemTime;
    const auto before = static_cast<double>(end.Seconds);
    MoveClockForward(3 * 3600);
    Game->ChangeStateToWorldCup2023();
    AdvanceTime(1); // the schedule is loaded again
    EXPECT_NEAR(static_cast<double>(end.Seconds), before, 2);
}

TEST_F(WorldCupDayTest, BeginsWhileItsPageIsOpen) {
    Game->ChangeStateToWorldCup2023();
    AdvanceTime(1);
    const auto list = Cup()->panel_matches;
    const int today = list->selectedMatchCardIndex;
    CarryOutSteps("tap \"CONTINUE\"\nwait \"WORLD CUP MATCH\"\npause 0.5");
    MoveClockForward(86400);
    AdvanceTime(1);
    EXPECT_EQ(list->selectedMatchCardIndex, today) << "he is about to play this match";
    SimulatedBackendFault = [](std::string_view name) { // the device's own date must do
        return name == "Now" ? std::optional<std::string>("Unavailable") : std::nullopt;
    };
    CarryOutSteps("key escape");
    EXPECT_TRUE(WaitUntil([&] { return list->selectedMatchCardIndex == today + 1; }, 5));
    SimulatedBackendFault = nullptr;
    EXPECT_TRUE(list->btn_Continue->IsUsable);
}

TEST_F(WorldCupDayTest, IsInSightWhenItBeginsAndWheneverItsPageOpens) {
    const auto expectTodayInSight = [&](const char* when) {
        AdvanceTime(3);
        const auto matches = Cup()->panel_matches;
        const auto today = matches->mMatchCards[static_cast<size_t>(matches->selectedMatchCardIndex)];
        const Rect card = today->Object().Get<Rectangle>()->ScreenArea(), window = matches->m_Cards->Window->ScreenArea();
        EXPECT_GE(card.X, window.X - 1) << when;
        EXPECT_LE(card.X + card.Width, window.X + window.Width + 1) << when;
    };
    MoveClockForward(30 * 86400);
    Game->ChangeStateToWorldCup2023();
    expectTodayInSight("opened");
    MoveClockForward(86400);
    expectTodayInSight("a new day while the page is open");
    const auto lookAtLastMatches = [&] { Cup()->panel_matches->m_Cards->SetProgress({1, 0}); };
    lookAtLastMatches();
    CarryOutSteps("tap \"CONTINUE\"\ntap \"CONTINUE\""); // he has not seen which match would begin
    EXPECT_FALSE(Cup()->panel_TeamSelection->IsActive());
    expectTodayInSight("asked to play while it was out of sight");
    lookAtLastMatches();
    Game->ChangeStateToMainMenu();
    AdvanceTime(1);
    Game->ChangeStateToWorldCup2023();
    expectTodayInSight("opened again");
}

TEST_F(WorldCupDayTest, TellWhoPlaysTheFinalAlsoToAGameThatWasLeftOpen) {
    const auto open = [this] {
        Game->ChangeStateToMainMenu();
        Game->ChangeStateToWorldCup2023();
        return WaitUntil([] { return static_cast<bool>(Shown(Page::WorldCup_2023_Page)); });
    };
    const auto isKnown = [this] { return Cup()->panel_matches->mMatchCards.back()->GetScheduleData().HasBothTeams(); };
    ASSERT_TRUE(open());
    AdvanceTime(1);
    EXPECT_FALSE(isKnown());
    MoveClockForward(Schedule.back().MatchDay().Seconds - DateTime::Utc().Seconds);
    ASSERT_TRUE(open());
    ASSERT_FALSE(isKnown());
    Cup()->panel_matches->mMatchCards[4]->OnClick();
    EXPECT_TRUE(WaitUntil(isKnown, 5));
    EXPECT_EQ(Cup()->panel_matches->selectedMatchCardIndex, 4) << "he has chosen it meanwhile";
}

TEST_F(WorldCupDayTest, AWinIsSeenOnTheLeaderboards) {
    OpenCupPageOnDay((Match(2).date + " 12:00").c_str());
    S::m_CurrentTeamIdMode = S::TeamIdMode::Vorn_Premier_League; // as if the user had opened another tournament before
    Game->ChangeStateToWorldCup2023();
    CarryOutSteps("tap \"CONTINUE\"\npause 0.5\ntap \"SWAP SIDES\"\ntap \"1\"\ntap \"PLAY\"\nwait \"CALL THE TOSS\"");
    EXPECT_EQ(Game->UserTeamID(), Match(2).team2);
    EXPECT_EQ(Game->OppositionTeamID(), Match(2).team1);
    EXPECT_EQ(S::MaxBallToLoopAGame, 6);
    Game->TossPlayerSelectedBattingCallback();
    EXPECT_EQ(S::m_MaxWickets, 10);
    PlayUntilAIChase();
    Score->m_UserMatchData->m_TotalScore = 200;
    SimulatedBackendFault = [](std::string_view name) { // the victory counts even if the server does not tell the date
        return name == "Now" ? std::optional<std::string>("Unavailable") : std::nullopt;
    };
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    SimulatedBackendFault = nullptr;
    CarryOutSteps(
        "wait \"Congratulations, you won the match.\"\nwait \"YOUR RANK IN THIS MATCH\"\npause 1\nexpect Ranks/Match \"1\"\ntap "
        "\"LEADERBOARD\"\npause 1");
    const auto rows = LoadLeaderboard(Match(2).LeaderboardId),
               all = LoadLeaderboard(SO_WorldCup23Data::Shared().WorldCupLeaderboardId());
    ASSERT_EQ(rows.size(), 1u);
    EXPECT_GT(rows[0].Value, 10000);
    ASSERT_EQ(all.size(), 1u);
    EXPECT_EQ(all[0].Value, 100000 + rows[0].Value);
    CarryOutSteps("tap \"BACK\"\npause 0.3\ntap \"CONTINUE\"");
    PlayUntil([] { return static_cast<bool>(Shown(Page::WorldCup_2023_Page)); });
    EXPECT_EQ(Game->leaderboardHandler->GetLeaderboardRank(Match(2).LeaderboardId), 0);
}

TEST_F(WorldCupDayTest, ALeaderboardThatCannotBeReadIsNotCalledEmpty) {
    OpenCupPageOnDay((Match(2).date + " 12:00").c_str());
    Game->ChangeStateToWorldCup2023();
    SimulatedBackendFault = [](std::string_view name) -> std::optional<std::string> {
        if (name == "Leaderboard") return "Unavailable";
        return std::nullopt;
    };
    CarryOutSteps("tap \"CUP LEADERBOARD\"\nwait \"The leaderboard could not be read. Please try again.\"\ntap BackToMatches");
    SimulatedBackendFault = nullptr;
    CarryOutSteps("tap \"CUP LEADERBOARD\"\nwait \"Nobody is here yet. Win and you lead it.\"");
}

TEST_F(WorldCupDayTest, ANameOnALeaderboardCanBeReported) {
    NameReport::Open({{"1", "Rude Eleven"}, {"2", "Ann"}});
    CarryOutSteps(
        "wait \"WHICH NAME OFFENDS YOU?\"\npause 0.3\ntap \"Rude Eleven\"\nwait \"REPORT BY MAIL\"\npause 0.3\ntap \"OK\"");
    EXPECT_FALSE(FindFirstInScenes<NameReport>());
}

// Reports victories to the leaderboards without playing the matches.
class WorldCupLeaderboardTest : public WorldCupDayTest {
protected:
    void SetUp() override {
        WorldCupDayTest::SetUp();
        Score->m_UserMatchData = std::make_shared<CMatchDataVO>();
        Score->m_OpponentMatchData = std::make_shared<CMatchDataVO>();
    }
    void Win(int number, float rate) {
        bool isDone = false;
        Game->currentMatchData = std::make_shared<WorldCup::ScheduleData>(Match(number));
        Game->leaderboardHandler->UpdateLeaderboard(rate, [&] { isDone = true; });
        ASSERT_TRUE(WaitUntil([&] { return isDone; }, 5));
    }
    int TopLeaderboardValue(const std::string& name) {
        const auto rows = LoadLeaderboard(name);
        return rows.empty() ? 0 : rows.front().Value;
    }
    int TopCupLeaderboardValue() { return TopLeaderboardValue(SO_WorldCup23Data::Shared().WorldCupLeaderboardId()); }
};
TEST_F(WorldCupLeaderboardTest, OnlyTheBestOfEachMatchCounts) {
    OpenCupPageOnDay((Match(10).date + " 12:00").c_str());
    Win(1, 2.15f);
    Win(2, 1.2f);
    Win(3, 0.909f);
    EXPECT_EQ(TopLeaderboardValue(Match(3).LeaderboardId), 90);
    EXPECT_EQ(TopCupLeaderboardValue(), 300141);
    Win(3, 0.5f); // this result is worse than the one before
    EXPECT_EQ(TopLeaderboardValue(Match(3).LeaderboardId), 90);
    EXPECT_EQ(TopCupLeaderboardValue(), 300141);
    Win(2, 4.25f);
    EXPECT_EQ(TopLeaderboardValue(Match(2).LeaderboardId), 425);
    EXPECT_EQ(TopCupLeaderboardValue(), 300243);

    OpenCupPageOnDay((SO_WorldCup23Data::Shared().worldCupData.worldCupEndDate + " 00:01").c_str());
    Win(4, 3);
    EXPECT_EQ(TopLeaderboardValue(Match(4).LeaderboardId), 300) << "a match can still be played";
    EXPECT_EQ(TopCupLeaderboardValue(), 300243) << "the cup is decided";
}
TEST_F(WorldCupLeaderboardTest, TheNextCupBeginsWithEmptyLeaderboards) {
    OpenCupPageOnDay((Match(40).date + " 12:00").c_str());
    Win(1, 5);
    Win(2, 5);
    EXPECT_EQ(Game->leaderboardHandler->MatchesWonInCurrentCup(), 2);
    const std::string old = Match(1).LeaderboardId;
    const auto end = DateTime::Parse(SO_WorldCup23Data::Shared().worldCupData.worldCupEndDate, "dd-MM-yyyy");
    const auto text = Load<std::string>("backend/title/WorldCup_2023_All_MatchDetailsAndSetting.json");
    ASSERT_TRUE(text);
    const int64_t midnight = end->Seconds + 86400 - 330 * 60; // midnight in India, as universal time
    const auto before = SO_WorldCup23Data::Shared().worldCupData;
    ASSERT_TRUE(ReadJson(ContentDateResolver::ExpandRepeatedDates({midnight}, *text), SO_WorldCup23Data::Shared().worldCupData));
    Schedule = SO_WorldCup23Data::Shared().AllMatches();
    EXPECT_EQ(Match(1).MatchDay().Seconds, end->Seconds + 86400) << "the day after";
    EXPECT_NE(Match(1).LeaderboardId, old);
    EXPECT_FALSE(Match(48).HasBothTeams());
    EXPECT_EQ(Game->leaderboardHandler->MatchesWonInCurrentCup(), 0);
    SetToday(Match(1).MatchDay());
    Win(1, 1);
    EXPECT_EQ(TopCupLeaderboardValue(), 100100);

    // The earlier cup is running again, as if a wrong date on the device had been corrected.
    SO_WorldCup23Data::Shared().worldCupData = before;
    EXPECT_EQ(Game->leaderboardHandler->MatchesWonInCurrentCup(), 2);
}

// The schedule must not name the sides of a semi-final or the final before they are decided. Otherwise it would tell who wins the
// matches before.
TEST(WorldCupSchedule, NamesNobodyBeforeTheMatchesThatDecideIt) {
    const auto text = Load<std::string>("backend/title/WorldCup_2023_All_MatchDetailsAndSetting.json");
    ASSERT_TRUE(text);
    DateTime today = *DateTime::Parse("01-03-2027", "dd-MM-yyyy"); // the date in India
    for (int day = 0; day < 49; ++day, today.Seconds += 86400) {
        SCOPED_TRACE(today.Format("dd-MM-yyyy"));
        SO_WorldCup23Data cup;
        ASSERT_TRUE(ReadJson(ContentDateResolver::ExpandRepeatedDates({today.Seconds - 330 * 60}, *text), cup.worldCupData));
        const auto isOver = [&](const WorldCup::ScheduleData& match) { return match.MatchDay() < today; };
        const auto& final = cup.GetFinalMatch();
        for (const auto& semi : cup.GetSemiFinalList())
            for (const int side : {semi.team1, semi.team2}) {
                if (side == 0) continue;
                EXPECT_TRUE(std::ranges::all_of(cup.GetQualifierList(), isOver)) << semi.matchId;
                if (side == final.team1 || side == final.team2) EXPECT_TRUE(isOver(semi)) << semi.matchId;
            }
        for (const auto& match : cup.AllMatches())
            if (match.MatchDay() == today) EXPECT_TRUE(match.HasBothTeams()) << match.matchId << " cannot be played";
    }
}
