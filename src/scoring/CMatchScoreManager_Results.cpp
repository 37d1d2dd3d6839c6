// Who has won, and how the user is rewarded.
#include "data/BallEnums.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Shot.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/NumberAndNoun.h"
#include "loading/CUserProfileJW.h"
#include "loading/StorageManager.h"
#include "match/BookedBall.h"
#include "match/Overs.h"
#include "modes/ChaptersConfig.h"
#include "modes/LiveOpsChallengeManager.h"
#include "platform/core/Describe.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "services/PlatformServices.h"
#include "services/UserStatsKey.h"
#include "tournaments/TournamentEnums.h"

namespace S = CGameSettings;
using Mode = CGameFSM_EGameMode;
using Status = CWorldTourTeam_EMatchStatus;
using Out = CGameSettings_OutTypeForAchievement;
using Wicket = CGameSettings_EWicketType;

namespace {
constexpr const char* MatchesInStatisticsKey = "CountedTie"; // setting with the keys of all counted matches, the latest one first
// The result for the user, whose team may have batted first or second.
Status ResultForUser(int target, int total) {
    if (target == total) return Status::DRAW;
    return (total > target) == S::IsPlayerBatting ? Status::WIN : Status::LOSE;
}
bool IsSuperOver(const CMatchScoreManager& score) { return !score.m_TiedMatchScores.empty() || CurrentMode().IsSuperOver; }
// In the mode WorldCup, all matches after the user's first seven are knock-out matches. A tied one needs a winner.
bool IsWorldCupKnockOutMatch() {
    return CGameFSM::S_FSM->CurrentGameMode == Mode::WorldCup && CGameFSM::S_FSM->m_UserNoOfMatchecsPlayed >= 7;
}
void IncreaseOnlyBattingModeLevel() {
    auto& game = *CGameFSM::S_FSM;
    const int level = Preferences::Get("OnlyBattingLevel", 0);
    if (game.CurrentGameMode != Mode::OnlyBatting || game.OnlyBattingOpponentTeamLevel != level || level > 12) return;
    Preferences::Set("OnlyBattingLevel", game.m_OnlyBattingLevel = level + 1);
    StorageManager::Instance().UpdateGameCollection(StorageManager_LoadUpdateNetworkCall::UpdateUserOnlyBattingLevel, true);
}
} // namespace

// A match can stay saved after its result, for example after a tie. It must not give its experience again.
static void DeleteSavedExperience(const std::string& file) {
    const auto saved = LoadUnfinishedMatch(file);
    if (!saved) return;
    saved->m_OwnPart.Experience = 0;
    SerializedSave::Save(file, *saved);
}

void CMatchScoreManager::SetMatchResult() {
    // A match of the day sets its result twice: when it is decided, and for the result page.
    const bool isNews = !std::exchange(S::IsMatchCompleted, true);
    const auto& game = *CGameFSM::S_FSM;
    const EMatchStatus decided = ResultForUser(GetTargetScore(), GetTotalScore());
    if (!game.IsMultiplayerGame() || !S::isResultDeclaredForceFully) MatchResult = decided;
    if (decided == EMatchStatus::WIN && isNews) {
        auto& profile = CUserProfileJW::Instance().JWProfileData();
        profile.SetMatchWin(profile.MatchWin() + 1);
        S::AddXpLocally(50);
    }
    S::SetPlayerXp(Preferences::Get("TotalMatchXp", 0));
    S::ResetMatchXpToZero();
    DeleteSavedExperience(S::GetMatchFileName());
    DebugUtils::Log("SetMatchRsult : GameFSM.CurrentGameMode = " + NameOf(game.CurrentGameMode) +
                    "Match Result :" + NameOf(MatchResult));
}

std::string CMatchScoreManager::WinnerText(const std::string& winner, const std::string& margin) const {
    return winner + " won the " + (IsSuperOver(*this) ? "super over" : "match") + (margin.empty() ? "" : " by " + margin);
}
// At least 1, because the last batsman may be run out after the winning run.
std::string CMatchScoreManager::WicketsLeftText() const {
    return NumberAndNoun(std::max(S::m_MaxWickets - GetTotalWickets(), 1), "wicket");
}
void CMatchScoreManager::DecideLimitedOversResult() {
    const int target = GetTargetScore(), total = GetTotalScore();
    MatchResult = ResultForUser(target, total);
    const bool isTie = MatchResult == EMatchStatus::DRAW;
    if (isTie && IsWorldCupKnockOutMatch())
        MatchResult =
            m_OpponentMatchData->m_CurrentRunRate > m_UserMatchData->m_CurrentRunRate ? EMatchStatus::LOSE : EMatchStatus::WIN;
    const std::string& winner = (MatchResult == EMatchStatus::WIN ? m_UserMatchData : m_OpponentMatchData)->m_TeamFullName;
    MatchResultDescription = MatchResult == EMatchStatus::DRAW ? "It's a tie: both sides scored " + NumberAndNoun(target, "run")
                             : isTie                           ? WinnerText(winner, "") + " on run rate"
                             : total > target                  ? WinnerText(winner, WicketsLeftText())
                                                               : WinnerText(winner, NumberAndNoun(target - total, "run"));
    if (!m_TiedMatchScores.empty()) MatchResultDescription += "\nThe match was a tie: " + m_TiedMatchScores;
    if (S::IsPlayerBatting && total > target) IncreaseOnlyBattingModeLevel();
}
std::string CMatchScoreManager::ScoresText() const {
    const auto score = [](const CMatchDataVO& side) {
        return side.m_TeamFullName + " " + std::to_string(side.m_TotalScore) + "/" + std::to_string(side.m_TotalWickets);
    };
    const Side first = BowlingSide(), second = BattingSide();
    return first && second ? score(*first) + ", " + score(*second) : "";
}
void CMatchScoreManager::SetQuikMatchResult() {
    DecideLimitedOversResult();
    if (const auto tell = QuickMatchResultCallback) tell(MatchResult);
    SetTotalPlayedAndWinningMatches();
}
// The user may try again after a match that was not won.
void CMatchScoreManager::CheckForQPLMatchResult() {
    DecideLimitedOversResult();
    if (MatchResult == EMatchStatus::LOSE || MatchResult == EMatchStatus::DRAW) return PostponeCupResultAfterDefeat();
    SetQPLTournamentResult();
    ShowCupProgressMessage();
}
void CMatchScoreManager::SetTotalPlayedAndWinningMatches() {
    const bool isListed = m_TeamIdDetails.empty() || std::ranges::count(m_TeamIdDetails, S::UserTeamID()) > 0;
    if (isListed && !WasAddedToStatistics()) S::SetTeamTotalMatchesPlayed(); // a tie and its super over count as one match
    if (MatchResult == EMatchStatus::WIN) S::SetTeamTotalMatchesWon();
}

bool CMatchScoreManager::WasAddedToStatistics() const {
    const std::string once = m_UserMatchData ? m_UserMatchData->m_Once : "";
    return !once.empty() && Preferences::Get(MatchesInStatisticsKey, "").find(once) != std::string::npos;
}
void CMatchScoreManager::MarkAsAddedToStatistics() const {
    constexpr size_t enough = 1000; // characters, enough for all matches that can be unfinished at once
    if (m_UserMatchData && !WasAddedToStatistics())
        Preferences::Set(MatchesInStatisticsKey,
                         m_UserMatchData->m_Once + ' ' + Preferences::Get(MatchesInStatisticsKey, "").substr(0, enough));
}
void CMatchScoreManager::DeleteSavedMatch() const {
    if (!m_UserMatchData) return;
    Service<Backend>().Now().Then([file = S::GetMatchFileName(), once = m_UserMatchData->m_Once](const auto&) {
        const auto saved = LoadUnfinishedMatch(file);
        // keeps a newer match that was saved in the same file
        if (saved && saved->m_UserMatchData->m_Once == once) SerializedSave::DeleteFile(file);
    });
}

void CMatchScoreManager::SetMultiplayerMatchResult() {
    if (!S::isResultDeclaredForceFully) {
        const int target = GetTargetScore(), total = GetTotalScore();
        const bool isABatting = S::IsPlayerBatting == S::isUserPlayerOfMultiplayer;
        const std::string &a = S::m_UserNameForMultiplayer, &b = S::m_OpponentNameForMultiplayer;
        MatchResult = ResultForUser(target, total);
        if (target == total)
            MatchResultDescription = "It's a tie: both sides scored " + NumberAndNoun(target, "run");
        else
            MatchResultDescription = total > target ? WinnerText(isABatting ? a : b, WicketsLeftText())
                                                    : WinnerText(isABatting ? b : a, NumberAndNoun(target - total, "run"));
    }
    const bool isA = S::isUserPlayerOfMultiplayer || !CGameFSM::S_FSM->IsMultiplayerGame();
    const auto &own = *(isA ? m_UserMatchData : m_OpponentMatchData), &other = *(isA ? m_OpponentMatchData : m_UserMatchData);
    const auto services = PlatformServices::Instance();
    if (!services) return;
    using enum UserStatsKey;
    std::map<UserStatsKey, int> stats;
    for (const auto& [key, more] :
         {std::pair(TOTAL_MATCHES_PLAYED_MP, 1), std::pair<UserStatsKey, int>(TOTAL_RUNS_MP, own.m_TotalScore),
          std::pair<UserStatsKey, int>(TOTAL_WICKETS_MP, own.m_TotalWickets),
          std::pair<UserStatsKey, int>(TOTAL_BALLS_FACED_MP, other.m_BallsBowled),
          std::pair<UserStatsKey, int>(MAIDEN_OVERS_MP, own.noOfMaidenOvers),
          std::pair<UserStatsKey, int>(HATTRICKS_MP, own.noOfHattricks)})
        stats[key] = services->GetUserStat(key) + more;
    if (own.m_TotalScore > services->GetUserStat(HIGHEST_RUNS_MP)) stats[HIGHEST_RUNS_MP] = own.m_TotalScore;
    if (other.m_TotalScore < own.m_TotalScore) stats[MATCHES_WON_MP] = services->GetUserStat(MATCHES_WON_MP) + 1;
    services->SetUserStats(stats);
}
void CMatchScoreManager::MakeOpponentWinnerDueToDisconnection(bool isWonByPlayerA) {
    MatchResult = isWonByPlayerA == S::isUserPlayerOfMultiplayer ? EMatchStatus::WIN : EMatchStatus::LOSE;
    MatchResultDescription = (isWonByPlayerA ? S::m_UserNameForMultiplayer : S::m_OpponentNameForMultiplayer) +
                             " won the match by Opponent disconnection";
}

float CMatchScoreManager::GetRunrate(bool returnPlayerRR) {
    const auto cut = [](float rate) { return std::trunc(rate * 100) / 100; };
    const auto& side = *(returnPlayerRR ? m_UserMatchData : m_OpponentMatchData);
    // The opponent's runs are always divided by all overs of the innings. The runs of the user's team are divided by the overs
    // that it batted, or by all overs if it was all out.
    const int most = std::max<int>(1, S::MaxBallToLoopAGame);
    const bool isAllOut = side.m_TotalWickets >= S::m_MaxWickets;
    const float overs = returnPlayerRR ? OverInPercantage(isAllOut ? most : m_OpponentMatchData->m_BallsBowled)
                                       : static_cast<float>(std::clamp(Overs::PerInnings(), 1, most));
    const float rate = overs > 0 ? cut(static_cast<float>(side.m_TotalScore) / overs) : 0;
    DebugUtils::Log((returnPlayerRR ? "ForRunrate  Run = " : "Against Runrate  Run = ") + std::to_string(side.m_TotalScore) +
                    " rate " + std::to_string(rate));
    return rate;
}
float CMatchScoreManager::OverInPercantage(int ballPlayed) {
    if (ballPlayed < 1) DebugUtils::Error("Ball Played is 0 ,something is wrong here!!!");
    return static_cast<float>(std::max(1, ballPlayed)) / 6;
}

void CMatchScoreManager::PlayMatchStatusCommentary() {
    using Line = CGameSoundManager_CommentaryType;
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds) return;
    EMatchStatus status = ResultForUser(0, LeadOfBattingSide(*this));
    if (status == EMatchStatus::DRAW && IsWorldCupKnockOutMatch())
        status =
            m_OpponentMatchData->m_CurrentRunRate > m_UserMatchData->m_CurrentRunRate ? EMatchStatus::LOSE : EMatchStatus::WIN;
    if (const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
        status == EMatchStatus::DRAW && series && series->IsWonByTie())
        status = EMatchStatus::WIN;
    Commentary::Stop();
    CGameFSM::S_FSM->SkipButtonPress = false; // the user may have skipped the last ball's replay, but not the result
    Commentary::Say(status == EMatchStatus::WIN ? Line::win : status == EMatchStatus::LOSE ? Line::lose : Line::draw);
    if (status == EMatchStatus::WIN) sounds->PlayCrowdSound(CSFX_Type::CROWD_10, false);
}
