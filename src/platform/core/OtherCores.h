// Work that other cores do while the game goes on. It may use nothing that changes meanwhile, and above all load nothing.
// Where there are none for us, as on a web page, the game does it itself: piece by piece between its frames.
#pragma once
#include <atomic>
#include <coroutine>

// Work that takes longer than a frame can bear says `co_await Piece()` every now and then.
using Piece = std::suspend_always;
template <class Result> class [[nodiscard]] Pieces {
public:
    struct promise_type {
        std::optional<Result> Value;
        std::exception_ptr Thrown;
        Pieces get_return_object() { return Pieces(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_value(Result value) { Value = std::move(value); }
        void unhandled_exception() { Thrown = std::current_exception(); }
    };
    Pieces(Pieces&& other) noexcept : Handle(std::exchange(other.Handle, {})) {}
    ~Pieces() {
        if (Handle) Handle.destroy();
    }
    std::optional<Result> GoOn() { // nothing until the last piece is done
        Handle.resume();
        if (!Handle.done()) return {};
        if (Handle.promise().Thrown) std::rethrow_exception(Handle.promise().Thrown);
        return std::move(Handle.promise().Value);
    }
    Result All() {
        for (;;)
            if (auto result = GoOn()) return std::move(*result);
    }

private:
    explicit Pieces(std::coroutine_handle<promise_type> handle) : Handle(handle) {}
    std::coroutine_handle<promise_type> Handle;
};

namespace OtherCores {
extern bool AreThere; // may be changed before the first job
// Where there are none: does what waits for so long, and tells whether more is left. For moments in which nobody plays.
bool GoOnFor(float seconds);
void Finish(); // what has begun; the rest waits until somebody asks for it. Before the end, while all that work may read is there

class Job {
public:
    virtual ~Job() = default;
    std::atomic<bool> IsBegun = false, IsDone = false;
    std::atomic<uint64_t> Wanted = 0; // what somebody has asked for last comes first
    virtual void GoOn() = 0;          // does a piece
};
void Do(const std::shared_ptr<Job>& job); // from the game's own thread
void Want(Job& job);                      // the same
void Await(Job& job);

// What a job brings. Copies share it.
template <class Result> class Coming {
public:
    struct Made : Job {
        std::optional<Result> Value;
        std::exception_ptr Thrown;
    };
    Coming() = default;
    explicit Coming(std::shared_ptr<Made> job) : From(std::move(job)) {}
    explicit operator bool() const { return From != nullptr; }
    bool IsDone() const {
        if (!From->IsDone) Want(*From);
        return From->IsDone;
    }
    bool Help() const { // for work that needs it: waits for it, or does a piece of it where there is nobody to wait for
        if (!AreThere && !From->IsDone) From->GoOn();
        if (AreThere) Get();
        return From->IsDone;
    }
    Result& Get() const { // waits for it
        if (!From->IsDone) Await(*From);
        if (From->Thrown) std::rethrow_exception(From->Thrown);
        return *From->Value;
    }

private:
    std::shared_ptr<Made> From;
};

template <class Made> struct Whole { // of work that may come in pieces
    using Result = Made;
};
template <class Made> struct Whole<Pieces<Made>> {
    using Result = Made;
};

template <class Work> auto Begin(Work work) {
    using Made = std::invoke_result_t<Work&>;
    using Result = typename Whole<Made>::Result;
    struct Order : Coming<Result>::Made {
        Work Does;
        std::optional<Made> Parts; // goes before what it uses
        explicit Order(Work work) : Does(std::move(work)) {}
        void GoOn() override {
            try {
                if constexpr (std::is_same_v<Made, Result>)
                    this->Value = Does();
                else {
                    if (!Parts) Parts.emplace(Does());
                    this->Value = Parts->GoOn();
                    if (!this->Value) return;
                    Parts.reset();
                }
            } catch (...) { this->Thrown = std::current_exception(); }
            this->IsDone = true;
            this->IsDone.notify_all();
        }
    };
    const auto order = std::make_shared<Order>(std::move(work));
    Do(order);
    return Coming<Result>(order);
}
} // namespace OtherCores
