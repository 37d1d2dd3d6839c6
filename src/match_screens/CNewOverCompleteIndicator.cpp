#include "match_screens/CNewOverCompleteIndicator.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/Choices.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/NumberAndNoun.h"
#include "foundation/VQ_UIManager.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/Overs.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;

void CNewOverCompleteIndicator::Start() {
    CancelInvokes();
    VQ_UIManager::Instance()->HidePage(EUIPageId::BATTING_PRECISION_TIMER_PAGE);
}
void CNewOverCompleteIndicator::Init() {
    VQ_UIPage::Init();
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    if (score->m_UpdatePreviousOverContentHUD) return;
    HasSetPreviousOverCallback = true;
    score->m_UpdatePreviousOverContentHUD = [self = Ref<CNewOverCompleteIndicator>(this)](const auto& balls) {
        if (self) self->UpdatePreviousOverContentHUD(balls);
    };
    UpdatePreviousOverContentHUD({}); // shows the balls that were stored in `m_overData` before this page opened
}
void CNewOverCompleteIndicator::OnDestroy() {
    if (HasSetPreviousOverCallback && CGameFSM::S_FSM && CGameFSM::S_FSM->MatchScoreManager)
        CGameFSM::S_FSM->MatchScoreManager->m_UpdatePreviousOverContentHUD = {};
}
void CNewOverCompleteIndicator::DeInit() {
    VQ_UIPage::DeInit();
    for (const auto& panel : {m_PanelProjectedRPO, m_PanelRunsRequired, m_PanelRunsLead}) Show(panel, false);
}

void CNewOverCompleteIndicator::SetValues(std::function<void()> OnCloseClicked, int, const std::string& OldBowlerName,
                                          const std::string& OldBowlerType, int RunsThisOver, int, int NoBallsThisOver,
                                          int WideBallsThisOver, const std::string& NewBowlerName,
                                          const std::string& NewBowlerType, int TotalRunsInThisOver, int ByesThisOver,
                                          int OldBowlerLevel, int NewBowlerLevel) {
    CloseCallBack = std::move(OnCloseClicked);
    WriteText(m_OldBowlerName, OldBowlerName);
    WriteText(m_OldBowlerType, CUtilities::ToUpper(OldBowlerType));
    WriteText(m_OldBowlerLevel, OldBowlerLevel);
    WriteText(m_TotalRunsInThisOver, TotalRunsInThisOver);
    WriteText(m_RunsThisOver, RunsThisOver);
    WriteText(m_NoBallsThisOver, NoBallsThisOver);
    WriteText(m_WideBallsThisOver, WideBallsThisOver);
    WriteText(m_ByesThisOver, ByesThisOver);
    WriteText(m_NewBowlerName, NewBowlerName);
    WriteText(m_NewBowlerType, CUtilities::ToUpper(NewBowlerType));
    WriteText(m_NewBowlerLevel, NewBowlerLevel);
    if (CurrentMode().IsTestMatch)
        ShowLeadOrDeficit();
    else if (S::ECurrentInning == S::EMatchInnings::SecondInning)
        SetRunsRequired();
    else
        SetProjectedRPO();
}
void CNewOverCompleteIndicator::SetRunsRequired() {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    const int total = score->GetTotalScore(), target = score->GetTargetScore() + 1;
    const std::string& team = score->m_UserMatchData->m_TeamName;
    const bool isChasing = total < target;
    Show(m_PanelRunsRequired, isChasing);
    Show(m_PanelRunsLead, !isChasing);
    if (isChasing) {
        WriteText(m_RunsRequired, target - total);
        WriteText(lbl_RunsRequired, SingularOrPlural(target - total, "RUN") + " FROM");
        WriteText(m_BallsRemaining, S::MaxBallToLoopAGame - score->GetTotalBalls());
        WriteText(m_TeamName, team + " NEED");
    } else {
        const int lead = total - target;
        WriteText(txt_Lead_Runs, lead);
        WriteText(txt_Lead_Title, team + " LEAD BY");
        WriteText(lbl_Lead_Runs, SingularOrPlural(lead, "RUN"));
    }
}
// used in test matches: their innings have no fixed end, so no final score can be projected
void CNewOverCompleteIndicator::ShowLeadOrDeficit() {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    const int lead = score->GetTotalScore() - score->GetTargetScore();
    const bool isLast = S::ECurrentInning == S::EMatchInnings::FourthInning;
    const int runs = isLast ? 1 - lead : std::abs(lead);
    Show(m_PanelRunsLead, S::ECurrentInning != S::EMatchInnings::FirstInning);
    WriteText(txt_Lead_Runs, runs);
    WriteText(txt_Lead_Title, score->BattingSide()->m_TeamName + (isLast ? " NEED" : lead < 0 ? " TRAIL BY" : " LEAD BY"));
    WriteText(lbl_Lead_Runs, SingularOrPlural(runs, "RUN"));
}
void CNewOverCompleteIndicator::SetProjectedRPO() {
    Show(m_PanelProjectedRPO, true);
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    const int rate = static_cast<int>(Round(std::strtod(score->m_CurrentRunRate.c_str(), nullptr)));
    const int balls = std::max(0, S::MaxBallToLoopAGame - score->GetTotalBalls());
    const int overs = Overs::CompletedIn(balls), total = score->GetTotalScore();
    int faster = 0;
    for (const auto& line : {m_ProjectedRPO_1, m_ProjectedRPO_2, m_ProjectedRPO_3}) {
        WriteText(line, std::to_string(rate + faster) + " AN OVER: " + std::to_string(total + (rate + faster) * overs));
        faster += 2;
    }
}
void CNewOverCompleteIndicator::UpdatePreviousOverContentHUD(const std::vector<std::string>& previousOverData) {
    const auto balls = previousOverData.empty() ? std::exchange(S::m_overData, {}) : previousOverData;
    if (balls.empty() || !m_RunTemplate) return;
    MatchPages::ShowBallSymbols(balls, 9, m_RunTemplateList, m_RunTemplate, m_OverContent);
    S::m_overData.clear();
}
void CNewOverCompleteIndicator::OnCloseButtonClicked() {
    const auto& balls = CGameFSM::S_FSM->MatchScoreManager->m_BallDataVO;
    const bool canBeTraced = balls && !balls->empty() && std::ranges::all_of(*balls, [](const auto& ball) {
                                 return ball->m_lstOfPoints && !ball->m_lstOfPoints->empty();
                             });
    const auto phases = CInGameFSM::InGameFSM();
    if (canBeTraced && phases && phases->GetStateByTransitionEvent(CInGameState_StateEvents::HawkEyeState))
        phases->TransitionTo(CInGameState_StateEvents::HawkEyeState);
    else
        CGameFSM::S_FSM->OnHawkeyeSkipButtonClick();
}

DESCRIBE(CNewOverCompleteIndicator, m_OldBowlerName, m_OldBowlerType, m_OldBowlerLevel, m_TotalRunsInThisOver, m_RunsThisOver,
         m_NoBallsThisOver, m_WideBallsThisOver, m_ByesThisOver, m_NewBowlerName, m_NewBowlerType, m_NewBowlerLevel,
         m_ProjectedRPO_1, m_ProjectedRPO_2, m_ProjectedRPO_3, m_TeamName, m_RunsRequired, lbl_RunsRequired, m_BallsRemaining,
         m_RunTemplate, m_OverContent, m_PanelProjectedRPO, m_PanelRunsRequired, m_PanelRunsLead, txt_Lead_Title, txt_Lead_Runs,
         lbl_Lead_Runs)
DESCRIBE_ACTIONS(CNewOverCompleteIndicator, OnCloseButtonClicked)
