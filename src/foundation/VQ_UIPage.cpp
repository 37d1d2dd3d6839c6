#include "foundation/VQ_UIPage.h"

#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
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
        group->Alpha = 0;
        TweenValue(&Object(), 0.0f, 1.0f, m_FadeSeconds,
                   [group](float alpha) {
                       if (group) group->Alpha = alpha;
                   })
            .Eased(Ease::OutQuad)
            .In(Clock::Real);
    }
}

void VQ_UIPage::DownloadingComplete() {
    if (callBack) callBack(*this);
}

void VQ_UIPage::ShowPage() {
    Init();
    ActivateOnInit();
}

Ref<CGameFSM> VQ_UIPage::GameFSM() const { return CGameFSM::S_FSM; }
Ref<CGameModuleHandler> VQ_UIPage::GameModuleHandler() const { return CGameModuleHandler::m_ModuleHandler; }

DESCRIBE(VQ_UIPage, m_PageId, m_FadeSeconds)
