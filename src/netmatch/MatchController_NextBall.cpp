#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/UIToast.h"
#include "foundation/VQ_UIManager.h"
#include "netmatch/BattingTeamController.h"
#include "netmatch/BowlingTeamController.h"
#include "netmatch/CustomProperties.h"
#include "netmatch/MPFullHUDPanel.h"
#include "netmatch/MPResultScreenPanel.h"
#include "netmatch/MatchController.h"
#include "netmatch/MatchSounds.h"
#include "netmatch/PlayerEntity.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/RemoteCalls.h"
#include "netmatch/UserControllers.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"

namespace tAvmo::CricketGame::Match {
using enum VQ_UIPage_EUIPageId;

namespace {
constexpr float DefaultToastSeconds = 4;
void ShowToast(std::string message, float seconds = DefaultToastSeconds) {
    ProjectInstaller::Get().Signals->Fire(UIShowToastSignal{std::move(message), seconds});
}
std::string FormatCount(uint32_t number, const std::string& what) {
    return std::to_string(number) + " " + what + (number == 1 ? "" : "s");
}
} // namespace

void MatchController::ProceedToNextBall() {
    StopBallOutcomeChecks();
    InningsData& innings = *m_CurrentInnings;
    innings.SetLastBallRunsScored(static_cast<uint8_t>(m_Score));
    // a four has already been shown as the umpire's decision
    if (m_Score < 4) OnScoreUpdated(innings.RunScored - m_Score, innings.RunScored);
    if (innings.IsAllOut() || (m_Inning == 2 && innings.RunScored > m_Target)) return EndInnings();
    MPFullHUDPanel& score = ScoreDisplay();
    if (innings.IsCurrentOverConcluded()) {
        if (innings.IsInningsConcluded()) return EndInnings();
        score.ClearAllBallsContent();
        const auto over = innings.GetLastOverSummary();
        m_BowlingTeamController->SwitchBowlerToNextInLineup();
        const Data::PlayerData& bowler = m_BowlingTeamController->Bowler()->PlayerData;
        ShowOverSummary(over, bowler);
        innings.NewOver(bowler);
    }
    score.SetScore(innings.RunScored, innings.WicketsTaken);
    score.SetCurrentRunRate(innings.Balls, innings.RunScored, InningsData::BallsPerOver);
    m_BattingTeamController->OnStartOfNewBall();
    m_BowlingTeamController->OnStartOfNewBall(*m_BattingTeamController->Striker);
    GiveBallToBowler();
    const int overs = innings.Balls / InningsData::BallsPerOver, balls = innings.Balls % InningsData::BallsPerOver;
    score.SetOvers(static_cast<float>(overs) + static_cast<float>(balls) / 10, InningsData::BallsPerOver - balls);
    if (m_Inning == 2)
        score.SetTargetRunRate(static_cast<float>((m_Target + 1 - innings.RunScored) * InningsData::BallsPerOver) /
                               static_cast<float>(InningsData::BallsPerOver - balls));
    score.SetLastBallContent(isNoBall && m_LastBallInfo != "W" ? "NB" : m_LastBallInfo);
    m_LastBallInfo = "0";
    isNoBall = false;
    RemoteCalls::Call(RelayTarget::All, "RPC_OnNewBall");
}

void MatchController::EndInnings() {
    const InningsSummary summary = m_CurrentInnings->Summarize();
    const int runs = m_CurrentInnings->RunScored, wickets = m_CurrentInnings->WicketsTaken;
    m_BattingUserController->SetEnabled(false);
    ShowInningsSummary(summary);
    if (m_Inning == 1) {
        RemoteCalls::Call(RelayTarget::All, "SetFirstTeamScore", runs, wickets);
        RemoteCalls::Call(RelayTarget::All, "ChangeInningNumber");
        return SwitchMasterClientAfterInningsIsConcluded();
    }
    RemoteCalls::Call(RelayTarget::All, "SetSecondTeamScore", runs, wickets);
    DestroyTeams();
    if (const auto page = VQ_UIManager::Instance()->GetPage<MPResultScreenPanel>(MP_RESULT_PAGE))
        page->Setup(m_TeamBattingFirst.Name, m_TeamBattingFirst.Score, m_TeamBattingFirst.Wickets, m_TeamBattingFirst.Id,
                    m_TeamBattingSecond.Name, m_TeamBattingSecond.Score, m_TeamBattingSecond.Wickets, m_TeamBattingSecond.Id);
    RemoteCalls::Call(RelayTarget::All, "ShowResultPage");
}

void MatchController::OnScoreUpdated(int before, int now) {
    if (before != now) RemoteCalls::Call(RelayTarget::All, "RPC_OnScoreUpdated", before, now);
}
void MatchController::RPC_OnScoreUpdated(int before, int now) {
    ShowToast("Scored " + FormatCount(static_cast<uint32_t>(std::max(0, now - before)), "run"), 1);
}

void MatchController::ChangeInningNumber() {
    m_Inning = 2;
    if (Service<Relay>().IsMaster()) RemoteCalls::Call(RelayTarget::All, "SetTargetScore", m_CurrentInnings->RunScored);
}
void MatchController::SetTeamData(const std::string& nameOne, int idOne, const std::string& nameTwo, int idTwo) {
    m_TeamBattingFirst = {nameOne, idOne};
    m_TeamBattingSecond = {nameTwo, idTwo};
}
void MatchController::SetFirstTeamScore(int runs, int wickets) {
    m_TeamBattingFirst.Score = runs;
    m_TeamBattingFirst.Wickets = wickets;
}
void MatchController::SetSecondTeamScore(int runs, int wickets) {
    m_TeamBattingSecond.Score = runs;
    m_TeamBattingSecond.Wickets = wickets;
}
void MatchController::ShowResultPage() {
    EndMatch("");
    VQ_UIManager::Instance()->ShowPage(MP_RESULT_PAGE);
}

void MatchController::AnnounceDecision(Decision decision) {
    constexpr std::array marks{"WB", "4", "W", "W", "W", "W", "NB"};
    m_LastBallInfo = marks.at(static_cast<size_t>(decision));
    RemoteCalls::Call(RelayTarget::All, "ShowUmpireDecisionRPC", decision);
}
void MatchController::ShowUmpireDecisionRPC(Decision decision) {
    constexpr std::array texts{"WIDE",         "FOUR RUNS",     "OUT - BOWLED", "OUT - LEG BEFORE WICKET",
                               "OUT - CAUGHT", "OUT - RUN OUT", "NO BALL"};
    const auto index = static_cast<size_t>(decision);
    if (index >= texts.size()) return;
    ShowToast(texts[index], 1);
    MatchSounds::PlayDecisionSound(decision);
}
void MatchController::RPC_OnBowlingTakesLong(int secondsLeft) {
    const bool isBowling = !PlayerProperties::GetOrCreate(Service<Relay>().MyPlayerId()).IsBatting();
    const std::string left = FormatCount(static_cast<uint32_t>(std::max(0, secondsLeft)), "second");
    if (secondsLeft > 0)
        return ShowToast(isBowling ? "Bowl within " + left + "!" : "Your opponent has " + left + " left to bowl");
    if (isBowling) m_BowlingUserController->SetEnabled(false);
    ShowToast(isBowling ? "Time is up! Next time you lose the match" : "Time is up: the ball comes without your opponent");
}
void MatchController::RPC_OnBowlerIsAway() {
    const bool isBowling = !PlayerProperties::GetOrCreate(Service<Relay>().MyPlayerId()).IsBatting();
    EndMatch(isBowling ? "You did not bowl. Your opponent has won." : "Your opponent does not bowl. You have won!");
}

void MatchController::ShowInningsSummary(const InningsSummary& summary) {
    RemoteCalls::Call(RelayTarget::All, "RPC_ShowInningsSummary", WriteJson(summary));
}
void MatchController::RPC_ShowInningsSummary(const std::string& json) {
    InningsSummary summary;
    if (!ReadJson(json, summary)) return DebugUtils::Warning("An innings' summary that cannot be read");
    DebugUtils::Log("Received innings summary=" + json);
    m_Innings.push_back({summary, PlayerProperties::GetOrCreate(Service<Relay>().MyPlayerId()).IsBatting()});
    if (m_Inning != 1) return; // no messages after the second innings, because the result page shows it
    ShowToast("Innings completed! " + FormatCount(summary.RunsScored, "run") + " scored in " +
              FormatCount(summary.NumOvers, "over") + ".");
    ShowToast("Innings completed! " + FormatCount(summary.NumWickets, "wicket") + " taken.");
}
void MatchController::ShowOverSummary(const std::vector<InningsData::BallSummary>& over, const Data::PlayerData& nextBowler) {
    RemoteCalls::Call(RelayTarget::All, "RPC_ShowOverSummary", WriteJson(over), nextBowler.DisplayName);
}
void MatchController::RPC_ShowOverSummary(const std::string& json, const std::string& nextBowler) {
    std::vector<InningsData::BallSummary> over;
    if (!ReadJson(json, over)) return DebugUtils::Warning("An over's summary that cannot be read");
    int runs = 0;
    for (const auto& ball : over) runs += ball.RunsScored;
    ShowToast("Score " + std::to_string(runs) + " this over. " + nextBowler + " will bowl next");
}
} // namespace tAvmo::CricketGame::Match
