// Rooms of two devices each, all on one ./serve of this machine: how long a message takes to the other device and back.
#include <benchmark/benchmark.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>

#include "platform/online/OnlineRelay.h"
#include "platform/online/ServerLink.h"

namespace {
namespace fs = std::filesystem;
double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

struct Server {
    const fs::path Folder = fs::temp_directory_path() / ("cricket-rooms-" + std::to_string(getpid()));
    const std::string Address = "127.9." + std::to_string(getpid() / 250 % 250 + 1) + "." + std::to_string(getpid() % 250 + 1);
    int Process = 0;
    Server() {
        fs::create_directories(Folder);
        std::ofstream(Folder / "settings") << "workers=2 secret=rooms database=sqlite3://" << (Folder / "players.sqlite").string() << "\n";
        const fs::path build = fs::read_symlink("/proc/self/exe").parent_path();
        if ((Process = fork())) return;
        setpgid(0, 0);
        setenv("SERVER_DATA", Folder.c_str(), 1);
        setenv("WORKER", (build / "worker").c_str(), 1);
        if (!freopen((Folder / "log").c_str(), "w", stdout) || !freopen((Folder / "log").c_str(), "a", stderr)) _exit(1);
        execl((build.parent_path() / "serve").c_str(), "serve", (Folder / "settings").c_str(), Address.c_str(), nullptr);
        _exit(1);
    }
    ~Server() {
        kill(-Process, SIGTERM);
        waitpid(Process, nullptr, 0);
        std::error_code ignored;
        fs::remove_all(Folder, ignored);
    }
};

struct Device { // without a game around it
    std::shared_ptr<Online::ServerLink> Link;
    Online::OnlineRelay Rooms{[this] { return Link; }};
    double Sent = 0;
    bool IsWaiting = false;
    Device(const std::string& address, int number) : Link(std::make_shared<Online::ServerLink>(address, "room " + std::to_string(number))) {
        Rooms.Connect("1.0");
    }
};

void Rooms(benchmark::State& state) {
    const Server server;
    std::vector<std::unique_ptr<Device>> devices;
    std::vector<double> trips;
    for (int i = 0; i < state.range(0) * 2; ++i) {
        Device& device = *devices.emplace_back(std::make_unique<Device>(server.Address, i));
        device.Rooms.Register("Ball", [&](const RelayValues& values) { device.Rooms.Call(RelayTarget::Others, "Back", values); });
        device.Rooms.Register("Back", [&](const RelayValues&) {
            trips.push_back(Now() - device.Sent);
            device.IsWaiting = false;
        });
    }
    auto until = [&, last = Now()](auto holds) mutable {
        for (const double end = Now() + 60; Now() < end;) {
            const double now = Now(), passed = std::min(now - std::exchange(last, now), 0.1);
            bool isAll = true;
            for (const auto& device : devices) {
                device->Link->Turn(passed);
                device->Rooms.Turn(passed);
                isAll = isAll && holds(*device);
            }
            if (isAll) return true;
        }
        return false;
    };
    const auto join = [&] {
        for (const auto& device : devices) device->Rooms.JoinOrCreate("rooms", {}, "");
        return until([](Device& device) { return device.Rooms.Players().size() == 2; });
    };
    if (!until([](Device& device) { return device.Rooms.State() == RelayState::Ready; }) || !join()) return state.SkipWithError("they do not meet");
    const std::string ball(500, 'x');
    for (auto _ : state) {
        for (const auto& device : devices) {
            device->Sent = Now();
            device->IsWaiting = true;
            device->Rooms.Call(RelayTarget::Others, "Ball", {{ball}});
        }
        if (!until([](Device& device) { return !device.IsWaiting; })) return state.SkipWithError("an answer is lost");
    }
    std::ranges::sort(trips);
    state.counters["median_ms"] = trips[trips.size() / 2] * 1000;
    state.counters["p99_ms"] = trips[trips.size() * 99 / 100] * 1000;
}
BENCHMARK(Rooms)->Arg(1)->Arg(200)->Iterations(100)->UseRealTime()->Unit(benchmark::kMillisecond);
} // namespace
