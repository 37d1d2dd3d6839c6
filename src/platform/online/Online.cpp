#include "platform/online/Online.h"

#include <chrono>
#include <sstream>
#include <thread>

#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Engine.h"
#include "platform/online/OnlineRelay.h"
#include "platform/online/ServerLink.h"
#include "platform/services/Service.h"
#include "platform/services/StandIns.h"

namespace Online {
namespace {
std::shared_ptr<ServerLink> Link;
std::string Secret;
std::weak_ptr<OnlineRelay> Rooms;
template <class Clock> double On() { return std::chrono::duration<double>(Clock::now().time_since_epoch()).count(); }
double Now() { return On<std::chrono::steady_clock>(); }

double Due = 0; // the time at which a game without a window may begin its next frame; see `SecondsToSleep`

// Updates the connection with real time, because other devices and servers do not follow this game's clock, which may run faster.
[[maybe_unused]] const bool TakesTurns = OnTurn(Turn::Services, -1, [](float frame) {
    static double last = Now(), lastOfDay = On<std::chrono::system_clock>();
    // a scripted game without a window runs at most three times as fast as real time
    const double pace = Application::Arguments().Do.empty() ? 1 : 3;
    if (const double pause = Pause(); pause > 0) std::this_thread::sleep_for(std::chrono::duration<double>(pause));
    const double now = Now(), ofDay = On<std::chrono::system_clock>();
    double passed = now - std::exchange(last, now);
    if (const double byDay = ofDay - std::exchange(lastOfDay, ofDay); byDay > passed + 1)
        passed = byDay; // the steady clock may stand still while a phone sleeps, the system clock does not
    const double seconds = std::min(passed, 1.0);
    Due = Link ? std::max(Due, now - 0.1) + frame / pace : 0;
    const auto rooms = Rooms.lock();
    if (rooms && passed >= 1) rooms->OnResumed(passed);
    if (const auto link = Link) link->Update(seconds);
    if (rooms) rooms->Update(seconds);
});
} // namespace

std::string Server() {
    if (Application::Arguments().Server) return *Application::Arguments().Server;
    // Read only once: if the file changed during a run, accounts and online matches could use different servers.
    static const std::string inAssets = [] {
        std::istringstream lines(Assets::ReadFile(Assets::Folder() + "/server.txt").value_or(""));
        for (std::string line; lines >> line; std::getline(lines, line))
            if (!line.starts_with('#')) return line;
        return std::string();
    }();
    return inAssets;
}
double Pause() { return Link && Application::Arguments().IsOffscreen ? Due - Now() : 0; }
std::shared_ptr<ServerLink> SharedLink() { return Link; }
void SignInAs(const std::string& secret) {
    if (Link && Secret == secret) return;
    Secret = secret;
    Link = std::make_shared<ServerLink>(Server(), secret);
}
} // namespace Online

template <> std::shared_ptr<Relay> MakeService<Relay>() {
    if (Online::Server().empty()) return MakeNoRelay();
    auto rooms = std::make_shared<Online::OnlineRelay>(&Online::SharedLink);
    Online::Rooms = rooms;
    return rooms;
}
