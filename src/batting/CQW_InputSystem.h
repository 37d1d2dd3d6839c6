#pragma once
#include "platform/input/Input.h"

// What moves the striker along his crease and has a runner dive: keys, and the controls on the screen that stand for them.
class CQW_InputSystem {
public:
    float StrikerCreaseMovement() const { return m_Batting.Axis("StrikerCreaseMovement"); } // -1 to 1, the right arrow up
    bool SlideAtDangerEnd() const { return m_Batting.WasPressed("SlideAtDangerEnd"); }

private:
    ActionMap m_Batting{"CQW_InputSystem"};
};
