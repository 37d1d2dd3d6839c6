// Texts about sales: the discount, and the time left.
#pragma once
#include "platform/core/Time.h"

struct CStoreItem;

namespace StoreOffers {
std::string TimeLeftText(DateTime now, const std::string& end); // such as "2 DAYS LEFT" or "5 HOURS LEFT"; "" without an end date
std::string SaleText(const CStoreItem& item);                   // such as "25% OFF, 2 DAYS LEFT"; "" if the item is not on sale
} // namespace StoreOffers
