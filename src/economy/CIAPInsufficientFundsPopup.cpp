#include "economy/CIAPInsufficientFundsPopup.h"

#include "economy/CNewStorePanel.h"
#include "economy/StorePurchase.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void CIAPInsufficientFundsPopup::Init() {
    VQ_UIPage::Init();
    MatchPages::Write(m_Title, m_CatalogItemType == CatalogItemType::CASH ? "NOT ENOUGH CASH" : "NOT ENOUGH COINS");
}
void CIAPInsufficientFundsPopup::OnClickCancel() { VQ_UIManager::Instance()->HidePage(m_PageId); }
void CIAPInsufficientFundsPopup::OnClickGetMore() {
    const auto pages = VQ_UIManager::Instance();
    if (m_CatalogItemType == CatalogItemType::CASH && !StorePurchase::SellsCash()) {
        pages->HidePage(m_PageId);
        return StorePurchase::TellWhereCashIs();
    }
    pages->HideAllpages();
    CGameFSM::S_FSM->ChangeToStore();
    if (const auto store = pages->GetPage<CNewStorePanel>(EUIPageId::STORE_PAGE); store && store->Active)
        store->SetPanel(m_CatalogItemType);
}

DESCRIBE(CIAPInsufficientFundsPopup, m_Title)
DESCRIBE_ACTIONS(CIAPInsufficientFundsPopup, OnClickCancel, OnClickGetMore)
