// ./serve on one machine or on several, which share the work, as long as the test lives.
#pragma once
#include "Play.h"

struct Servers {
    explicit Servers(int machines = 1);
    ~Servers();
    void Stop(size_t machine, int how); // with all that runs on it
    void Start(size_t machine);         // again, with what it knew
    std::string Folder;
    std::vector<std::string> Addresses;
    std::vector<int> Processes;
};

// Devices live in real time: frames with some rest in between, until it holds.
bool WaitInReality(const std::function<bool()>& holds, double seconds = 20);
