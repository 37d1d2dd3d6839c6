#include "foundation/CUIPage.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"

void CUIPage::Awake() {
    DefaultLocalPosition = Object().LocalPosition();
    Initialize();
}
void CUIPage::ShowPage() { Object().SetLocalPosition(DefaultLocalPosition); }
void CUIPage::InstantiatePage() {
    if (!m_OnceInstantiated) Instantiations();
}
void CUIPage::DownloadingComplete() {
    if (const auto call = callBack) call(*this);
    if (CGameFSM::S_FSM) CGameFSM::S_FSM->OnUIPageLoaded(*this);
}
Ref<CGameFSM> CUIPage::GameFSM() const { return CGameFSM::S_FSM; }
Ref<CGameModuleHandler> CUIPage::GameModuleHandler() const { return CGameModuleHandler::m_ModuleHandler; }
void CQBUIPage::OnStart() {
    CObjectBehaviour::OnStart();
    Initialise();
}

DESCRIBE(CUIPage, m_PageId)
DESCRIBE(CUIAdditivePage)
DESCRIBE(CGetAdditveList)
DESCRIBE(CAdditive)
