// Offers for which the user pays by watching adverts. The lists of offers are files of the game and are read once.
#pragma once

enum class eConsumeItemType { VIDEO_AD, INTERSTITIAL_AD, PC_PURCHASE, GC_PURCHASE };

struct ConsumableItem {
    std::string itemName; // also sent to the advertising network as the placement of the advert
    int requiredAmountToConsume = 0;
    eConsumeItemType consumeType{};
    virtual ~ConsumableItem() = default;
    virtual bool IsItemReadyToConsume() const { return true; }
    virtual bool IsItemNameEquals(std::string_view name) const { return itemName == name; }
};
struct CDurationBasedConsumableItem : ConsumableItem { // an offer that is open from `startTime` to `endTime`
    std::string startTime, endTime;                    // in the format "dd-MM-yyyy HH:mm:ss"
    bool IsItemReadyToConsume() const override;
};

struct CItemsDataProvider {
    static std::string GetConsumeItemsData(std::string_view key); // "" if there is no such list
};

template <class T> struct CConsumableItemsDataManager {
    static std::map<std::string, std::vector<T>> dicConsumableItems;
    static void Init(const std::string& key); // does nothing if a list has already been read
    static const T* GetItemFromName(std::string_view name);
};
extern template struct CConsumableItemsDataManager<CDurationBasedConsumableItem>;

class IItemConsumeService {
public:
    virtual ~IItemConsumeService() = default;
    virtual void ConsumeItem(const ConsumableItem& item, std::function<void(bool)> callback) = 0;
};
struct CConsumeServiceBinder {
    // null if no service handles this type of item
    static Ref<IItemConsumeService> GetItemConsumeService(const ConsumableItem& item);
};
