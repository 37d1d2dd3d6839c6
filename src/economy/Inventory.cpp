/*
 * Keeps the list of items that the signed-in user owns. A loaded catalogue starts the loading of
 * the inventory, and the service's answer is merged into the list before `InventoryLoaded` is
 * raised. Purchases, whether from the catalogue or for real money, ask the service for an update,
 * whose result is merged in the same way. Merging only adds items whose id is not in the list yet,
 * so the list keeps its order and repeated answers do no harm.
 */
#include "economy/Inventory.h"

#include "data/CGameSettings_Progress.h"
#include "economy/Catalog.h"
#include "economy/InAppPurchaseService.h"
#include "economy/StoreItem.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/services/Backend.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"

using namespace Tavmo::Framework::PlatformServices;
using InventoryAndStoreService::IInventoryService;

bool Inventory::isLoaded = false;
Tavmo::Framework::Events::Signal<> Inventory::InventoryLoaded;

namespace {
std::shared_ptr<IInventoryService> CurrentInventoryService() { return PlatformServices::Current<IInventoryService>(); }
} // namespace

void Inventory::OnEnable() {
    InventoryItems.clear();
    Catalog::CatalogLoaded.Connect(this, &Inventory::LoadInventory);
    Catalog::CatalogItemPurchased.Connect(this, &Inventory::OnInventoryUpdate);
    InAppPurchase::InAppPurchaseService::OnPurchaseComplete.Connect(this, &Inventory::OnIAPInventoryUpdated);
}

// The three signals are static and can outlive this component, so they must not keep a connection
// to it.
void Inventory::OnDisable() {
    Catalog::CatalogLoaded.Disconnect(this, &Inventory::LoadInventory);
    Catalog::CatalogItemPurchased.Disconnect(this, &Inventory::OnInventoryUpdate);
    InAppPurchase::InAppPurchaseService::OnPurchaseComplete.Disconnect(this, &Inventory::OnIAPInventoryUpdated);
}

void Inventory::LoadInventory() {
    // `exchange` stores the current account and returns the previous one. With "" stored and "A1"
    // signed in, the result is false and the items are loaded; at the next call "A1" meets "A1"
    // and it is true.
    const bool isSameAccount = std::exchange(AccountOfItems, PlayfabManager::PlayfabId) == PlayfabManager::PlayfabId;
    if (isSameAccount && isLoaded) return InventoryLoaded.Dispatch(); // only the prices have been loaded again
    InventoryItems.clear();
    isLoaded = false; // otherwise the main menu would offer again what belongs to the user already
    const auto service = PlatformServices::Instance()->CreateInventoryService();
    service->GetOnInventoryInitializedCallback().Connect(this, &Inventory::OnInventoryInitialized);
    service->OnInventoryUpdated().Connect(this, &Inventory::OnPlatformInventoryUpdated);
}

void Inventory::OnInventoryInitialized(bool success) {
    // `isLoaded` stays false here, so the next `CatalogLoaded` tries again even for the same
    // account.
    if (!success) return DebugUtils::Error("Inventory : Initialization Failed");
    AddMissingItemsFromService();
    // Set after the items are added and before the signal, so that listeners find both the flag
    // and the list ready.
    isLoaded = true;
    InventoryLoaded.Dispatch();
}

void Inventory::OnPlatformInventoryUpdated(bool success) {
    if (success) AddMissingItemsFromService();
}

// An item that the user keeps for ever is added immediately, so that it can be used at once. The server's list is loaded
// afterwards.
void Inventory::OnInventoryUpdate(const CatalogItem& item) {
    CatalogueRecord record;
    // An item with limited uses, or with an unreadable record, is not added here and has to come
    // from the service's list.
    if (!Has(item.ItemId) && ReadJson(item.JsonData, record) && !record.Uses)
        InventoryItems.push_back({item.ItemId, item.Name, item.ItemType, item.JsonData});
    RefetchInventory();
}

void Inventory::RefetchInventory() {
    if (const auto service = CurrentInventoryService())
        service->UpdateInventory();
    else
        DebugUtils::Error("InventoryService not available!!!");
}

void Inventory::AddMissingItemsFromService() {
    for (const auto& stored : CurrentInventoryService()->GetInventoryItems()) {
        InventoryAndStoreService::InventoryItemInstance instance;
        // One unreadable record is skipped without holding up the rest.
        if (!ReadJson(stored.JsonData, instance)) continue;
        const CatalogItemType type = ItemTypeFrom(instance.ItemClass);
        // not yet noted if the game was closed after the payment
        if (type == CatalogItemType::REMOVEADS && CGameSettings::GetAdsRemovalStatus() != "OWN")
            CGameSettings::SetAdsRemovalStatus();
        // This comes after the check for adverts, because `OnInventoryUpdate` may have added the
        // item already, and the status must be noted even then.
        if (Has(stored.ItemId)) continue;
        // The data comes from the catalogue, since `stored.JsonData` describes the user's own
        // copy.
        InventoryItems.push_back({stored.ItemId, instance.DisplayName,
                                  type == CatalogItemType::TMR ? CatalogItemType::REWARD : type,
                                  GetCustomDataFromCatalog(stored.ItemId)});
    }
}

bool Inventory::Has(std::string_view itemId) const {
    return std::any_of(InventoryItems.begin(), InventoryItems.end(),
                       [itemId](const InventoryItem& item) { return item.ItemId == itemId; });
}

void Inventory::UpdateInventoryItem(const InventoryItem& item) {
    // An item with an unknown id is ignored, not added; a known one keeps its place in the list.
    for (InventoryItem& known : InventoryItems)
        if (known.ItemId == item.ItemId) known = item;
}

std::string Inventory::GetCustomDataFromCatalog(std::string_view itemId) const {
    const auto catalog = Object().Get<Catalog>();
    const CatalogItem* item = catalog ? catalog->GetCatalogItemByItemID(itemId) : nullptr;
    return item ? item->JsonData : "";
}

DESCRIBE(Inventory)
