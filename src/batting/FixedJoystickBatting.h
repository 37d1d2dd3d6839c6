#pragma once
#include "platform/interface/Interface.h"

// joystick that aims the shot on the small map of the field
class FixedJoystickBatting : public Thumbstick {
public:
    // sets the direction and puts the knob back in the middle
    void ResetHandle(Vec2 direction);
    void SetBackground(Ref<Rectangle> background);
};

// A touch control that moves the striker along the crease. It simulates a pressed key; if Control ends with "/x", it simulates an
// axis, and dragging sideways sets the value.
class CreaseControl : public Touchable {
public:
    std::string Control;
    float Reach = 50; // layout units; a finger that is dragged this far gives the full speed

protected:
    void OnPress(const Touch& touch) override;
    void OnMove(const Touch& touch) override;
    void OnRelease(const Touch&, bool) override;
    void OnCancel(const Touch&) override { Release(); }
    void OnDisable() override { Release(); }
    bool CapturesDrags() const override { return true; }

private:
    void Release();
    std::string HeldControl;      // `Control`, or that of the other arrow if the finger has slid there
    float MiddlePixelX = 0;       // where the finger is when the batsman stands still
    double JoystickPressTime = 0; // game time in seconds at which the joystick was pressed
};
