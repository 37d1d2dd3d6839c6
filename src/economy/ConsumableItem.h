// Offers that a player pays for by watching adverts. They come with the game, each in a list that is read once.
#pragma once

enum class eConsumeItemType { VIDEO_AD, INTERSTITIAL_AD, PC_PURCHASE, GC_PURCHASE };

struct ConsumableItem {
    std::string itemName; // also the adverts' placement
    int requiredAmountToConsume = 0;
    eConsumeItemType consumeType{};
    virtual ~ConsumableItem() = default;
    virtual bool IsItemReadyToConsume() const { return true; }
    virtual bool IsItemNameEquals(std::string_view name) const { return itemName == name; }
};
struct CDurationBasedConsumableItem : ConsumableItem { // "dd-MM-yyyy HH:mm:ss", both instants included
    std::string startTime, endTime;
    bool IsItemReadyToConsume() const override;
};

struct CItemsDataProvider {
    static std::string GetConsumeItemsData(std::string_view key); // "" when there is no such list
};

template <class T> struct CConsumableItemsDataManager {
    static std::map<std::string, std::vector<T>> dicConsumableItems;
    static void Init(const std::string& key); // only the first list is ever read
    static const T* GetItemFromName(std::string_view name);
};
extern template struct CConsumableItemsDataManager<CDurationBasedConsumableItem>;

class IItemConsumeService {
public:
    virtual ~IItemConsumeService() = default;
    virtual void ConsumeItem(const ConsumableItem& item, std::function<void(bool)> callback) = 0;
};
struct CConsumeServiceBinder {
    static Ref<IItemConsumeService> GetItemConsumeService(const ConsumableItem& item); // empty for what nobody serves
};
