#include "platform/services/ServiceRequestQueue.h"

#include "platform/core/Engine.h"

bool ServiceRequestQueue::AreResponsesDelayed = false;
std::function<std::optional<std::string>(std::string_view)> SimulatedBackendFault;

namespace {
struct Request {
    std::function<void()> Answer, OnTimeout;
    float SecondsWaited = 0;
};
std::vector<Request> Waiting;

[[maybe_unused]] const bool AnswersRequests = OnFramePhase(FramePhase::Services, 0, [](float seconds) {
    // Requests that are made while a response is handled wait for the next frame.
    for (Request& request : std::exchange(Waiting, {})) {
        if (!ServiceRequestQueue::AreResponsesDelayed)
            InvokeCallback("answer of a service", {}, request.Answer);
        else if ((request.SecondsWaited += seconds) < ServiceRequestQueue::ResponseTimeout || !request.OnTimeout)
            Waiting.push_back(std::move(request));
        else
            InvokeCallback("answer of a service", {}, request.OnTimeout);
    }
});
} // namespace

void ServiceRequestQueue::Enqueue(std::function<void()> answer, std::function<void()> giveUp) {
    Waiting.push_back({std::move(answer), std::move(giveUp)});
}
void ServiceRequestQueue::Clear() { Waiting.clear(); }
