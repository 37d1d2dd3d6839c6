#pragma once
#include "platform/services/Backend.h"

struct PlayfabManager {
    static std::string PlayfabId; // the signed-in player's account, "" before
    static std::string Obstacle;  // what stands in the way now, in words for the player; "" while all is well
    static bool IsInDoubt;        // the latest request may have been carried out: there was no answer
    static void NoteObstacle(const std::string& error, const std::string& message); // of the latest answer
    // Up to three times, since one bad moment is no reason to give up; but only as long as the same player is signed in.
    static Reply<> Ask(std::function<Reply<>()> question, std::string account = PlayfabId);
    static std::string Because(std::string text); // with the obstacle, where there is one
    static constexpr const char* StoreCatalogVersion = "Catalog";
    static constexpr const char* RentCatalogVersion = "Catalog_Rentables";
    static constexpr const char* IosIAPCatalogVersion = "IAPIOS";
    static constexpr const char* SaleStoreId = "Sale";
};
