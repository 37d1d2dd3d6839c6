// Quick panels for developers, above everything else. Call these from Update, each frame anew; areas are in layout units from
// the screen's top left corner.
#pragma once
#include "platform/maths/Maths.h"

struct PanelStyle {
    Colour Fill{0, 0, 0, 0.7f}, Text;
    float Size = 26;
    float LineHeight() const { return Size * 1.5f; }
};
struct Panels {
    static const PanelStyle& Style(std::string_view name); // "button", "box", or plain
    static void Box(Rect area, const PanelStyle& style = Style("box"));
    static void Label(Rect area, std::string_view text, const PanelStyle& style = Style(""));
    static bool Button(Rect area, std::string_view text,
                       const PanelStyle& style = Style("button")); // true in the frame of a click
    static int Grid(Rect area, int selected, std::span<const std::string> entries, const PanelStyle& style); // one column
    static Vec2 Pointer();
};
