/*
 * Turns the score manager's records of both sides into experience points, and keeps running counts
 * for single balls. `GetMatchExperiencePoints` collects the figures through the getters, weights
 * them and logs the total after each step. The getters read the records anew on each call, so the
 * score manager and both match records must exist by then. The two ball counters keep no state:
 * the caller passes in the old count and stores the returned one.
 */
#include "older/ExperienceCalculatorEvents.h"
#include "data/BallEnums.h"
#include "foundation/DebugUtils.h"
#include "menus/CTeamStrengthManager.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

using Wicket = CGameSettings_EWicketType;
using Ball = CGameSettings_EBallType;

namespace {
const CMatchDataVO& UserMatchData() { return *CMatchScoreManager::GetMatchScoreManagerInstance()->m_UserMatchData; }
const CMatchDataVO& OpponentMatchData() { return *CMatchScoreManager::GetMatchScoreManagerInstance()->m_OpponentMatchData; }
} // namespace

int ExperienceCalculatorEvents::GetTeamStrengthDiff() {
    return CTeamStrengthManager::getOppTeamStrength() - CTeamStrengthManager::getMyteamStrength();
}
void ExperienceCalculatorEvents::GetNRR(float& own, float& opponent) {
    // The weight of 2500 is already applied here, so a run rate of 8.5 gives 21250 points.
    own = UserMatchData().m_CurrentRunRate * 2500;
    opponent = OpponentMatchData().m_CurrentRunRate;
}
void ExperienceCalculatorEvents::GetBattingInfo(int& fifties, int& hundreds, int& fours, int& sixes) {
    fifties = hundreds = fours = sixes = 0;
    for (const auto& player : UserMatchData().m_TeamData) {
        // The two ranges do not overlap: a score of 99 counts as a fifty, and 100 only as a
        // hundred.
        hundreds += player->m_RunsScored > 99;
        fifties += player->m_RunsScored > 49 && player->m_RunsScored <= 99;
        fours += player->m_Fours;
        sixes += player->m_Sixes;
    }
}
int ExperienceCalculatorEvents::GetWickets(int) { return OpponentMatchData().m_TotalWickets; }
void ExperienceCalculatorEvents::GetBowlingInfo(int teamId, int& maidens, int& hattricks) {
    // An id other than that of the user's team selects the opponent's record.
    const CMatchDataVO& side = UserMatchData().m_TeamId == teamId ? UserMatchData() : OpponentMatchData();
    maidens = side.noOfMaidenOvers;
    hattricks = side.noOfHattricks;
}

// Example: equal teams, a run rate of 8, 10 fours, 5 sixes, 6 wickets and a win give 20000 + 1000
// + 1000 + 1200 + 10000 = 33200.
int ExperienceCalculatorEvents::GetMatchExperiencePoints(int teamId, bool hasWon) {
    float rate = 0, otherRate = 0;
    int fifties = 0, hundreds = 0, fours = 0, sixes = 0, maidens = 0, hattricks = 0, sum = 0;
    GetNRR(rate, otherRate);
    GetBattingInfo(fifties, hundreds, fours, sixes);
    GetBowlingInfo(teamId, maidens, hattricks);
    const auto add = [&](const char* label, int points) {
        sum += points;
        DebugUtils::Log(label + std::to_string(sum), 0, DebugCategory::EVENTS);
    };
    // A weaker opponent gives a negative difference, which counts as 0 and so costs no points.
    add("Team Strength:", std::max(0, GetTeamStrengthDiff()));
    add("net run rate:", static_cast<int>(rate));
    add("Fours:", 100 * fours);
    add("sixes:", 200 * sixes);
    add("wickets:", 200 * GetWickets(teamId));
    add("hattrick:", 1000 * hattricks);
    add("num50 :", 500 * fifties);
    add("100's:", 1000 * hundreds);
    add("maiden over:", 1000 * maidens);
    add("matchwin :", hasWon ? GetMatchBonus() : 0);
    add("WDS ::: XP ", 0);
    return sum;
}
int ExperienceCalculatorEvents::GetTournamentXP() { return 100000 + std::max(0, GetTeamStrengthDiff()); }

int ExperienceCalculatorEvents::GetCountiuousWicketCount(const CBallDataVO& ball, int count) {
    // Wides and no-balls neither extend nor break a run of wickets.
    if (ball.m_BallType != Ball::NORMAL_BALL) return count;
    if (ball.m_Wicket == Wicket::NOT_OUT || ball.m_Wicket == Wicket::UMPIRE_NOT_OUT) return 0;
    // The range check relies on the order of the enum values from `CATCH` to `RUNOUT`. A wicket
    // outside it leaves the count as it was.
    return count + (ball.m_Wicket >= Wicket::CATCH && ball.m_Wicket <= Wicket::RUNOUT);
}
int ExperienceCalculatorEvents::checkForBowlingData(const CBallDataVO& ball, int bowlerId, int count) {
    // A ball from another bowler restarts the count before the ball itself is counted.
    if (ball.m_BowlerId != bowlerId) count = 0;
    switch (ball.m_BallType) {
    case Ball::NORMAL_BALL: return count + (ball.m_RunsScored == 0);
    case Ball::WIDE_BALL:
    case Ball::NO_BALL: return count - 1;
    default: return count;
    }
}
