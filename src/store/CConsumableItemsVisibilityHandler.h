#pragma once
#include "economy/ConsumableItem.h"

class CItemConsumeHandler;
class QuickMatch;

struct ItemsToHandleVisibility { // the objects on a page that belong to one consumable item
    std::string itemName;
    std::vector<Ref<SceneObject>> gameObjects;
};

// Shows the objects of an offer only while the offer is available.
class CConsumableItemsVisibilityHandler : public Behaviour {
public:
    std::vector<ItemsToHandleVisibility> itemsToHandleVisibility;
    template <class T> void Initalize(const std::string& itemName) {
        Show(itemName, CConsumableItemsDataManager<T>::GetItemFromName(itemName));
    }
    virtual void EnableObjectsOfName(std::string_view itemName, bool isEnabled); // affects only the first entry with that name

protected:
    virtual void Show(const std::string& itemName, const ConsumableItem* item);
};

// On the quick match page: the user pays the entry fee or watches an advert to play.
class QMConsumableItemsVisibilityHandler : public CConsumableItemsVisibilityHandler {
public:
    Ref<QuickMatch> m_quickMatch;
    Ref<SceneObject> m_WatchAdPanel, m_RewardEntryPanel, m_SelectionHighlight, m_BtnPlay;
    Ref<CItemConsumeHandler> m_BtnWatchConsumeHandler;

    void HandleConsumaleItemsVisibility();
    void OnEntryFeeOptionSelected();
    void OnWatchAdOptionSelected();
    void OnWatchAdComplete();

protected:
    void Show(const std::string& itemName, const ConsumableItem* item) override;

private:
    void SelectPaymentOption(bool isAdvert);
};
