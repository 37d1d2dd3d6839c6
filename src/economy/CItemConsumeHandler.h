#pragma once
#include "economy/ConsumableItem.h"

class Label;

// A button that shows the adverts which the user must watch for an offer, one after the other.
class CItemConsumeHandler : public Behaviour {
public:
    int requiredConsumeNumber = 0, consumedNumber = 0;
    std::function<void()> itemConsumedCallback;
    // the pointer stays valid, because the list of offers never changes after loading
    const ConsumableItem* consumableItem = nullptr;
    Ref<IItemConsumeService> consumeService;
    Ref<Label> txtConsumableCount;

    template <class T> void Initialize(std::string_view itemName, std::function<void()> callback) {
        SetItemToConsume(CConsumableItemsDataManager<T>::GetItemFromName(itemName), std::move(callback));
    }
    void OnItemSelect();
    void OnItemConsumed(bool isConsumed);

private:
    void SetItemToConsume(const ConsumableItem* item, std::function<void()> callback);
    Routine ShowNextAdvert();
};
