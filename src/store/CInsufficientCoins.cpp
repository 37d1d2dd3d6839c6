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
    const auto game = CGameFSM::S_FSM;
    if (!game->IsCurrentState(CGameState_StateEvents::STORE_PAGE)) game->ChangeToStore();
    if (const auto store = VQ_UIManager::Instance()->GetPage<CNewStorePanel>(EUIPageId::STORE_PAGE); store && store->Active)
        store->SetPanel(CatalogItemType::COINS);
}
void CInsufficientCoins::onClickCancel() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->HidePage(m_PageId);
}

DESCRIBE(CInsufficientCoins)
DESCRIBE_ACTIONS(CInsufficientCoins, onClickBuyCoins, onClickCancel)
