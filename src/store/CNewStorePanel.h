#pragma once
#include "economy/StoreItemLocalData.h"
#include "foundation/VQ_UIPage.h"
#include "store/CStoreSubPanel.h"

class Button;
class PanelButtonHelper;
struct CatalogItem;
enum class VQ_UIPage_EUIPageId;

class CNewStorePanel : public VQ_UIPage { // the store's page, with a tab for each kind of item
public:
    StoreItemLocalData iapData;
    // `m_PracticeShop` is a notice that purchases cost no real money in this version
    Ref<SceneObject> m_RemoveAdsButton, m_PracticeShop;
    Ref<SceneObject> m_CoinsPanel, m_CashPanel, m_MusicPanel, m_StadiumsPanel;
    Ref<SceneObject> m_CoinsNotification, m_CashNotification, m_MusicNotification, m_StadiumsNotification;
    std::vector<Ref<CStoreSubPanel>> m_SubPanelArray;
    Ref<PanelButtonHelper> m_PanelButtonHelper;
    std::vector<Ref<Button>> m_TabButtons; // in the order cash, coins, stadiums, music, cards

    std::vector<StoreEntry> allCatalogList; // items of the catalogue, followed by the products for real money

    static void OpenTab(CatalogItemType tab); // leaves the current page and opens this tab of the store
    // The page above the main menu from which the user has come, such as the live challenge. The way back leads to it.
    static inline std::optional<VQ_UIPage_EUIPageId> LeftPageAboveMenu;
    static std::optional<VQ_UIPage_EUIPageId> FindPageAboveMenu();

    void Init() override;
    void onStoreInitialized();
    void SetPanel(Ref<SceneObject> body);
    void SetPanel(CatalogItemType tab);
    void OnInventoryUpdate(const CatalogItem& item);
    const StoreEntry* GetCatalogByID(std::string_view id) const; // searches only the products for real money
    void OnRemoveAdsButtonClicked();
    void OnPurchaseSuccess(const std::string& productId);

    void ShowCash() { SetPanel(CatalogItemType::CASH); }
    void ShowCoins() { SetPanel(CatalogItemType::COINS); }
    void ShowStadiums() { SetPanel(CatalogItemType::STADIUM); }
    void ShowMusic() { SetPanel(CatalogItemType::MUSIC); }
    void ShowCards(); // opens the card packs, which are a separate page on top of the store

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowTab(const Ref<SceneObject>& body, int tab);
    void UpdateNewItemMarkers();
    void OnInventoryFetched(bool success);
    void OnSaleFetched(bool success) {
        if (success && Active) onStoreInitialized();
    }
};
