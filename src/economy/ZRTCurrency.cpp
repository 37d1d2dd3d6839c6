#include "economy/ZRTCurrency.h"

#include "economy/Owed.h"
#include "foundation/CGenericDB.h"
#include "foundation/CatalogItemType.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "services/PlatformServices.h"

using namespace Tavmo::Framework::PlatformServices;

Ref<ZRTCurrency> ZRTCurrency::S_Instance;
Tavmo::Framework::Events::Signal<> ZRTCurrency::CurrencyUpdated;
Tavmo::Framework::Events::Signal<CatalogItemType> ZRTCurrency::IAPInsufficientFunds;

namespace {
std::shared_ptr<Currency::ICurrencyService> CurrentCurrencyService() {
    return PlatformServices::Current<Currency::ICurrencyService>();
}
} // namespace

void ZRTCurrency::Awake() {
    if (!S_Instance) S_Instance = this;
}

void ZRTCurrency::Start() {
    const auto services = PlatformServices::Instance();
    if (!services) return;
    if (services->IsInitialized())
        SubscribeToLogin();
    else
        services->OnInitialized.Connect(this, &ZRTCurrency::SubscribeToLogin);
    IAPInsufficientFunds.Connect(this, &ZRTCurrency::HandleInsufficientFund);
}

void ZRTCurrency::SubscribeToLogin() {
    const auto auth = PlatformServices::Instance()->GetService<AuthService::IAuthService>();
    auth->onLoginSuccess.Connect(this, &ZRTCurrency::CreateService);
    if (auth->IsInitialized() && !CurrentCurrencyService()) CreateService();
}

void ZRTCurrency::CreateService() {
    PlatformServices::Instance()->CreateCurrencyService()->GetOnCurrencyUpdatedCallback().Connect(
        this, &ZRTCurrency::UpdateCurrencyAmount);
}

int ZRTCurrency::GetUpdatedCurrency(std::string_view a_code) const {
    if (const auto service = CurrentCurrencyService())
        for (const Currency::Currency& currency : service->GetCurrentCurrencies())
            if (currency.Type == a_code) return currency.Value;
    return 0;
}

void ZRTCurrency::AddCurrency(std::string a_code, int a_amount, std::function<void(bool)> a_callback) {
    Owed::AddAndPay({.Currency = std::move(a_code), .Amount = a_amount}).Then([a_callback](const Task<bool>& paid) {
        if (a_callback) a_callback(paid.Result());
    });
}

void ZRTCurrency::DeductMoney(std::string a_code, int a_amount, std::function<void(bool)> a_callback,
                              const std::map<std::string, std::string>& a_bought) {
    if (const auto service = CurrentCurrencyService())
        service->DeductCurrencyFromUser({std::move(a_code), a_amount}, std::move(a_callback), a_bought);
    else if (a_callback)
        Delay(&Object(), 0, [a_callback] { a_callback(false); });
}

void ZRTCurrency::UpdateCurrencyAmount() {
    if (const auto service = CurrentCurrencyService())
        for (const Currency::Currency& currency : service->GetCurrentCurrencies())
            DebugUtils::Log("Currency Type : " + currency.Type + "=" + std::to_string(currency.Value));
    CurrencyUpdated.Dispatch();
}

DESCRIBE(ZRTCurrency)
