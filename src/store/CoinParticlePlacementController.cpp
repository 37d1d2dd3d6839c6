/*
 * Makes coins or cash fly from an object on the page to the place where the balance is shown, and
 * tells the caller when the flight is over. The static functions pick the flight object of the
 * currency from the UIManager, and that object places its parts, starts the emitter and runs a
 * routine that waits for the end. If no header is visible, a second routine shows the purse and
 * counts the balance up there. Both routines rely on the duration and the running flag that the
 * start of the flight sets, so the flight must start first.
 */
#include "store/CoinParticlePlacementController.h"

#include "data/CGameSettings_Cards.h"
#include "economy/CoinEffects.h"
#include "economy/Owed.h"
#include "economy/ZRTCurrency.h"
#include "foundation/UIManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "store/StorePurchase.h"

// Each ten thresholds of excess add one second. With the default values, 55000 coins in the store
// exceed 5000 by 50000, so the result is 1.1 + 50000 / 50000 = 2.1 seconds. The lower limit of 1
// keeps the divisor above zero.
float CoinParticlePlacementController::getDuration(int amount, bool isStore) const {
    const int threshold = std::max(1, !isGC || isStore ? AmountForDurationChange_store : AmountForDurationChange_other);
    const int excess = amount - threshold;
    return excess < 1 ? minimumDuration : minimumDuration + static_cast<float>(excess) / (static_cast<float>(threshold) * 10);
}

void CoinParticlePlacementController::startParticleAnim(Vec3 start, Vec3 end, int amount, bool isStore,
                                                        std::function<void(bool)> done) {
    isAnimRun = true;
    for (const auto& object : {TargetObj, BrokenObj, Popup})
        if (object) object->SetPosition(end);
    callback = std::move(done);
    animDuration = getDuration(amount, isStore);
    if (Particle && SponObj) {
        // The emitter stays off while its position, count and speed change, so it is switched on
        // with the new values in place.
        SponObj->SetActive(false);
        SponObj->SetPosition(start);
        Particle->_coinCount = static_cast<int>(animDuration / Particle->_genDelay);
        // Dividing by 0.6 makes the speed grow with the distance: 600 pixels give a speed of 1000.
        Particle->_speed = glm::length(end - start) / 0.6f;
        SponObj->SetActive(true);
    }
    // The end routine of an earlier flight would otherwise clear the flag and call the new
    // callback too soon.
    Stop(AnimationEndRoutine);
    AnimationEndRoutine = Run(particleEndCallBack(animDuration + 1.2f));
}

Routine CoinParticlePlacementController::particleEndCallBack(float seconds) {
    StorePurchase::FreezeDisplayedBalances(false); // the balance counts up while the coins fly
    co_await RealSeconds(seconds);
    isAnimRun = false;
    // The member is emptied before the call, so the callback can start another flight and store a
    // new callback here.
    if (const auto done = std::exchange(callback, {})) done(true);
}

void CoinParticlePlacementController::AnimateCoins(const Ref<SceneObject>& from, std::string_view currency, int amount,
                                                   bool isStore, std::function<void(bool)> done) {
    const auto shared = UIManager::Instance();
    const bool isCash = currency == ZRTCurrency::PC;
    const auto object = shared ? isCash ? shared->PcParticle : shared->GcParticle : Ref<SceneObject>();
    const auto header = shared ? isCash ? shared->cashTargetObj : shared->coinTargetObj : Ref<SceneObject>();
    const auto flight = object ? object->Get<CoinParticlePlacementController>() : Ref<CoinParticlePlacementController>();
    const bool hasHeader = header && header->IsActiveInScene();
    // A visible header comes first, then the purse; a hidden header still serves as the target if
    // there is no purse.
    const auto target = hasHeader || !flight || !flight->m_Purse ? header : Ref<SceneObject>(&flight->m_Purse->Object());
    // Without a flight the balance must still be released and the caller must still get its
    // answer, or it would wait forever.
    if (!flight || !target || !from) {
        StorePurchase::FreezeDisplayedBalances(false);
        if (done) done(true);
        return;
    }
    flight->startParticleAnim(from->Position(), target->Position(), amount, isStore, std::move(done));
    if (hasHeader) return;
    flight->Stop(flight->BalanceAnimationRoutine);
    flight->BalanceAnimationRoutine = flight->Run(flight->AnimateBalance(amount));
}
void CoinParticlePlacementController::AnimateReward(const Ref<SceneObject>& cashFrom, int cash, const Ref<SceneObject>& coinsFrom,
                                                    int coins, std::function<void(bool)> done) {
    // The coins start from the callback of the cash, so the two flights don't overlap. If there
    // are no coins, `done` is called unchecked and must not be empty.
    const auto flyCoins = [coinsFrom, coins, done](bool) {
        coins > 0 ? AnimateCoins(coinsFrom, ZRTCurrency::GC, coins, false, done) : done(true);
    };
    cash > 0 ? AnimateCoins(cashFrom, ZRTCurrency::PC, cash, false, flyCoins) : flyCoins(true);
}
Routine CoinParticlePlacementController::AnimateBalance(int gain) {
    // the account may not have answered yet, so its balance may still lack the reward
    const int balance = isGC ? CGameSettings::GetUserCurrency() + Owed::AmountIn(ZRTCurrency::GC)
                             : CGameSettings::GetUserPremiumCurrency() + Owed::AmountIn(ZRTCurrency::PC);
    const double begin = Time::RealNow();
    m_Purse->Alpha = 1;
    for (double part = 0; part < 1; co_await NextFrame()) {
        part = std::min(1.0, (Time::RealNow() - begin) / animDuration);
        // The balance already includes the gain, so the missing part is subtracted: with a balance
        // of 1200 and a gain of 200 the text goes from 1000 through 1100 to 1200. The limit of 1
        // on `part` makes the last text exact.
        m_PurseText->Text = std::to_string(balance - static_cast<int>(gain * (1 - part)));
    }
    // The counting ends before the flight does, so the purse stays visible until the last coins
    // have had time to land.
    co_await Until([this] { return !isAnimRun; });
    m_Purse->Alpha = 0;
}

DESCRIBE(CoinParticlePlacementController, TargetObj, BrokenObj, SponObj, Popup, Particle, m_Purse, m_PurseText, isGC,
         minimumDuration, AmountForDurationChange_store, AmountForDurationChange_other)
