/*
 * Turns the name of a team's dress into shirt, trim and trouser colours with a pattern, and a face
 * name into a face. Both look in lists that are loaded once. A team missing there gets colours
 * worked out from its name, so it looks the same in each match. Endings of the name then change
 * the kit step by step: away colours first, then the pattern, then whites.
 */
#include "presentation/figure/Kits.h"

#include "foundation/CUtilities_Text.h"
#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

namespace {
struct Figures {
    std::vector<Kit> Kits;
    std::vector<Face> Faces;
};
} // namespace
DESCRIBE(Kit, Name, Shirt, Trim, Trousers, Pattern)
DESCRIBE(Face, Name, Skin, Hair, Width, Nose, Jaw, HairCut, Beard, Turban)
DESCRIBE(Figures, Kits, Faces)

namespace {
constexpr const char* AwaySuffix = "_away";
constexpr float SimilarColourLimit = 0.55f;

const Figures& All() {
    // Loaded at the first call and kept, so pointers from `Named` into these lists stay valid. A
    // failed load gives empty lists instead of null.
    static const auto figures = Load<Figures>("figures");
    static const Figures none;
    return figures ? *figures : none;
}

template <class T> const T* Named(const std::vector<T>& list, std::string_view name) {
    const auto found = std::find_if(list.begin(), list.end(), [&](const T& entry) { return entry.Name == name; });
    return found == list.end() ? nullptr : &*found;
}

// Each part is brightest within 60 degrees of its own hue and fades over the next 60. Hue 90 with
// strength 0.75 and light 0.72 gives red 0.45, green 0.72 and blue 0.18.
Colour ColourOfHue(float degrees, float strength, float light) {
    const auto part = [&](float shift) {
        const float away = std::abs(std::remainder(degrees + shift, 360.0f)) / 60;
        return light * (1 - strength * std::clamp(away - 1, 0.0f, 1.0f));
    };
    return {part(0), part(-120), part(120)};
}

// How different two colours look from afar: 0 for the same, 3 for black and white.
float ColourDifference(const Colour& a, const Colour& b) {
    const float red = (a.R + b.R) / 2, r = a.R - b.R, g = a.G - b.G, blue = a.B - b.B;
    return std::sqrt((2 + red) * r * r + 4 * g * g + (3 - red) * blue * blue);
}
} // namespace

Kit KitFor(std::string key) {
    std::erase(key, ' ');
    const auto takes = [&](std::string_view ending) {
        if (!key.ends_with(ending)) return false;
        key.resize(key.size() - ending.size());
        return true;
    };
    // Endings come off the back in this order, so "x_away_2023_Test" loses all three.
    const bool isTest = takes("_Test"), isCup = takes("_2023"), isOther = takes(AwaySuffix);
    Kit kit;
    if (const Kit* known = Named(All().Kits, key))
        kit = *known;
    else {
        // For 1000, the shirt has hue 280, the trim 280 + 150 + 2, which is 72 on the circle, and
        // the pattern is 142 % 4 = 2.
        const uint32_t number = static_cast<uint32_t>(AnimationName(key).Hash);
        const float hue = static_cast<float>(number % 360);
        kit = {key, ColourOfHue(hue, 0.75f, 0.72f), ColourOfHue(hue + 150 + static_cast<float>(number / 360 % 60), 0.7f, 0.9f),
               ColourOfHue(hue, 0.75f, 0.58f), static_cast<int>(number / 7 % 4)};
    }
    if (isOther) {
        std::swap(kit.Shirt, kit.Trim);
        kit.Trousers = Shade(kit.Shirt, 0.85f);
    }
    if (isCup) kit.Pattern = (kit.Pattern + 2) % 4;
    if (const Kit* white = isTest ? Named(All().Kits, "white") : nullptr) {
        // A shirt close to white would vanish as trim on whites, so the kit's trim colour is kept
        // instead.
        const bool isPale = ColourDifference(kit.Shirt, white->Shirt) < SimilarColourLimit;
        kit = {key, white->Shirt, isPale ? kit.Trim : kit.Shirt, white->Trousers, 5};
    }
    return kit;
}

Face FindFace(std::string_view faceName) {
    const Face* face = Named(All().Faces, faceName);
    return face ? *face : All().Faces.empty() ? Face{"", {0.7f, 0.5f, 0.38f}, {0.1f, 0.08f, 0.06f}} : All().Faces.front();
}

std::string ChooseKitAgainst(const std::string& side, const std::string& other) {
    return ColourDifference(KitFor(CUtilities::ToLower(side)).Shirt, KitFor(CUtilities::ToLower(other)).Shirt) <
                   SimilarColourLimit
               ? side + AwaySuffix
               : side;
}
bool IsAwayKit(const std::string& kit) { return kit.ends_with(AwaySuffix); }
