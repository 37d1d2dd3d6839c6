#pragma once
#include "foundation/CatalogItemType.h"

struct CatalogueRecord;

// Something that can be bought, rented or granted.
struct CStoreItem {
    std::string ItemId, Name;
    CatalogItemType ItemType = CatalogItemType::REWARD;
    std::string Description;
    float RealMoneyPrice = 0, CoinPrice = 0, CashPrice = 0; // 0: not sold for it
    std::string RealCurrencyType = "RM", CashCurrencyType = "PC", CoinCurrencyType = "GC";
    float DiscountedPrice = -1; // in coins, during a sale; -1: none is known
    std::string SaleEnds;       // "dd-MM-yyyy HH:mm:ss"; "": nobody knows
    float ExtraReward = 0;      // shown; the record's "Bundle" holds it already
    std::string ItemImagePath;
    std::string JsonData; // the whole record; reward pages read its "Bundle"
    bool IsMostPopular = false, IsFreeWithAds = false, IsPurchased = false, IsReward = false, IsItemLive = false;
    bool IsOnSale() const; // at this moment
    int PriceInCoins() const { return static_cast<int>(IsOnSale() ? DiscountedPrice : CoinPrice); }
    int BundledAmount(std::string_view currency) const; // what a grant of the item pays
};

CStoreItem StoreItemFrom(const CatalogueRecord& record);
CatalogItemType ItemTypeFrom(std::string_view itemClass);    // of the store's items
CatalogItemType ProductTypeFrom(std::string_view itemClass); // of products for real money, which know fewer kinds
