#include "platform/interface/Theme.h"

#include <charconv>

#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Xml.h"
#include "platform/interface/Interface.h"

DESCRIBE(StateLook, Alpha, Light, Grey, Zoom, Border, BorderWidth)
DESCRIBE(Theme, Colours, Sizes, Pressed, Disabled, Selected)

const Theme& Theme::Instance() {
    static const auto theme = Load<Theme>("theme");
    static const Theme none;
    return theme ? *theme : none;
}

namespace {
std::optional<Colour> FindColour(std::string_view name) { // "accent/0.5" is the colour "accent" at half of its opacity
    const size_t slash = name.find('/');
    const auto found = Theme::Instance().Colours.find(std::string(name.substr(0, slash)));
    if (found == Theme::Instance().Colours.end()) return std::nullopt;
    Colour colour = found->second;
    if (slash == std::string_view::npos) return colour;
    float part = 0;
    const std::string_view number = name.substr(slash + 1);
    const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), part);
    if (error != std::errc() || end != number.data() + number.size()) return std::nullopt;
    colour.A *= part;
    return colour;
}
[[maybe_unused]] const bool RegistersThemeNames = [] {
    ColourLookup() = FindColour;
    ThemeSizeLookup() = [](std::string_view name) -> std::optional<float> {
        const auto found = Theme::Instance().Sizes.find(std::string(name));
        return found == Theme::Instance().Sizes.end() ? std::nullopt : std::optional(found->second);
    };
    return true;
}();
} // namespace

Colour ThemeColour(std::string_view name) { return FindColour(name).value_or(ColourFromHtml(name)); }
