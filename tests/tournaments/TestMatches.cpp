// Test matches: five days, four innings, and breaks of any length between two balls.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBattingAI.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/ScoringShotHistory.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFielder.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/WeeklyGoalsManager.h"
#include "match/AIControl.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/FollowOn.h"
#include "match/GameplayManager.h"
#include "match/WholeMatch.h"
#include "match_screens/CNewInGameScoreHud.h"
#include "match_screens/CNewPauseMenuPage.h"
#include "match_screens/CNewScorePage.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/core/Ref.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "scoring/AutoPlaySim.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "tournaments/TestMatchDays.h"
#include "tournaments/TournamentEnums.h"

class TestMatches : public WholeMatch {
protected:
    using Phase = CInGameState_StateEvents;
    void SetUp() override {
        WholeMatch::SetUp();
        Log::IsEnabled = true;
        S::m_userPlayedTutorial = true;
    }
    // Starts a test match from the menu, up to the end of the toss. Each day of the match has `balls` balls.
    void StartTestMatch(int16_t balls, bool bats = true) {
        CarryOutSteps(
            "tap \"CAREER AND MORE\"\nwait \"TEST MATCH\"\npause 0.5\ntap \"TEST MATCH\"\nwait \"OVERS A DAY\"\npause 0.5\n"
            "tap \"NEXT\"\nwait Playing\ntap \"NEXT\"\nwait \"CHOOSE THE GROUND\"\ntap \"PLAY\"\nwait \"HEADS\"");
        S::MaxBallToLoopAGame = balls;
        bats ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
    }
    void LeaveAndResumeMatch() {
        Game->SetupMatchExit();
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 60));
        S::testMatchDay = 1;
        S::t_DayBallsPlayedCount_TestMatch = 0;
        CarryOutSteps("pause 1\ntap \"CAREER AND MORE\"\nwait \"TEST MATCH\"\npause 0.5\ntap \"TEST MATCH\"\nwait \"GO ON\"\ntap "
                      "\"GO ON\"");
        PlayUntil(IsBallDue);
    }
    void PlayToEndOfDay() {
        PlayUntil([] { return static_cast<bool>(Shown(Page::TEST_MATCH_DAY_END_PAGE)); });
        AdvanceTime(0.5f);
    }
    static Ref<CTestMatchDayEndPage> DayEndPage() { return Shown(Page::TEST_MATCH_DAY_END_PAGE).As<CTestMatchDayEndPage>(); }
};

// The next innings starts with a new over, even if the innings before ended in the middle of one. If only the day's last over
// is left, the day ends.
TEST(DaysOfATestMatch, GoOnWithWholeOvers) {
    S::m_ballsPerOver = 6;
    S::MaxBallToLoopAGame = 60;
    for (const auto& [bowled, counted, isOver] :
         {std::tuple(0, 0, false), {13, 12, false}, {48, 48, false}, {53, 48, false}, {54, 60, true}, {59, 60, true}}) {
        S::t_DayBallsPlayedCount_TestMatch = static_cast<int16_t>(bowled);
        EXPECT_EQ(EndCurrentOverOfDay(), isOver) << bowled;
        EXPECT_EQ(S::t_DayBallsPlayedCount_TestMatch, counted) << bowled;
    }
}

TEST_F(TestMatches, GoOnTheNextDayAndAfterABreak) {
    const int coins = S::GetUserCurrency();
    StartTestMatch(6);
    EXPECT_EQ(S::GetUserCurrency(), coins - 450);
    PlayToEndOfDay();
    Engine::NotifyAppPaused(true); // as if the phone had received a call
    Engine::NotifyAppPaused(false);
    CarryOutSteps("expect \"Day 1\"\nexpect \"STUMPS\"");
    EXPECT_EQ(S::t_DayBallsPlayedCount_TestMatch, 6);
    const int score = Score->GetTotalScore();
    DayEndPage()->OnNextButtonClicked();
    EXPECT_EQ(S::testMatchDay, 2);
    EXPECT_EQ(S::t_DayBallsPlayedCount_TestMatch, 0);
    PlayUntil([] { return S::t_DayBallsPlayedCount_TestMatch == 2 && IsBallDue(); });
    EXPECT_TRUE(GameplayManager::CanPause()) << "he would be bowled while he looks elsewhere";
    const int later = Score->GetTotalScore(), wickets = Score->GetTotalWickets();
    EXPECT_GE(later, score);

    LeaveAndResumeMatch();
    EXPECT_EQ(S::testMatchDay, 2);
    EXPECT_EQ(S::t_DayBallsPlayedCount_TestMatch, 2);
    EXPECT_EQ(Score->GetTotalScore(), later);
    EXPECT_EQ(Score->GetTotalWickets(), wickets);
    EXPECT_EQ(S::MaxBallToLoopAGame, 6);
    PlayToEndOfDay();
    CarryOutSteps("expect \"Day 2\"");
    LeaveAndResumeMatch(); // the user leaves after the end of the day
    EXPECT_EQ(S::testMatchDay, 3);
    EXPECT_EQ(S::t_DayBallsPlayedCount_TestMatch, 0);
}

// A batsman who is out with the last ball of a day is replaced on the next day.
TEST_F(TestMatches, SendTheNextBatsmanInOnTheNextDay) {
    StartTestMatch(6);
    PlayUntil([] { return S::t_DayBallsPlayedCount_TestMatch == 5 && IsBallDue(); });
    const auto hub = CGameModuleHandler::Instance();
    const int wickets = Score->GetTotalWickets();
    hub->CallThirdUmpireFor(CGameSettings_EWicketType::RUNOUT, true, hub->GetNonStriker());
    hub->SetGameReadyForReset(false);
    PlayToEndOfDay();
    ASSERT_EQ(Score->GetTotalWickets(), wickets + 1);
    DayEndPage()->OnNextButtonClicked();
    PlayUntil(IsBallDue);
    const auto side = Score->BattingSide();
    EXPECT_NE(side->m_CurrentStrikerId, side->m_CurrentNonStrikerId);
    for (const int id : {side->m_CurrentStrikerId, side->m_CurrentNonStrikerId})
        EXPECT_EQ(side->GetPlayerByID(id)->m_WicketType, CGameSettings_EWicketType::NOT_OUT) << id;
}
// If an innings ends in the last over of the fifth day, there is no time for another one.
TEST_F(TestMatches, EndOnTheFifthDay) {
    StartTestMatch(60);
    PlayUntil(IsBallDue);
    S::testMatchDay = 5;
    S::t_DayBallsPlayedCount_TestMatch = 55;
    Score->BattingSide()->m_TotalWickets = 9;
    const auto hub = CGameModuleHandler::Instance();
    hub->CallThirdUmpireFor(CGameSettings_EWicketType::RUNOUT, true, hub->GetNonStriker());
    hub->SetGameReadyForReset(false);
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_EQ(Score->MatchResult, CMatchScoreManager::EMatchStatus::DRAW);
    EXPECT_EQ(S::testMatchDay, 5);
}
// A match that ends with a declaration has no last ball, but counts as played.
TEST_F(TestMatches, CountForTheWeekWhenDeclaredInTheLastOver) {
    StartTestMatch(60);
    PlayUntil(IsBallDue);
    const auto goal = std::make_shared<General_PlayTotalMatches>();
    goal->totalMatchesToPlay = 2;
    goal->Initialize();
    WeeklyGoalsManager::Instance->weeklyGoals = {goal};
    S::testMatchDay = 5;
    S::t_DayBallsPlayedCount_TestMatch = 55;
    CarryOutSteps("pause 1\ntap Pause\nwait \"DECLARE\"\npause 0.5\ntap \"DECLARE\"\nwait \"YES\"\npause 0.5\ntap \"YES\"");
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_EQ(goal->progressCount, 1);
}
TEST_F(TestMatches, KeepWhoOpensAnInnings) {
    StartTestMatch(60);
    PlayUntil(IsBallDue);
    Score->BattingSide()->m_TotalWickets = 9;
    const auto hub = CGameModuleHandler::Instance();
    hub->CallThirdUmpireFor(CGameSettings_EWicketType::RUNOUT, true, hub->GetNonStriker());
    hub->SetGameReadyForReset(false);
    PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning && IsBallDue(); });
    const auto men = [this] {
        return std::array{Score->BowlingSide()->m_CurrentBowlerId, Score->BattingSide()->m_CurrentStrikerId,
                          Score->BattingSide()->m_CurrentNonStrikerId};
    };
    const auto before = men();
    LeaveAndResumeMatch();
    EXPECT_EQ(S::ECurrentInning, S::EMatchInnings::SecondInning);
    EXPECT_EQ(Score->GetTotalBalls(), 0);
    EXPECT_EQ(men(), before);
}
TEST_F(TestMatches, GoOnWhenEveryBowlerHasHadHisShare) {
    StartTestMatch(6);
    PlayUntil(IsBallDue);
    const auto side = Score->BowlingSide();
    for (const auto& player : side->m_TeamData) player->m_BallsBowled = 60;
    const int last = side->m_CurrentBowlerId;
    PlayToEndOfDay();
    DayEndPage()->OnNextButtonClicked();
    PlayUntil(IsBallDue);
    EXPECT_NE(side->m_CurrentBowlerId, last);
    EXPECT_TRUE(side->GetPlayerByID(side->m_CurrentBowlerId));
}
TEST_F(TestMatches, LetNobodyBowlWithoutEndInALongInnings) {
    StartTestMatch(90);
    PlayUntil(IsBallDue);
    const auto side = Score->BowlingSide();
    std::map<int, int> overs;
    for (int over = 0; over < 200; ++over) {
        const auto choice = CGameModuleHandler::Instance()->BowlingModuleHandler()->GetNewAiBowlerIdFromSelection();
        side->m_CurrentBowlerId = choice.Result();
        ++overs[choice.Result()];
        side->m_BallsBowled += 6;
        side->GetPlayerByID(choice.Result())->m_BallsBowled += 6;
    }
    EXPECT_GE(overs.size(), 5u);
    for (const auto& [bowler, count] : overs) EXPECT_LT(count, 70) << bowler;
}
TEST_F(TestMatches, LetTheUserChooseWhoBowlsFirstOnTheNextDay) {
    StartTestMatch(6, false);
    PlayToEndOfDay();
    const int last = Score->m_UserMatchData->m_CurrentBowlerId;
    DayEndPage()->OnNextButtonClicked();
    PlayUntil([] { return Shown(Page::BOWLING_CONTROL_PAGE) && S::t_DayBallsPlayedCount_TestMatch == 0; });
    EXPECT_NE(Score->m_UserMatchData->m_CurrentBowlerId, last) << "he bowls two overs in a row";
}

TEST_F(TestMatches, TellAtStumpsWhoLeads) {
    StartTestMatch(60);
    PlayUntil(IsBallDue);
    struct {
        S::EMatchInnings Innings;
        bool HasBowlingSideDeclared;
        std::string Score, Line;
    } const cases[] = {
        {S::EMatchInnings::FirstInning, false, "-", ""},
        {S::EMatchInnings::SecondInning, true, "300/6d", "TRAIL BY"},
        {S::EMatchInnings::SecondInning, false, "300/6", "TRAIL BY"},
        {S::EMatchInnings::ThirdInning, true, "300/6d", "BY"},
        {S::EMatchInnings::FourthInning, true, "300/6d & 300/6d", "BY"},
    };
    auto& page = *VQ_UIManager::Instance()->GetPage<CTestMatchDayEndPage>(Page::TEST_MATCH_DAY_END_PAGE);
    for (const auto& c : cases) {
        SCOPED_TRACE(NameOf(c.Innings) + c.Score);
        S::ECurrentInning = S::EMatchInnings::FirstInning;
        const auto side = Score->BowlingSide();
        side->m_TotalScore = 300;
        side->m_TotalWickets = 6;
        side->isInningsDeclared = c.HasBowlingSideDeclared;
        Score->storeInningsData();
        S::ECurrentInning = c.Innings;
        page.Init();
        EXPECT_EQ(page.m_Team1Score->Text, c.Score);
        EXPECT_NE(page.descriptionText->Text.find(c.Line), std::string::npos) << page.descriptionText->Text;
        EXPECT_EQ(page.descriptionText->Text.empty(), c.Line.empty());
        page.DeInit();
    }
    S::ECurrentInning = S::EMatchInnings::FirstInning;
}

TEST_F(TestMatches, LetWhoeverLeadsDeclare) {
    StartTestMatch(60);
    PlayUntil(IsBallDue);
    const struct {
        S::EMatchInnings Innings;
        int16_t Day, Balls, Runs; // the opponent has scored 100 runs
        const char* ReasonNotToDeclare;
    } cases[] = {
        {S::EMatchInnings::SecondInning, 5, 30, 150, ""},
        {S::EMatchInnings::ThirdInning, 4, 59, 90, "ONLY WHEN AHEAD"},
        {S::EMatchInnings::ThirdInning, 5, 59, 150, ""},
    };
    Score->m_OpponentMatchData->m_TotalScore = 100;
    for (const auto& c : cases) {
        SCOPED_TRACE(NameOf(c.Innings) + " on day " + std::to_string(c.Day) + " at " + std::to_string(c.Runs));
        S::ECurrentInning = c.Innings;
        S::testMatchDay = c.Day;
        S::t_DayBallsPlayedCount_TestMatch = c.Balls;
        Score->m_UserMatchData->m_TotalScore = c.Runs;
        Shown(Page::INGAME_SCORE_HUD_PAGE).As<CNewInGameScoreHud>()->UpdateMatchDescription();
        GameplayManager::Instance()->OnPauseButtonClicked();
        const auto page = Shown(Page::PAUSE_PAGE).As<CNewPauseMenuPage>();
        ASSERT_TRUE(page);
        EXPECT_EQ(page->m_WhyNotDeclare->Text, c.ReasonNotToDeclare);
        EXPECT_EQ(page->m_declareButton->IsUsable, !*c.ReasonNotToDeclare);
        page->OnResumeButtonClicked();
    }
    S::ECurrentInning = S::EMatchInnings::FirstInning;
}

// The scorecard after the match shows the innings in which the match has ended.
TEST_F(TestMatches, EndWithTheCardOfTheirLastInnings) {
    StartTestMatch(60);
    PlayUntil(IsBallDue);
    Score->storeInningsData();
    S::ECurrentInning = S::EMatchInnings::SecondInning;
    S::bMatchEnded = true;
    Score->MatchResult = CMatchScoreManager::EMatchStatus::DRAW;
    Score->BattingSide()->m_TotalScore = 77;
    const auto page = VQ_UIManager::Instance()->GetPage<CNewScorePage>(Page::SCORE_CARD_PAGE);
    page->Init();
    EXPECT_EQ(page->m_Total->Text, "77/0");
    page->DeInit();
}

// A user who simulates a short day must still be able to win: a team is all out after some twenty overs, as in a match that is
// played.
TEST_F(TestMatches, ShortDaysAreSimulatedInAHurry) {
    StartTestMatch(60);
    PlayUntil(IsBallDue);
    const auto wicketsIn20Overs = [this](int oversOfADay) {
        S::MaxBallToLoopAGame = static_cast<int16_t>(oversOfADay * 6);
        const auto sim = std::make_shared<AutoPlaySim>(Score->BattingSide(), Score->BowlingSide(), oversOfADay);
        double out = 0, all = 0;
        for (const auto& [wicket, weight] : sim->WicketTypeProbabilty) {
            all += weight;
            if (static_cast<CGameSettings_EWicketType>(wicket) != CGameSettings_EWicketType::NOT_OUT) out += weight;
        }
        return 120 * out / all;
    };
    EXPECT_NEAR(wicketsIn20Overs(10), 9, 3);
    EXPECT_LT(wicketsIn20Overs(90), 4);
    const auto runsAnOver = [this](int oversOfADay) {
        S::MaxBallToLoopAGame = static_cast<int16_t>(oversOfADay * 6);
        const auto sim = std::make_shared<AutoPlaySim>(Score->BattingSide(), Score->BowlingSide(), oversOfADay);
        double sum = 0, all = 0;
        for (const auto& [runs, weight] : sim->RunProbabilty) {
            sum += runs * weight;
            all += weight;
        }
        return 6 * sum / all;
    };
    EXPECT_NEAR(runsAnOver(10), 9, 2) << "or sides are all out for thirty";
    EXPECT_NEAR(runsAnOver(90), 4, 1);
}
// The AI's captain must move a fielder to where the user keeps hitting. Otherwise the same stroke would bring twenty runs an over
// for days.
TEST_F(TestMatches, TheCaptainSendsAManWhereTheStrokesGo) {
    StartTestMatch(60);
    PlayUntil(IsBallDue);
    const auto hub = CGameModuleHandler::Instance();
    const auto captain = hub->BowlingModuleHandler()->BowlingAI();
    const Vec3 straight{0, 0, -1};
    const auto runsOfStroke = [&] {
        float runs = 4;
        for (const auto& man : hub->FieldingModuleHandler()->ListOfFielder())
            runs = std::min(runs, ScoringShotHistory::RunsConceded(VectorUtils::OnGround(man->Object().Position()), straight));
        return runs;
    };
    EXPECT_EQ(runsOfStroke(), 4);
    Score->BattingSide()->m_TotalScore = 100;
    Score->BowlingSide()->m_BallsBowled = 36;
    for (int i = 0; i < 30; ++i) captain->RecordShotDirection(straight, 4);
    captain->SetAIFieldingSetting(*Score->BattingSide(), *Score->BowlingSide());
    EXPECT_LT(runsOfStroke(), 4);
}
TEST_F(TestMatches, TheCaptainsFieldEndsWithHisInnings) {
    StartTestMatch(60);
    PlayUntil(IsBallDue);
    const auto hub = CGameModuleHandler::Instance();
    const auto captain = hub->BowlingModuleHandler()->BowlingAI();
    Score->BattingSide()->m_TotalScore = 100;
    Score->BowlingSide()->m_BallsBowled = 36;
    for (int i = 0; i < 30; ++i) captain->RecordShotDirection({0, 0, -1}, 4);
    captain->SetAIFieldingSetting(*Score->BattingSide(), *Score->BowlingSide());
    ASSERT_FALSE(CMatchData::EditedFieldPresets::Capture().Places.empty());
    EndInningsByRunOut();
    PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning; });
    LeaveAndResumeMatch();
    ASSERT_FALSE(S::IsPlayerBatting);
    EXPECT_TRUE(CMatchData::EditedFieldPresets::Capture().Places.empty()) << "the user has moved nobody";
}
// The AI's batsmen must aim at the gaps of each new field. Otherwise the user could get them all out cheaply by choosing SAVE THE
// FOUR.
TEST_F(TestMatches, TheBatsmenSeeWhatEachFieldLeavesOpen) {
    StartTestMatch(60, false);
    PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
    const auto hub = CGameModuleHandler::Instance();
    const auto fielding = hub->FieldingModuleHandler();
    hub->GetStriker()->m_Grid = "B2";
    S::ShotType = CGameSettings_EShotType::Grounded;
    for (size_t i = 0; i < fielding->m_fieldSetting->GetListOfPresetFromGameMode().size(); ++i) {
        fielding->SetNextFieldingPosition();
        const Vec3 way = hub->BatsmanModuleHandler()->m_BattingAI().GetShotDirectionForAI();
        const auto stopsIt = [&](const auto& man) {
            return ScoringShotHistory::RunsConceded(VectorUtils::OnGround(man->Object().Position()), way, 0.6f) < 1;
        };
        EXPECT_EQ(std::ranges::count_if(fielding->ListOfFielder(), stopsIt), 0) << fielding->m_ifieldsetID;
    }
}
TEST_F(TestMatches, TheComputerEnforcesAFollowOnOnlyWithAGreatLead) {
    AIControl::PlaysBothSides = true; // avoids the message that tells the user about the follow-on
    CMatchDataVO ahead, behind;
    ahead.m_TotalScore = 300;
    for (const auto& [runs, isEnforced] : {std::pair(150, true), {151, false}}) {
        behind.m_TotalScore = static_cast<int16_t>(runs);
        std::optional<bool> decided;
        FollowOn::Decide(behind, ahead, false, [&](bool isSo) { decided = isSo; });
        EXPECT_EQ(decided, isEnforced) << runs;
    }
}
TEST_F(TestMatches, CostOnceForEachDayThatIsSimulated) {
    StartTestMatch(30);
    S::testMatchDay = 2; // it is still the first innings
    PlayUntil(IsBallDue);
    PayForSimulationUnheard("Day/Pay");
    CarryOutSteps("tap Day/Pay\nwait \"SKIP\"");
    Score->BattingSide()->isInningsDeclared = true;
    CarryOutSteps("wait \"GO ON\"\ntap \"GO ON\"");
    PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning && IsBallDue(); });
    CarryOutSteps("pause 1\ntap Pause\nwait \"SIMULATE\"\ntap \"SIMULATE\"\nwait Day/Pay\nexpect Day/Pay \"PAID\"");
}
TEST_F(TestMatches, PayForTheEffortOfADraw) {
    StartTestMatch(6);
    S::testMatchDay = 5;
    const int coins = S::GetUserCurrency();
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_EQ(Score->MatchResult, CMatchScoreManager::EMatchStatus::DRAW);
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() > coins; }, 5));
    CarryOutSteps(
        "wait \"FOR YOUR EFFORT\"\npause 0.5\ntap \"COLLECT\"\nwait \"NEXT\"\npause 0.5\ntap \"NEXT\"\nwait \"HOME\"\npause "
        "0.5\ntap \"HOME\"\nwait \"QUICK MATCH\"");
}
