#pragma once
#include "platform/maths/Maths.h"

// One finger that draws, out of all that are on the screen: the one that came down last, so that a thumb may rest elsewhere; but
// nobody takes a line over that is on its way.
class DrawingFinger {
public:
    enum class Step { None, Begins, Goes, Ends };
    Step Follow(const std::function<bool(Vec2)>& mayBegin); // once a frame
    void Drop() { IsDown = false; }
    Vec2 Pixel() const { return At; }

private:
    int Number = 0;
    bool IsDown = false;
    Vec2 From{0}, At{0};
};
