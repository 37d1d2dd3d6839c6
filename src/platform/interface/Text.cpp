#include "platform/interface/Text.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <charconv>

#include "platform/application/Application.h"

namespace {
constexpr int AtlasSize = 1024;

struct Font {
    FT_Face Face = nullptr;
    float Size = 0;
};

FT_Library Library() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

Font* FontFor(const TextStyle& style) {
    static std::map<std::string, Font> fonts;
    static constexpr std::array<const char*, 5> names{"Light", "Regular", "Medium", "Bold", "Black"};
    std::string name = names[static_cast<size_t>(style.Thickness)];
    if (style.IsCondensed && style.Thickness == Weight::Black) name = "Bold";
    if (style.IsSlanted) name = name == "Regular" ? "Italic" : name + "Italic";
    const std::string folder = "/usr/share/fonts/truetype/roboto/unhinted/";
    const std::string file =
        style.IsCondensed ? folder + "RobotoCondensed-" + name + ".ttf" : folder + "RobotoTTF/Roboto-" + name + ".ttf";
    const auto [entry, isNew] = fonts.try_emplace(file);
    Font& font = entry->second;
    if (isNew && FT_New_Face(Library(), file.c_str(), 0, &font.Face) != 0) {
        Log::Write(LogLevel::Error, "The font " + file + " is missing (package fonts-roboto-unhinted)");
        font.Face = nullptr;
    }
    if (!font.Face) return nullptr;
    if (font.Size != style.Pixels) {
        FT_Set_Char_Size(font.Face, 0, static_cast<FT_F26Dot6>(std::lround(style.Pixels * 64)), 72, 72);
        font.Size = style.Pixels;
    }
    return &font;
}

float WayOf(uint32_t code, const TextStyle& style) {
    static std::map<std::pair<uint32_t, TextStyle>, float> known;
    const auto [entry, isNew] = known.try_emplace({code, style}, 0);
    if (!isNew) return entry->second;
    if (const Font* font = FontFor(style); font && FT_Load_Char(font->Face, code, FT_LOAD_NO_HINTING) == 0)
        entry->second = static_cast<float>(font->Face->glyph->linearHoriAdvance) / 65536;
    return entry->second;
}

struct Atlas {
    std::shared_ptr<Texture> Picture;
    int X = 1, Y = 1, RowHeight = 0;
    std::map<std::pair<uint32_t, TextStyle>, std::optional<GlyphPicture>> Glyphs;
};
Atlas& TheAtlas() {
    static Atlas atlas;
    if (!atlas.Picture) {
        const std::vector<uint8_t> empty(static_cast<size_t>(AtlasSize) * AtlasSize * 4, 0);
        atlas.Picture = Texture::FromBytes(AtlasSize, AtlasSize, empty);
        atlas.Picture->HasSmallerLevels = false;
    }
    return atlas;
}

uint32_t NextCode(std::string_view text, size_t& at) { // UTF-8
    const auto first = static_cast<unsigned char>(text[at++]);
    if (first < 0x80) return first;
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    uint32_t code = first & (0x3Fu >> more);
    for (int i = 0; i < more && at < text.size(); ++i) code = code << 6 | (static_cast<unsigned char>(text[at++]) & 0x3Fu);
    return code;
}
} // namespace

std::vector<Letter> LettersOf(std::string_view text, const TextStyle& style, Colour tint, float spacing) {
    struct Look {
        TextStyle Style;
        Colour Tint;
        std::string Mark;
    };
    std::vector<Look> looks{{style, tint, ""}};
    std::vector<Letter> letters;
    letters.reserve(text.size());
    for (size_t at = 0; at < text.size();) {
        if (text[at] == '<') {
            const size_t end = text.find('>', at);
            const std::string_view mark = end == std::string_view::npos ? std::string_view() : text.substr(at + 1, end - at - 1);
            const size_t equals = mark.find('=');
            const std::string name(mark.substr(mark.starts_with('/') ? 1 : 0, equals));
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
                const std::string_view value = equals == std::string_view::npos ? std::string_view() : mark.substr(equals + 1);
                if (name == "b")
                    look.Style.Thickness = Weight::Bold;
                else if (name == "i")
                    look.Style.IsSlanted = true;
                else if (name == "size") {
                    float size = 0; // counted in the same units as the label's own
                    std::from_chars(value.data(), value.data() + value.size(), size);
                    if (size > 0) look.Style.Pixels = size * style.Pixels / 32;
                } else {
                    const float alpha = look.Tint.A;
                    look.Tint = value.starts_with('#') ? ColourFromHtml(value) : ThemeColour(value);
                    look.Tint.A *= alpha;
                }
                looks.push_back(look);
                continue;
            }
        }
        const uint32_t code = NextCode(text, at);
        const Look& look = looks.back();
        letters.push_back({code, look.Style, look.Tint, code == '\n' ? 0 : WayOf(code, look.Style) + spacing});
    }
    return letters;
}

float RiseOf(const TextStyle& style) { return style.Pixels * 0.72f; } // capitals look centred

const GlyphPicture* GlyphFor(const Letter& letter) {
    Atlas& atlas = TheAtlas();
    const auto [entry, isNew] = atlas.Glyphs.try_emplace({letter.Code, letter.Style});
    std::optional<GlyphPicture>& glyph = entry->second;
    if (!isNew) return glyph ? &*glyph : nullptr;
    const Font* font = FontFor(letter.Style);
    if (!font || FT_Load_Char(font->Face, letter.Code, FT_LOAD_RENDER | FT_LOAD_NO_HINTING) != 0) return nullptr;
    const FT_Bitmap& bitmap = font->Face->glyph->bitmap;
    const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
    if (width == 0 || height == 0) return nullptr;
    if (atlas.X + width + 1 > AtlasSize) {
        atlas.X = 1;
        atlas.Y += atlas.RowHeight + 1;
        atlas.RowHeight = 0;
    }
    if (atlas.Y + height + 1 > AtlasSize) { // begins again; what is still needed comes back in the next frame
        atlas.Glyphs.clear();
        atlas.X = atlas.Y = 1;
        atlas.RowHeight = 0;
        std::fill(atlas.Picture->Pixels.begin(), atlas.Picture->Pixels.end(), uint8_t{0});
        return nullptr;
    }
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            uint8_t* pixel =
                &atlas.Picture->Pixels[static_cast<size_t>((atlas.Y + height - 1 - y) * AtlasSize + atlas.X + x) * 4];
            pixel[0] = pixel[1] = pixel[2] = 255;
            pixel[3] = bitmap.buffer[y * bitmap.pitch + x];
        }
    atlas.Picture->Changed();
    const auto part = [](int value) { return static_cast<float>(value) / AtlasSize; };
    glyph = GlyphPicture{
        {part(atlas.X), part(atlas.Y), part(width), part(height)},
        {static_cast<float>(font->Face->glyph->bitmap_left), static_cast<float>(font->Face->glyph->bitmap_top - height)},
        {static_cast<float>(width), static_cast<float>(height)}};
    atlas.X += width + 1;
    atlas.RowHeight = std::max(atlas.RowHeight, height);
    return &*glyph;
}

std::shared_ptr<const Texture> GlyphAtlas() { return TheAtlas().Picture; }
