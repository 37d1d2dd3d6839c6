#pragma once
#include "foundation/CatalogItemType.h"
#include "foundation/Signal.h"

struct CatalogItem;

struct InventoryItem {
    std::string ItemId, Name;
    CatalogItemType ItemType = CatalogItemType::REWARD;
    std::string JsonData; // the item's record in the catalogue, or "" if the catalogue does not contain it
};

// The items that the user owns. This component is attached to the same object as the `Catalog`.
class Inventory : public Behaviour {
public:
    static bool isLoaded;
    static Tavmo::Framework::Events::Signal<> InventoryLoaded; // raised again when new prices have arrived

    std::vector<InventoryItem> InventoryItems; // in the order in which they were first received
    bool Has(std::string_view itemId) const;
    void UpdateInventoryItem(const InventoryItem& item);
    std::string GetCustomDataFromCatalog(std::string_view itemId) const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::string AccountOfItems;
    void LoadInventory();
    void OnInventoryInitialized(bool success);
    void OnPlatformInventoryUpdated(bool success);
    void OnInventoryUpdate(const CatalogItem& item);
    void OnIAPInventoryUpdated(std::string, bool) { RefetchInventory(); }
    void RefetchInventory();
    void AddMissingItemsFromService();
};
