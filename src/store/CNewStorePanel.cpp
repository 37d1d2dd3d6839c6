/*
 * Runs the store as one page whose tabs are panels switched on and off, except for the card packs,
 * which have their own page. onStoreInitialized merges catalogue items and products for real money
 * into allCatalogList, which the tabs, the markers and the product lookup read. Late responses
 * rebuild that list and refill the visible tab. Each change of tab ends in ShowTab, while other
 * pages enter through OpenTab, which first changes the game's state.
 */
#include "store/CNewStorePanel.h"

#include "data/CGameSettings_Progress.h"
#include "economy/Catalog.h"
#include "economy/Inventory.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/Choices.h"
#include "foundation/EUIPageId.h"
#include "foundation/EventManager.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "presentation/ground/GroundPlan.h"
#include "presentation/ground/Grounds.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/PlatformServices.h"
#include "store/IAPController.h"
#include "store/StorePurchase.h"

using MatchPages::Show;
using Tavmo::Framework::PlatformServices::PlatformServices;
using Tavmo::Framework::PlatformServices::InAppPurchase::InAppPurchaseService;

namespace {
// Adds every stadium of the game, unless the layout of the page already lists it.
void AddMissingStadiums(std::vector<StoreItemStadium>& stadiums) {
    // The id is built from the key: a ground with the key ABC is looked up as STADIUM_ABC. An
    // entry from the layout stays as it is, a ground without rent is added as free, and a second
    // run adds nothing.
    for (const auto& ground : Grounds::All()) {
        const std::string id = "STADIUM_" + ground->Key;
        if (std::ranges::find(stadiums, id, &StoreItemStadium::id) == stadiums.end())
            stadiums.push_back({ground->Key, ground->Name, ground->Picture("evening"), id, ground->Rent == 0});
    }
}
} // namespace

std::optional<VQ_UIPage_EUIPageId> CNewStorePanel::FindPageAboveMenu() {
    // If both pages are active, the live challenge wins because it is asked first.
    for (const auto id : {EUIPageId::LIVE_CHALLENGE_PAGE, EUIPageId::SUPER_OVER_SELECTION_PAGE})
        if (const auto page = VQ_UIManager::Instance()->GetPagebyID(id); page && page->Active) return id;
    return {};
}
void CNewStorePanel::OpenTab(CatalogItemType tab) {
    const auto pages = VQ_UIManager::Instance();
    // If the store is already open only the tab changes, so the remembered way back is kept.
    if (!CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::STORE_PAGE)) {
        // This has to be looked up before HideAllpages, after which neither page would be active.
        const auto left = FindPageAboveMenu();
        pages->HideAllpages(); // also a popup that asked for the missing coins
        CGameFSM::S_FSM->ChangeToStore();
        LeftPageAboveMenu = left;
    }
    // OnEnable picks a tab of its own, so the wanted one is set once the store is active.
    if (const auto store = pages->GetPage<CNewStorePanel>(EUIPageId::STORE_PAGE); store && store->Active) store->SetPanel(tab);
}
void CNewStorePanel::Init() {
    VQ_UIPage::Init();
    // This comes before onStoreInitialized, because the stadium marker counts only stadiums that
    // are in this list.
    AddMissingStadiums(iapData.StadiumList);
    onStoreInitialized();
    // catalogue and items come late if a request was lost at the sign-in
    Inventory::InventoryLoaded.Connect(this, &CNewStorePanel::onStoreInitialized);
    using namespace Tavmo::Framework::PlatformServices::InventoryAndStoreService;
    // The sale is loaded again, because it may have ended since the store was last open.
    if (const auto sale = PlatformServices::Instance()->GetService<ISaleService>()) {
        // Connected before Initialize, so that an immediate answer is not missed.
        sale->GetOnInitializedSignal().Connect(this, &CNewStorePanel::OnSaleFetched);
        sale->Initialize();
    }
    // If the response to a purchase was lost, the item appears once the inventory has been loaded.
    if (const auto owned = PlatformServices::Instance()->GetService<IInventoryService>())
        owned->OnInventoryUpdated().Connect(this, &CNewStorePanel::OnInventoryFetched);
    // While the shop is not ready, the call above leaves out the products for real money; the
    // event runs it again to add them.
    if (!PlatformServices::Instance()->IsStoreInitialized())
        Tavmo::Framework::Events::EventManager::Subscribe(InAppPurchaseService::StoreInitializedEvent, this,
                                                          &CNewStorePanel::onStoreInitialized);
}

// Builds the list of items anew each time, because it changes with the account, with sales and with late responses.
void CNewStorePanel::onStoreInitialized() {
    const auto services = PlatformServices::Instance();
    allCatalogList.clear();
    if (services->m_Catalog)
        for (const CatalogItem& item : services->m_Catalog->CatalogItems()) allCatalogList.push_back({item, false});
    // Until the shop is ready the list holds only catalogue items, and GetCatalogByID finds
    // nothing.
    if (const auto shop = services->GetService<InAppPurchaseService>(); shop && shop->IsInitialized())
        for (const auto& product : shop->Catalog) allCatalogList.push_back({product, true});
    UpdateNewItemMarkers();
    OnInventoryFetched(true);
}
void CNewStorePanel::OnInventoryFetched(bool success) {
    // Hidden tabs can be skipped, because ShowTab fills a tab when it opens.
    for (const auto& panel : m_SubPanelArray)
        if (success && panel->Object().IsActiveInScene()) panel->SetPanel(allCatalogList);
}

void CNewStorePanel::UpdateNewItemMarkers() {
    int coins = 0, music = 0, stadiums = 0;
    for (const StoreEntry& entry : allCatalogList) {
        if (entry.IsForRealMoney) continue;
        coins += entry.ItemType == CatalogItemType::COINS;
        music += entry.ItemType == CatalogItemType::MUSIC;
        // A stadium counts only if the page lists it under the same id and it is neither free nor
        // coming soon.
        if (entry.ItemType == CatalogItemType::STADIUM)
            for (const StoreItemStadium& stadium : iapData.StadiumList)
                stadiums += stadium.id == entry.ItemId && !stadium.isFree && !stadium.isComingSoon;
    }
    // A marker shows if no amount is stored under its key or if the stored one is smaller. With 5
    // stored, a count of 6 shows it and a count of 5 hides it; with nothing stored, even a count
    // of 0 shows it.
    const auto mark = [](const Ref<SceneObject>& marker, const char* key, int count) {
        Show(marker, !Preferences::Has(key) || Preferences::Get(key, 0) < count);
    };
    mark(m_CoinsNotification, "CoinsItemsAmount", coins);
    mark(m_StadiumsNotification, "StadiumItemsAmount", stadiums);
    mark(m_MusicNotification, "BGMusicItemsAmount", music);
}

void CNewStorePanel::OnEnable() {
    Catalog::CatalogItemPurchased.Connect(this, &CNewStorePanel::OnInventoryUpdate);
    const bool hasAdverts = Service<Adverts>().IsReady(Advert::Rewarded);
    Show(m_RemoveAdsButton, hasAdverts && CGameSettings::GetAdsRemovalStatus() != "OWN");
    Show(m_PracticeShop, Service<RealMoneyStore>().IsSimulated());
    const bool sellsCash = StorePurchase::IsCashForSale();
    // The button is hidden but keeps its position, so the tab numbers in ShowTab still fit.
    if (!m_TabButtons.empty()) m_TabButtons[0]->Object().SetActive(sellsCash);
    // A user who has come back finds the tab as it was left. Otherwise the store starts with cash,
    // or with coins if cash is not sold.
    if (!HasUserComeBack())
        SetPanel(sellsCash ? CatalogItemType::CASH : CatalogItemType::COINS);
    else if (!m_TabButtons.empty() && m_TabButtons.back()->IsSelected)
        ShowCards(); // the cards are a page of their own, which was closed with the store
}
void CNewStorePanel::OnDisable() {
    Catalog::CatalogItemPurchased.Disconnect(this, &CNewStorePanel::OnInventoryUpdate);
    // the page manager is already gone if the game is closed while the store is open
    if (const auto pages = VQ_UIManager::Instance()) pages->HidePage(EUIPageId::GACHA_PACKS_PAGE);
    // A reward may have frozen the balances and not finished its animation, so closing the store
    // releases them.
    StorePurchase::FreezeDisplayedBalances(false);
}

void CNewStorePanel::OnInventoryUpdate(const CatalogItem& item) {
    if (const auto* product = GetCatalogByID(item.ItemId); product && product->RealMoneyPrice > 0)
        return; // a product for real money does not mark its tab as new
    const std::pair<CatalogItemType, Ref<SceneObject>> markers[]{{CatalogItemType::COINS, m_CoinsNotification},
                                                                 {CatalogItemType::CASH, m_CashNotification},
                                                                 {CatalogItemType::STADIUM, m_StadiumsNotification},
                                                                 {CatalogItemType::MUSIC, m_MusicNotification}};
    // At most one marker stays on: a stadium marks its own tab and clears the other three, and a
    // kind without a tab clears all four.
    for (const auto& [type, marker] : markers) Show(marker, type == item.ItemType);
}

void CNewStorePanel::SetPanel(Ref<SceneObject> body) {
    const Ref<SceneObject> bodies[]{m_CashPanel, m_CoinsPanel, m_StadiumsPanel, m_MusicPanel};
    // The order of the bodies has to match the tab numbers in the overload below. A body that is
    // not among them changes nothing.
    for (int tab = 0; tab < 4; ++tab)
        if (bodies[tab] == body) return ShowTab(body, tab);
}
void CNewStorePanel::SetPanel(CatalogItemType tab) {
    switch (tab) {
    case CatalogItemType::CASH: return ShowTab(m_CashPanel, 0);
    case CatalogItemType::COINS: return ShowTab(m_CoinsPanel, 1);
    case CatalogItemType::STADIUM: return ShowTab(m_StadiumsPanel, 2);
    case CatalogItemType::MUSIC: return ShowTab(m_MusicPanel, 3);
    // Kinds without a tab, such as REMOVEADS, leave the current one open.
    default: return;
    }
}
void CNewStorePanel::ShowCards() {
    // The empty body hides the four panels and keeps ShowTab from closing the card packs; 4 is the
    // position of their button.
    ShowTab({}, 4);
    VQ_UIManager::Instance()->ShowPage(EUIPageId::GACHA_PACKS_PAGE);
}
void CNewStorePanel::ShowTab(const Ref<SceneObject>& body, int tab) {
    // The card packs lie on top of the store and would cover the panel that is about to open.
    if (body) VQ_UIManager::Instance()->HidePage(EUIPageId::GACHA_PACKS_PAGE);
    for (const auto& other : {m_CashPanel, m_CoinsPanel, m_StadiumsPanel, m_MusicPanel}) Show(other, other == body);
    if (m_PanelButtonHelper) m_PanelButtonHelper->OnButtonClick(tab);
    // OnEnable later reads this flag to find out whether the cards were the last tab.
    for (size_t i = 0; i < m_TabButtons.size(); ++i) m_TabButtons[i]->IsSelected = static_cast<int>(i) == tab;
    // The opened tab gets the current list each time, which makes up for updates it missed while
    // hidden.
    for (const auto& panel : m_SubPanelArray)
        if (body && Ref<SceneObject>(&panel->Object()) == body) panel->SetPanel(allCatalogList);
}

// The pointer leads into allCatalogList and becomes invalid when onStoreInitialized rebuilds the
// list, so it must not be kept.
const StoreEntry* CNewStorePanel::GetCatalogByID(std::string_view id) const {
    for (const StoreEntry& entry : allCatalogList)
        if (entry.IsForRealMoney && entry.ItemId == id) return &entry;
    return nullptr;
}

void CNewStorePanel::OnRemoveAdsButtonClicked() {
    const auto product = std::ranges::find_if(allCatalogList, [](const StoreEntry& entry) {
        return entry.IsForRealMoney && entry.ItemType == CatalogItemType::REMOVEADS;
    });
    // Without the product, for instance before the shop is ready, the click does nothing.
    if (product == allCatalogList.end()) return;
    // The purchase may end after the page is gone, so the callback tests this reference. It also
    // copies the id, because the list may be rebuilt in the meantime.
    const Ref<CNewStorePanel> self(this);
    StorePurchase::StartPurchase({product->ItemId,
                                  "RM",
                                  0,
                                  false,
                                  [self, id = product->ItemId] {
                                      if (self) self->OnPurchaseSuccess(id);
                                  },
                                  {}});
}
void CNewStorePanel::OnPurchaseSuccess(const std::string& productId) {
    // Hidden at once, since OnEnable checks the removal status only when the store opens again.
    Show(m_RemoveAdsButton, false);
    CGameSettings::SetAdsRemovalStatus();
    const auto shop = IAPController::Instance();
    GenericAnalyticsEvents::IAPBIEvents("c_iap_success_no_ads", {}, {}, productId, shop->GetCurrencyCode(productId),
                                        shop->GetCostOfProduct(productId));
}

DESCRIBE(StoreItemStadium, title, infoText, mainSprite, id, isFree, isComingSoon)
DESCRIBE(StoreItemLocalData, StadiumList)
DESCRIBE(CNewStorePanel, iapData, m_RemoveAdsButton, m_PracticeShop, m_CoinsPanel, m_CashPanel, m_MusicPanel, m_StadiumsPanel,
         m_CoinsNotification, m_CashNotification, m_MusicNotification, m_StadiumsNotification, m_SubPanelArray,
         m_PanelButtonHelper, m_TabButtons)
DESCRIBE_ACTIONS(CNewStorePanel, ShowCash, ShowCoins, ShowStadiums, ShowMusic, ShowCards, OnRemoveAdsButtonClicked)
