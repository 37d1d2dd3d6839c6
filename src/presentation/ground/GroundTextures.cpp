#include "platform/interface/Text.h"
#include "presentation/ground/GroundMeshes.h"

namespace {
class TextureCanvas {
public:
    TextureCanvas(int width, int height) : Width(width), Height(height), Pixels(static_cast<size_t>(width * height) * 4, 255) {}
    void Fill(int x, int y, int width, int height, Colour from, Colour to) { // the colour changes from left to right
        for (int row = std::max(y, 0); row < std::min(y + height, Height); ++row)
            for (int column = std::max(x, 0); column < std::min(x + width, Width); ++column)
                BlendPixel(column, row, Lerp(from, to, static_cast<float>(column - x) / static_cast<float>(width)), 1);
    }
    // Writes a text whose middle is at x and y.
    void Write(const std::string& text, float x, float y, float size, Colour tint, bool isSlanted = false) {
        const auto letters = ParseText(text, {size, Weight::Bold, true, isSlanted}, size * 0.03f);
        float pen = x;
        for (const StyledLetter& letter : letters) pen -= letter.Advance / 2;
        for (const StyledLetter& letter : letters) {
            if (const GlyphPicture* glyph = GlyphFor(letter)) {
                const auto& atlas = glyph->Atlas;
                const int left = static_cast<int>(std::lround(glyph->TextureRegion.X * static_cast<float>(atlas->Width))),
                          low = static_cast<int>(std::lround(glyph->TextureRegion.Y * static_cast<float>(atlas->Height)));
                for (int row = 0; row < static_cast<int>(glyph->Size.y); ++row)
                    for (int column = 0; column < static_cast<int>(glyph->Size.x); ++column) {
                        const size_t at = static_cast<size_t>((low + row) * atlas->Width + left + column) * 4 + 3;
                        BlendPixel(static_cast<int>(pen + glyph->Offset.x) + column,
                                   static_cast<int>(y - size * 0.36f + glyph->Offset.y) + row, tint,
                                   static_cast<float>(atlas->Pixels().at(at)) / 255);
                    }
            }
            pen += letter.Advance;
        }
    }
    void ConvertBrightnessToOpacity() { // turns brightness into opacity, so that only the letters remain
        for (size_t i = 0; i < Pixels.size(); i += 4) {
            Pixels[i + 3] = Pixels[i];
            Pixels[i] = Pixels[i + 1] = Pixels[i + 2] = 255;
        }
    }
    // Returns a texture that is painted only when it is first drawn.
    static std::shared_ptr<Texture> PaintWhenDrawn(int width, int height, std::function<void(TextureCanvas&)> paint) {
        return Texture::PaintedOnDemand(width, height, [=] {
            TextureCanvas sheet(width, height);
            paint(sheet);
            return std::move(sheet.Pixels);
        });
    }

private:
    void BlendPixel(int x, int y, Colour colour, float share) {
        if (x < 0 || y < 0 || x >= Width || y >= Height) return;
        const auto bytes = ToBytes(colour);
        uint8_t* pixel = &Pixels[static_cast<size_t>(y * Width + x) * 4];
        for (size_t i = 0; i < 3; ++i) pixel[i] = static_cast<uint8_t>(Lerp(pixel[i], bytes[i], share));
    }
    int Width, Height;
    std::vector<uint8_t> Pixels;
};
} // namespace

std::shared_ptr<const Texture> PaintAdverts(const std::vector<std::string>& texts) {
    constexpr int width = 1024, height = 96, count = 6;
    static constexpr std::array<std::array<Colour, 3>, count> looks{
        {{Colour{0.05f, 0.2f, 0.5f}, Colour{0.08f, 0.4f, 0.75f}, Colour{1, 1, 1}},
         {Colour{0.96f, 0.95f, 0.92f}, Colour{1, 1, 1}, Colour{0.75f, 0.1f, 0.12f}},
         {Colour{0.95f, 0.68f, 0.08f}, Colour{1, 0.8f, 0.2f}, Colour{0.12f, 0.1f, 0.1f}},
         {Colour{0.04f, 0.35f, 0.25f}, Colour{0.08f, 0.55f, 0.35f}, Colour{1, 1, 0.9f}},
         {Colour{0.1f, 0.1f, 0.13f}, Colour{0.22f, 0.2f, 0.28f}, Colour{0.98f, 0.75f, 0.25f}},
         {Colour{0.7f, 0.08f, 0.15f}, Colour{0.9f, 0.25f, 0.15f}, Colour{1, 1, 1}}}};
    const auto boards = TextureCanvas::PaintWhenDrawn(width, height * count, [texts](TextureCanvas& sheet) {
        for (int i = 0; i < count; ++i) {
            const auto& [from, to, ink] = looks[static_cast<size_t>(i)];
            sheet.Fill(0, i * height, width, height, from, to);
            sheet.Fill(0, i * height, 10, height, ink, ink);
            if (static_cast<size_t>(i) < texts.size())
                sheet.Write(texts[static_cast<size_t>(i)], width / 2.0f, (static_cast<float>(i) + 0.5f) * height, 78, ink,
                            i % 2 == 0);
        }
    });
    boards->Repeats = true;
    return boards;
}

std::shared_ptr<const Texture> PaintBigScreen(const std::string& groundName) {
    constexpr int width = 512, height = 210;
    return TextureCanvas::PaintWhenDrawn(width, height, [groundName](TextureCanvas& sheet) {
        sheet.Fill(0, 0, width, height, {0.03f, 0.08f, 0.22f}, {0.06f, 0.2f, 0.42f});
        sheet.Fill(0, 74, width, 4, {0.95f, 0.7f, 0.15f}, {0.95f, 0.45f, 0.15f});
        sheet.Write(groundName, width / 2.0f, 130, 58, {1, 1, 1});
        sheet.Write("WELCOME TO THE CRICKET", width / 2.0f, 40, 34, {0.95f, 0.8f, 0.35f});
    });
}

std::shared_ptr<const Texture> PaintWords(const std::string& text) {
    constexpr int width = 512, height = 96;
    return TextureCanvas::PaintWhenDrawn(width, height, [text](TextureCanvas& sheet) {
        sheet.Fill(0, 0, width, height, {0, 0, 0}, {0, 0, 0});
        sheet.Write(text, width / 2.0f, height / 2.0f, 76, {1, 1, 1});
        sheet.ConvertBrightnessToOpacity();
    });
}
