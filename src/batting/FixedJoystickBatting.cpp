#include "batting/FixedJoystickBatting.h"
#include "platform/core/Describe.h"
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
    From = touch.Pixel.x;
    OnMove(touch);
}
void CreaseControl::OnMove(const Touch& touch) {
    if (Control.ends_with("/x"))
        SetControl(Control, std::clamp((touch.Pixel.x - From) / (Reach * Canvas::ScreenScale()), -1.0f, 1.0f));
    else
        SetControl(Control, 1);
}
void CreaseControl::OnLeave(const Touch&) {
    if (!Control.ends_with("/x")) Let();
}
void CreaseControl::Let() {
    if (!Control.empty()) SetControl(Control, 0);
}

DESCRIBE(FixedJoystickBatting)
DESCRIBE(CreaseControl, Control, Reach)
