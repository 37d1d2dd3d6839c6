// Lines between two games that may be as poor as a test wants them. Their time is the games' own: the same seed gives the same
// match.
#pragma once
#include "multiplayer/TwoProcesses.h"

namespace PoorLines {
struct Outage {
    double From, To;
    bool Breaks; // the connection, with all that was under way; else everything only stands still
};
struct NetworkConditions {            // of the way between one device and the server
    double Least = 0.02, Most = 0.08; // seconds in each direction
    double Loss = 0.02, SlowFrom = INFINITY;
    std::vector<Outage> Outages;
    const Outage* At(double time) const;
    void Degrade(std::mt19937& fate, double from); // slow and lossy, and from then on gone for seconds now and then
};
inline std::array<NetworkConditions, 2> Conditions;
inline size_t Host = 0; // the device that opens the room

void ShareNetwork();         // before there are two processes
void Connect(int seed);      // this device: its rooms are those of the game
double Now();                // since it was connected
inline bool IsMute = false;  // of this device only signs of life get through, and no message
inline size_t Busiest = 0;   // bytes that this device has sent in one second
void Freeze(double seconds); // this device: one long frame, as when a slow phone loads
} // namespace PoorLines
