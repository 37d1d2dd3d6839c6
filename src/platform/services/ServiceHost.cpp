#include "platform/services/ServiceHost.h"

#include "platform/core/Engine.h"

bool ServiceHost::IsHeld = false;
std::function<std::optional<std::string>(std::string_view)> BackendFault;

namespace {
std::vector<std::function<void()>> Waiting;

[[maybe_unused]] const bool TakesTurns = OnTurn(Turn::Services, 0, [](float) {
    if (ServiceHost::IsHeld) return;
    for (const auto& answer : std::exchange(Waiting, {})) { // what an answer asks for waits for the next frame
        try {
            answer();
        } catch (...) { LogCaught("answer of a service"); }
    }
});
} // namespace

void ServiceHost::Enqueue(std::function<void()> answer) { Waiting.push_back(std::move(answer)); }
void ServiceHost::Clear() { Waiting.clear(); }
