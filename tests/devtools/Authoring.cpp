// The game must be able to read what the authoring tools write.
#include "platform/tools/Authoring.h"
#include "GameTest.h"
#include "data/CPlayerModel.h"
#include "devtools/tools/NetMatchRigs.h"
#include "devtools/tools/SaveConverters.h"
#include "devtools/tools/Scorecards.h"
#include "devtools/tools/ShotPreview.h"
#include "devtools/tools/SmallTools.h"
#include "devtools/tools/WeeklyGoalsEditor.h"
#include "liveops/WeeklyGoal.h"
#include "modes/SkillMatchData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"

using tAvmo::CricketGame::GameLogic::BallTrajectoryArc, tAvmo::CricketGame::GameLogic::BallTrajectoryArcType;

TEST(AuthoringTools, WriteScorecardsThatTheGameReads) {
    TeamsAndPlayers teams;
    for (const auto& [id, team, name] : {std::tuple(101, 1, "Ann"), {102, 1, "Bea"}, {201, 2, "Cid"}, {202, 2, "Dan"}}) {
        auto& player = *teams.m_PlayerDataList.emplace_back(std::make_shared<QWPlayerData>());
        player.ID = id;
        player.TeamID = team;
        player.Name = name;
    }
    const std::vector<LiveOpsBattingScore> card{{"Ann", "CATCH", "Dan", "Cid", 45, 30},
                                                {"Bea", "NOT_OUT", "Dan", "Cid", 12, 9},
                                                {"Ann", "LBW", "Dan", "Cid", 1, 2},
                                                {"Bea", "BOWLED", "NONE", "Cid", 0, 1}};
    std::string problem;
    const auto text = LiveOpsBattingScoreTool::GetBattingScoreString(teams, 1, 2, card, problem);
    ASSERT_TRUE(text) << problem;
    EXPECT_EQ(*text, "[101,45,30,CATCH,201,202]&[102,12,9,NOT_OUT]&[101,1,2,LBW,201]&[102,0,1,BOWLED,201]");
    EXPECT_EQ(SkillMatchTexts::Batsmen(*text).at(0).Fielder, 202);
    EXPECT_FALSE(LiveOpsBattingScoreTool::GetBattingScoreString(teams, 1, 1, card, problem));
    EXPECT_FALSE(LiveOpsBattingScoreTool::GetBattingScoreString(teams, 1, 2, {{"Cid"}}, problem)) << "he does not bat";
    EXPECT_EQ(LiveOpsBowlingTool::GetBowlingDataString(teams, 2, {{"Cid", 32, 24, 2}, {"Dan", 18, 18, 0}}, problem),
              "[201,32,24,2]&[202,18,18,0]");
    EXPECT_FALSE(LiveOpsBowlingTool::GetBowlingDataString(teams, 2, {{}}, problem));
}

TEST(AuthoringTools, WriteWeeksOfGoals) {
    WeeklyGoalsDataEntry entry;
    WeeklyGoalsData week{"01-03-2027 00:00:00", "08-03-2027 00:00:00"};
    EXPECT_FALSE(entry.FindProblem(week).empty()) << "it has no goal";
    std::ranges::find(WeeklyGoalKinds(), "Team: runs", &WeeklyGoalKind::Name)->AddOrRemoveGoalInWeek(week, true);
    week.teamBased_ScoreTotalRuns->teamName = "India";
    week.teamBased_ScoreTotalRuns->totalRunsToScore = 300;
    EXPECT_EQ(entry.FindProblem(week), "");
    EXPECT_FALSE(entry.FindProblem({"1 March", "8 March"}).empty());
    entry.m_ListOfWeeklyGoals = {week, week};
    WeeklyGoalsDataEntry other;
    ASSERT_TRUE(other.SetWeeklyGoalListFromExistingData(entry.Output()));
    EXPECT_FALSE(other.SetWeeklyGoalListFromExistingData("[{"));
    ASSERT_EQ(other.m_ListOfWeeklyGoals.size(), 2u);
    EXPECT_EQ(other.m_ListOfWeeklyGoals[1].GetGoals().size(), 1u);
    EXPECT_EQ(other.m_ListOfWeeklyGoals[1].teamBased_ScoreTotalRuns->totalRunsToScore, 300);
    EXPECT_EQ(other.FindWeekIndex(week.startDateUTC, week.endDateUTC), 0);
}

TEST(AuthoringTools, WriteNowhereElse) {
    for (const char* path : {"", "/tmp/x.json", "../x.json", "resources/../../x.json", "nowhere/x.json"})
        EXPECT_FALSE(Authoring::WriteAsset(path, "x")) << path;
}

TEST(ShotPreview, FindsTheStrokeOfASwipe) {
    using namespace PlayBatsmanAnimation;
    const struct {
        float Angle;
        int Grid;
        bool IsLofted;
        Tier Level;
        const char* Animation;
    } cases[] = {{180, 2, true, Tier::Gold, "H2_LateCut"},
                 {270, 3, false, Tier::Legendary, "H3_FrontfootFlick"},
                 {180, 2, true, Tier::Silver, "H2_Vintage_SquareDrive_Ground"},
                 {355, 1, false, Tier::Bronze, "H1_FrontfootStraightDrive"},
                 {330, 3, true, Tier::Legendary, "H3_Slog_Onside_Loft"},
                 {330, 3, true, Tier::Platinum, "H3_StraightShot_Loft"}};
    for (const auto& c : cases) EXPECT_EQ(GetAnimation(c.Angle, c.Grid, c.IsLofted, c.Level), c.Animation) << c.Angle;
    EXPECT_EQ(std::pair(SwipeRegionOf(10), SwipeRegionOf(10.5f)), std::pair(0, 1));
}

TEST(OldSaves, AreConvertedAndBack) {
    using namespace EncryptionDecryption;
    const std::string plain = "5,1,2;10,20,30,1,2,3;",
                      sealed =
                          "AAAABQ==,AAAAAAAAAAE=,AAAAAg==;AAAAAAAAAAo=,AAAAAAAAABQ=,AAAAAAAAAB4=,AAAAAQ==,AAAAAg==,AAAAAw==;";
    EXPECT_EQ(Encrypt(plain, Kind::Inventory), sealed);
    EXPECT_EQ(Decrypt(sealed, Kind::Inventory), plain);
    EXPECT_EQ(Decrypt(plain, Kind::Inventory), plain);
    EXPECT_EQ(Encrypt("7,8;", Kind::Profile), "AAAABw==,AAAACA==;");
    EXPECT_EQ(getConvertedBase64(std::string("abc")), "Y2Jh");
    for (const char* broken : {"x,1,2;", "1,2;", "1,2,3;4,5;"}) EXPECT_ANY_THROW(Encrypt(broken, Kind::Inventory)) << broken;
    const std::string user = R"({"uid":"u","inv":")" + plain + R"(","pendingGiftCard":"","other":1})";
    EXPECT_EQ(ConvertUserData(ConvertUserData(user, true), false), R"({"uid":"u","inv":")" + plain + "\"}");
    const std::string bonus = R"({"fid":"3","mileStoneSpins":["5","10"],"refreshDate":"1.1.","info":["a"]})";
    EXPECT_NE(ConvertDailyBonus(bonus, true), bonus);
    EXPECT_EQ(ConvertDailyBonus(ConvertDailyBonus(bonus, true), false), bonus);
}
TEST_F(GameTest, OldSavesThatAreBrokenStayAsTheyAre) {
    GameDataFolder::Write("broken", "{");
    const auto how = [](const std::string& text) { return EncryptionDecryption::ConvertUserData(text, false); };
    for (const char* file : {"broken", "missing"}) EXPECT_FALSE(EncryptionDecryption::ConvertFile(file, "new", how));
    EXPECT_FALSE(GameDataFolder::Read("new"));
    EXPECT_EQ(CGameStateXML::DeserializeStringObject(CGameStateXML::SerializeStringObject("a < b & c")), "a < b & c");
    EXPECT_EQ(CGameStateXML::DeserializeObject(CGameStateXML::SerializeObject({1, 2, 3})), Vec3(1, 2, 3));
}

TEST(SmallTools, CountOversAndFindCountries) {
    Test_CustomWraper tool;
    tool.availabelContry = {{"India", 4}, {"Nepal", 9}};
    EXPECT_EQ(tool.GetContryCode("INDIA  "), 4);
    EXPECT_EQ(tool.GetContryCode("Utopia") + tool.GetContryCode(""), 0);
    for (const auto& [balls, overs] : {std::pair(9, 1.5f), {13, 2.16f}, {0, 0.0f}})
        EXPECT_FLOAT_EQ(tool.OverInPercantage(balls), overs);
    tool.totalRun_Player = 30;
    EXPECT_EQ(tool.GetRunrate(true), 0);
    tool.ballPlayed_Player = 12;
    EXPECT_EQ(tool.GetRunrate(true), 15);
    ASSERT_TRUE(tool.DeserialozeRawJson(
        R"({"data":[{"matchId":1,"matchType":0,"nameTeam1":"nepal","nameTeam2":"India"},{"matchType":2}]})"));
    tool.Cehck();
    EXPECT_EQ(tool.worldcupData.qualifiMatches.at(0).team1, 9);
    EXPECT_EQ(tool.worldcupData.qualifiMatches[0].LeaderboardId, "WC23_Match_1");
    tool.worldcupData.finalMatch.date = "31-01-2027";
    tool.serialoze();
    EXPECT_EQ(tool.worldcupData.worldCupEndDate, "01-02-2027") << "the final still counts for the cup";
}

TEST(InterceptTest, AFielderCatchesOnlyWhatIsLow) {
    FielderAITest test;
    const auto find = [&](Vec3 from, std::vector<BallTrajectoryArc> arcs, int start = 0) {
        tAvmo::CricketGame::GameLogic::BallTrajectory way(nullptr,
                                                          std::make_shared<std::vector<BallTrajectoryArc>>(std::move(arcs)));
        float seconds = 0;
        int arc = 0;
        test.FindBallInterceptTime(from, way, start, 2, 7, seconds, arc);
        return std::pair(arc, seconds);
    };
    const float never = std::numeric_limits<float>::infinity();
    const BallTrajectoryArc lofted{.Type = BallTrajectoryArcType::BatHit,
                                   .InitialPosition = {0, 1, 0},
                                   .InitialVelocity = {0, 15, 20},
                                   .Acceleration = {0, -9.81f, 0},
                                   .Duration = 3.1f};
    const BallTrajectoryArc rest{.Type = BallTrajectoryArcType::Rest, .InitialPosition = {0, 0, 62}, .Duration = 1};
    EXPECT_EQ(find({0, 0, 60}, {lofted}, 1), std::pair(-1, never));
    const auto caught = find({0, 0, 60}, {lofted, rest});
    EXPECT_EQ(caught.first, 0);
    EXPECT_LT(caught.second, 3.1f);
    EXPECT_EQ(find({-80, 0, -40}, {lofted, rest}), std::pair(1, 3.1f)) << "it lies there until he comes";
    BallTrajectoryArc out = rest;
    out.InitialPosition.z = 150;
    EXPECT_EQ(find({0, 0, 60}, {out}), std::pair(-1, never));
}

TEST(DeliveryRig, GivesAWayFromNumbersSetByHand) {
    using namespace tAvmo::CricketGame::Gizmos;
    BowlerInputTest rig;
    rig.RunUpGizmo.AnimConfig = Load<BowlerAnimConfig>("NetMatch/BowlerAnims");
    rig.RunUpGizmo.PitchConfig_ = Load<PitchConfig>("NetMatch/Pitch");
    rig.BallConfig_ = Load<BallConfig>("NetMatch/Ball");
    rig.BowlingConfig_ = Load<BowlingConfig>("NetMatch/Bowling");
    rig.BallBounce_z = 0.8f;
    ASSERT_TRUE(rig.RunUpGizmo.AlignRunUpToReleasePoint());
    const Vec3 crease = rig.RunUpGizmo.PitchConfig_->GetPositionOnBowlingCreaseFromNormalized(0.25f);
    EXPECT_NEAR(rig.RunUpGizmo.AlignRunUpToReleasePoint()->ReleasePosition.x, crease.x, 0.01f);
    const auto way = rig.CalcBallTrajectory();
    ASSERT_GT(way.Count(), 1);
    EXPECT_NEAR(way[1].InitialPosition.z, rig.m_BallBouncePosition().z, 0.1f);
    EXPECT_EQ(BoundaryMarker().InstantiateMarkers({}).size(), 200u);
}
