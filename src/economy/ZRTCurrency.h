#pragma once
#include "foundation/Signal.h"

enum class CatalogItemType;

// The user's balances. All payments to and from the account use this class.
class ZRTCurrency : public Behaviour {
public:
    static constexpr const char* GC = "GC"; // coins
    static constexpr const char* PC = "PC"; // premium cash
    static constexpr const char* FA = "FA"; // currency code for items that are granted free of charge
    static Ref<ZRTCurrency> S_Instance;
    static Ref<ZRTCurrency> Instance() { return S_Instance; }
    static Tavmo::Framework::Events::Signal<> CurrencyUpdated;
    static Tavmo::Framework::Events::Signal<CatalogItemType> IAPInsufficientFunds;

    int GetUpdatedCurrency(std::string_view a_code) const; // 0 if the server has not reported this currency
    // The callback receives whether the server has accepted the change. `CurrencyUpdated` is dispatched when the new balance is
    // known.
    void AddCurrency(std::string a_code, int a_amount, std::function<void(bool)> a_callback = {});
    void DeductMoney(std::string a_code, int a_amount, std::function<void(bool)> a_callback,
                     const std::map<std::string, std::string>& a_bought);
    void UpdateCurrencyAmount(); // dispatches `CurrencyUpdated`
    void HandleInsufficientFund(CatalogItemType a_itemType);

protected:
    void Awake() override;
    void Start() override;

private:
    void SubscribeToLogin();
    void CreateService();
};
