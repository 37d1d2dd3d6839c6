#pragma once
#include "platform/interface/Interface.h"

class FixedJoystickBatting : public Thumbstick { // aims the shot on the small map of the field
public:
    void ResetHandle(Vec2 direction); // aims there, with the handle in the middle
    void SetBackground(Ref<Rectangle> background);
};

class CreaseControl : public Touchable { // stands for a key as long as it is held; without one it is dragged sideways
public:
    std::string Control;
    float Reach = 150; // layout units for full speed

protected:
    void OnPress(const Touch& touch) override;
    void OnMove(const Touch& touch) override;
    void OnLeave(const Touch&) override;
    void OnRelease(const Touch&, bool) override;
    void OnCancel(const Touch&) override { Let(); }
    void OnDisable() override { Let(); }
    bool HoldsDrags() const override { return true; }

private:
    void Let();
    float From = 0;
    double Since = 0; // game time
};
