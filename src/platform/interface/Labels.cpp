// Breaks a label's text into lines, makes it fit its rectangle, and caches the result until the label changes.
#include "platform/core/Describe.h"
#include "platform/interface/Text.h"

// The first seven fields copy the label's settings that a measurement depends on. CacheOf fills
// them by position, so their order must match its initializer list. The rest are results and the
// request they belong to.
struct LabelCache {
    std::string Text;
    FontStyle Style;
    float Spacing = 0, LineHeight = 0;
    bool Wraps = false, Shrinks = false, HasMarks = true;
    // Negative values mean not measured yet, which is why zero counts as a valid result.
    float Width = -1, Height = -1, HeightMeasuredAtWidth = -1;
    Vec2 Room{-1};
    float Scale = 0;
    TextBlock Block;
};

struct Typesetter {
    static LabelCache& CacheOf(const Label& label) {
        if (!label.Cache) label.Cache = std::make_shared<LabelCache>();
        LabelCache& memory = *label.Cache;
        const FontStyle style{label.Size, label.Weight, label.IsCondensed};
        // Assigning a whole new LabelCache also puts the measured sizes and the block back to
        // their defaults, so one changed setting discards every result. A new setting that affects
        // the text must be compared and copied here, too.
        if (memory.Text != label.Text || memory.Style != style || memory.Spacing != label.Spacing ||
            memory.LineHeight != label.LineHeight || memory.Wraps != label.Wraps || memory.Shrinks != label.Shrinks ||
            memory.HasMarks != label.HasMarks)
            memory = {label.Text, style, label.Spacing, label.LineHeight, label.Wraps, label.Shrinks, label.HasMarks};
        return memory;
    }

    // Fills each line greedily. A line covers the letters from First up to, but not including,
    // End; the space or line break where it was split belongs to no line. If cutsWords is false, a
    // word that is too long sticks out, and FitText takes the excess width as a reason to shrink.
    static void BreakLines(TextBlock& block, const Label& label, float room, bool cutsWords) {
        block.Lines.clear();
        block.Width = block.Height = 0;
        size_t first = 0, blank = 0;
        float width = 0, widthAtBlank = 0;
        // A line is as high as its largest letter. An empty line has none, so it takes the size of
        // the line break that ends it, or of the last letter at the end of the text.
        const auto end = [&](size_t at, float lineWidth) {
            float pixels = 0;
            for (size_t i = first; i < at; ++i) pixels = std::max(pixels, block.LaidOutLetters[i].Style.FontSize);
            if (pixels == 0)
                pixels = block.LaidOutLetters.empty()
                             ? 0
                             : block.LaidOutLetters[std::min(at, block.LaidOutLetters.size() - 1)].Style.FontSize;
            block.Lines.push_back({first, at, lineWidth, pixels});
            block.Width = std::max(block.Width, lineWidth);
            block.Height += pixels * label.LineHeight;
        };
        for (size_t i = 0; i < block.LaidOutLetters.size(); ++i) {
            const StyledLetter& letter = block.LaidOutLetters[i];
            if (letter.Code == '\n') {
                end(i, width);
                first = blank = i + 1;
                width = 0;
                continue;
            }
            // The width is noted before the space is added, so a line that ends here does not
            // count it.
            if (letter.Code == ' ') {
                blank = i;
                widthAtBlank = width;
            }
            width += letter.Advance;
            // Half a pixel of excess is tolerated, and a space never starts a new line.
            if (!label.Wraps || width <= room + 0.5f || letter.Code == ' ') continue;
            // With letters and spaces 10 wide and a room of 45, "ab cd" reaches 50 at the d. The
            // line "ab" ends with width 20, and 50 - (20 + 10) = 20 remains for "cd".
            if (blank > first) {
                end(blank, widthAtBlank);
                width -= widthAtBlank + block.LaidOutLetters[blank].Advance;
                first = blank = blank + 1;
            } else if (cutsWords && i > first) {
                // The letter that did not fit begins the next line. As i > first, each cut line
                // holds at least one letter, however narrow the room.
                end(i, width - letter.Advance);
                width = letter.Advance;
                first = blank = i;
            }
        }
        end(block.LaidOutLetters.size(), width);
    }

    // Cuts off lines that do not fit, and the ends of lines that are too long. Dots show where text is missing.
    static void Truncate(TextBlock& block, const Label& label, Vec2 room) {
        bool hasMore = false;
        // The first line stays even if it alone is too high.
        while (label.Wraps && block.Lines.size() > 1 && block.Height > room.y + 0.5f) {
            block.Height -= block.Lines.back().LargestLetterSizeInLine * label.LineHeight;
            block.Lines.pop_back();
            hasMore = true;
        }
        block.Width = 0;
        // Dropped lines must not count towards the width, so it is gathered anew from those that
        // remain.
        for (size_t i = block.Lines.size(); i-- > 0;) {
            TextBlock::Line& line = block.Lines[i];
            if ((line.Width > room.x + 0.5f || (hasMore && i + 1 == block.Lines.size())) && line.End > line.First) {
                StyledLetter dots = ParseText("…", block.LaidOutLetters[line.End - 1].Style).front();
                dots.Tint = block.LaidOutLetters[line.End - 1].Tint;
                const auto isBlank = [&] { return block.LaidOutLetters[line.End - 1].Code == ' '; };
                // With a room of 100, dots of 12 and ten letters of 10, two letters go: 80 + 12
                // fits. Spaces before the dots go as well, but the first letter stays.
                while (line.End > line.First + 1 && (line.Width + dots.Advance > room.x || isBlank()))
                    line.Width -= block.LaidOutLetters[--line.End].Advance;
                block.LaidOutLetters.insert(block.LaidOutLetters.begin() + static_cast<ptrdiff_t>(line.End), dots);
                // All lines index the same list of letters, so the inserted dots shift the later
                // ones by one.
                for (size_t k = i + 1; k < block.Lines.size(); ++k) ++block.Lines[k].First, ++block.Lines[k].End;
                ++line.End;
                line.Width += dots.Advance;
            }
            block.Width = std::max(block.Width, line.Width);
        }
    }

    static TextBlock FitText(const Label& label, Vec2 room, float scale) {
        TextBlock block;
        const Vec2 pixels = room * scale;
        // Text shrinks to 60 % of its size at most, and not below 24 units, which could not be read on a phone.
        const float least = label.Shrinks ? std::max(label.Size * 0.6f, std::min(label.Size, 24.0f)) : label.Size;
        // Size 50 may shrink to 30, size 30 to 24, and size 20 not at all. Words are cut only at
        // the least size, after smaller text has failed to help.
        for (float size = label.Size;;) {
            const float part = size / label.Size;
            const bool isLeast = size <= least;
            block.LaidOutLetters = ParseText(label.Text, {size * scale, label.Weight, label.IsCondensed},
                                             label.Spacing * scale * part, label.HasMarks ? scale * part : 0);
            BreakLines(block, label, pixels.x, isLeast);
            if (room.x <= 0) return block; // a rectangle without a width does not limit the text
            const float over = std::max(block.Width / pixels.x, label.Wraps ? block.Height / std::max(1.0f, pixels.y) : 0.0f);
            if (over <= 1.003f) return block;
            if (isLeast) break;
            // Smaller wrapped text also needs fewer lines, so 1 / over could shrink it too far; it
            // goes down by 4 to 12 % per attempt. The width of a single line follows the size
            // directly: size 40 at 1.25 times the room becomes about 31.9.
            size = std::max(least, label.Wraps ? size * std::clamp(1 / over, 0.88f, 0.96f) : size / over * 0.998f);
        }
        Truncate(block, label, pixels);
        return block;
    }
};

// The cache holds one block per label, so a call with another room or scale overwrites the text
// behind a reference returned earlier.
const TextBlock& TextBlockOf(const Label& label, Vec2 room, float scale) {
    LabelCache& memory = Typesetter::CacheOf(label);
    if (memory.Room != room || memory.Scale != scale) {
        memory.Room = room;
        memory.Scale = scale;
        memory.Block = Typesetter::FitText(label, room, scale);
    }
    return memory.Block;
}

float Label::Width() const {
    LabelCache& memory = Typesetter::CacheOf(*this);
    if (memory.Width >= 0) return memory.Width;
    float width = 0, widest = 0;
    // HasMarks converts to 1 or 0 here, which equals the factor that FitText passes at full size
    // and scale 1.
    for (const StyledLetter& letter : ParseText(Text, {Size, Weight, IsCondensed}, Spacing, HasMarks)) {
        width = letter.Code == '\n' ? 0 : width + letter.Advance;
        widest = std::max(widest, width);
    }
    return memory.Width = widest;
}
float Label::HeightAtWidth(float width) const {
    LabelCache& memory = Typesetter::CacheOf(*this);
    // Without wrapping, the height does not depend on the width, so a height measured at another
    // width is still valid.
    if (memory.Height >= 0 && (!Wraps || memory.HeightMeasuredAtWidth == width)) return memory.Height;
    TextBlock block;
    block.LaidOutLetters = ParseText(Text, {Size, Weight, IsCondensed}, Spacing, HasMarks);
    Typesetter::BreakLines(block, *this, width, true);
    memory.HeightMeasuredAtWidth = width;
    return memory.Height = block.Height;
}
float Label::Height() const {
    const auto rectangle = Object().Get<Rectangle>();
    // Extent brings the layout of the parents up to date first. The huge width stands for no
    // limit.
    return HeightAtWidth(Wraps && rectangle ? rectangle->Extent().x : 1e6f);
}

DESCRIBE(Label, Text, Size, Tint, Across, Down, Weight, IsCondensed, Wraps, Shrinks, HasMarks, LineHeight, Spacing, Shadow)
