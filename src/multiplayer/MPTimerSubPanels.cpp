#include "multiplayer/MPTimerSubPanels.h"

#include "fielding/CFieldingModuleHandler.h"
#include "foundation/CGameTimer.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void MPTimerSubPanels::UpdateUISpecificComponent(float primaryTime, float secondaryTime, const std::string&) {
    m_PrimaryTimeToTick = primaryTime;
    m_SecondaryTimeToTick = secondaryTime;
}

void MPTimerSubPanels::SetTimer(bool resetToSecondaryTime, Vec3 position, Vec3 scale, bool forceUpdatePosition) {
    if (const auto rectangle = Object().Get<Rectangle>())
        rectangle->Place = Vec2(forceUpdatePosition ? position : m_TimerPosition);
    Object().SetLocalScale(forceUpdatePosition ? scale : m_TimerScale);
    if (!resetToSecondaryTime)
        m_Timer = m_TotalTimeForClockTimerToTick = m_PrimaryTimeToTick;
    else if (m_SecondaryTimeToTick != 0 && m_SecondaryTimeToTick < m_Timer)
        m_Timer = m_TotalTimeForClockTimerToTick = m_SecondaryTimeToTick;
    m_TimerStarted = true;
    m_IsPaused = false;
}

void MPTimerSubPanels::SetAlpha(float alpha) {
    if (const auto group = Object().Get<Group>()) group->Alpha = alpha;
}
void MPTimerSubPanels::ShowTimer() { SetAlpha(1); }
void MPTimerSubPanels::HideTimer() { SetAlpha(0); }

void MPTimerSubPanels::OnUpdate() {
    if (!m_TimerStarted) return;
    if (m_Timer <= 0 && !m_TimerEnded) {
        m_TimerEnded = true;
        m_TimerStarted = false;
        TimerEnded(*this);
    } else if (!m_IsPaused)
        m_Timer = m_Timer > 0 ? m_Timer - Time::Delta() : 0;
}

void MPTimerSubPanels::DeInit() {
    m_IsEnabled = m_TimerEnded = m_TimerStarted = false;
    m_Timer = m_TotalTimeForClockTimerToTick = 0;
    TimerEnded.Clear();
    ShowTimer();
}

void MPTimerSubPanels::UpdateTimerAfterPause(float seconds) { m_Timer = std::max(0.0f, m_Timer - seconds); }

void BannerTypeTimer::UpdateUISpecificComponent(float primaryTime, float secondaryTime, const std::string& description) {
    MPTimerSubPanels::UpdateUISpecificComponent(primaryTime, secondaryTime, description);
    if (m_DescriptionText) m_DescriptionText->Text = description;
}

void BannerTypeTimer::Update() {
    OnUpdate();
    if (m_TimerStarted && m_TimerText) m_TimerText->Text = CUtilities::GetFormattedTimeStringForTimeInSeconds(m_Timer);
}

void ClockTypeTimer::Update() {
    OnUpdate();
    if (!m_TimerStarted) return;
    const float left = m_TotalTimeForClockTimerToTick > 0 ? m_Timer / m_TotalTimeForClockTimerToTick : 0;
    const std::string seconds = std::to_string(static_cast<int>(std::floor(m_Timer + 1)));
    if (m_ClockImage) m_ClockImage->Fill = left;
    if (m_ClockTimerText) m_ClockTimerText->Text = seconds.size() < 2 ? "0" + seconds : seconds;
    if (m_PointerHolder) m_PointerHolder->SetLocalRotation(FromEuler({0, 0, left * -360}));
}
void MPFieldingPresetTimer::OnDisable() {
    ClockTypeTimer::OnDisable();
    const auto match = CGameModuleHandler::Instance();
    if (const auto fielding = match ? match->FieldingModuleHandler() : nullptr) fielding->IsCustomFieldingEnabledForMP = false;
}

DESCRIBE_ENUM(MPTimerPage_TimerUIType, TimerUIType_Banner, TimerUIType_Clock, TimerUIType_FieldingPresetClock)
DESCRIBE(MPTimerSubPanels, m_TimerType, m_TimerPosition, m_TimerScale)
DESCRIBE(BannerTypeTimer, m_TimerText, m_DescriptionText)
DESCRIBE(ClockTypeTimer, m_ClockImage, m_ClockTimerText, m_PointerHolder)
DESCRIBE(MPFieldingPresetTimer)
