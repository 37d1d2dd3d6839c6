#pragma once
#include "foundation/Singletons.h"

// Looks every few seconds whether the services can be reached, and tells it on the event bus.
class NetworkChecker : public MBSingleton<NetworkChecker> {
public:
    std::string m_ProbeAddress; // empty: the services are on board, and the device alone decides
    std::string m_sURL;         // of AreWeConnectedToInternet
    bool m_bConnectionStatus = false;

    bool ConnectionStatus() const { return m_bConnectionStatus; }
    void RetryConnection(); // at once, beside the regular probes
    Routine AreWeConnectedToInternet();

protected:
    void Start() override;

private:
    Routine ProbeForEver();
    Routine Probe();
};
