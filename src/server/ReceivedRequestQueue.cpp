#include "server/ReceivedRequestQueue.h"

namespace {
// A device normally sends one request at a time, and repeats it if the response is late. These limits are far above that, and
// stop a device that floods the server.
constexpr size_t MaxQueuedRequestsPerDevice = 50, MaxQueuedBytesPerDevice = 4 << 20, MaxQueuedBytes = 256 << 20;
size_t SizeOf(const ReceivedRequest& question) {
    return question.Request.size() + question.Body.size() + question.ReplySubject.size();
}
} // namespace

bool ReceivedRequestQueue::Add(ReceivedRequest question) {
    const size_t size = SizeOf(question);
    const std::lock_guard guard(Lock);
    const auto known = RequestQueuesByDevice.find(question.Device);
    if (TotalQueuedBytes + size > MaxQueuedBytes) return false;
    if (known != RequestQueuesByDevice.end() && (known->second.Waiting.size() >= MaxQueuedRequestsPerDevice ||
                                                 known->second.QueuedRequestBytes + size > MaxQueuedBytesPerDevice))
        return false;
    DeviceRequestQueue& line = known == RequestQueuesByDevice.end() ? RequestQueuesByDevice[question.Device] : known->second;
    if (line.Waiting.empty()) RoundRobin.push_back(question.Device);
    line.Waiting.push_back(std::move(question));
    line.QueuedRequestBytes += size;
    TotalQueuedBytes += size;
    RequestArrived.notify_one();
    return true;
}

std::optional<ReceivedRequest> ReceivedRequestQueue::Next(std::stop_token end) {
    std::unique_lock guard(Lock);
    if (!RequestArrived.wait(guard, end, [this] { return !RoundRobin.empty(); }) || end.stop_requested()) return {};
    const auto at = RequestQueuesByDevice.find(RoundRobin.front());
    RoundRobin.pop_front();
    DeviceRequestQueue& line = at->second;
    ReceivedRequest question = std::move(line.Waiting.front());
    line.Waiting.pop_front();
    const size_t size = SizeOf(question);
    line.QueuedRequestBytes -= size;
    TotalQueuedBytes -= size;
    if (line.Waiting.empty())
        RequestQueuesByDevice.erase(at);
    else
        RoundRobin.push_back(question.Device); // the device's next request waits until all other devices have had a turn
    return question;
}
