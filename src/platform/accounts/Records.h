// What accounts hold and what is sold to them.
#pragma once

using Texts = std::map<std::string, std::string>;
using Amounts = std::map<std::string, int>;
struct Payment {
    std::string IdempotencyKey; // a random name for it: sent again after an answer that was lost, it counts once
    Texts UserData;             // of the player's texts: written with it, or not at all
};
struct CatalogueBundle {
    std::vector<std::string> BundledItems;
    Amounts BundledVirtualCurrencies;
};
struct CatalogueRecord {
    std::string ItemId, ItemClass, DisplayName, Description, CustomData;
    Amounts VirtualCurrencyPrices;
    CatalogueBundle Bundle;
    std::optional<int> Uses; // nothing: owned for good; 0: only what it holds is handed over
};
struct OwnedItem {
    std::string ItemId, ItemInstanceId, ItemClass, DisplayName, CatalogVersion, BundleParent;
    std::optional<int> RemainingUses;
};
struct Belongings {
    std::vector<OwnedItem> Items;
    Amounts Currencies;
};
struct Rank {
    std::string PlayerId, DisplayName;
    int Value = 0, Position = 0;
};
