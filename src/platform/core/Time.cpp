#include "platform/core/Time.h"

#include "platform/core/EngineState.h"
#include "platform/core/SlowStart.h"

namespace {
struct Clocks {
    double Game = 0, Real = 0, SceneLoad = 0;
    float Delta = 0, RealDelta = 0, FrameDelta = 0, FrameRealDelta = 0, Scale = 1;
    float Started = 1, StartTakes = 1; // progress of `EaseInGameTime` from 0 to 1, and its duration in real seconds
} Running;

struct TimedCall {
    Ref<Behaviour> Owner;
    Ref<SceneObject> Doomed; // the object that this call destroys, if it comes from `Destroy` with a delay
    std::array<uintptr_t, 2> Key{};
    std::function<void()> Call;
    double Due;
    float Every;
    bool IsOver = false;
};
std::vector<std::shared_ptr<TimedCall>> Calls;
} // namespace

float Time::Delta() { return Running.Delta; }
float Time::RealDelta() { return Running.RealDelta; }
float Time::Scale() { return Running.Scale; }
double Time::Now() { return Running.Game; }
double Time::RealNow() { return Running.Real; }
double Time::SinceSceneLoad() { return Running.Game - Running.SceneLoad; }
void Time::SetScale(float scale) { Running.Scale = std::max(0.0f, scale); }

void StartSlowly(float seconds) {
    Running.Started = 0;
    Running.StartTakes = seconds;
}
float EngineState::SpeedOfTime(float real) {
    Running.Started = std::min(1.0f, Running.Started + real / Running.StartTakes);
    // The fourth power keeps game time slow for most of the ease-in.
    return Running.Scale * std::pow(Running.Started, 4.0f);
}

void EngineState::StepTime(float game, float real) {
    Running.Delta = Running.FrameDelta = game;
    Running.RealDelta = Running.FrameRealDelta = real;
    Running.Game += game;
    Running.Real += real;
}
void EngineState::BeginFixedStep(float realSinceLast) {
    Running.Delta = Time::FixedStep;
    Running.RealDelta = realSinceLast;
}
void EngineState::EndFixedStep() {
    Running.Delta = Running.FrameDelta;
    Running.RealDelta = Running.FrameRealDelta;
}
void EngineState::NoteSceneLoad() { Running.SceneLoad = Running.Game; }

void Behaviour::AddTimedCall(CallKey key, std::function<void()> call, float seconds, float every) {
    Calls.push_back(std::make_shared<TimedCall>(TimedCall{this, {}, key, std::move(call), Time::Now() + seconds, every}));
}
void Behaviour::CancelTimedCalls(CallKey key) {
    for (const auto& call : Calls)
        if (call->Owner == Ref<Behaviour>(this) && call->Key == key) call->IsOver = true;
}
void Behaviour::CancelInvokes() {
    for (const auto& call : Calls)
        if (call->Owner == Ref<Behaviour>(this)) call->IsOver = true;
}
void Engine::DestroyLater(Ref<SceneObject> object, float seconds) {
    Calls.push_back(
        std::make_shared<TimedCall>(TimedCall{{}, object, {}, [object] { Destroy(object); }, Time::Now() + seconds, 0}));
}

void EngineState::MakeTimedCalls() {
    if (Time::Scale() == 0) return;
    std::vector<std::shared_ptr<TimedCall>> due;
    for (const auto& call : Calls) {
        if (!call->Owner && !call->Doomed) call->IsOver = true;
        if (!call->IsOver && call->Due <= Time::Now() + 1e-6) due.push_back(call);
    }
    std::stable_sort(due.begin(), due.end(), [](const auto& a, const auto& b) { return a->Due < b->Due; });
    for (const auto& call : due) {
        if (call->IsOver || (!call->Owner && !call->Doomed)) continue;
        if (call->Every > 0)
            call->Due += call->Every;
        else
            call->IsOver = true;
        try {
            call->Call();
        } catch (...) { LogCaught((call->Owner ? NameOf(*call->Owner) : std::string()) + ", timed call"); }
    }
    std::erase_if(Calls, [](const auto& call) { return call->IsOver; });
}
