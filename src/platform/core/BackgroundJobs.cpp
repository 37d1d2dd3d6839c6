#include "platform/core/BackgroundJobs.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "platform/core/Engine.h"
#include "platform/core/Time.h"

#ifdef __EMSCRIPTEN__ // browsers allow threads only if the server sends special HTTP headers, and not every server does
bool BackgroundJobs::HasThreads = false;
#else
bool BackgroundJobs::HasThreads = true;
#endif

namespace {
using BackgroundJobs::Job;

// Removes the job with the highest priority from the queue; among equal priorities, the first one in the queue.
std::shared_ptr<Job> TakeMostUrgentJob(std::deque<std::shared_ptr<Job>>& jobs) {
    const auto next = std::ranges::max_element(jobs, {}, [](const auto& job) { return job->Priority.load(); });
    const auto job = *next;
    jobs.erase(next);
    return job;
}

class WorkerThreadPool {
public:
    WorkerThreadPool() {
        const unsigned count = std::max(2u, std::thread::hardware_concurrency()) / 2;
        for (unsigned i = 0; i < count; ++i) Threads.emplace_back([this] { RunJobs(); });
    }
    ~WorkerThreadPool() {
        {
            const std::lock_guard lock(JobsMutex);
            Jobs.clear();
            ShouldThreadsStop = true;
        }
        JobsChanged.notify_all();
        for (auto& thread : Threads) thread.join();
    }
    void Add(const std::shared_ptr<Job>& job) {
        {
            const std::lock_guard lock(JobsMutex);
            Jobs.push_back(job);
        }
        JobsChanged.notify_one();
    }

private:
    void RunJobs() {
        for (;;) {
            std::shared_ptr<Job> job;
            {
                std::unique_lock lock(JobsMutex);
                JobsChanged.wait(lock, [this] { return ShouldThreadsStop || !Jobs.empty(); });
                if (Jobs.empty()) return;
                job = TakeMostUrgentJob(Jobs);
            }
            if (job->IsBegun.exchange(true)) continue; // `WaitFor` already runs this job on another thread
            while (!job->IsDone) job->RunSlice();
        }
    }
    std::mutex JobsMutex;
    std::condition_variable JobsChanged;
    std::deque<std::shared_ptr<Job>> Jobs;
    bool ShouldThreadsStop = false;
    std::vector<std::thread> Threads;
};
std::unique_ptr<WorkerThreadPool>& SharedWorkers() {
    static std::unique_ptr<WorkerThreadPool> all;
    return all;
}

// The queue for systems without threads, such as browsers: the main thread runs these jobs after drawing.
std::deque<std::shared_ptr<Job>> MainThreadJobs;
using Clock = std::chrono::steady_clock;
Clock::time_point FrameStart;
[[maybe_unused]] const bool RecordsFrameStart = OnFramePhase(FramePhase::Input, -100, [](float) {
    // reading the clock is slow in browsers, so it is only read if there are jobs
    if (!MainThreadJobs.empty()) FrameStart = Clock::now();
});
void RunMainThreadJobsUntil(Clock::time_point end) { // runs at least one slice, even if `end` has passed
    if (MainThreadJobs.empty()) return;
    do {
        const auto job = TakeMostUrgentJob(MainThreadJobs);
        if (job->IsDone) continue; // `WaitFor` has run this job already
        do job->RunSlice();
        while (!job->IsDone && Clock::now() < end);
        if (!job->IsDone) MainThreadJobs.push_front(job);
    } while (!MainThreadJobs.empty() && Clock::now() < end);
}
// Order 100: after the frame has been drawn, so that jobs do not delay it.
[[maybe_unused]] const bool RunsMainThreadJobs = OnFramePhase(FramePhase::Draw, 100, [](float seconds) {
    if (MainThreadJobs.empty()) return;
    using std::chrono::milliseconds;
    const bool isLoading = Time::SinceSceneLoad() < 1; // nobody plays in the first second of a scene, so jobs may take longer
    // Jobs get at least a quarter of each frame, even of a slow one: the frame may be slow because the game waits for a job.
    const milliseconds most(30), least = isLoading ? most : milliseconds(std::max(3, static_cast<int>(seconds * 250)));
    const auto now = Clock::now(), end = std::clamp(FrameStart + milliseconds(12), now + least, now + most);
    RunMainThreadJobsUntil(end);
});
} // namespace

void BackgroundJobs::Enqueue(const std::shared_ptr<Job>& job) {
    if (!HasThreads) return MainThreadJobs.push_back(job);
    if (!SharedWorkers()) SharedWorkers() = std::make_unique<WorkerThreadPool>();
    SharedWorkers()->Add(job);
}
void BackgroundJobs::Prioritise(Job& job) {
    static uint64_t count = 0;
    job.Priority = ++count;
}
void BackgroundJobs::WaitFor(Job& job) {
    if (!HasThreads || !job.IsBegun.exchange(true)) // if no other thread runs this job yet, the waiting thread runs it
        while (!job.IsDone) job.RunSlice();
    job.IsDone.wait(false);
}
bool BackgroundJobs::RunOnMainThreadFor(float seconds) {
    RunMainThreadJobsUntil(std::chrono::steady_clock::now() + std::chrono::milliseconds(static_cast<int>(seconds * 1000)));
    return !MainThreadJobs.empty();
}
void BackgroundJobs::Finish() { SharedWorkers().reset(); }
