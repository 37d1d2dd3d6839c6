// Letters: measured without a window too, and drawn from one picture that grows with what is written.
#pragma once
#include "platform/interface/Interface.h"

struct TextStyle {
    float Pixels = 32; // the letters' size
    Weight Thickness = Weight::Medium;
    bool IsCondensed = false, IsSlanted = false;
    auto operator<=>(const TextStyle&) const = default;
};
struct Letter {
    uint32_t Code;
    TextStyle Style;
    Colour Tint;
    float Way = 0; // to the next letter
};
struct GlyphPicture {
    Rect Part;       // of the atlas, 0 to 1
    Vec2 From, Size; // pixels from the pen
};
std::vector<Letter> LettersOf(std::string_view text, const TextStyle& style, Colour tint, float spacing); // reads the marks
float RiseOf(const TextStyle& style);                                                                     // above the line
const GlyphPicture* GlyphFor(const Letter& letter);                                                       // null for blanks
std::shared_ptr<const Texture> GlyphAtlas();
