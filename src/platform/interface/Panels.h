// Simple panels for developers' tools, drawn above everything else. They have to be drawn anew in each frame, from `Update`.
// Areas are in layout units from the top left corner of the screen.
#pragma once
#include "platform/maths/Maths.h"

struct PanelStyle {
    Colour Fill{0, 0, 0, 0.7f}, Text;
    float Size = 26;
    float LineHeight() const { return Size * 1.5f; }
};
struct Panels {
    static const PanelStyle& Style(std::string_view name); // "button" or "box"; any other name gives a style without a background
    static void Box(Rect area, const PanelStyle& style = Style("box"));
    static void Label(Rect area, std::string_view text, const PanelStyle& style = Style(""));
    // returns true in the frame in which the button is clicked
    static bool Button(Rect area, std::string_view text, const PanelStyle& style = Style("button"));
    // shows the entries below each other, and returns the index of the selected one
    static int SelectionList(Rect area, int selected, std::span<const std::string> entries, const PanelStyle& style);
    static Vec2 Pointer();
};
