#include "modes/CheckCondition.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayer.h"
#include "match/CGameModuleHandler.h"
#include "modes/ChaptersConfig.h"
#include "modes/SkillMatchData.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Describe.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"
#include "tournaments/TournamentEnums.h"

#include <fmt/format.h>

using Status = CWorldTourTeam_EMatchStatus;
using Ball = CGameSettings_EBallType;
using Wicket = CGameSettings_EWicketType;

namespace {
CMatchData& Now() { return *CGameModuleHandler::Instance()->m_matchdata; }
CMatchDataVO& User() { return *Now().m_UserMatchData; }
CMatchDataVO& Opponent() { return *Now().m_OpponentMatchData; }
CBallDataVO& LastBall() { return *Now().GetLastBallData(); }
bool HasTakenWicket(const CBallDataVO& ball) {
    return ball.m_Wicket != Wicket::NOT_OUT && ball.m_Wicket != Wicket::UMPIRE_NOT_OUT;
}
bool IsAllOut(const CMatchDataVO& side) { return side.m_TotalWickets >= 10; }
std::string Counted(int count, const std::string& word) {
    return std::to_string(count) + CheckCondition::GetStringBasedOnCount(word, count);
}
std::optional<int> Wide(const std::optional<int16_t>& number) { return number ? std::optional<int>(*number) : std::nullopt; }
} // namespace

void CheckCondition::SetCallbacks(std::function<void(Status)> onEnd, std::function<void(CutSceneState)> onWinner) {
    m_MatchendCallback = std::move(onEnd);
    m_Setcutscenewinningteamcallback = std::move(onWinner);
}
std::string CheckCondition::GetStringBasedOnCount(const std::string& word, int count) { return count > 1 ? word + "s" : word; }
void CheckCondition::Decide(bool hasUserWon, bool isUserBatting) const {
    if (m_MatchendCallback) m_MatchendCallback(hasUserWon ? Status::WIN : Status::LOSE);
    if (m_Setcutscenewinningteamcallback)
        m_Setcutscenewinningteamcallback(hasUserWon == isUserBatting ? CutSceneState::BattingTeamWins
                                                                     : CutSceneState::FieldingTeamWins);
}

// --- The user bats

CheckPartnership::CheckPartnership(const SkillMatchData& match, const CMatchData& scenario)
    : m_TargetScoreForPartnership(match.TargetScoreForPartnership.value()),
      m_BallsLimitForPartnership(match.BallsLimitForPartnership.value()),
      m_BatsmanId1(scenario.m_UserMatchData->m_CurrentStrikerId), m_BatsmanId2(scenario.m_UserMatchData->m_CurrentNonStrikerId) {}
void CheckPartnership::OnBallResetDone() {
    if (HasTakenWicket(LastBall())) Decide(false, true); // unless that ball has brought the last run
    const auto& partnerships = *Now().m_lstOfPartnership;
    const auto own = std::ranges::find_if(
        partnerships, [&](const auto& pair) { return pair->CheckForPartnershipObject(m_BatsmanId1, m_BatsmanId2); });
    if (own == partnerships.end()) return;
    m_RunsLeftForPartenrship = m_TargetScoreForPartnership - (*own)->m_iRunScored;
    if (m_RunsLeftForPartenrship <= 0)
        Decide(true, true);
    else if ((*own)->m_iBallFaced >= m_BallsLimitForPartnership)
        Decide(false, true);
}
std::string CheckPartnership::GetGoalText() const { return "Make partnership of " + Counted(m_RunsLeftForPartenrship, " run"); }

CheckBatsmanTargetScore::CheckBatsmanTargetScore(const SkillMatchData& match, const CMatchData& scenario)
    : m_StrikerTargetScore(match.StrikerTargetScore.value()), m_BallsLimit(match.BallsLimitForStrikerTargetScore.value()),
      m_StrikerStartingScore(match.UserStrikerCurrentScore.value()) {
    for (const auto& player : scenario.m_UserMatchData->m_TeamData)
        if (player->m_ModelPlayer->PlayerOrder == match.UserStrikerOrder) m_BatsmanId = player->m_ModelPlayer->m_iID;
}
void CheckBatsmanTargetScore::OnBallResetDone() {
    ++m_BallsCount;
    const auto batsman = User().GetPlayerByID(m_BatsmanId);
    if (batsman && batsman->m_RunsScored >= m_StrikerStartingScore + m_StrikerTargetScore)
        Decide(true, true);
    else if (HasTakenWicket(LastBall()) || m_BallsCount >= m_BallsLimit)
        Decide(false, true);
}
std::string CheckBatsmanTargetScore::GetGoalText() const {
    const auto batsman = User().GetPlayerByID(m_BatsmanId);
    const int runs = m_StrikerStartingScore + m_StrikerTargetScore - (batsman ? batsman->m_RunsScored : 0);
    return " Score " + std::to_string(runs) + " more " + GetStringBasedOnCount(" Run", runs) + " from " +
           Counted(m_BallsLimit - m_BallsCount, " Ball") + " from " +
           (batsman ? batsman->m_ModelPlayer->m_strPlayerDisplayName : "");
}

CheckUserBattingWickets::CheckUserBattingWickets(const SkillMatchData& match, const CMatchData&)
    : m_StartingWickets(match.UserWickets.value()), m_WicketsNotToLoose(match.NumOfWicketsToCheck.value()) {}
void CheckUserBattingWickets::OnBallResetDone() {
    if (User().m_TotalWickets - m_StartingWickets >= m_WicketsNotToLoose) Decide(false, true);
}
std::string CheckUserBattingWickets::GetGoalText() const {
    if (m_WicketsNotToLoose < 2) return "Don't lose any wicket";
    return "Do Not Loose " + Counted(m_WicketsNotToLoose - (User().m_TotalWickets - m_StartingWickets), " Wicket");
}

CheckUserBoundry::CheckUserBoundry(eBallBoundryType type, int boundaries, int balls, const CMatchData&)
    : m_BoundryTypeToCheck(type), m_NumberOfBoundriesToCheck(boundaries), m_BallsLimit(balls) {}
void CheckUserBoundry::OnBallResetDone() {
    ++m_BallCount;
    if (LastBall().m_CurrentBallBoundryType == m_BoundryTypeToCheck) ++m_CurrentBoundryCount;
    if (m_CurrentBoundryCount >= m_NumberOfBoundriesToCheck)
        Decide(true, true);
    else if (m_BallCount >= m_BallsLimit || IsAllOut(User()))
        Decide(false, true);
}
std::string CheckUserBoundry::GetGoalText() const {
    const int left = m_NumberOfBoundriesToCheck - m_CurrentBoundryCount;
    return "Score " + std::to_string(left) + " " + GetStringBasedOnCount(NameOf(m_BoundryTypeToCheck), left) + " in " +
           Counted(m_BallsLimit - m_BallCount, " Ball");
}

CheckUserBattingRunsToScore::CheckUserBattingRunsToScore(const SkillMatchData& match, const CMatchData& scenario)
    : m_RunsToScore(match.UserBattingRunsToScore.value()), m_BallsLimit(match.BallsLimitForRunsToScore.value()),
      m_StartingRuns(scenario.m_UserMatchData->m_TotalScore), m_TotalScore(m_StartingRuns) {}
void CheckUserBattingRunsToScore::OnBallResetDone() {
    if (!LastBall().IsExtra()) ++m_BallsCount;
    m_TotalScore = User().m_TotalScore;
    const bool hasScored = m_TotalScore - m_StartingRuns >= m_RunsToScore;
    if (IsAllOut(User()) || (m_BallsCount >= m_BallsLimit && !hasScored))
        Decide(false, true);
    else if (m_BallsCount <= m_BallsLimit && hasScored)
        Decide(true, true);
}
std::string CheckUserBattingRunsToScore::GetGoalText() const {
    return "Need " + std::to_string(m_RunsToScore - (m_TotalScore - m_StartingRuns)) + " From " +
           Counted(m_BallsLimit - m_BallsCount, " Ball");
}

CheckRunRate::CheckRunRate(const SkillMatchData& match, const CMatchData& scenario)
    : m_UserTargetRunRate(match.UserTargetRunRate.value()), m_UserTargetRunRateOverLimit(match.UserTargetRunRateOverLimit),
      m_StartingRuns(scenario.m_UserMatchData->m_TotalScore) {}
void CheckRunRate::OnBallResetDone() {
    if (IsAllOut(User())) Decide(false, true); // unless that ball has ended the last over
    const int perOver = std::max<int>(1, CGameSettings::m_ballsPerOver);
    const auto& ball = LastBall();
    if (ball.m_BallType == Ball::NORMAL_BALL && ++m_BallsCount % perOver == 0) {
        ++m_OversCompleted;
        m_RunScoredPerOver.push_back(User().m_TotalScore - m_StartingRuns);
    }
    if (m_OversCompleted >= 1) {
        const auto& last = m_UserTargetRunRateOverLimit;
        if (last && m_OversCompleted > *last) return;
        if (std::ranges::any_of(m_RunScoredPerOver, [this](int runs) { return runs < m_UserTargetRunRate; }))
            Decide(false, true);
        else if (last && m_OversCompleted >= *last)
            Decide(true, true);
    }
    if (ball.m_BallType != Ball::NORMAL_BALL) return;
    m_RunsScoredInCurrentOver += ball.m_RunsScored;
    const int balls = m_BallsCount % perOver;
    m_CurrentOverRunRate = static_cast<float>(m_RunsScoredInCurrentOver) / static_cast<float>(balls ? balls : perOver);
    if (balls == 0) m_RunsScoredInCurrentOver = 0;
}
std::string CheckRunRate::GetGoalText() const {
    return "CURRENT RR " + fmt::format("{:.7g}", m_CurrentOverRunRate) + " REQUIRED RR " + std::to_string(m_UserTargetRunRate);
}

// --- The user bowls

CheckWideBallDelivery::CheckWideBallDelivery(const SkillMatchData& match, const CMatchData&)
    : m_WideBallsToCheck(match.NumOfWideBallsToCheck.value()), m_BallsLimit(Wide(match.BallLimitToCheckWideBalls)) {}
void CheckWideBallDelivery::OnBallResetDone() {
    ++m_BallsCount;
    if (LastBall().m_BallType == Ball::WIDE_BALL) ++m_CurrentWideBallsCount;
    if (m_CurrentWideBallsCount >= m_WideBallsToCheck)
        Decide(false, false);
    else if (m_BallsLimit && m_BallsCount > *m_BallsLimit)
        Decide(true, false);
}
std::string CheckWideBallDelivery::GetGoalText() const {
    const std::string wides = "Do not deliver " + Counted(m_WideBallsToCheck - m_CurrentWideBallsCount, " Wide");
    return m_BallsLimit ? wides + " in" + GetStringBasedOnCount(" Ball", *m_BallsLimit - m_BallsCount) : wides;
}

CheckOpponentPredifendBatsmanWicket::CheckOpponentPredifendBatsmanWicket(const SkillMatchData& match, const CMatchData& scenario)
    : m_StartingWickets(match.OpponentWickets.value()), m_BallsLimit(Wide(match.BallsLimitForOpponentPredifendBatsmanWicket)),
      m_OpponentPlayerIDToCheckWicket(match.OpponentPlayerIDToCheckWicket.value()) {
    if (const auto batsman = scenario.m_OpponentMatchData->GetPlayerByID(m_OpponentPlayerIDToCheckWicket))
        m_BatsmanName = batsman->m_ModelPlayer->m_strPlayerName;
}
void CheckOpponentPredifendBatsmanWicket::OnBallResetDone() {
    ++m_BallCount;
    const auto batsman = Opponent().GetPlayerByID(m_OpponentPlayerIDToCheckWicket);
    if (batsman && batsman->m_WicketType != Wicket::NOT_OUT &&
        batsman->m_WicketType != Wicket::UMPIRE_NOT_OUT) // his own, not his partner's
        Decide(true, false);
    else if (m_BallsLimit && m_BallCount >= *m_BallsLimit)
        Decide(false, false);
}
std::string CheckOpponentPredifendBatsmanWicket::GetGoalText() const {
    return "Dismiss " + m_BatsmanName + (m_BallsLimit ? " within " + Counted(*m_BallsLimit - m_BallCount, " Ball") : "");
}

CheckOpponentBattingWickets::CheckOpponentBattingWickets(const SkillMatchData& match, const CMatchData&)
    : m_StartingWickets(match.OpponentWickets.value()), m_WicketsToTake(match.NumOfWicketsToCheck.value()),
      m_BallLimitForCheckingWickets(Wide(match.BallLimitForCheckingWickets)) {}
void CheckOpponentBattingWickets::OnBallResetDone() {
    if (!LastBall().IsExtra()) ++m_BallCount;
    m_Wicketstaken = Opponent().m_TotalWickets - m_StartingWickets;
    if (m_Wicketstaken >= m_WicketsToTake)
        Decide(true, false);
    else if (m_BallLimitForCheckingWickets && m_BallCount >= *m_BallLimitForCheckingWickets)
        Decide(false, false);
}
std::string CheckOpponentBattingWickets::GetGoalText() const {
    const std::string wickets = "Need " + Counted(m_WicketsToTake - m_Wicketstaken, " Wicket");
    const auto& limit = m_BallLimitForCheckingWickets;
    return limit ? wickets + " FROM " + Counted(*limit - m_BallCount, " Ball") : wickets;
}
