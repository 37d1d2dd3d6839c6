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
    CancelInvokes();
    PressPixelX = touch.Pixel.x;
    JoystickPressTime = Time::Now();
    OnMove(touch);
}
void CreaseControl::OnMove(const Touch& touch) {
    if (Control.ends_with("/x"))
        SetControl(Control, std::clamp((touch.Pixel.x - PressPixelX) / (Reach * Canvas::ScreenScale()), -1.0f, 1.0f));
    else
        SetControl(Control, 1);
}
// A short tap on an arrow holds the key for 0.3 seconds, because a key that is down for two frames would hardly move the batsman.
void CreaseControl::OnRelease(const Touch&, bool) {
    constexpr double Step = 0.3;
    const double left = JoystickPressTime + Step - Time::Now();
    if (Control.ends_with("/x") || left <= 0) return Release();
    Invoke(&CreaseControl::Release, static_cast<float>(left));
}
void CreaseControl::OnLeave(const Touch&) {
    if (!Control.ends_with("/x")) Release();
}
void CreaseControl::Release() {
    CancelInvokes();
    if (!Control.empty()) SetControl(Control, 0);
}

DESCRIBE(FixedJoystickBatting)
DESCRIBE(CreaseControl, Control, Reach)
