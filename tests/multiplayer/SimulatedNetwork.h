// A simulated network between two games, as poor as a test needs it. It runs in the games' own time, so that a seed always gives
// the same match.
#pragma once
#include "multiplayer/TwoProcesses.h"
#include "platform/services/Relay.h"

namespace SimulatedNetwork {
struct SimulatedOutage {
    double From, To;
    bool LosesPackets; // true: the connection breaks, and packets under way are lost; false: packets are only delayed
};
struct NetworkConditions { // the quality of the connection between one device and the server
    // Latency is in seconds, for each direction. `Loss` is the share of packets that get lost.
    double MinLatency = 0.02, MaxLatency = 0.08;
    double Loss = 0.02, SlowdownStartTime = INFINITY;
    std::vector<SimulatedOutage> Outages;
    const SimulatedOutage* OutageAt(double time) const;
    // Makes the connection slow and lossy, and interrupts it every few seconds, beginning at the time `firstOutageTime`.
    void Degrade(std::mt19937& random, double firstOutageTime);
};
inline std::array<NetworkConditions, 2> Conditions;
inline size_t Host = 0; // the device that opens the room

void CreateSharedNetwork(); // must be called before the second process is started
void Connect(int seed);     // replaces this device's relay by one in the simulated network
double Now();               // seconds since this device was connected
// If set, this device sends keep-alive packets, but no messages.
inline bool AreMessagesBlocked = false;
// If set, this device plays with a changed game: the function may change whatever it sends to the other one. `what` is the
// message's id, a property's name, or "" for the cricketers' positions.
inline std::function<void(const std::string& what, RelayValues& values)> ChangeSentValues;
inline size_t PeakBytesPerSecond = 0;
// Simulates one very long frame on this device, as when a slow phone loads something.
void Freeze(double seconds);
} // namespace SimulatedNetwork
