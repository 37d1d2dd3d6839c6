#include "data/CGameSettings_Innings.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "scoring/AutoPlaySim.h"
#include "scoring/AutoplayConfigs.h"
#include "scoring/Scores.h"

// The user's team bowls, because the AI needs a whole match to choose its bowlers.
class AutoPlay : public Scores {
protected:
    std::shared_ptr<AutoPlaySim> Sim;
    void SetUp() override {
        Scores::SetUp();
        StartSimulation();
    }
    void StartSimulation() {
        StartMatch();
        S::IsPlayerBatting = false;
        ScoreManager->m_OpponentMatchData->m_CurrentStrikerId = 201;
        ScoreManager->m_OpponentMatchData->m_CurrentNonStrikerId = 202;
        ScoreManager->m_UserMatchData->m_CurrentBowlerId = 102;
        Sim = std::make_shared<AutoPlaySim>(ScoreManager->m_OpponentMatchData, ScoreManager->m_UserMatchData, 20);
    }
    void SetOnlyOutcome(Ball ball, Wicket wicket, int16_t runs) {
        Sim->BallTypeProbabilty = {{static_cast<int16_t>(ball), 1}};
        Sim->WicketTypeProbabilty = {{static_cast<int16_t>(wicket), 1}};
        Sim->RunProbabilty = {{runs, 1}};
    }
    const CMatchDataVO& BattingRecord() const { return *ScoreManager->m_OpponentMatchData; }
    const CMatchDataVO& BowlingRecord() const { return *ScoreManager->m_UserMatchData; }
};

TEST_F(AutoPlay, WhoRunsASingleOffTheLastBallFacesTheNextOver) {
    SetOnlyOutcome(Ball::NORMAL_BALL, Wicket::NOT_OUT, 1);
    Sim->SimulateAutoPlay(5, false);
    const int faced = BattingRecord().m_CurrentStrikerId;
    Sim->SimulateAutoPlay(1, false);
    EXPECT_EQ(BattingRecord().m_CurrentStrikerId, faced);
    EXPECT_NE(BowlingRecord().m_CurrentBowlerId, 102);
    EXPECT_TRUE(ScoreManager->m_CurrentOverData->empty());
    EXPECT_EQ(BattingRecord().m_TotalScore, 6);
}
TEST_F(AutoPlay, EndsWithTheLastWicketTheLastBallAndTheTarget) {
    SetOnlyOutcome(Ball::NORMAL_BALL, Wicket::BOWLED, 0);
    Sim->SimulateAutoPlay(50, false);
    EXPECT_EQ(BattingRecord().m_TotalWickets, 10);
    EXPECT_EQ(BowlingRecord().m_BallsBowled, 10);
    StartSimulation();
    SetOnlyOutcome(Ball::NORMAL_BALL, Wicket::NOT_OUT, 0);
    Sim->SimulateAutoPlay(500, false);
    EXPECT_EQ(BowlingRecord().m_BallsBowled, 120);
    StartSimulation();
    S::ECurrentInning = Innings::SecondInning;
    ScoreManager->m_UserMatchData->m_TotalScore = 20;
    SetOnlyOutcome(Ball::NORMAL_BALL, Wicket::NOT_OUT, 6);
    Sim->SimulateAutoPlay(500, false);
    EXPECT_EQ(BattingRecord().m_TotalScore, 24);
}
TEST_F(AutoPlay, NobodyIsOutOnTheLastBallNorOffExtras) {
    SetOnlyOutcome(Ball::NORMAL_BALL, Wicket::CATCH, 4);
    Sim->SimulateAutoPlay(1, true);
    EXPECT_EQ(BattingRecord().m_TotalWickets, 0);
    EXPECT_EQ(BattingRecord().m_TotalScore, 4);
    EXPECT_EQ(BattingRecord().GetPlayerByID(201)->m_Fours, 1);
    SetOnlyOutcome(Ball::WIDE_BALL, Wicket::CATCH, 4);
    Sim->SimulateAutoPlay(7, false);
    EXPECT_EQ(BattingRecord().m_TotalWickets, 0);
    EXPECT_EQ(BattingRecord().m_TotalScore, 11);
    EXPECT_EQ(BowlingRecord().m_BallsBowled, 1);
}
TEST_F(AutoPlay, WhoHasBowledLastIsKnownInTheMorning) {
    CGameFSM::S_FSM->CurrentGameMode = CGameFSM::EGameMode::TestMatch;
    S::MaxBallToLoopAGame = 6;
    while (!Sim->IsDayEnd()) Sim->SimulateAutoPlay(1, false);
    EXPECT_EQ(BowlingRecord().m_CurrentBowlerId, 102) << "he may bowl two overs in a row";
}

// With the game's own probabilities a simulated innings brings as many runs as a played one, so that simulating is no advantage.
// Each scorecard must also add up.
TEST_F(AutoPlay, ScoresAreAsOnTheField) {
    const auto configs = Load<AutoplayConfigs>("catalogue/AutoplayConfigs");
    ASSERT_TRUE(configs);
    for (const auto& [overs, least, most, fewest, mostOut] : {std::tuple(2, 28, 34, 0.6f, 1.5f),
                                                              {5, 77, 88, 2.4f, 3.8f},
                                                              {10, 84, 102, 3.0f, 4.6f},
                                                              {20, 145, 167, 5.4f, 6.8f},
                                                              {50, 255, 285, 6.8f, 8.4f}}) {
        constexpr int count = 150;
        int runs = 0, wickets = 0;
        for (int i = 0; i < count; ++i) {
            StartSimulation();
            S::MaxBallToLoopAGame = static_cast<int16_t>(overs * 6);
            configs->GetAutoplayProbabilityConfig(overs)->Parse(Sim->BallTypeProbabilty, Sim->WicketTypeProbabilty,
                                                                Sim->RunProbabilty);
            Sim->SimulateAutoPlay(1000, false);
            runs += BattingRecord().m_TotalScore;
            wickets += BattingRecord().m_TotalWickets;
            int batted = BattingRecord().m_TotalExtras, bowled = 0;
            for (const auto& player : BattingRecord().m_TeamData) batted += player->m_RunsScored;
            for (const auto& player : BowlingRecord().m_TeamData) bowled += player->m_BallsBowled;
            ASSERT_EQ(batted, BattingRecord().m_TotalScore);
            ASSERT_EQ(bowled, BowlingRecord().m_BallsBowled);
        }
        EXPECT_GE(runs / count, least) << overs << " overs";
        EXPECT_LE(runs / count, most) << overs << " overs";
        EXPECT_GE(static_cast<float>(wickets) / count, fewest) << overs << " overs";
        EXPECT_LE(static_cast<float>(wickets) / count, mostOut) << overs << " overs";
    }
}
