#pragma once
#include "foundation/CatalogItemType.h"
#include "foundation/Signal.h"

struct CatalogItem;

struct InventoryItem {
    std::string ItemId, Name;
    CatalogItemType ItemType = CatalogItemType::REWARD;
    std::string JsonData; // of the catalogue's item, "" where it has none
};

// What the player owns, by catalogue id. Stands on the backend facade's object, beside the catalogue.
class Inventory : public Behaviour {
public:
    static bool isLoaded;
    static Tavmo::Framework::Events::Signal<> InventoryLoaded;

    std::vector<InventoryItem> InventoryItems; // in the order first seen
    bool Has(std::string_view itemId) const;
    void UpdateInventoryItem(const InventoryItem& item);
    std::string GetCustomDataFromCatalog(std::string_view itemId) const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void LoadInventory();
    void OnInventoryInitialized(bool success);
    void OnPlatformInventoryUpdated(bool success);
    void OnInventoryUpdate(const CatalogItem& item);
    void OnIAPInventoryUpdated(std::string, bool) { Refetch(); }
    void Refetch();
    void AddNewItems();
};
