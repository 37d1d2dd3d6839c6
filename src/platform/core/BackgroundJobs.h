// Runs work on background threads. A job may only read data that nobody changes meanwhile, and must not load assets. Where there
// are no threads, as on a web page, the main thread runs the jobs in slices between frames.
#pragma once
#include <atomic>
#include <coroutine>

// A job that takes longer than a frame calls `co_await Yield()` regularly, so that the game can draw in between.
using Yield = std::suspend_always;
// A coroutine that works in slices, from one `Yield` to the next, and has one result at the end.
template <class Result> class [[nodiscard]] SlicedWork {
public:
    struct promise_type {
        std::optional<Result> Value;
        std::exception_ptr Thrown;
        SlicedWork get_return_object() { return SlicedWork(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_value(Result value) { Value = std::move(value); }
        void unhandled_exception() { Thrown = std::current_exception(); }
    };
    SlicedWork(SlicedWork&& other) noexcept : Handle(std::exchange(other.Handle, {})) {}
    ~SlicedWork() {
        if (Handle) Handle.destroy();
    }
    std::optional<Result> Resume() { // runs the next slice; returns the result after the last slice
        Handle.resume();
        if (!Handle.done()) return {};
        if (Handle.promise().Thrown) std::rethrow_exception(Handle.promise().Thrown);
        return std::move(Handle.promise().Value);
    }
    Result RunRemainingSlices() {
        for (;;)
            if (auto result = Resume()) return std::move(*result);
    }

private:
    explicit SlicedWork(std::coroutine_handle<promise_type> handle) : Handle(handle) {}
    std::coroutine_handle<promise_type> Handle;
};

namespace BackgroundJobs {
extern bool HasThreads; // whether jobs run on threads; may only be changed before the first job is added
// For loading screens on systems without threads: runs queued jobs for up to so many seconds, while the frame waits. Returns
// whether any jobs are left.
bool RunOnMainThreadFor(float seconds);
// Waits for the running jobs and ends the threads. Called before the program ends, while everything that jobs read still exists.
void Finish();

class Job {
public:
    virtual ~Job() = default;
    std::atomic<bool> IsBegun = false, IsDone = false;
    std::atomic<uint64_t> Priority = 0; // the job whose result was requested last runs first
    virtual void RunSlice() = 0;        // does the next part of the work; sets `IsDone` after the last part
};
void Enqueue(const std::shared_ptr<Job>& job); // callable from the main thread only
void Prioritise(Job& job);                     // callable from the main thread only
void WaitFor(Job& job);

// The result of a background job, which may still be running. Copies share the result.
template <class Result> class Future {
public:
    struct ResultJob : Job {
        std::optional<Result> Value;
        std::exception_ptr Thrown;
    };
    Future() = default;
    explicit Future(std::shared_ptr<ResultJob> job) : Source(std::move(job)) {}
    explicit operator bool() const { return Source != nullptr; }
    bool IsDone() const {
        if (!Source->IsDone) Prioritise(*Source);
        return Source->IsDone;
    }
    // Called by other jobs that need this result. With threads, waits for the result; without threads, only runs the next slice
    // of its job. Returns whether the result is ready.
    bool WaitOrRunSlice() const {
        if (!HasThreads && !Source->IsDone) Source->RunSlice();
        if (HasThreads) Get();
        return Source->IsDone;
    }
    Result& Get() const { // waits until the job is done, and rethrows its exception
        if (!Source->IsDone) WaitFor(*Source);
        if (Source->Thrown) std::rethrow_exception(Source->Thrown);
        return *Source->Value;
    }

private:
    std::shared_ptr<ResultJob> Source;
};

template <class ResultJob> struct UnwrapSlicedWork { // the type of a job's result, whether the job is sliced or not
    using Result = ResultJob;
};
template <class ResultJob> struct UnwrapSlicedWork<SlicedWork<ResultJob>> {
    using Result = ResultJob;
};

template <class Work> auto Begin(Work work) {
    using ResultJob = std::invoke_result_t<Work&>;
    using Result = typename UnwrapSlicedWork<ResultJob>::Result;
    struct Order : Future<Result>::ResultJob {
        Work Does;
        // The coroutine of a sliced job. It uses the captures of `Does`, so it is declared later and thus destroyed first.
        std::optional<ResultJob> Parts;
        explicit Order(Work work) : Does(std::move(work)) {}
        void RunSlice() override {
            try {
                if constexpr (std::is_same_v<ResultJob, Result>)
                    this->Value = Does();
                else {
                    if (!Parts) Parts.emplace(Does());
                    this->Value = Parts->Resume();
                    if (!this->Value) return;
                    Parts.reset();
                }
            } catch (...) { this->Thrown = std::current_exception(); }
            this->IsDone = true;
            this->IsDone.notify_all();
        }
    };
    const auto order = std::make_shared<Order>(std::move(work));
    Enqueue(order);
    return Future<Result>(order);
}
} // namespace BackgroundJobs
