// Makes the repeating texture of grass and pitch. The red channel has blades of grass, the green one soft patches, and the blue
// one cracks between plates of dried earth.
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

namespace {
constexpr int Size = 256;

float StableRandom(int x, int y, int seed) {
    uint32_t value = static_cast<uint32_t>(x) * 0x9E3779B1u ^ static_cast<uint32_t>(y) * 0x85EBCA77u ^
                     static_cast<uint32_t>(seed) * 0xC2B2AE3Du;
    value = (value ^ value >> 15) * 0x2C1B3C6Du;
    return static_cast<float>((value ^ value >> 13) >> 8) / 16777216.0f;
}
float Noise(Vec2 at, int cells, int seed) { // `at` is 0 to 1 across the texture
    at *= static_cast<float>(cells);
    const int x = static_cast<int>(at.x), y = static_cast<int>(at.y);
    const Vec2 in = at - Vec2(x, y);
    const auto value = [&](int dx, int dy) { return StableRandom((x + dx) % cells, (y + dy) % cells, seed); };
    return SmoothStep(SmoothStep(value(0, 0), value(1, 0), in.x), SmoothStep(value(0, 1), value(1, 1), in.x), in.y);
}
float CrackDistance(Vec2 at, int cells, int seed) { // distance from the nearest crack between two plates of earth
    at *= static_cast<float>(cells);
    const int x = static_cast<int>(at.x), y = static_cast<int>(at.y);
    float first = 9, second = 9;
    for (int dy = -1; dy <= 1; ++dy)
        for (int dx = -1; dx <= 1; ++dx) {
            const int cx = (x + dx + cells) % cells, cy = (y + dy + cells) % cells;
            const Vec2 plate(static_cast<float>(x + dx) + 0.1f + 0.8f * StableRandom(cx, cy, seed),
                             static_cast<float>(y + dy) + 0.1f + 0.8f * StableRandom(cx, cy, seed + 1));
            const float way = glm::distance(at, plate);
            second = std::min(second, std::max(first, way));
            first = std::min(first, way);
        }
    return second - first;
}

std::shared_ptr<void> MakeTurfTexture(const std::string&) {
    std::vector<float> blades(static_cast<size_t>(Size * Size), 0.0f);
    for (int i = 0; i < 9000; ++i) { // blades of grass: short strokes, some lighter and some darker
        const float x = StableRandom(i, 1, 3) * Size, y = StableRandom(i, 2, 3) * Size,
                    turn = (StableRandom(i, 3, 3) - 0.5f) * 2.4f, light = StableRandom(i, 4, 3) - 0.5f;
        for (int step = 0; step < 9; ++step) {
            const int px = static_cast<int>(x + std::sin(turn) * static_cast<float>(step) + Size) % Size,
                      py = static_cast<int>(y + std::cos(turn) * static_cast<float>(step) + Size) % Size;
            float& blade = blades[static_cast<size_t>(py * Size + px)];
            blade = Lerp(blade, light * (0.5f + 0.06f * static_cast<float>(step)), 0.7f);
        }
    }
    auto texture = std::make_shared<Texture>();
    texture->Width = texture->Height = Size;
    texture->Repeats = true;
    texture->Pixels().resize(blades.size() * 4);
    const auto byte = [](float value) { return static_cast<uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255); };
    for (int y = 0; y < Size; ++y)
        for (int x = 0; x < Size; ++x) {
            const Vec2 at = Vec2(x, y) / static_cast<float>(Size),
                       bent = glm::fract(at + 0.02f * Vec2(Noise(at, 16, 7), Noise(at, 16, 8)));
            const size_t place = static_cast<size_t>(y * Size + x);
            const float patches = Noise(at, 5, 1) * 0.5f + Noise(at, 13, 2) * 0.28f + Noise(at, 37, 3) * 0.22f;
            texture->Pixels()[place * 4] = byte(0.5f + blades[place]);
            texture->Pixels()[place * 4 + 1] = byte((patches - 0.5f) * 1.6f + 0.5f);
            texture->Pixels()[place * 4 + 2] = byte(CrackDistance(bent, 11, 5) * 2.5f);
            texture->Pixels()[place * 4 + 3] = 255;
        }
    return texture;
}
[[maybe_unused]] const bool isRegistered = Assets::AddGenerator(typeid(Texture), "textures/turf", MakeTurfTexture);
} // namespace
