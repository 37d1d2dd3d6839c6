// Calculates where all elements are, from the screen downwards: once in each frame, and whenever the game asks for a position.
#pragma once

class Canvas;
class Cells;
class Rectangle;
class Row;

struct Layout {
    static void UpdateAll();
    // Of the frames that are not drawn, only every n-th one updates the layout. Pages read positions of elements, so it must stay
    // 1 if touches are simulated. Tests of matches between two AI teams set a higher value to save time.
    static inline int UndrawnFramesPerLayoutUpdate = 1;
    static inline bool HasCanvasWithoutLayout = false; // a canvas was enabled whose elements have no position yet
    static void UpdateChildren(Rectangle& rectangle);  // the position of the rectangle itself must be up to date
    static void UpdateWithParents(const Rectangle& rectangle);
    // Sorted from the lowest to the highest. Nested canvases with the order 0 are left out, because they are drawn with their
    // page.
    static std::vector<Canvas*> CanvasesInDrawOrder();
    static std::array<Vec2, 4> ScreenCornersOf(const Rectangle& rectangle);

    struct Freeze { // while an object of this class exists, the layout is not calculated again
        Freeze() { ++FreezeCount; }
        ~Freeze() { --FreezeCount; }
        Freeze(const Freeze&) = delete;
    };

private:
    static int FreezeCount;
    static void PlaceRoot(Rectangle& rectangle, const Canvas& canvas);
    static void PlaceElement(Rectangle& rectangle, const Rectangle& above);
    static void PlaceChildren(const SceneObject& object, Rectangle& above, bool areLinedUp);
    static void ArrangeChildren(Rectangle& rectangle, const Row& row);
    static void ArrangeChildren(Rectangle& rectangle, const Cells& cells);
};
// The size that an element's content needs, in layout units. Text wraps at `width`; below 0 there is no limit.
Vec2 PreferredSize(const SceneObject& element, float width = -1);
