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
bool Running = false;

void End(const Order& order, bool isBought) {
    Running = false;
    if (!isBought) {
        FreezeCounters(false);
        return TellFailure(order.Closed);
    }
    if (order.Bought) order.Bought();
    if (!order.IsShown) Say("CONGRATULATIONS!", "It is yours now.", order.Closed);
}
void Pay(const Order& order) {
    if (Running) return;
    Running = true;
    if (order.PaysOut) FreezeCounters(true);
    const auto answer = [order](bool isBought) { return [order, isBought] { End(order, isBought); }; };
    if (order.Currency == "RM") {
        const auto product = [order](bool isBought) { return [order, isBought](const std::string&) { End(order, isBought); }; };
        return IAPController::Instance()->BuyProduct(order.Id, product(true), product(false));
    }
    const auto store = Tavmo::Framework::PlatformServices::PlatformServices::Instance()->m_Catalog;
    store->TryItemPurchase(order.Id, answer(true), answer(false), order.Currency == ZRTCurrency::PC);
}
} // namespace

bool IsUnderWay() { return Running; }

void Ask(const Order& order, std::function<void()> pay) {
    const bool isForMoney = order.Currency == "RM";
    std::string question = order.Question;
    if (!order.Note.empty()) question += " " + order.Note;
    if (isForMoney && Service<RealMoneyStore>().IsStandIn()) question += " This is a practice shop: no real money is taken.";
    std::string price = PriceText(order.Id, order.Currency, order.Price);
    if (!isForMoney) price += order.Currency == ZRTCurrency::PC ? " CASH" : " COINS";
    if (const auto dialog = CGenericDB::Get()) dialog->SetUpDb("CONFIRMATION", question, {}, std::move(pay), [] {}, price);
    VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::GENERIC_DB);
}
void Begin(Order order) {
    if (Running) return;
    Ask(order, [order] {
        const auto* item = order.Currency == ZRTCurrency::GC ? Catalog::Find(order.Id) : nullptr;
        if (item && item->PriceInCoins() != order.Price) return Say("NOT BOUGHT", "Its sale has ended a moment ago.");
        const auto balances = ZRTCurrency::Instance();
        if (order.Currency == "RM" || (balances && balances->GetUpdatedCurrency(order.Currency) >= order.Price))
            return Pay(order);
        Say("NOT BOUGHT", "This costs more than you have.");
    });
}

bool SellsCash() { return Service<RealMoneyStore>().IsThere(); }
void TellWhereCashIs() {
    Say("CASH IS WON", "Nobody sells cash here. It is the prize of every tournament: the longer its matches, the more.");
}
void TellFailure(std::function<void()> closed) {
    if (PlayfabManager::IsInDoubt)
        return Say("NO ANSWER",
                   "The server does not answer. If your payment has reached it, what you have bought comes by itself.",
                   std::move(closed));
    Say("NOT BOUGHT", PlayfabManager::Because("YOUR PURCHASE DID NOT GO THROUGH.").c_str(), std::move(closed));
}
void Say(const char* title, const char* text, std::function<void()> closed) {
    CGenericDB::Notice(title, text, closed ? std::move(closed) : [] {});
}

void FreezeCounters(bool areFrozen) {
    if (const auto shared = UIManager::Instance()) shared->isWaitForCoinAndCashUpdate = areFrozen;
    if (const auto balances = ZRTCurrency::Instance(); balances && !areFrozen) balances->UpdateCurrencyAmount();
}

std::string PriceText(std::string_view id, const std::string& currency, int price) {
    const auto shop = IAPController::Instance();
    return currency == "RM" ? shop ? shop->GetCostOfProduct(id) : "" : std::to_string(price);
}
} // namespace StorePurchase
