#include "platform/core/BackgroundJobs.h"
#include "presentation/figure/Parts.h"
#include "presentation/figure/Skeleton.h"

const std::vector<Bone>& ClothBones() {
    static const std::vector<Bone> bones{Bone::Hips,         Bone::Spine,         Bone::Chest,       Bone::UpperChest,
                                         Bone::LeftShoulder, Bone::RightShoulder, Bone::LeftDeltoid, Bone::RightDeltoid,
                                         Bone::LeftArm,      Bone::RightArm,      Bone::LeftForearm, Bone::RightForearm,
                                         Bone::LeftThigh,    Bone::RightThigh,    Bone::LeftShin,    Bone::RightShin};
    return bones;
}

namespace {
// Height of the folds at a point. The cloth hangs from the shoulders and gathers at the waist.
float ClothFoldHeight(const Vec3& p, float size) {
    const float side = std::abs(p.x);
    return size *
           (std::sin(34 * (p.y + 0.5f * side) + 9 * p.z) * 0.6f + std::sin(21 * (p.y - 0.8f * side) - 14 * p.z + 1.3f) * 0.4f);
}

// The shading of creases that are too fine for the mesh. They run from the armpits and lie around waist and knees. Most of the
// cloth has none, so the costly sines are only computed where they matter.
float WrinkleShading(const Vec3& p) {
    const float side = std::abs(p.x), atPit = SoftStep(0.2f, 0.05f, std::hypot(side - 0.17f, p.y - 1.33f)),
                onSleeve = SoftStep(0.2f, 0.26f, side);
    float light = 0;
    if (atPit > 0) light += std::sin(95 * (p.y + 0.75f * side) + 7 * std::sin(9 * p.z + 11 * p.x)) * atPit;
    // height, reach and strength of the creases around waist, knees and ankles
    for (const Vec3 ring : {Vec3(0.97f, 0.12f, 0.8f), Vec3(0.5f, 0.13f, 0.9f), Vec3(0.12f, 0.1f, 0.9f)}) {
        const float share = SoftStep(ring.y, 0.2f * ring.y, std::abs(p.y - ring.x));
        if (share <= 0) continue;
        // interrupts the creases, because none goes all the way around the body
        const float broken = 0.5f + 0.5f * std::sin(37 * p.x + 11 * p.y + 19 * p.z);
        light += std::sin(120 * p.y + 9 * std::sin(13 * p.x + 2 * ring.x) + 9 * p.z) * broken * share * ring.z;
    }
    if (onSleeve > 0) light += std::sin(110 * (side - p.y) + 6 * std::sin(30 * p.z)) * onSleeve * 0.7f;
    return std::clamp(light, -1.0f, 1.0f);
}

// The lower end and the axis of the collar. The axis leans forwards, so the collar is lower in front.
const Vec3 collarBase(0, 1.487f, -0.025f), collarUp(0, 0.893f, 0.45f);
float DepthInCollar(const Vec3& p) { // metres from the collar's edge; positive on the collar, negative elsewhere
    const Vec3 from = p - collarBase;
    const float up = glm::dot(from, collarUp);
    return std::min(up, 0.086f - glm::length(from - collarUp * up));
}

float ShirtDistance(const Vec3& p) {
    static const TaperedCapsule drape{{0, 0.86f, -0.008f}, {0, 1.24f, -0.01f}, {0.174f, 0.06f, 0.128f}, {0.156f, 0.08f, 0.116f}};
    const float body = Union(TorsoDistance(p), ArmDistance(p), 0.045f);
    // sleeves hang more loosely than the rest of the shirt
    const float loose = 0.011f + 0.01f * SoftStep(0.25f, 0.31f, std::abs(p.x));
    // the shirt hangs over the thighs
    const float hips = Union(body - loose, LegDistance(p) - 0.024f - 0.2f * std::max(0.0f, 0.93f - p.y), 0.03f);
    return Union(hips, drape(p), 0.05f) - ClothFoldHeight(p, 0.0035f) * SoftStep(1.5f, 1.35f, p.y) -
           0.006f * SoftStep(-0.002f, 0.004f, DepthInCollar(p));
}

float TrouserDistance(const Vec3& p) {
    static const TaperedCapsule fall{
        {-0.1f, 0.8f, 0.004f}, {-0.108f, 0.07f, -0.012f}, {0.098f, 0.06f, 0.103f}, {0.071f, 0.04f, 0.082f}};
    const float legs = Union(TorsoDistance(p), LegDistance(p), 0.04f) - 0.011f;
    const Vec3 left(-std::abs(p.x), p.y, p.z);
    const float hidden = 0.016f * SoftStep(0.865f, 0.9f, p.y); // the trousers are thinner where the shirt covers them
    const float cloth = Union(legs, fall(left), 0.03f) + hidden - ClothFoldHeight(p, 0.003f) * SoftStep(0.95f, 0.8f, p.y) -
                        0.004f * std::sin(p.y * 70) * SoftStep(0.24f, 0.1f, p.y);
    return std::max(cloth, 0.004f + left.x - 0.1f * SoftStep(0.8f, 0.86f, p.y)); // keeps the two legs apart
}

float SoftBand(float value, float from, float to) {
    return SoftStep(from - 0.0025f, from + 0.0025f, value) * (1 - SoftStep(to - 0.0025f, to + 0.0025f, value));
}

Colour JacketColour(const Kit& kit, const Vec3& p) {
    const float side = std::abs(p.x), open = 0.01f + 0.3f * (p.y - 1.17f), front = SoftStep(0.02f, 0.04f, p.z);
    // the jacket's lapels
    Colour colour =
        Lerp(kit.Shirt, Shade(kit.Shirt, 0.6f), front * SoftBand(side, open, open + 0.006f) * SoftStep(0.86f, 0.9f, p.y));
    if (p.y < 1.17f) return Lerp(colour, Shade(kit.Shirt, 0.55f), front * SoftBand(p.x, -0.003f, 0.003f));
    colour = Lerp(colour, {0.92f, 0.94f, 0.97f},
                  std::max(front * SoftStep(open, open - 0.004f, side), SoftStep(0, 0.003f, DepthInCollar(p))));
    return Lerp(colour, kit.Trim, front * SoftStep(0.016f, 0.013f, side));
}

Colour SweaterColour(const Kit& kit, const Vec3& p) { // a white sweater for test matches: only its edges have the team's colour
    const float side = std::abs(p.x), front = SoftStep(0.0f, 0.02f, p.z), neck = p.y - 1.7f * side;
    const Vec3 shoulder = PositionOf(Bone::LeftArm), arm = Normalised(PositionOf(Bone::LeftForearm) - shoulder);
    const float down = glm::dot(Vec3(-side, p.y, p.z) - shoulder, arm);
    const Vec2 badge(p.x + 0.092f, (p.y - 1.3f) * 0.85f);
    const float trim =
        std::max({(SoftBand(neck, 1.262f, 1.286f) + SoftBand(neck, 1.296f, 1.304f)) * front * SoftStep(0.11f, 0.1f, side),
                  SoftBand(p.y, 0.885f, 0.925f) + SoftBand(p.y, 0.935f, 0.943f),
                  SoftBand(down, 0.135f, 0.16f) * SoftStep(0.21f, 0.215f, side),
                  SoftStep(0.0185f, 0.0145f, glm::length(badge)) * front, SoftStep(0, 0.003f, DepthInCollar(p))});
    return Lerp(kit.Shirt, kit.Trim, std::min(trim, 1.0f));
}

Colour ShirtColour(const Kit& kit, const Vec3& p) {
    if (kit.Pattern == 4) return JacketColour(kit, p);
    Colour colour = kit.Shirt;
    const float side = std::abs(p.x);
    switch (kit.Pattern) {
    case 0:
        colour =
            Lerp(colour, kit.Trim, SoftStep(0.105f, 0.108f, side) * SoftStep(1.39f, 1.385f, p.y) * SoftStep(0.19f, 0.185f, side));
        break;
    case 1: colour = Lerp(colour, kit.Trim, SoftStep(1.4035f, 1.4095f, p.y + 0.25f * std::max(0.0f, side - 0.12f))); break;
    case 2: colour = Lerp(colour, kit.Trim, SoftBand(p.y, 1.21f, 1.25f) + SoftBand(p.y, 1.275f, 1.287f)); break;
    case 5: return SweaterColour(kit, p);
    default: colour = Lerp(colour, kit.Trim, SoftBand(p.y - 0.9f * p.x, 1.12f, 1.2f) * SoftStep(0.0f, 0.02f, p.z)); break;
    }
    // Paints blocks of colour for the sponsor's name and the badge, which are too small to read.
    colour = Lerp(colour, kit.Trousers,
                  SoftBand(p.y, 1.298f, 1.318f) * SoftBand(p.x, -0.062f, 0.062f) * SoftStep(0.03f, 0.05f, p.z) *
                      (std::sin(p.x * 420) > -0.2f ? 1.0f : 0.0f) * 0.9f);
    const Vec2 badge(p.x + 0.082f, (p.y - 1.372f) * 0.85f);
    colour = Lerp(colour, kit.Trim, SoftStep(0.0185f, 0.0145f, glm::length(badge)) * SoftStep(0.0f, 0.02f, p.z));
    return Lerp(colour, Lerp(kit.Trim, kit.Shirt, SoftBand(p.x, -0.006f, 0.006f) * SoftStep(0, 0.02f, p.z)),
                SoftStep(0, 0.003f, DepthInCollar(p)));
}
Colour TrouserColour(const Kit& kit, const Vec3& p) {
    const float stripe = SoftBand(std::abs(p.x) - 0.02f * (0.95f - p.y), 0.142f, 0.3f) * SoftBand(p.z, -0.012f, 0.012f);
    return Lerp(kit.Trousers, kit.Trim, stripe * SoftStep(0.12f, 0.14f, p.y));
}

// Returns the angle as a share of the full circle, beginning at the seam in the back.
float AngleAsFraction(float across, float ahead) {
    constexpr float whole = 360;
    const float angle = std::atan2(ahead, across) / 3.14159265f * 180 + 90;
    return (angle < 0 ? angle + whole : angle) / whole;
}
GarmentPlan DescribeShirt(bool hasLongSleeves) {
    const Vec3 shoulder = PositionOf(Bone::LeftArm), elbow = PositionOf(Bone::LeftForearm), wrist = PositionOf(Bone::LeftHand);
    const Vec3 upper = Normalised(elbow - shoulder), lower = Normalised(wrist - elbow);
    const float length = hasLongSleeves ? 0.54f : 0.2f;
    const auto sleeve = [=](const Vec3& p) {
        const Vec3 from = Vec3(-std::abs(p.x), p.y, p.z) - shoulder;
        return Vec2(AngleAsFraction(glm::dot(from, Vec3(upper.y, -upper.x, 0)), from.z),
                    (glm::dot(from, upper) + 0.06f) / (length + 0.06f));
    };
    const auto trunk = [](const Vec3& p) {
        const float rise = p.y - 1.37f;
        const float top = std::atan2(rise, std::hypot(p.x, p.z + 0.022f)) / 3.14159265f * 2;
        return Vec2(AngleAsFraction(p.x, p.z + 0.012f), rise < 0 ? 0.25f - 0.75f * rise / 0.51f : 0.25f - 0.3f * top);
    };
    std::vector<CuttingPlane> ends{{{0, 0.87f, 0}, {0, -1, 0}}, {collarBase + collarUp * 0.04f, collarUp, 0.12f}};
    for (const float side : {1.0f, -1.0f}) {
        const Vec3 end = hasLongSleeves ? elbow + lower * 0.235f : shoulder + upper * 0.175f,
                   away = hasLongSleeves ? lower : upper;
        ends.push_back({{end.x * side, end.y, end.z}, {away.x * side, away.y, away.z}, 0.13f});
    }
    return {ShirtDistance,
            {-0.684f, 0.804f, -0.2f},
            {0.684f, 1.64f, 0.2f},
            0.036f,
            ends,
            {{{0.01f, 0.01f, 0.66f, 0.55f}, trunk}, {{0.69f, 0.01f, 0.3f, 0.27f}, sleeve}, {{0.69f, 0.3f, 0.3f, 0.26f}, sleeve}},
            [](const Vec3& p) {
                return std::abs(p.x) < 0.19f + 0.5f * std::max(0.0f, 1.25f - p.y) ? size_t(0) : p.x < 0 ? size_t(1) : size_t(2);
            }};
}
// Where the trousers begin in the texture, as a share of its height. The shirt is above.
constexpr float TrouserTextureStart = 0.575f;
GarmentPlan DescribeTrousers() {
    const auto leg = [](const Vec3& p) { return Vec2(AngleAsFraction(std::abs(p.x) - 0.1f, p.z), (0.86f - p.y) / 0.81f); };
    const auto seat = [](const Vec3& p) { return Vec2(AngleAsFraction(p.x, p.z), (1.02f - p.y) / 0.22f); };
    return {TrouserDistance,
            {-0.252f, 0.02f, -0.2f},
            {0.252f, 1.05f, 0.2f},
            0.036f,
            {{{0, 1.0f, 0}, {0, 1, 0}}, {{0, 0.06f, 0}, {0, -1, 0}}},
            {{{0.01f, 0.59f, 0.56f, 0.4f}, leg}, {{0.6f, 0.59f, 0.39f, 0.24f}, seat}},
            [](const Vec3& p) { return p.y < 0.84f ? size_t(0) : size_t(1); }};
}
SlicedWork<FigurePartBuilder> BuildClothes(bool hasLongSleeves) {
    FigurePartBuilder clothes;
    for (const bool isShirt : {true, false}) {
        auto sewing =
            FigurePartBuilder::BuildClothMesh(isShirt ? DescribeShirt(hasLongSleeves) : DescribeTrousers(), BindTo(ClothBones()));
        std::optional<FigurePartBuilder> sewn;
        while (!(sewn = sewing.Resume())) co_await Yield();
        clothes.Add(*sewn);
    }
    co_return clothes;
}

constexpr int TextureSize = 512;
using Texels = std::vector<TexelSurfacePoint>;
SlicedWork<Texels> ShadeClothes(BackgroundJobs::Future<FigurePartBuilder> sewn) {
    while (!sewn.WaitOrRunSlice()) co_await Yield();
    auto lighting = sewn.Get().MapTexelsToSurface(TextureSize, [](const Vec3& p) {
        return std::min({p.y > 0.86f ? ShirtDistance(p) : 1.0f, TrouserDistance(p), HeadDistance(p, 1, 1, 1)});
    });
    std::optional<Texels> spots;
    while (!(spots = lighting.Resume())) co_await Yield();
    for (size_t i = 0; i < spots->size(); ++i) {
        if (TexelSurfacePoint& spot = (*spots)[i]; spot.Light > 0) spot.Light *= 0.965f + 0.085f * WrinkleShading(spot.Point);
        if (i % TextureSize == 0) co_await Yield();
    }
    co_return std::move(*spots);
}
FigurePart::TexturePainting ColourClothes(Kit kit, BackgroundJobs::Future<Texels> lit) {
    while (!lit.WaitOrRunSlice()) co_await Yield();
    const Texels& spots = lit.Get();
    std::vector<uint8_t> pixels;
    pixels.reserve(spots.size() * 4);
    for (size_t i = 0; i < spots.size(); ++i) {
        const auto& [point, light] = spots[i];
        if (i % TextureSize == 0) co_await Yield();
        pixels.resize(pixels.size() + 4, 255);
        const bool isShirt = static_cast<float>(i / TextureSize) < TrouserTextureStart * TextureSize;
        // pixels between the pieces of cloth get a similar colour, because mipmaps mix them with the cloth
        if (light <= 0)
            SetPixel(&pixels[i * 4], isShirt ? kit.Shirt : kit.Trousers, 0.9f);
        else
            SetPixel(&pixels[i * 4], isShirt ? ShirtColour(kit, point) : TrouserColour(kit, point), light);
    }
    co_return pixels;
}

// All teams wear the same clothes in different colours, so the mesh and its shading are only computed once, by background jobs:
// first for the short sleeves of players, then for the long ones of umpires.
struct SharedClothes {
    BackgroundJobs::Future<FigurePartBuilder> Mesh;
    BackgroundJobs::Future<Texels> Shading;
    explicit SharedClothes(bool hasLongSleeves)
        : Mesh(BackgroundJobs::Begin([=] { return BuildClothes(hasLongSleeves); })),
          Shading(BackgroundJobs::Begin([sewn = Mesh] { return ShadeClothes(sewn); })) {}
};
const SharedClothes& SharedClothesFor(bool hasLongSleeves) {
    static const std::array<SharedClothes, 2> clothes{SharedClothes(false), SharedClothes(true)};
    return clothes[hasLongSleeves ? 1 : 0];
}
} // namespace

bool AreClothesReady(bool hasLongSleeves) { return SharedClothesFor(hasLongSleeves).Mesh.IsDone(); }

FigurePart MakeClothes(const Kit& kit, bool hasLongSleeves) {
    const SharedClothes& clothes = SharedClothesFor(hasLongSleeves);
    FigurePart part;
    part.TextureSize = TextureSize;
    part.Surface = clothes.Mesh.Get();
    part.Paint = [kit, lit = clothes.Shading] { return ColourClothes(kit, lit); };
    return part;
}

FigurePart MakeShirtNumber(int number, const Colour& digits, const Colour& edge) {
    // Each digit is drawn with strokes in a box of 2 by 4.
    using DigitStrokes = std::vector<std::vector<Vec2>>;
    static const std::array<DigitStrokes, 10> shapes{{
        {{{0, 0.5f}, {0.5f, 0}, {1.5f, 0}, {2, 0.5f}, {2, 3.5f}, {1.5f, 4}, {0.5f, 4}, {0, 3.5f}, {0, 0.5f}}},
        {{{0.4f, 3.3f}, {1.1f, 4}, {1.1f, 0}}, {{0.4f, 0}, {1.8f, 0}}},
        {{{0, 3.4f}, {0.5f, 4}, {1.5f, 4}, {2, 3.5f}, {2, 2.6f}, {0, 0}, {2, 0}}},
        {{{0, 3.5f}, {0.5f, 4}, {1.5f, 4}, {2, 3.5f}, {2, 2.6f}, {1.4f, 2.1f}, {0.8f, 2.1f}},
         {{1.4f, 2.1f}, {2, 1.6f}, {2, 0.5f}, {1.5f, 0}, {0.5f, 0}, {0, 0.5f}}},
        {{{1.5f, 0}, {1.5f, 4}, {0, 1.2f}, {2, 1.2f}}},
        {{{1.9f, 4}, {0.1f, 4}, {0, 2.3f}, {1.4f, 2.4f}, {2, 1.9f}, {2, 0.5f}, {1.5f, 0}, {0.5f, 0}, {0, 0.4f}}},
        {{{1.9f, 3.6f},
          {1.5f, 4},
          {0.5f, 4},
          {0, 3.4f},
          {0, 0.5f},
          {0.5f, 0},
          {1.5f, 0},
          {2, 0.5f},
          {2, 1.7f},
          {1.5f, 2.2f},
          {0.5f, 2.2f},
          {0, 1.7f}}},
        {{{0, 4}, {2, 4}, {0.8f, 0}}},
        {{{0.5f, 2.1f},
          {0, 2.6f},
          {0, 3.5f},
          {0.5f, 4},
          {1.5f, 4},
          {2, 3.5f},
          {2, 2.6f},
          {1.5f, 2.1f},
          {0.5f, 2.1f},
          {0, 1.6f},
          {0, 0.5f},
          {0.5f, 0},
          {1.5f, 0},
          {2, 0.5f},
          {2, 1.6f},
          {1.5f, 2.1f}}},
        {{{0.1f, 0.4f},
          {0.5f, 0},
          {1.5f, 0},
          {2, 0.6f},
          {2, 3.5f},
          {1.5f, 4},
          {0.5f, 4},
          {0, 3.5f},
          {0, 2.3f},
          {0.5f, 1.8f},
          {1.5f, 1.8f},
          {2, 2.3f}}},
    }};
    // a copy, because another thread may still paint the number while the game ends and destroys `shapes`
    std::vector<DigitStrokes> written;
    for (const char digit : std::to_string(std::abs(number) % 100)) written.push_back(shapes[static_cast<size_t>(digit - '0')]);
    const Paint paint = [=](const Vec3& p, const Vec3&) {
        constexpr float unit = 0.038f, step = 0.112f;
        float nearest = 1;
        for (size_t i = 0; i < written.size(); ++i) {
            const float left = -(static_cast<float>(written.size()) * step - 0.036f) / 2 + static_cast<float>(i) * step;
            const Vec2 place((p.x - left) / unit, (p.y - 1.195f) / unit);
            for (const auto& stroke : written[i]) {
                for (size_t corner = 0; corner + 1 < stroke.size(); ++corner) {
                    const Vec2 way = stroke[corner + 1] - stroke[corner], from = place - stroke[corner];
                    const float t = std::clamp(glm::dot(from, way) / glm::dot(way, way), 0.0f, 1.0f);
                    nearest = std::min(nearest, glm::length(from - way * t));
                }
            }
        }
        Colour colour = Lerp(edge, digits, SoftStep(0.36f, 0.3f, nearest));
        colour.A = SoftStep(0.52f, 0.46f, nearest);
        return colour;
    };
    FigurePart part;
    part.TextureSize = 128;
    const DistanceFunction above = [](const Vec3& p) { return ShirtDistance(p) - 0.004f; };
    std::vector<VertexRing> rings;
    for (const float y : {1.375f, 1.34f, 1.3f, 1.26f, 1.22f, 1.17f})
        rings.push_back({{0, y, -0.012f}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, 0, 0.2f});
    std::vector<float> directions;
    for (int i = 0; i <= 8; ++i) directions.push_back(-146 + 14.0f * static_cast<float>(i));
    part.Surface.Loft(above, rings, directions, BindTo(ClothBones()), {0, 0, 1, 1}, paint);
    return part;
}

FigurePart MakeArmband(const Colour& main) {
    FigurePart part;
    part.TextureSize = 16;
    const Vec3 shoulder = PositionOf(Bone::LeftArm), way = Normalised(PositionOf(Bone::LeftForearm) - shoulder);
    const Vec3 front = Normalised(Vec3(0, 0, 1) - way * way.z);
    std::vector<VertexRing> rings;
    for (const float at : {0.1f, 0.135f})
        rings.push_back({shoulder + way * at, Normalised(glm::cross(way, front)), front, way, 0, 0.1f});
    part.Surface.Loft([](const Vec3& p) { return ShirtDistance(p) - 0.004f; }, rings, EvenDirections(10), BindTo(ClothBones()),
                      {0, 0, 1, 1}, [=](const Vec3&, const Vec3&) { return main; });
    return part;
}
