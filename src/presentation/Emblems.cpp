// Pictures made of flat shapes: flags ("Country/Flags/India", "Country/TeamSelection/India") from resources/flags.xml, and white
// signs for buttons ("Icons/home") from resources/icons.xml.
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

namespace {
// One shape of a flag or sign. ColourAt decides what it is by the first field that is set, in this
// order: Flag for another flag, Rays for a star, Thick for a line, Radius for a disc, and
// otherwise Points as the corners of a polygon.
struct FlagShape {
    Colour Tint;
    // Pairs of x and y. For a shape that names another flag, the four numbers are instead x, y,
    // width and height of the place which that flag fills.
    std::vector<float> Points;
    Vec2 Centre{0};
    // Cut places the notches of a star, as a share of Radius from the centre. Turn is in degrees.
    float Radius = 0, Cut = 0.4f, Turn = 0;
    int Rays = 0;
    float Thick = 0; // a line through the points, rather than what they enclose
    std::string Flag;
};
struct Flag {
    std::string Name;
    std::vector<FlagShape> Shapes;
};
struct FlagBook {
    std::vector<Flag> Flags, Icons;
    // Flags are searched before Icons, so a name in both lists gives the flag. The result points
    // into the book and must not outlive it.
    const Flag* Find(std::string_view name) const {
        for (const auto* list : {&Flags, &Icons})
            if (const auto found = std::ranges::find(*list, name, &Flag::Name); found != list->end()) return &*found;
        return nullptr;
    }
};
DESCRIBE(FlagShape, Tint, Points, Centre, Radius, Cut, Turn, Rays, Thick, Flag)
DESCRIBE(Flag, Name, Shapes)
DESCRIBE(FlagBook, Flags, Icons)

constexpr float Width = 1.5f; // of a flag whose height is 1

// Counts the edges that lie at larger x on the same height as the point: an odd number means
// inside. The first edge joins the last corner to the first one. With no points the loop does not
// start, although the subtraction wraps around.
bool IsInside(const std::vector<float>& points, Vec2 at) {
    bool isInside = false;
    for (size_t i = 0, j = points.size() - 2; i + 1 < points.size(); j = i, i += 2) {
        const Vec2 a(points[i], points[i + 1]), b(points[j], points[j + 1]);
        // The first test passes only if a.y and b.y differ, so the division is never by zero and
        // level edges are skipped.
        if ((a.y > at.y) != (b.y > at.y) && at.x < (b.x - a.x) * (at.y - a.y) / (b.y - a.y) + a.x) isInside = !isInside;
    }
    return isInside;
}

// Measures the distance to each stretch between neighbouring points. The last point is not joined
// to the first, and the ends are round because the distance is to the nearest point.
bool IsOnLine(const FlagShape& line, Vec2 at) {
    for (size_t i = 0; i + 3 < line.Points.size(); i += 2) {
        const Vec2 from(line.Points[i], line.Points[i + 1]), way = Vec2(line.Points[i + 2], line.Points[i + 3]) - from;
        // The lower limit keeps two equal points from dividing by zero; the clamp holds the
        // nearest point within the stretch.
        const float along = std::clamp(glm::dot(at - from, way) / std::max(glm::dot(way, way), 1e-6f), 0.0f, 1.0f);
        if (glm::length(at - from - along * way) <= line.Thick / 2) return true;
    }
    return false;
}

bool IsInStar(const FlagShape& star, Vec2 from) { // folded into half a ray, below the line from its tip to the notch
    const float ray = 6.2831853f / static_cast<float>(star.Rays);
    // Angles start at the direction of smaller y, where the tip of an unturned star lies. With
    // five rays a ray spans 72 degrees, so a point at 50 degrees becomes -22 and then 22.
    const float angle = std::abs(std::remainder(std::atan2(from.x, -from.y) - star.Turn * 0.0174533f, ray));
    const Vec2 at = glm::length(from) * Vec2(std::cos(angle), std::sin(angle));
    const Vec2 tip(star.Radius, 0), notch = star.Radius * star.Cut * Vec2(std::cos(ray / 2), std::sin(ray / 2));
    return (notch.x - tip.x) * (at.y - tip.y) - (notch.y - tip.y) * (at.x - tip.x) >= 0;
}

// Goes from the last shape to the first, because later shapes lie on top. An empty result means
// that nothing is painted here.
std::optional<Colour> ColourAt(const FlagBook& book, const Flag& flag, Vec2 at) {
    for (auto shape = flag.Shapes.rbegin(); shape != flag.Shapes.rend(); ++shape) {
        if (!shape->Flag.empty()) {
            const Vec2 within((at.x - shape->Points.at(0)) / shape->Points.at(2),
                              (at.y - shape->Points.at(1)) / shape->Points.at(3));
            const Flag* other = book.Find(shape->Flag);
            if (!other || std::min(within.x, within.y) < 0 || std::max(within.x, within.y) > 1) continue;
            // A place left empty by the inner flag falls through to the shapes below it. The inner
            // flag is measured as 1.5 wide, even inside a square icon.
            if (const auto colour = ColourAt(book, *other, {within.x * Width, within.y})) return colour;
        } else if (shape->Rays > 0     ? IsInStar(*shape, at - shape->Centre)
                   : shape->Thick > 0  ? IsOnLine(*shape, at)
                   : shape->Radius > 0 ? glm::length(at - shape->Centre) <= shape->Radius
                                       : !shape->Points.empty() && IsInside(shape->Points, at))
            return shape->Tint.A > 0 ? std::optional(shape->Tint) : std::nullopt; // without colour: a hole
    }
    return {};
}

std::shared_ptr<void> Draw(const char* bookName, const std::string& path, float width, int columns, int rows) {
    const auto book = Load<FlagBook>(bookName);
    // Without a slash, rfind gives npos and adding 1 makes 0, so a bare name such as "person" is
    // used whole.
    const Flag* flag = book ? book->Find(path.substr(path.rfind('/') + 1)) : nullptr;
    if (!flag) return nullptr;
    constexpr int Fine = 3;
    std::vector<uint8_t> pixels;
    for (int row = rows - 1; row >= 0; --row)
        for (int column = 0; column < columns; ++column) {
            Vec4 sum(0);
            for (int sample = 0; sample < Fine * Fine; ++sample) {
                const auto place = [&](int cell, int within, int all) {
                    // Three samples in each direction lie at 1/6, 3/6 and 5/6 of the pixel.
                    return (static_cast<float>(cell) + (static_cast<float>(within) + 0.5f) / Fine) / static_cast<float>(all);
                };
                const Vec2 at(place(column, sample % Fine, columns) * width, place(row, sample / Fine, rows));
                if (const auto colour = ColourAt(*book, *flag, at)) sum += Vec4(colour->R, colour->G, colour->B, 1);
            }
            // The colour is divided by the covered samples only, so edges do not darken; just the
            // alpha falls. With 6 of 9 samples covered it is 170. The minimum of 1 avoids dividing
            // by zero in an empty pixel.
            const float covered = std::max(sum.w, 1.0f);
            for (const float part : {sum.x / covered, sum.y / covered, sum.z / covered, sum.w / (Fine * Fine)})
                pixels.push_back(static_cast<uint8_t>(part * 255 + 0.5f));
        }
    auto sprite = std::make_shared<Sprite>();
    sprite->Picture = Texture::FromBytes(columns, rows, pixels);
    sprite->Part = {0, 0, static_cast<float>(columns), static_cast<float>(rows)};
    return sprite;
}
std::shared_ptr<void> MakeFlag(const std::string& path) { return Draw("flags", path, Width, 240, 160); }
std::shared_ptr<void> MakeIcon(const std::string& path) { return Draw("icons", path, 1, 128, 128); }
std::shared_ptr<void> MakeMissingPhoto(const std::string&) { return MakeIcon("person"); }

// Registers the makers while the program's static objects are set up. A false result would keep
// the makers after it from being added.
[[maybe_unused]] const bool areMade = Assets::AddMaker(typeid(Sprite), "Country/Flags/", MakeFlag) &&
                                      Assets::AddMaker(typeid(Sprite), "Country/TeamSelection/", MakeFlag) &&
                                      Assets::AddMaker(typeid(Sprite), "Icons/", MakeIcon) &&
                                      Assets::AddMaker(typeid(Sprite), "Photo-Missing", MakeMissingPhoto);
} // namespace
