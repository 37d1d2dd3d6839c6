#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/SerializedSave.h"
#include "fielding/CFieldingModuleHandler.h"
#include "foundation/GameModes.h"
#include "liveops/LiveChallengeManager.h"
#include "match/BookedBall.h"
#include "match/CBeforeResetForNextBall.h"
#include "match_screens/CAutoPlayPage.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/WriteInBackground.h"
#include "scoring/CMatchData.h"
#include "scoring/Scores.h"

class BetweenBallsTest : public Scores {};

TEST_F(BetweenBallsTest, ClassesTheBallByWhatHappened) {
    using Major = S::EMajorShot;
    using enum CBeforeResetForNextBall::eBeforeBallState;
    struct Case {
        CBeforeResetForNextBall::eBeforeBallState Class;
        Ball Type;
        int Runs = 0;
        bool IsHit = false, IsFreeHit = false;
        Wicket Out = Wicket::NOT_OUT;
        Major Shot = Major::None;
        bool IsHattrick = false;
    };
    const auto state = SceneObject::Create("between")->Add<CBeforeResetForNextBall>();
    for (const Case& ball : {Case{Normal, Ball::NORMAL_BALL, 2, true}, Case{NormalBallByeRun, Ball::NORMAL_BALL, 2},
                             Case{WicketCaughtHatrick, Ball::NORMAL_BALL, 0, true, false, Wicket::CATCH, Major::None, true},
                             Case{WicketNotOut, Ball::NORMAL_BALL, 0, false, true, Wicket::BOWLED},
                             Case{WicketRunOut, Ball::NORMAL_BALL, 1, true, true, Wicket::RUNOUT},
                             Case{WideBallWithFourHitFreeHit, Ball::WIDE_BALL, 4, false, true, Wicket::NOT_OUT, Major::FourHit},
                             Case{WideBallWithFour, Ball::WIDE_BALL, 4, false, false, Wicket::NOT_OUT, Major::FourHit},
                             Case{WideBallWithStumping, Ball::WIDE_BALL, 0, false, false, Wicket::STUMPING},
                             Case{NoBallWithCaught, Ball::NO_BALL, 0, true, false, Wicket::CATCH},
                             Case{NoBallWithSixWithFreeHit, Ball::NO_BALL, 6, true, false, Wicket::NOT_OUT, Major::SixHit},
                             Case{NoBallByeRun, Ball::NO_BALL, 1}, Case{DeadBallWithFreeHit, Ball::DEAD_BALL, 0, false, true}}) {
        S::m_EBallType = ball.Type;
        S::ScoreScored = static_cast<int16_t>(ball.Runs);
        S::m_bBallHit = ball.IsHit;
        S::m_bIsFreeHit = ball.IsFreeHit;
        S::WicketType = S::TempWicketType = ball.Out;
        S::m_EMajorShot = ball.Shot;
        S::m_GotHatRick = ball.IsHattrick;
        state->DecideTheBallType();
        EXPECT_EQ(state->m_BallState, ball.Class) << NameOf(ball.Class) << " is taken for " << NameOf(state->m_BallState);
    }
    S::AfterBall.About = S::UmpireDecision::RunOut;
    state->DecideTheBallType();
    EXPECT_EQ(state->m_BallState, ThirdUmpire);
}

TEST_F(BetweenBallsTest, AChaseIsWonByPassingTheTarget) {
    S::ECurrentInning = Innings::SecondInning;
    ScoreManager->m_OpponentMatchData->m_TotalScore = 105;
    ScoreManager->m_UserMatchData->m_TotalScore = 100;
    EXPECT_FALSE(CBeforeResetForNextBall::CheckGameEnd(5));
    EXPECT_TRUE(CBeforeResetForNextBall::CheckGameEnd(6));
    S::ECurrentInning = Innings::FirstInning;
    EXPECT_FALSE(CBeforeResetForNextBall::CheckGameEnd(6));
    CGameFSM::S_FSM->CurrentGameMode = Mode::TestMatch;
    // a lead wins a test match only in its last innings
    for (const auto innings : {Innings::SecondInning, Innings::FourthInning}) {
        S::ECurrentInning = innings;
        EXPECT_EQ(CBeforeResetForNextBall::CheckGameEnd(6), innings == Innings::FourthInning);
    }
}

TEST_F(BetweenBallsTest, TheLastBallOfAMatchIsKnownInEveryMode) {
    struct Case {
        Mode Plays;
        Innings Now;
        int Score, Wickets; // of the batting side; the other side has 200 runs
        bool ShouldMatchBeOver;
        int16_t Day = 1;
    };
    for (const Case& c : {Case{Mode::QuickMatch, Innings::FirstInning, 150, 10, false},
                          {Mode::QuickMatch, Innings::SecondInning, 200, 9, false},
                          {Mode::QuickMatch, Innings::SecondInning, 201, 9, true},
                          {Mode::QuickMatch, Innings::SecondInning, 150, 10, true},
                          {Mode::TestMatch, Innings::SecondInning, 150, 10, false},
                          {Mode::TestMatch, Innings::ThirdInning, 250, 10, false},
                          {Mode::TestMatch, Innings::ThirdInning, 150, 9, false},
                          {Mode::TestMatch, Innings::ThirdInning, 150, 10, true},
                          {Mode::TestMatch, Innings::FourthInning, 201, 3, true},
                          {Mode::TestMatch, Innings::SecondInning, 150, 3, true, 5}}) {
        Machine->CurrentGameMode = c.Plays;
        S::ECurrentInning = c.Now;
        S::testMatchDay = c.Day;
        S::t_DayBallsPlayedCount_TestMatch = c.Day == 5 ? S::MaxBallToLoopAGame : int16_t(0);
        ScoreManager->m_UserMatchData->m_TotalScore = static_cast<int16_t>(c.Score);
        ScoreManager->m_UserMatchData->m_TotalWickets = static_cast<int16_t>(c.Wickets);
        ScoreManager->m_OpponentMatchData->m_TotalScore = 200;
        EXPECT_EQ(IsMatchOver(*ScoreManager), c.ShouldMatchBeOver)
            << static_cast<int>(c.Now) << ": " << c.Score << " for " << c.Wickets;
    }
}

TEST_F(BetweenBallsTest, AMatchGoesOnAfterTheGameWasClosed) {
    for (const Ref<CBaseModuleHandler>& handler :
         {Ref<CBaseModuleHandler>(SceneObject::Create("bowling")->Add<CBowlingModuleHandler>()),
          Ref<CBaseModuleHandler>(SceneObject::Create("fielding")->Add<CFieldingModuleHandler>())})
        CGameModuleHandler::Instance()->AddModuleHandlerToList(handler);
    RecordOver({1, 4, 0, 2});
    ScoreManager->m_XpFlag50 = true;
    const auto side = [] { return CGameModuleHandler::Instance()->BowlingData()->bowlingSide; };
    using enum CBowlingData_EBowlingSide;
    const auto snapshot = [this] {
        CMatchData data;
        data.setMatchData(*ScoreManager);
        EXPECT_TRUE(SerializedSave::Save("Match", data));
        std::shared_ptr<CMatchData> read;
        SerializedSave::Load("Match", read);
        return read;
    };
    auto saved = snapshot();
    ASSERT_TRUE(saved);
    EXPECT_EQ(saved->GetLastBallData()->m_RunsScored, 2);
    RecordOver({6});
    saved->m_CurrentBowlingSide = RoundTheWicket;
    ScoreManager->MatchResultDescription = "Another match was won";
    ScoreManager->isFirstInningsDeclared = true;
    ScoreManager->m_XpFlag50 = false;
    ScoreManager->m_XpFlag100 = true;
    ScoreManager->ResumeMatch(saved);
    EXPECT_TRUE(ScoreManager->m_XpFlag50) << "these two would earn it again";
    EXPECT_FALSE(ScoreManager->m_XpFlag100);
    EXPECT_TRUE(ScoreManager->m_BallDataVO->back()->BallCanBeHit) << "it is half a ball";
    EXPECT_EQ(side(), RoundTheWicket);
    EXPECT_EQ(ScoreManager->MatchResultDescription, "");
    EXPECT_FALSE(ScoreManager->isFirstInningsDeclared);
    EXPECT_EQ(ScoreManager->GetTotalScore(), 7);
    EXPECT_EQ(*ScoreManager->m_CurrentOverData, (std::vector<std::string>{"1", "4", "0", "2"}));
    EXPECT_EQ(ScoreManager->m_UserMatchData->m_TeamData.size(), 11u);
    EXPECT_EQ(ScoreManager->m_UserMatchData->m_TeamData[2]->m_ModelPlayer->m_strPlayerName,
              saved->m_UserMatchData->m_TeamData[2]->m_ModelPlayer->m_strPlayerName);

    for (const auto& [mode, wickets] : {std::pair(Mode::QuickMatch, 10), std::pair(Mode::CustomSuperOver, 2)}) {
        StartMatch();
        RecordOver({1});
        ScoreManager->CurrentBowlingSide = RoundTheWicket;
        Machine->CurrentGameMode = mode;
        // all wickets have fallen, so the innings ended with the saved ball
        ScoreManager->m_UserMatchData->m_TotalWickets = static_cast<int16_t>(wickets);
        ScoreManager->ResumeMatch(snapshot());
        EXPECT_EQ(S::ECurrentInning, Innings::SecondInning) << wickets;
        EXPECT_FALSE(S::IsPlayerBatting);
        EXPECT_EQ(ScoreManager->BattingSide()->m_TeamId, 2);
        EXPECT_EQ(side(), OverTheWicket) << "the others came round it";
        ScoreManager->ResumeMatch(snapshot()); // the match is resumed once more before the new innings begins
        EXPECT_EQ(side(), OverTheWicket);
        int& field = CGameModuleHandler::Instance()->FieldingModuleHandler()->m_ifieldsetID;
        field = 3;
        RecordBall(Ball::WIDE_BALL, 0); // the bowler's first ball
        ScoreManager->ResumeMatch(snapshot());
        EXPECT_EQ(field, 3);
    }
    StartMatch();
    const auto bowling = CGameModuleHandler::Instance()->BowlingModuleHandler();
    S::PowerPlayOvers = 3;
    bowling->m_noOfBouncersBowledInCurrentOver = 1;
    RecordOver({1, 4, 0, 2});
    RecordBall(Ball::NORMAL_BALL, 0, Wicket::BOWLED);
    const int out = ScoreManager->m_UserMatchData->m_CurrentStrikerId;
    saved = snapshot();
    S::PowerPlayOvers = 1;
    bowling->m_noOfBouncersBowledInCurrentOver = 0;
    ScoreManager->ResumeMatch(saved);
    EXPECT_EQ(S::PowerPlayOvers, 3);
    EXPECT_EQ(bowling->m_noOfBouncersBowledInCurrentOver, 1);
    EXPECT_NE(ScoreManager->m_UserMatchData->m_CurrentStrikerId, out);
    StartMatch();
    S::IsPlayerBatting = false;
    ScoreManager->m_UserMatchData->m_CurrentBowlerId = 102;
    RecordOver({1, 4, 0, 2, 2, 2});
    EXPECT_EQ(ScoreManager->m_UserMatchData->m_BallsBowled, 6);
    ScoreManager->ResumeMatch(snapshot());
    EXPECT_FALSE(S::IsPlayerBatting);
    EXPECT_TRUE(ScoreManager->m_MustUserChooseBowler) << "the same man would bowl on";
    Machine->m_CurrentLiveOpsChallengeManager = SceneObject::Create("series")->Add<LiveChallengeManager>();
    Machine->m_CurrentLiveOpsChallengeManager->m_CurrentMatchType = LiveOpsChallengeManager::MatchType::SkillMatch;
    ScoreManager->m_MustUserChooseBowler = false;
    ScoreManager->ResumeMatch(snapshot());
    EXPECT_TRUE(ScoreManager->m_MustUserChooseBowler) << "in a scripted match, too";
    Machine->m_CurrentLiveOpsChallengeManager = {};
    StartMatch();
    S::IsPlayerBatting = false;
    ScoreManager->m_UserMatchData->m_CurrentBowlerId = 102;
    RecordOver({1, 4, 0, 2, 2, 2});
    RecordBall(Ball::NO_BALL, 0); // a no-ball that begins the bowler's next over
    RecordBall(Ball::WIDE_BALL, 0);
    ScoreManager->ResumeMatch(snapshot());
    EXPECT_FALSE(ScoreManager->m_MustUserChooseBowler);
    EXPECT_EQ(ScoreManager->m_UserMatchData->m_CurrentBowlerId, 102);
    EXPECT_TRUE(S::m_bIsFreeHit);
    StartMatch();
    RecordBall(Ball::NO_BALL, 4); // the first over has begun, although a no-ball does not count as bowled
    ScoreManager->ResumeMatch(snapshot());
    S::ResumeMatch = true;
    ScoreManager->ResetThisOverData(false);
    EXPECT_EQ(ScoreManager->m_CurrentOverData->size(), 1u) << "the score strip forgot it";
    S::ResumeMatch = false;
    StartMatch();
    Machine->CurrentGameMode = Mode::TestMatch;
    S::testMatchDay = 2;
    const auto older = snapshot();
    older->testMatchData->paidDay = 2;
    ScoreManager->ResumeMatch(older);
    EXPECT_GT(CAutoPlayPage::CountPaidBalls(), 0) << "the rest of the day would cost again";
    CBallDataVO caught;
    caught.m_Wicket = Wicket::CATCH;
    caught.m_bBatsmanCrossOverDone = true;
    EXPECT_TRUE(HaveBatsmenChangedEnds(caught));
}

// While the umpire's signals are shown, the save already has the ball in its score, but the score of the running match does not.
TEST_F(BetweenBallsTest, WhatIsKeptOfABallIsWhatIsBooked) {
    S::m_userPlayedTutorial = true;
    const auto kept = [] {
        WaitForBackgroundWrites();
        std::shared_ptr<CMatchData> match;
        SerializedSave::Load(S::GetMatchFileName(), match);
        if (!match) return std::string();
        match->m_OwnPart = {}; // not compared, because the user's statistics are saved only once the ball is in the score
        match->m_IsBallCounted = false;
        match->m_UserMatchData->m_Once = match->m_OpponentMatchData->m_Once = "";
        return WriteJson(*match);
    };
    const auto hub = CGameModuleHandler::Instance();
    const auto now = [&] {
        hub->CopyScoreToMatchData();
        return WriteJson(*hub->m_matchdata) + std::to_string(S::m_bIsFreeHit) + std::to_string(S::m_ListOfRunningAction.size()) +
               std::to_string(S::m_ShotAngle) + std::to_string(ScoreManager->m_WicketsInARowBeforeLastBall) +
               std::to_string(ScoreManager->m_XpFlag25);
    };
    struct Case {
        Ball Type;
        int Runs = 0;
        Wicket Out = Wicket::NOT_OUT;
        bool IsHit = true;
    };
    for (const bool bats : {true, false}) {
        StartMatch();
        S::IsPlayerBatting = bats;
        ScoreManager->m_OpponentMatchData->m_CurrentStrikerId = 201;
        ScoreManager->m_OpponentMatchData->m_CurrentNonStrikerId = 202;
        ScoreManager->m_UserMatchData->m_CurrentBowlerId = 104;
        // copying computes the players' ratings, which would otherwise differ between the saves
        static_cast<ScoreBook&>(*ScoreManager) = ScoreManager->DeepCopy();
        int number = 0;
        for (const Case& ball :
             {Case{Ball::NORMAL_BALL, 4}, Case{Ball::NO_BALL, 1}, Case{Ball::WIDE_BALL, 0, Wicket::NOT_OUT, false},
              Case{Ball::NORMAL_BALL, 3, Wicket::CATCH}, Case{Ball::NORMAL_BALL, 1},
              Case{Ball::NORMAL_BALL, 0, Wicket::BOWLED, false}, Case{Ball::NORMAL_BALL, 0, Wicket::LBW, false},
              Case{Ball::NORMAL_BALL, 0, Wicket::CATCH}, Case{Ball::NORMAL_BALL, 2}, // the first ball of the next over
              Case{Ball::NORMAL_BALL, 1, Wicket::RUNOUT}}) {
            SCOPED_TRACE((bats ? "batting, ball " : "bowling, ball ") + std::to_string(++number));
            S::m_EBallType = ball.Type;
            S::ScoreScored = static_cast<int16_t>(ball.Runs);
            // a run-out is saved while the third umpire still looks at it
            const auto runOut = ball.Out == Wicket::RUNOUT ? Batsmen->m_NonStriker : Ref<CBatsman>();
            S::WicketType = runOut ? Wicket::NOT_OUT : ball.Out;
            S::m_bBallHit = ball.IsHit;
            S::m_ShotAngle = 30;
            S::m_ListOfRunningAction = {{BatsmenInputEnum::Run, 1.5f}};
            S::AfterBall.IsReviewTaken = false; // a review would change the scorecard again
            ScoreManager->GameEventTesting();
            const std::string before = now();
            ScoreManager->SaveUnbookedBall(runOut);
            EXPECT_TRUE(now() == before) << "the ball is booked already";
            const std::string seen = kept();
            EXPECT_FALSE(seen.empty());
            EXPECT_TRUE(seen.find("\"m_IsReviewOpen\":false") != std::string::npos) << "the review would be offered again";
            S::WicketType = ball.Out;
            if (runOut) runOut->m_IsBatsmanOut = true;
            ScoreManager->SetCurrentBallData();
            SaveMatchAfterBall(*hub);
            if (runOut) runOut->m_IsBatsmanOut = false;
            const std::string booked = kept();
            const auto parts = std::ranges::mismatch(seen, booked).in2 - booked.begin();
            EXPECT_TRUE(seen == booked) << "..."
                                        << booked.substr(static_cast<size_t>(std::max<std::ptrdiff_t>(0, parts - 60)), 90);
            if (ScoreManager->isOverCompleted()) ScoreManager->m_CurrentOverData->clear();
        }
    }
}
