// Work on background threads. It must not use anything that changes meanwhile, and above all load nothing. Where there are no
// threads, as on a web page, the game runs the work itself: in slices, between its frames.
#pragma once
#include <atomic>
#include <coroutine>

// Work that takes longer than a frame says `co_await Yield()` every now and then.
using Yield = std::suspend_always;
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
    std::optional<Result> Resume() { // runs the next slice; nothing until the last one is done
        Handle.resume();
        if (!Handle.done()) return {};
        if (Handle.promise().Thrown) std::rethrow_exception(Handle.promise().Thrown);
        return std::move(Handle.promise().Value);
    }
    Result All() {
        for (;;)
            if (auto result = Resume()) return std::move(*result);
    }

private:
    explicit SlicedWork(std::coroutine_handle<promise_type> handle) : Handle(handle) {}
    std::coroutine_handle<promise_type> Handle;
};

namespace BackgroundJobs {
extern bool HasThreads; // may be changed before the first job is added
// Without threads: runs waiting jobs for so long, and tells whether any are left. For moments in which nobody plays.
bool RunFor(float seconds);
void Finish(); // waits for the jobs that run. To be called before the end, while everything that they read still exists

class Job {
public:
    virtual ~Job() = default;
    std::atomic<bool> IsBegun = false, IsDone = false;
    std::atomic<uint64_t> Priority = 0; // the job that was asked for last comes first
    virtual void RunSlice() = 0;        // runs a slice
};
void Enqueue(const std::shared_ptr<Job>& job); // from the main thread only
void Prioritise(Job& job);                     // the same
void WaitFor(Job& job);

// The result of a job, now or later. Copies share it.
template <class Result> class Future {
public:
    struct Made : Job {
        std::optional<Result> Value;
        std::exception_ptr Thrown;
    };
    Future() = default;
    explicit Future(std::shared_ptr<Made> job) : From(std::move(job)) {}
    explicit operator bool() const { return From != nullptr; }
    bool IsDone() const {
        if (!From->IsDone) Prioritise(*From);
        return From->IsDone;
    }
    bool Help() const { // for work that depends on it: waits for the result, or without threads runs a slice of the job
        if (!HasThreads && !From->IsDone) From->RunSlice();
        if (HasThreads) Get();
        return From->IsDone;
    }
    Result& Get() const { // waits for it
        if (!From->IsDone) WaitFor(*From);
        if (From->Thrown) std::rethrow_exception(From->Thrown);
        return *From->Value;
    }

private:
    std::shared_ptr<Made> From;
};

template <class Made> struct Whole { // of work that may be sliced
    using Result = Made;
};
template <class Made> struct Whole<SlicedWork<Made>> {
    using Result = Made;
};

template <class Work> auto Begin(Work work) {
    using Made = std::invoke_result_t<Work&>;
    using Result = typename Whole<Made>::Result;
    struct Order : Future<Result>::Made {
        Work Does;
        std::optional<Made> Parts; // destroyed before Does, which it uses
        explicit Order(Work work) : Does(std::move(work)) {}
        void RunSlice() override {
            try {
                if constexpr (std::is_same_v<Made, Result>)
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
