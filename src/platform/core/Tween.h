#pragma once

enum class Loop { Once, Restart, PingPong };
enum class Ease { Linear, InQuad, OutQuad, InOutQuad, InSine, OutSine, InOutSine, InBack, OutBack };

// A change over time. It goes on while its owner is inactive and ends silently with it.
class Tween {
public:
    struct Running;
    Tween& After(float seconds);
    Tween& Eased(Ease ease);
    Tween& Looped(Loop loop);
    Tween& In(Clock clock);
    Tween& Then(std::function<void()> done);
    void SetPaused(bool paused);
    void Cancel(bool finish = false);
    explicit operator bool() const; // still going on

private:
    std::weak_ptr<Running> State;
    friend Tween StartTween(Ref<SceneObject> owner, float seconds, std::function<void(float)> step);
};
// `step` gets the eased fraction; those of interface objects run in real time unless told otherwise.
Tween StartTween(Ref<SceneObject> owner, float seconds, std::function<void(float)> step);
template <class T>
Tween TweenValue(Ref<SceneObject> owner, T from, T to, float seconds, std::type_identity_t<std::function<void(T)>> step) {
    return StartTween(owner, seconds, [from, to, step = std::move(step)](float t) {
        if constexpr (std::is_same_v<T, Colour>)
            step(Colour{from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t, from.B + (to.B - from.B) * t,
                        from.A + (to.A - from.A) * t});
        else
            step(static_cast<T>(from + (to - from) * t)); // beyond the ends too: "back" easings overshoot
    });
}
Tween TweenPath(Ref<SceneObject> object, std::vector<Vec3> points, float seconds, bool bezier = false);
Tween Delay(Ref<SceneObject> owner, float seconds, std::function<void()> call);
void CancelTweens(Ref<SceneObject> owner, bool finish = false);
