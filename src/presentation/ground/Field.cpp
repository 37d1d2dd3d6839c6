#include "foundation/ModeInfo.h"
#include "presentation/ground/GroundMeshes.h"
#include "presentation/ground/GroundPlan.h"

namespace {
// The square in the middle of the field: eleven strips, of which the middle one is the pitch in use. The outfield leaves it out,
// so that no grass is drawn twice.
constexpr float StripWidth = 3.05f, HalfPitchWidth = StripWidth / 2, HalfSquareWidth = StripWidth * 5.5f;
constexpr float HalfPitchLength = 12.5f, HalfSquareLength = HalfPitchLength + 0.4f;
constexpr Colour White{0.96f, 0.96f, 0.96f};

void AddOutfield(MeshBuilder& grass, float edge) {
    constexpr int pieces = 96;
    // the point on the edge of the square that lies in this direction from the middle
    const auto square = [&](float degrees) {
        const Vec3 way = PointAtAngle(degrees, 1);
        const float reach =
            std::min(HalfSquareWidth / std::max(std::abs(way.x), 1e-5f), HalfSquareLength / std::max(std::abs(way.z), 1e-5f));
        return way * reach;
    };
    std::vector<float> turns;
    const float corner = std::atan2(HalfSquareWidth, HalfSquareLength) / RadiansPerDegree;
    for (int i = 0; i < pieces; ++i) turns.push_back(360.0f * static_cast<float>(i) / pieces);
    for (const float turn : {corner, 180 - corner, 180 + corner, 360 - corner}) turns.push_back(turn);
    std::sort(turns.begin(), turns.end());
    turns.push_back(360);
    for (size_t i = 0; i + 1 < turns.size(); ++i)
        grass.Quad(square(turns[i]), PointAtAngle(turns[i], edge), PointAtAngle(turns[i + 1], edge), square(turns[i + 1]));
}

// Returns points across the square: x in metres, and the share of grass that is left there. Between two points the share changes
// gradually.
std::vector<Vec2> GrassCoverOfStrips() {
    std::vector<Vec2> left{{-HalfSquareWidth, 1}};
    for (int i = -5; i <= 5; ++i) {
        const float x = static_cast<float>(i) * StripWidth, inner = i == 0 ? HalfPitchWidth : HalfPitchWidth - 0.12f;
        const bool isUsed = i == -2 || i == 3; // strips that were used in recent matches
        const float grass = i == 0 ? 0.7f : isUsed ? 0.62f : i % 2 == 0 ? 0.94f : 0.97f;
        left.insert(left.end(), {{x - inner, grass}, {x + inner, grass}});
    }
    left.emplace_back(HalfSquareWidth, 1);
    return left;
}
void AddCricketSquare(MeshBuilder& grass, MeshBuilder& pitch) {
    const std::vector<Vec2> left = GrassCoverOfStrips();
    std::vector<uint32_t> corners;
    for (const float z : {-HalfSquareLength, -HalfPitchLength, HalfPitchLength, HalfSquareLength})
        for (const Vec2& at : left)
            corners.push_back(grass.Vertex({at.x, 0, z}, {0, 1, 0}, {1, 1, 1, std::abs(z) == HalfSquareLength ? 1 : at.y}));
    for (size_t row = 0; row < 3; ++row)
        for (size_t i = 0; i + 1 < left.size(); ++i) {
            if (row == 1 && left[i].x == -HalfPitchWidth) continue; // the pitch has a mesh of its own
            const size_t near = row * left.size() + i, far = near + left.size();
            grass.Triangle(corners[near], corners[far], corners[far + 1]);
            grass.Triangle(corners[near], corners[far + 1], corners[near + 1]);
        }
    pitch.Quad({-HalfPitchWidth, 0, -HalfPitchLength}, {-HalfPitchWidth, 0, HalfPitchLength},
               {HalfPitchWidth, 0, HalfPitchLength}, {HalfPitchWidth, 0, -HalfPitchLength}, {},
               {-HalfPitchWidth, -HalfPitchLength, StripWidth, HalfPitchLength * 2});
}

// words on the grass beyond both ends of the pitch, to be read by the camera behind the other end
void AddPaintedWords(MeshBuilder& paint) {
    for (const float end : {-1.0f, 1.0f}) {
        const float near = 38 * end, far = 46 * end, side = 20 * end;
        paint.Quad({-side, 0.015f, near}, {-side, 0.015f, far}, {side, 0.015f, far}, {side, 0.015f, near});
    }
}
void AddBoundaryRope(MeshBuilder& solid, float innerRadius) {
    constexpr int cushions = 160;
    for (int i = 0; i < cushions; ++i) {
        const float from = 360.0f * static_cast<float>(i) / cushions, to = from + 360.0f / cushions - 0.05f;
        const Colour look = i % 4 == 0 ? Colour{0.8f, 0.14f, 0.16f} : Colour{0.95f, 0.95f, 0.95f};
        const float far = innerRadius + 0.45f, high = 0.22f;
        solid.Quad(PointAtAngle(from, innerRadius), PointAtAngle(from, innerRadius + 0.2f, high),
                   PointAtAngle(to, innerRadius + 0.2f, high), PointAtAngle(to, innerRadius), look);
        solid.Quad(PointAtAngle(to, far), PointAtAngle(to, innerRadius + 0.2f, high),
                   PointAtAngle(from, innerRadius + 0.2f, high), PointAtAngle(from, far), look);
    }
}
void AddFieldingCircle(MeshBuilder& solid) { // white discs that mark the inner fielding circle
    constexpr float radius = 27.4f, size = 0.16f;
    for (const float end : {-1.0f, 1.0f})
        for (int i = 0; i <= 18; ++i) {
            Vec3 place = PointAtAngle(-90 + 10.0f * static_cast<float>(i), radius);
            place.z = (place.z + 10) * end;
            solid.Disc(place + Vec3(0, 0.02f, 0), size, White, 8);
        }
    for (const float side : {-radius, radius})
        for (int i = -1; i <= 1; ++i) solid.Disc({side, 0.02f, static_cast<float>(i) * 5}, size, White, 8);
}
void AddAdvertBoards(MeshBuilder& boards, MeshBuilder& solid, float innerRadius) {
    constexpr int count = 66;
    for (int i = 0; i < count; ++i) {
        const float from = 360.0f * static_cast<float>(i) / count, to = 360.0f * static_cast<float>(i + 1) / count;
        const float far = innerRadius + 0.5f, high = 0.95f;
        boards.Quad(PointAtAngle(from, innerRadius), PointAtAngle(from, innerRadius + 0.12f, high),
                    PointAtAngle(to, innerRadius + 0.12f, high), PointAtAngle(to, innerRadius), {},
                    {static_cast<float>(i), 0, 1, 1.0f / 6});
        solid.Quad(PointAtAngle(to, far), PointAtAngle(to, innerRadius + 0.12f, high),
                   PointAtAngle(from, innerRadius + 0.12f, high), PointAtAngle(from, far), {0.2f, 0.21f, 0.24f});
    }
}
// Sight screens behind the bowler's arm at both ends: boards in a steel frame, white for the red ball of a test match, otherwise
// dark. Their normals point upwards, because one of the two screens would otherwise look grey all day.
void AddSightScreens(MeshBuilder& solid, float distance) {
    constexpr float half = 7, low = 0.5f, high = 6.2f, joint = 0.08f;
    constexpr int boards = 8, panels = 4;
    constexpr Colour steel{0.2f, 0.23f, 0.28f};
    const Colour board = CurrentMode().IsTestMatch ? Colour{1, 1, 1} : Colour{0.13f, 0.17f, 0.2f}, gap = Shaded(board, 0.78f);
    for (const float end : {0.0f, 180.0f}) {
        const Vec3 out = PointAtAngle(end, 1), right(out.z, 0, -out.x), foot = out * distance, middle(0, (low + high) / 2, 0);
        const Vec3 lit = Normalised(Vec3(0, 2, 0) - out);
        const auto plate = [&](Vec2 from, Vec2 to, float before, Colour colour) { // `from` and `to`: metres to the right and up
            const auto corner = [&](float x, float y) {
                return solid.Vertex(foot + right * x + Vec3(0, y, 0) - out * before, lit, colour);
            };
            const uint32_t first = corner(from.x, from.y);
            for (const Vec2 at : {Vec2(from.x, to.y), to, Vec2(to.x, from.y)}) corner(at.x, at.y);
            solid.Triangle(first, first + 1, first + 2);
            solid.Triangle(first, first + 2, first + 3);
        };
        constexpr float tall = (high - low) / boards, wide = half * 2 / panels;
        for (int i = 0; i < boards; ++i) {
            const float from = low + tall * static_cast<float>(i);
            plate({-half, from}, {half, from + joint}, 0, gap);
            plate({-half, from + joint}, {half, from + tall}, 0, board);
        }
        for (int i = 1; i < panels; ++i) {
            const float at = wide * static_cast<float>(i) - half;
            plate({at - joint, low}, {at + joint, high}, 0.05f, gap);
        }
        solid.Box(foot + out * 0.15f + middle, {half * 2, high - low, 0.1f}, {0.5f, 0.52f, 0.55f});
        for (const float edge : {low, high}) solid.Box(foot + Vec3(0, edge, 0), {half * 2 + 0.25f, 0.25f, 0.4f}, steel);
        for (const float edge : {-half, half}) solid.Box(foot + middle + right * edge, {0.25f, high - low, 0.4f}, steel);
    }
}
} // namespace

void GroundMeshes::AddField(const GroundPlan& plan) {
    AddOutfield(Grass, plan.Boards + 4);
    AddCricketSquare(Grass, Pitch);
    AddPaintedWords(Paint);
    AddBoundaryRope(Solid, plan.Rope);
    AddFieldingCircle(Solid);
    AddAdvertBoards(Boards, Solid, plan.Boards);
    AddSightScreens(Solid, plan.Boards + 2.2f);
    AddSurroundingLand(plan);
}

void GroundMeshes::AddFloodlightPylon(const FloodlightPylonPlan& pylon) {
    const Vec3 foot = PointAtAngle(pylon.Angle, pylon.Distance), top = foot + Vec3(0, pylon.Height, 0),
               inwards = Normalised(Vec3(-foot.x, -pylon.Height, -foot.z));
    const Vec3 across = Normalised(glm::cross(Vec3(0, 1, 0), inwards)), up = glm::cross(inwards, across);
    const Colour steel{0.74f, 0.76f, 0.8f};
    // Three legs that lean together, with rungs between them.
    for (int leg = 0; leg < 3; ++leg) {
        const Vec3 out = PointAtAngle(static_cast<float>(leg) * 120 + pylon.Angle, 2.6f),
                   next = PointAtAngle(static_cast<float>(leg + 1) * 120 + pylon.Angle, 2.6f);
        RoofsAndPylons.Cylinder(foot + out, top + out * 0.22f, 0.28f, steel, 5, 0.16f, false);
        constexpr int rungs = 9;
        for (int i = 0; i < rungs; ++i) {
            const float low = static_cast<float>(i) / rungs, high = static_cast<float>(i + 1) / rungs;
            RoofsAndPylons.Cylinder(Lerp(foot + out, top + out * 0.22f, low), Lerp(foot + next, top + next * 0.22f, high), 0.09f,
                                    steel, 4, -1, false);
        }
    }
    constexpr int columns = 9, rows = 7;
    const Vec3 head = top + up * 4.5f;
    const float wide = columns * 1.15f, tall = rows * 1.15f;
    const auto plate = [&](MeshBuilder& mesh, Vec3 middle, float x, float y, bool isFront, Colour colour) {
        const Vec3 a = across * (isFront ? x : -x), b = up * y;
        mesh.Quad(middle + a - b, middle + a + b, middle - a + b, middle - a - b, colour);
    };
    plate(RoofsAndPylons, head - inwards * 0.4f, wide / 2 + 0.4f, tall / 2 + 0.4f, true, {0.4f, 0.42f, 0.46f});
    plate(RoofsAndPylons, head - inwards * 0.45f, wide / 2 + 0.4f, tall / 2 + 0.4f, false, {0.55f, 0.57f, 0.6f});
    for (int x = 0; x < columns; ++x)
        for (int y = 0; y < rows; ++y) {
            const Vec3 place = head + across * ((static_cast<float>(x) - (columns - 1) * 0.5f) * 1.15f) +
                               up * ((static_cast<float>(y) - (rows - 1) * 0.5f) * 1.15f);
            plate(Lamps, place - inwards * 0.3f, 0.45f, 0.45f, true, {});
            if ((x + y) % 2 == 0) Glows.Glow(place, inwards, {1, 0.98f, 0.93f, 1});
        }
}

void GroundMeshes::AddBigScreen(const BigScreenPlan& screen) {
    const Vec3 out = PointAtAngle(screen.Angle, 1), right(out.z, 0, -out.x),
               middle = out * screen.Distance + Vec3(0, screen.Height + screen.Tall / 2, 0);
    const auto plate = [&](MeshBuilder& mesh, float behind, float x, float y, bool isFront, Colour colour) {
        const Vec3 a = right * (isFront ? x : -x), b(0, y, 0), m = middle + out * behind;
        mesh.Quad(m - a - b, m - a + b, m + a + b, m + a - b, colour);
    };
    plate(Screens, 0, screen.Width / 2, screen.Tall / 2, true, {});
    plate(RoofsAndPylons, 0.1f, screen.Width / 2 + 0.6f, screen.Tall / 2 + 0.6f, true, {0.1f, 0.11f, 0.13f});
    plate(RoofsAndPylons, 1.2f, screen.Width / 2 + 0.6f, screen.Tall / 2 + 0.6f, false, {0.35f, 0.37f, 0.4f});
    for (const float side : {-0.35f, 0.35f}) {
        const Vec3 foot = out * (screen.Distance + 0.8f) + right * (screen.Width * side);
        RoofsAndPylons.Cylinder(foot, foot + Vec3(0, screen.Height + screen.Tall, 0), 0.4f, {0.4f, 0.42f, 0.45f}, 6, -1, false);
    }
}
