// Runs ./serve for a test, as one machine or as several that work together. The servers end with this object.
#pragma once
#include "GameTest.h"

struct TestServers {
    explicit TestServers(int machines = 1);
    ~TestServers();
    void Stop(size_t machine, int how); // ends ./serve and all its processes with the signal `how`
    void Start(size_t machine);         // starts ./serve again, with the data that it had before
    std::string Folder;
    std::vector<std::string> ServerMachineAddresses;
    std::vector<int> ProcessIds;
};

// Runs the game's frames in real time, as other processes need it, until the condition holds. Returns false if it takes longer
// than `seconds`.
bool WaitInRealTime(const std::function<bool()>& holds, double seconds = 20);
