#include "platform/core/Tween.h"

#include "platform/core/Describe.h"
#include "platform/core/EngineInternals.h"

struct Tween::Running {
    Ref<SceneObject> Owner;
    float Duration = 0, Elapsed = 0, DelayLeft = 0;
    std::function<void(float)> Step;
    std::function<void()> Done;
    Ease Easing = Ease::Linear;
    Loop LoopMode = Loop::Once;
    Clock TweenClock = Clock::Game;
    bool IsPaused = false, IsFinished = false;
};

namespace {
std::vector<std::shared_ptr<Tween::Running>> AllTweens;

float Eased(Ease ease, float t) {
    constexpr float pi = 3.14159265f, back = 1.70158f;
    const float rest = 1 - t;
    switch (ease) {
    case Ease::Linear: return t;
    case Ease::InQuad: return t * t;
    case Ease::OutQuad: return 1 - rest * rest;
    case Ease::InOutQuad: return t < 0.5f ? 2 * t * t : 1 - 2 * rest * rest;
    case Ease::InSine: return 1 - std::cos(t * pi / 2);
    case Ease::OutSine: return std::sin(t * pi / 2);
    case Ease::InOutSine: return (1 - std::cos(t * pi)) / 2;
    case Ease::InBack: return t * t * ((back + 1) * t - back);
    case Ease::OutBack: return 1 - rest * rest * ((back + 1) * rest - back);
    }
    return t;
}

void MarkFinishedAndCallDone(Tween::Running& tween) {
    tween.IsFinished = true;
    if (const auto done = std::move(tween.Done)) InvokeCallback("end of a tween", tween.Owner, done);
}

bool IsInterfaceElement(const Ref<SceneObject>& owner) {
    static const TypeInfo* const rectangle = Types::FindType("Rectangle");
    if (!owner || !rectangle) return false;
    for (const auto& component : owner->AllComponents())
        if (rectangle->CastComponent(*component)) return true;
    return false;
}

// A path that an object follows at constant speed.
struct Path {
    std::vector<Vec3> Points;
    std::vector<float> Distances; // length of the path up to each point
    Vec3 PointAt(float t) const {
        const float wanted = t * Distances.back();
        const auto next =
            std::clamp(static_cast<size_t>(std::upper_bound(Distances.begin(), Distances.end(), wanted) - Distances.begin()),
                       size_t{1}, Distances.size() - 1);
        const float span = Distances[next] - Distances[next - 1];
        return Points[next - 1] + (Points[next] - Points[next - 1]) * (span > 0 ? (wanted - Distances[next - 1]) / span : 0);
    }
};
Path PathThrough(const std::vector<Vec3>& points, bool isBezier) {
    constexpr int pieces = 24;
    Path path;
    const auto add = [&](Vec3 point) {
        path.Distances.push_back(path.Points.empty() ? 0 : path.Distances.back() + glm::length(point - path.Points.back()));
        path.Points.push_back(point);
    };
    if (isBezier && points.size() == 4) {
        for (int i = 0; i <= 2 * pieces; ++i) {
            const float t = static_cast<float>(i) / (2 * pieces), u = 1 - t;
            add(u * u * u * points[0] + 3 * u * u * t * points[1] + 3 * u * t * t * points[2] + t * t * t * points[3]);
        }
    } else if (points.size() >= 4) { // a spline through all points but the first and the last, which only shape its ends
        add(points[1]);
        for (size_t i = 1; i + 2 < points.size(); ++i)
            for (int piece = 1; piece <= pieces; ++piece) {
                const float t = static_cast<float>(piece) / pieces;
                const Vec3 &a = points[i - 1], &b = points[i], &c = points[i + 1], &d = points[i + 2];
                add(0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                            (3.0f * b - a - 3.0f * c + d) * t * t * t));
            }
    } else
        for (const Vec3& point : points) add(point);
    if (path.Points.size() < 2) add(path.Points.empty() ? Vec3(0) : path.Points.back());
    return path;
}
} // namespace

Tween StartTween(Ref<SceneObject> owner, float seconds, std::function<void(float)> step) {
    auto running = std::make_shared<Tween::Running>();
    running->Owner = owner;
    running->Duration = seconds;
    running->Step = std::move(step);
    running->TweenClock = IsInterfaceElement(owner) ? Clock::Real : Clock::Game;
    AllTweens.push_back(running);
    Tween tween;
    tween.State = running;
    return tween;
}

Tween& Tween::DelayedBy(float seconds) {
    if (const auto state = State.lock()) state->DelayLeft = seconds;
    return *this;
}
Tween& Tween::Eased(Ease ease) {
    if (const auto state = State.lock()) state->Easing = ease;
    return *this;
}
Tween& Tween::Looped(Loop loop) {
    if (const auto state = State.lock()) state->LoopMode = loop;
    return *this;
}
Tween& Tween::UsingClock(Clock clock) {
    if (const auto state = State.lock()) state->TweenClock = clock;
    return *this;
}
Tween& Tween::Then(std::function<void()> done) {
    if (const auto state = State.lock()) state->Done = std::move(done);
    return *this;
}
void Tween::SetPaused(bool paused) {
    if (const auto state = State.lock()) state->IsPaused = paused;
}
Tween::operator bool() const {
    const auto state = State.lock();
    return state && !state->IsFinished && state->Owner;
}
void Tween::Cancel(bool finish) {
    const auto state = State.lock();
    if (!state || state->IsFinished) return;
    if (!finish)
        state->IsFinished = true;
    else {
        InvokeCallback("tween", state->Owner, state->Step, 1.0f);
        MarkFinishedAndCallDone(*state);
    }
}

Tween TweenPath(Ref<SceneObject> object, std::vector<Vec3> points, float seconds, bool bezier) {
    return StartTween(object, seconds,
                      [object, path = PathThrough(points, bezier)](float t) { object->SetPosition(path.PointAt(t)); });
}

Tween Delay(Ref<SceneObject> owner, float seconds, std::function<void()> call) {
    Tween tween = StartTween(owner, seconds, [](float) {});
    tween.Then(std::move(call));
    return tween;
}

void CancelTweens(Ref<SceneObject> owner, bool finish) {
    const auto tweens = AllTweens;
    for (const auto& tween : tweens) {
        if (tween->Owner != owner || tween->IsFinished) continue;
        if (!finish)
            tween->IsFinished = true;
        else {
            InvokeCallback("tween", tween->Owner, tween->Step, 1.0f);
            MarkFinishedAndCallDone(*tween);
        }
    }
}

void EngineInternals::StepTweens(float game, float real) {
    const size_t count = AllTweens.size(); // tweens that are started during this loop begin to move in the next frame
    for (size_t i = 0; i < count; ++i) {
        const auto tween = AllTweens[i];
        if (!tween->Owner) tween->IsFinished = true; // the owner was destroyed: ends the tween without calling `Done`
        float seconds = tween->TweenClock == Clock::Real ? real : game;
        if (tween->IsFinished || tween->IsPaused || (seconds == 0 && tween->Duration + tween->DelayLeft > 0)) continue;
        if (tween->DelayLeft > 0) {
            tween->DelayLeft -= seconds;
            if (tween->DelayLeft > 1e-6f) continue;
            seconds = -tween->DelayLeft;
        }
        tween->Elapsed += seconds;
        float t = tween->Duration > 0 ? tween->Elapsed / tween->Duration : 1;
        const bool isOnce = tween->LoopMode == Loop::Once || tween->Duration <= 0;
        const bool isAtEnd = isOnce && t >= 1 - 1e-5f;
        if (isOnce)
            t = isAtEnd ? 1 : t;
        else if (tween->LoopMode == Loop::Restart)
            t -= std::floor(t);
        else
            t = 1 - std::abs(1 - (t - 2 * std::floor(t / 2)));
        InvokeCallback("tween", tween->Owner, tween->Step, Eased(tween->Easing, t));
        if (isAtEnd && !tween->IsFinished) MarkFinishedAndCallDone(*tween);
    }
    std::erase_if(AllTweens, [](const auto& tween) { return tween->IsFinished; });
}

void EngineInternals::ClearTweens() { AllTweens.clear(); }

DESCRIBE_ENUM(Loop, Once, Restart, PingPong)
DESCRIBE_ENUM(Ease, Linear, InQuad, OutQuad, InOutQuad, InSine, OutSine, InOutSine, InBack, OutBack)
