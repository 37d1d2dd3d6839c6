#include "platform/core/OtherCores.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "platform/core/Engine.h"
#include "platform/core/Time.h"

#ifdef __EMSCRIPTEN__ // a page has other threads only if its server sends special headers, and must do without
bool OtherCores::AreThere = false;
#else
bool OtherCores::AreThere = true;
#endif

namespace {
using OtherCores::Job;

std::shared_ptr<Job> TakeNext(std::deque<std::shared_ptr<Job>>& jobs) { // the oldest of those that nobody waits for
    const auto next = std::ranges::max_element(jobs, {}, [](const auto& job) { return job->Wanted.load(); });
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
            if (job->IsBegun.exchange(true)) continue; // whoever waited for it does it
            while (!job->IsDone) job->GoOn();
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

// Without other cores.
std::deque<std::shared_ptr<Job>> Own;
using Clock = std::chrono::steady_clock;
Clock::time_point FrameBegan;
[[maybe_unused]] const bool Begins = OnTurn(Turn::Input, -100, [](float) {
    if (!Own.empty()) FrameBegan = Clock::now(); // on a page that takes longer than one thinks
});
void GoOnUntil(Clock::time_point end) { // a piece at least, however late it is
    if (Own.empty()) return;
    do {
        const auto job = TakeNext(Own);
        if (job->IsDone) continue; // whoever waited for it has done it
        do job->GoOn();
        while (!job->IsDone && Clock::now() < end);
        if (!job->IsDone) Own.push_front(job);
    } while (!Own.empty() && Clock::now() < end);
}
[[maybe_unused]] const bool DoesPieces = OnTurn(Turn::Draw, 100, [](float seconds) { // once the picture is on its way
    if (Own.empty()) return;
    using std::chrono::milliseconds;
    const bool isLoading = Time::SinceSceneLoad() < 1; // nobody plays yet
    // A part of each frame, also of a slow one: what it waits for may be what makes it slow.
    const milliseconds most(30), least = isLoading ? most : milliseconds(std::max(3, static_cast<int>(seconds * 250)));
    const auto now = Clock::now(), end = std::clamp(FrameBegan + milliseconds(12), now + least, now + most);
    GoOnUntil(end);
});
} // namespace

void OtherCores::Do(const std::shared_ptr<Job>& job) {
    if (!AreThere) return Own.push_back(job);
    if (!All()) All() = std::make_unique<Workers>();
    All()->Add(job);
}
void OtherCores::Want(Job& job) {
    static uint64_t count = 0;
    job.Wanted = ++count;
}
void OtherCores::Await(Job& job) {
    if (!AreThere || !job.IsBegun.exchange(true)) // nobody does it yet
        while (!job.IsDone) job.GoOn();
    job.IsDone.wait(false);
}
bool OtherCores::GoOnFor(float seconds) {
    GoOnUntil(std::chrono::steady_clock::now() + std::chrono::milliseconds(static_cast<int>(seconds * 1000)));
    return !Own.empty();
}
void OtherCores::Finish() { All().reset(); }
