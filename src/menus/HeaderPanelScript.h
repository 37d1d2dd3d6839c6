#pragma once

class Button;
class CoinParticlePlacementController;
class Label;

// The bar at the top of the menus: balances, the page's title, and buttons that lead to other pages.
class HeaderPanelScript : public Behaviour {
public:
    Ref<Label> currencyText, m_TextHeading, m_CashCurrencyText;
    // These buttons are disabled if their pages do not exist.
    Ref<Button> m_StoreButton, m_NewsButton, m_CommentatorButton, m_CoinsButton, m_CashButton;

    void UpdateCurrency();
    void CoinValueUpdate(int64_t coins);
    void UpdateCashValueDisplay(int cash);
    Routine CoinUpdateAnim(int64_t target) { return AnimateCounterTo(currencyText, target, CurrencyAnimationSeconds(true)); }
    Routine CashUpdateAnim(int64_t target) {
        return AnimateCounterTo(m_CashCurrencyText, target, CurrencyAnimationSeconds(false));
    }
    // by how much a balance grows in one step of the counting animation
    static int getAmoundInc(int64_t start, int64_t end, float duration);
    void UpdateHeading(const std::string& heading);

    void OnClickStore();
    void OnClickNewsFeed();
    void OnClickSettings();
    void OnClickCommentatorSelection();
    void ShowCurrencySpecificStorePanel(const std::string& currency);
    void ShowCoinPacks() { ShowCurrencySpecificStorePanel("GC"); }
    void ShowCashPacks() { ShowCurrencySpecificStorePanel("PC"); }

    // Defined in HeaderPanelScript_Navigation.cpp: the buttons Back and Home
    void OnClickBack();
    void OnClickHome();
    static bool CheckIfSettingsPanelOpenedFromMatch();
    static void OpenPauseGamePopUp();
    static void QuitMatchAndReturnToMainMenu();

protected:
    void Start() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    static constexpr float delayupdate = 0.05f; // seconds between two steps of the counting animation
    static Ref<CoinParticlePlacementController> FindCurrencyAnimation(bool isCoins);
    static float CurrencyAnimationSeconds(bool isCoins);
    static Routine AnimateCounterTo(Ref<Label> counter, int64_t target, float duration);
    static bool HideQuitPopup();
    // A running animation is stopped before the next one begins, because it would end on an old balance.
    RoutineHandle CoinCounterRoutine, CashCounterRoutine;
    int CurrencyUpdateSubscription = 0;
};
