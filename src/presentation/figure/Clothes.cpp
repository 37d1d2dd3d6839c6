#include "presentation/figure/Parts.h"

const std::vector<Bone>& ClothBones() {
    static const std::vector<Bone> bones{Bone::Hips, Bone::Spine, Bone::Chest, Bone::UpperChest, Bone::LeftShoulder, Bone::RightShoulder,
                                         Bone::LeftArm, Bone::RightArm, Bone::LeftForearm, Bone::RightForearm, Bone::LeftThigh,
                                         Bone::RightThigh, Bone::LeftShin, Bone::RightShin};
    return bones;
}

namespace {
float Soft(float from, float to, float value) {
    const float t = std::clamp((value - from) / (to - from), 0.0f, 1.0f);
    return t * t * (3 - 2 * t);
}

float Folds(const Vec3& p, float size) { // cloth pulls from the shoulders and gathers at the waist
    const float side = std::abs(p.x);
    return size * (std::sin(34 * (p.y + 0.5f * side) + 9 * p.z) * 0.6f + std::sin(21 * (p.y - 0.8f * side) - 14 * p.z + 1.3f) * 0.4f);
}

float ShirtDistance(const Vec3& p) {
    static const Lump drape{{0, 0.86f, -0.008f}, {0, 1.24f, -0.01f}, {0.184f, 0.06f, 0.136f}, {0.158f, 0.08f, 0.116f}};
    const float body = Union(TrunkDistance(p), ArmDistance(p), 0.045f);
    const float loose = 0.011f + 0.008f * Soft(0.2f, 0.3f, std::abs(p.x)); // sleeves stand off
    const float hips = Union(body - loose, LegDistance(p) - 0.024f - 0.5f * std::max(0.0f, 0.93f - p.y), 0.03f); // hangs over the thighs
    return Union(hips, drape(p), 0.05f) - Folds(p, 0.0035f) * Soft(1.5f, 1.35f, p.y);
}

float TrouserDistance(const Vec3& p) {
    static const Lump fall{{-0.1f, 0.8f, 0.004f}, {-0.108f, 0.07f, -0.012f}, {0.098f, 0.06f, 0.103f}, {0.071f, 0.04f, 0.082f}};
    const float legs = Union(TrunkDistance(p), LegDistance(p), 0.04f) - 0.011f;
    const Vec3 left(-std::abs(p.x), p.y, p.z);
    const float hidden = 0.016f * Soft(0.865f, 0.9f, p.y); // under the shirt
    return Union(legs, fall(left), 0.03f) + hidden - Folds(p, 0.003f) * Soft(0.95f, 0.8f, p.y) -
           0.004f * std::sin(p.y * 70) * Soft(0.24f, 0.1f, p.y);
}

Colour Over(const Colour& below, const Colour& above, float share) { return Lerp(below, above, std::clamp(share, 0.0f, 1.0f)); }
float Band(float value, float from, float to) { return Soft(from - 0.0015f, from + 0.0015f, value) * (1 - Soft(to - 0.0015f, to + 0.0015f, value)); }

Colour ShirtColour(const Kit& kit, const Vec3& p, const Vec3& normal) {
    Colour colour = kit.Shirt;
    const float side = std::abs(p.x);
    switch (kit.Pattern) {
    case 0: colour = Over(colour, kit.Trim, Soft(0.105f, 0.108f, side) * Soft(1.39f, 1.385f, p.y) * Soft(0.19f, 0.185f, side)); break;
    case 1: colour = Over(colour, kit.Trim, Soft(1.405f, 1.408f, p.y + 0.25f * std::max(0.0f, side - 0.12f))); break;
    case 2: colour = Over(colour, kit.Trim, Band(p.y, 1.21f, 1.25f) + Band(p.y, 1.275f, 1.287f)); break;
    default: colour = Over(colour, kit.Trim, Band(p.y - 0.9f * p.x, 1.12f, 1.2f) * Soft(0.0f, 0.02f, p.z)); break;
    }
    // the name of the sponsor and the badge are only hinted at
    colour = Over(colour, kit.Trousers, Band(p.y, 1.298f, 1.318f) * Band(p.x, -0.062f, 0.062f) * Soft(0.03f, 0.05f, p.z) * (std::sin(p.x * 420) > -0.2f ? 1.0f : 0.0f) * 0.9f);
    const Vec2 badge(p.x + 0.082f, (p.y - 1.372f) * 0.85f);
    colour = Over(colour, kit.Trim, Soft(0.017f, 0.0155f, glm::length(badge)) * Soft(0.0f, 0.02f, p.z));
    return colour;
}
} // namespace

FigurePart MakeClothes(const Kit& kit, bool hasLongSleeves) {
    FigurePart part;
    part.PictureSize = 512;
    part.Around = [](const Vec3& p) { return std::min({p.y > 0.86f ? ShirtDistance(p) : 1.0f, TrouserDistance(p), HeadDistance(p, 1, 1, 1)}); };
    const Binding binding = BoundTo(ClothBones());
    const Paint shirt = [kit](const Vec3& p, const Vec3& normal) { return ShirtColour(kit, p, normal); };
    const Paint trousers = [kit](const Vec3& p, const Vec3&) {
        return Over(kit.Trousers, kit.Trim, Band(std::abs(p.x) - 0.02f * (0.95f - p.y), 0.142f, 0.3f) * Band(p.z, -0.012f, 0.012f) * Soft(0.12f, 0.14f, p.y));
    };

    // Sleeves and legs come first: the left one is built, the right one is its mirror image.
    const Vec3 shoulder = PlaceOf(Bone::LeftArm), elbow = PlaceOf(Bone::LeftForearm), wrist = PlaceOf(Bone::LeftHand);
    const Vec3 upper = Normalised(elbow - shoulder), lower = Normalised(wrist - elbow);
    std::vector<Ring> sleeve;
    const auto addRing = [&](Vec3 centre, Vec3 along, float longest) {
        const Vec3 front = Normalised(Vec3(0, 0, 1) - along * along.z);
        sleeve.push_back({centre, Normalised(glm::cross(along, front)), front, along, 0, longest});
    };
    for (const float at : {-0.06f, -0.02f, 0.02f, 0.06f, 0.1f, 0.14f}) addRing(shoulder + upper * at, upper, 0.085f);
    if (hasLongSleeves) {
        for (const float at : {0.2f, 0.25f}) addRing(shoulder + upper * at, upper, 0.08f);
        addRing(elbow, Normalised(upper + lower), 0.08f);
        for (const float at : {0.05f, 0.12f, 0.19f, 0.235f}) addRing(elbow + lower * at, lower, 0.08f);
    } else
        addRing(shoulder + upper * 0.175f, upper, 0.085f);
    part.Surface.Loft(ShirtDistance, sleeve, Around(10), binding, {0.52f, 0.02f, 0.22f, 0.46f}, shirt);

    std::vector<Ring> leg;
    for (const float y : {0.92f, 0.86f, 0.77f, 0.67f, 0.58f, 0.53f, 0.48f, 0.42f, 0.3f, 0.17f, 0.06f}) {
        const float t = std::clamp((0.93f - y) / 0.85f, 0.0f, 1.0f);
        leg.push_back({{-0.094f - 0.013f * t, y, 0.002f - 0.012f * t}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, 0, y > 0.8f ? 0.092f : 0.11f});
    }
    part.Surface.Loft(TrouserDistance, leg, Around(11), binding, {0.02f, 0.52f, 0.46f, 0.46f}, trousers);
    part.Surface.AddOtherSide();

    std::vector<Ring> seat;
    for (const float tilt : {-75.0f, -45.0f, -18.0f}) seat.push_back({{0, 0.93f, -0.005f}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, tilt, 0.17f});
    seat.push_back({{0, 0.97f, -0.005f}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, 0, 0.25f});
    seat.push_back({{0, 1.03f, -0.005f}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, 0, 0.25f});
    part.Surface.Loft(TrouserDistance, seat, Around(16), binding, {0.52f, 0.52f, 0.46f, 0.2f}, trousers);

    std::vector<Ring> trunk;
    for (const float y : {0.87f, 0.93f, 1.0f, 1.07f, 1.14f, 1.21f, 1.27f, 1.325f, 1.37f})
        trunk.push_back({{0, y, -0.012f}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, 0, 0.215f});
    for (const float tilt : {15.0f, 30.0f, 43.0f, 55.0f, 67.0f})
        trunk.push_back({{0, 1.372f, -0.022f}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, tilt, 0.25f});
    std::vector<float> directions; // close together where the shoulders are narrow ridges
    for (const float side : {-90.0f, 90.0f})
        for (const float away : {0.0f, 26.0f, 50.0f, 68.0f, 80.0f, 90.0f, 100.0f, 112.0f, 130.0f, 154.0f}) directions.push_back(side + away);
    directions.push_back(270);
    part.Surface.Loft(ShirtDistance, trunk, directions, binding, {0.02f, 0.02f, 0.46f, 0.46f}, shirt);

    // The collar stands around the neck and opens in front.
    const Distance neck = [](const Vec3& p) { return HeadDistance(p, 1, 1, 1) - 0.011f - 0.25f * std::max(0.0f, 1.525f - p.y); };
    std::vector<Ring> collar;
    for (const float rise : {0.0f, 0.022f, 0.04f}) {
        const Vec3 front(0, -0.45f, 0.893f), up(0, 0.893f, 0.45f);
        collar.push_back({Vec3(0, 1.487f, -0.025f) + up * rise, {1, 0, 0}, front, up, 0, 0.12f});
    }
    part.Surface.Loft(neck, collar, Around(14), BoundTo(std::vector<Bone>{Bone::UpperChest, Bone::Neck}), {0.78f, 0.02f, 0.2f, 0.1f},
                      [kit](const Vec3& p, const Vec3&) { return Over(kit.Trim, kit.Shirt, Band(p.x, -0.006f, 0.006f) * Soft(0, 0.02f, p.z)); });
    return part;
}

FigurePart MakeNumber(int number, const Colour& digits, const Colour& edge) {
    // Each digit is drawn with strokes in a box of 2 by 4.
    using Strokes = std::vector<std::vector<Vec2>>;
    static const std::array<Strokes, 10> shapes{{
        {{{0, 0.5f}, {0.5f, 0}, {1.5f, 0}, {2, 0.5f}, {2, 3.5f}, {1.5f, 4}, {0.5f, 4}, {0, 3.5f}, {0, 0.5f}}},
        {{{0.4f, 3.3f}, {1.1f, 4}, {1.1f, 0}}, {{0.4f, 0}, {1.8f, 0}}},
        {{{0, 3.4f}, {0.5f, 4}, {1.5f, 4}, {2, 3.5f}, {2, 2.6f}, {0, 0}, {2, 0}}},
        {{{0, 3.5f}, {0.5f, 4}, {1.5f, 4}, {2, 3.5f}, {2, 2.6f}, {1.4f, 2.1f}, {0.8f, 2.1f}}, {{1.4f, 2.1f}, {2, 1.6f}, {2, 0.5f}, {1.5f, 0}, {0.5f, 0}, {0, 0.5f}}},
        {{{1.5f, 0}, {1.5f, 4}, {0, 1.2f}, {2, 1.2f}}},
        {{{1.9f, 4}, {0.1f, 4}, {0, 2.3f}, {1.4f, 2.4f}, {2, 1.9f}, {2, 0.5f}, {1.5f, 0}, {0.5f, 0}, {0, 0.4f}}},
        {{{1.9f, 3.6f}, {1.5f, 4}, {0.5f, 4}, {0, 3.4f}, {0, 0.5f}, {0.5f, 0}, {1.5f, 0}, {2, 0.5f}, {2, 1.7f}, {1.5f, 2.2f}, {0.5f, 2.2f}, {0, 1.7f}}},
        {{{0, 4}, {2, 4}, {0.8f, 0}}},
        {{{0.5f, 2.1f}, {0, 2.6f}, {0, 3.5f}, {0.5f, 4}, {1.5f, 4}, {2, 3.5f}, {2, 2.6f}, {1.5f, 2.1f}, {0.5f, 2.1f}, {0, 1.6f}, {0, 0.5f}, {0.5f, 0}, {1.5f, 0}, {2, 0.5f}, {2, 1.6f}, {1.5f, 2.1f}}},
        {{{0.1f, 0.4f}, {0.5f, 0}, {1.5f, 0}, {2, 0.6f}, {2, 3.5f}, {1.5f, 4}, {0.5f, 4}, {0, 3.5f}, {0, 2.3f}, {0.5f, 1.8f}, {1.5f, 1.8f}, {2, 2.3f}}},
    }};
    const std::string text = std::to_string(std::abs(number) % 100);
    const Paint paint = [=](const Vec3& p, const Vec3&) {
        constexpr float unit = 0.038f, step = 0.112f;
        float nearest = 1;
        for (size_t i = 0; i < text.size(); ++i) {
            const float left = -(static_cast<float>(text.size()) * step - 0.036f) / 2 + static_cast<float>(i) * step;
            const Vec2 place((p.x - left) / unit, (p.y - 1.195f) / unit);
            for (const auto& stroke : shapes[static_cast<size_t>(text[i] - '0')]) {
                for (size_t corner = 0; corner + 1 < stroke.size(); ++corner) {
                    const Vec2 way = stroke[corner + 1] - stroke[corner], from = place - stroke[corner];
                    const float t = std::clamp(glm::dot(from, way) / glm::dot(way, way), 0.0f, 1.0f);
                    nearest = std::min(nearest, glm::length(from - way * t));
                }
            }
        }
        Colour colour = Over(edge, digits, Soft(0.36f, 0.3f, nearest));
        colour.A = Soft(0.52f, 0.46f, nearest);
        return colour;
    };
    FigurePart part;
    part.PictureSize = 128;
    const Distance above = [](const Vec3& p) { return ShirtDistance(p) - 0.004f; };
    std::vector<Ring> rings;
    for (const float y : {1.375f, 1.34f, 1.3f, 1.26f, 1.22f, 1.17f}) rings.push_back({{0, y, -0.012f}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, 0, 0.2f});
    std::vector<float> directions;
    for (int i = 0; i <= 8; ++i) directions.push_back(-146 + 14.0f * static_cast<float>(i));
    part.Surface.Loft(above, rings, directions, BoundTo(ClothBones()), {0, 0, 1, 1}, paint);
    return part;
}

FigurePart MakeArmband(const Colour& main) {
    FigurePart part;
    part.PictureSize = 16;
    const Vec3 shoulder = PlaceOf(Bone::LeftArm), way = Normalised(PlaceOf(Bone::LeftForearm) - shoulder);
    const Vec3 front = Normalised(Vec3(0, 0, 1) - way * way.z);
    std::vector<Ring> rings;
    for (const float at : {0.1f, 0.135f}) rings.push_back({shoulder + way * at, Normalised(glm::cross(way, front)), front, way, 0, 0.1f});
    part.Surface.Loft([](const Vec3& p) { return ShirtDistance(p) - 0.004f; }, rings, Around(10), BoundTo(ClothBones()), {0, 0, 1, 1},
                      [=](const Vec3&, const Vec3&) { return main; });
    return part;
}
