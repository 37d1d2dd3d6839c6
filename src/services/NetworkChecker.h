#pragma once
#include "foundation/Singletons.h"

// Checks every few seconds whether the backend can be reached, and triggers game events when the connection is lost or returns.
class NetworkChecker : public MBSingleton<NetworkChecker> {
public:
    std::string m_ProbeAddress; // if it is empty, the backend is part of the game, and only the device's own network state counts
    std::string m_sURL;         // the address for `AreWeConnectedToInternet`
    bool m_bConnectionStatus = false;

    bool ConnectionStatus() const { return m_bConnectionStatus; }
    void RetryConnection(); // checks at once, in addition to the regular checks
    Routine AreWeConnectedToInternet();

protected:
    void Start() override;

private:
    Routine CheckRepeatedly();
    Routine CheckConnection();
};
