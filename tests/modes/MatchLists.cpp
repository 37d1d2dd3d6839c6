// Tests the lists of scripted matches, and the conditions that decide these matches.
#include "bowling/CBallModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "data/QWPlayerData.h"
#include "data/QWTeamData.h"
#include "match/CGameModuleHandler.h"
#include "modes/ChaptersConfig.h"
#include "modes/CheckCondition.h"
#include "modes/ScriptedMatches.h"
#include "officials/OfficialsEnums.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/ScoringEnums.h"
#include "tournaments/TournamentEnums.h"

#include <regex>
#include <sstream>

class MatchListTest : public ScriptedMatches {
protected:
    void SetUp() override { GameTest::SetUp(); }
};

// `FindContradictions` finds scorecards that are impossible, and objectives whose text differs from the conditions of the match.
namespace {
struct Innings {
    const std::string &Batting, &Bowling;
    int Score, Wickets, Overs;
    bool IsInningsUnfinished;
};
std::vector<std::string> FindContradictions(const SkillMatchData& match) {
    std::vector<std::string> found;
    const auto same = [&](const std::string& what, int is, int shouldBe) {
        if (is != shouldBe) found.push_back(what + ": " + std::to_string(is) + ", not " + std::to_string(shouldBe));
    };
    // the scorecards of a super over are those of the tied match before it, which had 20 overs
    const bool isSuperOver = match.TotalOvers == 1;
    const int share = ((isSuperOver ? 20 : match.TotalOvers) + 4) / 5;
    const auto check = [&](const std::string& side, const Innings& card) {
        if (card.Batting.empty() && card.Bowling.empty()) return;
        int runs = 0, faced = 0, out = 0, runOut = 0, in = 0, given = 0, bowled = 0, taken = 0, extras = 0;
        std::map<int, int> credited;
        for (const auto& batsman : SkillMatchTexts::Batsmen(card.Batting)) {
            runs += batsman.Runs;
            faced += batsman.Balls;
            const bool isOut = batsman.Wicket != CGameSettings_EWicketType::NOT_OUT;
            (isOut ? out : in) += 1;
            if (batsman.Wicket == CGameSettings_EWicketType::RUNOUT)
                ++runOut;
            else if (isOut)
                ++credited[batsman.Bowler];
            if (batsman.Runs > batsman.Balls * 6) found.push_back(side + ": more than a six a ball");
        }
        std::map<int, int> ballsOf;
        for (const auto& bowler : SkillMatchTexts::Bowlers(card.Bowling)) {
            given += bowler.Runs;
            bowled += bowler.Balls;
            taken += bowler.Wickets;
            extras += bowler.NoBalls + bowler.Wides;
            ballsOf[bowler.Id] += bowler.Balls;
            same(side + ", wickets of " + std::to_string(bowler.Id), credited[bowler.Id], bowler.Wickets);
        }
        same(side + ", runs of the batsmen and extras", runs + extras, card.Score);
        same(side + ", runs off the bowlers", given, card.Score);
        same(side + ", balls faced", faced, bowled);
        if (card.Wickets < 10) same(side + ", balls bowled", bowled, card.Overs * 6);
        same(side + ", wickets", out, card.Wickets);
        same(side + ", wickets of the bowlers", taken, card.Wickets - runOut);
        if (card.IsInningsUnfinished || card.Wickets < 10) same(side + ", not out", in, 2);
        if (card.IsInningsUnfinished) {
            const auto orders = SkillMatchTexts::Numbers(match.OpponentBowlingOrder);
            const int limit =
                std::max<int>({match.BallsLimitForPartnership.value_or(0), match.BallsLimitForStrikerTargetScore.value_or(0),
                               match.BallsLimitToCheckFours.value_or(0), match.BallsLimitForRunsToScore.value_or(0),
                               match.UserTargetRunRateOverLimit.value_or(0) * 6});
            const int end = limit > 0 ? card.Overs + (limit + 5) / 6 : match.TotalOvers;
            for (int over = card.Overs; match.IsUserBatting() && over < end; ++over)
                for (const int order : {orders[static_cast<size_t>(over - card.Overs) % orders.size()]})
                    for (const int id : DataManager::Instance()->GetPlayersOfTeam(match.OpponentTeamId))
                        if (DataManager::Instance()->GetPlayerDataById(id)->PlayerOrder == order) ballsOf[id] += 6;
        }
        for (const auto& [id, balls] : ballsOf)
            if (balls > share * 6) found.push_back(side + ": " + std::to_string(id) + " bowls more than his share");
    };
    const bool bats = match.IsUserBatting();
    check("the user's innings", {match.UserBattingScore, match.AIBowlingScore, match.UserScore.value_or(0),
                                 match.UserWickets.value_or(0), match.OversFacedByUser.value_or(0), bats});
    check("the other innings", {match.AIBattingScore, match.UserBowlingScore, match.OpponentScore.value_or(0),
                                match.OpponentWickets.value_or(0), match.OversFacedByOpponent.value_or(0), !bats});

    const int left = 6 * (match.TotalOvers - (bats ? match.OversFacedByUser : match.OversFacedByOpponent).value_or(0));
    const int toWin = 1 + (bats ? match.OpponentScore.value_or(0) - match.UserScore.value_or(0)
                                : match.UserScore.value_or(0) - match.OpponentScore.value_or(0));
    const bool isSecond = match.DoesStartInSecondInnings();
    const struct {
        const char* Text;
        int Number, Within;
    } goals[] = {
        {R"(Score (\d+) runs from (\d+) balls.*)", isSecond ? toWin : match.UserBattingRunsToScore.value_or(0),
         isSecond ? left : match.BallsLimitForRunsToScore.value_or(0)},
        {R"(Keep .* from scoring (\d+) runs in (\d+) balls\.)", toWin, left},
        {R"(Take (a|\d+) wickets? in (\d+) balls\.)", match.NumOfWicketsToCheck.value_or(0),
         match.BallLimitForCheckingWickets.value_or(0)},
        {R"(Hit (a|\d+) fours? in (\d+) balls\.)", match.NumOfFourToCheck.value_or(0), match.BallsLimitToCheckFours.value_or(0)},
        {R"(Add (\d+) runs in (\d+) balls without losing a wicket\.)", match.TargetScoreForPartnership.value_or(0),
         match.BallsLimitForPartnership.value_or(0)},
        {R"(Score (\d+) runs with your striker in (\d+) balls, and lose no wicket\.)", match.StrikerTargetScore.value_or(0),
         match.BallsLimitForStrikerTargetScore.value_or(0)},
        {R"(Score (\d+) runs an over for (\d+) overs\.)", match.UserTargetRunRate.value_or(0),
         match.UserTargetRunRateOverLimit.value_or(0)},
    };
    for (const std::string& text : {match.MatchObjective, match.MatchCustomObjectives}) {
        bool isRead = text.empty() || text == "Win the match." || match.TotalOvers == 1 || !match.Inning;
        std::smatch words;
        for (const auto& goal : goals) {
            if (!std::regex_match(text, words, std::regex(goal.Text))) continue;
            isRead = true;
            same("\"" + text + "\"", goal.Number, words[1] == "a" ? 1 : std::stoi(words[1]));
            same("\"" + text + "\", its balls", goal.Within, std::stoi(words[2]));
        }
        if (!isRead) found.push_back("\"" + text + "\" is a goal that this test cannot read");
    }
    return found;
}
} // namespace

// Each list is checked with the teams of its own mode: "<name>TeamData" and "<name>PlayerData" beside "<name>MatchData". A single
// match can have its own teams ("...TeamData<MatchId>"). Lists without teams use those of the quick match.
TEST_F(MatchListTest, AllOfThemCanBePlayed) {
    OpenScene("BaseScene");
    const auto data = DataManager::Instance();
    EXPECT_FALSE(LoadAllMatchLists().empty());
    const std::string folder = Assets::AssetFolder() + "/backend/title/";
    for (const auto& [file, text] : LoadAllMatchLists()) {
        MatchListProblems problems;
        const auto matches = ReadMatchList(text, file, problems);
        for (const std::string& problem : problems) ADD_FAILURE() << problem;
        if (!matches) continue;
        const auto end = file.find("MatchData");
        const std::string own = end == file.npos ? file : file.substr(0, end);
        for (const auto& match : *matches) {
            for (const std::string& name : {own + "{}" + match->MatchId, own + "{}", std::string("QuickMatch{}")}) {
                const auto list = [&](const char* kind) {
                    return Assets::ReadFile(folder + std::string(name).replace(name.find("{}"), 2, kind) + ".json");
                };
                const auto teams = list("TeamData"), players = list("PlayerData");
                if (!teams || !players) continue;
                data->teamsData = ReadTeamList(*teams).value();
                data->playersData = ReadPlayerList(*players).value();
                break;
            }
            for (const std::string& problem : SkillMatchConfig::ProblemsWithTeams(*match))
                ADD_FAILURE() << file << ", match \"" << match->MatchId << "\", " << problem;
            for (const std::string& problem : FindContradictions(*match))
                ADD_FAILURE() << file << ", " << match->MatchTitle << " (" << match->MatchId << "), " << problem;
        }
    }
}

TEST_F(MatchListTest, TellWhoMadeAMistakeWhereItIs) {
    const std::string good = R"({"MatchId": "good", "MatchType": "CompleteMatch", "UserTeamId": 1, "OpponentTeamId": 2,
                                 "TotalOvers": 5, "PowerPlayOvers": 1})";
    const auto skill = [](const std::string& fields) {
        return R"({"MatchId": "x", "UserTeamId": 1, "OpponentTeamId": 2, "TotalOvers": 5, "Inning": 0, "FieldingPresetList": "A",
                   "UserStrikerOrder": 1, "UserNonStrikerOrder": 2, "OpponentBowlingOrder": "9")" +
               (fields.empty() ? std::string() : ", " + fields) + "}";
    };
    struct {
        std::string Record, ExpectedProblem;
    } cases[] = {
        {skill(""), ""},
        {skill(R"("TotalOvers": "five")"), "TotalOvers: a number expected"},
        {skill(R"("Inning": "ThirdInning")"), "Inning: "},
        {skill(R"("TotalOvers": null)"), "TotalOvers: "},
        {skill(R"("UserScroe": 5)"), "UserScroe: "},
        {skill(R"("NumOfSixToCheck": 1)"), "BallsLimitToCheckSix: missing"},
        {skill(R"("OpponentBowlingOrder": "9,,8")"), "OpponentBowlingOrder: a whole number expected"},
        {skill(R"("UserBattingScore": "[1, 20, 9, STUMPED, 4]")"), "UserBattingScore: "},
        {skill(R"("OversFacedByUser": 5)"), "OversFacedByUser: the innings is over"},
        {R"({"MatchId": "good"})", "TotalOvers: missing"},
        {good, "MatchId: another match has it"},
        {"7", "an object expected"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Record);
        MatchListProblems problems;
        const auto matches = ReadMatchList("[" + good + ", " + c.Record + "]", "MyList", problems);
        ASSERT_TRUE(matches);
        ASSERT_FALSE(matches->empty());
        EXPECT_EQ(matches->front()->MatchId, "good") << "the others are played all the same";
        if (c.ExpectedProblem.empty()) {
            EXPECT_TRUE(problems.empty()) << problems.front();
            EXPECT_EQ(matches->size(), 2u);
            continue;
        }
        EXPECT_TRUE(std::ranges::any_of(problems, [&](const std::string& problem) {
            return problem.starts_with("MyList, match ") && problem.find(c.ExpectedProblem) != problem.npos;
        })) << (problems.empty() ? "nothing is told" : problems.front());
    }
    MatchListProblems problems;
    EXPECT_FALSE(ReadMatchList("[{\n\"MatchId\" \"x\"}]", "MyList", problems));
    ASSERT_EQ(problems.size(), 1u);
    EXPECT_NE(problems[0].find("line 2"), std::string::npos) << problems[0];
}

// --- The conditions. The score is 40 for 2. Players 1 and 2 are batting for the user, with 20 and 10 runs, or 11 and 12 for the
// AI.
namespace {
using Status = CWorldTourTeam_EMatchStatus;
using Wicket = CGameSettings_EWicketType;
using Ball = CGameSettings_EBallType;

std::shared_ptr<CMatchDataVO> CreateTeam(int first) {
    const auto side = std::make_shared<CMatchDataVO>();
    for (int id = first; id < first + 3; ++id) {
        const auto& player = side->m_TeamData.emplace_back(std::make_shared<CTeamDataVO>());
        player->m_ModelPlayer = std::make_shared<CQBModelPlayer>();
        player->m_ModelPlayer->m_iID = id;
        player->m_ModelPlayer->PlayerOrder = id % 10;
        player->m_ModelPlayer->m_strPlayerName = player->m_ModelPlayer->m_strPlayerDisplayName = "P" + std::to_string(id);
    }
    side->m_CurrentStrikerId = first;
    side->m_CurrentNonStrikerId = first + 1;
    side->m_TotalScore = 40;
    side->m_TotalWickets = 2;
    side->m_TeamData[0]->m_RunsScored = 20;
    side->m_TeamData[1]->m_RunsScored = 10;
    return side;
}
class FakeChallengeManager : public LiveOpsChallengeManager {};
struct Verdict {
    Status Result{};
    CutSceneState Winner{};
    int Ball = 0;
    std::string GoalTextBeforeFirstBall, GoalTextAfterLastBall;
};
// `balls` is a text such as "1 6 W P wd nb": runs, W or P for the striker or the partner out, and extras of one run.
Verdict PlayBalls(const SkillMatchData& match, const std::string& balls) {
    const auto hub = CGameModuleHandler::Instance();
    const auto now = hub->m_matchdata = std::make_shared<CMatchData>();
    now->m_UserMatchData = CreateTeam(1);
    now->m_OpponentMatchData = CreateTeam(11);
    now->m_UserMatchData->m_bIsBatting = match.IsUserBatting();
    now->m_lstOfPartnership = std::make_shared<std::vector<std::shared_ptr<CPartnership>>>();
    now->m_BallDataVO = std::make_shared<std::vector<std::shared_ptr<CBallDataVO>>>();
    const auto series = SceneObject::Create("Series")->Add<FakeChallengeManager>();
    SkillMatchConfig config(series, {});
    Verdict verdict;
    config.m_CallbackForMatchEnd = [&](Status result) { verdict.Result = result; };
    config.m_CallbackForWiningTeamCutscene = [&](CutSceneState winner) {
        verdict.Winner = winner;
        series->SetWinningTeamForCutscene(winner);
    };
    config.m_CurrentSkillMatchData = std::make_shared<SkillMatchData>(match);
    config.m_MatchData = now;
    CGameSettings::ECurrentInning = CGameSettings::EMatchInnings::SecondInning;
    CGameSettings::MaxBallToLoopAGame = 12;
    config.SetupExtraConditions();
    EXPECT_TRUE(series->m_HasCustomGoal);
    verdict.GoalTextBeforeFirstBall = config.GetCustomTargetConditionList().front()->GetGoalText();
    auto& side = match.IsUserBatting() ? *now->m_UserMatchData : *now->m_OpponentMatchData;
    std::istringstream tokens(balls);
    for (std::string token; tokens >> token && verdict.Winner == CutSceneState::None;) {
        ++verdict.Ball;
        const auto ball = now->m_BallDataVO->emplace_back(std::make_shared<CBallDataVO>());
        ball->m_BallType = token == "wd" ? Ball::WIDE_BALL : token == "nb" ? Ball::NO_BALL : Ball::NORMAL_BALL;
        const bool isExtra = ball->m_BallType != Ball::NORMAL_BALL, isOut = token == "W" || token == "P";
        ball->m_RunsScored = static_cast<int16_t>(isExtra ? 1 : isOut ? 0 : std::stoi(token));
        if (token == "4") ball->m_CurrentBallBoundryType = CBallDataVO::eBallBoundryType::four;
        if (token == "6") ball->m_CurrentBallBoundryType = CBallDataVO::eBallBoundryType::six;
        side.m_TotalScore = static_cast<int16_t>(side.m_TotalScore + ball->m_RunsScored);
        if (!isExtra)
            side.m_TeamData[0]->m_RunsScored = static_cast<int16_t>(side.m_TeamData[0]->m_RunsScored + ball->m_RunsScored);
        if (isOut) {
            ball->m_Wicket = side.m_TeamData[token == "W" ? 0 : 1]->m_WicketType = Wicket::BOWLED;
            ++side.m_TotalWickets;
        }
        if (now->m_lstOfPartnership->empty()) now->m_lstOfPartnership->push_back(std::make_shared<CPartnership>(1, 2));
        now->m_lstOfPartnership->front()->SetpartnershipRun(ball->m_RunsScored, isExtra ? 0 : 1);
        hub->OnBeforeBallResetDone();
    }
    verdict.GoalTextAfterLastBall = config.GetCustomTargetConditionList().front()->GetGoalText();
    return verdict;
}
} // namespace

TEST_F(MatchListTest, ConditionsDecide) {
    OpenScene("BaseScene");
    using enum eSkillMatchInning;
    const auto with = [](eSkillMatchInning innings, auto change) {
        SkillMatchData match;
        match.Inning = innings;
        match.UserStrikerOrder = 1;
        match.UserStrikerCurrentScore = 20;
        match.UserWickets = match.OpponentWickets = 2;
        change(match);
        return match;
    };
    const auto bats = [&](auto change) { return with(SecondInning_UserBatting, change); };
    const auto bowls = [&](auto change) { return with(SecondInning_UserBowling, change); };
    const auto striker =
        bats([](auto& m) { m.CheckStrikerTargetScore = true, m.StrikerTargetScore = 10, m.BallsLimitForStrikerTargetScore = 6; });
    const auto pair =
        bats([](auto& m) { m.CheckUserPartnership = true, m.TargetScoreForPartnership = 8, m.BallsLimitForPartnership = 4; });
    const auto careful = bats([](auto& m) { m.CheckWicketsFor = eCheckWicketsFor::User, m.NumOfWicketsToCheck = 2; });
    const auto sixes = bats([](auto& m) { m.NumOfSixToCheck = 2, m.BallsLimitToCheckSix = 6; });
    const auto fours = bats([](auto& m) { m.NumOfFourToCheck = 3, m.BallsLimitToCheckFours = 12; });
    const auto runs = bats([](auto& m) { m.UserBattingRunsToScore = 12, m.BallsLimitForRunsToScore = 6; });
    const auto rate = bats([](auto& m) { m.UserTargetRunRate = 8, m.UserTargetRunRateOverLimit = 2; });
    const auto wides = bowls([](auto& m) { m.NumOfWideBallsToCheck = 1, m.BallLimitToCheckWideBalls = 6; });
    const auto named =
        bowls([](auto& m) { m.OpponentPlayerIDToCheckWicket = 11, m.BallsLimitForOpponentPredifendBatsmanWicket = 4; });
    const auto wickets = bowls([](auto& m) { m.CheckWicketsFor = eCheckWicketsFor::Opponent, m.NumOfWicketsToCheck = 2; });
    const auto inTime = bowls([](auto& m) {
        m.CheckWicketsFor = eCheckWicketsFor::Opponent, m.NumOfWicketsToCheck = 2, m.BallLimitForCheckingWickets = 3;
    });
    constexpr auto None = CutSceneState::None, Batting = CutSceneState::BattingTeamWins,
                   Fielding = CutSceneState::FieldingTeamWins;
    const struct {
        const SkillMatchData& Match;
        const char* Balls;
        Status Result;
        CutSceneState Winner;
        int After;
        const char *GoalTextBeforeFirstBall, *GoalTextAfterLastBall;
    } cases[] = {
        // with the last ball that is allowed
        {striker, "0 0 0 0 4 6", Status::WIN, Batting, 6, "", ""},
        {pair, "0 0 4 4", Status::WIN, Batting, 4, "", ""},
        {sixes, "0 0 0 0 6 6", Status::WIN, Batting, 6, "", ""},
        {runs, "0 0 0 0 6 6", Status::WIN, Batting, 6, "", ""},
        {named, "0 0 0 W", Status::WIN, Fielding, 4, "", ""},
        {inTime, "0 W W", Status::WIN, Fielding, 3, "", ""},

        {striker, "4 6", Status::WIN, Batting, 2, "P1 must add 10 runs in 6 balls", ""},
        {striker, "1 1 P 6", Status::LOSE, Fielding, 3, "", "P1 must add 8 runs in 3 balls"},
        {striker, "1 1 1 1 1 1", Status::LOSE, Fielding, 6, "", ""},
        {pair, "4 4", Status::WIN, Batting, 2, "Add 8 runs in 4 balls without losing a wicket", ""},
        {pair, "1 1 1 1", Status::LOSE, Fielding, 4, "", "Add 4 runs in 0 balls without losing a wicket"},
        {pair, "1 W", Status::LOSE, Fielding, 2, "", ""},
        {careful, "1 W 6", Status::NotPlayed, None, 3, "Score 1 run from 12 balls, lose 1 wicket at most",
         "Score 0 runs from 12 balls, do not lose a wicket"},
        {careful, "W W", Status::LOSE, Fielding, 2, "", ""},
        {sixes, "6 6", Status::WIN, Batting, 2, "Hit 2 sixes in 6 balls", ""},
        {sixes, "6 4 4 4 4 4", Status::LOSE, Fielding, 6, "", ""},
        // all batsmen are out before the goal is reached
        {fours, "4 W W W W W W W W", Status::LOSE, Fielding, 9, "", "Hit 2 fours in 3 balls"},
        {runs, "6 wd 4 1", Status::WIN, Batting, 4, "Score 12 runs from 6 balls", "Score 0 runs from 3 balls"},
        {runs, "1 1 1 wd 1 1 1", Status::LOSE, Fielding, 7, "", ""},
        {rate, "1 1 1 1 1 2", Status::LOSE, Fielding, 6, "8 runs an over: 8 more from 6 balls", ""},
        // the run rate was high enough after the first over, but not at the end
        {rate, "4 4 0 0 0 0 1 1 1 0 0 0", Status::LOSE, Fielding, 12, "", ""},
        {rate, "6 wd 4 1 0 0 0 1 1 1 1 0 0", Status::WIN, Batting, 13, "", ""},
        {rate, "4 4 W W W W W W W W", Status::LOSE, Fielding, 10, "", ""},
        {wides, "0 0 0 0 0 0 0", Status::WIN, Fielding, 7, "Bowl no wide in 7 balls", ""},
        {wides, "0 wd", Status::LOSE, Batting, 2, "", ""},
        {named, "0 P W", Status::WIN, Fielding, 3, "Get P11 out in 4 balls", ""},
        {named, "0 P 0 0", Status::LOSE, Batting, 4, "", ""},
        {wickets, "0 0 0 0 W 0 0 P", Status::WIN, Fielding, 8, "Take 2 wickets", "Take 0 wickets"},
        {inTime, "wd W 0 0", Status::LOSE, Batting, 4, "Take 2 wickets in 3 balls", "Take 1 wicket in 0 balls"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Balls);
        const Verdict verdict = PlayBalls(c.Match, c.Balls);
        EXPECT_EQ(verdict.Result, c.Result);
        EXPECT_EQ(verdict.Winner, c.Winner);
        EXPECT_EQ(verdict.Ball, c.After);
        if (*c.GoalTextBeforeFirstBall) EXPECT_EQ(verdict.GoalTextBeforeFirstBall, c.GoalTextBeforeFirstBall);
        if (*c.GoalTextAfterLastBall) EXPECT_EQ(verdict.GoalTextAfterLastBall, c.GoalTextAfterLastBall);
    }
}
