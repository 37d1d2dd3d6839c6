#pragma once

enum class Loop { Once, Restart, PingPong };
enum class Ease { Linear, InQuad, OutQuad, InOutQuad, InSine, OutSine, InOutSine, InBack, OutBack };

// Changes something smoothly over time. A tween continues while its owner is inactive. If the owner is destroyed, the tween ends
// without calling the function from `Then`.
class Tween {
public:
    struct Running;
    Tween& DelayedBy(float seconds);
    Tween& Eased(Ease ease);
    Tween& Looped(Loop loop);
    Tween& UsingClock(Clock clock);
    Tween& Then(std::function<void()> done);
    void SetPaused(bool paused);
    void Cancel(bool finish = false);
    explicit operator bool() const; // whether the tween is still running

private:
    std::weak_ptr<Running> State;
    friend Tween StartTween(Ref<SceneObject> owner, float seconds, std::function<void(float)> step);
};
// Calls `step` in each frame with the eased progress, 0 to 1. Tweens of interface objects use real time, others game time, unless
// `UsingClock` is called.
Tween StartTween(Ref<SceneObject> owner, float seconds, std::function<void(float)> step);
template <class T>
Tween TweenValue(Ref<SceneObject> owner, T from, T to, float seconds, std::type_identity_t<std::function<void(T)>> step) {
    return StartTween(owner, seconds, [from, to, step = std::move(step)](float t) {
        if constexpr (std::is_same_v<T, Colour>)
            step(Colour{from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t, from.B + (to.B - from.B) * t,
                        from.A + (to.A - from.A) * t});
        else
            step(static_cast<T>(from + (to - from) * t)); // `t` may go beyond 0 and 1, because the "back" easings overshoot
    });
}
Tween TweenPath(Ref<SceneObject> object, std::vector<Vec3> points, float seconds, bool bezier = false);
Tween Delay(Ref<SceneObject> owner, float seconds, std::function<void()> call);
void CancelTweens(Ref<SceneObject> owner, bool finish = false);
