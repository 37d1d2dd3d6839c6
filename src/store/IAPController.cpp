/*
 * Fetches the list of real-money products once the platform's store is ready, looks up products in
 * it and passes purchases on to the purchase service. Loading goes through a chain: the platform
 * services must be initialised, then the store, and then a routine fills the list after a short
 * wait. Until that has happened, lookups find nothing and prices are empty texts. The handler at
 * the end credits the coins of a completed purchase and reports it.
 */
#include "store/IAPController.h"

#include "data/CGameSettings_Cards.h"
#include "foundation/DebugUtils.h"
#include "foundation/EventManager.h"
#include "foundation/ModeEnums.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/PlatformServices.h"
#include "store/StoreTiles.h"

using namespace Tavmo::Framework::PlatformServices;
using InAppPurchase::InAppPurchaseService;

// Null until the controller's `Awake` has run.
Ref<IAPController> IAPController::S_Instance;

void IAPController::Start() {
    if (const auto services = PlatformServices::Instance())
        services->RegisterIAPInitialisedCallback(this, &IAPController::OnIAPInitialised);
}

// The store may already be ready at this point, in which case loading starts at once instead of
// waiting for the event.
void IAPController::OnIAPInitialised() {
    if (PlatformServices::Instance()->IsStoreInitialized())
        onStoreInitialized();
    else
        Tavmo::Framework::Events::EventManager::Subscribe(InAppPurchaseService::StoreInitializedEvent, this,
                                                          &IAPController::onStoreInitialized);
}

void IAPController::onStoreInitialized() { Run(LoadProducts()); }

Routine IAPController::LoadProducts() {
    co_await Seconds(0.5f);
    // The whole list is replaced. Without the service it stays as it was.
    if (const auto service = PlatformServices::Instance()->GetService<InAppPurchaseService>()) productsList = service->Products();
}

void IAPController::BuyProduct(std::string a_productId, std::function<void(std::string)> a_success,
                               std::function<void(std::string)> a_failure) {
    DebugUtils::Log("on buy cash clicked :: id = " + a_productId);
    // The arguments are moved only if there is a service, so the other branch can still use the ID
    // and the callback. That branch reports the failure through `Delay` and passes the product's
    // ID as the text.
    if (const auto service = PlatformServices::Current<InAppPurchaseService>())
        service->PurchaseItem(std::move(a_productId), std::move(a_success), std::move(a_failure));
    else if (a_failure)
        Delay(&Object(), 0, [a_failure, a_productId] { a_failure(a_productId); });
}

// The pointer leads into `productsList`, so it must not be kept across a reload of the list. It is
// null for an unknown ID.
const IAPController::Product* IAPController::GetProductByID(std::string_view a_productId) const {
    const auto found = std::find_if(productsList.begin(), productsList.end(),
                                    [a_productId](const Product& product) { return product.Id == a_productId; });
    return found == productsList.end() ? nullptr : &*found;
}
std::string IAPController::GetCostOfProduct(std::string_view a_productId) const {
    const Product* product = GetProductByID(a_productId);
    return product ? product->LocalizedPrice : "";
}
std::string IAPController::GetCurrencyCode(std::string_view a_productId) const {
    const Product* product = GetProductByID(a_productId);
    return product ? product->IsoCurrencyCode : "";
}

// Body of the "iap_transaction" event. It is filled by position, so the order of the fields must
// match the place where it is created.
struct IAPTransaction {
    double quantity = 0, price = 0;
    std::string productID;
};
DESCRIBE(IAPTransaction, quantity, price, productID)

void CQWIAPHandler::Awake() {
    m_CoinsTile = Object().InParents<StoreCoinsTile>();
    if (m_CoinsTile) DebugUtils::Log("We have a tile");
}
void CQWIAPHandler::OnPurchaseComplete(const IAPController::Product& a_product) {
    DebugUtils::Log("Purchase Success for Product : " + a_product.Id);
    const std::string coins = Describing::NumberToText(a_product.PayoutQuantity);
    // Has to be worked out before the coins are credited, or they would count twice: a balance of
    // 1200 and a payout of 500 must be reported as 1700.
    const double balance = a_product.PayoutQuantity + CGameSettings::GetUserCurrency();
    CGameSettings::AddUserCurrency(static_cast<int64_t>(a_product.PayoutQuantity));
    GenericAnalyticsEvents::EconomyBIeventsEntry("c_credit_gc", GenericAnalyticsEvents::Mode::DefaultMode, coins, {}, "source",
                                                 "iap", a_product.Id, Describing::NumberToText(balance), true);
    // The coins are credited by now; without an initialised authentication service only the report
    // to the backend is left out.
    const auto auth = PlatformServices::Current<AuthService::IAuthService>();
    if (!auth || !auth->IsInitialized()) return;
    // The answer is only logged, so a failed report doesn't take back the coins.
    Service<Backend>()
        .SendAnalyticsEvent("iap_transaction", WriteJson(IAPTransaction{a_product.PayoutQuantity, a_product.Price, a_product.Id}))
        .Then([](const Task<Answer<Nothing>>& task) { DebugUtils::Log(task.Result() ? "Success" : task.Result().Message); });
}

// Nothing was credited before this call, so there is no balance to restore.
void CQWIAPHandler::OnPurchaseFailure(const IAPController::Product& a_product, std::string_view a_reason) {
    DebugUtils::Log("Purchase failed for Product : " + a_product.Id + " due to : " + std::string(a_reason));
}

DESCRIBE(IAPController)
DESCRIBE(CQWIAPHandler)
