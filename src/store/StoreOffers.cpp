/*
 * Turns a sale's end date and prices into short texts for the store; SaleText puts the discount
 * first and adds what TimeLeftText returns, if anything.
 */
#include "store/StoreOffers.h"

#include "economy/CStoreItem.h"
#include "foundation/CurrentGameStatus.h"
#include "platform/core/Time.h"

std::string StoreOffers::TimeLeftText(DateTime now, const std::string& end) {
    const auto last = DateTime::Parse(end, "dd-MM-yyyy HH:mm:ss");
    if (!last) return "";
    const int64_t seconds = last->Seconds - now.Seconds;
    const auto say = [](int64_t count, const char* unit) {
        return std::to_string(count) + " " + unit + (count == 1 ? " LEFT" : "S LEFT");
    };
    // Days are used only from two full days on: 47 hours reads "47 HOURS LEFT", 49 hours "2 DAYS
    // LEFT". Division drops the remainder.
    if (seconds >= 2 * 86400) return say(seconds / 86400, "DAY");
    if (seconds >= 3600) return say(seconds / 3600, "HOUR");
    return say(std::max<int64_t>(1, seconds / 60), "MINUTE");
}

std::string StoreOffers::SaleText(const CStoreItem& item) {
    if (!item.IsDiscounted() || item.CoinPrice <= 0 || item.DiscountedPrice >= item.CoinPrice) return "";
    // A price of 200 lowered to 150 gives 100 - 75 = 25.
    const int percent = static_cast<int>(100 - 100 * item.DiscountedPrice / item.CoinPrice);
    const std::string left = TimeLeftText(CurrentGameStatus::Get().Now, item.SaleEndTime);
    return std::to_string(percent) + "% OFF" + (left.empty() ? "" : ", " + left);
}
