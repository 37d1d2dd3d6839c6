// Sales: what is cheaper for some days, and until when.
#pragma once
#include "platform/core/Time.h"

struct CStoreItem;

namespace StoreOffers {
std::string Left(DateTime now, const std::string& end); // "2 DAYS LEFT", "5 HOURS LEFT"; "" for what has no end
std::string Text(const CStoreItem& item);               // "25% OFF, 2 DAYS LEFT"; "" without a sale
} // namespace StoreOffers
