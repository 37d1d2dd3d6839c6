#pragma once
#include "platform/interface/Interface.h"

// A part of the screen on which a swipe to one side moves the striker along his crease: it feeds an input control with 1.
class StrikerCreaseMovementUI : public Touchable {
public:
    float minThreshold = 2;      // what a step must exceed
    std::string MoveControlPath; // such as "Keyboard/leftArrow"

protected:
    void OnPress(const Touch& touch) override { _prevPosX = touch.Pixel.x; }
    void OnMove(const Touch& touch) override;
    void OnRelease(const Touch&, bool) override { Send(false); }
    void OnCancel(const Touch&) override { Send(false); }
    void OnDisable() override { Send(false); }
    bool HoldsDrags() const override { return true; }
    virtual void ProcessInput() {}
    void Send(bool isMoving) const;
    float _prevPosX = 0, _swipeMagnitude = 0;
};
class StrikerMoveLeftAtCrease : public StrikerCreaseMovementUI {
protected:
    void ProcessInput() override { Send(_swipeMagnitude < -minThreshold); }
};
class StrikerMoveRightAtCrease : public StrikerCreaseMovementUI {
protected:
    void ProcessInput() override { Send(_swipeMagnitude > minThreshold); }
};
