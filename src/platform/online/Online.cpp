#include "platform/online/Online.h"

#include <chrono>
#include <sstream>
#include <thread>

#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Engine.h"
#include "platform/online/OnlineRelay.h"
#include "platform/online/ServerLink.h"
#include "platform/services/LocalServices.h"
#include "platform/services/Service.h"

namespace Online {
namespace {
std::shared_ptr<ServerLink> CurrentLink;
std::string SecretOfServerConnection;
std::weak_ptr<OnlineRelay> CurrentRelay;
template <class Clock> double On() { return std::chrono::duration<double>(Clock::now().time_since_epoch()).count(); }
double Now() { return On<std::chrono::steady_clock>(); }

double NextFrameTime = 0; // the earliest time for the next frame of a game without a window; see `SecondsToSleep`

// Updates the connection with real time, because other devices and servers do not follow this game's clock, which may run faster.
[[maybe_unused]] const bool IsConnectionUpdateRegistered = OnFramePhase(FramePhase::Services, -1, [](float frame) {
    static double last = Now(), lastOfDay = On<std::chrono::system_clock>();
    // a game that plays a script of inputs (`InputStepsFile`) runs at most three times as fast as real time
    const double pace = Application::Arguments().InputStepsFile.empty() ? 1 : 3;
    if (const double pause = SecondsToSleep(); pause > 0) std::this_thread::sleep_for(std::chrono::duration<double>(pause));
    const double now = Now(), ofDay = On<std::chrono::system_clock>();
    double passed = now - std::exchange(last, now);
    if (const double byDay = ofDay - std::exchange(lastOfDay, ofDay); byDay > passed + 1)
        passed = byDay; // the steady clock may stand still while a phone sleeps, the system clock does not
    const double seconds = std::min(passed, 1.0);
    NextFrameTime = CurrentLink ? std::max(NextFrameTime, now - 0.1) + frame / pace : 0;
    const auto rooms = CurrentRelay.lock();
    if (rooms && passed >= 1) rooms->OnResumed(passed);
    if (const auto link = CurrentLink) link->Update(seconds);
    if (rooms) rooms->Update(seconds);
});
} // namespace

std::string ServerAddress() {
    if (Application::Arguments().ServerAddress) return *Application::Arguments().ServerAddress;
    // Read only once: if the file changed during a run, accounts and online matches could use different servers.
    static const std::string inAssets = [] {
        std::istringstream lines(Assets::ReadFile(Assets::AssetFolder() + "/server.txt").value_or(""));
        for (std::string line; lines >> line; std::getline(lines, line))
            if (!line.starts_with('#')) return line;
        return std::string();
    }();
    return inAssets;
}
double SecondsToSleep() { return CurrentLink && Application::Arguments().IsOffscreen ? NextFrameTime - Now() : 0; }
std::shared_ptr<ServerLink> SharedLink() { return CurrentLink; }
void Disconnect() {
    ServiceSlot<Relay>() = nullptr; // holds the connection, too, once the player has looked for an opponent
    CurrentLink.reset();
}
void ConnectToServerWithSecret(const std::string& secret) {
    if (CurrentLink && SecretOfServerConnection == secret) return;
    SecretOfServerConnection = secret;
    CurrentLink = std::make_shared<ServerLink>(ServerAddress(), secret);
}
} // namespace Online

template <> std::shared_ptr<Relay> MakeService<Relay>() {
    if (Online::ServerAddress().empty()) return MakeOfflineRelay();
    auto rooms = std::make_shared<Online::OnlineRelay>(&Online::SharedLink);
    Online::CurrentRelay = rooms;
    return rooms;
}
