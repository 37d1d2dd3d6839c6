/*
 * Closes the popup with a click sound and, if the user wants to buy coins, then opens the store at
 * its coins tab.
 */
#include "store/CInsufficientCoins.h"

#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"
#include "presentation/MenuSounds.h"
#include "store/CNewStorePanel.h"

void CInsufficientCoins::onClickBuyCoins() {
    onClickCancel();
    CNewStorePanel::OpenTab(CatalogItemType::COINS);
}
void CInsufficientCoins::onClickCancel() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->HidePage(m_PageId);
}

DESCRIBE(CInsufficientCoins)
DESCRIBE_ACTIONS(CInsufficientCoins, onClickBuyCoins, onClickCancel)
