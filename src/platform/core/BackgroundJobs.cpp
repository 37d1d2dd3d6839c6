#include "platform/core/BackgroundJobs.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "platform/core/Engine.h"
#include "platform/core/Time.h"

#ifdef __EMSCRIPTEN__ // threads on a page need special HTTP headers, which not every server sends
bool BackgroundJobs::HasThreads = false;
#else
bool BackgroundJobs::HasThreads = true;
#endif

namespace {
using BackgroundJobs::Job;

std::shared_ptr<Job>
TakeNext(std::deque<std::shared_ptr<Job>>& jobs) { // the job with the highest priority, and of several the oldest
    const auto next = std::ranges::max_element(jobs, {}, [](const auto& job) { return job->Priority.load(); });
    const auto job = *next;
    jobs.erase(next);
    return job;
}

class Workers {
public:
    Workers() {
        const unsigned count = std::max(2u, std::thread::hardware_concurrency()) / 2;
        for (unsigned i = 0; i < count; ++i) Threads.emplace_back([this] { Go(); });
    }
    ~Workers() {
        {
            const std::lock_guard lock(Guard);
            Jobs.clear();
            IsOver = true;
        }
        HasNews.notify_all();
        for (auto& thread : Threads) thread.join();
    }
    void Add(const std::shared_ptr<Job>& job) {
        {
            const std::lock_guard lock(Guard);
            Jobs.push_back(job);
        }
        HasNews.notify_one();
    }

private:
    void Go() {
        for (;;) {
            std::shared_ptr<Job> job;
            {
                std::unique_lock lock(Guard);
                HasNews.wait(lock, [this] { return IsOver || !Jobs.empty(); });
                if (Jobs.empty()) return;
                job = TakeNext(Jobs);
            }
            if (job->IsBegun.exchange(true)) continue; // a thread that waits for it runs it
            while (!job->IsDone) job->RunSlice();
        }
    }
    std::mutex Guard;
    std::condition_variable HasNews;
    std::deque<std::shared_ptr<Job>> Jobs;
    bool IsOver = false;
    std::vector<std::thread> Threads;
};
std::unique_ptr<Workers>& All() {
    static std::unique_ptr<Workers> all;
    return all;
}

// Without threads.
std::deque<std::shared_ptr<Job>> MainThreadJobs;
using Clock = std::chrono::steady_clock;
Clock::time_point FrameBegan;
[[maybe_unused]] const bool Begins = OnTurn(Turn::Input, -100, [](float) {
    if (!MainThreadJobs.empty()) FrameBegan = Clock::now(); // on a page that takes longer than one thinks
});
void GoOnUntil(Clock::time_point end) { // at least one slice, however late it is
    if (MainThreadJobs.empty()) return;
    do {
        const auto job = TakeNext(MainThreadJobs);
        if (job->IsDone) continue; // whoever waited for it has done it
        do job->RunSlice();
        while (!job->IsDone && Clock::now() < end);
        if (!job->IsDone) MainThreadJobs.push_front(job);
    } while (!MainThreadJobs.empty() && Clock::now() < end);
}
[[maybe_unused]] const bool DoesPieces = OnTurn(Turn::Draw, 100, [](float seconds) { // once the picture is on its way
    if (MainThreadJobs.empty()) return;
    using std::chrono::milliseconds;
    const bool isLoading = Time::SinceSceneLoad() < 1; // nobody plays yet
    // A share of each frame, even of a slow one: it may be slow because it waits for this work.
    const milliseconds most(30), least = isLoading ? most : milliseconds(std::max(3, static_cast<int>(seconds * 250)));
    const auto now = Clock::now(), end = std::clamp(FrameBegan + milliseconds(12), now + least, now + most);
    GoOnUntil(end);
});
} // namespace

void BackgroundJobs::Enqueue(const std::shared_ptr<Job>& job) {
    if (!HasThreads) return MainThreadJobs.push_back(job);
    if (!All()) All() = std::make_unique<Workers>();
    All()->Add(job);
}
void BackgroundJobs::Prioritise(Job& job) {
    static uint64_t count = 0;
    job.Priority = ++count;
}
void BackgroundJobs::WaitFor(Job& job) {
    if (!HasThreads || !job.IsBegun.exchange(true)) // nobody does it yet
        while (!job.IsDone) job.RunSlice();
    job.IsDone.wait(false);
}
bool BackgroundJobs::RunFor(float seconds) {
    GoOnUntil(std::chrono::steady_clock::now() + std::chrono::milliseconds(static_cast<int>(seconds * 1000)));
    return !MainThreadJobs.empty();
}
void BackgroundJobs::Finish() { All().reset(); }
