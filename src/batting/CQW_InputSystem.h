#pragma once
#include "platform/input/Input.h"

// Input that moves the striker along the crease and makes a runner dive: keys, and the controls on the screen that simulate them.
class CQW_InputSystem {
public:
    // Returns -1 to 1; the right arrow key gives positive values.
    float StrikerCreaseMovement() const { return m_Batting.AxisValue("StrikerCreaseMovement"); }
    bool SlideAtDangerEnd() const { return m_Batting.WasPressed("SlideAtDangerEnd"); }

private:
    ActionMap m_Batting{"CQW_InputSystem"};
};
