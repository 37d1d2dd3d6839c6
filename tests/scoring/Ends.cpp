#include "data/CGameSettings_Innings.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "modes/ChaptersConfig.h"
#include "platform/storage/Storage.h"
#include "scoring/Scores.h"

namespace {
class Ends : public Scores {
protected:
    using Status = CGameSettings_EMatchStatus;
    void SetUp() override {
        Scores::SetUp();
        Machine->CurrentGameMode = Mode::TestMatch;
        S::MaxBallToLoopAGame = 90;
        ScoreManager->rec_m_UserMatchData_1_2 = CreateTeam(1, "Reds");
        ScoreManager->rec_m_OpponentMatchData_1_2 = CreateTeam(2, "Blues");
    }
    // Sets the batting team's runs and wickets, and the other team's runs as `target`.
    void SetSituation(bool isUserIn, Innings innings, int total, int wickets, int target, int day, int ballsToday) {
        S::IsPlayerBatting = isUserIn;
        S::ECurrentInning = innings;
        S::testMatchDay = static_cast<int16_t>(day);
        S::t_DayBallsPlayedCount_TestMatch = static_cast<int16_t>(ballsToday);
        const auto batting = isUserIn ? ScoreManager->m_UserMatchData : ScoreManager->m_OpponentMatchData;
        const auto bowling = isUserIn ? ScoreManager->m_OpponentMatchData : ScoreManager->m_UserMatchData;
        batting->m_TotalScore = static_cast<int16_t>(total);
        batting->m_TotalWickets = static_cast<int16_t>(wickets);
        bowling->m_TotalScore = static_cast<int16_t>(target);
        bowling->m_TotalWickets = 10;
        bowling->m_BallsBowled = S::MaxBallToLoopAGame;
    }
};
} // namespace

TEST_F(Ends, InningsEndOnWicketsOrBalls) {
    const struct {
        Mode Played;
        int Wickets, Balls;
        bool IsInningsOver;
    } cases[] = {
        {Mode::QuickMatch, 9, 89, false}, {Mode::QuickMatch, 0, 90, true},  {Mode::QuickMatch, 10, 12, true},
        {Mode::TestMatch, 9, 300, false}, {Mode::TestMatch, 10, 300, true},
    };
    for (const auto& c : cases) {
        Machine->CurrentGameMode = c.Played;
        ScoreManager->m_UserMatchData->m_TotalWickets = static_cast<int16_t>(c.Wickets);
        ScoreManager->m_OpponentMatchData->m_BallsBowled = static_cast<int16_t>(c.Balls);
        EXPECT_EQ(ScoreManager->isInningsCompleted(), c.IsInningsOver) << c.Wickets << " wickets, " << c.Balls << " balls";
        EXPECT_EQ(ScoreManager->isOverCompleted(), c.Balls % 6 == 0);
    }
}

TEST_F(Ends, TheCrowdCheersForTheLastOverOfAChase) {
    for (const auto& [mode, balls, cheers] : {std::tuple(Mode::QuickMatch, 83, false),
                                              {Mode::QuickMatch, 84, true},
                                              {Mode::TestMatch, 84, false},
                                              // in a test match `MaxBallToLoopAGame` limits the day, not the innings
                                              {Mode::TestMatch, 300, false}}) {
        Machine->CurrentGameMode = mode;
        SetSituation(true, Innings::SecondInning, 100, 2, 200, 2, 0);
        ScoreManager->m_OpponentMatchData->m_BallsBowled = static_cast<int16_t>(balls);
        EXPECT_EQ(Machine->ShouldPlayBowlingStartCrowdCheer(), cheers) << balls;
    }
}
TEST_F(Ends, TestMatchesAreDecided) {
    using enum CGameSettings_EMatchInnings;
    const struct {
        bool IsUserBatting;
        Innings When;
        int Total, Wickets, Target, Day, BallsToday;
        Status Result;
        const char* Text;
    } cases[] = {
        {true, FourthInning, 201, 4, 200, 3, 10, Status::WIN, "Reds won the match by 6 wickets"},
        // the last batsman was run out after the winning run
        {true, FourthInning, 201, 10, 200, 3, 10, Status::WIN, "Reds won the match by 1 wicket"},
        {false, FourthInning, 201, 4, 200, 3, 10, Status::LOSE, "Blues won the match by 6 wickets"},
        {true, FourthInning, 200, 4, 200, 3, 10, Status::OnGoing, ""},
        {true, FourthInning, 200, 10, 200, 3, 10, Status::DRAW, "It's a tie: both sides scored 200 runs"},
        {true, FourthInning, 180, 10, 200, 3, 10, Status::LOSE, "Blues won the match by 20 runs"},
        {false, FourthInning, 180, 10, 200, 3, 10, Status::WIN, "Reds won the match by 20 runs"},
        {false, FourthInning, 180, 4, 200, 5, 90, Status::WIN, "Reds won the match by 20 runs: time is up"},
        {true, FourthInning, 180, 4, 200, 5, 90, Status::LOSE, "Blues won the match by 20 runs: time is up"},
        {true, FourthInning, 200, 4, 200, 5, 90, Status::DRAW, "Time is up: both sides scored 200 runs"},
        {true, FourthInning, 180, 4, 200, 5, 89, Status::OnGoing, ""},
        {false, ThirdInning, 900, 0, 200, 5, 90, Status::DRAW, "The match is drawn: time is up"},
        {true, FirstInning, 300, 10, 0, 5, 90, Status::DRAW, "The match is drawn: time is up"},
        {true, ThirdInning, 199, 10, 200, 3, 10, Status::LOSE, "Blues won the match by an innings and 1 run"},
        {false, ThirdInning, 199, 10, 200, 3, 10, Status::WIN, "Reds won the match by an innings and 1 run"},
        // won in the last over of the match, so it is no draw
        {false, ThirdInning, 199, 10, 200, 5, 90, Status::WIN, "Reds won the match by an innings and 1 run"},
        {false, ThirdInning, 200, 10, 200, 3, 10, Status::OnGoing, ""},
        {true, FirstInning, 900, 2, 0, 2, 90, Status::OnGoing, ""}, // only the AI declares by itself
        {false, FirstInning, 90, 2, 0, 2, 90, Status::InningsChange, ""},
    };
    int row = 0;
    for (const auto& c : cases) {
        SCOPED_TRACE("row " + std::to_string(row++));
        SetSituation(c.IsUserBatting, c.When, c.Total, c.Wickets, c.Target, c.Day, c.BallsToday);
        ScoreManager->MatchResult = {};
        ScoreManager->MatchResultDescription.clear();
        EXPECT_EQ(ScoreManager->getTestMatchStatus(), static_cast<int>(c.Result));
        EXPECT_EQ(ScoreManager->MatchResultDescription, c.Text);
        EXPECT_EQ(static_cast<int>(ScoreManager->MatchResult), *c.Text ? static_cast<int>(c.Result) : 0);
    }
}

TEST_F(Ends, EachWinOpensTheNextCountryOfOnlyBattingUpToTheLast) {
    Machine->CurrentGameMode = Mode::OnlyBatting;
    Machine->OnlyBattingTargetScore = 20;
    for (const auto& [reached, played, total, next] :
         {std::tuple(0, 0, 20, 0), {0, 0, 21, 1}, {5, 4, 21, 5}, {12, 12, 21, 13}, {13, 13, 21, 13}}) {
        Preferences::Set("OnlyBattingLevel", reached);
        Machine->OnlyBattingOpponentTeamLevel = played;
        SetSituation(true, Innings::FirstInning, total, 3, 0, 1, 0);
        ScoreManager->SetQuikMatchResult();
        EXPECT_EQ(Preferences::Get("OnlyBattingLevel", -1), next) << total << " runs against country " << played;
    }
}

TEST_F(Ends, TheComputerLeavesTimeForTheOthersWhereDaysAreShort) {
    const auto declares = [&](Innings when, int total, int target, int balls, int wickets = 3, int day = 2, int today = 30) {
        SetSituation(false, when, total, wickets, target, day, today);
        ScoreManager->m_UserMatchData->m_BallsBowled = static_cast<int16_t>(balls);
        return ScoreManager->getTestMatchStatus() == static_cast<int>(Status::InningsChange);
    };
    EXPECT_FALSE(declares(Innings::FirstInning, 90, 0, 108));
    EXPECT_TRUE(declares(Innings::FirstInning, 90, 0, 114));
    EXPECT_FALSE(declares(Innings::FirstInning, 90, 0, 115)) << "in mid-over";
    EXPECT_FALSE(declares(Innings::FirstInning, 90, 0, 114, 10)) << "all out with that over's last ball";
    EXPECT_FALSE(declares(Innings::SecondInning, 90, 95, 114)) << "behind";
    EXPECT_FALSE(declares(Innings::ThirdInning, 140, 100, 114)) << "40 runs are soon made";
    EXPECT_TRUE(declares(Innings::ThirdInning, 151, 100, 114));
    EXPECT_FALSE(declares(Innings::ThirdInning, 151, 100, 60, 3, 4, 89));
    EXPECT_TRUE(declares(Innings::ThirdInning, 151, 100, 60, 3, 4, 90)) << "tomorrow it would be too late";
}
TEST_F(Ends, NobodyWinsATestMatchByLeavingTheOthersNoTime) {
    for (const auto& [balls, result] : {std::pair(12, Status::DRAW), {89, Status::DRAW}, {90, Status::WIN}}) {
        SetSituation(false, Innings::FourthInning, 20, 4, 200, 5, 90);
        ScoreManager->m_UserMatchData->m_BallsBowled = static_cast<int16_t>(balls);
        EXPECT_EQ(ScoreManager->getTestMatchStatus(), static_cast<int>(result)) << balls;
    }
}
TEST_F(Ends, TheComputerDeclaresWithALargeLead) {
    const auto declarations = [&](int lead, int balls) {
        int count = 0;
        for (int match = 0; match < 2000; ++match) {
            S::is25PercentUsed = S::is50PercentUsed = S::is75PercentUsed = false;
            SetSituation(false, Innings::ThirdInning, 200 + lead, 2, 200, 3, 10);
            for (int ball = 0; ball < balls; ++ball)
                if (ScoreManager->getTestMatchStatus() == static_cast<int>(Status::InningsChange)) {
                    ++count;
                    break;
                }
        }
        return count / 2000.0;
    };
    EXPECT_EQ(declarations(400, 5), 0);
    // the AI decides only once about a lead of over 400 runs, and declares in one of four cases
    EXPECT_NEAR(declarations(401, 5), 0.25, 0.05);
    EXPECT_NEAR(declarations(501, 1), 0.25, 0.05);
    EXPECT_NEAR(declarations(501, 5), 1 - 0.75 * 0.5 * 0.25, 0.05);
    S::MaxBallToLoopAGame = 48; // the AI does not declare when a day has only 48 balls
    EXPECT_EQ(declarations(900, 5), 0);
}
