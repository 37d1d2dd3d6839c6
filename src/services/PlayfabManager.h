#pragma once
#include "foundation/DebugUtils.h"
#include "platform/core/Routine.h"
#include "platform/services/Backend.h"

struct PlayfabManager {
    static std::string PlayfabId; // id of the account that is signed in; empty before that
    // Why the latest request has failed, as a text for the player. Empty if it has succeeded, or if the player cannot help it.
    static std::string ErrorForPlayer;
    // Whether the latest request got no response, so that nobody knows whether the server has carried it out.
    static bool IsLastRequestOutcomeUnknown;
    // stores the error of the latest request in `ErrorForPlayer` and `IsLastRequestOutcomeUnknown`
    static void RecordLastError(const std::string& error, const std::string& message);
    // Sends a request up to three times, because a single failure may be temporary. Stops if another player signs in meanwhile.
    static Reply<> SendWithRetries(std::function<Reply<>()> request, std::string account = PlayfabId);
    // Adds the reason for the latest error to a text, but only if the player can do something about it.
    static std::string AppendLastErrorReason(std::string text);
    // The text for a failed payment. It does not promise that nothing was charged if there was no response.
    static std::string PaymentErrorText();
    // While such an object exists, changes of the user's data are saved on the device before they are sent. Normally this happens
    // only if the response is late.
    struct ImmediateSaving {
        static inline int Count = 0;
        ImmediateSaving() { ++Count; }
        ImmediateSaving(const ImmediateSaving&) = delete;
        ~ImmediateSaving() { --Count; }
    };
    // Repeats a request until it succeeds, for data without which the game cannot start.
    template <class T> static Task<T> RepeatUntilSuccess(std::function<Reply<T>()> request, std::string errorText) {
        for (float wait = 1; true; wait = std::min(5.0f, wait * 2)) {
            auto answer = co_await request();
            if (answer) co_return std::move(answer.Value);
            DebugUtils::Error(errorText + answer.Message);
            co_await RealSeconds(wait);
        }
    }
    static constexpr const char* StoreCatalogVersion = "Catalog";
    static constexpr const char* RentCatalogVersion = "Catalog_Rentables";
    static constexpr const char* IosIAPCatalogVersion = "IAPIOS";
    static constexpr const char* SaleStoreId = "Sale";
};
