#include "store/CInsufficientCoins.h"

#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"
#include "presentation/MenuSounds.h"
#include "store/CNewStorePanel.h"

void CInsufficientCoins::onClickBuyCoins() {
    onClickCancel();
    if (!CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::STORE_PAGE))
        return CNewStorePanel::OpenTab(CatalogItemType::COINS); // also closes the popup in which the coins were missing
    if (const auto store = VQ_UIManager::Instance()->GetPage<CNewStorePanel>(EUIPageId::STORE_PAGE))
        store->SetPanel(CatalogItemType::COINS);
}
void CInsufficientCoins::onClickCancel() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->HidePage(m_PageId);
}

DESCRIBE(CInsufficientCoins)
DESCRIBE_ACTIONS(CInsufficientCoins, onClickBuyCoins, onClickCancel)
