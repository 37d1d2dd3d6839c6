#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayerEnums.h"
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
    std::shared_ptr<AutoPlaySim> Simulation;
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
        Simulation = std::make_shared<AutoPlaySim>(ScoreManager->m_OpponentMatchData, ScoreManager->m_UserMatchData, 20);
    }
    void SetCertainOutcome(Ball ball, Wicket wicket, int16_t runs) {
        Simulation->BallTypeProbabilty = {{static_cast<int16_t>(ball), 1}};
        Simulation->WicketTypeProbabilty = {{static_cast<int16_t>(wicket), 1}};
        Simulation->RunProbabilty = {{runs, 1}};
    }
    const CMatchDataVO& BattingTeamData() const { return *ScoreManager->m_OpponentMatchData; }
    const CMatchDataVO& BowlingTeamData() const { return *ScoreManager->m_UserMatchData; }
};

TEST_F(AutoPlay, WhoRunsASingleOffTheLastBallFacesTheNextOver) {
    SetCertainOutcome(Ball::NORMAL_BALL, Wicket::NOT_OUT, 1);
    Simulation->SimulateAutoPlay(5, false);
    const int faced = BattingTeamData().m_CurrentStrikerId;
    Simulation->SimulateAutoPlay(1, false);
    EXPECT_EQ(BattingTeamData().m_CurrentStrikerId, faced);
    EXPECT_NE(BowlingTeamData().m_CurrentBowlerId, 102);
    EXPECT_TRUE(ScoreManager->m_CurrentOverData->empty());
    EXPECT_EQ(BattingTeamData().m_TotalScore, 6);
}
TEST_F(AutoPlay, EndsWithTheLastWicketTheLastBallAndTheTarget) {
    SetCertainOutcome(Ball::NORMAL_BALL, Wicket::BOWLED, 0);
    Simulation->SimulateAutoPlay(50, false);
    EXPECT_EQ(BattingTeamData().m_TotalWickets, 10);
    EXPECT_EQ(BowlingTeamData().m_BallsBowled, 10);
    StartSimulation();
    SetCertainOutcome(Ball::NORMAL_BALL, Wicket::NOT_OUT, 0);
    Simulation->SimulateAutoPlay(500, false);
    EXPECT_EQ(BowlingTeamData().m_BallsBowled, 120);
    StartSimulation();
    S::ECurrentInning = Innings::SecondInning;
    ScoreManager->m_UserMatchData->m_TotalScore = 20;
    SetCertainOutcome(Ball::NORMAL_BALL, Wicket::NOT_OUT, 6);
    Simulation->SimulateAutoPlay(500, false);
    EXPECT_EQ(BattingTeamData().m_TotalScore, 24);
}
TEST_F(AutoPlay, NobodyIsOutOnTheLastBallNorOffExtras) {
    SetCertainOutcome(Ball::NORMAL_BALL, Wicket::CATCH, 4);
    Simulation->SimulateAutoPlay(1, true);
    EXPECT_EQ(BattingTeamData().m_TotalWickets, 0);
    EXPECT_EQ(BattingTeamData().m_TotalScore, 4);
    EXPECT_EQ(BattingTeamData().GetPlayerByID(201)->m_Fours, 1);
    SetCertainOutcome(Ball::WIDE_BALL, Wicket::CATCH, 4);
    Simulation->SimulateAutoPlay(7, false);
    EXPECT_EQ(BattingTeamData().m_TotalWickets, 0);
    EXPECT_EQ(BattingTeamData().m_TotalScore, 11);
    EXPECT_EQ(BowlingTeamData().m_BallsBowled, 1);
}
TEST_F(AutoPlay, OffAFreeHitOneCanOnlyBeRunOut) {
    const auto simulate = [this](std::initializer_list<std::pair<Ball, Wicket>> balls) {
        for (const auto& [ball, wicket] : balls) {
            SetCertainOutcome(ball, wicket, 0);
            Simulation->SimulateAutoPlay(1, false);
        }
        return BattingTeamData().m_TotalWickets;
    };
    using enum CGameSettings_EBallType;
    EXPECT_EQ(simulate({{NO_BALL, Wicket::NOT_OUT}, {WIDE_BALL, Wicket::NOT_OUT}, {NORMAL_BALL, Wicket::BOWLED}}), 0);
    EXPECT_EQ(simulate({{NORMAL_BALL, Wicket::BOWLED}}), 1) << "it was used up";
    EXPECT_EQ(simulate({{NO_BALL, Wicket::NOT_OUT}, {NORMAL_BALL, Wicket::RUNOUT}}), 2);
}
TEST_F(AutoPlay, FiveBowlersShareTwentyOvers) {
    for (int i = 0; i < 30; ++i) {
        StartSimulation();
        const auto& players = ScoreManager->m_UserMatchData->m_TeamData;
        for (size_t n = 0; n < 6; ++n) players[n]->m_ModelPlayer->PlayerType = CQBModelPlayer::EPlayerType::Batsman;
        ScoreManager->m_UserMatchData->m_CurrentBowlerId = 107;
        SetCertainOutcome(Ball::NORMAL_BALL, Wicket::NOT_OUT, 0);
        Simulation->SimulateAutoPlay(120, false);
        for (size_t n = 0; n < 11; ++n) ASSERT_EQ(players[n]->m_BallsBowled, n < 6 ? 0 : 24) << "player " << n + 1;
    }
}
TEST_F(AutoPlay, WhoHasBowledLastIsKnownInTheMorning) {
    CGameFSM::S_FSM->CurrentGameMode = CGameFSM::EGameMode::TestMatch;
    S::MaxBallToLoopAGame = 6;
    while (!Simulation->IsDayEnd()) Simulation->SimulateAutoPlay(1, false);
    EXPECT_EQ(BowlingTeamData().m_CurrentBowlerId, 102) << "he may bowl two overs in a row";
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
            configs->GetAutoplayProbabilityConfig(overs)->Parse(Simulation->BallTypeProbabilty, Simulation->WicketTypeProbabilty,
                                                                Simulation->RunProbabilty);
            Simulation->SimulateAutoPlay(1000, false);
            runs += BattingTeamData().m_TotalScore;
            wickets += BattingTeamData().m_TotalWickets;
            int batted = BattingTeamData().m_TotalExtras, bowled = 0;
            for (const auto& player : BattingTeamData().m_TeamData) batted += player->m_RunsScored;
            for (const auto& player : BowlingTeamData().m_TeamData) bowled += player->m_BallsBowled;
            ASSERT_EQ(batted, BattingTeamData().m_TotalScore);
            ASSERT_EQ(bowled, BowlingTeamData().m_BallsBowled);
        }
        EXPECT_GE(runs / count, least) << overs << " overs";
        EXPECT_LE(runs / count, most) << overs << " overs";
        EXPECT_GE(static_cast<float>(wickets) / count, fewest) << overs << " overs";
        EXPECT_LE(static_cast<float>(wickets) / count, mostOut) << overs << " overs";
    }
}
