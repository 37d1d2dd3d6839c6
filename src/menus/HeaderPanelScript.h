#pragma once
#include "platform/interface/Interface.h"

// The bar at the top of the menus: balances, the screen's name, and the way to other screens.
class HeaderPanelScript : public Behaviour {
public:
    Ref<Label> currencyText, m_TextHeading, m_CashCurrencyText;
    Ref<Button> m_StoreButton, m_NewsButton, m_CommentatorButton, m_CoinsButton, m_CashButton; // off without their screens

    void UpdateCurrency();
    void CoinValueUpdate(int64_t coins);
    void UpdateCashValueDisplay(int cash);
    static int getAmoundInc(int64_t start, int64_t end, float duration); // for a step of 0.05 s
    void UpdateHeading(const std::string& heading);
    void OnClickStore();
    void OnClickNewsFeed();
    void OnClickSettings();
    void OnClickCommentatorSelection();
    void ShowCurrencySpecificStorePanel(const std::string& currency);
    void ShowCoinPacks() { ShowCurrencySpecificStorePanel("GC"); }
    void ShowCashPacks() { ShowCurrencySpecificStorePanel("PC"); }
    void OnClickBack();
    void OnClickHome();

protected:
    void Start() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

private:
    Routine CountUp(Ref<Label> counter, int64_t target, float duration);
    void ShowBalance(const Ref<Label>& counter, int64_t balance, const Ref<SceneObject>& flight);
    static bool CheckIfSettingsPanelOpenedFromMatch();
    static bool HideQuitPopup();
    int Subscription = 0;
};
