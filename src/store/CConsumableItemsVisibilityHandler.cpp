/*
 * Switches the objects of an offer on or off with the state of its consumable item, and on the
 * quick match page also chooses between two ways to pay. HandleConsumaleItemsVisibility starts
 * with the first listed item and leads through the virtual Show to EnableObjectsOfName, then to
 * one of the two options. Both options end in SelectPaymentOption, so that buttons, panel sizes
 * and highlight change together.
 */
#include "store/CConsumableItemsVisibilityHandler.h"
#include "economy/CItemConsumeHandler.h"
#include "modes/QuickMatch.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

// A null item counts as unavailable, so its objects are hidden.
void CConsumableItemsVisibilityHandler::Show(const std::string& itemName, const ConsumableItem* item) {
    EnableObjectsOfName(itemName, item && item->IsItemReadyToConsume());
}
void CConsumableItemsVisibilityHandler::EnableObjectsOfName(std::string_view itemName, bool isEnabled) {
    const auto entry = std::ranges::find(itemsToHandleVisibility, itemName, &ItemsToHandleVisibility::itemName);
    if (entry == itemsToHandleVisibility.end()) return;
    for (const auto& object : entry->gameObjects)
        if (object) object->SetActive(isEnabled);
}

void QMConsumableItemsVisibilityHandler::HandleConsumaleItemsVisibility() {
    if (!itemsToHandleVisibility.empty()) Initalize<CDurationBasedConsumableItem>(itemsToHandleVisibility.front().itemName);
}
void QMConsumableItemsVisibilityHandler::Show(const std::string& itemName, const ConsumableItem* item) {
    CConsumableItemsVisibilityHandler::Show(itemName, item);
    // The base class has to run first: if the advert panel is among the listed objects, its state
    // is up to date only afterwards. Without that panel the entry fee is the one option left.
    if (!m_WatchAdPanel->IsActive()) return OnEntryFeeOptionSelected();
    m_BtnWatchConsumeHandler->Initialize<CDurationBasedConsumableItem>(itemName, [this] { OnWatchAdComplete(); });
    OnWatchAdOptionSelected();
}
void QMConsumableItemsVisibilityHandler::OnEntryFeeOptionSelected() { SelectPaymentOption(false); }
void QMConsumableItemsVisibilityHandler::OnWatchAdOptionSelected() { SelectPaymentOption(true); }

// The play button charges the entry fee, so it is replaced by another button while the advert is selected.
void QMConsumableItemsVisibilityHandler::SelectPaymentOption(bool isAdvert) {
    m_BtnWatchConsumeHandler->Object().SetActive(isAdvert);
    m_BtnPlay->SetActive(!isAdvert);
    m_WatchAdPanel->SetLocalScale(Vec3(isAdvert ? 1.05f : 1));
    m_RewardEntryPanel->SetLocalScale(Vec3(isAdvert ? 1 : 1.05f));
    m_SelectionHighlight->SetParent(isAdvert ? m_WatchAdPanel : m_RewardEntryPanel, KeepTransform::Local);
    // Scale and place are relative to the new parent, so 1 and 0 fit the highlight to the chosen
    // panel, including its enlargement by 5%.
    m_SelectionHighlight->SetLocalScale(Vec3(1));
    m_SelectionHighlight->SetActive(m_WatchAdPanel->IsActive()); // hidden if there is only one option
    if (const auto place = m_SelectionHighlight->Get<Rectangle>()) place->Place = Vec2(0);
}
void QMConsumableItemsVisibilityHandler::OnWatchAdComplete() { m_quickMatch->PlayAfterAdvert(); }

DESCRIBE(ItemsToHandleVisibility, itemName, gameObjects)
DESCRIBE(CConsumableItemsVisibilityHandler, itemsToHandleVisibility)
DESCRIBE(QMConsumableItemsVisibilityHandler, m_quickMatch, m_WatchAdPanel, m_RewardEntryPanel, m_SelectionHighlight, m_BtnPlay,
         m_BtnWatchConsumeHandler)
DESCRIBE_ACTIONS(QMConsumableItemsVisibilityHandler, OnEntryFeeOptionSelected, OnWatchAdOptionSelected)
