/*
 * Records an innings ball by ball and keeps running totals beside the record. NewOver must come
 * before NewBall, and the SetLastBall methods then change the newest ball of the newest over.
 * Summarize ignores the running totals and adds everything up again from the recorded balls.
 */
#include "netmatch/InningsData.h"

namespace tAvmo::CricketGame {
DESCRIBE(BatsmanSummary, BatsmanId, BallsFaced, RunsScored)
DESCRIBE(BowlerSummary, BowlerId, NumBallsBowled, RunsGiven, WicketsTaken)
DESCRIBE(InningsSummary, BattingTeamId, BowlingTeamId, RunsScored, NumWickets, NumOvers, NumBalls, BattingSummary, BowlingSummary)
DESCRIBE(InningsData::BallSummary, StrikerId, BowlerId, OutBatsmanId, RunsScored, WicketsTaken, IsWide, IsNoBall)

InningsData::InningsData(Data::TeamData bowlingTeam, Data::TeamData battingTeam)
    : m_BowlingTeam(std::move(bowlingTeam)), m_BattingTeam(std::move(battingTeam)) {}

void InningsData::NewOver(const Data::PlayerData& bowler) { m_Overs.push_back({bowler.ID, {}, {}}); }

void InningsData::NewBall(const Data::PlayerData& striker, const GameLogic::BowlerInput& input) {
    Over& over = ListUtils::LastItem(m_Overs);
    // Both lists grow together, so the same index means the same ball in each.
    over.Balls.push_back({striker.ID, input});
    over.BallsSummary.push_back({.StrikerId = striker.ID, .BowlerId = over.BowlerId});
    // Counted as legal for now; ScoreWideOrNoBall takes it back.
    ++Balls;
}

void InningsData::SetLastBallRunsScored(uint8_t runs) {
    BallSummary& ball = LastBall();
    // Adds to the ball's earlier runs, so a wide's extra run and the runs taken by running can be
    // reported separately. The sum must stay within 255 to fit the type.
    ball.RunsScored = static_cast<uint8_t>(ball.RunsScored + runs);
    RunScored += runs;
}

void InningsData::SetLastBallIsWide() {
    LastBall().IsWide = true;
    ScoreWideOrNoBall();
}
void InningsData::SetLastBallIsNoBall() {
    LastBall().IsNoBall = true;
    ScoreWideOrNoBall();
}
void InningsData::ScoreWideOrNoBall() {
    SetLastBallRunsScored(1);
    // Undoes the count made by NewBall. A ball may therefore be marked as wide or no-ball only
    // once, or Balls would drop too far.
    --Balls;
}

void InningsData::SetLastBallOut(uint32_t batsmanId) {
    BallSummary& ball = LastBall();
    // The batsman who is out need not be the striker, so the id is passed in.
    ball.OutBatsmanId = batsmanId;
    ++ball.WicketsTaken;
    ++WicketsTaken;
}

InningsData::BallSummary& InningsData::LastBall() { return ListUtils::LastItem(ListUtils::LastItem(m_Overs).BallsSummary); }
const InningsData::BallSummary& InningsData::LastBallSummary() const { return ListUtils::LastItem(GetLastOverSummary()); }
const std::vector<InningsData::BallSummary>& InningsData::GetLastOverSummary() const {
    return ListUtils::LastItem(m_Overs).BallsSummary;
}
int InningsData::Over::CalcLegalBalls() const {
    return static_cast<int>(
        std::ranges::count_if(BallsSummary, [](const BallSummary& ball) { return !ball.IsWide && !ball.IsNoBall; }));
}
// Tests for equality, so ask before another legal ball is added to a full over.
bool InningsData::IsCurrentOverConcluded() const { return ListUtils::LastItem(m_Overs).CalcLegalBalls() == BallsPerOver; }

InningsSummary InningsData::Summarize() const {
    InningsSummary innings{.BattingTeamId = m_BattingTeam.ID, .BowlingTeamId = m_BowlingTeam.ID};
    auto& batting = innings.BattingSummary;
    auto& bowling = innings.BowlingSummary;
    for (const Over& over : m_Overs) {
        // An over counts as soon as it has begun, even without a ball.
        ++innings.NumOvers;
        for (const BallSummary& ball : over.BallsSummary) {
            const uint32_t isExtra = ball.IsWide || ball.IsNoBall, isLegal = 1 - isExtra;
            innings.NumBalls += isLegal;
            innings.NumWickets += ball.WicketsTaken;
            innings.RunsScored += ball.RunsScored;
            if (batting.empty() || batting.back().BatsmanId != ball.StrikerId) batting.push_back({ball.StrikerId});
            // A no-ball counts as faced, a wide does not.
            batting.back().BallsFaced += !ball.IsWide;
            // The extra run belongs to the team, not the batsman. A no-ball hit for 4 is stored as
            // 5 runs: the batsman gets 4, and the bowler's RunsGiven grows by 5.
            batting.back().RunsScored += ball.RunsScored - isExtra;
            if (bowling.empty() || bowling.back().BowlerId != ball.BowlerId) bowling.push_back({ball.BowlerId});
            bowling.back().NumBallsBowled += isLegal;
            bowling.back().RunsGiven += ball.RunsScored;
            bowling.back().WicketsTaken += ball.WicketsTaken;
        }
    }
    return innings;
}
} // namespace tAvmo::CricketGame
