#pragma once
#include "foundation/CatalogItemType.h"

struct CatalogueRecord;

// An item that the user can buy or rent, or receive as a reward
struct CStoreItem {
    std::string ItemId, Name;
    CatalogItemType ItemType = CatalogItemType::REWARD;
    std::string Description;
    float RealMoneyPrice = 0, CoinPrice = 0, CashPrice = 0; // 0 if the item is not sold for this currency
    std::string RealCurrencyType = "RM", CashCurrencyType = "PC", CoinCurrencyType = "GC";
    float DiscountedPrice = -1; // in coins; -1 if there is no sale
    std::string SaleEndTime;    // in the format "dd-MM-yyyy HH:mm:ss"; empty if the end is not known
    float ExtraReward = 0;      // only for display, because the amount in the record's "Bundle" includes it
    std::string ItemImagePath;
    std::string JsonData; // the complete catalogue record as JSON; reward pages read its "Bundle"
    bool IsMostPopular = false, IsFreeWithAds = false, IsPurchased = false, IsReward = false, IsItemLive = false;
    bool IsDiscounted() const;
    int PriceInCoins() const { return static_cast<int>(IsDiscounted() ? DiscountedPrice : CoinPrice); }
    int BundledAmount(std::string_view currency) const; // how much of this currency the user receives with the item
};

CStoreItem StoreItemFrom(const CatalogueRecord& record);
CatalogItemType ItemTypeFrom(std::string_view itemClass);    // for items that are sold for coins or premium cash
CatalogItemType ProductTypeFrom(std::string_view itemClass); // for items that are sold for real money; these have fewer types
