// Tests the user's levels, and the experience points that matches bring.
#include "GameTest.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/JSON.h"
#include "menus/CLevelingModule.h"
#include "menus/CTeamStrengthManager.h"
#include "older/CExperiencePointsSystem.h"
#include "older/ExperienceCalculatorEvents.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

class Levels : public GameTest {
protected:
    Ref<CLevelingModule> Module;
    void SetUp() override {
        GameTest::SetUp();
        Module = SceneObject::Create("Levels")->Add<CLevelingModule>();
        SetLevelThresholds({0, 100, 200, 200, 400});
    }
    void SetLevelThresholds(const std::vector<int>& thresholds) {
        const auto table = std::make_shared<CXpDataHolder>();
        for (const int from : thresholds)
            table->m_lstXpObjects.push_back({static_cast<int>(table->m_lstXpObjects.size()) + 1, from});
        Module->m_XPData = table;
    }
};
TEST_F(Levels, FollowFromThePoints) {
    struct Case {
        int Points, Level, Missing;
        float Progress;
    };
    for (const Case& c : std::vector<Case>{{0, 0, 100, 0},
                                           {50, 0, 50, 50},
                                           {100, 1, 100, 0},
                                           {199, 1, 1, 99},
                                           {200, 3, 200, 0},
                                           {300, 3, 100, 50},
                                           {400, 4, 0, 100},
                                           {9000, 4, 0, 100}}) {
        SCOPED_TRACE(c.Points);
        Module->SetGameXP(c.Points);
        Module->SetupValues();
        EXPECT_EQ(Module->Level(), c.Level);
        EXPECT_EQ(Module->GetLevelToBeDisplayed(), c.Level + 1);
        EXPECT_EQ(Module->XpNeededForNextLevelUp(), c.Missing);
        EXPECT_FLOAT_EQ(Module->GetProgressPercentage(), c.Progress);
    }
    EXPECT_EQ(Module->GetProgressPercentage(200, 2), 0); // this level begins and ends at 200 points
    SetLevelThresholds({0});
    EXPECT_EQ(Module->GetLevelForXP(500), 0);
    EXPECT_EQ(Module->GetProgressPercentage(500, 0), 100);
    Module->m_XPData = nullptr;
    EXPECT_EQ(Module->GetLevelToBeDisplayed() + Module->XpNeededForNextLevelUp(), 0);
}
TEST_F(Levels, RiseWithAwards) {
    const CXpLevelChange preview = Module->GetChangeInValuesIfXPAdded(300);
    EXPECT_TRUE(preview.m_bLevelUp);
    EXPECT_EQ(preview.m_NewLevel, 3);
    EXPECT_EQ(Module->GameXP(), 0);
    for (const int points : {40, 260, 10}) Module->AddXP(points);
    EXPECT_EQ(Module->LevelUps(), 3); // a single award crossed several levels
    EXPECT_EQ(Module->GetListOfLastAddedXP(2), (std::vector{260, 10}));
    EXPECT_EQ(Module->GetListOfLastAddedXP(0), (std::vector{40, 260, 10}));
    Module->ResetLevelUp();
    Module->AddXP(1);
    EXPECT_EQ(Module->LevelUps(), 0);
}

TEST(EventPoints, AreGatheredForBattingAndBowling) {
    using enum e_EventTypes;
    std::string row = R"({"RequiredPointsToLevelUp":"100")";
    int points = 0;
    for (const char* key : {"Single", "FourBoundary", "SixBoundary", "BattingHatrick", "Runs50Partnership", "Runs100Partnership",
                            "Individual50Runs", "Individual100Runs", "DotBowl", "MaidenOver", "Catch", "Runout", "LBW",
                            "CleanBowled", "BowlingHatrick", "Individual10Wickets", "MatchWon", "ReviewResultIs"})
        row += ",\"" + std::string(key) + "\":\"" + std::to_string(++points) + "\"";
    CExperiencePointsSystem system;
    system.m_ListOfLevelAndEventPoints = CLevelAndEventPointsData(JSON(row + "}"));
    for (const auto event : {Single, Four_Boundary, Four_Boundary, Dot_Ball, Individual_10_Wickets, Match_Won, Review_Result_Is})
        system.AddExpPoints(event);
    EXPECT_EQ(system.GetUserExperiencePoints(), 0 + 2 + 2 + 9 + 16 + 17 + 18);
    const auto& batting = system.GetBattingEventsDictionary();
    EXPECT_EQ(batting.size(), 3);
    EXPECT_EQ(batting.at(Four_Boundary).m_EventName, "Four_Boundary");
    EXPECT_EQ(batting.at(Four_Boundary).m_EventCount, 2);
    EXPECT_EQ(batting.at(Single).m_EventPoints, 0);
    EXPECT_EQ(system.GetBowlingEventsDictionary().size(), 2);
    system.ResetExperiencePointsSystem();
    EXPECT_EQ(system.GetUserExperiencePoints(), 0);
    EXPECT_EQ(system.GetUserLevelProgressionPoints(), 64);
    EXPECT_TRUE(system.GetBattingEventsDictionary().empty());
    EXPECT_ANY_THROW(CLevelAndEventPointsData(JSON(R"({"RequiredPointsToLevelUp":"many"})")));
}

class ExperiencePointsTest : public GameTest {
protected:
    std::shared_ptr<CMatchDataVO> UserTeam = std::make_shared<CMatchDataVO>(), OpponentTeam = std::make_shared<CMatchDataVO>();
    void SetUp() override {
        GameTest::SetUp();
        CGameFSM::S_FSM = SceneObject::Create("Machine")->Add<CGameFSM>();
        CGameFSM::S_FSM->SetEnabled(false);
        const auto keeper = SceneObject::Create("Score")->Add<CMatchScoreManager>();
        CGameFSM::S_FSM->MatchScoreManager = keeper;
        keeper->m_UserMatchData = UserTeam;
        keeper->m_OpponentMatchData = OpponentTeam;
        UserTeam->m_TeamId = 1;
        OpponentTeam->m_TeamId = 2;
    }
    void Bat(int runs, int fours, int sixes) {
        const auto line = std::make_shared<CTeamDataVO>();
        line->m_RunsScored = static_cast<int16_t>(runs);
        line->m_Fours = static_cast<int16_t>(fours);
        line->m_Sixes = static_cast<int16_t>(sixes);
        UserTeam->m_TeamData.push_back(line);
    }
};
TEST_F(ExperiencePointsTest, CountWhatTheSideHasDone) {
    using Events = ExperienceCalculatorEvents;
    EXPECT_EQ(Events::GetMatchExperiencePoints(1, true), 10000);
    UserTeam->m_CurrentRunRate = 6;
    EXPECT_EQ(Events::GetMatchExperiencePoints(1, false), 15000);
    UserTeam->m_CurrentRunRate = 0;
    for (const auto& [runs, worth] : std::vector<std::pair<int, int>>{{49, 0}, {50, 500}, {99, 500}, {100, 1000}}) {
        UserTeam->m_TeamData.clear();
        Bat(runs, 0, 0);
        EXPECT_EQ(Events::GetMatchExperiencePoints(1, false), worth) << runs;
    }
    UserTeam->m_TeamData.clear();
    Bat(10, 1, 1);
    OpponentTeam->m_TotalWickets = 3;
    UserTeam->noOfMaidenOvers = 1;
    OpponentTeam->noOfHattricks = 2;
    EXPECT_EQ(Events::GetMatchExperiencePoints(1, false), 100 + 200 + 600 + 1000);
    EXPECT_EQ(Events::GetMatchExperiencePoints(2, false), 100 + 200 + 600 + 2000);
    CGameSettings::OpptotalTeamStrength = 2025;
    CGameSettings::totalTeamStrength = 2000;
    EXPECT_EQ(Events::GetTournamentXP(), 100025);
    CGameSettings::totalTeamStrength = 3000; // a weaker opponent takes no points away
    EXPECT_EQ(Events::GetTournamentXP(), 100000);
}
TEST(Balls, TowardsAHattrickAndAMaiden) {
    using Wicket = CGameSettings_EWicketType;
    using Ball = CGameSettings_EBallType;
    const auto ball = [](Ball kind, Wicket wicket, int runs, int bowler) {
        CBallDataVO out;
        out.m_BallType = kind;
        out.m_Wicket = wicket;
        out.m_RunsScored = static_cast<int16_t>(runs);
        out.m_BowlerId = bowler;
        return out;
    };
    struct Case {
        Ball Kind;
        Wicket Out;
        // `WicketsInRow` and `DotBallsInRow`: wickets and dot balls in a row after this ball, if bowler 7 had two of each before
        // it
        int Runs, Bowler, WicketsInRow, DotBallsInRow;
    };
    for (const Case& c : std::vector<Case>{{Ball::NORMAL_BALL, Wicket::BOWLED, 0, 7, 3, 3},
                                           {Ball::NORMAL_BALL, Wicket::NOT_OUT, 1, 7, 0, 2},
                                           {Ball::NORMAL_BALL, Wicket::UMPIRE_NOT_OUT, 0, 8, 0, 1},
                                           {Ball::NO_BALL, Wicket::RUNOUT, 0, 7, 2, 1},
                                           {Ball::WIDE_BALL, Wicket::NOT_OUT, 0, 7, 2, 1},
                                           {Ball::DEAD_BALL, Wicket::NOT_OUT, 0, 7, 2, 2}}) {
        const CBallDataVO next = ball(c.Kind, c.Out, c.Runs, c.Bowler);
        EXPECT_EQ(ExperienceCalculatorEvents::GetCountiuousWicketCount(next, 2), c.WicketsInRow);
        EXPECT_EQ(ExperienceCalculatorEvents::checkForBowlingData(next, 7, 2), c.Bowler == 7 ? c.DotBallsInRow : 1);
    }
}
TEST(TeamStrength, HasATier) {
    for (const auto& [strength, level] : std::vector<std::pair<int, std::string>>{{-1, ""},
                                                                                  {0, "Novice-I"},
                                                                                  {1989, "Novice-I"},
                                                                                  {1990, "Novice-II"},
                                                                                  {3549, "International-II"},
                                                                                  {3550, "Ultimate"},
                                                                                  {99999, "Ultimate"},
                                                                                  {100000, ""}})
        EXPECT_EQ(CTeamStrengthManager::getBoostedTeamStrengthLevel(strength), level) << strength;
}
