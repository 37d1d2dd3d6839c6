#pragma once
#include "economy/ConsumableItem.h"

class Label;

// A button that takes the player through the adverts of an offer.
class CItemConsumeHandler : public Behaviour {
public:
    int requiredConsumeNumber = 0, consumedNumber = 0;
    std::function<void()> itemConsumedCallback;
    const ConsumableItem* consumableItem = nullptr; // offers stay until the game ends
    Ref<IItemConsumeService> consumeService;
    Ref<Label> txtConsumableCount;

    template <class T> void Initialize(std::string_view itemName, std::function<void()> callback) {
        Offer(CConsumableItemsDataManager<T>::GetItemFromName(itemName), std::move(callback));
    }
    void OnItemSelect();
    void OnItemConsumed(bool isConsumed);

private:
    void Offer(const ConsumableItem* item, std::function<void()> callback);
    Routine AskForNext();
};
