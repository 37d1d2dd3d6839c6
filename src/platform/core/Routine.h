#pragma once
#include <source_location>

#include "platform/core/Log.h"
#include "platform/core/Ref.h"

class Behaviour;
template <class T> class Task;

// The state of a running routine. All coroutines that the routine awaits share it.
struct RoutineState {
    std::coroutine_handle<> Top;
    Ref<Behaviour> Owner;
    uint64_t Id = 0;
    bool IsCoroutineExecuting = false, IsStopRequested = false;
};

struct RoutinePromise {
    std::shared_ptr<RoutineState> Root; // null for the coroutine of a task
};

// Resumes a waiting coroutine, and destroys its routine if that has finished or must end.
void Resume(std::coroutine_handle<> handle, const std::shared_ptr<RoutineState>& root);

// A coroutine that belongs to a component: Behaviour::Run starts it, and it ends when the object is deactivated or destroyed. It
// must take its arguments by value and must not be a lambda with captures, because captures and referenced arguments may be gone
// after the first wait.
class [[nodiscard]] Routine {
public:
    struct promise_type : RoutinePromise {
        std::coroutine_handle<> Caller; // the coroutine that awaits this one; null if `Behaviour::Run` started this one
        std::exception_ptr Thrown;
        struct Final {
            bool await_ready() noexcept { return false; }
            std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> handle) noexcept {
                const auto caller = handle.promise().Caller;
                return caller ? caller : std::noop_coroutine();
            }
            void await_resume() noexcept {}
        };
        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        Final final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception(std::source_location coroutine = std::source_location::current()) {
            Thrown = std::current_exception();
            RememberThrowingFunction(coroutine.function_name());
        }
    };
    Routine(Routine&& other) noexcept : Handle(std::exchange(other.Handle, {})) {}
    ~Routine() {
        if (Handle) Handle.destroy();
    }

    bool await_ready() { return false; }
    template <class P> std::coroutine_handle<> await_suspend(std::coroutine_handle<P> caller) {
        Handle.promise().Caller = caller;
        Handle.promise().Root = caller.promise().Root;
        return Handle;
    }
    void await_resume() {
        if (Handle.promise().Thrown) std::rethrow_exception(Handle.promise().Thrown);
    }

private:
    explicit Routine(std::coroutine_handle<promise_type> handle) : Handle(handle) {}
    std::coroutine_handle<promise_type> Handle;
    friend class Behaviour;
};

// Refers to a running routine. The handle converts to false once the routine has ended.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit operator bool() const {
        const auto root = Root.lock();
        return root && root->Top && !root->IsStopRequested;
    }

private:
    std::weak_ptr<RoutineState> Root;
    friend class Behaviour;
};

enum class ResumePoint { Frame, EndOfFrame, FixedStep };

// A wait that a coroutine can `co_await`. If the coroutine is destroyed, the wait removes itself from the engine's list.
struct Awaitable {
    ResumePoint ResumeAt = ResumePoint::Frame;
    double UntilGameTime = -1, UntilRealTime = -1;
    std::function<bool()> Condition;

    Awaitable(ResumePoint at, double gameUntil, double realUntil, std::function<bool()> holds);
    Awaitable(const Awaitable&) = delete;
    ~Awaitable();
    bool await_ready() const;
    template <class P> void await_suspend(std::coroutine_handle<P> handle) { Suspend(handle, handle.promise().Root); }
    void await_resume() {}

private:
    void Suspend(std::coroutine_handle<> handle, std::shared_ptr<RoutineState> root);
    uint64_t Id = 0;
};
Awaitable NextFrame();
Awaitable EndOfFrame();
Awaitable NextFixedStep();
Awaitable Seconds(float game); // a wait of 0 seconds lasts one frame
Awaitable RealSeconds(float real);
Awaitable Until(std::function<bool()> holds); // checks the condition at once, and then once a frame

// The state that a task shares with everything that waits for the task.
struct TaskStateBase {
    struct WaitingCoroutine {
        uint64_t Id;
        std::coroutine_handle<> Handle;
        std::shared_ptr<RoutineState> Root;
    };
    bool IsDone = false;
    std::exception_ptr Thrown;
    std::vector<WaitingCoroutine> WaitingCoroutines;
    std::vector<std::function<void()>> Calls;
    void Finish(); // resumes the waiting coroutines, and then calls the callbacks
    uint64_t Add(std::coroutine_handle<> handle, std::shared_ptr<RoutineState> root);
    void Remove(uint64_t id);
    static void CallNextFrame(std::function<void()> call);
    // Records which coroutines are running, so that they can be destroyed at the end of the program.
    static void TrackCoroutine(void* coroutine, bool isRunning);
};
template <class T> struct TaskState : TaskStateBase {
    std::optional<T> Value;
};
template <> struct TaskState<void> : TaskStateBase {};

// The result of an asynchronous operation. A task belongs to no object, so it also runs while a page is hidden. A coroutine that
// awaits a finished task continues at once.
template <class T = void> class Task {
    template <class State> struct PromiseBase : RoutinePromise {
        std::shared_ptr<State> Shared = std::make_shared<State>();
        Task get_return_object() { return Task(Shared); }
        std::suspend_never initial_suspend() noexcept { return {}; }
        struct Final {
            bool await_ready() noexcept { return false; }
            template <class P> void await_suspend(std::coroutine_handle<P> handle) noexcept {
                const auto shared = handle.promise().Shared;
                handle.destroy();
                shared->Finish();
            }
            void await_resume() noexcept {}
        };
        Final final_suspend() noexcept { return {}; }
        void unhandled_exception(std::source_location coroutine = std::source_location::current()) {
            Shared->Thrown = std::current_exception();
            RememberThrowingFunction(coroutine.function_name());
            LogCaughtException("task");
        }
    };
    struct ValuePromise : PromiseBase<TaskState<T>> {
        template <class U> void return_value(U&& value) { this->Shared->Value.emplace(std::forward<U>(value)); }
    };
    struct VoidPromise : PromiseBase<TaskState<T>> {
        void return_void() {}
    };

public:
    struct promise_type : std::conditional_t<std::is_void_v<T>, VoidPromise, ValuePromise> {
        promise_type() { TaskStateBase::TrackCoroutine(Coroutine(), true); }
        ~promise_type() { TaskStateBase::TrackCoroutine(Coroutine(), false); }
        void* Coroutine() { return std::coroutine_handle<promise_type>::from_promise(*this).address(); }
    };

    Task() = default; // an empty task counts as done
    explicit Task(std::shared_ptr<TaskState<T>> state) : State(std::move(state)) {}
    bool IsDone() const { return !State || State->IsDone; }
    T Result() const { // rethrows the exception with which the task ended
        if (State && State->Thrown) std::rethrow_exception(State->Thrown);
        if constexpr (!std::is_void_v<T>) {
            if (!State || !State->Value) throw std::logic_error("the task has no result yet");
            return *State->Value;
        }
    }
    void Then(std::function<void(const Task&)> call) const { // if the task is already done, `call` is called in the next frame
        if (IsDone())
            TaskStateBase::CallNextFrame(
                [task = *this, call = std::move(call)] { InvokeCallback("result of a task", {}, call, task); });
        else // a weak pointer, because the state would otherwise own itself
            State->Calls.push_back([state = std::weak_ptr(State), call = std::move(call)] {
                InvokeCallback("result of a task", {}, call, Task(state.lock()));
            });
    }

    struct Awaiter {
        std::shared_ptr<TaskState<T>> State;
        uint64_t Id = 0;
        explicit Awaiter(std::shared_ptr<TaskState<T>> state) : State(std::move(state)) {}
        Awaiter(const Awaiter&) = delete;
        ~Awaiter() {
            if (Id && State) State->Remove(Id);
        }
        bool await_ready() const { return !State || State->IsDone; }
        template <class P> void await_suspend(std::coroutine_handle<P> handle) { Id = State->Add(handle, handle.promise().Root); }
        T await_resume() { return Task(State).Result(); }
    };
    Awaiter operator co_await() const { return Awaiter(State); }

private:
    std::shared_ptr<TaskState<T>> State;
};

// Creates a task that a callback completes instead of a coroutine.
template <class T = void> class TaskCompletionSource {
public:
    Task<T> Result() const { return Task<T>(State); }
    template <class... V> void Finish(V&&... value) {
        if (State->IsDone) return;
        if constexpr (!std::is_void_v<T>) State->Value.emplace(std::forward<V>(value)...);
        State->Finish();
    }
    void Fail(std::exception_ptr thrown) {
        if (State->IsDone) return;
        State->Thrown = thrown;
        State->Finish();
    }

private:
    std::shared_ptr<TaskState<T>> State = std::make_shared<TaskState<T>>();
};
