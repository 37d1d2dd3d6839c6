#include "services/NetworkChecker.h"
#include "foundation/EventManager.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/services/Services.h"

using Event = EventManager::eGameEvents;

void NetworkChecker::Start() {
    m_bConnectionStatus = false;
    Run(CheckRepeatedly());
}
void NetworkChecker::RetryConnection() { Run(CheckConnection()); }

Routine NetworkChecker::CheckRepeatedly() {
    for (;;) {
        co_await CheckConnection();
        co_await RealSeconds(2); // real seconds, because a dialog about the lost connection may have paused the game's time
    }
}
Routine NetworkChecker::CheckConnection() {
    bool isReached = Device::IsOnline();
    if (isReached && !m_ProbeAddress.empty()) {
        // `Http` has its own timeout, so this cannot wait for ever.
        const HttpResponse reply = co_await Http("GET", m_ProbeAddress);
        isReached = reply.Status >= 200 && reply.Status < 400;
    } else
        co_await NextFrame();
    const bool wasReached = m_bConnectionStatus;
    if (isReached && !wasReached) EventManager::Instance().TriggerEvent(Event::NetworkConnectionGained);
    m_bConnectionStatus = isReached;
    if (!isReached) EventManager::Instance().TriggerEvent(Event::NetworkConnectionLost);
}

Routine NetworkChecker::AreWeConnectedToInternet() {
    const HttpResponse reply = co_await Http("HEAD", m_sURL);
    const bool isReached = reply.Status > 0;
    const bool isSame = std::exchange(m_bConnectionStatus, isReached) == isReached;
    EventManager::Instance().TriggerEvent(isSame      ? Event::NetworkConnectionCheckComplete
                                          : isReached ? Event::NetworkConnectionGained
                                                      : Event::NetworkConnectionLost);
}

DESCRIBE(NetworkChecker, m_ProbeAddress, m_sURL)
DESCRIBE_ACTIONS(NetworkChecker, RetryConnection)
