#include "liveops/WeeklyGoal.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Players.h"
#include "data/CQBTeamManagement.h"
#include "data/DataManager.h"
#include "data/QWPlayerData.h"
#include "data/QWTeamData.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeInfo.h"
#include "foundation/NumberAndNoun.h"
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
#include "scoring/MatchSides.h"
#include "scoring/ScoringEnums.h"
#include <fmt/format.h>

namespace S = CGameSettings;
using Innings = CGameSettings_EMatchInnings;
using BallType = CGameSettings_EBallType;

namespace {
bool EqualsIgnoringCase(const std::string& a, const std::string& b) { return CUtilities::ToLower(a) == CUtilities::ToLower(b); }
bool IsUsersTeam(const std::string& name) { return EqualsIgnoringCase(CQBTeamManagement::TeamNamesInMatch().User, name); }
bool IsUsersPlayerNamed(int id, const std::string& name) {
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    const auto player = score && MatchSides::Own() ? MatchSides::Own()->GetPlayerByID(id) : nullptr;
    const auto record = player ? DataManager::Instance()->GetPlayerDataById(id) : nullptr;
    // Compares the original name, because the user may have renamed the player.
    return record && EqualsIgnoringCase(record->DisplayName, name);
}
// A wide directly after the last ball of an over must not count as the end of another over.
bool IsLastBallOfOver(const CBallDataVO& ball) {
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    const int balls = score ? score->BowlingSide()->m_BallsBowled : 0;
    return !ball.IsExtra() && balls > 0 && Overs::IsBetweenOvers(balls);
}
// A scripted match begins with wickets that the user has not taken.
int OpponentWicketsAtStart() {
    const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    const auto match = series && series->IsSkillMatch() ? series->FindMatch(series->m_CurrentMatchId) : nullptr;
    return match ? match->OpponentWickets.value_or(0) : 0;
}
bool IsBoundary(const CBallDataVO& ball) { return ball.m_CurrentBallBoundryType != CBallDataVO_eBallBoundryType::none; }
int RunsOf(const CBallDataVO& ball) { return std::max<int>(0, ball.m_RunsScored); }
} // namespace

void WeeklyGoal::SetTarget(int target, std::string text) {
    targetCount = target;
    goalText = std::move(text);
    progressCount = 0;
    rewardClaimed = goalCompleted = progressUpdated = false;
}
std::string WeeklyGoal::Text() const {
    if (playerName.empty() || !goalText.ends_with(playerName)) return goalText;
    const auto& players = DataManager::Instance()->playersData;
    const auto player =
        std::ranges::find_if(players, [this](const auto& any) { return EqualsIgnoringCase(any->DisplayName, playerName); });
    if (player == players.end()) return goalText;
    // the text also names the player's team, because the user may not know it
    const auto& sides = DataManager::Instance()->teamsData;
    const auto side = std::ranges::find(sides, (*player)->TeamID, [](const auto& any) { return any->ID; });
    return goalText.substr(0, goalText.size() - playerName.size()) + S::GetPlayerName((*player)->ID, playerName) +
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

bool WeeklyGoal::MatchEnded(const Ref<CMatchScoreManager>& score) {
    return score && (IsMatchOver(*score) || IsScriptedGoalDecided());
}
bool WeeklyGoal::MatchWon(const CMatchScoreManager& score) { return HasUserWon(score); }

void GoalCountedAfterMatch::OnBallResetDone() {
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    if (MatchEnded(score)) UpdateProgress(ProgressFrom(*score));
}
void GoalCountedAfterBall::OnBallResetDone() {
    const auto match = CGameModuleHandler::Instance() ? CGameModuleHandler::Instance()->m_matchdata : nullptr;
    if (const auto ball = match ? match->GetLastBallData() : nullptr) AddProgress(ProgressFrom(*ball));
}
// A simulated ball has no path, so its runs decide whether it was a boundary.
void GoalCountedAfterBall::OnAutoPlayBallSimulated(const CBallDataVO& ball) {
    CBallDataVO told = ball;
    if (ball.m_RunsScored >= 4)
        told.m_CurrentBallBoundryType =
            ball.m_RunsScored >= 6 ? CBallDataVO_eBallBoundryType::six : CBallDataVO_eBallBoundryType::four;
    AddProgress(ProgressFrom(told));
}

void General_PlayTotalMatches::Initialize() {
    SetTarget(totalMatchesToPlay, "Play " + NumberAndNoun(totalMatchesToPlay, "match"));
}
int General_PlayTotalMatches::ProgressFrom(const CMatchScoreManager&) const { return 1; }

void General_WinTotalMatches::Initialize() { SetTarget(totalMatchesToWin, "Win " + NumberAndNoun(totalMatchesToWin, "match")); }
int General_WinTotalMatches::ProgressFrom(const CMatchScoreManager& score) const { return MatchWon(score); }

void General_BowlTotalOvers::Initialize() { SetTarget(totalOversToBowl, "Bowl " + NumberAndNoun(totalOversToBowl, "over")); }
int General_BowlTotalOvers::ProgressFrom(const CBallDataVO& ball) const { return !S::IsPlayerBatting && IsLastBallOfOver(ball); }

void General_BatTotalOvers::Initialize() { SetTarget(totalOversToBat, "Bat for " + NumberAndNoun(totalOversToBat, "over")); }
int General_BatTotalOvers::ProgressFrom(const CBallDataVO& ball) const { return S::IsPlayerBatting && IsLastBallOfOver(ball); }

void General_WinByWickets::Initialize() {
    SetTarget(1, fmt::format("Win a match with at least {} in hand", NumberAndNoun(winByWickets, "wicket")));
}
int General_WinByWickets::ProgressFrom(const CMatchScoreManager& score) const {
    return MatchWon(score) && S::m_MaxWickets - MatchSides::Own()->m_TotalWickets >= winByWickets;
}

void TeamBased_ScoreTotalRuns::Initialize() {
    SetTarget(totalRunsToScore, fmt::format("Score {} for {}", NumberAndNoun(totalRunsToScore, "run"), teamName));
}
int TeamBased_ScoreTotalRuns::ProgressFrom(const CBallDataVO& ball) const {
    return S::IsPlayerBatting && IsUsersTeam(teamName) ? RunsOf(ball) + ball.PenaltyRuns() : 0;
}

void TeamBased_TakeTotalWickets::Initialize() {
    SetTarget(totalWicketsToTake, fmt::format("Take {} for {}", NumberAndNoun(totalWicketsToTake, "wicket"), teamName));
}
int TeamBased_TakeTotalWickets::ProgressFrom(const CMatchScoreManager& score) const {
    if (!IsUsersTeam(teamName)) return 0;
    // From the third innings of a test match on, the opponent's wickets of the first two innings count as well.
    const bool hasFirstHalf = CurrentMode().IsTestMatch && S::ECurrentInning >= Innings::ThirdInning;
    const auto before = hasFirstHalf ? score.rec_m_OpponentMatchData_1_2 : nullptr;
    return MatchSides::Other()->m_TotalWickets + (before ? before->m_TotalWickets : 0) - OpponentWicketsAtStart();
}

void TeamBased_HitBoundaries::Initialize() {
    SetTarget(totalBoundariesToHit, fmt::format("Hit {} for {}", NumberAndNoun(totalBoundariesToHit, "boundary"), teamName));
}
int TeamBased_HitBoundaries::ProgressFrom(const CBallDataVO& ball) const {
    return S::IsPlayerBatting && IsBoundary(ball) && IsUsersTeam(teamName);
}

void TeamBased_PlayAgainstTeam::Initialize() {
    SetTarget(totalMatchesToPlay, fmt::format("Play {} against {}", NumberAndNoun(totalMatchesToPlay, "match"), teamName));
}
int TeamBased_PlayAgainstTeam::ProgressFrom(const CMatchScoreManager&) const {
    return EqualsIgnoringCase(CQBTeamManagement::TeamNamesInMatch().Opponent, teamName);
}

void TeamBased_PlayAsTeam::Initialize() {
    SetTarget(totalMatchesToPlay, fmt::format("Play {} for {}", NumberAndNoun(totalMatchesToPlay, "match"), teamName));
}
int TeamBased_PlayAsTeam::ProgressFrom(const CMatchScoreManager&) const { return IsUsersTeam(teamName); }

void Individual_ScoreRuns::Initialize() {
    SetTarget(totalRunsToScore, fmt::format("Score {} with {}", NumberAndNoun(totalRunsToScore, "run"), playerName));
}
int Individual_ScoreRuns::ProgressFrom(const CBallDataVO& ball) const {
    return S::IsPlayerBatting && IsUsersPlayerNamed(ball.m_BatsmanId, playerName) ? RunsOf(ball) : 0;
}

void Individual_TakeWickets::Initialize() {
    SetTarget(totalWicketsToTake, fmt::format("Take {} with {}", NumberAndNoun(totalWicketsToTake, "wicket"), playerName));
}
int Individual_TakeWickets::ProgressFrom(const CBallDataVO& ball) const {
    return !S::IsPlayerBatting && IsWicket(ball.m_Wicket) && IsUsersPlayerNamed(ball.m_BowlerId, playerName);
}

void Individual_BowlTotalOvers::Initialize() {
    SetTarget(totalOversToBowl, fmt::format("Bowl {} with {}", NumberAndNoun(totalOversToBowl, "over"), playerName));
}
int Individual_BowlTotalOvers::ProgressFrom(const CBallDataVO& ball) const {
    return !S::IsPlayerBatting && IsLastBallOfOver(ball) && IsUsersPlayerNamed(ball.m_BowlerId, playerName);
}

void Individual_HitBoundaries::Initialize() {
    SetTarget(totalBoundariesToHit, fmt::format("Hit {} with {}", NumberAndNoun(totalBoundariesToHit, "boundary"), playerName));
}
int Individual_HitBoundaries::ProgressFrom(const CBallDataVO& ball) const {
    return S::IsPlayerBatting && IsBoundary(ball) && IsUsersPlayerNamed(ball.m_BatsmanId, playerName);
}

#define GOALS_OF_WEEK                                                                                                            \
    general_PlayTotalMatches, general_WinTotalMatches, general_BowlTotalOvers, general_BatTotalOvers, general_WinByWickets,      \
        teamBased_ScoreTotalRuns, teamBased_TakeTotalWickets, teamBased_HitBoundaries, teamBased_PlayAgainstTeam,                \
        teamBased_PlayAsTeam, individual_ScoreRuns, individual_TakeWickets, individual_BowlTotalOvers, individual_HitBoundaries
std::vector<std::shared_ptr<WeeklyGoal>> WeeklyGoalsData::GetGoals() const {
    const auto& [start, end, GOALS_OF_WEEK] = *this; // only compiles if the list has all goals
    std::vector<std::shared_ptr<WeeklyGoal>> goals{GOALS_OF_WEEK};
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
DESCRIBE(WeeklyGoalsData, startDateUTC, endDateUTC, GOALS_OF_WEEK)
