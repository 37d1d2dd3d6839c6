// Measures and draws text. Measuring works without a window, too. Each glyph is drawn into a texture when a text first needs it.
#pragma once
#include "platform/interface/Interface.h"

struct Texture;

struct FontStyle {
    float FontSize = 32; // in pixels if the text is drawn, in layout units if a label is only measured
    Weight FontWeight = Weight::Medium;
    bool IsCondensed = false, IsSlanted = false;
    bool operator==(const FontStyle&) const = default;
};
struct StyledLetter {
    uint32_t Code;
    FontStyle Style;
    std::optional<Colour> Tint; // set by a tag such as <color=accent>; otherwise the label's colour is used
    float Advance = 0;          // distance to the next letter, in the same unit as `LargestLetterSizeInLine`
};
struct GlyphPicture {
    std::shared_ptr<const Texture> Atlas;
    Rect TextureRegion; // the glyph's part of the texture, from 0 to 1
    Vec2 Offset, Size;  // `Offset`: pixels from the start of the letter on the base line to the picture's lower left corner
};
// Splits text into letters and applies its tags, such as <b>. `unit`: what the number in <size=40> is multiplied by to get the
// font size. If it is 0, tags are shown as text.
std::vector<StyledLetter> ParseText(std::string_view text, const FontStyle& style, float spacing = 0, float unit = 1);
bool HasNoLettersInFont(std::string_view text); // true if the font has none of the text's letters, so that nothing would be drawn
// Returns null for letters that draw nothing, such as spaces. `thirds` moves the letter to the right by 0, 1 or 2 thirds of a
// pixel, for even spacing of small text.
const GlyphPicture* GlyphFor(const StyledLetter& letter, int thirds = 0);

// The letters of a label, broken into lines and made smaller if they do not fit.
struct TextBlock {
    struct Line {
        size_t First, End;
        float Width, LargestLetterSizeInLine; // `LargestLetterSizeInLine`: the size of the largest letter in the line
    };
    std::vector<StyledLetter> LaidOutLetters;
    std::vector<Line> Lines;
    float Width = 0, Height = 0;
};
const TextBlock& TextBlockOf(const Label& label, Vec2 room, float scale); // `room` is in layout units, the result in pixels
