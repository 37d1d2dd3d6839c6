#include "liveops/WeeklyGoal.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "data/DataManager.h"
#include "data/QWPlayerData.h"
#include "data/QWTeamData.h"
#include "flow/CGameFSM.h"
#include "flow/ModePlan.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/Counted.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "modes/LiveOpsChallengeManager.h"
#include "modes/SkillMatchData.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/ScoringEnums.h"
#include "tournaments/TournamentEnums.h"
#include <fmt/format.h>

namespace S = CGameSettings;
using Innings = CGameSettings_EMatchInnings;
using BallType = CGameSettings_EBallType;

namespace {
std::shared_ptr<CMatchDataVO> UserSide(const CMatchScoreManager& score) {
    return S::IsPlayerBatting ? score.BattingSide() : score.BowlingSide();
}
std::shared_ptr<CMatchDataVO> OtherSide(const CMatchScoreManager& score) {
    return S::IsPlayerBatting ? score.BowlingSide() : score.BattingSide();
}
bool IsSame(const std::string& a, const std::string& b) { return CUtilities::ToLower(a) == CUtilities::ToLower(b); }
bool IsTeam(int id, const std::string& name) {
    const auto team = CQBTeamManagement::Side(id);
    return team && IsSame(team->TeamName(), name);
}
bool IsUsersTeam(const std::string& name) { return IsTeam(CGameFSM::S_FSM->UserTeamID(), name); }
bool IsUsersPlayer(int id, const std::string& name) {
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    const auto player = score && UserSide(*score) ? UserSide(*score)->GetPlayerByID(id) : nullptr;
    const auto record = player ? DataManager::Instance()->GetPlayerDataById(id) : nullptr;
    // Compares the original name, because the user may have renamed the player.
    return record && IsSame(record->DisplayName, name);
}
// A wide directly after the last ball of an over must not count as the end of another over.
bool EndsAnOver(const CBallDataVO& ball) {
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    const int balls = score ? score->BowlingSide()->m_BallsBowled : 0;
    return !ball.IsExtra() && balls > 0 && Overs::IsBetween(balls);
}
// A scripted match begins with wickets that the user has not taken.
int WicketsOfScript() {
    const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    const auto match = series && series->IsSkillMatch() ? series->FindMatch(series->m_CurrentMatchId) : nullptr;
    return match ? match->OpponentWickets.value_or(0) : 0;
}
bool IsBoundary(const CBallDataVO& ball) { return ball.m_CurrentBallBoundryType != CBallDataVO_eBallBoundryType::none; }
int Runs(const CBallDataVO& ball) { return std::max<int>(0, ball.m_RunsScored); }
} // namespace

void WeeklyGoal::Begin(int target, std::string text) {
    targetCount = target;
    goalText = std::move(text);
    progressCount = 0;
    rewardClaimed = goalCompleted = progressUpdated = false;
}
std::string WeeklyGoal::Text() const {
    if (playerName.empty() || !goalText.ends_with(playerName)) return goalText;
    const auto& players = DataManager::Instance()->playersData;
    const auto player = std::ranges::find_if(players, [this](const auto& any) { return IsSame(any->DisplayName, playerName); });
    if (player == players.end()) return goalText;
    const std::string given = Preferences::Get(std::to_string((*player)->ID), playerName);
    // the text also names the player's team, because the user may not know it
    const auto& sides = DataManager::Instance()->teamsData;
    const auto side = std::ranges::find(sides, (*player)->TeamID, [](const auto& any) { return any->ID; });
    return goalText.substr(0, goalText.size() - playerName.size()) + given +
           (side == sides.end() ? "" : " (" + (*side)->Name + ")");
}
void WeeklyGoal::UpdateProgress(int amount) {
    if (goalCompleted || amount <= 0) return;
    progressUpdated = true;
    progressCount = std::min(targetCount, progressCount + amount);
    goalCompleted = progressCount >= targetCount;
}
void WeeklyGoal::UpdateProgressLocally(int amount) {
    if (!goalCompleted && amount > 0) Preferences::Set(goalID, Preferences::Get(goalID, 0) + amount);
}

bool WeeklyGoal::MatchEnded(const Ref<CMatchScoreManager>& score) { return score && (IsMatchOver(*score) || IsGoalDecided()); }
bool WeeklyGoal::MatchWon(const CMatchScoreManager& score) {
    if (IsGoalDecided())
        return CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager->m_MatchStatus == CWorldTourTeam_EMatchStatus::WIN;
    if (Playing().HasDays) return EndOfTest(score) == (S::IsPlayerBatting ? TestEnd::WonBySideIn : TestEnd::WonByOthers);
    const int total = score.GetTotalScore(), target = score.GetTargetScore();
    return S::IsPlayerBatting ? total > target : total < target;
}

void MatchGoal::OnBallResetDone() {
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    if (MatchEnded(score)) UpdateProgress(Earned(*score));
}
void BallGoal::OnBallResetDone() {
    const auto match = CGameModuleHandler::Instance() ? CGameModuleHandler::Instance()->m_matchdata : nullptr;
    if (const auto ball = match ? match->GetLastBallData() : nullptr) Count(Earned(*ball));
}
// A simulated ball has no path, so its runs decide whether it was a boundary.
void BallGoal::OnAutoPlayBallSimulated(const CBallDataVO& ball) {
    CBallDataVO told = ball;
    if (ball.m_RunsScored >= 4)
        told.m_CurrentBallBoundryType =
            ball.m_RunsScored >= 6 ? CBallDataVO_eBallBoundryType::six : CBallDataVO_eBallBoundryType::four;
    Count(Earned(told));
}

void General_PlayTotalMatches::Initialize() { Begin(totalMatchesToPlay, "Play " + Counted(totalMatchesToPlay, "match")); }
int General_PlayTotalMatches::Earned(const CMatchScoreManager&) const { return 1; }

void General_WinTotalMatches::Initialize() { Begin(totalMatchesToWin, "Win " + Counted(totalMatchesToWin, "match")); }
int General_WinTotalMatches::Earned(const CMatchScoreManager& score) const { return MatchWon(score); }

void General_BowlTotalOvers::Initialize() { Begin(totalOversToBowl, "Bowl " + Counted(totalOversToBowl, "over")); }
int General_BowlTotalOvers::Earned(const CBallDataVO& ball) const { return !S::IsPlayerBatting && EndsAnOver(ball); }

void General_BatTotalOvers::Initialize() { Begin(totalOversToBat, "Bat for " + Counted(totalOversToBat, "over")); }
int General_BatTotalOvers::Earned(const CBallDataVO& ball) const { return S::IsPlayerBatting && EndsAnOver(ball); }

void General_WinByWickets::Initialize() {
    Begin(1, fmt::format("Win a match with at least {} in hand", Counted(winByWickets, "wicket")));
}
int General_WinByWickets::Earned(const CMatchScoreManager& score) const {
    return MatchWon(score) && S::m_MaxWickets - UserSide(score)->m_TotalWickets >= winByWickets;
}

void TeamBased_ScoreTotalRuns::Initialize() {
    Begin(totalRunsToScore, fmt::format("Score {} for {}", Counted(totalRunsToScore, "run"), teamName));
}
int TeamBased_ScoreTotalRuns::Earned(const CBallDataVO& ball) const {
    return S::IsPlayerBatting && IsUsersTeam(teamName) ? Runs(ball) + ball.Penalty() : 0;
}

void TeamBased_TakeTotalWickets::Initialize() {
    Begin(totalWicketsToTake, fmt::format("Take {} for {}", Counted(totalWicketsToTake, "wicket"), teamName));
}
int TeamBased_TakeTotalWickets::Earned(const CMatchScoreManager& score) const {
    if (!IsUsersTeam(teamName)) return 0;
    // From the third innings of a test match on, the opponent's wickets of the first two innings count as well.
    const bool hasFirstHalf = Playing().HasDays && S::ECurrentInning >= Innings::ThirdInning;
    const auto before = hasFirstHalf ? score.rec_m_OpponentMatchData_1_2 : nullptr;
    return OtherSide(score)->m_TotalWickets + (before ? before->m_TotalWickets : 0) - WicketsOfScript();
}

void TeamBased_HitBoundaries::Initialize() {
    Begin(totalBoundariesToHit, fmt::format("Hit {} for {}", Counted(totalBoundariesToHit, "boundary"), teamName));
}
int TeamBased_HitBoundaries::Earned(const CBallDataVO& ball) const {
    return S::IsPlayerBatting && IsBoundary(ball) && IsUsersTeam(teamName);
}

void TeamBased_PlayAgainstTeam::Initialize() {
    Begin(totalMatchesToPlay, fmt::format("Play {} against {}", Counted(totalMatchesToPlay, "match"), teamName));
}
int TeamBased_PlayAgainstTeam::Earned(const CMatchScoreManager&) const {
    return IsTeam(CGameFSM::S_FSM->OppositionTeamID(), teamName);
}

void TeamBased_PlayAsTeam::Initialize() {
    Begin(totalMatchesToPlay, fmt::format("Play {} for {}", Counted(totalMatchesToPlay, "match"), teamName));
}
int TeamBased_PlayAsTeam::Earned(const CMatchScoreManager&) const { return IsUsersTeam(teamName); }

void Individual_ScoreRuns::Initialize() {
    Begin(totalRunsToScore, fmt::format("Score {} with {}", Counted(totalRunsToScore, "run"), playerName));
}
int Individual_ScoreRuns::Earned(const CBallDataVO& ball) const {
    return S::IsPlayerBatting && IsUsersPlayer(ball.m_BatsmanId, playerName) ? Runs(ball) : 0;
}

void Individual_TakeWickets::Initialize() {
    Begin(totalWicketsToTake, fmt::format("Take {} with {}", Counted(totalWicketsToTake, "wicket"), playerName));
}
int Individual_TakeWickets::Earned(const CBallDataVO& ball) const {
    return !S::IsPlayerBatting && IsWicket(ball.m_Wicket) && IsUsersPlayer(ball.m_BowlerId, playerName);
}

void Individual_BowlTotalOvers::Initialize() {
    Begin(totalOversToBowl, fmt::format("Bowl {} with {}", Counted(totalOversToBowl, "over"), playerName));
}
int Individual_BowlTotalOvers::Earned(const CBallDataVO& ball) const {
    return !S::IsPlayerBatting && EndsAnOver(ball) && IsUsersPlayer(ball.m_BowlerId, playerName);
}

void Individual_HitBoundaries::Initialize() {
    Begin(totalBoundariesToHit, fmt::format("Hit {} with {}", Counted(totalBoundariesToHit, "boundary"), playerName));
}
int Individual_HitBoundaries::Earned(const CBallDataVO& ball) const {
    return S::IsPlayerBatting && IsBoundary(ball) && IsUsersPlayer(ball.m_BatsmanId, playerName);
}

std::vector<std::shared_ptr<WeeklyGoal>> WeeklyGoalsData::Goals() const {
    std::vector<std::shared_ptr<WeeklyGoal>> goals{general_PlayTotalMatches,   general_WinTotalMatches, general_BowlTotalOvers,
                                                   general_BatTotalOvers,      general_WinByWickets,    teamBased_ScoreTotalRuns,
                                                   teamBased_TakeTotalWickets, teamBased_HitBoundaries, teamBased_PlayAgainstTeam,
                                                   teamBased_PlayAsTeam,       individual_ScoreRuns,    individual_TakeWickets,
                                                   individual_BowlTotalOvers,  individual_HitBoundaries};
    std::erase(goals, nullptr);
    return goals;
}

DESCRIBE(General_PlayTotalMatches, goalID, rewardID, iconName, totalMatchesToPlay)
DESCRIBE(General_WinTotalMatches, goalID, rewardID, iconName, totalMatchesToWin)
DESCRIBE(General_BowlTotalOvers, goalID, rewardID, iconName, totalOversToBowl)
DESCRIBE(General_BatTotalOvers, goalID, rewardID, iconName, totalOversToBat)
DESCRIBE(General_WinByWickets, goalID, rewardID, iconName, winByWickets)
DESCRIBE(TeamBased_ScoreTotalRuns, goalID, rewardID, iconName, teamName, totalRunsToScore)
DESCRIBE(TeamBased_TakeTotalWickets, goalID, rewardID, iconName, teamName, totalWicketsToTake)
DESCRIBE(TeamBased_HitBoundaries, goalID, rewardID, iconName, teamName, totalBoundariesToHit)
DESCRIBE(TeamBased_PlayAgainstTeam, goalID, rewardID, iconName, teamName, totalMatchesToPlay)
DESCRIBE(TeamBased_PlayAsTeam, goalID, rewardID, iconName, teamName, totalMatchesToPlay)
DESCRIBE(Individual_ScoreRuns, goalID, rewardID, iconName, playerName, totalRunsToScore)
DESCRIBE(Individual_TakeWickets, goalID, rewardID, iconName, playerName, totalWicketsToTake)
DESCRIBE(Individual_BowlTotalOvers, goalID, rewardID, iconName, playerName, totalOversToBowl)
DESCRIBE(Individual_HitBoundaries, goalID, rewardID, iconName, playerName, totalBoundariesToHit)
DESCRIBE(WeeklyGoalsData, startDateUTC, endDateUTC, general_PlayTotalMatches, general_WinTotalMatches, general_BowlTotalOvers,
         general_BatTotalOvers, general_WinByWickets, teamBased_ScoreTotalRuns, teamBased_TakeTotalWickets,
         teamBased_HitBoundaries, teamBased_PlayAgainstTeam, teamBased_PlayAsTeam, individual_ScoreRuns, individual_TakeWickets,
         individual_BowlTotalOvers, individual_HitBoundaries)
