// Where elements stand. Everything is computed from the screen downwards, once a frame and whenever somebody asks.
#pragma once

class Canvas;
class Cells;
class Rectangle;
class Row;

struct Layout {
    static void All();
    // Frames from one time to the next while nobody looks. Pages read where things are, so it is more than one only where no hand
    // plays: between computers.
    static inline int UnseenEvery = 1;
    static inline bool HasNewcomers = false;        // a canvas that has not stood anywhere
    static void Below(Rectangle& rectangle);        // the rectangle itself stands already
    static void Settle(const Rectangle& rectangle); // with all above it
    static std::vector<Canvas*> Canvases();         // from the lowest to the highest
    static std::array<Vec2, 4> CornersOf(const Rectangle& rectangle);

    struct Pass { // while one lasts, everything keeps its place
        Pass() { ++Passes; }
        ~Pass() { --Passes; }
        Pass(const Pass&) = delete;
    };

private:
    static int Passes;
    static void StandRoot(Rectangle& rectangle, const Canvas& canvas);
    static void Stand(Rectangle& rectangle, const Rectangle& above);
    static void StandBelow(const SceneObject& object, Rectangle& above, bool areLinedUp);
    static void LineUp(Rectangle& rectangle, const Row& row);
    static void LineUp(Rectangle& rectangle, const Cells& cells);
};
// What an element's content needs, in layout units. The width tells where its text must break; below 0 it may choose.
Vec2 PreferredSize(const SceneObject& element, float width = -1);
