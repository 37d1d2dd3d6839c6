#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CNewBowlingControlPage.h"
#include "fielding/CCustomFieldingPage.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "multiplayer/Countdown.h"
#include "multiplayer/MPTimerPage.h"
#include "multiplayer/MPTimerSubPanels.h"
#include "multiplayer/MatchMakingController.h"
#include "services/AnalyticsParameters.h"

namespace {
constexpr auto CountdownStyle = Countdown::Face::TimerUIType_Clock;
Ref<MPTimerPage> TimerPage() { return VQ_UIManager::Instance()->GetPage<MPTimerPage>(VQ_UIPage_EUIPageId::MP_TIMER_PAGE); }
Ref<MPTimerSubPanels> BowlingTimerPanel() {
    return TimerPage() ? TimerPage()->GetTimer(CountdownStyle) : Ref<MPTimerSubPanels>();
}
float TimeLeftToBowl() {
    return MatchMakingController::Instance ? std::max(MatchMakingController::Instance->Timeouts.SecondsLeftToBowl(), 0.0f)
                                           : INFINITY;
}
} // namespace

void CNewBowlingControlPage::ResetIdleTimer() {
    m_CutoffTimeToStartCountdown = m_PrimaryTimeToStartTimer;
    m_IsAFKTimerShowing = m_HasPlayerDoneAnyBowlingAction = false;
}
void CNewBowlingControlPage::UpdateIdleTimer(float seconds) {
    if (!CGameFSM::S_FSM->IsMultiplayerGame()) return;
    const auto bowler = CBowlingFSM::Instance() ? CBowlingFSM::Instance()->m_currentState : Ref<CBowlingState>();
    // No countdown while the bowler runs up or is not ready yet.
    if (!bowler || bowler->m_stateEvent != CBowlingState_EStateEvents::BowlingIdleState) {
        if (m_IsAFKTimerShowing) OnPrecisionMeterClicked();
        return ResetIdleTimer();
    }
    if (HasFinishedBowlingInput()) return;
    // True if the time limit for the whole ball is almost over. Touches no longer stop the countdown then.
    const bool isLastCall =
        TimeLeftToBowl() <= (m_IsAFKTimerShowing && BowlingTimerPanel() ? BowlingTimerPanel()->Timer() : m_TimerTime);
    if (!isLastCall && m_CutoffTimeToStartCountdown >= 0 && (m_CutoffTimeToStartCountdown -= seconds) >= 0) return;
    m_CutoffTimeToStartCountdown = -1;
    if (m_IsAFKTimerShowing) {
        if (std::exchange(m_HasPlayerDoneAnyBowlingAction, false) && BowlingTimerPanel()) BowlingTimerPanel()->ResumeTimer();
        return;
    }
    const auto fielding = CGameModuleHandler::Instance()->FieldingModuleHandler();
    const bool setsField = fielding->IsCustomFieldingEnabledForMP ||
                           (m_CustomFielding && m_CustomFielding->Object().IsActive()); // the field editor has its own countdown
    if (setsField) return;
    m_TimerTime = Countdown::ConfiguredSeconds("CNewBowlingControlPage_TimerTime", m_TimerTime);
    Countdown::Start(CountdownStyle, std::min(m_TimerTime, TimeLeftToBowl()), "", this, [this] { TimerPage_TimerEnded(); });
    // beside the label with the type of delivery; in layout units from the middle of the upper edge
    Countdown::MoveTo(CountdownStyle, {-720, -176});
    m_IsAFKTimerShowing = true;
}
void CNewBowlingControlPage::OnBowlingControlTouched() {
    m_CutoffTimeToStartCountdown = m_IsAFKTimerShowing ? m_SecondaryTimeToStartTimer : m_PrimaryTimeToStartTimer;
    if (!m_IsAFKTimerShowing) return;
    m_HasPlayerDoneAnyBowlingAction = true;
    if (BowlingTimerPanel()) BowlingTimerPanel()->PauseTimer();
}
void CNewBowlingControlPage::OnPrecisionMeterClicked() {
    m_IsAFKTimerShowing = false;
    m_HasPlayerDoneAnyBowlingAction = true;
    if (TimerPage()) TimerPage()->DisableAllTimers();
}
void CNewBowlingControlPage::TimerPage_TimerEnded() {
    OnPrecisionMeterClicked();
    CGameModuleHandler::Instance()->ForceDeclareWinnerOnMultiplayerDisconnection(
        AnalyticsParameters::EMultiplayerMatchDisconnectionReasons::win_bowler_afk, false, false);
}
