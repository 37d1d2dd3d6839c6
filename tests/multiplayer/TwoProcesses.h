// Two games, each in a process of its own, that go through the same hours at the same speed, whatever the machine gives to
// either.
#pragma once
#include <sys/mman.h>

#include <atomic>
#include <fstream>
#include <random>

struct Clocks {
    std::array<std::atomic<double>, 2> Now{};
    std::atomic<bool> IsReal = true; // there is a real server between them: not faster than Pace
    std::atomic<double> Pace = 10;   // times as fast as life
    std::atomic<int> Done = 0;
    std::atomic<bool> IsInPlay = false;   // the ball, where it is decided
    static constexpr double Lead = 0.035; // seconds that one may be ahead of the other
};
inline Clocks* Shared = nullptr;
inline size_t Own = 0;

template <class T> T* ShareMemory() {
    return new (mmap(nullptr, sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0)) T;
}

class TwoProcesses {
protected:
    std::string Place; // for what the devices write
    std::array<int, 2> Processes{};
    std::ofstream EventLog; // what this device holds to have happened

    static int EnvironmentNumber(const char* name, int otherwise);
    int Seed = EnvironmentNumber("SEED", 1); // SEED=7 tries another match
    std::string FileOf(size_t device, const char* kind) const { return Place + "/" + kind + std::to_string(device); }
    static std::string Text(const std::string& file);
    void Launch(size_t device, const std::function<void()>& life); // a failure in it fails the test
    void ExpectEnd(size_t device, int status = 0);
    void KeepLogs() const; // in the folder LOGS, if it is given
};
