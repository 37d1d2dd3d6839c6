#include "foundation/BackKey.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"

bool BackKey::IsFree() const {
    const Rect area = Object().Get<Rectangle>()->OnScreen();
    auto touched = TouchedAt({area.X + area.Width / 2, area.Y + area.Height / 2});
    while (touched && touched != Ref<SceneObject>(&Object())) touched = touched->Parent();
    return touched && IsEnabled() && Object().Get<Button>()->CanBeUsed();
}
void BackKey::Update() {
    if (WasKeyPressed("escape") && IsFree()) Run(Press(Object().Get<Button>())); // finding out takes long: only when it matters
}
// As a finger does, between two frames: a match that it pauses must not go on to its next phase in the rest of this one. And
// every other key has answered by then, so that a press is not meant for the button that it brings up.
Routine BackKey::Press(Ref<Button> button) {
    co_await EndOfFrame();
    if (button) button->Click();
}

DESCRIBE(BackKey)
