/*
 * Keeps the clocks for game time and real time, and runs calls after a delay. AdvanceClocks moves
 * both clocks on and saves the frame's deltas, so that they can be put back after the fixed steps
 * have replaced them. Delayed calls wait in one list until RunTimedCalls finds them due in game
 * time. Cancelling only marks a call; marked calls are erased at the end of a run.
 */
#include "platform/core/Time.h"

#include "platform/core/EaseInGameTime.h"
#include "platform/core/EngineInternals.h"

namespace {
struct Clocks {
    double Game = 0, Real = 0, SceneLoadTime = 0;
    float Delta = 0, RealDelta = 0, FrameDelta = 0, FrameRealDelta = 0, Scale = 1;
    float GameTimeEaseInProgress = 1,
          GameTimeEaseInSeconds = 1; // progress of `EaseInGameTime` from 0 to 1, and its duration in real seconds
} Current;

struct TimedCall {
    Ref<Behaviour> Owner;
    Ref<SceneObject> ObjectToDestroy; // only for `Destroy` with a delay: the object to destroy
    std::array<uintptr_t, 2> Key{};
    std::function<void()> Call;
    double Due;
    float Interval;
    bool IsCallDoneOrCancelled = false;
};
// Shared pointers, because a running call may add others. The vector may then move its elements,
// while the call that runs has to stay where it is.
std::vector<std::shared_ptr<TimedCall>> TimedCalls;
} // namespace

float Time::Delta() { return Current.Delta; }
float Time::RealDelta() { return Current.RealDelta; }
float Time::Scale() { return Current.Scale; }
double Time::Now() { return Current.Game; }
double Time::RealNow() { return Current.Real; }
double Time::SinceSceneLoad() { return Current.Game - Current.SceneLoadTime; }
void Time::SetScale(float scale) { Current.Scale = std::max(0.0f, scale); }

void EaseInGameTime(float seconds) {
    Current.GameTimeEaseInProgress = 0;
    Current.GameTimeEaseInSeconds = seconds;
}
// Progress counts in real seconds, since game time itself is being slowed. One second into an
// ease-in of two, progress is 0.5 and a scale of 1 becomes 0.0625. A scale set meanwhile is kept,
// because it is only multiplied here.
float EngineInternals::TimeScaleForFrame(float real) {
    Current.GameTimeEaseInProgress = std::min(1.0f, Current.GameTimeEaseInProgress + real / Current.GameTimeEaseInSeconds);
    // The fourth power keeps game time slow for most of the ease-in.
    return Current.Scale * std::pow(Current.GameTimeEaseInProgress, 4.0f);
}

void EngineInternals::AdvanceClocks(float game, float real) {
    Current.Delta = Current.FrameDelta = game;
    Current.RealDelta = Current.FrameRealDelta = real;
    Current.Game += game;
    Current.Real += real;
}
void EngineInternals::SetTimeDeltasToFixedStep(float realSinceLast) {
    Current.Delta = Time::FixedStep;
    Current.RealDelta = realSinceLast;
}
void EngineInternals::SetTimeDeltasToFrame() {
    Current.Delta = Current.FrameDelta;
    Current.RealDelta = Current.FrameRealDelta;
}
void EngineInternals::RecordSceneLoad() { Current.SceneLoadTime = Current.Game; }

void Behaviour::AddTimedCall(MemberFunctionKey key, std::function<void()> call, float seconds, float every) {
    TimedCalls.push_back(std::make_shared<TimedCall>(TimedCall{this, {}, key, std::move(call), Time::Now() + seconds, every}));
}
void Behaviour::CancelTimedCalls(MemberFunctionKey key) {
    for (const auto& call : TimedCalls)
        if (call->Owner == Ref<Behaviour>(this) && call->Key == key) call->IsCallDoneOrCancelled = true;
}
void Behaviour::CancelInvokes() {
    for (const auto& call : TimedCalls)
        if (call->Owner == Ref<Behaviour>(this)) call->IsCallDoneOrCancelled = true;
}
void Engine::DestroyLater(Ref<SceneObject> object, float seconds) {
    TimedCalls.push_back(
        std::make_shared<TimedCall>(TimedCall{{}, object, {}, [object] { Destroy(object); }, Time::Now() + seconds, 0}));
}

void EngineInternals::RunTimedCalls() {
    // While the scale is 0, even calls that are already due wait.
    if (Time::Scale() == 0) return;
    std::vector<std::shared_ptr<TimedCall>> due;
    for (const auto& call : TimedCalls) {
        if (!call->Owner && !call->ObjectToDestroy) call->IsCallDoneOrCancelled = true;
        // The small tolerance absorbs rounding in the summed clock, which could otherwise delay a
        // call by a frame.
        if (!call->IsCallDoneOrCancelled && call->Due <= Time::Now() + 1e-6) due.push_back(call);
    }
    // Calls due at the same time keep the order in which they were added.
    std::stable_sort(due.begin(), due.end(), [](const auto& a, const auto& b) { return a->Due < b->Due; });
    for (const auto& call : due) {
        // Tested again, because an earlier call in this run may have cancelled this one or
        // destroyed its owner.
        if (call->IsCallDoneOrCancelled || (!call->Owner && !call->ObjectToDestroy)) continue;
        // The next time counts from the last due time, so delays do not add up: a call every 0.5
        // seconds, due at 1.0 but run at 1.02, is next due at 1.5. After a long frame, missed
        // repeats follow one per run.
        if (call->Interval > 0)
            call->Due += call->Interval;
        else
            call->IsCallDoneOrCancelled = true;
        InvokeCallback("timed call", call->Owner, call->Call);
    }
    std::erase_if(TimedCalls, [](const auto& call) { return call->IsCallDoneOrCancelled; });
}
