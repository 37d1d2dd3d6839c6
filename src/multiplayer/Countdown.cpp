/*
 * Controls the countdowns of the timer page by passing each call on to the timer of the given
 * face. The functions that act on a timer look the page up each time and do nothing without it.
 * `Start` comes before the others, because it shows the page and gives the timer its times, which
 * `SetText` and `ShortenRemainingTime` then use.
 */
#include "multiplayer/Countdown.h"

#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "multiplayer/MPTimerPage.h"
#include "multiplayer/MPTimerSubPanels.h"
#include "platform/interface/Interface.h"
#include "services/RemoteConfigController.h"

namespace {
Ref<MPTimerPage> TimerPage() {
    const auto pages = VQ_UIManager::Instance();
    return pages ? pages->GetPage<MPTimerPage>(VQ_UIPage_EUIPageId::MP_TIMER_PAGE) : Ref<MPTimerPage>();
}
Ref<MPTimerSubPanels> Timer(Countdown::Face face) {
    const auto page = TimerPage();
    return page ? page->GetTimer(face) : Ref<MPTimerSubPanels>();
}
} // namespace

// `CGameFSM::S_FSM` must already exist. A configured time replaces `otherwise` even if it is 0.
float Countdown::ConfiguredSeconds(std::string_view key, float otherwise) {
    const auto& values = CGameFSM::S_FSM->RemoteTimerValuesList();
    const auto found = std::ranges::find(values, key, &RemoteTimerValues::Key);
    return found == values.end() ? otherwise : static_cast<float>(found->Time);
}
void Countdown::Start(Face face, float seconds, const std::string& text, Ref<Behaviour> owner, std::function<void()> ended,
                      float shortened) {
    const auto timer = Timer(face);
    if (!timer) return;
    // deactivating the timer removes the listeners of the last countdown
    timer->Object().SetActive(false);
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::SCORECARD); // it would cover the countdown and what there is to do
    VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::MP_TIMER_PAGE);
    timer->UpdateUISpecificComponent(seconds, shortened, text);
    TimerPage()->SetTimer(false, face);
    // The listener is added only now, because the deactivation above would have removed it.
    if (ended) timer->TimerEnded.Add(owner, [ended = std::move(ended)](MPTimerSubPanels&) { ended(); });
}
void Countdown::SetText(Face face, const std::string& text) {
    // The timer's own two times are passed back unchanged, so that only the text is replaced.
    if (const auto timer = Timer(face))
        timer->UpdateUISpecificComponent(timer->m_PrimaryTimeToTick, timer->m_SecondaryTimeToTick, text);
}
void Countdown::MoveTo(Face face, Vec2 place) {
    if (const auto timer = Timer(face)) timer->Object().Get<Rectangle>()->Place = place;
}
void Countdown::ResetPosition(Face face) {
    if (const auto timer = Timer(face)) MoveTo(face, Vec2(timer->m_TimerPosition));
}
void Countdown::ShortenRemainingTime(Face face) {
    if (const auto page = TimerPage()) page->SetTimer(true, face);
}
void Countdown::Stop(Face face) {
    if (const auto page = TimerPage()) page->DisableTimer(face);
}
