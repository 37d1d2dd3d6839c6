#include "platform/interface/Text.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <charconv>
#include <filesystem>

#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Engine.h"
#include "platform/rendering/Rendering.h"

namespace {
constexpr int GlyphAtlasSize = 1024;
constexpr size_t MaxGlyphAtlasTextures = 8;

struct Font {
    FT_Face Face = nullptr;
    float Size = 0;
};

FT_Library FreeTypeLibrary() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

uint64_t FontKeyOf(const FontStyle& style) {
    return static_cast<uint64_t>(style.FontWeight) << 2 | (style.IsCondensed ? 2 : 0) | (style.IsSlanted ? 1 : 0);
}

std::string FontFolder() { // a packaged game has its own fonts; during development those of the system are used
    const auto own = std::filesystem::path(Assets::AssetFolder()).parent_path() / "fonts";
    std::error_code ignored;
    return (std::filesystem::is_directory(own, ignored) ? own.string() : "/usr/share/fonts/truetype/roboto/unhinted") + "/";
}

// Phones download each font file, so only the few that texts need are used. tools/page/pack.py packs them.
std::string FontFileOf(const FontStyle& style) {
    if (style.IsSlanted) return "RobotoCondensed-BoldItalic"; // italics appear in titles of cups and on advertising boards
    static constexpr std::array<const char*, 5> names{"Regular", "Regular", "Medium", "Bold", "Black"};
    if (!style.IsCondensed) return std::string("RobotoTTF/Roboto-") + names[static_cast<size_t>(style.FontWeight)];
    return std::string("RobotoCondensed-") + names[static_cast<size_t>(std::min(style.FontWeight, Weight::Bold))];
}

Font* FontFor(const FontStyle& style) {
    static std::unordered_map<uint64_t, Font> fonts;
    const auto [entry, isNew] = fonts.try_emplace(FontKeyOf(style));
    Font& font = entry->second;
    if (isNew) {
        const std::string file = FontFolder() + FontFileOf(style) + ".ttf";
        if (FT_New_Face(FreeTypeLibrary(), file.c_str(), 0, &font.Face) != 0) {
            Log::Write(LogLevel::Error, "The font " + file + " is missing (package fonts-roboto-unhinted)");
            font.Face = nullptr;
        }
    }
    return font.Face ? &font : nullptr;
}

// The distance to the next letter, at a font size of one pixel.
float AdvanceInEms(uint32_t code, const FontStyle& style) {
    static std::unordered_map<uint64_t, float> known;
    const auto [entry, isNew] = known.try_emplace(FontKeyOf(style) << 32 | code, 0.0f);
    if (!isNew) return entry->second;
    if (const Font* font = FontFor(style);
        font && FT_Get_Char_Index(font->Face, code) && FT_Load_Char(font->Face, code, FT_LOAD_NO_SCALE) == 0)
        entry->second = static_cast<float>(font->Face->glyph->advance.x) / static_cast<float>(font->Face->units_per_EM);
    return entry->second;
}

// Textures with all glyphs that were needed so far, row by row.
struct Atlas {
    std::vector<std::shared_ptr<Texture>> AtlasTextures;
    int X = 1, Y = 1, RowHeight = 0;
    std::unordered_map<uint64_t, std::optional<GlyphPicture>> Glyphs;

    void AddAtlasTexture() {
        AtlasTextures.push_back(Texture::PaintedOnDemand(GlyphAtlasSize, GlyphAtlasSize, [] {
            return Texture::Bytes(static_cast<size_t>(GlyphAtlasSize) * GlyphAtlasSize * 4); // 4 MB, so they are not copied
        }));
        AtlasTextures.back()->HasMipmaps = false;
        X = Y = 1;
        RowHeight = 0;
    }
    void MakeRoomForGlyph(int width, int height) {
        if (AtlasTextures.empty()) AddAtlasTexture();
        if (X + width + 1 > GlyphAtlasSize) {
            X = 1;
            Y += RowHeight + 1;
            RowHeight = 0;
        }
        if (Y + height + 1 > GlyphAtlasSize) AddAtlasTexture();
    }
    std::optional<GlyphPicture> DrawGlyph(const StyledLetter& letter, float pixels, int thirds) {
        Font* const font = FontFor(letter.Style);
        if (!font || !FT_Get_Char_Index(font->Face, letter.Code)) return {}; // the font would draw a box for a missing letter
        if (std::exchange(font->Size, pixels) != pixels)
            FT_Set_Char_Size(font->Face, 0, static_cast<FT_F26Dot6>(std::lround(pixels * 64)), 72, 72);
        if (FT_Load_Char(font->Face, letter.Code, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
        const FT_GlyphSlot slot = font->Face->glyph;
        FT_Outline_Translate(&slot->outline, thirds * 64 / 3, 0);
        if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return {};
        const FT_Bitmap& bitmap = slot->bitmap;
        const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
        if (width == 0 || height == 0 || width + 2 > GlyphAtlasSize || height + 2 > GlyphAtlasSize) return {};
        MakeRoomForGlyph(width, height);
        Texture& picture = *AtlasTextures.back();
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                uint8_t* pixel = &picture.Pixels()[static_cast<size_t>((Y + height - 1 - y) * GlyphAtlasSize + X + x) * 4];
                pixel[0] = pixel[1] = pixel[2] = 255;
                pixel[3] = bitmap.buffer[y * bitmap.pitch + x];
            }
        picture.MarkChanged(Y, height);
        const auto part = [](int value) { return static_cast<float>(value) / GlyphAtlasSize; };
        GlyphPicture glyph{AtlasTextures.back(),
                           {part(X), part(Y), part(width), part(height)},
                           {static_cast<float>(slot->bitmap_left), static_cast<float>(slot->bitmap_top - height)},
                           {static_cast<float>(width), static_cast<float>(height)}};
        X += width + 1;
        RowHeight = std::max(RowHeight, height);
        return glyph;
    }
};
Atlas& GlyphAtlas() {
    static Atlas atlas;
    return atlas;
}
// Empties the atlas when it has too many textures. Glyphs that are still needed are drawn anew.
[[maybe_unused]] const bool LimitsGlyphAtlasSize = OnFramePhase(FramePhase::FrameEnd, 0, [](float) {
    if (GlyphAtlas().AtlasTextures.size() > MaxGlyphAtlasTextures) GlyphAtlas() = {};
});

uint32_t DecodeUtf8(std::string_view text, size_t& at) {
    const auto first = static_cast<unsigned char>(text[at++]);
    if (first < 0x80) return first;
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    uint32_t code = first & (0x3Fu >> more);
    for (int i = 0; i < more && at < text.size(); ++i) code = code << 6 | (static_cast<unsigned char>(text[at++]) & 0x3Fu);
    return code;
}
} // namespace

std::vector<StyledLetter> ParseText(std::string_view text, const FontStyle& style, float spacing, float unit) {
    struct Look {
        FontStyle Style;
        std::optional<Colour> Tint;
        std::string Mark;
    };
    std::vector<Look> looks{{style, {}, ""}};
    std::vector<StyledLetter> letters;
    letters.reserve(text.size());
    for (size_t at = 0; at < text.size();) {
        if (text[at] == '<' && unit > 0) {
            const size_t end = text.find('>', at);
            std::string mark(end == std::string_view::npos ? std::string_view() : text.substr(at + 1, end - at - 1));
            for (char& letter : mark) // texts that are converted to capitals contain tags in capitals, too
                if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
            const size_t equals = mark.find('=');
            const std::string name = mark.starts_with('/') ? mark.substr(1) : mark.substr(0, equals);
            if (name == "b" || name == "i" || name == "color" || name == "size") {
                at = end + 1;
                if (mark.starts_with('/')) {
                    for (size_t i = looks.size(); i-- > 1;)
                        if (looks[i].Mark == name) {
                            looks.erase(looks.begin() + static_cast<ptrdiff_t>(i));
                            break;
                        }
                    continue;
                }
                Look look = looks.back();
                look.Mark = name;
                const std::string value = equals == std::string::npos ? "" : mark.substr(equals + 1);
                if (name == "b")
                    look.Style.FontWeight = std::max(look.Style.FontWeight, Weight::Bold);
                else if (name == "i")
                    look.Style.IsSlanted = true;
                else if (name == "size") {
                    float size = 0;
                    std::from_chars(value.data(), value.data() + value.size(), size);
                    if (size > 0) look.Style.FontSize = std::min(size, 1000.0f) * unit;
                } else
                    look.Tint = value.starts_with('#') ? ColourFromHtml(value) : ThemeColour(value);
                looks.push_back(look);
                continue;
            }
        }
        const uint32_t code = DecodeUtf8(text, at);
        const Look& look = looks.back();
        letters.push_back(
            {code, look.Style, look.Tint, code == '\n' ? 0 : AdvanceInEms(code, look.Style) * look.Style.FontSize + spacing});
    }
    return letters;
}

bool HasNoLettersInFont(std::string_view text) {
    const Font* font = FontFor({});
    for (size_t at = 0; font && at < text.size();)
        if (const uint32_t code = DecodeUtf8(text, at); code > ' ' && FT_Get_Char_Index(font->Face, code)) return false;
    return true;
}
const GlyphPicture* GlyphFor(const StyledLetter& letter, int thirds) {
    const float pixels = std::max(4.0f, std::round(letter.Style.FontSize * 2) / 2);
    if (pixels > 40) thirds = 0; // in large letters, thirds of a pixel cannot be seen
    const uint64_t key = (FontKeyOf(letter.Style) << 2 | static_cast<uint64_t>(thirds)) << 40 |
                         static_cast<uint64_t>(pixels * 2) << 24 | letter.Code;
    Atlas& atlas = GlyphAtlas();
    const auto [entry, isNew] = atlas.Glyphs.try_emplace(key);
    if (isNew) entry->second = atlas.DrawGlyph(letter, pixels, thirds);
    return entry->second ? &*entry->second : nullptr;
}
