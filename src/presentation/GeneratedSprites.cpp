// Makes sprites that have no image file of their own: flags from the shapes in resources/flags.xml ("Country/Flags/India"), the
// faces of players, and the picture for a missing photo.
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

namespace {
// One layer of a flag. FlagColourAt reads it as another flag if Flag is set, else as a star if
// Rays is above 0, a disc if Radius is above 0, or a polygon.
struct ShapeOnFlag {
    Colour Tint;
    // Corners of the polygon as x, y, x, y and so on; x runs to 1.5 and y to 1 across the flag.
    // With Flag set, they are x, y, width and height of the inner flag.
    std::vector<float> Points;
    Vec2 Centre{0};
    // Cut is the notch's distance from the centre divided by Radius, and Turn is given in degrees.
    float Radius = 0, Cut = 0.4f, Turn = 0;
    int Rays = 0;
    std::string Flag;
};
struct Flag {
    std::string Name;
    std::vector<ShapeOnFlag> Shapes;
};
struct CountryFlagsFile {
    std::vector<Flag> Flags;
    // Returns a pointer into Flags, so whoever keeps it must keep the file's object too, as
    // MakeFlagSprite does.
    const Flag* Find(std::string_view name) const {
        const auto found = std::ranges::find(Flags, name, &Flag::Name);
        return found == Flags.end() ? nullptr : &*found;
    }
};
DESCRIBE(ShapeOnFlag, Tint, Points, Centre, Radius, Cut, Turn, Rays, Flag)
DESCRIBE(Flag, Name, Shapes)
DESCRIBE(CountryFlagsFile, Flags)

constexpr float FlagWidth = 1.5f; // width of a flag whose height is 1

// Flips the answer at each edge crossed on the way from the point towards larger x.
bool IsInsidePolygon(const std::vector<float>& points, Vec2 at) {
    bool isInside = false;
    for (size_t i = 0, j = points.size() - 2; i + 1 < points.size(); j = i, i += 2) {
        const Vec2 a(points[i], points[i + 1]), b(points[j], points[j + 1]);
        // For the edge from (0, 0) to (1, 1) and the point (0.2, 0.5), the edge is met at x = 0.5,
        // which is larger than 0.2, so it counts. Level edges fail the first test, which also
        // rules out a division by zero.
        if ((a.y > at.y) != (b.y > at.y) && at.x < (b.x - a.x) * (at.y - a.y) / (b.y - a.y) + a.x) isInside = !isInside;
    }
    return isInside;
}

// A star is symmetrical, so the point is mirrored into one half of one ray. There, only the edge from the tip of the ray to the
// notch has to be checked.
bool IsInStar(const ShapeOnFlag& star, Vec2 from) {
    // Nothing outside the circle through the tips can belong to the star, so the trigonometry is
    // spared there.
    if (glm::length(from) > star.Radius) return false;
    const float ray = 6.2831853f / static_cast<float>(star.Rays);
    // The remainder is the signed angle to the nearest tip, and its size is the mirrored angle.
    // With five rays of 72 degrees each, 100 degrees becomes 28.
    const float angle = std::abs(std::remainder(std::atan2(from.x, -from.y) - star.Turn * 0.0174533f, ray));
    const Vec2 at = glm::length(from) * Vec2(std::cos(angle), std::sin(angle));
    const Vec2 tip(star.Radius, 0), notch = star.Radius * star.Cut * Vec2(std::cos(ray / 2), std::sin(ray / 2));
    return (notch.x - tip.x) * (at.y - tip.y) - (notch.y - tip.y) * (at.x - tip.x) >= 0;
}

// Returns the address of the Tint of the topmost shape at this point, or null where there is none.
// Draw compares these addresses to tell shapes apart, so a copy of the colour would not do.
const Colour* FlagColourAt(const CountryFlagsFile& flags, const Flag& flag, Vec2 at) {
    for (auto shape = flag.Shapes.rbegin(); shape != flag.Shapes.rend(); ++shape) {
        if (!shape->Flag.empty()) {
            // Turns the point into shares of the inner flag's place. With the place 0, 0, 0.75,
            // 0.5 the point (0.375, 0.25) gives (0.5, 0.5), which is then looked up as (0.75,
            // 0.5), the middle of the inner flag.
            const Vec2 within((at.x - shape->Points.at(0)) / shape->Points.at(2),
                              (at.y - shape->Points.at(1)) / shape->Points.at(3));
            const Flag* other = flags.Find(shape->Flag);
            if (!other || std::min(within.x, within.y) < 0 || std::max(within.x, within.y) > 1) continue;
            if (const Colour* colour = FlagColourAt(flags, *other, {within.x * FlagWidth, within.y})) return colour;
        } else if (shape->Rays > 0     ? IsInStar(*shape, at - shape->Centre)
                   : shape->Radius > 0 ? glm::length(at - shape->Centre) <= shape->Radius
                                       : !shape->Points.empty() && IsInsidePolygon(shape->Points, at))
            return &shape->Tint;
    }
    return nullptr;
}

// The ratio equals FlagWidth, so a pixel covers a square piece of the flag.
constexpr int Columns = 240, Rows = 160; // size of a flag's image in pixels

// Looks up the colour at the corners of all pixels first, then takes nine samples only where the
// corners of a pixel disagree.
Texture::Bytes Draw(const CountryFlagsFile& book, const Flag& flag) {
    constexpr int columns = Columns, rows = Rows;
    const auto at = [&](float column, float row) { return FlagColourAt(book, flag, {column / columns * FlagWidth, row / rows}); };
    // One corner more than pixels in each direction: 241 by 161. Neighbouring pixels share
    // corners, so this needs about one lookup for each pixel.
    std::vector<const Colour*> corners;
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column)
            corners.push_back(at(static_cast<float>(column), static_cast<float>(row)));
    constexpr int Fine = 3; // samples in each direction for a pixel on the border between colours; others need only one
    std::vector<uint8_t> pixels;
    for (int row = rows - 1; row >= 0; --row)
        for (int column = 0; column < columns; ++column) {
            // A row of corners has columns + 1 entries, so that offset leads to the same column in
            // the next row.
            const auto corner = corners.begin() + row * (columns + 1) + column;
            // Two shapes of equal colour still have different addresses; their border merely gets
            // the finer sampling.
            const bool isPlain = corner[0] == corner[1] && corner[0] == corner[columns + 1] && corner[0] == corner[columns + 2];
            Vec4 sum(0);
            const auto add = [&](const Colour* colour, float samples) {
                if (colour) sum += samples * Vec4(colour->R, colour->G, colour->B, 1);
            };
            // Counts the one colour nine times, so that the averaging below works alike for both
            // kinds of pixel.
            if (isPlain) add(corner[0], Fine * Fine);
            for (int sample = 0; !isPlain && sample < Fine * Fine; ++sample) {
                const auto place = [&](int cell, int within) {
                    return static_cast<float>(cell) + (static_cast<float>(within) + 0.5f) / Fine;
                };
                add(at(place(column, sample % Fine), place(row, sample / Fine)), 1);
            }
            // Dividing by the covered samples keeps the full colour at an edge, while alpha shows
            // the coverage: 3 of 9 samples give 85. An empty pixel divides by 1 and stays zero.
            const float covered = std::max(sum.w, 1.0f);
            for (const float part : {sum.x / covered, sum.y / covered, sum.z / covered, sum.w / (Fine * Fine)})
                pixels.push_back(static_cast<uint8_t>(part * 255 + 0.5f));
        }
    return pixels;
}

std::shared_ptr<void> MakeFlagSprite(const std::string& path) {
    const auto book = Load<CountryFlagsFile>("flags");
    const Flag* flag = book ? book->Find(path.substr(path.rfind('/') + 1)) : nullptr;
    if (!flag) return nullptr;
    auto sprite = std::make_shared<Sprite>();
    // The painting may run after this function has returned. The captured book keeps alive the
    // flag that the plain pointer refers to.
    sprite->Picture = Texture::PaintedOnDemand(Columns, Rows, [book, flag] { return Draw(*book, *flag); });
    sprite->TextureRegion = {0, 0, Columns, Rows};
    return sprite;
}
// Cuts a face such as "Faces/head_asian_01/cap_02" out of the head's image, which shows it bare, in a cap and in a hat.
std::shared_ptr<void> CropFaceSprite(const std::string& path) {
    const size_t end = path.rfind('/');
    // The 6 is the length of "Faces/". For "Faces/head_asian_01/cap_02" the part between the
    // slashes is head_asian_01.
    const auto all = Load<Sprite>("Pictures/faces/" + path.substr(6, end - 6));
    if (!all) return nullptr;
    // The image holds three squares side by side, each as wide as the image is high. With a height
    // of 128, cap_02 starts at x = 256; an ending other than cap_01 or cap_02 gives the first
    // square.
    const float side = all->TextureRegion.Height, place = path.ends_with("cap_01") ? 1 : path.ends_with("cap_02") ? 2 : 0;
    // Changes a copy, so the region of the loaded sprite stays whole for the other faces cut from
    // it.
    auto face = std::make_shared<Sprite>(*all);
    face->TextureRegion = {side * place, 0, side, side};
    return face;
}
std::shared_ptr<void> MakeMissingPhoto(const std::string&) { return Load<Sprite>("Icons/person"); }

// Runs during static initialisation for its effect alone; the chain stops at the first
// registration that returns false.
[[maybe_unused]] const bool areRegistered = Assets::AddGenerator(typeid(Sprite), "Country/Flags/", MakeFlagSprite) &&
                                            Assets::AddGenerator(typeid(Sprite), "Country/TeamSelection/", MakeFlagSprite) &&
                                            Assets::AddGenerator(typeid(Sprite), "Faces/", CropFaceSprite) &&
                                            Assets::AddGenerator(typeid(Sprite), "Photo-Missing", MakeMissingPhoto);
} // namespace
