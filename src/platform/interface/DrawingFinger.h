#pragma once
#include "platform/maths/Maths.h"

// Follows the one finger that draws a line on the screen. It is the finger that came down last, so that a thumb may rest
// elsewhere, but no other finger takes over a line that has been begun.
class DrawingFinger {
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
