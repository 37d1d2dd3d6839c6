#include "platform/services/ServiceHost.h"

#include "platform/core/Engine.h"

bool ServiceHost::IsHeld = false;
std::function<std::optional<std::string>(std::string_view)> BackendFault;

namespace {
struct Request {
    std::function<void()> Answer, GiveUp;
    float Waited = 0;
};
std::vector<Request> Waiting;

void CarryOut(const std::function<void()>& answer) {
    try {
        answer();
    } catch (...) { LogCaught("answer of a service"); }
}
[[maybe_unused]] const bool TakesTurns = OnTurn(Turn::Services, 0, [](float seconds) {
    for (Request& request : std::exchange(Waiting, {})) { // requests that are made by a response wait for the next frame
        if (!ServiceHost::IsHeld)
            CarryOut(request.Answer);
        else if ((request.Waited += seconds) < ServiceHost::Patience || !request.GiveUp)
            Waiting.push_back(std::move(request));
        else
            CarryOut(request.GiveUp);
    }
});
} // namespace

void ServiceHost::Enqueue(std::function<void()> answer, std::function<void()> giveUp) {
    Waiting.push_back({std::move(answer), std::move(giveUp)});
}
void ServiceHost::Clear() { Waiting.clear(); }
