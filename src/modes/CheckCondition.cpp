#include "modes/CheckCondition.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayer.h"
#include "foundation/NumberAndNoun.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "modes/ChaptersConfig.h"
#include "modes/SkillMatchData.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Describe.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/ScoringEnums.h"
#include "tournaments/TournamentEnums.h"

using Status = CWorldTourTeam_EMatchStatus;
using Ball = CGameSettings_EBallType;
using Wicket = CGameSettings_EWicketType;

namespace {
CMatchData& CurrentMatch() { return *CGameModuleHandler::Instance()->m_matchdata; }
CMatchDataVO& UserTeam() { return *CurrentMatch().m_UserMatchData; }
CMatchDataVO& OpponentTeam() { return *CurrentMatch().m_OpponentMatchData; }
CBallDataVO& LastBall() { return *CurrentMatch().GetLastBallData(); }
bool IsWicketBall(const CBallDataVO& ball) { return ball.m_Wicket != Wicket::NOT_OUT && ball.m_Wicket != Wicket::UMPIRE_NOT_OUT; }
bool IsAllOut(const CMatchDataVO& side) { return side.m_TotalWickets >= 10; }
// Describes the runs and balls that remain, for conditions that also require the user to win by the score.
std::string DescribeRunsToWin() {
    const int runs = OpponentTeam().m_TotalScore + 1 - UserTeam().m_TotalScore,
              balls = CGameSettings::MaxBallToLoopAGame - OpponentTeam().m_BallsBowled;
    return "Score " + NumberAndNoun(std::max(runs, 0), "run") + " from " + NumberAndNoun(std::max(balls, 0), "ball");
}
std::optional<int> ToInt(const std::optional<int16_t>& number) { return number ? std::optional<int>(*number) : std::nullopt; }
} // namespace

void CheckCondition::SetCallbacks(std::function<void(Status)> onEnd, std::function<void(CutSceneState)> onWinner) {
    m_MatchendCallback = std::move(onEnd);
    m_Setcutscenewinningteamcallback = std::move(onWinner);
}
std::string CheckCondition::GetStringBasedOnCount(const std::string& word, int count) { return count > 1 ? word + "s" : word; }
void CheckCondition::EndMatch(bool hasUserWon, bool isUserBatting) const {
    if (m_MatchendCallback) m_MatchendCallback(hasUserWon ? Status::WIN : Status::LOSE);
    if (m_Setcutscenewinningteamcallback)
        m_Setcutscenewinningteamcallback(hasUserWon == isUserBatting ? CutSceneState::BattingTeamWins
                                                                     : CutSceneState::FieldingTeamWins);
}

// --- Conditions while the user bats

CheckPartnership::CheckPartnership(const SkillMatchData& match, const CMatchData& scenario)
    : m_TargetScoreForPartnership(match.TargetScoreForPartnership.value()),
      m_BallsLimitForPartnership(match.BallsLimitForPartnership.value()),
      m_BatsmanId1(scenario.m_UserMatchData->m_CurrentStrikerId), m_BatsmanId2(scenario.m_UserMatchData->m_CurrentNonStrikerId),
      m_RunsLeftForPartenrship(m_TargetScoreForPartnership) {}
std::shared_ptr<CPartnership> CheckPartnership::FindPartnershipOfScenarioPair() const {
    const auto& partnerships = CurrentMatch().m_lstOfPartnership;
    if (!partnerships) return nullptr;
    const auto own = std::ranges::find_if(
        *partnerships, [&](const auto& pair) { return pair->CheckForPartnershipObject(m_BatsmanId1, m_BatsmanId2); });
    return own == partnerships->end() ? nullptr : *own;
}
void CheckPartnership::OnBallResetDone() {
    // A wicket loses the match, unless the same ball completes the target: see `EndMatch(true, ..)` below.
    if (IsWicketBall(LastBall())) EndMatch(false, true);
    const auto own = FindPartnershipOfScenarioPair();
    if (!own) return;
    m_RunsLeftForPartenrship = m_TargetScoreForPartnership - own->m_iRunScored;
    if (m_RunsLeftForPartenrship <= 0)
        EndMatch(true, true);
    else if (own->m_iBallFaced >= m_BallsLimitForPartnership)
        EndMatch(false, true);
}
std::string CheckPartnership::GetGoalText() const {
    const auto own = FindPartnershipOfScenarioPair();
    return "Add " + NumberAndNoun(std::max(m_RunsLeftForPartenrship, 0), "run") + " in " +
           NumberAndNoun(m_BallsLimitForPartnership - (own ? own->m_iBallFaced : 0), "ball") + " without losing a wicket";
}

CheckBatsmanTargetScore::CheckBatsmanTargetScore(const SkillMatchData& match, const CMatchData& scenario)
    : m_StrikerTargetScore(match.StrikerTargetScore.value()), m_BallsLimit(match.BallsLimitForStrikerTargetScore.value()),
      m_StrikerStartingScore(match.UserStrikerCurrentScore.value()) {
    for (const auto& player : scenario.m_UserMatchData->m_TeamData)
        if (player->m_ModelPlayer->PlayerOrder == match.UserStrikerOrder) m_BatsmanId = player->m_ModelPlayer->m_iID;
}
void CheckBatsmanTargetScore::OnBallResetDone() {
    ++m_BallsCount;
    const auto batsman = UserTeam().GetPlayerByID(m_BatsmanId);
    if (batsman && batsman->m_RunsScored >= m_StrikerStartingScore + m_StrikerTargetScore)
        EndMatch(true, true);
    else if (IsWicketBall(LastBall()) || m_BallsCount >= m_BallsLimit)
        EndMatch(false, true);
}
std::string CheckBatsmanTargetScore::GetGoalText() const {
    const auto batsman = UserTeam().GetPlayerByID(m_BatsmanId);
    const int runs = m_StrikerStartingScore + m_StrikerTargetScore - (batsman ? batsman->m_RunsScored : 0);
    return (batsman ? batsman->m_ModelPlayer->m_strPlayerDisplayName : "Your striker") + " must add " +
           NumberAndNoun(std::max(runs, 0), "run") + " in " + NumberAndNoun(m_BallsLimit - m_BallsCount, "ball");
}

CheckUserBattingWickets::CheckUserBattingWickets(const SkillMatchData& match, const CMatchData&)
    : m_StartingWickets(match.UserWickets.value()), m_WicketsNotToLoose(match.NumOfWicketsToCheck.value()) {}
void CheckUserBattingWickets::OnBallResetDone() {
    if (UserTeam().m_TotalWickets - m_StartingWickets >= m_WicketsNotToLoose) EndMatch(false, true);
}
std::string CheckUserBattingWickets::GetGoalText() const {
    const int spare = m_WicketsNotToLoose - 1 - (UserTeam().m_TotalWickets - m_StartingWickets);
    const std::string care = spare > 0 ? "lose " + NumberAndNoun(spare, "wicket") + " at most" : "do not lose a wicket";
    return CGameSettings::ECurrentInning == CGameSettings::EMatchInnings::SecondInning ? DescribeRunsToWin() + ", " + care : care;
}

CheckUserBoundry::CheckUserBoundry(eBallBoundryType type, int boundaries, int balls, const CMatchData&)
    : m_BoundryTypeToCheck(type), m_NumberOfBoundriesToCheck(boundaries), m_BallsLimit(balls) {}
void CheckUserBoundry::OnBallResetDone() {
    ++m_BallCount;
    if (LastBall().m_CurrentBallBoundryType == m_BoundryTypeToCheck) ++m_CurrentBoundryCount;
    if (m_CurrentBoundryCount >= m_NumberOfBoundriesToCheck)
        EndMatch(true, true);
    else if (m_BallCount >= m_BallsLimit || IsAllOut(UserTeam()))
        EndMatch(false, true);
}
std::string CheckUserBoundry::GetGoalText() const {
    const int left = std::max(m_NumberOfBoundriesToCheck - m_CurrentBoundryCount, 0);
    return "Hit " + NumberAndNoun(left, m_BoundryTypeToCheck == CBallDataVO_eBallBoundryType::six ? "six" : "four") + " in " +
           NumberAndNoun(m_BallsLimit - m_BallCount, "ball");
}

CheckUserBattingRunsToScore::CheckUserBattingRunsToScore(const SkillMatchData& match, const CMatchData& scenario)
    : m_RunsToScore(match.UserBattingRunsToScore.value()), m_BallsLimit(match.BallsLimitForRunsToScore.value()),
      m_StartingRuns(scenario.m_UserMatchData->m_TotalScore), m_TotalScore(m_StartingRuns) {}
void CheckUserBattingRunsToScore::OnBallResetDone() {
    if (!LastBall().IsExtra()) ++m_BallsCount;
    m_TotalScore = UserTeam().m_TotalScore;
    const bool hasScored = m_TotalScore - m_StartingRuns >= m_RunsToScore;
    if (IsAllOut(UserTeam()) || (m_BallsCount >= m_BallsLimit && !hasScored))
        EndMatch(false, true);
    else if (m_BallsCount <= m_BallsLimit && hasScored)
        EndMatch(true, true);
}
std::string CheckUserBattingRunsToScore::GetGoalText() const {
    return "Score " + NumberAndNoun(std::max(m_RunsToScore - (m_TotalScore - m_StartingRuns), 0), "run") + " from " +
           NumberAndNoun(m_BallsLimit - m_BallsCount, "ball");
}

CheckRunRate::CheckRunRate(const SkillMatchData& match, const CMatchData& scenario)
    : m_UserTargetRunRate(match.UserTargetRunRate.value()), m_UserTargetRunRateOverLimit(match.UserTargetRunRateOverLimit),
      m_StartingRuns(scenario.m_UserMatchData->m_TotalScore) {}
int CheckRunRate::RunsStillNeededForTargetRate(int overs) const {
    return m_UserTargetRunRate * overs - (UserTeam().m_TotalScore - m_StartingRuns);
}
void CheckRunRate::OnBallResetDone() {
    // A team that is all out loses, unless this ball completes the last over with enough runs: see `EndMatch(true, ..)` below.
    if (IsAllOut(UserTeam())) EndMatch(false, true);
    if (LastBall().IsExtra() || ++m_BallsCount % Overs::BallsPerOver() != 0) return;
    ++m_OversCompleted;
    const auto& last = m_UserTargetRunRateOverLimit;
    if (last && m_OversCompleted > *last) return;
    if (RunsStillNeededForTargetRate(m_OversCompleted) > 0)
        EndMatch(false, true);
    else if (last && m_OversCompleted == *last)
        EndMatch(true, true);
}
std::string CheckRunRate::GetGoalText() const {
    const int runs = RunsStillNeededForTargetRate(m_OversCompleted + 1);
    return std::to_string(m_UserTargetRunRate) + " runs an over: " +
           (runs > 0 ? std::to_string(runs) + " more from " +
                           NumberAndNoun(Overs::BallsPerOver() - m_BallsCount % Overs::BallsPerOver(), "ball")
                     : "enough for this one");
}

// --- Conditions while the user bowls

CheckWideBallDelivery::CheckWideBallDelivery(const SkillMatchData& match, const CMatchData&)
    : m_WideBallsToCheck(match.NumOfWideBallsToCheck.value()), m_BallsLimit(ToInt(match.BallLimitToCheckWideBalls)) {}
void CheckWideBallDelivery::OnBallResetDone() {
    ++m_BallsCount;
    if (LastBall().m_BallType == Ball::WIDE_BALL) ++m_CurrentWideBallsCount;
    if (m_CurrentWideBallsCount >= m_WideBallsToCheck)
        EndMatch(false, false);
    else if (m_BallsLimit && m_BallsCount > *m_BallsLimit)
        EndMatch(true, false);
}
std::string CheckWideBallDelivery::GetGoalText() const {
    const int spare = m_WideBallsToCheck - 1 - m_CurrentWideBallsCount;
    return (spare > 0 ? "Bowl " + NumberAndNoun(spare, "wide") + " at most" : std::string("Bowl no wide")) +
           // one ball more than the limit, because only the first ball after the limit decides this condition
           (m_BallsLimit ? " in " + NumberAndNoun(*m_BallsLimit + 1 - m_BallsCount, "ball") : "");
}

CheckOpponentPredifendBatsmanWicket::CheckOpponentPredifendBatsmanWicket(const SkillMatchData& match, const CMatchData& scenario)
    : m_StartingWickets(match.OpponentWickets.value()), m_BallsLimit(ToInt(match.BallsLimitForOpponentPredifendBatsmanWicket)),
      m_OpponentPlayerIDToCheckWicket(match.OpponentPlayerIDToCheckWicket.value()) {
    if (const auto batsman = scenario.m_OpponentMatchData->GetPlayerByID(m_OpponentPlayerIDToCheckWicket))
        m_BatsmanName = batsman->m_ModelPlayer->m_strPlayerName;
}
void CheckOpponentPredifendBatsmanWicket::OnBallResetDone() {
    ++m_BallCount;
    const auto batsman = OpponentTeam().GetPlayerByID(m_OpponentPlayerIDToCheckWicket);
    // Checks this batsman's own wicket, because the last ball may have dismissed the other batsman.
    if (batsman && batsman->m_WicketType != Wicket::NOT_OUT && batsman->m_WicketType != Wicket::UMPIRE_NOT_OUT)
        EndMatch(true, false);
    else if (m_BallsLimit && m_BallCount >= *m_BallsLimit)
        EndMatch(false, false);
}
std::string CheckOpponentPredifendBatsmanWicket::GetGoalText() const {
    return "Get " + m_BatsmanName + " out" + (m_BallsLimit ? " in " + NumberAndNoun(*m_BallsLimit - m_BallCount, "ball") : "");
}

CheckOpponentBattingWickets::CheckOpponentBattingWickets(const SkillMatchData& match, const CMatchData&)
    : m_StartingWickets(match.OpponentWickets.value()), m_WicketsToTake(match.NumOfWicketsToCheck.value()),
      m_BallLimitForCheckingWickets(ToInt(match.BallLimitForCheckingWickets)) {}
void CheckOpponentBattingWickets::OnBallResetDone() {
    if (!LastBall().IsExtra()) ++m_BallCount;
    m_Wicketstaken = OpponentTeam().m_TotalWickets - m_StartingWickets;
    if (m_Wicketstaken >= m_WicketsToTake)
        EndMatch(true, false);
    else if (m_BallLimitForCheckingWickets && m_BallCount >= *m_BallLimitForCheckingWickets)
        EndMatch(false, false);
}
std::string CheckOpponentBattingWickets::GetGoalText() const {
    const std::string wickets = "Take " + NumberAndNoun(std::max(m_WicketsToTake - m_Wicketstaken, 0), "wicket");
    const auto& limit = m_BallLimitForCheckingWickets;
    return limit ? wickets + " in " + NumberAndNoun(*limit - m_BallCount, "ball") : wickets;
}
