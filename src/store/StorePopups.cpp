/*
 * Runs the popup for players without energy and registers the popup classes with their fields and
 * actions. Show stores the cards and the callback and picks one of two views: an advert for a
 * single card, a purchase for other counts. Both ways of accepting end in Finish, which hands
 * control back through the stored callback. Dismissing only hides the page and leaves that
 * callback stored.
 */
#include "store/StorePopups.h"

#include "economy/CAdsController.h"
#include "economy/PlayerCard.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void CEnergyOutPopup::Show(std::vector<PlayerCard> cards, std::function<void()> done) {
    m_LowEnergyPlayerCards = std::move(cards);
    OnEnergyRefillComplete = std::move(done);
    const bool isOne = m_LowEnergyPlayerCards.size() == 1;
    MatchPages::Show(m_WatchAdPopup, isOne);
    MatchPages::Show(m_PurchaseEnergyPopup, !isOne);
    // The advert view needs no text or price, so m_TotalCost keeps its earlier value here.
    if (isOne) return;
    const int count = static_cast<int>(m_LowEnergyPlayerCards.size());
    std::string message = m_PurchaseMessage;
    constexpr std::string_view gap = "[players]";
    // A message without the placeholder is shown as it stands.
    if (const size_t at = message.find(gap); at != std::string::npos) message.replace(at, gap.size(), std::to_string(count));
    // Three cards at the default 10 each cost 30.
    m_TotalCost = count * m_PerEnergyCost;
    MatchPages::WriteText(m_TxtPurchaseDescription, message);
    MatchPages::WriteText(m_TxtPurchaseCost, "Cost:" + std::to_string(m_TotalCost) + " Gems");
}
void CEnergyOutPopup::Finish() {
    RefillPlayersEnergy();
    // The callback is taken out of the member before it runs, so it runs once per Show, and one
    // that it stores by calling Show again is kept.
    if (const auto done = std::exchange(OnEnergyRefillComplete, {})) done();
}
void CEnergyOutPopup::OnWatchAdClick() {
    const Ref<CEnergyOutPopup> self(this);
    CAdsController::Instance->ShowRewardedVideoAd("earn_free_coins", [self](bool isWatched) {
        // The answer arrives through a callback, so the page is tested before use. An advert that
        // was not watched to its reward changes nothing.
        if (self && isWatched) self->Finish();
    });
}
void CEnergyOutPopup::OnPuchaseEnergyClick() {
    Finish();
    OnDisMissClick();
}
void CEnergyOutPopup::OnDisMissClick() { VQ_UIManager::Instance()->HidePage(EUIPageId::ENERGY_OUT_POPUP_PAGE); }
void CEnergyOutPopup::OnOkFromNoEnoughGemsPopup() {
    OnDisMissClick();
    MatchPages::Show(m_NoEnoughGemsPopup, false);
}

DESCRIBE(CRemoveAdsPopUp)
DESCRIBE_ACTIONS(CRemoveAdsPopUp, NoThanks, Buy)
DESCRIBE(CEnergyOutPopup, m_PurchaseMessage, m_TxtPurchaseDescription, m_TxtPurchaseCost, m_PerEnergyCost, m_WatchAdPopup,
         m_PurchaseEnergyPopup, m_NoEnoughGemsPopup)
DESCRIBE_ACTIONS(CEnergyOutPopup, OnWatchAdClick, OnPuchaseEnergyClick, OnDisMissClick, OnOkFromNoEnoughGemsPopup)
DESCRIBE(CPromoBuyCardpackPopup)
DESCRIBE(CPromoPurchaseUnSuccessPopup)
DESCRIBE_ACTIONS(CPromoPurchaseUnSuccessPopup, ActivatePopup, DeactivatePopup)
