/*
 * Turns a touch on the pitch into a landing point and a swipe, and reports both through static
 * listeners. GetInput starts a routine that passes the finger through a tracker once a frame,
 * begins a gesture when the touch hits the pitch, and judges the swipe when the gesture ends. A
 * rejected swipe leaves the routine waiting for another touch, while an accepted one ends it, so
 * GetInput must be called again for further input.
 */
#include "bowling/CBowlingPitch.h"
#include "foundation/CUtilities_Ranges.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/physics/Physics.h"
#include "platform/rendering/Rendering.h"

DESCRIBE(CBowlingPitch)

Listeners<Vec3> CBowlingPitch::OnPitchDragBegin;
Listeners<Vec3, Vec3, Vec3, float> CBowlingPitch::OnPitchDragEnd;
Listeners<Ref<CBowlingPitch>> CBowlingPitch::OnPitchLoaded;

// SwitchSide writes the position stored here back as a whole, so it must not run before this.
// Listeners are told last, when the layer and the position are ready.
void CBowlingPitch::Start() {
    PitchLayer = Layers({"Pitch"});
    pitchPosition = Object().LocalPosition();
    OnPitchLoaded(this);
}
void CBowlingPitch::SwitchSide(float yRot) { // moves the touch surface along the pitch, which is its local y axis
    // Works on the magnitude, so repeated calls with the same angle change nothing: a y of 3
    // becomes -3 for yRot 0 and 3 for other angles.
    pitchPosition.y = yRot == 0 ? -std::abs(pitchPosition.y) : std::abs(pitchPosition.y);
    Object().SetLocalPosition(pitchPosition);
}
std::optional<RayHit> CBowlingPitch::RaycastPixel(Vec2 pixel, std::initializer_list<std::string_view> layers) {
    const auto camera = Camera::Main();
    if (!camera) return {};
    return CastRay(camera->Object().Position(), camera->RayThrough(pixel), 200, Layers(layers));
}
// Height is kept; for example, (2, 0, 12) becomes (1.2, 0, 10).
Vec3 CBowlingPitch::ClampToStrikersHalf(Vec3 point) {
    return {std::clamp(point.x, -1.2f, 1.2f), point.y, std::clamp(point.z, 0.0f, 10.0f)};
}

void CBowlingPitch::GetInput() {
    EnableInput = true;
    StartTimer = false;
    Finger.Cancel();
    // The old routine has to stop before another starts, otherwise both would follow the same
    // finger.
    Stop(Input);
    Input = Run(GetInputFromPitch());
}
Routine CBowlingPitch::GetInputFromPitch() {
    for (; EnableInput; co_await NextFrame()) {
        std::optional<RayHit> hit;
        // The interface is tested first, so a touch on a button above the pitch begins no gesture.
        // The test also stores the hit that the branch for Begins reads.
        const auto step =
            Finger.Update([&](Vec2 pixel) { return !IsTouchableElementAt(pixel) && (hit = RaycastPixel(pixel, {"Pitch"})); });
        const Vec3 finger(Finger.Pixel(), 0);
        if (step == DrawingFingerTracker::Phase::Begins) {
            StartTimer = true;
            Timer = 0;
            InputCancelled = false;
            BallPitchPosition = DragPosition = hit->Point;
            DragBeginPosition = finger;
            OnPitchDragBegin(hit->Point);
            continue;
        }
        if (!StartTimer) continue;
        Timer += Time::Delta();
        // A finger that slides off the pitch keeps the last point found on it.
        if (const auto below = RaycastPixel(Finger.Pixel(), {"Pitch"})) DragPosition = below->Point;
        if (step == DrawingFingerTracker::Phase::Moves) continue;
        StartTimer = false;
        DragEndPosition = finger;
        const Vec3 way = DragEndPosition - DragBeginPosition;
        // a swipe down the screen or a very short one does not count, and the user may try again
        InputCancelled = way.y < 0 || glm::length(way) < 50;
        if (InputCancelled) continue;
        EnableInput = false;
        // The point is limited only now, so listeners of OnPitchDragBegin have received the
        // unlimited one.
        BallPitchPosition = ClampToStrikersHalf(BallPitchPosition);
        OnPitchDragEnd(BallPitchPosition, DragBeginPosition, DragEndPosition, GetDragSpeed());
    }
}
// A swipe of 400 pixels in 0.5 seconds counts as 800 pixels a second. The lower limit on the time
// prevents a division by zero.
float CBowlingPitch::GetDragSpeed() const { // the speed of the swipe, 100 to 1500 pixels a second, is mapped to 0.1 to 1
    return CUtilities::NormaliseInRange(glm::distance(DragEndPosition, DragBeginPosition) / std::max(Timer, 0.001f), 100, 1500,
                                        0.1f, 1);
}
