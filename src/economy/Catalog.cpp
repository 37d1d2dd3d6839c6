/*
 * Keeps the store's items and rentals for the signed-in user and passes purchases on to the store
 * service. InitPlatformStore subscribes to the sign-in, which creates the sale, store and rental
 * services; their signals then fill the lists and the sale prices. Purchases and rentals look up
 * an item, copy it and go through Purchase, while free grants go to Owed. A successful purchase or
 * rental is announced through CatalogItemPurchased, which is static and therefore shared by all
 * catalogues.
 */
#include "economy/Catalog.h"

#include "economy/Inventory.h"
#include "economy/Owed.h"
#include "economy/StoreItem.h"
#include "foundation/DebugUtils.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/services/Backend.h"
#include "services/PlatformServices.h"

using namespace Tavmo::Framework::PlatformServices;
using namespace InventoryAndStoreService;

// The end must have the form that CStoreItem::IsDiscounted parses, because it is copied unchanged
// into SaleEndTime.
struct SaleCustomData {
    std::string Ends;
};
DESCRIBE(SaleCustomData, Ends)

bool Catalog::IsCatalogLoaded = false;
Catalog::Signal<> Catalog::CatalogLoaded;
Catalog::Signal<const CatalogItem&> Catalog::CatalogItemPurchased;

namespace {
// A record that cannot be read is logged and left out, so one broken item does not stop the others
// from loading.
std::vector<CatalogItem> ItemsFrom(const std::vector<StoreItem>& records) {
    std::vector<CatalogItem> items;
    for (const StoreItem& stored : records) {
        CatalogueRecord record;
        std::string problem;
        if (ReadJson(stored.JsonData, record, &problem))
            static_cast<CStoreItem&>(items.emplace_back()) = StoreItemFrom(record);
        else
            DebugUtils::Error("The store leaves out " + stored.ItemId + ": " + problem);
    }
    // The order is that of the characters, so "item10" comes before "item2". Items with equal ids
    // keep the order of the service, and FindItem returns the first of them.
    std::stable_sort(items.begin(), items.end(), [](const auto& a, const auto& b) { return a.ItemId < b.ItemId; });
    return items;
}
// The result points into the list. Reloading or clearing the list makes it invalid, so code that
// waits for an answer must copy the item.
const CatalogItem* FindItem(const std::vector<CatalogItem>& items, std::string_view id) {
    const auto found = std::find_if(items.begin(), items.end(), [id](const CatalogItem& item) { return item.ItemId == id; });
    return found == items.end() ? nullptr : &*found;
}
} // namespace

void Catalog::OnEnable() {
    m_CatalogItems.clear();
    m_RentableItems.clear();
}

void Catalog::InitPlatformStore() { SubscribeToLogin(); }

// The authentication service must already exist at this point. If it is missing, nothing is
// connected, and a later sign-in does not load the catalogue through this object.
void Catalog::SubscribeToLogin() {
    if (const auto auth = PlatformServices::Current<AuthService::IAuthService>())
        auth->onLoginSuccess.Connect(this, &Catalog::OnLoginSuccess);
}

// Store, sale and rentals are loaded again after each sign-in, because they depend on the account.
void Catalog::OnLoginSuccess() {
    const auto services = PlatformServices::Instance();
    // A sale that fails to load is ignored, and the items keep the prices they have.
    services->CreateSaleService()->GetOnInitializedSignal().Connect(this, [this](bool success) {
        if (success) ApplySalePrices();
    });
    services->CreateStoreService()->GetOnStoreInitializedCallback().Connect(this, &Catalog::OnStoreInitialized);
    services->CreateRentService()->GetOnStoreInitializedCallback().Connect(this, &Catalog::OnRentStoreInitialized);
}

// After a failure the previous items stay in the list.
void Catalog::OnStoreInitialized(bool success) {
    if (!success) return DebugUtils::Error("Catalog : Store Initialization Failed");
    DebugUtils::Log("Store Service Initialized");
    m_CatalogItems = ItemsFrom(PlatformServices::Instance()->GetService<IStoreService>()->GetStoreItems());
    ApplySalePrices();
    // An empty catalogue is not announced, and IsCatalogLoaded keeps its value.
    if (m_CatalogItems.empty()) return;
    CatalogLoaded.Dispatch();
    IsCatalogLoaded = true;
}

// Rentals get no sale prices and no signal of their own, so users of the list must read it when
// they need it.
void Catalog::OnRentStoreInitialized(bool success) {
    if (!success) return DebugUtils::Error("Catalog : RentStore Initialization Failed");
    DebugUtils::Log("Rent Store Service Initialized");
    m_RentableItems = ItemsFrom(PlatformServices::Instance()->GetService<IStoreRentService>()->GetStoreItems());
}

// Called when the sale or the catalogue has been loaded, because either may come first. A sale changes only the price in coins.
void Catalog::ApplySalePrices() {
    const auto sale = PlatformServices::Instance()->GetService<ISaleService>();
    if (!sale) return;
    for (CatalogItem& item : m_CatalogItems) {
        // The old sale is removed first, so that an item which is no longer on sale returns to its
        // normal price when this runs again.
        item.DiscountedPrice = -1;
        item.SaleEndTime.clear();
        for (const StoreItem& stored : sale->GetSaleItems()) {
            CatalogueRecord record;
            // The ids are compared first, so that only matching records are parsed. If several
            // entries match, later ones overwrite the values of earlier ones.
            if (stored.ItemId != item.ItemId || !ReadJson(stored.JsonData, record)) continue;
            // With a normal price of 100 and a sale entry of 80 GC, DiscountedPrice becomes 80 and
            // PriceInCoins returns 80 until the sale ends. An entry without GC leaves -1, so the
            // item does not count as discounted.
            if (const auto price = record.VirtualCurrencyPrices.find("GC"); price != record.VirtualCurrencyPrices.end())
                item.DiscountedPrice = static_cast<float>(price->second);
            if (SaleCustomData days; !record.CustomData.empty() && ReadJson(record.CustomData, days))
                item.SaleEndTime = days.Ends;
        }
    }
}

Ref<Catalog> Catalog::Current() { return PlatformServices::Instance() ? PlatformServices::Instance()->m_Catalog : nullptr; }
const CatalogItem* Catalog::Find(std::string_view a_itemId) {
    return Current() ? Current()->GetCatalogItemByItemID(a_itemId) : nullptr;
}
const CatalogItem* Catalog::GetCatalogItemByItemID(std::string_view a_itemId) const { return FindItem(m_CatalogItems, a_itemId); }
const CatalogItem* Catalog::GetRentableItemByItemID(std::string_view a_itemId) const {
    return FindItem(m_RentableItems, a_itemId);
}

// The inventory is looked up on the same scene object as the catalogue; without one, the answer is
// false.
bool Catalog::IsItemInInventory(std::string_view a_itemId) const {
    const auto inventory = Object().Get<Inventory>();
    return inventory && inventory->Has(a_itemId);
}

// The shared path of purchases and rentals, which differ in the catalogue version. The callback
// must not be empty, because the branch without a store calls it unchecked.
void Catalog::Purchase(const CatalogItem& item, std::string currency, int price, bool isSale, ECatalogVersion version,
                       std::function<void(bool)> callback) {
    const auto store = PlatformServices::Current<IStoreService>();
    if (!store) {
        // The delay of 0 keeps the promise that callbacks come in a later frame, even when the
        // failure is known at once.
        Delay(&Object(), 0, [callback] { callback(false); });
        return;
    }
    store->PurchaseItem({item.ItemId, item.JsonData, item.Name}, std::move(currency), price, isSale, version,
                        std::move(callback));
}

// Either callback may be empty. An unknown id counts as a failure and does not reach the store
// service.
void Catalog::TryItemPurchase(std::string_view a_itemId, std::function<void()> a_success, std::function<void()> a_failure,
                              bool a_isPremium) {
    const CatalogItem* found = GetCatalogItemByItemID(a_itemId);
    if (!found) {
        DebugUtils::Error("There is no item " + std::string(a_itemId) + " in the store");
        if (a_failure) Delay(&Object(), 0, std::move(a_failure));
        return;
    }
    // The copy is needed because the list may be reloaded before the store answers, which would
    // leave the found pointer dangling.
    const CatalogItem item = *found;
    // The cash price goes through Round, but PriceInCoins cuts off the fraction, so 99.9 coins
    // become 99.
    const int price = a_isPremium ? static_cast<int>(Round(item.CashPrice)) : item.PriceInCoins();
    Purchase(item, a_isPremium ? item.CashCurrencyType : item.CoinCurrencyType, price, !a_isPremium && item.IsDiscounted(),
             ECatalogVersion::DefaultStore, [item, a_success, a_failure](bool success) {
                 // The buyer's own callback runs before the general signal, so listeners see
                 // whatever state it has set up.
                 if (success && a_success) a_success();
                 if (success)
                     CatalogItemPurchased.Dispatch(item);
                 else if (a_failure)
                     a_failure();
             });
}

// No CatalogItemPurchased is sent from here; the result goes only to the callback, with an empty
// text on success. The item is copied because payment finishes later than this call may return.
void Catalog::TryFakeItemPurchase(const CatalogItem& a_item, ItemCallback a_callback) {
    Owed::AddAndPay({.Item = a_item.ItemId}).Then([item = a_item, a_callback](const Task<bool>& paid) {
        if (a_callback) a_callback(paid.Result(), paid.Result() ? "" : "Purchase Failed", item);
    });
}

// Currency and price come from the caller and are not compared with the item's own prices.
void Catalog::TryRentStoreItem(std::string_view a_itemId, std::string a_currency, int a_price,
                               std::function<void(const CatalogItem*)> a_callback) {
    const CatalogItem* found = GetRentableItemByItemID(a_itemId);
    if (!found) {
        DebugUtils::Error("Doesn't find rentstore item " + std::string(a_itemId));
        if (a_callback) Delay(&Object(), 0, [a_callback] { a_callback(nullptr); });
        return;
    }
    Purchase(*found, std::move(a_currency), a_price, false, ECatalogVersion::Rent, [item = *found, a_callback](bool success) {
        // The pointer refers to the copy inside this lambda, so the receiver must not keep it
        // after the call.
        if (a_callback) a_callback(success ? &item : nullptr);
        if (success) CatalogItemPurchased.Dispatch(item);
    });
}

DESCRIBE(Catalog)
