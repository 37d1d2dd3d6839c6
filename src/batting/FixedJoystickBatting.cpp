#include "batting/FixedJoystickBatting.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"

void FixedJoystickBatting::ResetHandle(Vec2 direction) {
    Reset(direction);
    if (Knob) Knob->Place = Vec2(0);
}
void FixedJoystickBatting::SetBackground(Ref<Rectangle> background) {
    const auto own = Object().Get<Rectangle>();
    if (!own || !background) return;
    own->Size = background->Extent();
    Object().SetPosition(background->Object().Position());
}
void CreaseControl::OnPress(const Touch& touch) {
    Release(); // a short tap may still hold the other arrow
    MiddlePixelX = touch.Pixel.x;
    JoystickPressTime = Time::Now();
    HeldControl = Control;
    OnMove(touch);
}
void CreaseControl::OnMove(const Touch& touch) {
    if (Control.ends_with("/x")) {
        // the middle follows a finger that goes beyond the reach, so that the batsman turns as soon as the finger turns
        const float reach = Reach * Canvas::ScreenScale();
        MiddlePixelX = std::clamp(MiddlePixelX, touch.Pixel.x - reach, touch.Pixel.x + reach);
        return SetControl(Control, (touch.Pixel.x - MiddlePixelX) / reach);
    }
    // a finger that slides from one arrow to the other moves the batsman back
    const auto below = TouchedElementAt(touch.Pixel);
    const auto arrow = below ? below->InParents<CreaseControl>() : Ref<CreaseControl>();
    if (arrow && arrow->Control != HeldControl && !arrow->Control.ends_with("/x")) {
        SetControl(HeldControl, 0);
        HeldControl = arrow->Control;
    }
    SetControl(HeldControl, 1);
}
// A short tap on an arrow holds the key for 0.3 seconds, because a key that is down for two frames would hardly move the batsman.
void CreaseControl::OnRelease(const Touch&, bool) {
    constexpr double Step = 0.3;
    const double left = JoystickPressTime + Step - Time::Now();
    if (Control.ends_with("/x") || left <= 0) return Release();
    Invoke(&CreaseControl::Release, static_cast<float>(left));
}
void CreaseControl::Release() {
    CancelInvokes();
    if (!HeldControl.empty()) SetControl(HeldControl, 0);
}

DESCRIBE(FixedJoystickBatting)
DESCRIBE(CreaseControl, Control, Reach)
