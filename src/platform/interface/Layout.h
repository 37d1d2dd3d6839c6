// Where elements stand. Everything is computed from the screen downwards, once a frame and whenever somebody asks.
#pragma once
#include "platform/interface/Interface.h"

struct Layout {
    static void All();
    static void Below(Rectangle& rectangle);        // the rectangle itself stands already
    static void Settle(const Rectangle& rectangle); // with all above it
    static std::vector<Canvas*> Canvases();         // from the lowest to the highest
    static std::array<Vec2, 4> CornersOf(const Rectangle& rectangle);

private:
    static void Stand(Rectangle& rectangle, Vec2 room, Vec2 pivot);
    static void LineUp(Rectangle& rectangle, const Row& row);
    static void LineUp(Rectangle& rectangle, const Cells& cells);
};
Vec2 PreferredSize(const SceneObject& element); // what its content needs, in layout units
