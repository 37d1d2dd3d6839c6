/*
 * Show starts dust, a short slow motion and a camera zoom together, using the first PerfectHit
 * found on the ball or its children. The slow motion ends by its routine or by OnDisable,
 * whichever comes first.
 */
#include "presentation/PerfectHit.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/core/Tween.h"
#include "platform/rendering/Rendering.h"

namespace {
constexpr float PerfectHitTimeScale = 0.15f;
void EndPerfectHitSlowMotion() {
    // Resets only the effect's own value, so a speed set by something else in the meantime stays.
    if (Time::Scale() == PerfectHitTimeScale) Time::SetScale(1);
}
} // namespace

void PerfectHit::Show(SceneObject& ball, Vec3 blade) {
    constexpr float closer = 0.04f, back = 0.25f;
    const auto parts = ball.InChildren<PerfectHit>(Search::All);
    if (parts.empty()) return;
    const auto& hit = parts.front();
    if (hit->Dust) {
        hit->Dust->Object().SetPosition(blade);
        hit->Dust->Object().SetRotation(Quat(1, 0, 0, 0));
        hit->Dust->Play();
    }
    if (Time::Scale() == 1) hit->Run(SlowDownTime()); // only if time runs normally: the coach or a lesson may have slowed it down
    const auto camera = Camera::Main();
    if (!camera) return;
    StartTween(&hit->Object(), back, [camera, lens = camera->FieldOfView, view = camera->Object().Position()](float done) {
        // A field of view of 60 jumps to 57.6 and widens back to 60. If the camera has moved, its
        // lens is left alone.
        if (camera && camera->Object().Position() == view) camera->FieldOfView = lens * (1 - closer * (1 - done));
    }).UsingClock(Clock::Real);
}
Routine PerfectHit::SlowDownTime() {
    constexpr float seconds = 0.06f;
    Time::SetScale(PerfectHitTimeScale);
    // Counted in scaled time, the wait would last 0.4 seconds.
    co_await RealSeconds(seconds);
    EndPerfectHitSlowMotion();
}
void PerfectHit::OnDisable() { EndPerfectHitSlowMotion(); }

DESCRIBE(PerfectHit, Dust)
