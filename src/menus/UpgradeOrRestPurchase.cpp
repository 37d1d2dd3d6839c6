/*
 * Takes the coins for a purchase first, then sets its preferences and ends the player's fatigue,
 * and finally reports through `done`. A purchase that costs nothing, or a game without the
 * economy, skips the payment.
 */
#include "menus/UpgradeOrRestPurchase.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "economy/Owed.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/PlayfabManager.h"

struct SavedSquadPurchase {
    int Coins = 0;
    std::string Once; // the payment's idempotency key
};
DESCRIBE(SavedSquadPurchase, Coins, Once)

void UpgradeOrRestPurchase::Apply() const {
    for (const auto& [key, value] : Values) Preferences::Set(key, value);
    if (Rested && CGameFSM::S_FSM) CGameFSM::S_FSM->Replenish(Rested);
}
void UpgradeOrRestPurchase::PayAndApply(std::function<void(bool)> done) const {
    if (Coins <= 0 || !CGameSettings::m_UseEconomy) {
        Apply();
        return done(true);
    }
    // With 40 coins and a price of 50, nothing is deducted or applied.
    if (CGameSettings::GetUserCurrency() < Coins) return done(false);
    // The handler holds a copy of the purchase, as the original may be gone when the payment ends.
    CGameSettings::DeductUserCurrency(Coins, [order = *this, done](bool isPaid) {
        if (isPaid) order.Apply();
        done(isPaid);
    });
}
void UpgradeOrRestPurchase::ReturnCoinsOfSavedPurchase() {
    const std::string key = "SquadOrder_" + PlayfabManager::PlayfabId;
    SavedSquadPurchase saved;
    if (!Preferences::Has(key)) return;
    if (ReadJson(Preferences::Get(key, ""), saved) && !saved.Once.empty())
        Owed::Add({.Currency = ZRTCurrency::GC, .Amount = saved.Coins, .PaymentKey = saved.Once});
    // Deleted only after the debt is recorded, so a stop in between does not lose the coins.
    Preferences::Delete(key);
}
