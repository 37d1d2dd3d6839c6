#include "foundation/UIToast.h"
#include "foundation/EUIPageId.h"
#include "foundation/SignalBus.h"
#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void UIToast::Construct(std::shared_ptr<SignalBus> signalBus) {
    m_SignalBus = std::move(signalBus);
    m_SignalBus->DeclareSignal<UIShowToastSignal>();
    m_SignalBus->Subscribe(this, &UIToast::OnShowToast);
}
void UIToast::OnDestroy() {
    if (m_SignalBus) m_SignalBus->Unsubscribe(this, &UIToast::OnShowToast);
}
void UIToast::OnEnable() {
    if (!m_PendingToasts.empty()) m_DequeueAndShowToastsCoroutine = Run(DequeueAndShowToasts());
}
// Deactivating the object stops the routine that shows messages, so a half-visible message is hidden here.
void UIToast::OnDisable() {
    if (m_CanvasGroup) m_CanvasGroup->Alpha = 0;
}

void UIToast::OnShowToast(const UIShowToastSignal& signal) {
    m_PendingToasts.push_back({signal.Message, std::max(signal.Duration, m_ToastDuration)});
    if (!m_DequeueAndShowToastsCoroutine) m_DequeueAndShowToastsCoroutine = Run(DequeueAndShowToasts());
}
void UIToast::CancelPendingToasts(const std::string& message) {
    std::erase_if(m_PendingToasts, [&](const PendingToast& toast) { return toast.Message == message; });
}
void UIToast::Clear() {
    Stop(m_DequeueAndShowToastsCoroutine);
    m_PendingToasts.clear();
    m_CanvasGroup->Alpha = 0;
}

bool UIToast::CanShowOnOpenPages() const {
    const auto pages = VQ_UIManager::Instance();
    const auto isOpen = [&](auto id) {
        const auto page = pages->GetPagebyID(id);
        return page && page->Object().IsActiveInScene();
    };
    if (pages && (std::ranges::any_of(m_NotOver, isOpen) || (!m_Over.empty() && std::ranges::none_of(m_Over, isOpen))))
        return false;
    return !m_IsPatient || !WouldCoverText();
}
bool UIToast::WouldCoverText() const {
    const auto own = m_CanvasGroup->Object().Get<Rectangle>();
    if (!own) return false;
    const Rect toast = own->ScreenArea();
    return std::ranges::any_of(FindAllInScenes<Label>(Search::Active), [&](const Ref<Label>& label) {
        const auto place = label->Object().Get<Rectangle>();
        const auto canvas = label->Object().InParents<Canvas>();
        if (label == m_Text || label->Text.empty() || !place || !canvas || canvas->InWorld) return false;
        const Rect text = place->ScreenArea();
        const bool isApart = text.X >= toast.X + toast.Width || text.X + text.Width <= toast.X ||
                             text.Y >= toast.Y + toast.Height || text.Y + text.Height <= toast.Y;
        if (isApart) return false;
        for (auto above = Ref<SceneObject>(&label->Object()); above; above = above->Parent())
            if (const auto group = above->Get<Group>(); group && group->Alpha <= 0) return false;
        return true;
    });
}
Routine UIToast::WaitUntilShowable() {
    // if `m_IsPatient`: a message waits until nothing has forbidden it for this many seconds without a break
    constexpr double quiet = 2;
    for (double since = Time::RealNow();; co_await NextFrame())
        if (!CanShowOnOpenPages())
            since = Time::RealNow();
        else if (!m_IsPatient || Time::RealNow() >= since + quiet)
            co_return;
}
Routine UIToast::DequeueAndShowToasts() {
    while (!m_PendingToasts.empty()) {
        co_await WaitUntilShowable();
        if (m_PendingToasts.empty()) co_return; // `CancelPendingToasts` may have removed the message meanwhile
        PendingToast toast = std::move(m_PendingToasts.front());
        m_PendingToasts.pop_front();
        m_Text->Text = toast.Message;
        co_await Fade(0, 1);
        constexpr double readable = 1; // in seconds; a message that was hidden sooner is shown once more
        const double start = Time::Now(), end = start + toast.Duration;
        co_await Until([this, end] { return Time::Now() >= end || !CanShowOnOpenPages(); });
        if (!CanShowOnOpenPages() && Time::Now() < start + readable && !std::exchange(toast.IsToastShownAgain, true))
            m_PendingToasts.push_front(toast);
        co_await Fade(1, 0);
    }
}
Routine UIToast::Fade(float from, float to) {
    // real time, so that messages also fade while the match is paused
    for (float elapsed = Time::RealDelta();; elapsed += Time::RealDelta()) {
        const float part = m_FadeDuration > 0 ? std::clamp(elapsed / m_FadeDuration, 0.0f, 1.0f) : 1;
        m_CanvasGroup->Alpha = Lerp(from, to, part);
        if (part >= 1) co_return;
        co_await NextFrame();
    }
}

DESCRIBE(UIToast, m_ToastDuration, m_FadeDuration, m_CanvasGroup, m_Text, m_NotOver, m_Over, m_IsPatient)
