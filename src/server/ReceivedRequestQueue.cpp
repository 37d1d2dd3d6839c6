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
// One request that takes long is answered each second, even while others wait. Otherwise many quick ones could hold it up for
// ever.
constexpr auto TimeBetweenLongTurns = std::chrono::seconds(1);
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
    const std::lock_guard guard(Lock);
    Device& device = Devices[question.Device];
    // The device has sent it again because the answer is late. To answer it twice would make all others wait even longer.
    if (std::ranges::find(device.Waiting, question) != device.Waiting.end()) return true;
    const size_t size = SizeOf(question);
    if (device.Waiting.size() >= MaxQueuedRequestsPerDevice || device.WaitingBytes + size > MaxQueuedBytesPerDevice ||
        TotalWaitingBytes + size > MaxQueuedBytes)
        return false;
    if (device.Waiting.empty() && question.Device != CurrentDevice) AddTurn(question.Device);
    device.Waiting.push_back(std::move(question));
    device.WaitingBytes += size;
    TotalWaitingBytes += size;
    RequestArrived.notify_one();
    return true;
}
void ReceivedRequestQueue::AddTurn(const std::string& name) {
    const Device& device = Devices[name];
    const bool isKnown = device.NextTurn != Clock::time_point();
    Turns[device.IsPostponed ? 2 : isKnown].emplace(std::max(device.NextTurn, Clock::now()), name);
}
void ReceivedRequestQueue::Postpone(ReceivedRequest question) {
    const std::lock_guard guard(Lock);
    Device& device = Devices[question.Device];
    device.WaitingBytes += SizeOf(question);
    TotalWaitingBytes += SizeOf(question);
    device.Waiting.push_front(std::move(question));
    device.IsPostponed = true;
}

std::optional<ReceivedRequest> ReceivedRequestQueue::Next(std::stop_token end) {
    std::unique_lock guard(Lock);
    if (!CurrentDevice.empty()) EndTurn();
    const auto isAnybodyWaiting = [this] { return std::ranges::any_of(Turns, [](const auto& turns) { return !turns.empty(); }); };
    if (!RequestArrived.wait(guard, end, isAnybodyWaiting) || end.stop_requested()) return {};
    const auto now = Clock::now();
    const bool isLongTurn =
        (Turns[0].empty() && Turns[1].empty()) || (!Turns[2].empty() && now - LastLongTurn > TimeBetweenLongTurns);
    if (isLongTurn || Turns[2].empty()) LastLongTurn = now;
    IsTurnOfKnownDevices = Turns[0].empty() || (!IsTurnOfKnownDevices && !Turns[1].empty());
    auto& turns = Turns[isLongTurn ? 2 : IsTurnOfKnownDevices];
    CurrentDevice = turns.extract(turns.begin()).value().second;
    ProcessorTimeBefore = ProcessorTimeOfThisThread();
    Device& device = Devices[CurrentDevice];
    ReceivedRequest question = std::move(device.Waiting.front());
    device.Waiting.pop_front();
    question.IsPostponed = std::exchange(device.IsPostponed, false);
    const size_t size = SizeOf(question);
    device.WaitingBytes -= size;
    TotalWaitingBytes -= size;
    return question;
}
void ReceivedRequestQueue::EndTurn() {
    const auto now = Clock::now();
    const std::string name = std::exchange(CurrentDevice, "");
    Device& device = Devices[name];
    const Clock::duration used = ProcessorTimeOfThisThread() - ProcessorTimeBefore;
    device.NextTurn = std::max(device.NextTurn, now) + DelayPerTime * std::max(used - UsualTime, Clock::duration());
    if (!device.Waiting.empty()) AddTurn(name); // after all other devices
    if (now < NextCleanup) return;
    std::erase_if(Devices, [now](const auto& known) {
        return known.second.Waiting.empty() && known.second.NextTurn < now - TimeUntilForgotten;
    });
    NextCleanup = now + std::chrono::minutes(1);
}
