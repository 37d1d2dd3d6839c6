#pragma once

namespace Tavmo::Framework::PlatformServices::InventoryAndStoreService {
struct StoreItem {
    std::string ItemId, JsonData, DisplayName; // `JsonData` is the server's complete record
};

// An owned item, as the server reports it
struct InventoryItemInstance {
    std::string Annotation;
    std::vector<std::string> BundleContents;
    std::string BundleParent, CatalogVersion;
    std::map<std::string, std::string> CustomData;
    std::string DisplayName;
    std::optional<std::string> Expiration;
    std::string ItemClass, ItemId, ItemInstanceId;
    std::optional<std::string> PurchaseDate;
    std::optional<int> RemainingUses; // absent if the user keeps the item for ever
    std::string UnitCurrency;
    uint32_t UnitPrice = 0;
    std::optional<int> UsesIncrementedBy;
    bool IsConsumable() const { return RemainingUses && *RemainingUses > 0; }
    bool IsDurable() const { return !RemainingUses; }
};
} // namespace Tavmo::Framework::PlatformServices::InventoryAndStoreService
