/*
 * Keeps the list of suspended coroutines and resumes each one when its wait is over. An
 * `Awaitable` enters itself in `PendingWaits` when a coroutine suspends on it. `ResumeWaits` picks
 * the entries that are due at a given moment and hands them to `Resume`, which also destroys a
 * routine that has finished or must stop. Tasks keep their own waiting coroutines and resume them
 * through the same `Resume` when they finish. Every id comes from the counter `LastId`, so
 * appending keeps the list sorted.
 */
#include "platform/core/Routine.h"

#include "platform/core/EngineInternals.h"

namespace {
struct Wait {
    uint64_t Id;
    ResumePoint ResumeAt;
    double UntilGameTime, UntilRealTime;
    std::function<bool()>* Condition; // the condition in the coroutine's `Awaitable`; null for waits without one
    // Keeps a wait for `ResumePoint::Frame` from ending in the frame in which it began.
    uint64_t WaitStartFrameNumber;
    std::coroutine_handle<> Handle;
    // Null if the coroutine runs for a task, which has no routine to stop.
    std::shared_ptr<RoutineState> Root;
};
std::vector<Wait> PendingWaits; // sorted by `Id`; a finished wait has no `Handle` and is erased later
uint64_t LastId = 0;
std::vector<std::function<void()>> NextFrameCalls;

std::set<void*>& RunningTasks() {
    // never destroyed, because some tasks end only after the static variables are destroyed
    static auto& all = *new std::set<void*>;
    return all;
}

// The returned pointer is valid only until `PendingWaits` grows or shrinks.
Wait* FindWait(uint64_t id) {
    const auto found = std::lower_bound(PendingWaits.begin(), PendingWaits.end(), id,
                                        [](const Wait& wait, uint64_t wanted) { return wait.Id < wanted; });
    return found != PendingWaits.end() && found->Id == id ? &*found : nullptr;
}

// `Top` is emptied first, so a second call for the same routine does nothing, even while the
// coroutine's local variables are being destroyed.
void DestroyRoutine(const std::shared_ptr<RoutineState>& root) {
    const auto top = std::exchange(root->Top, {});
    if (!top) return;
    if (Behaviour* owner = root->Owner.Get()) EngineInternals::RemoveRoutine(*owner, root);
    // `Behaviour::Run` fills `Top` only from a `Routine`, so its address can be turned back into a
    // handle with the promise type.
    const auto routine = std::coroutine_handle<Routine::promise_type>::from_address(top.address());
    // Copied now, because `destroy` frees the promise that holds it.
    const auto thrown = routine.promise().Thrown;
    routine.destroy();
    if (!thrown) return;
    try {
        std::rethrow_exception(thrown);
    } catch (...) { LogCaughtException("routine", root->Owner.Get()); }
}
} // namespace

// `handle` may be a nested coroutine that the routine awaits, whereas `Top` is the outermost one.
// Hence `Top` decides whether the whole routine is done.
void Resume(std::coroutine_handle<> handle, const std::shared_ptr<RoutineState>& root) {
    if (!root) return handle.resume();
    if (!root->Top || root->IsStopRequested) return;
    // A copy of our own keeps the state alive until the flags below have been read.
    const auto held = root;
    held->IsCoroutineExecuting = true;
    handle.resume();
    held->IsCoroutineExecuting = false;
    if (held->Top && (held->IsStopRequested || held->Top.done())) DestroyRoutine(held);
}

void EngineInternals::EndRoutine(const std::shared_ptr<RoutineState>& root) {
    root->IsStopRequested = true;
    // A running coroutine cannot be destroyed, so a routine that ends itself runs on until its next wait.
    if (!root->IsCoroutineExecuting) DestroyRoutine(root);
}

// The routine runs at once up to its first wait, so the returned handle may already convert to
// false.
RoutineHandle Behaviour::Run(Routine routine) {
    RoutineHandle handle;
    if (Destroyed) return handle;
    const auto root = std::make_shared<RoutineState>();
    // Takes the coroutine out of the parameter, whose destructor would otherwise destroy it.
    root->Top = std::exchange(routine.Handle, {});
    root->Owner = this;
    root->Id = ++LastId;
    std::coroutine_handle<Routine::promise_type>::from_address(root->Top.address()).promise().Root = root;
    Routines.push_back(root);
    handle.Root = root;
    Resume(root->Top, root);
    return handle;
}

void Behaviour::Stop(RoutineHandle routine) {
    if (const auto root = routine.Root.lock()) EngineInternals::EndRoutine(root);
}

void Behaviour::StopRoutines() {
    // Loops over a copy, because ending a routine also removes it from its owner.
    const auto routines = Routines;
    for (const auto& root : routines) EngineInternals::EndRoutine(root);
}

Awaitable::Awaitable(ResumePoint at, double gameUntil, double realUntil, std::function<bool()> holds)
    : ResumeAt(at), UntilGameTime(gameUntil), UntilRealTime(realUntil), Condition(std::move(holds)) {}

Awaitable::~Awaitable() {
    // The id stays 0 if the coroutine never suspended here.
    if (Id == 0) return;
    // The entry is only emptied, not erased, because `ResumeWaits` may be looping over the list by
    // index.
    if (struct Wait* wait = FindWait(Id)) wait->Handle = {};
}

bool Awaitable::await_ready() const { return Condition && Condition(); }

void Awaitable::Suspend(std::coroutine_handle<> handle, std::shared_ptr<RoutineState> root) {
    Id = ++LastId;
    PendingWaits.push_back({Id, ResumeAt, UntilGameTime, UntilRealTime, Condition ? &Condition : nullptr, EngineInternals::Frame,
                            handle, std::move(root)});
}

// A time of -1 sets no limit, since a wait is held back only while the clock is below its time.
Awaitable NextFrame() { return {ResumePoint::Frame, -1, -1, {}}; }
Awaitable EndOfFrame() { return {ResumePoint::EndOfFrame, -1, -1, {}}; }
Awaitable NextFixedStep() { return {ResumePoint::FixedStep, -1, -1, {}}; }
Awaitable Seconds(float game) { return {ResumePoint::Frame, Time::Now() + game, -1, {}}; }
Awaitable RealSeconds(float real) { return {ResumePoint::Frame, -1, Time::RealNow() + real, {}}; }
Awaitable Until(std::function<bool()> holds) { return {ResumePoint::Frame, -1, -1, std::move(holds)}; }

namespace {
// The condition may end its own routine. `IsCoroutineExecuting` delays the routine's destruction until the condition has
// returned, because the routine's coroutine contains the condition.
bool IsConditionMet(const std::function<bool()>& condition, std::shared_ptr<RoutineState> root) {
    bool holds = false;
    if (root) root->IsCoroutineExecuting = true;
    try {
        // A condition that throws counts as not met and is checked again later.
        holds = condition();
    } catch (...) { LogCaughtException("condition of a wait", root ? root->Owner.Get() : nullptr, &condition.target_type()); }
    if (root) root->IsCoroutineExecuting = false;
    if (!root || !root->IsStopRequested) return holds;
    // `EndRoutine` only set the flag while the condition ran, so the routine is destroyed here.
    // Returning false then keeps `ResumeWaits` from resuming it.
    DestroyRoutine(root);
    return false;
}
} // namespace

void EngineInternals::ResumeWaits(ResumePoint moment) {
    const uint64_t last = LastId; // waits that begin during this loop are checked the next time
    // The small addition absorbs rounding: a wait until 2.0 is due at 1.9999995 already, not a
    // frame later.
    const double game = Time::Now() + 1e-6, real = Time::RealNow() + 1e-6;
    // Uses an index, because a resumed coroutine may append waits and so move the vector's
    // elements.
    for (size_t i = 0; i < PendingWaits.size() && PendingWaits[i].Id <= last; ++i) {
        if (!PendingWaits[i].Handle || PendingWaits[i].ResumeAt != moment) continue;
        if (moment == ResumePoint::Frame && PendingWaits[i].WaitStartFrameNumber == Frame) continue;
        if (game < PendingWaits[i].UntilGameTime || real < PendingWaits[i].UntilRealTime) continue;
        if (PendingWaits[i].Condition && !IsConditionMet(*PendingWaits[i].Condition, PendingWaits[i].Root)) continue;
        // Handle and root move to local variables before the coroutine runs, which marks the entry
        // as finished and survives a reallocation.
        const auto handle = std::exchange(PendingWaits[i].Handle, {});
        const auto root = std::move(PendingWaits[i].Root);
        Resume(handle, root);
    }
    std::erase_if(PendingWaits, [](const Wait& wait) { return !wait.Handle; });
}

void EngineInternals::RunNextFrameCalls() {
    // The list is emptied before the calls run, so a call that they add waits for the next time.
    for (const auto& call : std::exchange(NextFrameCalls, {})) InvokeCallback("call in the next frame", {}, call);
}

void EngineInternals::DestroyTasksAndWaits() {
    // Destroying a coroutine runs its promise's destructor, which takes it out of the set, so the
    // loop ends.
    while (!RunningTasks().empty())
        // the coroutine of a task has no other owner that could destroy it
        std::coroutine_handle<>::from_address(*RunningTasks().begin()).destroy();
    PendingWaits.clear();
    NextFrameCalls.clear();
}

void TaskStateBase::Finish() {
    // Set first, so that a resumed coroutine that awaits this task again continues at once.
    IsDone = true;
    while (!WaitingCoroutines.empty()) {
        const WaitingCoroutine next = std::move(WaitingCoroutines.front());
        // Entries are removed one by one before resuming, because a resumed coroutine may destroy
        // others, whose awaiters then call `Remove`.
        WaitingCoroutines.erase(WaitingCoroutines.begin());
        Resume(next.Handle, next.Root);
    }
    for (const auto& call : std::exchange(Calls, {})) call();
}

uint64_t TaskStateBase::Add(std::coroutine_handle<> handle, std::shared_ptr<RoutineState> root) {
    // Counting up first means that an id is never 0, which an `Awaiter` takes to mean that it is
    // not waiting.
    WaitingCoroutines.push_back({++LastId, handle, std::move(root)});
    return LastId;
}

void TaskStateBase::Remove(uint64_t id) {
    std::erase_if(WaitingCoroutines, [id](const WaitingCoroutine& waiting) { return waiting.Id == id; });
}

void TaskStateBase::TrackCoroutine(void* coroutine, bool isRunning) {
    if (isRunning)
        RunningTasks().insert(coroutine);
    else
        RunningTasks().erase(coroutine);
}

void TaskStateBase::CallNextFrame(std::function<void()> call) { NextFrameCalls.push_back(std::move(call)); }
