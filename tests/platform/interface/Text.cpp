#include "platform/interface/Text.h"
#include "platform/interface/Pages.h"

namespace {
std::string Lines(const TextBlock& block) {
    std::string lines;
    for (const TextBlock::Line& line : block.Lines) {
        if (!lines.empty()) lines += '|';
        for (size_t i = line.First; i < line.End; ++i)
            lines += block.LaidOutLetters[i].Code < 128 ? static_cast<char>(block.LaidOutLetters[i].Code) : '~';
    }
    return lines;
}
} // namespace

TEST_F(Pages, SetLabelsThatFit) {
    const auto label = Widget<Label>("Label", {400, 100});
    label->Text = "Ground";
    const float width = label->Width();
    struct Case {
        const char* Text;
        bool Wraps, Shrinks;
        Vec2 Room; // x: width as a multiple of the width of the word "Ground"; y: height
        const char* ExpectedText;
        float SmallestFontSize, LargestFontSize;
    };
    const Case cases[] = {
        {"Ground", false, true, {1.01f, 50}, "Ground", 32, 32},
        {"Ground", false, true, {0.9f, 50}, "Ground", 28, 29},
        {"Ground", false, true, {0.5f, 50}, "Gr~", 24, 24},
        {"Ground", false, false, {0.8f, 50}, "Gro~", 32, 32},
        {"Ground", false, false, {0, 0}, "Ground", 32, 32},
        {"Ground Ground", true, false, {1.5f, 200}, "Ground|Ground", 32, 32},
        {"Ground\nGround", false, false, {1.5f, 10}, "Ground|Ground", 32, 32},
        {"Ground Ground Ground", true, false, {1.1f, 80}, "Ground|Groun~", 32, 32},
        {"GroundGround", true, false, {1.01f, 200}, "Ground|Ground", 32, 32},
        {"Gr<b>oun</b>d", false, true, {1.5f, 50}, "Ground", 32, 32},
        {"<COLOR=RED>GR</COLOR>OUND", false, true, {2, 50}, "GROUND", 32, 32},
        {"1 < 2 <x>", false, true, {3, 50}, "1 < 2 <x>", 32, 32},
        {"<size=64>G</size>round", false, true, {3, 100}, "Ground", 32, 64},
        {"", true, true, {1, 50}, "", 0, 0},
    };
    for (const Case& one : cases) {
        label->Text = one.Text;
        label->Wraps = one.Wraps;
        label->Shrinks = one.Shrinks;
        const TextBlock& block = TextBlockOf(*label, {one.Room.x * width, one.Room.y}, 1);
        EXPECT_EQ(Lines(block), one.ExpectedText) << one.Text;
        if (one.Room.x > 0) EXPECT_LE(block.Width, one.Room.x * width + 0.5f) << one.Text;
        float smallest = 1e6f, largest = 0;
        for (const StyledLetter& letter : block.LaidOutLetters) {
            smallest = std::min(smallest, letter.Style.FontSize);
            largest = std::max(largest, letter.Style.FontSize);
        }
        if (largest > 0) EXPECT_GE(smallest, one.SmallestFontSize - 0.5f) << one.Text;
        EXPECT_LE(largest, one.LargestFontSize + 0.5f) << one.Text;
    }
}

TEST_F(Pages, MeasureTextAtOnce) {
    const auto label = Widget<Label>("Label", {400, 100});
    label->Text = "MM";
    const float width = label->Width();
    EXPECT_GT(width, 32);
    label->Text = "<color=accent>MMMM</color>";
    EXPECT_FLOAT_EQ(label->Width(), 2 * width);
    label->Size = 64;
    EXPECT_FLOAT_EQ(label->Width(), 4 * width);
}

TEST(Letters, ThatTheFontLacksAreLeftOut) {
    const auto letters = ParseText("a\u0905\u4e2db", {});
    ASSERT_EQ(letters.size(), 4u);
    EXPECT_GT(letters[0].Advance, 0);
    EXPECT_EQ(letters[1].Advance + letters[2].Advance, 0);
    EXPECT_TRUE(HasNoLettersInFont("\u0905 \u4e2d"));
    EXPECT_FALSE(HasNoLettersInFont("\u0905 \u00e9"));
}
