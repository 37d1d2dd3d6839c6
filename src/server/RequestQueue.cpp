#include "server/RequestQueue.h"

namespace {
// A device normally sends one request at a time, and repeats it if the response is late. These limits are far above that, and
// stop a device that floods the server.
constexpr size_t MaxRequestsPerDevice = 50, MaxBytesPerDevice = 4 << 20, MaxTotalBytes = 256 << 20;
size_t SizeOf(const QueuedRequest& question) {
    return question.Request.size() + question.Body.size() + question.ReplySubject.size();
}
} // namespace

bool RequestQueue::Add(QueuedRequest question) {
    const size_t size = SizeOf(question);
    const std::lock_guard guard(Lock);
    const auto known = QueuesByDevice.find(question.Device);
    if (TotalQueuedBytes + size > MaxTotalBytes) return false;
    if (known != QueuesByDevice.end() &&
        (known->second.Waiting.size() >= MaxRequestsPerDevice || known->second.QueuedBytes + size > MaxBytesPerDevice))
        return false;
    DeviceQueue& line = known == QueuesByDevice.end() ? QueuesByDevice[question.Device] : known->second;
    if (line.Waiting.empty()) RoundRobin.push_back(question.Device);
    line.Waiting.push_back(std::move(question));
    line.QueuedBytes += size;
    TotalQueuedBytes += size;
    RequestArrived.notify_one();
    return true;
}

std::optional<QueuedRequest> RequestQueue::Next(std::stop_token end) {
    std::unique_lock guard(Lock);
    if (!RequestArrived.wait(guard, end, [this] { return !RoundRobin.empty(); }) || end.stop_requested()) return {};
    const auto at = QueuesByDevice.find(RoundRobin.front());
    RoundRobin.pop_front();
    DeviceQueue& line = at->second;
    QueuedRequest question = std::move(line.Waiting.front());
    line.Waiting.pop_front();
    const size_t size = SizeOf(question);
    line.QueuedBytes -= size;
    TotalQueuedBytes -= size;
    if (line.Waiting.empty())
        QueuesByDevice.erase(at);
    else
        RoundRobin.push_back(question.Device); // the device's next request waits until all other devices have had a turn
    return question;
}
