/*
 * Handles a purchase that costs more than the user has: the popup names the currency that is
 * lacking and leads to the matching tab of the store. HandleInsufficientFund is the way in, and
 * does nothing if there is neither a page manager nor a way to show a message.
 */
#include "store/CIAPInsufficientFundsPopup.h"

#include "economy/ZRTCurrency.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "store/CNewStorePanel.h"
#include "store/StorePurchase.h"

void CIAPInsufficientFundsPopup::Init() {
    VQ_UIPage::Init();
    MatchPages::WriteText(m_Title, m_CatalogItemType == CatalogItemType::CASH ? "NOT ENOUGH CASH" : "NOT ENOUGH COINS");
}
void CIAPInsufficientFundsPopup::OnClickCancel() { VQ_UIManager::Instance()->HidePage(m_PageId); }
void CIAPInsufficientFundsPopup::OnClickGetMore() {
    OnClickCancel();
    // The cash tab would be of no use while cash is not sold, so the user learns how to win it
    // instead.
    if (m_CatalogItemType == CatalogItemType::CASH && !StorePurchase::IsCashForSale())
        return StorePurchase::ExplainHowToWinCash();
    CNewStorePanel::OpenTab(m_CatalogItemType);
}

void ZRTCurrency::HandleInsufficientFund(CatalogItemType a_itemType) {
    const auto pages = VQ_UIManager::Instance();
    if (!pages) return;
    constexpr auto id = VQ_UIPage_EUIPageId::IAP_INSUFFICIENT_FUNDS_POPUP_PAGE;
    if (const auto popup = pages->GetPage<CIAPInsufficientFundsPopup>(id)) {
        // Init picks the title by this type, so it is stored before the page is shown.
        popup->m_CatalogItemType = a_itemType;
        pages->ShowPage(id);
    } else if (CGenericDB::Get()) { // scenes without this popup only show a message
        const bool isCash = a_itemType == CatalogItemType::CASH;
        CGenericDB::ShowMessage(isCash ? "NOT ENOUGH CASH" : "NOT ENOUGH COINS", "This costs more than you have.");
    }
}

DESCRIBE(CIAPInsufficientFundsPopup, m_Title)
DESCRIBE_ACTIONS(CIAPInsufficientFundsPopup, OnClickCancel, OnClickGetMore)
