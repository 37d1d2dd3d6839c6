// Runs two games in separate processes, and keeps their clocks together, however the machine divides its time between them.
#pragma once
#include <sys/mman.h>

#include <atomic>
#include <fstream>
#include <random>

struct Clocks {
    std::array<std::atomic<double>, 2> Now{};
    // True with a real server: the games then run no faster than `Pace`.
    std::atomic<bool> IsServerReal = true;
    std::atomic<double> Pace = 10; // how many times faster than real time
    std::atomic<int> BarrierArrivalCount = 0;
    // True while the ball is in play or batsmen walk in or out. Set by the master device, so that both devices take their
    // screenshots at the same moments.
    std::atomic<bool> ShouldSaveFrequentScreenshots = false;
    static constexpr double MaxClockLeadSeconds = 0.035; // in seconds; a game whose clock is further ahead waits for the other
};
inline Clocks* ClocksInSharedMemory = nullptr;
inline size_t ThisDevice = 0;

template <class T> T* AllocateSharedMemory() {
    return new (mmap(nullptr, sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0)) T;
}

class TwoProcesses {
protected:
    std::string FolderOfBothDevices; // the files of both devices are here, so that the test can compare them
    std::array<int, 2> ProcessIds{};
    std::ofstream MatchLog; // what has happened in this device's match, for comparison with the other one

    static int EnvironmentNumber(const char* name, int otherwise);
    int Seed = EnvironmentNumber("SEED", 1); // SEED=7 tries another match
    std::string DeviceFilePath(size_t device, const char* kind) const {
        return FolderOfBothDevices + "/" + kind + std::to_string(device);
    }
    static std::string ReadFile(const std::string& file);
    void Launch(size_t device, const std::function<void()>& life); // runs `life` in a new process, whose failures fail the test
    void ExpectProcessEnd(size_t device, int status = 0);
    void CopyLogs() const; // copies the logs to the folder that LOGS names, if it is set
};
