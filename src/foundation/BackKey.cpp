#include "foundation/BackKey.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"

bool BackKey::IsFree() const {
    const Rect area = Object().Get<Rectangle>()->ScreenArea();
    auto touched = TouchedElementAt({area.X + area.Width / 2, area.Y + area.Height / 2});
    while (touched && touched != Ref<SceneObject>(&Object())) touched = touched->Parent();
    return touched && IsEnabled() && Object().Get<Button>()->CanBeUsed();
}
void BackKey::Update() {
    // `IsFree` is slow, so it is called only after the key was pressed
    if (WasKeyPressed("escape") && IsFree()) Run(Press(Object().Get<Button>()));
}
// Clicks the button at the end of the frame, as a touch does. If the click pauses the match, the match does not start its next
// phase in the same frame. A button that appears because of the click does not react to the same key press.
Routine BackKey::Press(Ref<Button> button) {
    co_await EndOfFrame();
    if (button) button->Click();
}

DESCRIBE(BackKey)
