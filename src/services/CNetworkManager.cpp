/*
 * Counts in the preferences how often the user has restored tired players on the server's current
 * day, and prepares the coins of the reward animation. The key of the count contains the date, so
 * a new day starts at 0 without a reset.
 */
#include "services/CNetworkManager.h"
#include "foundation/CurrentGameStatus.h"
#include "foundation/DebugUtils.h"
#include "foundation/UIManager.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"

Ref<CNetworkManager> CNetworkManager::m_networkMgr;

void CNetworkManager::Awake() {
    // Set first, so that `Instance()` already works in the base class's `Awake`.
    m_networkMgr = this;
    QB::CQBGameManager::Awake();
}
void CNetworkManager::OnStart() {
    QB::CQBGameManager::OnStart();
    DebugUtils::Log("Inside onstart of CNetworkManager");
    notifDictionary.clear();
    if (!canvas || !UIManager::Instance()) return;
    const auto& coins = UIManager::Instance()->coinAnimation;
    for (size_t i = 0; i < coins.size() && i < 20; ++i)
        if (coins[i]) {
            coins[i]->SetActive(false);
            coins[i]->SetParent(canvas, KeepTransform::Local);
        }
}
DateTime CNetworkManager::getCurrentServerTime() { return CurrentGameStatus::Get().Now; }
std::string CNetworkManager::TodaysReplenishCountKey() {
    return "Replenish" + getCurrentServerTime().Format("dd-MM-yyyy 00:00:00::M::yyyy");
}
// After four restorations a fifth is allowed, after five none. Asking does not count, so the
// caller must call `setReplenishCounter` for each.
bool CNetworkManager::getReplenishCounter() const { return Preferences::Get(TodaysReplenishCountKey(), 0) < 5; }
void CNetworkManager::setReplenishCounter() {
    Preferences::Set(TodaysReplenishCountKey(), Preferences::Get(TodaysReplenishCountKey(), 0) + 1);
}
void CNetworkManager::cancelAllNotifications() { Preferences::Set("NotificationCount", 0); }

DESCRIBE(CNetworkManager, canvas)
