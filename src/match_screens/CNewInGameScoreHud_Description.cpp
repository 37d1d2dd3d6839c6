// The match description of the score display: one line that says how the match stands and changes every few seconds.
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeInfo.h"
#include "foundation/NumberAndNoun.h"
#include "match/Overs.h"
#include "match_screens/CNewInGameScoreHud.h"
#include "match_screens/MatchPages.h"
#include "modes/LiveOpsChallengeManager.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;

void CNewInGameScoreHud::SetMatchDescription(const std::string& description) {
    std::string text = CUtilities::ToUpper(description);
    // labels only understand tags such as <b> in small letters
    for (size_t at = 0; (at = text.find('<', at)) != std::string::npos; ++at)
        for (; at < text.size() && text[at] != '>'; ++at)
            text[at] = static_cast<char>(std::tolower(static_cast<unsigned char>(text[at])));
    MatchPages::WriteText(m_MatchDescriptions, text);
}
void CNewInGameScoreHud::OnBallResetDone() {
    SlideUpScoreHUD();
    Invoke(&CNewInGameScoreHud::UpdateMatchDescription, 0.1f);
}
void CNewInGameScoreHud::UpdateMatchDescription() {
    const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    if (series && series->m_HasCustomGoal)
        SetMatchDescription(series->GetCustomGoalText());
    else
        UpdateStandardScore();
    m_PrevInfoUpdateTime = Time::Now();
}

namespace {
struct MatchSituation {
    std::string RunRate, RequiredRunRate;
    int Runs = 0, OpponentRuns = 0, WicketsLeft = 0;
    bool IsTestMatch = false;
};
void ShowLeadOrDeficit(CNewInGameScoreHud& hud, auto& banner, const MatchSituation& now) {
    const int lead = now.Runs - now.OpponentRuns;
    MatchPages::Show(hud.m_PowerPlayObject, false);
    S::isDeclarButtonEnable = lead > 0 && S::IsPlayerBatting;
    if (lead > 0)
        banner.SetLeadBy(lead);
    else
        banner.SetTrailBy(-lead);
}
// Shows the score of the batting side's first innings beside that of its second.
void ShowPreviousInningsOfBattingSide(CNewInGameScoreHud& hud) {
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    if (const auto& before = S::IsPlayerBatting ? score.rec_m_UserMatchData_1_2 : score.rec_m_OpponentMatchData_1_2)
        hud.setDeclare(before->m_TotalScore, before->isInningsDeclared ? before->m_TotalWickets : 0);
}
std::string DescribeFirstInnings(CNewInGameScoreHud& hud, const MatchSituation& now) {
    auto& banner = hud.m_GameStats.m_FirstInning;
    S::isDeclarButtonEnable = S::IsPlayerBatting;
    banner.SetRunRate(now.RunRate);
    if (now.IsTestMatch) {
        MatchPages::Show(hud.m_PowerPlayObject, false);
        banner.SetDay(S::testMatchDay);
        return banner.GetStatus();
    }
    const int overs = Overs::PerInnings();
    banner.SetProjectedScore(std::strtof(now.RunRate.c_str(), nullptr) * static_cast<float>(overs));
    const bool hasBegun = CGameFSM::S_FSM->MatchScoreManager->GetTotalBalls() > 0; // wides and no-balls alone give no run rate
    if ((now.Runs == 0 || !hasBegun) && overs > 0) // a score of 0 cannot be projected to the end of the innings
        return NumberAndNoun(overs, "over") + " a side";
    return banner.GetStatus();
}
std::string DescribeSecondInnings(CNewInGameScoreHud& hud, const MatchSituation& now) {
    if (!now.IsTestMatch && hud.m_RemainingScore <= 0) return "Target reached";
    auto& banner = hud.m_GameStats.m_SecondInning;
    banner.SetRunRate(now.RunRate, now.RequiredRunRate);
    banner.SetRunsInBall(std::max(hud.m_RemainingScore, 0), hud.m_RemainingBalls, S::IsPlayerBatting ? "SCORE" : "DEFEND");
    if (now.IsTestMatch) {
        ShowLeadOrDeficit(hud, banner, now);
        banner.SetDay(S::testMatchDay);
    } else {
        banner.SetTraget(hud.m_TargetScoreForInfoPanel);
    }
    return banner.GetStatus();
}
std::string DescribeThirdInnings(CNewInGameScoreHud& hud, const MatchSituation& now) {
    auto& banner = hud.m_GameStats.m_ThirdInning;
    banner.SetRunRate(now.RunRate, now.RequiredRunRate);
    ShowPreviousInningsOfBattingSide(hud);
    ShowLeadOrDeficit(hud, banner, now);
    banner.SetDay(S::testMatchDay);
    banner.SetRemainingOvers((hud.m_RemainingBalls + 5) / 6);
    return banner.GetStatus();
}
std::string DescribeFourthInnings(CNewInGameScoreHud& hud, const MatchSituation& now) {
    auto& banner = hud.m_GameStats.m_FourthInning;
    banner.SetRunRate(now.RunRate, now.RequiredRunRate);
    ShowPreviousInningsOfBattingSide(hud);
    if (S::IsPlayerBatting) {
        banner.SetWinByRuns(hud.m_RemainingScore);
    } else {
        banner.SetWinByWickets(now.WicketsLeft);
        banner.AppendRunsToDefend(std::max(hud.m_RemainingScore, 0));
    }
    banner.SetDay(S::testMatchDay);
    banner.SetRemainingOvers((hud.m_RemainingBalls + 5) / 6);
    S::isDeclarButtonEnable = false;
    return banner.GetStatus();
}
} // namespace
void CNewInGameScoreHud::UpdateStandardScore() {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    const auto batting = score->BattingSide();
    if (!batting) return;
    score->RunRateCalculations();
    const MatchSituation now{Describing::NumberToText(std::strtod(score->m_CurrentRunRate.c_str(), nullptr)),
                             score->m_TargetRunRate,
                             score->GetTotalScore(),
                             score->GetTargetScore(),
                             S::m_MaxWickets - batting->m_TotalWickets,
                             CurrentMode().IsTestMatch};
    if (S::ECurrentInning != S::EMatchInnings::FirstInning) {
        m_CurrentScore = now.Runs;
        m_TargetScoreForInfoPanel = now.OpponentRuns + 1;
        m_RemainingScore = now.OpponentRuns - now.Runs + 1;
        m_RemainingBalls =
            // in a test match, the balls that are left today
            S::MaxBallToLoopAGame - (now.IsTestMatch ? S::t_DayBallsPlayedCount_TestMatch : score->GetTotalBalls());
    }
    switch (S::ECurrentInning) {
    case S::EMatchInnings::FirstInning: return SetMatchDescription(DescribeFirstInnings(*this, now));
    case S::EMatchInnings::SecondInning: return SetMatchDescription(DescribeSecondInnings(*this, now));
    case S::EMatchInnings::ThirdInning: return SetMatchDescription(DescribeThirdInnings(*this, now));
    case S::EMatchInnings::FourthInning: return SetMatchDescription(DescribeFourthInnings(*this, now));
    default: return;
    }
}
// shows the score of the batting side's first innings in a test match
void CNewInGameScoreHud::setDeclare(int score, int wickets) {
    MatchPages::Show(m_PowerPlayObject, false);
    MatchPages::Show(m_PrevInningsScoreObject, true);
    MatchPages::WriteText(m_PrevInningsScore,
                          "<b>&" + std::to_string(score) + (wickets > 0 ? "/" + std::to_string(wickets) + "d" : "") + "</b>");
}
