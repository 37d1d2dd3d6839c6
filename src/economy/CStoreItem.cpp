/*
 * Turns catalogue records into store items and answers questions about their type, sale and
 * contents. StoreItemFrom copies the record's fields, derives the type from the item class and
 * keeps the whole record as JSON. BundledAmount later reads that JSON again, so it depends on
 * JsonData being intact. The sale fields are not set here; IsDiscounted only evaluates what has
 * been put into them.
 */
#include "economy/CStoreItem.h"

#include "foundation/CurrentGameStatus.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/services/Backend.h"

DESCRIBE_ENUM(CatalogItemType, COINS, CASH, STADIUM, MUSIC, REWARD, TOURNAMENT, VAULT, MOTDR, QMR, REMOVEADS, TMR)

struct StoreItemCustomData {
    // These defaults reach the item when its record has no custom data.
    float ExtraReward = 0;
    bool IsReward = false, IsMostPopular = false, IsFreeWithAds = false, IsItemLive = false;
};
DESCRIBE(StoreItemCustomData, ExtraReward, IsReward, IsMostPopular, IsFreeWithAds, IsItemLive)

namespace {
struct ItemClassRule {
    const char *Upper, *Other;
    CatalogItemType Type;
    bool CanCostRealMoney; // whether items for real money can have this type
};
// The first entry whose text occurs in the item's class determines the type.
constexpr std::array<ItemClassRule, 10> ItemClassRules{{{"COINS", "Coins", CatalogItemType::COINS, true},
                                                        {"CASH", "Cash", CatalogItemType::CASH, true},
                                                        {"STADIUM", "Stadium", CatalogItemType::STADIUM, true},
                                                        {"MUSIC", "Music", CatalogItemType::MUSIC, true},
                                                        {"VAULT", "Vault", CatalogItemType::VAULT, true},
                                                        {"TOURNAMENT", "Tournament", CatalogItemType::TOURNAMENT, true},
                                                        {"MOTDR", "motdr", CatalogItemType::MOTDR, false},
                                                        {"REMOVEAD", "RemoveAd", CatalogItemType::REMOVEADS, true},
                                                        {"QMR", "qmr", CatalogItemType::QMR, false},
                                                        {"TMR", "tmr", CatalogItemType::TMR, false}}};
// The search accepts the two listed spellings at any position, so "MyCoinsPack" gives COINS, while
// "coins" matches no entry and gives REWARD. With isForRealMoney set, entries that cannot cost
// real money are skipped, so "motdr" also ends as REWARD. If a class contains several of the
// texts, the order of the table decides, so new entries need a suitable place.
CatalogItemType FindItemType(std::string_view itemClass, bool isForRealMoney) {
    for (const ItemClassRule& kind : ItemClassRules)
        if ((!isForRealMoney || kind.CanCostRealMoney) &&
            (itemClass.find(kind.Upper) != std::string_view::npos || itemClass.find(kind.Other) != std::string_view::npos))
            return kind.Type;
    return CatalogItemType::REWARD;
}
} // namespace

CatalogItemType ItemTypeFrom(std::string_view itemClass) { return FindItemType(itemClass, false); }
CatalogItemType ProductTypeFrom(std::string_view itemClass) { return FindItemType(itemClass, true); }

CStoreItem StoreItemFrom(const CatalogueRecord& record) {
    // A currency that the record does not list gives 0, which CStoreItem uses for "not sold for
    // this currency".
    const auto price = [&](const char* currency) {
        const auto found = record.VirtualCurrencyPrices.find(currency);
        return found == record.VirtualCurrencyPrices.end() ? 0.0f : static_cast<float>(found->second);
    };
    CStoreItem item;
    item.ItemId = record.ItemId;
    item.Name = record.DisplayName;
    item.ItemType = ItemTypeFrom(record.ItemClass);
    item.Description = record.Description;
    item.RealMoneyPrice = price("RM");
    item.CoinPrice = price("GC");
    item.CashPrice = price("PC");
    // The complete record is kept because BundledAmount needs the bundle, which has no field of
    // its own in CStoreItem.
    item.JsonData = WriteJson(record);
    StoreItemCustomData custom;
    // Empty custom data is normal and must not be logged as an error. Broken custom data is
    // logged, but the item is still returned.
    if (!record.CustomData.empty() && !ReadJson(record.CustomData, custom))
        DebugUtils::Error("The item " + record.ItemId + " has broken custom data");
    item.ExtraReward = custom.ExtraReward;
    item.IsReward = custom.IsReward;
    item.IsMostPopular = custom.IsMostPopular;
    item.IsFreeWithAds = custom.IsFreeWithAds;
    item.IsItemLive = custom.IsItemLive;
    return item;
}

// A price of 0 still counts as a sale; only negative values mean none. If Parse gives no time, the
// sale has no end. The end itself is excluded: a sale until 12:00:00 still holds at 11:59:59 and
// is over at 12:00:00.
bool CStoreItem::IsDiscounted() const {
    const auto end = DateTime::Parse(SaleEndTime, "dd-MM-yyyy HH:mm:ss");
    return DiscountedPrice >= 0 && !(end && CurrentGameStatus::Get().Now >= *end);
}
// Every call parses the whole record, so callers that need the amount often should keep it. The
// result 0 means either that the JSON could not be read or that the bundle lacks this currency.
int CStoreItem::BundledAmount(std::string_view currency) const {
    CatalogueRecord record;
    if (!ReadJson(JsonData, record)) return 0;
    const auto found = record.Bundle.BundledVirtualCurrencies.find(std::string(currency));
    return found == record.Bundle.BundledVirtualCurrencies.end() ? 0 : found->second;
}
