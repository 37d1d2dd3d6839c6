// How the match stands, in one line that changes every few seconds.
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "match_screens/CNewInGameScoreHud.h"
#include "match_screens/MatchPages.h"
#include "modes/LiveOpsChallengeManager.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;

void CNewInGameScoreHud::SetMatchDescription(const std::string& description) {
    std::string text = CUtilities::ToUpper(description);
    for (size_t at = 0; (at = text.find('<', at)) != std::string::npos; ++at) // the marks stay as they are
        for (; at < text.size() && text[at] != '>'; ++at)
            text[at] = static_cast<char>(std::tolower(static_cast<unsigned char>(text[at])));
    MatchPages::Write(m_MatchDescriptions, text);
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
void CNewInGameScoreHud::UpdateStandardScore() {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    const auto batting = score->BattingSide();
    if (!batting) return;
    score->RunRateCalculations();
    const float rate = std::strtof(score->m_CurrentRunRate.c_str(), nullptr);
    const std::string current = Describing::NumberText(std::strtod(score->m_CurrentRunRate.c_str(), nullptr));
    const std::string& required = score->m_TargetRunRate;
    const bool isTest = CGameFSM::S_FSM->CurrentGameMode == CGameFSM::EGameMode::TestMatch;
    const bool isUser = S::IsPlayerBatting;
    const int total = score->GetTotalScore(), target = score->GetTargetScore();
    if (S::ECurrentInning != S::EMatchInnings::FirstInning) {
        m_CurrentScore = total;
        m_TargetScoreForInfoPanel = target + 1;
        m_RemainingScore = target - total + 1;
        m_RemainingBalls = S::MaxBallToLoopAGame - score->GetTotalBalls();
    }
    const auto tellLead = [&](auto& banner) {
        MatchPages::Show(m_PowerPlayObject, false);
        S::isDeclarButtonEnable = total > target && isUser;
        if (total > target)
            banner.SetLeadBy(total - target);
        else
            banner.SetTrailBy(target - total);
    };
    const auto tellFirstAttempt = [&] {
        if (const auto& before = isUser ? score->rec_m_UserMatchData_1_2 : score->rec_m_OpponentMatchData_1_2)
            setDeclare(before->m_TotalScore, before->m_TotalWickets);
    };
    const int remainingOvers = m_RemainingBalls / 6 + 1;
    switch (S::ECurrentInning) {
    case S::EMatchInnings::FirstInning: {
        auto& banner = m_GameStats.m_FirstInning;
        S::isDeclarButtonEnable = isUser;
        banner.SetRunRate(current);
        if (isTest) {
            MatchPages::Show(m_PowerPlayObject, false);
            banner.SetDay(S::testMatchDay);
        } else {
            banner.SetProjectedScore(S::m_ballsPerOver > 0 ? rate * static_cast<float>(S::MaxBallToLoopAGame / S::m_ballsPerOver)
                                                           : 0);
        }
        const int overs = S::m_ballsPerOver > 0 ? S::MaxBallToLoopAGame / S::m_ballsPerOver : 0;
        if (!isTest && total == 0 && overs > 0) // no run tells nothing of where this leads
            return SetMatchDescription(std::to_string(overs) + (overs == 1 ? " over a side" : " overs a side"));
        return SetMatchDescription(banner.GetStatus());
    }
    case S::EMatchInnings::SecondInning: {
        auto& banner = m_GameStats.m_SecondInning;
        banner.SetRunRate(current, required);
        banner.SetRunsInBall(std::max(m_RemainingScore, 0), m_RemainingBalls, isUser ? "SCORE" : "DEFEND");
        if (isTest) {
            tellLead(banner);
            banner.SetDay(S::testMatchDay);
        } else {
            banner.SetTraget(m_TargetScoreForInfoPanel);
        }
        return SetMatchDescription(banner.GetStatus());
    }
    case S::EMatchInnings::ThirdInning: {
        auto& banner = m_GameStats.m_ThirdInning;
        banner.SetRunRate(current, required);
        tellFirstAttempt();
        tellLead(banner);
        banner.SetDay(S::testMatchDay);
        banner.SetRemainingOvers(remainingOvers);
        return SetMatchDescription(banner.GetStatus());
    }
    case S::EMatchInnings::FourthInning: {
        auto& banner = m_GameStats.m_FourthInning;
        banner.SetRunRate(current, required);
        tellFirstAttempt();
        if (isUser)
            banner.SetWinByRuns(m_RemainingScore);
        else
            banner.SetWinByWickets(S::m_MaxWickets - batting->m_TotalWickets);
        banner.SetDay(S::testMatchDay);
        banner.SetRemainingOvers(remainingOvers);
        S::isDeclarButtonEnable = false;
        return SetMatchDescription(banner.GetStatus());
    }
    default: return;
    }
}
void CNewInGameScoreHud::setDeclare(int score, int wickets) { // what this side made before, in a test match
    MatchPages::Show(m_PowerPlayObject, false);
    MatchPages::Show(m_PrevInningsScoreObject, false);
    const auto keeper = CGameFSM::S_FSM->MatchScoreManager;
    const bool isDeclared = keeper->isFirstInningsDeclared || keeper->isSecondInningsDeclared || keeper->isThirdInningsDeclared;
    std::string text = "<b>&" + std::to_string(score);
    if (wickets > 0) text += "/" + std::to_string(wickets) + (isDeclared ? "d" : "");
    MatchPages::Write(m_PrevInningsScore, text + "</b>");
}
