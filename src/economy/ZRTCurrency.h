#pragma once
#include "foundation/Signal.h"

enum class CatalogItemType;
struct Payment;

// The player's balances as the backend last told them, and the one way to give or take currency.
class ZRTCurrency : public Behaviour {
public:
    static constexpr const char* GC = "GC"; // coins
    static constexpr const char* PC = "PC"; // premium cash
    static constexpr const char* FA = "FA"; // free grants
    static Ref<ZRTCurrency> S_Instance;
    static Ref<ZRTCurrency> Instance() { return S_Instance; }
    static Tavmo::Framework::Events::Signal<> CurrencyUpdated;
    static Tavmo::Framework::Events::Signal<CatalogItemType> IAPInsufficientFunds;

    int GetUpdatedCurrency(std::string_view a_code) const; // 0 for a code that the backend did not report
    // The new balance comes with CurrencyUpdated; the callback tells whether the backend agreed.
    void AddCurrency(std::string a_code, int a_amount, std::function<void(bool)> a_callback = {});
    void DeductMoney(std::string a_code, int a_amount, std::function<void(bool)> a_callback, const Payment& a_payment);
    void UpdateCurrencyAmount(); // tells all who show a balance
    void HandleInsufficientFund(CatalogItemType a_itemType);

protected:
    void Awake() override;
    void Start() override;

private:
    void ConnectToAuth();
    void CreateService();
};
