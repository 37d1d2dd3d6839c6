#include "multiplayer/TwoProcesses.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <sstream>
#include <thread>

#include "platform/core/Engine.h"

// Lets each game wait while its clock is ahead of the other's.
[[maybe_unused]] static const bool IsClockSyncRegistered = OnFramePhase(FramePhase::Services, -2, [](float seconds) {
    if (!ClocksInSharedMemory) return;
    if (ClocksInSharedMemory->IsServerReal) {
        static auto due = std::chrono::steady_clock::now();
        due = std::max(due, std::chrono::steady_clock::now() - std::chrono::milliseconds(50)) +
              std::chrono::microseconds(static_cast<int>(seconds * 1e6 / ClocksInSharedMemory->Pace));
        std::this_thread::sleep_until(due);
    }
    const double now = ClocksInSharedMemory->Now[ThisDevice] += seconds;
    for (int tries = 0; ClocksInSharedMemory->Now[1 - ThisDevice] < now - Clocks::MaxClockLeadSeconds; ++tries)
        if (tries < 50)
            std::this_thread::yield();
        else
            std::this_thread::sleep_for(std::chrono::microseconds(50));
});

int TwoProcesses::EnvironmentNumber(const char* name, int otherwise) {
    const char* asked = std::getenv(name);
    return asked ? std::atoi(asked) : otherwise;
}
std::string TwoProcesses::ReadFile(const std::string& file) {
    return (std::ostringstream() << std::ifstream(file).rdbuf()).str();
}
void TwoProcesses::Launch(size_t device, const std::function<void()>& life) {
    std::fflush(nullptr);
    if ((ProcessIds[device] = fork())) return;
    ThisDevice = device;
    const std::string log = DeviceFilePath(device, "log");
    if (!freopen(log.c_str(), "a", stdout) || !freopen(log.c_str(), "a", stderr)) _exit(1);
    MatchLog.open(DeviceFilePath(device, "diary"));
    // An exception must not leave this function: the rest of the test would run in this process, too, and end the server.
    try {
        life();
    } catch (const std::exception& error) { ADD_FAILURE() << error.what(); }
    ClocksInSharedMemory->Now[ThisDevice] = INFINITY; // the other device need not wait for this one any more
    MatchLog.close();
    std::fflush(nullptr);
    _exit(testing::Test::HasFailure());
}
void TwoProcesses::ExpectProcessEnd(size_t device, int status) {
    int ended = 0;
    waitpid(ProcessIds[device], &ended, 0);
    ClocksInSharedMemory->Now[device] = INFINITY;
    if (ended != status)
        ADD_FAILURE() << "device " << device << " ended with " << ended << ":\n" << ReadFile(DeviceFilePath(device, "log"));
}
void TwoProcesses::CopyLogs() const {
    const char* folder = std::getenv("LOGS");
    for (size_t device : {0, 1})
        if (folder && std::filesystem::exists(DeviceFilePath(device, "log")))
            std::filesystem::copy_file(DeviceFilePath(device, "log"),
                                       std::string(folder) + "/device" + std::to_string(device) + ".log",
                                       std::filesystem::copy_options::overwrite_existing);
}
