#include "presentation/figure/Parts.h"
#include "presentation/figure/Skeleton.h"

namespace {
float ShoeDistance(const Vec3& point) {
    static const TaperedCapsule heel{
        {-0.107f, 0.045f, -0.052f}, {-0.108f, 0.042f, 0.0f}, {0.036f, 0.045f, 0.035f}, {0.038f, 0.045f, 0.04f}};
    static const TaperedCapsule ball{
        {-0.109f, 0.04f, 0.02f}, {-0.118f, 0.03f, 0.12f}, {0.038f, 0.046f, 0.04f}, {0.047f, 0.033f, 0.04f}};
    static const TaperedCapsule toe{
        {-0.117f, 0.029f, 0.13f}, {-0.113f, 0.026f, 0.168f}, {0.046f, 0.031f, 0.035f}, {0.036f, 0.026f, 0.03f}};
    static const TaperedCapsule ankle{
        {-0.105f, 0.07f, -0.024f}, {-0.105f, 0.13f, -0.02f}, {0.04f, 0.03f, 0.048f}, {0.04f, 0.03f, 0.046f}};
    float distance = Union(heel(point), ball(point), 0.03f);
    distance = Union(distance, toe(point), 0.02f);
    distance = Union(distance, ankle(point), 0.025f);
    return std::max(distance, -point.y + 0.002f); // the sole is flat on the ground
}

void AddRoundBar(FigurePartBuilder& surface, const std::vector<Vec3>& points, float radius, const Binding& binding, Rect picture,
                 const Paint& paint) {
    std::vector<std::vector<Vec3>> rows;
    for (size_t i = 0; i < points.size(); ++i) {
        const Vec3 way = Normalised(points[std::min(i + 1, points.size() - 1)] - points[i > 0 ? i - 1 : 0]);
        const Vec3 helper = std::abs(way.y) > 0.8f ? Vec3(0, 0, 1) : Vec3(0, 1, 0);
        const Vec3 side = Normalised(glm::cross(helper, way)), up = glm::cross(way, side);
        const Vec3 top = points[i] + up * radius, low = points[i] - up * (radius * 0.6f), wide = side * (radius * 0.9f);
        rows.push_back({top, low + wide, low - wide, top});
    }
    surface.AddSurface(rows, binding, picture, paint, true);
}

// A point on an ellipse around `centre`; 0 degrees is in front.
Vec3 PointOnEllipse(float degrees, float wide, float deep, Vec3 centre) {
    const float around = degrees * 3.14159265f / 180;
    return centre + Vec3(std::sin(around) * wide, 0, std::cos(around) * deep);
}

float HelmetDistance(const Vec3& p) {
    static const TaperedCapsule shell{{0, 1.72f, -0.018f}, {0, 1.745f, -0.015f}, {0.1f, 0.08f, 0.122f}, {0.098f, 0.082f, 0.118f}};
    static const TaperedCapsule back{{0, 1.68f, -0.05f}, {0, 1.65f, -0.055f}, {0.09f, 0.05f, 0.07f}, {0.082f, 0.035f, 0.055f}};
    return Union(shell(p), back(p), 0.03f);
}
Colour HelmetColour(const Colour& main, const Vec3& p) {
    const bool isVent = std::abs(p.x) > 0.018f && std::abs(p.x) < 0.026f && p.z > -0.07f && p.z < 0.075f && p.y > 1.77f;
    const Vec2 badge(p.x, p.y - 1.752f);
    return isVent ? Shade(main, 0.35f)
                  : Lerp(main, {0.93f, 0.9f, 0.8f}, SoftStep(0.0145f, 0.013f, glm::length(badge)) * SoftStep(0.05f, 0.06f, p.z));
}

float CapDistance(const Vec3& p) {
    static const TaperedCapsule dome{
        {0, 1.742f, -0.02f}, {0, 1.758f, -0.016f}, {0.094f, 0.07f, 0.112f}, {0.089f, 0.068f, 0.106f}};
    return dome(p) - 0.003f; // the cap is wide enough for the fullest hair
}

// A peak or a brim: rows from the head outwards, which curve down at the sides.
void AddPeakOrBrim(FigurePartBuilder& surface, float from, float to, float length, float height, float droop,
                   const Binding& binding, Rect picture, const Paint& paint, float wide, float deep) {
    std::vector<std::vector<Vec3>> rows;
    for (const float out : {0.0f, 1.0f, 0.97f, 0.0f}) { // rows along the upper side to the edge, and back along the lower side
        std::vector<Vec3> row;
        const bool isBelow = rows.size() > 1;
        for (int i = 0; i <= 14; ++i) {
            const float angle = from + (to - from) * static_cast<float>(i) / 14;
            const float round =
                to - from >= 359 ? 1
                                 : std::sqrt(std::max(0.0f, 1 - std::pow((angle - (from + to) / 2) / ((to - from) / 2), 2.0f)));
            Vec3 point = PointOnEllipse(angle, wide + length * out * round, deep + length * out * round, {0, height, -0.016f});
            point.y -= droop * (out * round * 0.35f + std::pow(std::sin(angle * 3.14159265f / 180), 2.0f) * 0.8f) +
                       (isBelow ? 0.004f : 0);
            row.push_back(point);
        }
        rows.push_back(std::move(row));
    }
    surface.AddSurface(rows, binding, picture, paint, to - from >= 359);
}

std::vector<VertexRing> DomeRings(Vec3 centre, std::vector<float> tilts) {
    std::vector<VertexRing> rings;
    for (const float tilt : tilts) rings.push_back({centre, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, tilt, 0.25f});
    return rings;
}
} // namespace

FigurePart MakeShoes(const Colour& main, const Colour& trim) {
    FigurePart part;
    part.TextureSize = 128;
    std::vector<VertexRing> rings;
    for (const float y : {0.125f, 0.095f, 0.062f, 0.035f, 0.012f, 0.0025f}) {
        const float forward = std::clamp((0.11f - y) / 0.06f, 0.0f, 1.0f);
        rings.push_back({{-0.105f - 0.006f * forward, y, -0.02f + 0.07f * forward}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, 0, 0.2f});
    }
    rings.push_back({{-0.11f, 0.02f, 0.05f}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, -70, 0.2f});
    part.Surface.Loft(ShoeDistance, rings, EvenDirections(12),
                      BindTo(std::vector<Bone>{Bone::LeftShin, Bone::LeftFoot, Bone::LeftToes}), {0, 0, 1, 1},
                      [=](const Vec3& p, const Vec3&) {
                          if (p.y < 0.013f) return Colour{0.86f, 0.86f, 0.84f};
                          const float stripe = p.z - 0.9f * (p.y - 0.03f);
                          const bool isStripe = (stripe > 0.0f && stripe < 0.012f) || (stripe > 0.022f && stripe < 0.034f) ||
                                                (stripe > 0.044f && stripe < 0.056f);
                          return isStripe || p.z < -0.075f ? trim : main;
                      });
    part.Surface.AddMirrorImage();
    return part;
}

FigurePart MakePads(const Colour& main, const Colour& trim, bool isKeeper) {
    FigurePart part;
    const float top = isKeeper ? 0.56f : 0.655f, foot = 0.075f;
    const auto ridge = [](float around) { return 0.006f * std::abs(std::sin(around * 4.2f)); };
    const auto outline = [=](float y, float around, float behind) { // `around` is the angle from the front in radians
        const float t = (y - foot) / (top - foot);
        const Vec3 centre = y > 0.5f ? Vec3(-0.1f, y, 0.01f) : Lerp(Vec3(-0.105f, y, -0.015f), Vec3(-0.1f, y, 0.008f), t / 0.85f);
        const float roll = isKeeper ? 0
                                    : 0.012f * std::exp(-std::pow((y - 0.5f) / 0.03f, 2.0f)) +
                                          0.009f * std::exp(-std::pow((y - 0.445f) / 0.022f, 2.0f));
        const float wide = 0.083f + 0.012f * t, deep = 0.1f + 0.006f * t;
        const float thick = behind != 0 ? behind : ridge(around) + roll;
        return centre + Vec3(std::sin(around) * (wide + thick), 0, std::cos(around) * (deep + thick));
    };
    const std::vector<float> heights{foot, foot + 0.015f, 0.25f, 0.42f, 0.445f, 0.472f, 0.5f, 0.53f, 0.56f, 0.64f, 0.655f};
    const auto rowsOf = [&](bool isBack) {
        std::vector<std::vector<Vec3>> rows;
        for (const float y : heights) {
            if (y > top + 0.001f) break;
            if (isBack && y > foot && y < 0.53f) continue;
            const float end = y > top - 0.012f || y < foot + 0.01f ? 0.75f : 1; // the pad is rounded at both ends
            std::vector<Vec3> row;
            const int columns = isBack ? 6 : 14;
            for (int i = 0; i <= columns; ++i)
                row.push_back(outline(y, (2 * static_cast<float>(i) / static_cast<float>(columns) - 1) * 1.72f * end,
                                      isBack ? -0.014f : 0));
            if (!isBack) std::reverse(row.begin(), row.end());
            rows.push_back(std::move(row));
        }
        return rows;
    };
    const Binding shin = BindTo(Bone::LeftShin);
    const Paint front = [=](const Vec3& p, const Vec3&) {
        const bool isEdge = p.y < foot + 0.02f || p.y > top - 0.018f;
        const float groove = std::abs(std::sin(std::atan2(p.x + 0.102f, p.z) * 4.2f));
        return Shade(isEdge ? trim : main, 0.8f + 0.2f * SoftStep(0.0f, 0.3f, groove));
    };
    part.Surface.AddSurface(rowsOf(false), shin, {0, 0, 0.7f, 1}, front, false);
    // the back of the pad, which is visible above a bent knee
    part.Surface.AddSurface(
        rowsOf(true), shin, {0.72f, 0, 0.1f, 1},
        [=](const Vec3& p, const Vec3&) { return Shade(p.y > top - 0.018f ? trim : main, 0.6f); }, false);
    for (const float y : {0.16f, 0.34f, 0.53f}) { // straps behind the calf and above the knee
        if (y > top - 0.02f) continue;
        std::vector<std::vector<Vec3>> rows;
        for (const float rise : {0.016f, -0.016f}) {
            std::vector<Vec3> row;
            for (int i = 0; i <= 6; ++i)
                row.push_back(outline(y + rise, 1.7f + static_cast<float>(i) / 6 * (6.2832f - 3.4f), 0.004f));
            rows.push_back(std::move(row));
        }
        part.Surface.AddSurface(rows, shin, {0.84f, 0, 0.1f, 0.2f}, [=](const Vec3&, const Vec3&) { return trim; }, false);
    }
    part.Surface.AddMirrorImage();
    return part;
}

FigurePart MakeHelmet(const Colour& main) {
    FigurePart part;
    part.Surroundings = {};
    const Binding head = BindTo(Bone::Head);
    // The shell covers ears and neck, and is open below the brow.
    const DistanceFunction shell = HelmetDistance;
    part.Surface.Loft(shell, DomeRings({0, 1.735f, -0.015f}, {2, 10, 22, 36, 52, 70, 89.5f}), EvenDirections(20), head,
                      {0, 0, 0.6f, 0.5f}, [=](const Vec3& p, const Vec3&) { return HelmetColour(main, p); });
    std::vector<float> behind;
    // the part of the helmet behind the head, from ear to ear
    for (int i = 0; i <= 14; ++i) behind.push_back(-205 + 230.0f * static_cast<float>(i) / 14);
    std::vector<VertexRing> low;
    for (const float y : {1.742f, 1.72f, 1.69f, 1.655f, 1.632f})
        low.push_back({{0, y, -0.02f}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, 0, 0.2f});
    part.Surface.Loft(shell, low, behind, head, {0, 0.52f, 0.6f, 0.3f},
                      [=](const Vec3& p, const Vec3&) { return HelmetColour(main, p); });
    AddPeakOrBrim(
        part.Surface, -78, 78, 0.055f, 1.741f, 0.012f, head, {0.62f, 0, 0.3f, 0.3f},
        [=](const Vec3&, const Vec3&) { return Shade(main, 0.9f); }, 0.098f, 0.117f);
    const Paint steel = [](const Vec3&, const Vec3&) { return Colour{0.62f, 0.64f, 0.67f}; };
    const Rect steelPicture{0.62f, 0.52f, 0.1f, 0.1f};
    // heights of the visor's bars; the eyes look through the gap between the first two
    for (const float y : {1.708f, 1.655f, 1.625f, 1.595f}) {
        std::vector<Vec3> points;
        const float shrink = y < 1.61f ? 0.92f : 1;
        for (int i = 0; i <= 8; ++i)
            points.push_back(PointOnEllipse(-88 + 22 * static_cast<float>(i), 0.101f * shrink, 0.149f * shrink, {0, y, -0.01f}));
        AddRoundBar(part.Surface, points, 0.0032f, head, steelPicture, steel);
    }
    for (const float angle : {-88.0f, -30.0f, 0.0f, 30.0f, 88.0f}) {
        std::vector<Vec3> points;
        const float highest = std::abs(angle) > 40 ? 1.72f : 1.655f;
        for (const float y : {highest, 1.625f, 1.595f})
            points.push_back(
                PointOnEllipse(angle, 0.101f * (y < 1.61f ? 0.92f : 1), 0.149f * (y < 1.61f ? 0.92f : 1), {0, y, -0.01f}));
        AddRoundBar(part.Surface, points, 0.003f, head, steelPicture, steel);
    }
    return part;
}

FigurePart MakeCap(const Colour& main, const Colour& trim) {
    FigurePart part;
    part.TextureSize = 128;
    const Binding head = BindTo(Bone::Head);
    const DistanceFunction shell = [](const Vec3& p) {
        static const TaperedCapsule back{{0, 1.71f, -0.02f}, {0, 1.74f, -0.018f}, {0.09f, 0.05f, 0.108f}, {0.092f, 0.06f, 0.11f}};
        return Union(CapDistance(p), back(p), 0.01f);
    };
    std::vector<VertexRing> rings = DomeRings({0, 1.735f, -0.018f}, {-2, 10, 25, 42, 60, 77, 89.5f});
    const Vec3 front = Normalised({0, 0.2f, 1}); // the cap sits lower at the back than over the brow
    rings.insert(rings.begin(), {{0, 1.7125f, -0.018f}, {1, 0, 0}, front, {0, 1, 0}, 0, 0.25f});
    part.Surface.Loft(shell, rings, EvenDirections(16), head, {0, 0, 0.6f, 1}, [=](const Vec3& p, const Vec3&) {
        const Vec2 badge(p.x, p.y - 1.768f);
        return Lerp(main, trim, SoftStep(0.017f, 0.015f, glm::length(badge)) * SoftStep(0.04f, 0.05f, p.z));
    });
    AddPeakOrBrim(
        part.Surface, -62, 62, 0.066f, 1.737f, 0.018f, head, {0.62f, 0, 0.36f, 0.6f},
        [=](const Vec3&, const Vec3&) { return trim; }, 0.094f, 0.114f);
    return part;
}

FigurePart MakeHat(const Colour& main, const Colour& band) {
    FigurePart part;
    part.TextureSize = 128;
    const Binding head = BindTo(Bone::Head);
    const DistanceFunction crown = [](const Vec3& p) { return std::max(CapDistance(p) - 0.006f, p.y - 1.822f); };
    part.Surface.Loft(crown, DomeRings({0, 1.735f, -0.018f}, {-4, 10, 25, 38, 50, 65, 89.5f}), EvenDirections(16), head,
                      {0, 0, 0.6f, 1}, [=](const Vec3& p, const Vec3&) { return p.y < 1.765f ? band : main; });
    AddPeakOrBrim(
        part.Surface, -180, 180, 0.07f, 1.738f, 0.014f, head, {0.62f, 0, 0.36f, 0.6f},
        [=](const Vec3&, const Vec3&) { return main; }, 0.086f, 0.104f);
    return part;
}

FigurePart MakeGoggles(const Colour& frame, const Colour& glass) {
    FigurePart part;
    part.TextureSize = 64;
    const Binding head = BindTo(Bone::Head);
    std::vector<std::vector<Vec3>> rows;
    for (const float y : {1.692f, 1.678f, 1.663f}) {
        std::vector<Vec3> row;
        for (int i = 0; i <= 12; ++i) {
            const float angle = 62 - 124 * static_cast<float>(i) / 12;
            const bool isBridge = y < 1.67f && std::abs(angle) < 8;
            row.push_back(PointOnEllipse(angle, 0.078f, 0.103f, {0, isBridge ? 1.676f : y, 0.004f}));
        }
        rows.push_back(std::move(row));
    }
    part.Surface.AddSurface(
        rows, head, {0, 0, 0.8f, 1},
        [=](const Vec3& p, const Vec3&) { return p.y > 1.689f ? frame : Shade(glass, 0.7f + 12 * (p.y - 1.66f)); }, false);
    for (const float side : {-1.0f, 1.0f})
        AddRoundBar(part.Surface,
                    {{0.069f * side, 1.686f, 0.052f}, {0.078f * side, 1.684f, 0.02f}, {0.077f * side, 1.68f, -0.012f}}, 0.003f,
                    head, {0.85f, 0, 0.1f, 0.5f}, [=](const Vec3&, const Vec3&) { return frame; });
    return part;
}

FigurePart MakeBat(const Colour& grip, const Colour& sticker) {
    FigurePart part;
    part.TextureSize = 256;
    const Binding none = BindTo(Bone::Root);
    // Cross-sections of the blade: `Y` is the height, measured from the hands, and `Wide` half the width.
    struct Cut {
        float Y, Wide, Front, Back;
    };
    std::vector<std::vector<Vec3>> rows;
    for (const Cut cut :
         {Cut{-0.105f, 0.016f, 0.014f, 0.016f}, Cut{-0.14f, 0.04f, 0.014f, 0.022f}, Cut{-0.175f, 0.053f, 0.014f, 0.026f},
          Cut{-0.35f, 0.054f, 0.016f, 0.034f}, Cut{-0.52f, 0.054f, 0.016f, 0.043f}, Cut{-0.62f, 0.054f, 0.015f, 0.032f},
          Cut{-0.67f, 0.05f, 0.013f, 0.02f}, Cut{-0.688f, 0.035f, 0.01f, 0.014f}, Cut{-0.69f, 0.0f, 0.0f, 0.0f}}) {
        const float edge = std::min(0.012f, cut.Back * 0.5f);
        rows.push_back({{cut.Wide, cut.Y, cut.Front * 0.6f},
                        {cut.Wide * 0.55f, cut.Y, cut.Front},
                        {-cut.Wide * 0.55f, cut.Y, cut.Front},
                        {-cut.Wide, cut.Y, cut.Front * 0.6f},
                        {-cut.Wide, cut.Y, -edge},
                        {-cut.Wide * 0.45f, cut.Y, -cut.Back * 0.8f},
                        {0, cut.Y, -cut.Back},
                        {cut.Wide * 0.45f, cut.Y, -cut.Back * 0.8f},
                        {cut.Wide, cut.Y, -edge},
                        {cut.Wide, cut.Y, cut.Front * 0.6f}});
    }
    part.Surface.AddSurface(
        rows, none, {0, 0, 0.7f, 1},
        [=](const Vec3& p, const Vec3& normal) {
            const float grain = 0.95f + 0.05f * std::sin(p.x * 700 + 2 * std::sin(p.y * 9));
            Colour colour = Shade({0.87f, 0.74f, 0.53f}, grain);
            const bool hasSticker = p.y < -0.2f && p.y > -0.4f && std::abs(p.x) < 0.045f;
            if (hasSticker) colour = Lerp(sticker, {0.96f, 0.96f, 0.94f}, std::sin((p.y + p.x * 0.6f) * 95) > 0.2f ? 1.0f : 0.0f);
            if (p.y < -0.655f) colour = Shade(colour, 0.75f);
            return colour;
        },
        true);
    std::vector<std::vector<Vec3>> handle;
    for (const auto& [y, radius] :
         {std::pair{0.175f, 0.0f}, {0.175f, 0.018f}, {0.165f, 0.02f}, {0.15f, 0.0165f}, {0.0f, 0.0165f}, {-0.11f, 0.0175f}}) {
        std::vector<Vec3> row;
        for (int i = 0; i <= 8; ++i)
            row.push_back(PointOnEllipse(-45.0f * static_cast<float>(i), radius, radius * 1.1f, {0, y, 0}));
        handle.push_back(std::move(row));
    }
    part.Surface.AddSurface(
        handle, none, {0.72f, 0, 0.26f, 1},
        [=](const Vec3& p, const Vec3&) { return Shade(grip, 0.85f + 0.15f * std::sin(p.y * 500)); }, true);
    return part;
}
