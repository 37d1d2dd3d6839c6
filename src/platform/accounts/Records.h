// The records that accounts and stores consist of.
#pragma once

using Texts = std::map<std::string, std::string>;
using Amounts = std::map<std::string, int>;
// Under this key, a save of user data has its number. Each save has a higher number than the one before. Requests are repeated,
// so a copy may arrive long after newer saves and payments, and must not undo them.
constexpr const char* SaveNumberKey = "SaveNumber";
struct PaymentKeyAndUserData {
    std::string IdempotencyKey; // random text: if the request is repeated after a lost response, the payment still counts once
    Texts UserData;             // data of the player that is saved together with the payment, or not at all
};
struct CatalogueBundle {
    std::vector<std::string> BundledItems;
    Amounts BundledVirtualCurrencies;
};
struct CatalogueRecord {
    std::string ItemId, ItemClass, DisplayName, Description, CustomData;
    Amounts VirtualCurrencyPrices;
    CatalogueBundle Bundle;
    // How often the item can be used. No value: for ever; 0: the player only gets the contents of the bundle, not the item
    // itself.
    std::optional<int> Uses;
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
