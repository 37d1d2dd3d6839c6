// ./serve on a port of its own, as long as the test lives.
#pragma once
#include "Play.h"

struct Servers {
    Servers();
    ~Servers();
    std::string Folder, Address;
    int Process = 0;
};

// Devices live in real time: frames with some rest in between, until it holds.
bool WaitInReality(const std::function<bool()>& holds, double seconds = 20);
