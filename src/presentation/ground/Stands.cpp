#include "presentation/ground/GroundMeshes.h"

namespace {
void EachPiece(int pieces, const auto& call) { // from where to where it goes along a stand, 0 to 1
    for (int i = 0; i < pieces; ++i)
        call(static_cast<float>(i) / static_cast<float>(pieces), static_cast<float>(i + 1) / static_cast<float>(pieces));
}

// A stand's own measure: how far along its front (0 to 1), how far behind it, how high.
class Front {
public:
    explicit Front(const StandPlan& stand) : Stand(stand) {
        const float half = (stand.To - stand.From) * 0.5f;
        Middle = stand.From + half;
        HalfWidth = std::tan(half * Radians) * stand.Distance;
    }
    Vec3 At(float along, float back, float height) const {
        if (!Stand.IsStraight) return Around(Lerp(Stand.From, Stand.To, along), Stand.Distance + back, height);
        const Vec3 out = Around(Middle, 1), right(out.z, 0, -out.x);
        return out * (Stand.Distance + back) + right * (HalfWidth * (along * 2 - 1)) + Vec3(0, height, 0);
    }
    float Length(float back) const {
        return Stand.IsStraight ? HalfWidth * 2 : (Stand.To - Stand.From) * Radians * (Stand.Distance + back);
    }
    // Upright, seen from the pitch.
    void Wall(MeshBuilder& mesh, float from, float to, float back, float low, float high, Colour colour,
              Rect texture = {0, 0, 1, 1}) const {
        mesh.Quad(At(from, back, low), At(from, back, high), At(to, back, high), At(to, back, low), colour, texture);
    }
    void WallOutside(MeshBuilder& mesh, float from, float to, float back, float low, float high, Colour colour,
                     Rect texture = {0, 0, 1, 1}) const {
        mesh.Quad(At(to, back, low), At(to, back, high), At(from, back, high), At(from, back, low), colour, texture);
    }
    void End(MeshBuilder& mesh, bool isLast, const std::vector<Vec2>& outline,
             Colour colour) const; // (back, height), convex from the first
private:
    const StandPlan& Stand;
    float Middle, HalfWidth;
};

void Front::End(MeshBuilder& mesh, bool isLast, const std::vector<Vec2>& outline, Colour colour) const {
    const float along = isLast ? 1.0f : 0.0f;
    const Vec3 side = Normalised(At(isLast ? 1.0f : 0.0f, 0, 0) - At(isLast ? 0.0f : 1.0f, 0, 0));
    std::vector<uint32_t> corners;
    for (const Vec2& point : outline) corners.push_back(mesh.Corner(At(along, point.x, point.y), side, colour));
    for (size_t i = 1; i + 1 < corners.size(); ++i) {
        if (isLast)
            mesh.Triangle(corners[0], corners[i], corners[i + 1]);
        else
            mesh.Triangle(corners[0], corners[i + 1], corners[i]);
    }
}
} // namespace

void GroundMeshes::AddFlag(Vec3 top, Vec2 size, Colour first, Colour second, bool isHeld) {
    const Vec3 inwards = Normalised(Vec3(-top.x, 0, -top.z)), along(inwards.z, 0, -inwards.x);
    const int pieces = isHeld ? 3 : 7;
    for (int band = 0; band < 2; ++band) {
        Colour look = band == 0 ? first : second;
        look.A = isHeld ? 0.5f : 1;
        const float high = -size.y * static_cast<float>(band) / 2, low = high - size.y / 2;
        for (int i = 0; i < pieces; ++i) {
            const float from = static_cast<float>(i) / static_cast<float>(pieces),
                        to = static_cast<float>(i + 1) / static_cast<float>(pieces);
            const auto corner = [&](float away, float height, float up) {
                return Flags.Corner(top + along * (away * size.x) + Vec3(0, height, 0), inwards, look, {away, up});
            };
            const float below = band == 0 ? 0.5f : 0, above = band == 0 ? 1 : 0.5f;
            const uint32_t a = corner(from, low, below), b = corner(from, high, above), c = corner(to, high, above),
                           d = corner(to, low, below);
            Flags.Triangle(a, b, c);
            Flags.Triangle(a, c, d);
        }
    }
}

void GroundMeshes::AddTier(const StandPlan& stand, const TierPlan& tier, float back, float height, float roofFront) {
    const Front front(stand);
    const Colour concrete{0.62f, 0.61f, 0.59f};
    const float depth = static_cast<float>(tier.Rows) * tier.Step;
    const int blocks = std::max(1, static_cast<int>(std::lround(front.Length(back + depth / 2) / 13)));
    for (int block = 0; block < blocks; ++block) {
        const float from = static_cast<float>(block) / static_cast<float>(blocks),
                    to = static_cast<float>(block + 1) / static_cast<float>(blocks);
        const bool isSecond = stand.SecondSeats.A > 0 && block % 3 == 1;
        const bool hasDoor = tier.Rows >= 10 && block % 2 == 0 && !stand.IsBank;
        const int doorRow = tier.Rows / 2 - 2;
        for (int row = 0; row < tier.Rows; ++row) {
            const float at = back + static_cast<float>(row) * tier.Step, high = height + static_cast<float>(row) * tier.Rise;
            // Deep under the roof it is darker.
            const float under = std::clamp((at - roofFront) / 14, 0.0f, 1.0f), light = 1 - 0.45f * under;
            const float aisle = 0.6f / front.Length(at), left = from + aisle, right = to - aisle;
            const Colour seats = stand.IsBank ? stand.Seats : Shaded(isSecond ? stand.SecondSeats : stand.Seats, light);
            if (stand.IsBank) {
                Solid.Quad(front.At(from, at, high - tier.Rise), front.At(from, at + tier.Step, high),
                           front.At(to, at + tier.Step, high), front.At(to, at, high - tier.Rise),
                           Shaded(seats, 0.94f + 0.06f * static_cast<float>(row & 1)));
            } else {
                if (row > 0) front.Wall(Solid, from, to, at, high - tier.Rise, high, Shaded(concrete, light * 0.8f));
                Solid.Quad(front.At(left, at, high), front.At(left, at + tier.Step, high), front.At(right, at + tier.Step, high),
                           front.At(right, at, high), Shaded(seats, 0.9f));
                for (const auto& [a, b] : {std::pair(from, left), std::pair(right, to)})
                    Solid.Quad(front.At(a, at, high), front.At(a, at + tier.Step, high), front.At(b, at + tier.Step, high),
                               front.At(b, at, high), Shaded({0.78f, 0.76f, 0.7f}, light));
            }
            const float width = front.Length(at) / static_cast<float>(blocks) - 1.2f, seat = 0.55f;
            const auto people = [&](float a, float b) {
                const float count = std::floor((b - a) * front.Length(at) / seat);
                if (count < 1) return;
                Colour look = stand.Shirts;
                look.A = std::clamp(tier.Filled - (row == 0 ? 0.08f : 0), 0.0f, 1.0f);
                const float shade = std::floor(under * 7 + 0.5f) * 4;   // as the shader reads it
                const float low = row == 0 || stand.IsBank ? 0 : 0.28f; // the row in front hides the rest
                Crowd.Quad(front.At(a, at + 0.5f, high + 1.6f * low), front.At(a, at + 0.5f, high + 1.6f),
                           front.At(b, at + 0.5f, high + 1.6f), front.At(b, at + 0.5f, high + 1.6f * low), look,
                           {Seats, shade + low, count, 1 - low});
                const int before = static_cast<int>(Seats) / 340;
                Seats += count;
                if (static_cast<int>(Seats) / 340 == before || tier.Filled < 0.3f) return;
                const float where = a + (b - a) * std::fmod(Seats * 0.37f, 1.0f); // somebody has brought a flag
                const Colour shirts{stand.Shirts.R, stand.Shirts.G, stand.Shirts.B};
                AddFlag(front.At(where, at + 0.5f, high + 2.7f), {1.5f, 1}, shirts,
                        before % 3 == 0   ? Colour{0.95f, 0.95f, 0.92f}
                        : before % 3 == 1 ? Colour{0.9f, 0.6f, 0.1f}
                                          : shirts,
                        true);
                Solid.Cylinder(front.At(where, at + 0.5f, high + 1), front.At(where, at + 0.5f, high + 2.7f), 0.02f,
                               {0.8f, 0.75f, 0.6f}, 3, -1, false);
            };
            if (hasDoor && row >= doorRow && row < doorRow + 4) {
                const float middle = (left + right) / 2, half = 1.5f / front.Length(at);
                people(left, middle - half);
                people(middle + half, right);
                if (row != doorRow) continue;
                // A way out: a dark opening between two walls.
                const float top = high + 2.3f;
                front.Wall(Solid, middle - half, middle + half, at + tier.Step * 1.2f, high, top, {0.07f, 0.07f, 0.09f});
                Solid.Quad(front.At(middle - half, at, top), front.At(middle - half, at + tier.Step * 5, top),
                           front.At(middle + half, at + tier.Step * 5, top), front.At(middle + half, at, top),
                           Shaded(concrete, light));
                front.Wall(Solid, middle - half, middle + half, at, top - 0.35f, top, Shaded(stand.Wall, light));
            } else if (width > 1)
                people(left, right);
        }
    }
}

void GroundMeshes::AddStand(const StandPlan& stand) {
    const Front front(stand);
    float depth = 0;
    for (const TierPlan& tier : stand.Tiers) depth += tier.Back + static_cast<float>(tier.Rows) * tier.Step;
    const float roofDepth = stand.RoofDepth > 0 ? stand.RoofDepth : depth + 2,
                roofFront = stand.Roof.empty() ? 1e6f : depth - roofDepth;
    const int pieces = stand.IsStraight ? 1 : std::max(1, static_cast<int>(std::lround(front.Length(depth) / 13)));
    const auto each = [&](const auto& call) { EachPiece(pieces, call); };

    float back = 0, height = 0;
    std::vector<Vec2> outline{{0, 0}};
    for (size_t i = 0; i < stand.Tiers.size(); ++i) {
        const TierPlan& tier = stand.Tiers[i];
        const float before = back, floor = height;
        back += tier.Back;
        height += tier.Lift;
        const bool isLowest = i == 0;
        const float light = isLowest || back < roofFront ? 1.0f : 0.8f;
        each([&](float from, float to) {
            const float parapet = stand.IsBank ? 0
                                  : isLowest   ? 0.9f
                                               : 1.0f,
                        low = isLowest ? 0 : height - (tier.Back < 0 ? 0.9f : tier.Lift);
            if (tier.HasRibbon) {
                const float length = front.Length(back) * (to - from) / 12;
                front.Wall(Ribbons, from, to, back - 0.06f, height - 0.25f, height + 0.85f, {},
                           {from * front.Length(back) / 12, static_cast<float>(i * 2 + 1) / 6, length, 1.0f / 6});
            }
            front.Wall(Solid, from, to, back, low, height + parapet, Shaded(stand.Wall, light));
            if (!stand.IsBank) { // the railing seen from behind
                front.WallOutside(Solid, from, to, back + 0.15f, height, height + parapet, Shaded(stand.Wall, 0.7f));
                Solid.Quad(front.At(from, back, height + parapet), front.At(from, back + 0.15f, height + parapet),
                           front.At(to, back + 0.15f, height + parapet), front.At(to, back, height + parapet), stand.Wall);
            }
            if (isLowest) return;
            // The rooms behind the lower tier, and the ceiling over it.
            const float roomsAt = before + 0.4f, top = tier.Back < 0 ? height - 0.9f : height - 0.2f;
            const float wide = front.Length(roomsAt);
            if (tier.Boxes > 0)
                front.Wall(Glass, from, to, roomsAt, std::max(floor, top - tier.Boxes), top, {},
                           {from * wide, 0, (to - from) * wide, tier.Boxes});
            front.Wall(Solid, from, to, roomsAt + 0.05f, floor - 0.5f, top, Shaded(stand.Wall, 0.45f));
            if (tier.Back < 0)
                Solid.Quad(front.At(to, back, low), front.At(to, roomsAt + 0.1f, low), front.At(from, roomsAt + 0.1f, low),
                           front.At(from, back, low), Shaded(stand.Wall, 0.5f));
        });
        AddTier(stand, tier, back, height, roofFront);
        outline.push_back({back, height});
        back += static_cast<float>(tier.Rows) * tier.Step;
        height += static_cast<float>(tier.Rows - 1) * tier.Rise;
        outline.push_back({back, height});
    }
    outline.push_back({back, 0});
    if (stand.IsBank) {
        each([&](float from, float to) { // the far side of the hill
            Solid.Quad(front.At(to, back + 22, -0.5f), front.At(to, back, height), front.At(from, back, height),
                       front.At(from, back + 22, -0.5f), Shaded(stand.Seats, 0.9f));
        });
        front.End(Solid, false, outline, Shaded(stand.Seats, 0.9f));
        front.End(Solid, true, outline, Shaded(stand.Seats, 0.9f));
        return;
    }

    // The back, with rooms that look outwards, and the ends.
    const bool hasRoof = !stand.Roof.empty();
    const float top = hasRoof ? height + stand.RoofHeight : height + 2.2f, wide = front.Length(back);
    each([&](float from, float to) {
        front.Wall(Solid, from, to, back, height - 0.5f, hasRoof ? top : height + 1.5f,
                   Shaded(stand.Wall, hasRoof ? 0.55f : 0.85f));
        front.WallOutside(Glass, from, to, back + 0.6f, 0, top - 1, {}, {from * wide, 0, (to - from) * wide, top});
        front.WallOutside(Solid, from, to, back + 0.6f, top - 1, top, stand.Wall);
        Solid.Quad(front.At(from, back, top), front.At(from, back + 0.6f, top), front.At(to, back + 0.6f, top),
                   front.At(to, back, top), stand.Wall);
    });
    outline.insert(outline.end() - 1, Vec2(back, top));
    outline.back().x = back;
    for (const bool isLast : {false, true}) { // not convex: strips down to the ground
        for (size_t i = 1; i + 2 < outline.size(); ++i)
            if (outline[i + 1].x > outline[i].x)
                front.End(Solid, isLast, {{outline[i].x, 0}, outline[i], outline[i + 1], {outline[i + 1].x, 0}},
                          Shaded(stand.Wall, 0.85f));
        if (hasRoof) front.End(Solid, isLast, {{back - 3, 0}, {back - 3, top}, {back + 0.6f, top}, {back + 0.6f, 0}}, stand.Wall);
    }
    if (!hasRoof) return;

    const float edge = back - roofDepth;
    const RoofPlace place{edge, back, height, top, roofDepth, pieces};
    if (stand.Roof == "Wing") AddWing(stand, place);
    if (stand.Roof == "Sails") AddSails(stand, place);
    if (stand.Roof == "Gable") AddGable(stand, place);
}

// A thin wing on ribs, higher at its front.
void GroundMeshes::AddWing(const StandPlan& stand, const RoofPlace& place) {
    const auto& [edge, back, height, top, roofDepth, pieces] = place;
    const Front front(stand);
    const float lift = roofDepth * 0.12f, thick = 0.7f;
    EachPiece(pieces, [&](float from, float to) {
        // Panels on top, the one at the front lets light through; dark steel below.
        const auto height = [&](float back_) { return top + lift * (back + 2 - back_) / (back + 2 - edge); };
        constexpr int panels = 3;
        for (int i = 0; i < panels; ++i) {
            const float near = Lerp(edge, back + 2, static_cast<float>(i) / panels),
                        far = Lerp(edge, back + 2, static_cast<float>(i + 1) / panels);
            Roofs.Quad(front.At(from, near, height(near) + thick), front.At(from, far, height(far) + thick),
                       front.At(to, far, height(far) + thick), front.At(to, near, height(near) + thick),
                       Shaded(stand.RoofTint, i == 0  ? 1.05f
                                              : i % 2 ? 0.9f
                                                      : 0.97f));
            Roofs.Quad(front.At(to, near, height(near)), front.At(to, far, height(far)), front.At(from, far, height(far)),
                       front.At(from, near, height(near)), Shaded(stand.RoofTint, i == 0 ? 0.85f : 0.55f));
        }
        front.Wall(Roofs, from, to, edge, top + lift - 0.25f, top + lift + thick, Shaded(stand.RoofTint, 0.98f));
        front.WallOutside(Roofs, from, to, back + 2, top, top + thick, stand.RoofTint);
        for (const float along : {from, (from + to) / 2}) {
            const auto beam = [&](float drop) {
                return std::pair(front.At(along, edge + 0.5f, top + lift - drop * 0.4f), front.At(along, back, top - drop));
            };
            Solid.Cylinder(beam(0.1f).first, beam(0.2f).second, 0.16f, Shaded(stand.RoofTint, 0.75f), 4, -1, false);
            Solid.Cylinder(beam(0.8f).first, beam(2.2f).second, 0.13f, Shaded(stand.RoofTint, 0.7f), 4, -1, false);
            for (int i = 0; i < 5; ++i) {
                const float at = static_cast<float>(i) / 5, next = at + 0.2f;
                Solid.Cylinder(Lerp(beam(0.1f).first, beam(0.2f).second, at), Lerp(beam(0.8f).first, beam(2.2f).second, next),
                               0.08f, Shaded(stand.RoofTint, 0.7f), 3, -1, false);
            }
        }
        // Ribs on top carry it from a mast behind.
        const float at = from;
        const Vec3 mast = front.At(at, back + 1, top + roofDepth * 0.28f), foot = front.At(at, back + 1, 0);
        AddFlag(mast + Vec3(0, 3.2f, 0), {3.6f, 2.2f}, stand.Seats, {0.95f, 0.95f, 0.93f});
        Roofs.Cylinder(mast, mast + Vec3(0, 3.4f, 0), 0.08f, stand.RoofTint, 4, -1, false);
        Roofs.Cylinder(foot, mast, 0.45f, Shaded(stand.RoofTint, 0.9f), 6, 0.3f, false);
        Roofs.Cylinder(mast, front.At(at, edge + roofDepth * 0.2f, top + lift * 0.8f + thick), 0.12f,
                       Shaded(stand.RoofTint, 0.85f), 4, -1, false);
        Roofs.Cylinder(mast, front.At(at, edge + roofDepth * 0.55f, top + lift * 0.5f + thick), 0.12f,
                       Shaded(stand.RoofTint, 0.85f), 4, -1, false);
    });
    if (stand.HasLamps) {
        const int lamps = std::max(2, static_cast<int>(front.Length(edge) / 3.2f));
        for (int i = 0; i < lamps; ++i) {
            const float along = (static_cast<float>(i) + 0.5f) / static_cast<float>(lamps);
            const Vec3 place = front.At(along, edge - 0.3f, top + lift + 0.55f), inwards = Normalised(-place);
            const Vec3 across = Normalised(glm::cross(Vec3(0, 1, 0), inwards)) * 0.55f, up(0, 0.3f, 0);
            Lamps.Quad(place + across - up, place + across + up, place - across + up, place - across - up);
            if (i % 2 == 0) Glows.Glow(place + inwards * 0.2f, inwards, {1, 0.98f, 0.93f, 0.8f});
        }
    }
}

// White cloth between masts, sagging towards its corners.
void GroundMeshes::AddSails(const StandPlan& stand, const RoofPlace& place) {
    const auto& [edge, back, height, top, roofDepth, pieces] = place;
    const Front front(stand);
    const int sails = std::max(1, static_cast<int>(std::lround(front.Length(back) / 14)));
    for (int i = 0; i < sails; ++i) {
        const float from = static_cast<float>(i) / static_cast<float>(sails),
                    to = static_cast<float>(i + 1) / static_cast<float>(sails);
        const Vec3 peak = front.At((from + to) / 2, edge + roofDepth * 0.45f, top + 5.5f);
        constexpr int rings = 5, around = 16;
        std::array<std::array<Vec3, around + 1>, rings + 1> points;
        for (int ring = 0; ring <= rings; ++ring)
            for (int k = 0; k <= around; ++k) {
                const float turn = static_cast<float>(k) / around * 4, side = std::fmod(turn, 1.0f);
                const std::array<Vec2, 5> corners{Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0), Vec2(0, 0)};
                const auto corner = static_cast<size_t>(std::min(turn, 3.999f));
                const Vec2 rim = k == around ? corners[4] : glm::mix(corners[corner], corners[corner + 1], side);
                const float lift = 1.3f * 4 * side * (1 - side); // the edge rises between its corners
                const Vec3 low = front.At(Lerp(from, to, rim.x), edge + rim.y * (roofDepth + 1), top + lift);
                const float out = static_cast<float>(ring) / rings;
                Vec3 point = Lerp(peak, low, out);
                point.y = low.y + (peak.y - low.y) * (1 - out) * (1 - out);
                points[static_cast<size_t>(ring)][static_cast<size_t>(k)] = point;
            }
        MeshBuilder cloth;
        for (size_t ring = 0; ring < rings; ++ring)
            for (size_t k = 0; k < around; ++k) {
                const float light = 0.9f + 0.1f * static_cast<float>(ring) / rings;
                cloth.Quad(points[ring + 1][k], points[ring + 1][k + 1], points[ring][k + 1], points[ring][k],
                           Shaded(stand.RoofTint, light));
            }
        cloth.SmoothNormals();
        const auto above = cloth.Finish();
        Roofs.Add(*above);
        for (size_t k = 0; k < above->Corners.size(); k += 3) std::swap(above->Corners[k], above->Corners[k + 1]);
        for (Vec3& normal : above->Normals) normal = -normal;
        for (auto& colour : above->Colours)
            for (size_t part = 0; part < 3; ++part) colour[part] = static_cast<uint8_t>(colour[part] * 0.86f);
        Roofs.Add(*above);
        Roofs.Cylinder(front.At((from + to) / 2, edge + roofDepth * 0.45f, height - 2), peak + Vec3(0, 1.2f, 0), 0.16f,
                       {0.9f, 0.9f, 0.92f}, 6, 0.1f);
        for (const float corner : {from, to})
            Roofs.Cylinder(front.At(corner, edge, 0), front.At(corner, edge, top), 0.13f, {0.9f, 0.9f, 0.92f}, 6);
    }
}

// Tiles on both sides of a ridge, gables towards the ground, white posts.
void GroundMeshes::AddGable(const StandPlan& stand, const RoofPlace& place) {
    const auto& [edge, back, height, top, roofDepth, pieces] = place;
    const Front front(stand);
    const float ridge = top + roofDepth * 0.34f, middle = (edge + back) / 2, over = 0.9f, ends = 1.2f / front.Length(back);
    const Colour tiles = stand.RoofTint, white{0.95f, 0.95f, 0.93f};
    Roofs.Quad(front.At(-ends, edge - over, top - 0.3f), front.At(0.06f, middle, ridge), front.At(0.94f, middle, ridge),
               front.At(1 + ends, edge - over, top - 0.3f), tiles);
    Roofs.Quad(front.At(1 + ends, back + over, top - 0.3f), front.At(0.94f, middle, ridge), front.At(0.06f, middle, ridge),
               front.At(-ends, back + over, top - 0.3f), tiles);
    for (const bool isLast : {false, true}) {
        const float end = isLast ? 1 + ends : -ends, in = isLast ? 0.94f : 0.06f;
        const Vec3 a = front.At(end, edge - over, top - 0.3f), b = front.At(in, middle, ridge),
                   c = front.At(end, back + over, top - 0.3f);
        const Vec3 normal = Normalised(isLast ? glm::cross(b - a, c - a) : glm::cross(c - a, b - a));
        const uint32_t first = Roofs.Corner(a, normal, tiles);
        Roofs.Corner(b, normal, tiles);
        Roofs.Corner(c, normal, tiles);
        if (isLast)
            Roofs.Triangle(first, first + 1, first + 2);
        else
            Roofs.Triangle(first, first + 2, first + 1);
    }
    Roofs.Quad(front.At(1 + ends, edge - over, top - 0.35f), front.At(1 + ends, back, top - 0.35f),
               front.At(-ends, back, top - 0.35f), front.At(-ends, edge - over, top - 0.35f), {0.55f, 0.53f, 0.5f});
    front.Wall(Roofs, -ends, 1 + ends, edge - over, top - 0.75f, top - 0.25f, white);
    const int gables = std::max(1, static_cast<int>(front.Length(0) / 16));
    for (int i = 0; i < gables; ++i) {
        const float at = (static_cast<float>(i) + 0.5f) / static_cast<float>(gables), half = 2.6f / front.Length(0);
        const Vec3 left = front.At(at - half, edge - over - 0.1f, top - 0.3f),
                   right = front.At(at + half, edge - over - 0.1f, top - 0.3f),
                   tip = front.At(at, edge - over - 0.1f, top + 2.6f), far = front.At(at, middle - 1, top + 2.6f);
        const Vec3 normal = Normalised(glm::cross(tip - left, right - left));
        const uint32_t first = Roofs.Corner(left, normal, white);
        Roofs.Corner(tip, normal, white);
        Roofs.Corner(right, normal, white);
        Roofs.Triangle(first, first + 1, first + 2);
        for (const bool isRight : {false, true}) {
            const Vec3 a = isRight ? tip : left, b = isRight ? right : tip, n = Normalised(glm::cross(far - a, b - a));
            const uint32_t corner = Roofs.Corner(a, n, tiles);
            Roofs.Corner(far, n, tiles);
            Roofs.Corner(b, n, tiles);
            Roofs.Triangle(corner, corner + 1, corner + 2);
        }
    }
    const int posts = std::max(2, static_cast<int>(front.Length(0) / 6));
    for (int i = 0; i <= posts; ++i) {
        const float at = static_cast<float>(i) / static_cast<float>(posts);
        Roofs.Cylinder(front.At(at, edge, 0), front.At(at, edge, top - 0.3f), 0.14f, white, 6, -1, false);
    }
    if (stand.IsTower) {
        const Vec3 foot = front.At(0.5f, middle, ridge - 1.5f);
        const float turn = (stand.From + stand.To) / 2;
        const Mat4 before = Roofs.Place;
        Roofs.Place = glm::mat4_cast(FromEuler({0, turn, 0}));
        Roofs.Place[3] = Vec4(foot, 1);
        Roofs.Box({0, 2.5f, 0}, {3.6f, 5, 3.6f}, white);
        Roofs.Cylinder({0, 5, 0}, {0, 8.4f, 0}, 3, tiles, 4, 0);
        Roofs.Cylinder({0, 8, 0}, {0, 12, 0}, 0.07f, white, 5);
        AddFlag(foot + Vec3(0, 11.9f, 0), {2.6f, 1.6f}, tiles, white);
        Roofs.Cylinder({0, 3, -1.85f}, {0, 3, -1.8f}, 1.25f, {0.13f, 0.15f, 0.2f}, 20);
        Roofs.Cylinder({0, 3, -1.92f}, {0, 3, -1.84f}, 1.1f, {0.97f, 0.96f, 0.9f}, 20);
        Roofs.Box({0, 3.35f, -1.95f}, {0.1f, 0.8f, 0.03f}, {0.1f, 0.1f, 0.12f});
        Roofs.Box({0.25f, 3, -1.95f}, {0.6f, 0.1f, 0.03f}, {0.1f, 0.1f, 0.12f});
        Roofs.Place = before;
    }
}
