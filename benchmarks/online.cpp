// Measures a local ./serve: the round trip of a message between two devices in a room, with 1 and with 200 rooms; how long a user
// waits for a payment while another device floods the server with requests; and what a payment costs an account with many earlier
// payments.
#include <benchmark/benchmark.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>

#include "platform/accounts/Accounts.h"
#include "platform/accounts/Database.h"
#include "platform/online/OnlineRelay.h"
#include "platform/online/ServerLink.h"

namespace {
namespace fs = std::filesystem;
double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

// Its name is random, because ./serve runs the settings in it as a script: another user must not be able to prepare them.
fs::path CreateTemporaryFolder() {
    std::string name = fs::temp_directory_path() / "cricket-online-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("cannot create " + name);
    return name;
}

struct Server {
    const fs::path TemporaryDataFolder = CreateTemporaryFolder();
    const std::string Address = "127.9." + std::to_string(getpid() / 250 % 250 + 1) + "." + std::to_string(getpid() % 250 + 1);
    int ProcessId = 0;
    Server() {
        std::ofstream(TemporaryDataFolder / "settings")
            << "workers=2 secret=rooms database=sqlite3://" << (TemporaryDataFolder / "players.sqlite").string() << "\n";
        const fs::path build = fs::read_symlink("/proc/self/exe").parent_path();
        if ((ProcessId = fork())) return;
        setpgid(0, 0);
        setenv("SERVER_DATA", TemporaryDataFolder.c_str(), 1);
        setenv("WORKER", (build / "worker").c_str(), 1);
        if (!freopen((TemporaryDataFolder / "log").c_str(), "w", stdout) ||
            !freopen((TemporaryDataFolder / "log").c_str(), "a", stderr))
            _exit(1);
        execl((build.parent_path() / "serve").c_str(), "serve", (TemporaryDataFolder / "settings").c_str(), Address.c_str(),
              nullptr);
        _exit(1);
    }
    ~Server() {
        kill(-ProcessId, SIGTERM);
        waitpid(ProcessId, nullptr, 0);
        std::error_code ignored;
        fs::remove_all(TemporaryDataFolder, ignored);
    }
};

struct Device { // a client with only the network code, without a game
    std::shared_ptr<Online::ServerLink> Link;
    Online::OnlineRelay Relay{[this] { return Link; }};
    double LastSendTime = 0;
    bool IsWaitingForReply = false;
    Device(const std::string& address, int number)
        : Link(std::make_shared<Online::ServerLink>(address, "room " + std::to_string(number))) {
        Relay.Connect("1.0");
    }
};

void MeasureRoundTripBetweenDevices(benchmark::State& state) {
    const Server server;
    std::vector<std::unique_ptr<Device>> devices;
    std::vector<double> trips;
    for (int i = 0; i < state.range(0) * 2; ++i) {
        Device& device = *devices.emplace_back(std::make_unique<Device>(server.Address, i));
        device.Relay.Register("Ball", [&](const RelayValues& values) { device.Relay.Call(RelayTarget::Others, "Back", values); });
        device.Relay.Register("Back", [&](const RelayValues&) {
            trips.push_back(Now() - device.LastSendTime);
            device.IsWaitingForReply = false;
        });
    }
    auto until = [&, last = Now()](auto holds) mutable {
        for (const double end = Now() + 60; Now() < end;) {
            const double now = Now(), passed = std::min(now - std::exchange(last, now), 0.1);
            bool isAll = true;
            for (const auto& device : devices) {
                device->Link->Update(passed);
                device->Relay.Update(passed);
                isAll = isAll && holds(*device);
            }
            if (isAll) return true;
        }
        return false;
    };
    const auto join = [&] {
        for (const auto& device : devices) device->Relay.JoinOrCreate("rooms", {}, "", "");
        return until([](Device& device) { return device.Relay.Players().size() == 2; });
    };
    if (!until([](Device& device) { return device.Relay.State() == RelayState::Ready; }) || !join())
        return state.SkipWithError("they do not meet");
    const std::string ball(500, 'x');
    for (auto _ : state) {
        for (const auto& device : devices) {
            device->LastSendTime = Now();
            device->IsWaitingForReply = true;
            device->Relay.Call(RelayTarget::Others, "Ball", {{ball}});
        }
        if (!until([](Device& device) { return !device.IsWaitingForReply; })) return state.SkipWithError("an answer is lost");
    }
    std::ranges::sort(trips);
    state.counters["median_ms"] = trips[trips.size() / 2] * 1000;
    state.counters["p99_ms"] = trips[trips.size() * 99 / 100] * 1000;
}
BENCHMARK(MeasureRoundTripBetweenDevices)->Arg(1)->Arg(200)->Iterations(100)->UseRealTime()->Unit(benchmark::kMillisecond);

void MeasurePaymentDuringFlood(benchmark::State& state) {
    const Server server;
    Device honest(server.Address, 1), flood(server.Address, 2);
    int paid = 0;
    const auto pay = [&paid](Device& device, bool& isAnswered) {
        const std::string body = R"(["GC",1,"payment )" + std::to_string(++paid) + "\"]";
        isAnswered = false;
        device.Link->StartRequest("ChangeCurrency", body, false, [&isAnswered](const std::optional<std::string>& answer) {
            isAnswered = answer == R"({"Value":null})";
        });
    };
    const auto wait = [&](const auto& holds) {
        for (double last = Now(), end = last + 12; !holds() && last < end;) {
            const double now = Now(), passed = now - std::exchange(last, now);
            for (Device* device : {&honest, &flood}) device->Link->Update(passed);
            usleep(100);
        }
        return holds();
    };
    bool isAnswered = false, isFloodAnswered = false;
    if (!wait([&] { return honest.Link->IsConnected() && flood.Link->IsConnected(); }))
        return state.SkipWithError("there is no server");
    pay(honest, isAnswered); // the first payment creates the account, which must not be measured
    if (!wait([&] { return isAnswered; })) return state.SkipWithError("nobody answers");
    std::vector<double> waits;
    for (auto _ : state) {
        state.PauseTiming();
        for (int i = 0; i < state.range(0); ++i) pay(flood, isFloodAnswered);
        state.ResumeTiming();
        const double asked = Now();
        pay(honest, isAnswered);
        if (!wait([&] { return isAnswered; })) return state.SkipWithError("the player waits in vain");
        waits.push_back(Now() - asked);
    }
    state.counters["longest_ms"] = std::ranges::max(waits) * 1000;
}
BENCHMARK(MeasurePaymentDuringFlood)->Arg(0)->Arg(60'000)->Iterations(5)->UseRealTime()->Unit(benchmark::kMillisecond);

void PaymentAfterManyOthers(benchmark::State& state) {
    const fs::path folder = CreateTemporaryFolder();
    std::ofstream(folder / "new_account.json") << R"({"Currencies": {"GC": 0}})";
    const std::string place = "sqlite3://" + (folder / "players.sqlite").string();
    {
        Accounts accounts(place, folder.string(), [](const std::string&) {});
        const std::string player = accounts.SignIn("somebody");
        const long long now = DateTime::Utc().Seconds;
        Database data(place);
        data.Begin(false);
        for (long long i = 0; i < state.range(0); ++i)
            data.Execute("INSERT INTO requests(account, once, time) VALUES(:a,:o,:t)",
                         {player, "before " + std::to_string(i), now - i / 10});
        data.Commit();
        int paid = 0;
        for (auto _ : state) accounts.ChangeCurrency(player, "GC", 1, {"payment " + std::to_string(++paid), {}});
    }
    fs::remove_all(folder);
}
BENCHMARK(PaymentAfterManyOthers)->Arg(0)->Arg(5000)->Iterations(300)->UseRealTime()->Unit(benchmark::kMillisecond);
} // namespace
