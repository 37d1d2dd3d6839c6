#include "liveops/LiveChallengeManager.h"
#include "bowling/BowlingEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "flow/MatchSetUp.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "liveops/SeriesOutcomes.h"
#include "match/Overs.h"
#include "menus/UnfinishedMatches.h"
#include "modes/CCareerModeMatchObjective.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/LiveDocument.h"
#include "services/PlatformServices.h"

#include <charconv>

namespace S = CGameSettings;

namespace {
constexpr int PitchGridRows = 10, PitchGridColumns = 7; // the grid of points on the pitch where a scripted ball can bounce
constexpr size_t CsvColumnsPerBall = 8;

std::string CurrentInningsNumber() { return std::to_string(static_cast<int>(S::ECurrentInning) + 1); }
void ReportLiveChallengeEvent(const char* event, const std::string& match, const char* feeKind, int coins, int cash) {
    const auto given = [](int amount) { return amount > 0 ? std::optional(std::to_string(amount)) : std::nullopt; };
    GenericAnalyticsEvents::LiveChallangeEvent(event, match, {}, {}, {}, CurrentInningsNumber(), feeKind, given(coins),
                                               given(cash), std::to_string(S::GetUserCurrency()),
                                               std::to_string(S::GetUserPremiumCurrency()));
}
template <class T> bool Read(const std::string& text, T& value) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size();
}
bool Read(const std::string& text, bool& value) {
    const std::string lower = CUtilities::ToLower(text);
    value = lower == "true";
    return value || lower == "false";
}
} // namespace

void LiveChallengeManager::SetMatchObjectives() {
    if (const auto match = FetchMatchData())
        m_MatchObjectives = std::make_shared<CCareerModeMatchObjective>(
            match->MatchTitle, match->MatchDescription, match->MatchObjective, match->UserTeamId, match->OpponentTeamId);
}
void LiveChallengeManager::ReportToAnalytics(MatchReport what) {
    if (what == MatchReport::StartOfThirdInnings)
        GenericAnalyticsEvents::LiveChallangeEvent("c_zrt_live_challenge_turningpoint_start", S::LiveChallenge_Match_Id, {}, {},
                                                   {}, CurrentInningsNumber(), "entry", {}, {}, {}, {});
}
void LiveChallengeManager::ResetAIBallDataList() {
    if (!m_BallDataList.empty()) m_BallDataList.erase(m_BallDataList.begin());
}
void LiveChallengeManager::OnDownloadComplete() { SetUpSelectedMatch(S::LiveChallenge_Match_Id); }

// --- Setting up the match

bool LiveChallengeManager::IsStillPlayable(const CMatchData& saved) {
    const auto series = FindFirstInScenes<LiveChallengeManager>();
    const auto now = series ? series->FetchMatchData() : nullptr;
    return now && now->MatchId == saved.m_CurrentLiveOpsMatchID;
}
GoOnObstacle LiveChallengeManager::GoOn(const UnfinishedMatch& match) {
    if (!MatchSetUp::LoadTeams(CGameFSM::EGameMode::LiveChallenge)) return GoOnObstacle::NotLoaded;
    FindFirstInScenes<LiveChallengeManager>()->PrepareMatchResume(match.SavedMatch->m_CurrentLiveOpsMatchID);
    UnfinishedMatches::Resume(match);
    return GoOnObstacle::None;
}

void LiveChallengeManager::SetupSkillMatch(std::shared_ptr<SkillMatchData> match) {
    const auto here = std::make_shared<SkillMatchData>(*match);
    here->m_GameScene = S::EGameScenes::GameScene_07_V1; // all live challenges are played on this ground
    LiveOpsChallengeManager::SetupSkillMatch(here);
    SetUpMatchConfigForAI(*here);
}
void LiveChallengeManager::RestoreScriptedMatch(const CMatchData& saved) {
    LiveOpsChallengeManager::RestoreScriptedMatch(saved);
    const auto match = FindMatch(m_CurrentMatchId);
    if (!match) return;
    SetUpMatchConfigForAI(*match);
    const bool bats = match->IsUserBatting();
    const int before = 6 * (bats ? match->OversFacedByUser : match->OversFacedByOpponent).value_or(0);
    const auto& bowling = *(bats ? saved.m_OpponentMatchData : saved.m_UserMatchData);
    const int balls = bowling.m_BallsBowled - before;
    int extras = 0; // each wide and no-ball was one of the scripted balls, too
    for (const auto& bowler : bowling.m_TeamData) extras += bowler->m_WideBall + bowler->m_NoBall;
    for (int i = 0; i < balls + extras; ++i) ResetAIBallDataList();
    for (int over = 0; over < Overs::CompletedIn(balls); ++over)
        S::CM_BowlingSide = GetAIBowlerBowlingSide().value_or(S::CM_BowlingSide);
}
void LiveChallengeManager::SetUpMatchConfigForAI(const SkillMatchData& match) {
    m_BallDataList.clear();
    InitAIBowlerBowlingSideSequenceList();
    S::CM_BowlingSide = GetAIBowlerBowlingSide().value_or(CBowlingData_EBowlingSide::OverTheWicket);
    if (match.IsUserBatting()) LoadChallengeModeAIBallData();
}
void LiveChallengeManager::LoadChallengeModeAIBallData() {
    const auto titleData = PlatformServices::TitleData();
    if (!titleData) return;
    const std::string key = m_LiveChallengeAIBallDataKey + m_CurrentMatchId;
    std::string problem;
    for (const BallData& ball : ReadBalls(titleData->GetData(key), problem)) m_BallDataList.push_back(ball);
    if (!problem.empty()) DebugUtils::Error(key + ", " + problem);
}
std::vector<BallData> LiveChallengeManager::ReadBalls(const std::string& text, std::string& problem) {
    std::vector<std::string> cells(1);
    for (const char letter : text)
        if (letter == ',' || letter == '\n')
            cells.emplace_back();
        else if (letter != '\r')
            cells.back() += letter;
    std::vector<BallData> balls;
    for (size_t row = 1; (row + 1) * CsvColumnsPerBall <= cells.size(); ++row) { // row 0 is the header
        const auto cell = [&](size_t column) -> const std::string& { return cells[row * CsvColumnsPerBall + column]; };
        BallData ball;
        ball.id = cell(0);
        ball.realOutcome = cell(7);
        const bool isRead = Read(cell(1), ball.row) && Read(cell(2), ball.coloumn) && Read(cell(3), ball.spinAngle) &&
                            Read(cell(4), ball.speed) && Read(cell(5), ball.isNoball) && Read(cell(6), ball.isWide);
        if (!isRead || ball.row < 0 || ball.row >= PitchGridRows || ball.coloumn < 0 || ball.coloumn >= PitchGridColumns) {
            problem = "ball " + std::to_string(row) + " cannot be read";
            break;
        }
        balls.push_back(ball);
    }
    return balls;
}

// --- Result and reward

namespace {
// This key belongs to the account's data, so that the user cannot win the reward again on another device.
constexpr const char* WonChallengeKey = "LiveChallengeWon";
} // namespace
// The end time is part of the name, because the same challenge returns after some weeks.
std::string LiveChallengeManager::RewardIdWithEndTime(const std::string& matchId) const {
    const auto match = FindMatch(matchId);
    return match ? "LiveChallenge " + matchId + " " + std::to_string(match->EndTimeUTC) : "";
}
bool LiveChallengeManager::IsWonToday(const std::string& matchId) const {
    return LiveDocument::ReadUserData<std::vector<std::string>>(WonChallengeKey) == std::vector{RewardIdWithEndTime(matchId)};
}
int LiveChallengeManager::GetSoftCurrencyReward(const std::string& matchId) {
    const bool isPaid = IsWonToday(matchId) && matchId != JustWonMatchId;
    return isPaid ? GetSoftCurrencyBet(matchId) : LiveOpsChallengeManager::GetSoftCurrencyReward(matchId);
}
void LiveChallengeManager::PayRewardOnce() {
    const std::string name = RewardIdWithEndTime(m_CurrentMatchId);
    std::string& once = CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData->m_Once;
    if (once != name && IsWonToday(m_CurrentMatchId)) return PayReward();
    JustWonMatchId = m_CurrentMatchId;
    if (std::exchange(once, name) != name) PayReward(); // otherwise it was paid before the match was left and resumed
    // Again in a resumed match: the game may have been closed after the payment, but before this was saved.
    PlatformServices::Instance()->SetUserData(WonChallengeKey, WriteJson(std::vector{name}));
}
void LiveChallengeManager::OnChallengeComplete() {
    const int coins = GetSoftCurrencyReward(m_CurrentMatchId), cash = GetCashCurrencyReward(m_CurrentMatchId);
    if (coins > 0 || cash > 0)
        ReportLiveChallengeEvent("c_zrt_live_challenge_turningpoint_success", m_CurrentMatchId, "reward", coins, cash);
    LiveOpsChallengeManager::OnChallengeComplete();
}
void LiveChallengeManager::OnChallengeFail() {
    ReportLiveChallengeEvent("c_zrt_live_challenge_turningpoint_fail", m_CurrentMatchId, "entry", 0, 0);
    // After the first defeat, another attempt costs an advert. If there is no advert, this counts as the second defeat, after
    // which an attempt costs coins.
    if (!Service<Adverts>().IsReady(Advert::Rewarded)) m_FailCount = 1;
    LiveOpsChallengeManager::OnChallengeFail();
}
void LiveChallengeManager::Exit() {
    JustWonMatchId.clear();
    LiveOpsChallengeManager::Exit();
}

DESCRIBE(LiveChallengeManager)
