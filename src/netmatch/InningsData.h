// The score book of one innings in the match between two devices, and what both are shown of it in the end.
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
    std::vector<BatsmanSummary> BattingSummary; // an entry for each spell without a change of strike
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
        uint32_t StrikerId = 0, BowlerId = 0, OutBatsmanId = 0; // 0: nobody is out
        uint8_t RunsScored = 0, WicketsTaken = 0;
        bool IsWide = false, IsNoBall = false; // each a run that no batsman has made, and a ball that does not count
    };
    struct Over {
        uint32_t BowlerId = 0;
        std::vector<Ball> Balls;
        std::vector<BallSummary> BallsSummary;
        int CalcNumBalls() const { return static_cast<int>(BallsSummary.size()); } // wides too
        int CalcLegalBalls() const;
    };

    InningsData(Data::TeamData bowlingTeam, Data::TeamData battingTeam);
    int RunScored = 0, WicketsTaken = 0, Balls = 0; // no wides among these balls
    const std::vector<Over>& Overs() const { return m_Overs; }

    void NewOver(const Data::PlayerData& bowler);
    void NewBall(const Data::PlayerData& striker, const GameLogic::BowlerInput& input);
    void SetLastBallRunsScored(uint8_t runs);
    void SetLastBallIsWide();
    void SetLastBallIsNoBall();                                                  // may be hit all the same
    void SetLastBallBowledOut(uint32_t strikerId) { SetLastBallOut(strikerId); } // leg before as well
    void SetLastBallRunOut(uint32_t batsmanId) { SetLastBallOut(batsmanId); }
    void SetLastBallCaughtOut(uint32_t batsmanId) { SetLastBallOut(batsmanId); }
    const BallSummary& LastBallSummary() const;
    const std::vector<BallSummary>& GetLastOverSummary() const;
    bool IsCurrentOverConcluded() const;
    bool IsAllOut() const { return WicketsTaken >= 10; } // even in one over, by run outs off no-balls
    bool IsInningsConcluded() const { return static_cast<int>(m_Overs.size()) == OversPerInning; } // asked once an over is
    InningsSummary Summarize() const;

private:
    BallSummary& LastBall();
    void AddExtra();
    void SetLastBallOut(uint32_t batsmanId);
    Data::TeamData m_BowlingTeam, m_BattingTeam;
    std::vector<Over> m_Overs;
};
} // namespace tAvmo::CricketGame
