#pragma once

class Button;
class CoinParticlePlacementController;
class Label;

// The bar at the top of the menus: balances, the screen's name, and the way to other screens.
class HeaderPanelScript : public Behaviour {
public:
    Ref<Label> currencyText, m_TextHeading, m_CashCurrencyText;
    Ref<Button> m_StoreButton, m_NewsButton, m_CommentatorButton, m_CoinsButton, m_CashButton; // off without their screens

    void UpdateCurrency();
    void CoinValueUpdate(int64_t coins);
    void UpdateCashValueDisplay(int cash);
    Routine CoinUpdateAnim(int64_t target) { return CountUp(currencyText, target, Duration(true)); }
    Routine CashUpdateAnim(int64_t target) { return CountUp(m_CashCurrencyText, target, Duration(false)); }
    static int getAmoundInc(int64_t start, int64_t end, float duration); // for one step of the count
    void UpdateHeading(const std::string& heading);

    void OnClickStore();
    void OnClickNewsFeed();
    void OnClickSettings();
    void OnClickCommentatorSelection();
    void ShowCurrencySpecificStorePanel(const std::string& currency);
    void ShowCoinPacks() { ShowCurrencySpecificStorePanel("GC"); }
    void ShowCashPacks() { ShowCurrencySpecificStorePanel("PC"); }

    // HeaderPanelScript_Navigation.cpp: back, also by the device's key, and home
    void OnClickBack();
    Routine OnBackKey();
    void OnClickHome();
    static bool CheckIfSettingsPanelOpenedFromMatch();
    static void OpenPauseGamePopUp();
    static void QuitMatchAndReturnToMainMenu();

protected:
    void Start() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

private:
    static constexpr float delayupdate = 0.05f; // seconds between two steps of a count
    static Ref<CoinParticlePlacementController> Flight(bool isCoins);
    static float Duration(bool isCoins);
    static Routine CountUp(Ref<Label> counter, int64_t target, float duration);
    static bool HideQuitPopup();
    RoutineHandle CountsCoins, CountsCash; // one each, or an old one would end on an old balance
    int Subscription = 0;
};
