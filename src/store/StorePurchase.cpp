/*
 * Takes an order from the question to the result. StartPurchase asks through AskForConfirmation,
 * checks the balance and passes the order to StartPayment, which pays through IAPController for
 * real money and through the catalogue service for coins or cash. FinishPurchase then runs the
 * order's callbacks and shows the message. The callbacks hold their own copies of the order, so
 * the caller's order need not outlive the call. Balances frozen for a currency pack are released
 * here only when the payment fails.
 */
#include "store/StorePurchase.h"
#include "economy/Catalog.h"
#include "economy/ZRTCurrency.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/UIManager.h"
#include "foundation/VQ_UIManager.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"
#include "store/IAPController.h"

namespace StorePurchase {
namespace {
void FinishPurchase(const Order& order, bool isBought) {
    if (!isBought) {
        // On success the freeze stays on, because the balance shown for a currency pack may change
        // only when its animation begins.
        FreezeDisplayedBalances(false);
        return ShowPurchaseFailure(order.OnMessageClosed);
    }
    // OnBought runs before the message, so that whatever it updates is in place when the user
    // closes it.
    if (order.OnBought) order.OnBought();
    if (!order.ShouldSkipSuccessMessage) ShowMessage("CONGRATULATIONS!", "It is yours now.", order.OnMessageClosed);
}
void StartPayment(const Order& order) {
    if (order.IsCurrencyPack) FreezeDisplayedBalances(true);
    // Builds a callback without parameters for either outcome, since TryItemPurchase takes one for
    // success and one for failure.
    const auto answer = [order](bool isBought) { return [order, isBought] { FinishPurchase(order, isBought); }; };
    if (order.Currency == "RM") {
        const auto bought = [order](const std::string&) { FinishPurchase(order, true); };
        const auto failed = [order](const std::string&) { // the user is told by whoever knows whether it is paid
            FreezeDisplayedBalances(false);
            if (order.OnMessageClosed) order.OnMessageClosed();
        };
        return IAPController::Instance()->BuyProduct(order.Id, bought, failed);
    }
    const auto store = Tavmo::Framework::PlatformServices::PlatformServices::Instance()->m_Catalog;
    store->TryItemPurchase(order.Id, answer(true), answer(false), order.Currency == ZRTCurrency::PC);
}
// Compares the order with the catalogue at the moment of the call. Real money orders, a missing
// catalogue and an unknown item all count as unchanged. An order made at 500 coins is refused if
// the item now costs 600.
bool HasPriceChanged(const Order& order) {
    const auto shop = order.Currency == "RM" ? Ref<Catalog>() : Catalog::Current();
    if (!shop) return false;
    const auto* item = order.IsRental ? shop->GetRentableItemByItemID(order.Id) : shop->GetCatalogItemByItemID(order.Id);
    const bool isInCash = order.Currency == ZRTCurrency::PC;
    return item && (isInCash ? static_cast<int>(item->CashPrice) : item->PriceInCoins()) != order.Price;
}
} // namespace

// The price is checked inside the confirmed callback, not when the dialog opens, because it can
// change while the user is reading.
void AskForConfirmation(const Order& order, std::function<void()> pay) {
    const bool isForMoney = order.Currency == "RM";
    std::string question = order.ConfirmationQuestion;
    if (!order.HintInConfirmationDialog.empty()) question += " " + order.HintInConfirmationDialog;
    if (isForMoney && Service<RealMoneyStore>().IsSimulated()) question += " This is a practice shop: no real money is taken.";
    std::string price = PriceText(order.Id, order.Currency, order.Price);
    if (!isForMoney) price += order.Currency == ZRTCurrency::PC ? " CASH" : " COINS";
    const auto confirmed = [order, pay = std::move(pay)] {
        HasPriceChanged(order) ? ShowMessage("NOT BOUGHT", "Its price changed a moment ago.") : pay();
    };
    if (const auto dialog = CGenericDB::Get()) dialog->SetUpDb("CONFIRMATION", question, {}, confirmed, [] {}, price);
    VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::GENERIC_DB);
}
void StartPurchase(Order order) {
    AskForConfirmation(order, [order] {
        const auto balances = ZRTCurrency::Instance();
        // The balance is read after the confirmation, and having exactly the price is enough. Real
        // money skips this check, as its price is not taken from a balance in the game.
        if (order.Currency == "RM" || (balances && balances->GetUpdatedCurrency(order.Currency) >= order.Price))
            return StartPayment(order);
        ShowMessage("NOT BOUGHT", "This costs more than you have.");
    });
}

bool IsCashForSale() { return Service<RealMoneyStore>().IsAvailable(); }
void ExplainHowToWinCash() {
    ShowMessage("CASH IS WON", "Nobody sells cash here. It is the prize of every tournament: the longer its matches, the more.");
}
void ShowPurchaseFailure(std::function<void()> closed) {
    // Without an answer the payment may still have gone through, so this message must not claim
    // that it failed.
    if (PlayfabManager::IsLastRequestOutcomeUnknown)
        return ShowMessage("NO ANSWER",
                           "The server does not answer. If your payment has reached it, what you have bought comes by itself.",
                           std::move(closed));
    ShowMessage("NOT BOUGHT", PlayfabManager::AppendLastErrorReason("YOUR PURCHASE DID NOT GO THROUGH.").c_str(),
                std::move(closed));
}
void ShowMessage(const char* title, const char* text, std::function<void()> closed) {
    // Without a callback an empty function is passed, so that the dialog has something it can
    // call.
    CGenericDB::ShowMessage(title, text, closed ? std::move(closed) : [] {});
}

void FreezeDisplayedBalances(bool areFrozen) {
    if (const auto shared = UIManager::Instance()) shared->isWaitForCoinAndCashUpdate = areFrozen;
    // Ending the freeze also asks for an update of the balances, to bring in changes that were
    // held back meanwhile.
    if (const auto balances = ZRTCurrency::Instance(); balances && !areFrozen) balances->UpdateCurrencyAmount();
}

// For real money the text comes from IAPController and `price` is ignored; without a controller it
// is empty. Other prices are bare numbers, to which AskForConfirmation adds the unit.
std::string PriceText(std::string_view id, const std::string& currency, int price) {
    const auto shop = IAPController::Instance();
    return currency == "RM" ? shop ? shop->GetCostOfProduct(id) : "" : std::to_string(price);
}
} // namespace StorePurchase
