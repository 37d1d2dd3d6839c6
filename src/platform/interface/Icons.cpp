// Draws icons as white sprites, such as "Icons/back", from the lines and shapes in assets/icons.xml. The tint of a `Picture`
// colours them.
#include <charconv>

#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/BackgroundTexturePainter.h"

// A path in a square of 100 units, with y up: "M 20 50 L 80 50 80 20 Z". Q and C are curves, "O 50 50 30" is a circle, and "O 50
// 50 30 -90 90" an arc, clockwise from the top.
struct IconShape {
    std::string Path;
    float Width = 0;   // width of the line; 0 fills the shape
    bool Cuts = false; // cuts the shape out of the earlier ones
};
struct Icon {
    std::vector<IconShape> Shapes;
};
struct VectorIconsFile {
    std::map<std::string, Icon> Icons;
};
DESCRIBE(IconShape, Path, Width, Cuts)
DESCRIBE(Icon, Shapes)
DESCRIBE(VectorIconsFile, Icons)

namespace {
constexpr int IconSize = 128;
using Line = std::vector<Vec2>;

class IconPathReader {
public:
    explicit IconPathReader(std::string_view text) : Remaining(text) {}
    std::vector<Line> Read() {
        char command = 0;
        while (SkipSpaces()) {
            if (std::isalpha(static_cast<unsigned char>(Remaining.front()))) {
                command = Remaining.front();
                Remaining.remove_prefix(1);
                if (command == 'Z' && !Lines.empty() && !Lines.back().empty()) Lines.back().push_back(Lines.back().front());
            } else if (!ReadPathCommand(command))
                return {}; // a path with an error draws nothing
        }
        return std::move(Lines);
    }

private:
    std::string_view Remaining;
    std::vector<Line> Lines;

    bool SkipSpaces() {
        while (!Remaining.empty() && (Remaining.front() == ' ' || Remaining.front() == ',' || Remaining.front() == '\n'))
            Remaining.remove_prefix(1);
        return !Remaining.empty();
    }
    std::optional<float> Number() {
        float value = 0;
        if (!SkipSpaces()) return {};
        const auto [end, error] = std::from_chars(Remaining.data(), Remaining.data() + Remaining.size(), value);
        if (error != std::errc()) return {};
        Remaining.remove_prefix(static_cast<size_t>(end - Remaining.data()));
        return value;
    }
    bool ReadPathCommand(char command) {
        const size_t count = command == 'M' || command == 'L' ? 2
                             : command == 'Q'                 ? 4
                             : command == 'C'                 ? 6
                             : command == 'O'                 ? 3
                                                              : 0;
        std::array<float, 6> v{};
        if (count == 0) return false;
        for (size_t i = 0; i < count; ++i) {
            const auto number = Number();
            if (!number) return false;
            v[i] = *number;
        }
        if (command == 'M') Lines.push_back({{v[0], v[1]}});
        if (command == 'O') {
            const float from = Number().value_or(0), to = Number().value_or(360);
            Lines.emplace_back();
            for (int i = 0; i <= 48; ++i) {
                const float turn = Lerp(from, to, static_cast<float>(i) / 48) / 57.29578f;
                Lines.back().push_back(Vec2(v[0], v[1]) + v[2] * Vec2(std::sin(turn), std::cos(turn)));
            }
        }
        if (command == 'M' || command == 'O') return true;
        if (Lines.empty()) return false;
        Line& line = Lines.back();
        const Vec2 a = line.back(), b(v[0], v[1]), c(v[2], v[3]), d(v[4], v[5]);
        if (command == 'L') line.push_back(b);
        for (int i = 1; i <= 16 && command != 'L'; ++i) {
            const float t = static_cast<float>(i) / 16, u = 1 - t;
            line.push_back(command == 'Q' ? u * u * a + 2 * u * t * b + t * t * c
                                          : u * u * u * a + 3 * u * u * t * b + 3 * u * t * t * c + t * t * t * d);
        }
        return true;
    }
};

// The share of the pixel around `at` that the shape covers, for smooth edges.
float CoverageAt(const std::vector<Line>& lines, float width, Vec2 at) {
    float nearest = 1e6f;
    bool isInside = false;
    for (const Line& line : lines)
        for (size_t i = 0; i + (width > 0 ? 1 : 0) < line.size(); ++i) {
            const Vec2 a = line[i], b = line[(i + 1) % line.size()], way = b - a;
            const float part = std::clamp(glm::dot(at - a, way) / std::max(0.0001f, glm::dot(way, way)), 0.0f, 1.0f);
            nearest = std::min(nearest, glm::distance(at, a + way * part));
            if ((a.y > at.y) != (b.y > at.y) && at.x < a.x + way.x * (at.y - a.y) / way.y) isInside = !isInside;
        }
    const float beyond = width > 0 ? nearest - width / 2 : isInside ? -nearest : nearest;
    return std::clamp(0.5f - beyond * IconSize / 100, 0.0f, 1.0f);
}

SlicedWork<Texture::Bytes> DrawIcon(const Icon& icon) {
    std::vector<float> alpha(static_cast<size_t>(IconSize) * IconSize, 0);
    for (const IconShape& shape : icon.Shapes) {
        const auto lines = IconPathReader(shape.Path).Read();
        for (int i = 0; i < IconSize * IconSize; ++i) {
            if (i % IconSize == 0) co_await Yield();
            const Vec2 at(static_cast<float>(i % IconSize) + 0.5f, static_cast<float>(i / IconSize) + 0.5f);
            const float covered = CoverageAt(lines, shape.Width, at * (100.0f / IconSize));
            float& there = alpha[static_cast<size_t>(i)];
            there = shape.Cuts ? there * (1 - covered) : std::max(there, covered);
        }
    }
    Texture::Bytes bytes(alpha.size() * 4, 255);
    for (size_t i = 0; i < alpha.size(); ++i) bytes[i * 4 + 3] = static_cast<uint8_t>(alpha[i] * 255 + 0.5f);
    co_return bytes;
}

std::shared_ptr<void> DrawIconSprite(const std::string& path) {
    const auto book = Load<VectorIconsFile>("icons");
    if (!book) return nullptr;
    const auto icon = book->Icons.find(path.substr(path.find('/') + 1));
    if (icon == book->Icons.end()) return nullptr;
    auto sprite = std::make_shared<Sprite>();
    sprite->Picture = BackgroundTexturePainter::Begin(IconSize, IconSize, [icon = icon->second] { return DrawIcon(icon); });
    sprite->TextureRegion = {0, 0, IconSize, IconSize};
    return sprite;
}
[[maybe_unused]] const bool RegistersIconGenerator = Assets::AddGenerator(typeid(Sprite), "Icons/", DrawIconSprite);
} // namespace
