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
    const auto next = Devices[name].NextTurn;
    Turns[next != Clock::time_point()].emplace(std::max(next, Clock::now()), name);
}

std::optional<ReceivedRequest> ReceivedRequestQueue::Next(std::stop_token end) {
    std::unique_lock guard(Lock);
    if (!CurrentDevice.empty()) EndTurn();
    if (!RequestArrived.wait(guard, end, [this] { return !Turns[0].empty() || !Turns[1].empty(); }) || end.stop_requested())
        return {};
    IsTurnOfKnownDevices = Turns[0].empty() || (!IsTurnOfKnownDevices && !Turns[1].empty());
    auto& turns = Turns[IsTurnOfKnownDevices];
    CurrentDevice = turns.extract(turns.begin()).value().second;
    ProcessorTimeBefore = ProcessorTimeOfThisThread();
    Device& device = Devices[CurrentDevice];
    ReceivedRequest question = std::move(device.Waiting.front());
    device.Waiting.pop_front();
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
