#include "foundation/VQ_UIPage.h"

#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"

void VQ_UIPage::HidePage() {
    DeInit();
    Active = false;
    Object().SetActive(false);
}

void VQ_UIPage::ActivateOnInit() {
    Active = true;
    Object().SetActive(true);
    if (const auto group = Object().Get<Group>(); group && m_FadeSeconds > 0) {
        constexpr float begins = 0.01f; // greater than 0, because a page with opacity 0 would let touches pass to the page behind
        group->Alpha = begins;
        TweenValue(&Object(), begins, 1.0f, m_FadeSeconds,
                   [group](float alpha) {
                       if (group) group->Alpha = alpha;
                   })
            .Eased(Ease::OutQuad)
            .UsingClock(Clock::Real);
    }
}

void VQ_UIPage::DownloadingComplete() {
    if (callBack) callBack(*this);
}

void VQ_UIPage::ShowPage() {
    Init();
    ActivateOnInit();
}

DESCRIBE(VQ_UIPage, m_PageId, m_FadeSeconds)
