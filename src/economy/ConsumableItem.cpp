/*
 * Loads offers from data files, finds them by name, checks their period and chooses the service
 * that consumes them. Init must run before GetItemFromName, which searches only what Init has
 * stored. The text comes from CItemsDataProvider, which expands repeated dates relative to today
 * before the JSON is read.
 */
#include "economy/ConsumableItem.h"
#include "economy/CAdsController.h"
#include "foundation/CurrentGameStatus.h"
#include "foundation/DebugUtils.h"
#include "platform/accounts/ContentDateResolver.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

// Both ends belong to the period, so an item whose start equals today's value is ready. A start or
// end that cannot be parsed makes it unavailable.
bool CDurationBasedConsumableItem::IsItemReadyToConsume() const {
    constexpr const char* form = "dd-MM-yyyy HH:mm:ss";
    const auto start = DateTime::Parse(startTime, form), end = DateTime::Parse(endTime, form);
    if (!start || !end) return false;
    const int64_t today = CurrentGameStatus::Get().Today.Seconds;
    return start->Seconds <= today && today <= end->Seconds;
}

// A missing file and a failed date expansion both give an empty text; only the second is logged
// here.
std::string CItemsDataProvider::GetConsumeItemsData(std::string_view key) {
    const auto text = Load<std::string>("Data/" + std::string(key));
    try {
        return text ? ContentDateResolver::ExpandRepeatedDates(CurrentGameStatus::Get().Today, *text) : "";
    } catch (const std::runtime_error& problem) {
        DebugUtils::Error("Data/" + std::string(key) + ": " + problem.what());
        return "";
    }
}

template <class T> std::map<std::string, std::vector<T>> CConsumableItemsDataManager<T>::dicConsumableItems;
template <class T> void CConsumableItemsDataManager<T>::Init(const std::string& key) {
    // Once one key has been stored, further calls do nothing, even with another key. This also
    // keeps the pointers from GetItemFromName valid. After a failed read the map is still empty,
    // so a new attempt is possible.
    if (!dicConsumableItems.empty()) return;
    std::vector<T> items;
    if (ReadJson(CItemsDataProvider::GetConsumeItemsData(key), items))
        dicConsumableItems.emplace(key, std::move(items));
    else
        DebugUtils::Error("The offers \"" + key + "\" cannot be read");
}
// Searches the lists of all keys and returns the first match, or null.
template <class T> const T* CConsumableItemsDataManager<T>::GetItemFromName(std::string_view name) {
    for (const auto& [key, items] : dicConsumableItems)
        for (const T& item : items)
            if (item.IsItemNameEquals(name)) return &item;
    return nullptr;
}
// The members are defined in this source file, so each further item type needs its own
// instantiation here.
template struct CConsumableItemsDataManager<CDurationBasedConsumableItem>;

// Only the two advert types have a service. For the others the result is null, and
// CItemConsumeHandler then ignores the button.
Ref<IItemConsumeService> CConsumeServiceBinder::GetItemConsumeService(const ConsumableItem& item) {
    const bool isAdvert = item.consumeType == eConsumeItemType::VIDEO_AD || item.consumeType == eConsumeItemType::INTERSTITIAL_AD;
    return isAdvert ? Ref<IItemConsumeService>(CAdsController::Instance) : nullptr;
}

DESCRIBE_ENUM(eConsumeItemType, VIDEO_AD, INTERSTITIAL_AD, PC_PURCHASE, GC_PURCHASE)
DESCRIBE(CDurationBasedConsumableItem, itemName, requiredAmountToConsume, consumeType, startTime, endTime)
