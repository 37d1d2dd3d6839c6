#pragma once
#include "platform/maths/Maths.h"

// Follows the one finger that draws a line on the screen: the one that came down last, so that a thumb may rest elsewhere. Once
// a finger has begun a line, no other finger takes over.
class DrawingFingerTracker {
public:
    enum class Phase { None, Begins, Moves, Ends };
    Phase Update(const std::function<bool(Vec2)>& mayBegin); // to be called once in each frame
    void Cancel() { IsFingerDown = false; }
    Vec2 Pixel() const { return Current; }

private:
    int Number = 0;
    bool IsFingerDown = false;
    Vec2 Start{0}, Current{0};
};
