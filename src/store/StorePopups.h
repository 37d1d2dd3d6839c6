// Former popups that led to the store. The game no longer opens them.
#pragma once
#include "economy/PlayerCard.h"
#include "foundation/CUIPage.h"
#include "foundation/CUIPageId.h"
#include "foundation/VQ_UIPage.h"

class Label;

class CRemoveAdsPopUp : public CUIPage {
public:
    void Initialize() override { m_PageId = EUIPageId::REMOVE_ADS; }
    void NoThanks() {}
    void Buy() {}
};

// Players are too tired for the match. Watching an advert restores one of them; several cost gems.
class CEnergyOutPopup : public VQ_UIPage {
public:
    std::string m_PurchaseMessage = "You have more [players] out of energy. Purchase Energy through Gems.";
    Ref<Label> m_TxtPurchaseDescription, m_TxtPurchaseCost;
    int m_PerEnergyCost = 10, m_TotalCost = 0;
    Ref<SceneObject> m_WatchAdPopup, m_PurchaseEnergyPopup, m_NoEnoughGemsPopup;
    std::vector<PlayerCard> m_LowEnergyPlayerCards;
    std::function<void()> OnEnergyRefillComplete;

    void Show(std::vector<PlayerCard> cards, std::function<void()> done);
    void OnWatchAdClick();
    void OnPuchaseEnergyClick();
    void OnDisMissClick();
    void OnOkFromNoEnoughGemsPopup();
    void RefillPlayersEnergy() {}

private:
    void Finish();
};

class CPromoBuyCardpackPopup : public Behaviour {};
class CPromoPurchaseUnSuccessPopup : public CObjectBehaviour {
public:
    void ActivatePopup() { Object().SetActive(true); }
    void DeactivatePopup() { Object().SetActive(false); }
};
