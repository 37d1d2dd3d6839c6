#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Screens.h"
#include "data/CQBModelPlayerEnums.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchData.h"
#include "scoring/Scores.h"

namespace {
class Queries : public Scores {
protected:
    using Symbols = CMatchScoreManager::BallSymbols;
    void SetScores(int user, int userBalls, int opponent, int opponentBalls) { // the balls that each team has bowled, not faced
        ScoreManager->m_UserMatchData->m_TotalScore = static_cast<int16_t>(user);
        ScoreManager->m_UserMatchData->m_BallsBowled = static_cast<int16_t>(userBalls);
        ScoreManager->m_OpponentMatchData->m_TotalScore = static_cast<int16_t>(opponent);
        ScoreManager->m_OpponentMatchData->m_BallsBowled = static_cast<int16_t>(opponentBalls);
    }
};
} // namespace

TEST_F(Queries, RatesOfTheInnings) {
    const struct {
        Innings When;
        int Runs, Balls, FirstInningsRuns;
        const char *Rate, *Required;
        float RunRateInMatchData;
    } cases[] = {
        {Innings::FirstInning, 0, 0, 0, "0", "0", 0},        {Innings::FirstInning, 60, 35, 0, "10.29", "0", 10.29f},
        {Innings::FirstInning, 60, 36, 0, "10", "0", 10},    {Innings::SecondInning, 100, 60, 150, "10", "5.10", 10},
        {Innings::SecondInning, 100, 120, 150, "5", "0", 5}, // the chasing team has no ball left
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(std::to_string(c.Runs) + " off " + std::to_string(c.Balls));
        ScoreManager->m_TargetRunRate = "0";
        S::ECurrentInning = c.When;
        SetScores(c.Runs, 120, c.FirstInningsRuns, c.Balls);
        ScoreManager->RunRateCalculations();
        EXPECT_EQ(ScoreManager->m_CurrentRunRate, c.Rate);
        EXPECT_EQ(ScoreManager->m_TargetRunRate, c.Required);
        EXPECT_FLOAT_EQ(ScoreManager->m_UserMatchData->m_CurrentRunRate, c.RunRateInMatchData);
    }
    S::IsPlayerBatting = false;
    SetScores(150, 60, 100, 120); // the AI chases
    EXPECT_FLOAT_EQ(ScoreManager->GetTargetRunRateForAI(), 51 * 6 / 60.0f);
    SetScores(150, 120, 100, 120);
    EXPECT_EQ(ScoreManager->GetTargetRunRateForAI(), 0);
    Machine->CurrentGameMode = Mode::OnlyBatting;
    Machine->OnlyBattingTargetScore = 39;
    SetScores(10, 0, 0, 60);
    ScoreManager->RunRateCalculations();
    EXPECT_EQ(ScoreManager->m_TargetRunRate, "3");
    EXPECT_EQ(ScoreManager->GetTargetScore(), 39);
}

TEST_F(Queries, OnlyWhoChasesIsToldToScoreFaster) {
    S::ECurrentInning = Innings::SecondInning;
    SetScores(20, 120, 300, 100);
    for (const auto mode : {Mode::TestMatch, Mode::QuickMatch}) { // the second innings of a test match has no target
        Machine->CurrentGameMode = mode;
        S::m_DownRunRateCommentaryFlag = true;
        for (int i = 0; i < 100; ++i) ScoreManager->RunRateCalculations();
        EXPECT_EQ(S::m_DownRunRateCommentaryFlag, mode == Mode::TestMatch);
    }
    S::m_DownRunRateCommentaryFlag = true;
    ScoreManager->m_UserMatchData->m_TotalWickets = 10;
    for (int i = 0; i < 100; ++i) ScoreManager->RunRateCalculations();
    EXPECT_TRUE(S::m_DownRunRateCommentaryFlag) << "they are all out";
}

TEST_F(Queries, TotalsAndTargetsOfEveryInnings) {
    SetScores(200, 0, 150, 0);
    ScoreManager->rec_m_UserMatchData_1_2 = CreateTeam(1, "Reds");
    ScoreManager->rec_m_OpponentMatchData_1_2 = CreateTeam(2, "Blues");
    ScoreManager->rec_m_UserMatchData_1_2->m_TotalScore = 30;
    ScoreManager->rec_m_OpponentMatchData_1_2->m_TotalScore = 40;
    const struct {
        Mode Played;
        Innings When;
        bool IsUserBatting;
        int Total, Target;
    } cases[] = {
        {Mode::QuickMatch, Innings::FirstInning, true, 200, 0},    {Mode::QuickMatch, Innings::SecondInning, false, 150, 200},
        {Mode::TestMatch, Innings::SecondInning, true, 200, 150},  {Mode::TestMatch, Innings::ThirdInning, true, 230, 190},
        {Mode::TestMatch, Innings::FourthInning, false, 190, 230},
    };
    for (const auto& c : cases) {
        Machine->CurrentGameMode = c.Played;
        S::ECurrentInning = c.When;
        S::IsPlayerBatting = c.IsUserBatting;
        EXPECT_EQ(ScoreManager->GetTotalScore(), c.Total);
        EXPECT_EQ(ScoreManager->GetTargetScore(), c.Target);
    }
    // In the last innings of a test match the required rate depends on the days that are left.
    S::MaxBallToLoopAGame = 60;
    S::testMatchDay = 4;
    S::t_DayBallsPlayedCount_TestMatch = 30;
    EXPECT_FLOAT_EQ(ScoreManager->GetTargetRunRateForAI(), 41 * 6 / 90.0f);
}

TEST_F(Queries, OnlineEachDeviceFindsTheSides) {
    Machine->CurrentGameMode = Mode::Multiplayer;
    S::isMultiplayerMatchWithBot = true;
    const auto user = ScoreManager->m_UserMatchData, opponent = ScoreManager->m_OpponentMatchData;
    for (const bool isMaster : {true, false})
        for (const bool isBatting : {true, false}) {
            S::isUserPlayerOfMultiplayer = isMaster;
            S::IsPlayerBatting = isBatting;
            const auto own = isMaster ? user : opponent, other = isMaster ? opponent : user;
            EXPECT_EQ(ScoreManager->GetMatchDataForMultiplayer(false, false), own);
            EXPECT_EQ(ScoreManager->GetMatchDataForMultiplayer(true, true), isBatting ? own : other);
            EXPECT_EQ(ScoreManager->GetMatchDataForMultiplayer(true, false), isBatting ? other : own);
            EXPECT_EQ(ScoreManager->BattingSide(), isBatting ? own : other);
            EXPECT_EQ(ScoreManager->BowlingSide(), isBatting ? other : own);
        }
}

TEST_F(Queries, AMaidenEarnsTheUserExperience) {
    const auto snapshot = CGameModuleHandler::Instance()->m_matchdata = std::make_shared<CMatchData>();
    snapshot->m_BallDataVO = ScoreManager->m_BallDataVO;
    S::IsPlayerBatting = false;
    S::ResetMatchXpToZero();
    for (int i = 0; i < 6; ++i) {
        RecordBall(Ball::NORMAL_BALL, 0, Wicket::NOT_OUT);
        ScoreManager->TestOverComplete();
    }
    EXPECT_EQ(Preferences::Get("TotalMatchXp", 0), 6 * 5 + 20);
}
TEST_F(Queries, AnOverFromTheFirstBallToTheNext) {
    using enum CGameSettings_EBallType;
    const auto snapshot = CGameModuleHandler::Instance()->m_matchdata = std::make_shared<CMatchData>();
    snapshot->m_BallDataVO = ScoreManager->m_BallDataVO;
    const struct {
        Ball Type;
        int Runs;
        Wicket Out;
        bool IsLastBallNext, IsOverComplete; // expected after this ball
    } balls[] = {
        {NORMAL_BALL, 1, Wicket::NOT_OUT, false, false}, {NORMAL_BALL, 0, Wicket::BOWLED, false, false},
        {NORMAL_BALL, 4, Wicket::NOT_OUT, false, false}, {WIDE_BALL, 1, Wicket::NOT_OUT, false, false},
        {NO_BALL, 0, Wicket::NOT_OUT, false, false},     {NORMAL_BALL, 0, Wicket::NOT_OUT, false, false},
        {NORMAL_BALL, 2, Wicket::NOT_OUT, true, false},  {WIDE_BALL, 0, Wicket::NOT_OUT, false, false},
        {NORMAL_BALL, 0, Wicket::NOT_OUT, false, true},
    };
    int row = 0;
    for (const auto& ball : balls) {
        SCOPED_TRACE("row " + std::to_string(row++));
        RecordBall(ball.Type, ball.Runs, ball.Out);
        S::m_BallnotHitOverEndCheck = S::OverComplete = false;
        S::m_IsAIFieldingUpdatedDuringOver = true; // set when the AI changes its field; the next over must reset it
        ScoreManager->TestOverComplete();
        EXPECT_EQ(S::m_BallnotHitOverEndCheck, ball.IsLastBallNext);
        EXPECT_EQ(S::OverComplete, ball.IsOverComplete);
        EXPECT_EQ(S::m_IsAIFieldingUpdatedDuringOver, !ball.IsOverComplete);
    }
    EXPECT_EQ(ScoreManager->GetCurrentOverBiDataBowl(), "1,WK,4,1WD,NB,0,2,0WD,0");
    EXPECT_EQ(ScoreManager->GetCurrentOverBiDataBat(), "1,0,4,0,0,0,2,0,0");
    EXPECT_EQ(ScoreManager->GetWicketsThisOver(), 1);
    EXPECT_EQ(ScoreManager->GetWideThisOver(), 2);
    EXPECT_EQ(ScoreManager->GetNoBallsThisOver(), 1);
    EXPECT_EQ(ScoreManager->GetOverAllOvers(), 1);

    Symbols shown;
    ScoreManager->m_UpdatePreviousOverContentHUD = [&](const Symbols& symbols) { shown = symbols; };
    S::ResumeMatch = true; // the over was under way when the match was saved
    ScoreManager->ResetThisOverData(false);
    EXPECT_EQ(ScoreManager->m_CurrentOverData->size(), 9u);
    S::ResumeMatch = false;
    ScoreManager->ResetThisOverData(false);
    EXPECT_EQ(shown.size(), 9u);
    EXPECT_TRUE(ScoreManager->m_CurrentOverData->empty());
}

TEST_F(Queries, TheLastBalls) {
    EXPECT_FALSE(ScoreManager->ISWicketOnLastBall());
    EXPECT_EQ(ScoreManager->LastRunScoredByBatsmanWithID(101), -1);
    RecordBall(Ball::NORMAL_BALL, 3);
    EXPECT_EQ(ScoreManager->LastRunScoredByBatsmanWithID(101), 3);
    EXPECT_EQ(ScoreManager->LastRunScoredByBatsmanWithID(102), -1);
    RecordBall(Ball::WIDE_BALL, 0);
    EXPECT_EQ(ScoreManager->LastRunScoredByBatsmanWithID(101), -1);
    EXPECT_TRUE(ScoreManager->LastBallByCurrentIsWide(202));
    RecordBall(Ball::NORMAL_BALL, 0, Wicket::BOWLED);
    EXPECT_TRUE(ScoreManager->ISWicketOnLastBall() && ScoreManager->LastBallByCurrentBowlerIsAWicket(202));
    EXPECT_FALSE(ScoreManager->LastBallByCurrentBowlerIsAWicket(203));
    EXPECT_EQ(ScoreManager->GetBallDataFromIndex(0)->m_RunsScored, 3);
    EXPECT_FALSE(ScoreManager->GetBallDataFromIndex(3));
}

TEST_F(Queries, WhoComesNext) {
    CMatchDataVO& batting = *ScoreManager->m_UserMatchData;
    batting.GetPlayerByID(103)->m_WicketType = Wicket::CATCH;
    EXPECT_EQ(ScoreManager->GetNextNotOutBatsman(batting), 104);
    EXPECT_TRUE(ScoreManager->IsBatsmanOut(batting.m_TeamData, 103));
    batting.GetPlayerByID(104)->m_bStillToBat = false; // this batsman was out in the previous super over
    EXPECT_EQ(ScoreManager->GetNextNotOutBatsman(batting), 105);
    for (const auto& player : batting.m_TeamData) player->m_WicketType = Wicket::CATCH;
    EXPECT_EQ(ScoreManager->GetNextNotOutBatsman(batting), -1);

    CMatchDataVO& bowling = *ScoreManager->m_OpponentMatchData;
    for (int i = 0; i < 20; ++i) EXPECT_NE(ScoreManager->GetNextRandomBowler(bowling, 202), 202);
    for (const auto& player : bowling.m_TeamData) player->m_ModelPlayer->PlayerType = CQBModelPlayer::EPlayerType::Batsman;
    bowling.GetPlayerByID(201)->m_ModelPlayer->m_PlayerBowlerType = CQBModelPlayer::EBowlerType::None;
    EXPECT_EQ(ScoreManager->GetNextRandomBowler(bowling, 202), 203); // no specialists: the first other player who can bowl
}
