#pragma once
#include "economy/StoreItemLocalData.h"
#include "foundation/VQ_UIPage.h"
#include "store/CStoreSubPanel.h"

class Button;
class PanelButtonHelper;
struct CatalogItem;

class CNewStorePanel : public VQ_UIPage { // the store
public:
    // Set in the layout
    StoreItemLocalData iapData;
    Ref<SceneObject> m_RemoveAdsButton, m_PracticeShop; // the second says that nothing costs real money here
    Ref<SceneObject> m_CoinsPanel, m_CashPanel, m_MusicPanel, m_StadiumsPanel;
    Ref<SceneObject> m_CoinsNotification, m_CashNotification, m_MusicNotification, m_StadiumsNotification;
    std::vector<Ref<CStoreSubPanel>> m_SubPanelArray;
    Ref<PanelButtonHelper> m_PanelButtonHelper;
    std::vector<Ref<Button>> m_TabButtons; // cash, coins, grounds, music, cards

    std::vector<StoreEntry> allCatalogList; // the catalogue's items, then what is sold for real money

    static void Visit(CatalogItemType tab); // from any page

    void Init() override;
    void onStoreInitialized();
    void SetPanel(Ref<SceneObject> body);
    void SetPanel(CatalogItemType tab);
    void OnInventoryUpdate(const CatalogItem& item);
    const StoreEntry* GetCatalogByID(std::string_view id) const; // a product for real money
    void OnRemoveAdsButtonClicked();
    void OnPurchaseSuccess(const std::string& productId);

    void ShowCash() { SetPanel(CatalogItemType::CASH); }
    void ShowCoins() { SetPanel(CatalogItemType::COINS); }
    void ShowStadiums() { SetPanel(CatalogItemType::STADIUM); }
    void ShowMusic() { SetPanel(CatalogItemType::MUSIC); }
    void ShowCards(); // the packs have a page of their own, which lies on this one

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Open(const Ref<SceneObject>& body, int tab);
    void SetMarkers();
    void OnInventoryFetched(bool success);
    void OnSaleFetched(bool success) {
        if (success && Active) onStoreInitialized();
    }
};
