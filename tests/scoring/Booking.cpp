#include "scoring/Scores.h"

#include "batting/CBatsman.h"
#include "bowling/CBowlingData.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/FieldingEnums.h"
#include "fielding/FullFieldTest.h"
#include "platform/storage/Storage.h"
#include "scoring/ScoringEnums.h"

namespace {
class Booking : public Scores {};
} // namespace

// Each row is the first ball of a match. The card reads: total/wickets extras, the striker's runs (balls), the bowler's
// balls-runs-wickets.
TEST_F(Booking, ChargesEachKindOfBall) {
    using enum CGameSettings_EBallType;
    using enum CGameSettings_EWicketType;
    const struct {
        Ball Type;
        int Runs;
        Wicket Out;
        bool IsFreeHit, IsOffTheBat;
        int Fielder;
        const char *Symbol, *Card, *Text;
        bool IsNextFreeHit;
    } balls[] = {
        {NORMAL_BALL, 0, NOT_OUT, false, true, -1, "0", "0/0 0, 0 (1), 1-0-0", "", false},
        {NORMAL_BALL, 3, NOT_OUT, false, true, -1, "3", "3/0 0, 3 (1), 1-3-0", "", false},
        {NORMAL_BALL, 4, NOT_OUT, false, false, -1, "4", "4/0 4, 0 (1), 1-4-0", "", false}, // four byes
        {WIDE_BALL, 0, NOT_OUT, false, false, -1, "0WD", "1/0 1, 0 (0), 0-1-0", "", false},
        {WIDE_BALL, 2, NOT_OUT, true, false, -1, "2WD", "3/0 3, 0 (0), 0-3-0", "", true},
        {NO_BALL, 0, NOT_OUT, false, true, -1, "NB", "1/0 1, 0 (1), 0-1-0", "", true},
        {NO_BALL, 6, NOT_OUT, true, true, -1, "6NB", "7/0 1, 6 (1), 0-7-0", "", true},

        {NORMAL_BALL, 1, CATCH, false, true, 203, "WK", "0/1 0, 0 (1), 1-0-1", "c PLAYER 3 b PLAYER 2", false},
        {NORMAL_BALL, 0, CATCH, false, true, 202, "WK", "0/1 0, 0 (1), 1-0-1", "c & b PLAYER 2", false},
        // the fielder is in neither team
        {NORMAL_BALL, 0, CATCH, false, true, 999, "WK", "0/1 0, 0 (1), 1-0-1", "c PLAYER 2 b PLAYER 2", false},
        {NORMAL_BALL, 0, BOWLED, false, false, -1, "WK", "0/1 0, 0 (1), 1-0-1", "b PLAYER 2", false},
        {NORMAL_BALL, 0, STUMPING, false, false, -1, "WK", "0/1 0, 0 (1), 1-0-1", "st PLAYER 1 b PLAYER 2", false},
        {NORMAL_BALL, 0, HIT_WICKET, false, true, -1, "WK", "0/1 0, 0 (1), 1-0-1", "hit wicket b PLAYER 2", false},
        // The wicket counts at once, although a review is still possible.
        {NORMAL_BALL, 0, LBW, false, false, -1, "WK", "0/1 0, 0 (1), 1-0-1", "lbw b PLAYER 2", false},
        {NORMAL_BALL, 0, UMPIRE_NOT_OUT, false, false, -1, "0", "0/0 0, 0 (1), 1-0-0", "", false},
        {NORMAL_BALL, 2, RUNOUT, false, true, 203, "WK2", "2/1 0, 2 (1), 1-2-0", "run out (PLAYER 3)", false},

        {NORMAL_BALL, 2, CATCH, true, true, 203, "2", "2/0 0, 2 (1), 1-2-0", "", false},
        {NORMAL_BALL, 1, RUNOUT, true, true, 203, "WK1", "1/1 0, 1 (1), 1-1-0", "run out (PLAYER 3)", false},
        {NO_BALL, 2, BOWLED, false, true, -1, "2NB", "3/0 1, 2 (1), 0-3-0", "", true},
        {NO_BALL, 2, STUMPING, false, true, -1, "NB", "1/0 1, 0 (1), 0-1-0", "", true},
        {NO_BALL, 1, RUNOUT, false, true, -1, "WK1", "2/1 1, 1 (1), 0-2-0", "run out (PLAYER 2)", true},
        {NO_BALL, 0, RUNOUT, false, true, -1, "WKNB", "1/1 1, 0 (1), 0-1-0", "run out (PLAYER 2)", true},
        {WIDE_BALL, 1, CATCH, false, false, 203, "1WD", "2/0 2, 0 (0), 0-2-0", "", false},
        {WIDE_BALL, 1, STUMPING, false, false, -1, "WKWD", "1/1 1, 0 (0), 0-1-1", "st PLAYER 1 b PLAYER 2", false},
        {WIDE_BALL, 1, STUMPING, true, false, -1, "WK1", "2/1 2, 0 (0), 0-2-1", "st PLAYER 1 b PLAYER 2", true},
    };
    Batsmen->m_Striker->m_IsBatsmanOut = true; // in the run-outs of this table, the striker is out
    int row = 0;
    for (const auto& ball : balls) {
        SCOPED_TRACE("row " + std::to_string(row++));
        StartMatch();
        S::m_EBallType = ball.Type;
        S::ScoreScored = static_cast<int16_t>(ball.Runs);
        S::WicketType = ball.Out;
        S::m_bIsFreeHit = ball.IsFreeHit;
        S::m_bBallHit = ball.IsOffTheBat;
        S::CurrentFielderId = ball.Fielder;
        ScoreManager->SetCurrentBallData();

        const CMatchDataVO &batting = *ScoreManager->m_UserMatchData, &bowling = *ScoreManager->m_OpponentMatchData;
        const CTeamDataVO &striker = *batting.GetPlayerByID(101), &bowler = *bowling.GetPlayerByID(202);
        const auto text = [](int number) { return std::to_string(number); };
        EXPECT_EQ(text(batting.m_TotalScore) + "/" + text(batting.m_TotalWickets) + " " + text(batting.m_TotalExtras) + ", " +
                      text(striker.m_RunsScored) + " (" + text(striker.m_BallsFaced) + "), " + text(bowler.m_BallsBowled) + "-" +
                      text(bowler.m_RunsGiven) + "-" + text(bowler.m_WicketsGained),
                  ball.Card);
        EXPECT_EQ(ScoreManager->m_CurrentOverData->at(0), ball.Symbol);
        EXPECT_EQ(striker.m_WicketString, ball.Text);
        EXPECT_EQ(striker.m_WicketType != NOT_OUT, *ball.Text != 0);
        EXPECT_EQ(S::m_bIsFreeHit, ball.IsNextFreeHit);
        EXPECT_EQ(bowling.m_BallsBowled, ball.Type == NORMAL_BALL);
        EXPECT_TRUE(ScoreManager->m_NewBallDataAdded);
    }
}

TEST_F(Booking, ARunOutTakesTheBatsmanWhoFellShort) {
    Batsmen->m_NonStriker->m_IsBatsmanOut = true;
    RecordBall(Ball::NORMAL_BALL, 1, Wicket::RUNOUT);
    EXPECT_EQ(ScoreManager->m_UserMatchData->GetPlayerByID(101)->m_WicketType, Wicket::NOT_OUT);
    EXPECT_EQ(ScoreManager->m_UserMatchData->GetPlayerByID(102)->m_WicketType, Wicket::RUNOUT);
}

TEST_F(Booking, CountsBoundariesOnlyOverTheRope) {
    for (const bool isOver : {true, false})
        for (const int runs : {4, 6}) {
            S::m_bBoundaryHit = isOver;
            S::m_EMajorShot = runs == 4 ? S::EMajorShot::FourHit : S::EMajorShot::SixHit;
            RecordBall(Ball::NORMAL_BALL, runs);
            const auto expected = runs == 4 ? CBallDataVO::eBallBoundryType::four : CBallDataVO::eBallBoundryType::six;
            EXPECT_EQ(ScoreManager->m_BallDataVO->back()->m_CurrentBallBoundryType,
                      isOver ? expected : CBallDataVO::eBallBoundryType::none);
        }
    const CTeamDataVO& striker = *ScoreManager->m_UserMatchData->GetPlayerByID(101);
    EXPECT_EQ(striker.m_RunsScored, 20);
    EXPECT_EQ(striker.m_Fours, 1);
    EXPECT_EQ(striker.m_Sixes, 1);
}

TEST_F(Booking, KeepsTheBallForReplays) {
    const auto delivery = CGameModuleHandler::Instance()->BowlingData();
    delivery->bowlingAttributes.Speed = 137;
    delivery->bouncePosition = Vec3(0.5f, 0, 4);
    S::m_ShotAngle = 30;
    S::m_ListOfRunningAction = {{BatsmenInputEnum::Run, 1.5f}, {BatsmenInputEnum::Dive, 4}};
    S::m_FieldingAIData = std::make_shared<QB::CFieldingAIData>(3, true, nullptr, QB::BOUNDARY_RUN_TYPE::FOUR, false, false,
                                                                false, Vec3(1, 2, 3), 2.5f, 7, true, false, false);
    RecordBall(Ball::NORMAL_BALL, 2);
    const CBallDataVO& ball = *ScoreManager->m_BallDataVO->back();
    EXPECT_EQ(ball.m_BallSpeed, 137);
    EXPECT_EQ(ball.m_bouncePos->m_Position_Z, 4);
    EXPECT_EQ(ball.m_ShotAngle, 30);
    EXPECT_EQ(S::m_ShotAngle, 0);
    EXPECT_EQ(ball.m_ListOfRunningAction->size(), 2u);
    EXPECT_TRUE(S::m_ListOfRunningAction.empty());
    const auto decision = ball.getFieldingAIData();
    EXPECT_EQ(decision->CollisionPoint, Vec3(1, 2, 3));
    EXPECT_EQ(decision->FielderID, 3);
    EXPECT_TRUE(decision->IsFour && decision->IsSkidField && !decision->IsSix && !decision->ISBallCatched);

    CBallDataVO copy;
    copy.m_ShotType = S::EShotType::Lofted;
    copy.setData(&ball);
    copy.setData(nullptr);
    EXPECT_EQ(copy.m_BallSpeed, 137);
    EXPECT_EQ(copy.m_bouncePos, ball.m_bouncePos);
    EXPECT_EQ(copy.m_ShotType, S::EShotType::Lofted);
}

TEST_F(Booking, ANewBowlerBeginsANewList) {
    RecordOver({1, 1});
    EXPECT_EQ(ScoreManager->m_BallDataVO->back()->m_BallId, 1);
    SetBowler(203);
    RecordOver({4});
    EXPECT_EQ(ScoreManager->m_BallDataVO->size(), 1u);
    EXPECT_EQ(ScoreManager->GetRunsThisOver() + ScoreManager->GetByesThisOver(), 4);
    EXPECT_EQ(ScoreManager->m_OpponentMatchData->GetPlayerByID(202)->m_BallsBowled, 2);
}

TEST_F(Booking, ThreeWicketsInARowAreAHattrick) {
    using enum CGameSettings_EBallType;
    using enum CGameSettings_EWicketType;
    const struct {
        Ball Type;
        Wicket Out;
        int Bowler;
        bool IsHattrick;
        bool IsHattrickWithNextWicket;
    } balls[] = {
        {NORMAL_BALL, BOWLED, 202, false, false},    {WIDE_BALL, NOT_OUT, 202, false, false},
        {NORMAL_BALL, LBW, 202, false, true},        {NORMAL_BALL, BOWLED, 203, false, false}, // second ball: another bowler
        {NO_BALL, NOT_OUT, 202, false, false},       {NORMAL_BALL, CATCH, 202, false, false},  // second ball: a free hit
        {NORMAL_BALL, BOWLED, 202, false, false},    {NORMAL_BALL, RUNOUT, 202, false, false},
        {NORMAL_BALL, BOWLED, 202, false, false},    {NORMAL_BALL, BOWLED, 202, false, true},
        {NORMAL_BALL, HIT_WICKET, 202, true, false}, {NORMAL_BALL, BOWLED, 202, false, false},
    };
    int row = 0;
    for (const auto& ball : balls) {
        SCOPED_TRACE("row " + std::to_string(row++));
        SetBowler(ball.Bowler);
        RecordBall(ball.Type, 0, ball.Out);
        EXPECT_EQ(S::m_GotHatRick, ball.IsHattrick);
        S::m_EBallType = NORMAL_BALL;
        EXPECT_EQ(ScoreManager->IsGoingTobeHattrick(), ball.IsHattrickWithNextWicket);
        // a replay of this ball must not count as another hat-trick
        S::AfterBall.Now = S::AfterBallStep::Replayed;
        ScoreManager->GameEventTesting();
        EXPECT_FALSE(S::m_GotHatRick);
        S::AfterBall = {};
    }
    EXPECT_EQ(ScoreManager->m_OpponentMatchData->noOfHattricks, 1);
}

class ReviewedBallTest : public FullFieldTest {};
TEST_F(ReviewedBallTest, CorrectTheHattrick) {
    using enum CGameSettings_EWicketType;
    const struct {
        // the umpire's decision about each ball, and the result of its review, if there is one
        std::vector<std::pair<Wicket, const char*>> Balls;
        int Hattricks;
    } rows[] = {
        {{{LBW, "NOT OUT"}, {BOWLED, ""}, {BOWLED, ""}}, 0},
        {{{BOWLED, ""}, {BOWLED, ""}, {LBW, "NOT OUT"}}, 0},
        {{{BOWLED, ""}, {BOWLED, ""}, {LBW, "NOT OUT"}, {BOWLED, ""}}, 0},
        {{{BOWLED, ""}, {BOWLED, ""}, {LBW, "OUT"}}, 1},
        {{{BOWLED, ""}, {UMPIRE_NOT_OUT, "OUT"}, {BOWLED, ""}}, 1},
        {{{BOWLED, ""}, {BOWLED, ""}, {UMPIRE_NOT_OUT, "OUT"}, {BOWLED, ""}}, 1},
        {{{BOWLED, ""}, {UMPIRE_NOT_OUT, "NOT OUT"}, {BOWLED, ""}, {BOWLED, ""}}, 0},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE("row " + std::to_string(&row - rows));
        StartMatch();
        for (const auto& [given, verdict] : row.Balls) {
            RecordBall(Ball::NORMAL_BALL, 0, given);
            if (*verdict) Hub->AfterDRSCompleted(ScoreManager->m_BallDataVO->back(), verdict);
        }
        EXPECT_EQ(ScoreManager->m_OpponentMatchData->noOfHattricks, row.Hattricks);
    }
}
TEST_F(ReviewedBallTest, BringTheExperienceOfWhatIsFound) {
    using enum CGameSettings_EWicketType;
    for (const auto& [given, verdict, xp] :
         {std::tuple(LBW, "NOT OUT", 5), {LBW, "OUT", 105}, {UMPIRE_NOT_OUT, "NOT OUT", 5}, {UMPIRE_NOT_OUT, "OUT", 105}}) {
        StartMatch();
        S::IsPlayerBatting = false;
        S::ResetMatchXpToZero();
        RecordBall(Ball::NORMAL_BALL, 0, given);
        Hub->AfterDRSCompleted(ScoreManager->m_BallDataVO->back(), verdict);
        EXPECT_EQ(Preferences::Get("TotalMatchXp", 0), xp) << NameOf(given) << ", then " << verdict;
    }
}

TEST_F(Booking, AWideIsNoBallOfAStand) {
    RecordBall(Ball::NORMAL_BALL, 0);
    RecordBall(Ball::WIDE_BALL, 0);
    RecordBall(Ball::NO_BALL, 2);
    ASSERT_EQ(ScoreManager->m_lstOfPartnership->size(), 1u);
    EXPECT_EQ(ScoreManager->m_lstOfPartnership->front()->m_iBallFaced, 2);
    EXPECT_EQ(ScoreManager->m_lstOfPartnership->front()->m_iRunScored, 4);
}

TEST_F(Booking, PartnershipsEarnExperienceOncePerLevel) {
    const auto earned = [&](int runs, int partner, bool isIn = true) {
        S::ResetMatchXpToZero();
        S::IsPlayerBatting = isIn;
        CBallDataVO ball;
        ball.m_RunsScored = static_cast<int16_t>(runs);
        ScoreManager->SetPartnershipData(101, partner, ball);
        return Preferences::Get("TotalMatchXp", 0);
    };
    EXPECT_EQ(earned(24, 102), 0);
    EXPECT_EQ(earned(1, 102), 0); // the experience for 25 runs comes with the next ball
    EXPECT_EQ(earned(0, 102, false), 0);
    EXPECT_EQ(earned(0, 102), 50);
    EXPECT_EQ(earned(30, 102), 0);
    EXPECT_EQ(earned(50, 102), 100);
    EXPECT_EQ(earned(0, 102), 200);
    EXPECT_EQ(earned(0, 102), 0);
    EXPECT_EQ(earned(30, 103), 0);
    EXPECT_EQ(earned(0, 103), 50);
    ASSERT_EQ(ScoreManager->m_lstOfPartnership->size(), 2u);
    EXPECT_EQ(ScoreManager->m_lstOfPartnership->at(0)->m_iRunScored, 105);
    EXPECT_TRUE(ScoreManager->m_lstOfPartnership->at(0)->CheckForPartnershipObject(102, 101));
}
