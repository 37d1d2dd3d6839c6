#include "multiplayer/MPTimerPage.h"

#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "multiplayer/MPTimerSubPanels.h"
#include "platform/core/Describe.h"

void MPTimerPage::DeInit() {
    VQ_UIPage::DeInit();
    for (const auto& timer : m_TimerSubPanels)
        if (timer) timer->Object().SetActive(false);
}
Ref<MPTimerSubPanels> MPTimerPage::GetTimer(TimerUIType kind) const {
    const auto found =
        std::ranges::find_if(m_TimerSubPanels, [&](const auto& timer) { return timer && timer->TimerType() == kind; });
    return found == m_TimerSubPanels.end() ? Ref<MPTimerSubPanels>() : *found;
}
void MPTimerPage::SetTimer(bool resetToSecondaryTime, TimerUIType kind, Vec3 position, Vec3 scale, bool forceUpdatePosition) {
    const auto timer = GetTimer(kind);
    if (!timer) return;
    timer->Object().SetActive(true);
    timer->SetTimer(resetToSecondaryTime, position, scale, forceUpdatePosition);
}
void MPTimerPage::DisableTimer(TimerUIType kind) {
    const auto timer = GetTimer(kind);
    if (!timer) return;
    timer->Object().SetActive(false);
    if (std::ranges::none_of(m_TimerSubPanels, [](const auto& other) { return other && other->IsEnabled(); }))
        VQ_UIManager::Instance()->HidePage(EUIPageId::MP_TIMER_PAGE);
}
void MPTimerPage::DisableAllTimers() { VQ_UIManager::Instance()->HidePage(EUIPageId::MP_TIMER_PAGE); }
void MPTimerPage::UpdateTimerAfterPause(float seconds) {
    for (const auto& timer : m_TimerSubPanels)
        if (timer && timer->IsEnabled()) timer->UpdateTimerAfterPause(seconds);
}
DESCRIBE(MPTimerPage, m_PageId, m_FadeSeconds, m_TimerSubPanels)
