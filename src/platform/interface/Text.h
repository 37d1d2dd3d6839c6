// Letters: measured without a window too, and drawn from pictures that fill with what is written.
#pragma once
#include "platform/interface/Interface.h"

struct Texture;

struct TextStyle {
    float Pixels = 32; // the letters' size
    Weight Thickness = Weight::Medium;
    bool IsCondensed = false, IsSlanted = false;
    bool operator==(const TextStyle&) const = default;
};
struct Letter {
    uint32_t Code;
    TextStyle Style;
    std::optional<Colour> Tint; // its own
    float Way = 0;              // to the next letter
};
struct GlyphPicture {
    std::shared_ptr<const Texture> Atlas;
    Rect Part;       // of the atlas, 0 to 1
    Vec2 From, Size; // pixels from the pen
};
// Reads the marks; <size=40> counts in units of so many pixels. Without a unit all is text.
std::vector<Letter> LettersOf(std::string_view text, const TextStyle& style, float spacing = 0, float unit = 1);
bool IsBlank(std::string_view text); // there is nothing to see of it: letters that the font lacks are left out
// For a pen that stands so far right of a whole pixel, in thirds; null for blanks.
const GlyphPicture* GlyphFor(const Letter& letter, int thirds = 0);

// A label's letters broken into lines, as large as they fit.
struct TextBlock {
    struct Line {
        size_t First, End;
        float Width, Pixels; // of its largest letter
    };
    std::vector<Letter> Letters;
    std::vector<Line> Lines;
    float Width = 0, Height = 0;
};
const TextBlock& BlockOf(const Label& label, Vec2 room, float scale); // room in layout units, the rest in pixels
