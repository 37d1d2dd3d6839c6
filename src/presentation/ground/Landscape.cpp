#include "presentation/ground/GroundMeshes.h"
#include "presentation/ground/GroundPlan.h"

namespace {
// A number from 0 to 1 that depends only on the arguments. So a ground always looks the same, and the match's random numbers stay
// untouched.
float StableRandom(int a, int b, int c = 0) {
    uint32_t value =
        static_cast<uint32_t>(a) * 0x9E3779B1u ^ static_cast<uint32_t>(b) * 0x85EBCA77u ^ static_cast<uint32_t>(c) * 0xC2B2AE3Du;
    value = (value ^ value >> 15) * 0x2C1B3C6Du;
    value = (value ^ value >> 12) * 0x297A2D39u;
    return static_cast<float>((value ^ value >> 15) >> 8) / 16777216.0f;
}

// height of a range of hills, 0 to 1; it ends at the height where it began, because the hills surround the ground
float RelativeRidgeHeight(float turn, float rough, int seed) {
    float height = 0, share = 0.5f, sum = 0;
    for (int octave = 0; octave < 5; ++octave) {
        const int steps = 5 << octave;
        const float at = turn * static_cast<float>(steps), in = at - std::floor(at);
        const int cell = static_cast<int>(std::floor(at)) % steps;
        height += share * SmoothStep(StableRandom(cell, octave, seed), StableRandom((cell + 1) % steps, octave, seed), in);
        sum += share;
        share *= rough;
    }
    return height / sum;
}
} // namespace

// Fields, parks or streets around the ground, in irregular patches.
void GroundMeshes::AddSurroundingLand(const GroundPlan& plan) {
    constexpr std::array<float, 10> rings{0, 145, 170, 200, 240, 290, 360, 460, 620, 980};
    constexpr int pieces = 72;
    const auto at = [&](int piece, size_t ring) {
        const float distance =
            ring == 0 ? plan.Boards + 3.5f
                      : rings[ring] * (ring < 2 || ring + 1 == rings.size()
                                           ? 1
                                           : 0.94f + 0.12f * StableRandom(piece % pieces, static_cast<int>(ring), 5));
        return PointAtAngle(360.0f * static_cast<float>(piece) / pieces, distance, ring == 0 ? -0.05f : -0.3f);
    };
    for (int i = 0; i < pieces; ++i)
        for (size_t ring = 0; ring + 1 < rings.size(); ++ring) {
            const float chance = StableRandom(i / 2, static_cast<int>(ring), 8),
                        angle = 360.0f * (static_cast<float>(i) + 0.5f) / pieces;
            const bool isWater =
                plan.Water.Distance > 0 && rings[ring] >= plan.Water.Distance && angle > plan.Water.From && angle < plan.Water.To;
            const Colour look = isWater    ? plan.Water.Tint
                                : ring < 2 ? plan.Around
                                           : Shaded(chance < plan.Parks ? plan.Park : plan.Around,
                                                    0.88f + 0.24f * StableRandom(i, static_cast<int>(ring), 2));
            Landscape.Quad(at(i, ring), at(i, ring + 1), at(i + 1, ring + 1), at(i + 1, ring), look);
        }
}

void GroundMeshes::AddHills(const HillsPlan& hills) {
    constexpr int pieces = 240, rows = 7;
    MeshBuilder land;
    const auto add = [&](int piece, int step) {
        const int i = piece % pieces;
        const float turn = static_cast<float>(i) / pieces, up = static_cast<float>(step) / rows;
        const float height = hills.Height * (0.15f + 0.85f * RelativeRidgeHeight(turn, hills.Rough, hills.Seed));
        const float fold = (RelativeRidgeHeight(std::fmod(turn + 0.37f * up, 1.0f), 0.7f, hills.Seed + 11) - 0.5f) * 0.5f *
                           std::sin(up * 3.14159f);
        const Vec3 point = PointAtAngle(turn * 360 + fold * 6, hills.Distance * (0.7f + 0.3f * up),
                                        height * std::clamp(std::sin(up * 1.5708f) + fold, 0.0f, 1.0f) - 2);
        const float woods = RelativeRidgeHeight(std::fmod(turn * 3 + 0.21f * up, 1.0f), 0.8f, hills.Seed + 23);
        const Colour look =
            Shaded(Lerp(hills.Foot, hills.Top, up), 0.8f + 0.3f * woods + 0.12f * StableRandom(i, step, hills.Seed + 3));
        return land.Vertex(point, {0, 1, 0}, look);
    };
    for (int i = 0; i < pieces; ++i)
        for (int row = 0; row < rows; ++row) {
            const uint32_t a = add(i, row), b = add(i, row + 1), c = add(i + 1, row + 1), d = add(i + 1, row);
            land.Triangle(a, b, c);
            land.Triangle(a, c, d);
        }
    land.SmoothNormals();
    Landscape.Add(*land.Finish());
}

void GroundMeshes::AddSkyline(const SkylinePlan& skyline) {
    for (int i = 0; i < skyline.Count; ++i) {
        const float angle =
            Lerp(skyline.From, skyline.To, (static_cast<float>(i) + StableRandom(i, 1)) / static_cast<float>(skyline.Count));
        const float way = Lerp(skyline.Near, skyline.Far, StableRandom(i, 2)), chance = StableRandom(i, 3);
        const float height = Lerp(skyline.Lowest, skyline.Highest, chance * chance * chance),
                    wide = Lerp(14, 34, StableRandom(i, 4)), deep = Lerp(14, 26, StableRandom(i, 5));
        const std::array<Colour, 5> walls{Colour{0.72f, 0.7f, 0.66f}, Colour{0.6f, 0.64f, 0.7f}, Colour{0.78f, 0.74f, 0.66f},
                                          Colour{0.52f, 0.56f, 0.62f}, Colour{0.66f, 0.56f, 0.5f}};
        const Colour wall = walls[static_cast<size_t>(StableRandom(i, 6) * 4.99f)];
        const auto block = [&](float low, float high, float share) {
            const float turn = angle + (StableRandom(i, 7) - 0.5f) * 30;
            const Vec3 out = PointAtAngle(turn, 1), right(out.z, 0, -out.x), middle = PointAtAngle(angle, way);
            const auto at = [&](float x, float z, float y) {
                return middle + right * (x * wide * share / 2) + out * (z * deep * share / 2) + Vec3(0, y, 0);
            };
            const float first = static_cast<float>(i) * 64;
            for (const auto& [a, b, length] :
                 {std::tuple(Vec2(-1, -1), Vec2(1, -1), wide), std::tuple(Vec2(1, -1), Vec2(1, 1), deep),
                  std::tuple(Vec2(-1, 1), Vec2(-1, -1), deep)})
                Towns.Quad(at(a.x, a.y, low), at(a.x, a.y, high), at(b.x, b.y, high), at(b.x, b.y, low), wall,
                           {first, low, length * share, high - low});
            Towns.Quad(at(-1, -1, high), at(-1, 1, high), at(1, 1, high), at(1, -1, high), Shaded(wall, 0.8f), {0, -10, 0, 0});
        };
        block(-1, height, 1);
        if (height > 45) block(height, height * 1.14f, 0.6f);
    }
}

std::shared_ptr<Mesh> BuildTree(bool isPine, Colour tint, int seed) { // the tree is one metre high, and `PlaceTrees` scales it
    MeshBuilder tree;
    tree.Cylinder({0, 0, 0}, {0, isPine ? 0.3f : 0.42f, 0}, 0.03f, {0.33f, 0.26f, 0.2f}, 5, 0.02f, false);
    const auto lump = [&](Vec3 centre, Vec3 size, int number) {
        MeshBuilder leaves;
        leaves.Sphere({0, 0, 0}, 1, {}, 9);
        const auto mesh = leaves.Finish();
        for (size_t i = 0; i < mesh->Points.size(); ++i) {
            Vec3& point = mesh->Points[i];
            const int key = static_cast<int>(std::lround(point.x * 40)) * 7919 +
                            static_cast<int>(std::lround(point.y * 40)) * 104729 + static_cast<int>(std::lround(point.z * 40));
            const float rough = StableRandom(key, number, seed), light = 0.62f + 0.3f * (point.y * 0.5f + 0.5f) + 0.24f * rough;
            mesh->Colours[i] = ToBytes(Shaded(tint, light));
            point = centre + point * size * (0.84f + 0.3f * rough);
        }
        tree.Add(*mesh);
    };
    if (isPine)
        for (int i = 0; i < 4; ++i) {
            const float low = 0.16f + 0.2f * static_cast<float>(i), wide = 0.2f - 0.042f * static_cast<float>(i);
            tree.Cylinder({0, low, 0}, {0, low + 0.3f, 0}, wide, Shaded(tint, 0.72f + 0.1f * static_cast<float>(i)), 7, 0.01f);
        }
    else {
        lump({0, 0.66f, 0}, {0.3f, 0.27f, 0.3f}, 0);
        for (int i = 0; i < 5; ++i) {
            const float turn = static_cast<float>(i) * 72 + StableRandom(i, 3, seed) * 40;
            lump(PointAtAngle(turn, 0.19f, 0.5f + 0.22f * StableRandom(i, 1, seed)),
                 Vec3(0.17f + 0.06f * StableRandom(i, 2, seed)), i + 1);
        }
    }
    return tree.Finish();
}

// Slow devices draw only the first trees of the list, so even a few of them must be spread over the whole area.
std::vector<Mat4> PlaceTrees(const TreesPlan& trees, int seed) {
    std::vector<Mat4> places;
    for (int i = 0; i < trees.Count; ++i) {
        const float angle = Lerp(trees.From, trees.To, std::fmod(static_cast<float>(i) * 0.6180340f, 1.0f));
        const float height = trees.Height * Lerp(0.7f, 1.3f, StableRandom(i, 2, seed)),
                    wide = height * Lerp(0.85f, 1.15f, StableRandom(i, 3, seed));
        Mat4 place = glm::mat4_cast(FromEuler({0, StableRandom(i, 4, seed) * 360, 0}));
        place[0] *= wide;
        place[1] *= height;
        place[2] *= wide;
        place[3] = Vec4(PointAtAngle(angle, Lerp(trees.Near, trees.Far, StableRandom(i, 5, seed)), -0.4f), 1);
        places.push_back(place);
    }
    return places;
}
