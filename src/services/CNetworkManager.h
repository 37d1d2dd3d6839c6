#pragma once
#include "foundation/CGameManager.h"
#include "platform/core/Time.h"

// The clock of the server, and how often players were refreshed on its day.
class CNetworkManager : public QB::CQBGameManager {
public:
    static Ref<CNetworkManager> m_networkMgr;
    static Ref<CNetworkManager> Instance() { return m_networkMgr; }
    Ref<SceneObject> canvas; // carries the coins that fly
    int reward_type = 0;     // what an advert that is being watched pays: 1 coins

    static DateTime getCurrentServerTime();
    bool getReplenishCounter() const; // one more is allowed today
    void setReplenishCounter();
    std::map<int, int> notifDictionary; // notifications that wait on the device; none is ever scheduled
    void cancelNotificationForID(int id) { notifDictionary.erase(id); }
    void cancelAllNotifications();
    void createLocalNotification() {}
    void checkForFatigueNotifications() {}
    void OnStart() override;

protected:
    void Awake() override;

private:
    static std::string KeyOfToday();
};
