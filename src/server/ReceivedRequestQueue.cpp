#include "server/ReceivedRequestQueue.h"

namespace {
// A device normally sends one request at a time, and repeats it if the response is late. These limits are far above that, and
// stop a device that floods the server.
constexpr size_t MaxQueuedRequestsPerDevice = 50, MaxQueuedBytesPerDevice = 4 << 20, MaxQueuedBytes = 256 << 20;
// A request that takes more of the processor's time than this delays the next turn of its device by a thousand times the rest. So
// a device that needs more than a thousandth of that time only gets what the others leave. Waiting for the disk does not count:
// otherwise players on a busy server with a slow disk would wait for minutes after each payment.
constexpr auto UsualTime = std::chrono::milliseconds(1);
constexpr int DelayPerTime = 1000;
constexpr auto TimeUntilForgotten = std::chrono::minutes(10);
std::chrono::nanoseconds ProcessorTimeOfThisThread() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}
size_t SizeOf(const ReceivedRequest& question) {
    return question.Request.size() + question.Body.size() + question.ReplySubject.size();
}
} // namespace

bool ReceivedRequestQueue::Add(ReceivedRequest question) {
    const size_t size = SizeOf(question);
    const std::lock_guard guard(Lock);
    const auto known = RequestQueuesByDevice.find(question.Device);
    // The device has sent it again because the answer is late. To answer it twice would make all others wait even longer.
    if (known != RequestQueuesByDevice.end() && std::ranges::find(known->second.Waiting, question) != known->second.Waiting.end())
        return true;
    if (TotalQueuedBytes + size > MaxQueuedBytes) return false;
    if (known != RequestQueuesByDevice.end() && (known->second.Waiting.size() >= MaxQueuedRequestsPerDevice ||
                                                 known->second.QueuedRequestBytes + size > MaxQueuedBytesPerDevice))
        return false;
    DeviceRequestQueue& line = known == RequestQueuesByDevice.end() ? RequestQueuesByDevice[question.Device] : known->second;
    if (line.Waiting.empty()) Turns[NextTurns.contains(question.Device)].emplace(Clock::now(), question.Device);
    line.Waiting.push_back(std::move(question));
    line.QueuedRequestBytes += size;
    TotalQueuedBytes += size;
    RequestArrived.notify_one();
    return true;
}

std::optional<ReceivedRequest> ReceivedRequestQueue::Next(std::stop_token end) {
    std::unique_lock guard(Lock);
    const auto now = Clock::now();
    if (!LastDevice.empty()) {
        auto& next = NextTurns[LastDevice];
        const auto used = ProcessorTimeOfThisThread() - ProcessorTimeAtLastTurn;
        next = std::max(next, LastTurn) + DelayPerTime * std::max<Clock::duration>(used - UsualTime, {});
        LastDevice.clear();
    }
    if (now >= NextCleanup) {
        std::erase_if(NextTurns, [now](const auto& known) { return known.second < now - TimeUntilForgotten; });
        NextCleanup = now + std::chrono::minutes(1);
    }
    if (!RequestArrived.wait(guard, end, [this] { return !Turns[0].empty() || !Turns[1].empty(); }) || end.stop_requested())
        return {};
    IsTurnOfKnownDevices = Turns[0].empty() || (!IsTurnOfKnownDevices && !Turns[1].empty());
    auto& turns = Turns[IsTurnOfKnownDevices];
    for (auto first = turns.begin();; first = turns.begin()) {
        const auto next = NextTurns.find(first->second);
        if (next == NextTurns.end() || next->second <= first->first) break;
        turns.emplace(next->second, first->second);
        turns.erase(first);
    }
    LastDevice = turns.begin()->second;
    LastTurn = Clock::now();
    ProcessorTimeAtLastTurn = ProcessorTimeOfThisThread();
    turns.erase(turns.begin());
    const auto at = RequestQueuesByDevice.find(LastDevice);
    DeviceRequestQueue& line = at->second;
    ReceivedRequest question = std::move(line.Waiting.front());
    line.Waiting.pop_front();
    const size_t size = SizeOf(question);
    line.QueuedRequestBytes -= size;
    TotalQueuedBytes -= size;
    if (line.Waiting.empty())
        RequestQueuesByDevice.erase(at);
    else
        Turns[1].emplace(LastTurn, LastDevice); // the device's next request waits until all other devices have had a turn
    return question;
}
