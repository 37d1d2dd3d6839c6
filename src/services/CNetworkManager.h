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
    void cancelNotificationForID(int) {} // none is ever scheduled
    void OnStart() override;

protected:
    void Awake() override;

private:
    static std::string KeyOfToday();
};
