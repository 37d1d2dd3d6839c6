#pragma once
#include "foundation/CGameManager.h"
#include "platform/core/Time.h"

// The server's time, and the daily limit for restoring tired players.
class CNetworkManager : public QB::CQBGameManager {
public:
    static Ref<CNetworkManager> m_networkMgr;
    static Ref<CNetworkManager> Instance() { return m_networkMgr; }
    Ref<SceneObject> canvas; // parent of the coins in the animation of a reward
    int reward_type = 0;     // which page's `AddFinish` may pay for a watched advert (1 main menu, 3 match result); never set now

    static DateTime getCurrentServerTime();
    bool getReplenishCounter() const; // whether the user may restore players once more today
    void setReplenishCounter();
    std::map<int, int> notifDictionary; // notifications that the device will show; the game never schedules any
    void cancelNotificationForID(int id) { notifDictionary.erase(id); }
    void cancelAllNotifications();
    void createLocalNotification() {}
    void checkForFatigueNotifications() {}
    void OnStart() override;

protected:
    void Awake() override;

private:
    static std::string TodaysReplenishCountKey();
};
