#include "menus/UpgradeOrRestPurchase.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "foundation/WaitingCover.h"
#include "platform/core/Describe.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"
#include "services/IServices.h"
#include "services/PlayfabManager.h"

DESCRIBE(UpgradeOrRestPurchase, Coins, Values, Rested, Once)

namespace {
bool IsPaying = false;
// each account has its own pending purchase, because another account has not paid for it
std::string PendingPurchaseKey() { return "SquadOrder_" + PlayfabManager::PlayfabId; }
} // namespace

void UpgradeOrRestPurchase::Apply() const {
    for (const auto& [key, value] : Values) Preferences::Set(key, value);
    if (Rested && CGameFSM::S_FSM) CGameFSM::S_FSM->Replenish(Rested);
    Preferences::Delete(PendingPurchaseKey()); // all these changes are written to the disk together, at the end of the frame
}

bool UpgradeOrRestPurchase::IsPending() { return IsPaying || Preferences::Has(PendingPurchaseKey()); }
void UpgradeOrRestPurchase::PayAndApply(std::function<void(bool)> done) {
    if (IsPending()) return done(false);
    if (Coins <= 0 || !CGameSettings::m_UseEconomy) {
        Apply();
        return done(true);
    }
    if (CGameSettings::GetUserCurrency() < Coins) return done(false);
    UpgradeOrRestPurchase order = *this;
    order.Once = Md5(RandomBytes(16));
    Preferences::Set(PendingPurchaseKey(), WriteJson(order));
    Pay(order, PendingPurchaseKey()).Then([done, cover = WaitingCover::Hold()](const Task<bool>& carried) {
        done(carried.Result());
    });
}
void UpgradeOrRestPurchase::ShowPaymentProblem() {
    if (IsPending())
        return CGenericDB::ShowMessage("NO ANSWER",
                                       "The server does not answer. As soon as it does, your upgrade is paid and comes.");
    CGenericDB::ShowMessage("NOT UPGRADED", PlayfabManager::PaymentErrorText());
}
Task<bool> UpgradeOrRestPurchase::Pay(UpgradeOrRestPurchase order, std::string key) {
    IsPaying = true;
    const std::string account = PlayfabManager::PlayfabId;
    co_await NextFrame(); // pays only after the purchase is saved on the disk, at the end of this frame
    const auto answer = co_await PlayfabManager::SendWithRetries(
        [order] { return Service<Backend>().ChangeCurrency(ZRTCurrency::GC, -order.Coins, {order.Once, {}}); }, account);
    IsPaying = false;
    if (key != PendingPurchaseKey())
        co_return false; // another account has signed in meanwhile; the purchase is completed when its own account returns
    if (answer) {
        order.Apply();
        Tavmo::Framework::PlatformServices::Currency::CurrencyUpdatedSignal::OnCurrencyUpdated.Dispatch();
    } else if (answer.Error == "InsufficientFunds")
        Preferences::Delete(key);
    co_return static_cast<bool>(answer); // without an answer the next start of the game sends the payment again
}

Task<bool> UpgradeOrRestPurchase::Resume() {
    if (IsPaying || !Preferences::Has(PendingPurchaseKey())) co_return false;
    const std::string key = PendingPurchaseKey();
    UpgradeOrRestPurchase order;
    if (ReadJson(Preferences::Get(key, ""), order) && !order.Once.empty()) co_return co_await Pay(order, key);
    Preferences::Delete(key);
    co_return false;
}
