// Live scenarios: reading the overs of a real match, setting up a match from one of them, and the page that shows them.
#include "liveops/LiveScenarios.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "liveops/CQPLMatchData.h"
#include "match/WholeMatch.h"
#include "platform/core/Describe.h"
#include "platform/core/Objects.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

class LiveScenarioTest : public WholeMatch {
protected:
    LiveScenarioTest() { UserTeamId = 40009; } // the scenarios are about players of India
    struct ScenarioPlayer {
        const char *List, *Status; // `List` is "batsman" or "bowler"
        int Player;
        bool IsInSecondInnings;
    };
    static std::string CreateOverJson(const std::vector<ScenarioPlayer>& scenarioPlayers) {
        std::string innings[2];
        for (const bool isSecond : {false, true})
            for (const std::string list : {"batsman", "bowler"}) {
                std::string players;
                for (const ScenarioPlayer& mark : scenarioPlayers)
                    if (mark.List == list && mark.IsInSecondInnings == isSecond)
                        players += (players.empty() ? "\"" : ", \"") + list + "_" +
                                   std::to_string(std::ranges::count(players, '{')) + R"(": {"playerID": ")" +
                                   std::to_string(mark.Player) + R"(", "status": ")" + mark.Status +
                                   R"(", "totalRuns": "31", "totalBalls": "20", "sixes": "2", "fours": "1", "wickets": "3"})";
                innings[isSecond] += (list == "batsman" ? "\"BattingPlayers\": {" : ", \"BowlingPlayers\": {") + players + "}";
            }
        return R"({"MatchData": {"userTeamID": 40009, "opponentTeamID": 40011, "totalRunsRemaining": 31, "totalWicketsRemaining": 4,
                   "totalBallsRemaining": 18}, "FirstInningData": {)" +
               innings[0] +
               R"(}, "SecondInningData": {"TotalRuns": 120, "TotalWickets": 6, "TotalExtras": 5, "TotalBalls": 102, )" +
               innings[1] + "}}";
    }
};

TEST_F(LiveScenarioTest, KnowTheOversOfTheirMatch) {
    CLiveScenarioMatchData match;
    match.overs_1 = match.overs_12 = match.overs_22 = match.overs_40 = match.overs_42 = CreateOverJson({});
    match.overs_3 = "no over";
    const auto titles = [&](int overs) {
        match.totalOvers = overs;
        match.SetData();
        std::string all;
        for (const auto& over : match.m_lstOfMatchData) all += over->m_overNumber + " " + over->m_overTitle + ", ";
        return all;
    };
    EXPECT_EQ(titles(0), "");
    EXPECT_EQ(titles(45),
              "overs_1 1st Over, overs_12 12th Over, overs_22 2nd Over, overs_40 20th Over, overs_42 2nd - Super Over, ");
}

TEST_F(LiveScenarioTest, SetAMatchUpFromAnOver) {
    using Innings = CGameSettings_EMatchInnings;
    SetUpQuickMatch(); // sets up India against England
    const struct {
        std::vector<ScenarioPlayer> ScenarioPlayers;
        bool IsBatting;
        Innings Plays;
        int Striker, Bowler;
    } cases[]{{{{"batsman", "x1", 1001, true}, {"batsman", "x2", 1002, true}, {"bowler", "y", 3010, true}},
               true,
               Innings::SecondInning,
               1001,
               3010},
              {{{"batsman", "y1", 3001, false}, {"bowler", "x", 1010, false}}, false, Innings::FirstInning, 3001, 1010},
              {{{"bowler", "x", 1010, false}, {"batsman", "x1", 1003, true}}, true, Innings::FirstInning, 1003, 1010},
              {{{"batsman", "y1", 3001, false}}, true, Innings::SecondInning, 3001, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Striker);
        const auto over = CQPLMatchData::LoadData(CreateOverJson(c.ScenarioPlayers));
        ASSERT_TRUE(over);
        EXPECT_EQ(S::IsPlayerBatting, c.IsBatting);
        EXPECT_EQ(S::ECurrentInning, c.Plays);
        EXPECT_EQ(over->currentStrikerID, c.Striker);
        EXPECT_EQ(over->currentBolwerID, c.Bowler);
        EXPECT_EQ(std::tuple(S::LiveScenarioTargetScore, S::LiveScenarioTargetWicket, S::MaxBallToLoopAGame),
                  std::tuple(31, 4, 18));
        S::IsPlayerBatting = true;
    }
    // A player without a team, or text that is not an over, must leave the match as it was set up.
    S::MaxBallToLoopAGame = 6;
    EXPECT_FALSE(CQPLMatchData::LoadData(CreateOverJson({{"bowler", "x", 1010, false}, {"batsman", "x1", 7, true}})));
    EXPECT_FALSE(CQPLMatchData::LoadData("no over"));
    EXPECT_TRUE(S::IsPlayerBatting);
    EXPECT_EQ(S::MaxBallToLoopAGame, 6);

    const auto over = CQPLMatchData::Read(CreateOverJson({{"batsman", "", 1001, true}, {"bowler", "", 3010, true}}));
    auto &own = *Score->m_UserMatchData, &other = *Score->m_OpponentMatchData;
    over->SecondInningData.FillData(own);
    over->SecondInningData.FillData(other);
    over->SecondInningData.setInningBattingData(own, other);
    EXPECT_EQ(std::pair(own.GetPlayerByID(1001)->m_RunsScored, own.GetPlayerByID(1001)->m_Sixes),
              (std::pair<int16_t, int16_t>(31, 2)));
    EXPECT_EQ(std::pair(other.GetPlayerByID(3010)->m_RunsGiven, other.GetPlayerByID(3010)->m_WicketsGained),
              (std::pair<int16_t, int16_t>(31, 3)));
    EXPECT_EQ(std::tuple(own.m_TotalScore, own.m_TotalWickets, own.m_TotalExtras, other.m_BallsBowled),
              std::tuple(120, 6, 5, 102));
}

TEST_F(LiveScenarioTest, SellThePlayersThatAnOverNeeds) {
    const int before = S::GetUserCurrency();
    for (const int slot : {2, 5}) Preferences::Set("StorePlayerId" + std::to_string(slot), 1006);
    OpenScene("scenes/LiveScenario", true);
    CarryOutSteps(
        "wait \"17th Over\"\nexpect \"44 runs from 24 balls, 5 wickets in hand\"\npause 1\ntap \"1 PLAYER\"\npause 0.5\ngone \"1 "
        "PLAYER\"");
    EXPECT_TRUE(S::GetPlayerOwn(1006));
    EXPECT_EQ(S::GetUserCurrency(), before - 1200) << "twelve hundred for one player in both overs";
    EXPECT_EQ(Preferences::Get("StorePlayerBought2", 0) + Preferences::Get("StorePlayerBought5", 0), 2);
    CarryOutSteps("tap Header/Back\nwait \"MATCH OF THE DAY\"");
}
