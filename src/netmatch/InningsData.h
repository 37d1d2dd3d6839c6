// The score of one innings in the one-over online match, and the summary that both users see in the end.
#pragma once
#include "netmatch/BowlingLogic.h"
#include "netmatch/Teams.h"

namespace tAvmo::CricketGame {
struct BatsmanSummary {
    uint32_t BatsmanId = 0, BallsFaced = 0, RunsScored = 0;
};
struct BowlerSummary {
    uint32_t BowlerId = 0, NumBallsBowled = 0, RunsGiven = 0, WicketsTaken = 0;
};
struct InningsSummary {
    uint32_t BattingTeamId = 0, BowlingTeamId = 0, RunsScored = 0, NumWickets = 0, NumOvers = 0, NumBalls = 0;
    // Gets a new entry whenever the striker changes, so one batsman may have several entries.
    std::vector<BatsmanSummary> BattingSummary;
    std::vector<BowlerSummary> BowlingSummary;
};

class InningsData {
public:
    static constexpr int BallsPerOver = 6, OversPerInning = 1;
    struct Ball {
        uint32_t BatsmanId = 0;
        GameLogic::BowlerInput BowlerInput;
    };
    struct BallSummary {
        uint32_t StrikerId = 0, BowlerId = 0, OutBatsmanId = 0; // `OutBatsmanId` is 0 if nobody is out
        uint8_t RunsScored = 0, WicketsTaken = 0;
        bool IsWide = false, IsNoBall = false;
    };
    struct Over {
        uint32_t BowlerId = 0;
        std::vector<Ball> Balls;
        std::vector<BallSummary> BallsSummary;
        int CalcNumBalls() const { return static_cast<int>(BallsSummary.size()); } // includes wides and no-balls
        int CalcLegalBalls() const;
    };

    InningsData(Data::TeamData bowlingTeam, Data::TeamData battingTeam);
    int RunScored = 0, WicketsTaken = 0, Balls = 0; // `Balls` leaves out wides and no-balls
    const std::vector<Over>& Overs() const { return m_Overs; }

    void NewOver(const Data::PlayerData& bowler);
    void NewBall(const Data::PlayerData& striker, const GameLogic::BowlerInput& input);
    void SetLastBallRunsScored(uint8_t runs);
    void SetLastBallIsWide();
    // The striker may still hit a no-ball and score from it.
    void SetLastBallIsNoBall();
    // also used when the striker is out leg before wicket
    void SetLastBallBowledOut(uint32_t strikerId) { SetLastBallOut(strikerId); }
    void SetLastBallRunOut(uint32_t batsmanId) { SetLastBallOut(batsmanId); }
    void SetLastBallCaughtOut(uint32_t batsmanId) { SetLastBallOut(batsmanId); }
    const BallSummary& LastBallSummary() const;
    const std::vector<BallSummary>& GetLastOverSummary() const;
    bool IsCurrentOverConcluded() const;
    // All ten can be out even within one over: they can be run out off no-balls, which do not count as balls of the over.
    bool IsAllOut() const { return WicketsTaken >= 10; }
    // Call it only at the end of an over, because an over already counts when it begins.
    bool IsInningsConcluded() const { return static_cast<int>(m_Overs.size()) == OversPerInning; }
    InningsSummary Summarize() const;

private:
    BallSummary& LastBall();
    void ScoreWideOrNoBall();
    void SetLastBallOut(uint32_t batsmanId);
    Data::TeamData m_BowlingTeam, m_BattingTeam;
    std::vector<Over> m_Overs;
};
} // namespace tAvmo::CricketGame
