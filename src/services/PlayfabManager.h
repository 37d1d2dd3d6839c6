#pragma once
#include "foundation/DebugUtils.h"
#include "platform/core/Routine.h"
#include "platform/services/Backend.h"

struct PlayfabManager {
    static std::string PlayfabId; // the signed-in player's account, "" before
    static std::string Obstacle;  // what stands in the way now, in words for the player; "" while all is well
    static bool IsInDoubt;        // the latest request may have been carried out: there was no answer
    static void NoteObstacle(const std::string& error, const std::string& message); // of the latest answer
    // Up to three times, since one bad moment is no reason to give up; but only as long as the same player is signed in.
    static Reply<> Ask(std::function<Reply<>()> question, std::string account = PlayfabId);
    static std::string Because(std::string text); // with the obstacle, where there is one
    static std::string NotPaid();                 // for the player; without an answer nobody knows whether it was charged
    // What the game does not begin without: it is asked for until it is here.
    template <class T> static Task<T> UntilAnswered(std::function<Reply<T>()> question, std::string complaint) {
        for (float wait = 1; true; wait = std::min(5.0f, wait * 2)) {
            auto answer = co_await question();
            if (answer) co_return std::move(answer.Value);
            DebugUtils::Error(complaint + answer.Message);
            co_await RealSeconds(wait);
        }
    }
    static constexpr const char* StoreCatalogVersion = "Catalog";
    static constexpr const char* RentCatalogVersion = "Catalog_Rentables";
    static constexpr const char* IosIAPCatalogVersion = "IAPIOS";
    static constexpr const char* SaleStoreId = "Sale";
};
