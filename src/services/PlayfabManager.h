#pragma once

struct PlayfabManager {
    static std::string PlayfabId; // the signed-in player's account, "" before
    static constexpr const char* StoreCatalogVersion = "Catalog";
    static constexpr const char* RentCatalogVersion = "Catalog_Rentables";
    static constexpr const char* IosIAPCatalogVersion = "IAPIOS";
    static constexpr const char* SaleStoreId = "Sale";
};
