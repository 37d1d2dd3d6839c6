#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "menus/SquadOrder.h"
#include "platform/core/Describe.h"
#include "platform/services/Backend.h"
#include "platform/storage/Storage.h"
#include "services/PlayfabManager.h"

DESCRIBE(SquadOrder, Coins, Values, Rested, Balance)

namespace {
bool IsCarried = false; // by this run
std::string Key() { return "SquadOrder_" + PlayfabManager::PlayfabId; } // another account has not paid it
std::optional<int> Coins(const Answer<Belongings>& answer) {
    if (!answer) return {};
    const auto coins = answer.Value.Currencies.find(ZRTCurrency::GC);
    return coins != answer.Value.Currencies.end() ? coins->second : 0;
}
} // namespace

void SquadOrder::Deliver() const {
    for (const auto& [key, value] : Values) Preferences::Set(key, value);
    if (Rested && CGameFSM::S_FSM) CGameFSM::S_FSM->Replenish(Rested);
    Preferences::Delete(Key()); // all of it reaches the disk together, at the end of the frame
}

bool SquadOrder::IsUnderWay() { return IsCarried || Preferences::Has(Key()); }
void SquadOrder::Place(std::function<void(bool)> done) {
    if (IsUnderWay()) return done(false);
    if (Coins <= 0 || !CGameSettings::m_UseEconomy) {
        Deliver();
        return done(true);
    }
    Carry(*this, std::move(done));
}
Task<> SquadOrder::Carry(SquadOrder order, std::function<void(bool)> done) {
    IsCarried = true;
    const auto balance = ::Coins(co_await Service<Backend>().Inventory());
    if (!balance || *balance < order.Coins) {
        IsCarried = false;
        co_return done(false);
    }
    order.Balance = *balance;
    Preferences::Set(Key(), WriteJson(order));
    co_await NextFrame(); // now it is on the disk
    CGameSettings::DeductUserCurrency(order.Coins, [order, done](bool isPaid) {
        IsCarried = false;
        if (!isPaid) return Resume().Then([done](const Task<bool>& settled) { done(settled.Result()); }); // an answer may be lost
        order.Deliver();
        done(true);
    });
}

Task<bool> SquadOrder::Resume() {
    if (IsCarried || !Preferences::Has(Key())) co_return false;
    IsCarried = true;
    const std::string key = Key();
    SquadOrder order;
    const bool isRead = ReadJson(Preferences::Get(key, ""), order);
    const auto balance = ::Coins(co_await Service<Backend>().Inventory());
    IsCarried = false;
    if (key != Key() || !balance) co_return false; // the next start asks again
    const bool isPaid = isRead && *balance < order.Balance;
    if (isPaid)
        order.Deliver();
    else
        Preferences::Delete(key);
    co_return isPaid;
}
