#include "presentation/ground/GroundMeshes.h"
#include "presentation/ground/GroundPlan.h"

namespace {
constexpr Colour Concrete{0.62f, 0.61f, 0.59f};

// Divides a stand into pieces and runs `call` for each, with the two ends of the piece: 0 to 1 along the stand.
void ForEachSectionOfStand(int pieces, const auto& call) {
    for (int i = 0; i < pieces; ++i)
        call(static_cast<float>(i) / static_cast<float>(pieces), static_cast<float>(i + 1) / static_cast<float>(pieces));
}

// Converts a position in a stand to one on the ground: `along` is 0 to 1 from one end of the stand to the other, `back` the
// distance behind its front row.
class StandCoordinates {
public:
    explicit StandCoordinates(const StandPlan& stand) : Stand(stand) {
        const float half = (stand.To - stand.From) * 0.5f;
        MiddleAngle = stand.From + half;
        HalfFrontLength = std::tan(half * RadiansPerDegree) * stand.Distance;
    }
    Vec3 At(float along, float back, float height) const {
        if (!Stand.IsStraight) return PointAtAngle(Lerp(Stand.From, Stand.To, along), Stand.Distance + back, height);
        const Vec3 out = PointAtAngle(MiddleAngle, 1), right(out.z, 0, -out.x);
        return out * (Stand.Distance + back) + right * (HalfFrontLength * (along * 2 - 1)) + Vec3(0, height, 0);
    }
    float Length(float back) const {
        return Stand.IsStraight ? HalfFrontLength * 2 : (Stand.To - Stand.From) * RadiansPerDegree * (Stand.Distance + back);
    }
    // `AddWallFacingPitch` adds a vertical wall that is visible from the pitch, `AddWallFacingOutwards` one that is visible from
    // outside.
    void AddWallFacingPitch(MeshBuilder& mesh, float from, float to, float back, float low, float high, Colour colour,
                            Rect texture = {0, 0, 1, 1}) const {
        mesh.Quad(At(from, back, low), At(from, back, high), At(to, back, high), At(to, back, low), colour, texture);
    }
    void AddWallFacingOutwards(MeshBuilder& mesh, float from, float to, float back, float low, float high, Colour colour,
                               Rect texture = {0, 0, 1, 1}) const {
        mesh.Quad(At(to, back, low), At(to, back, high), At(from, back, high), At(from, back, low), colour, texture);
    }
    // `AddFloor` adds a horizontal surface that is visible from above, `AddCeiling` one that is visible from below.
    void AddFloor(MeshBuilder& mesh, float from, float to, float near, float far, float height, Colour colour) const {
        mesh.Quad(At(from, near, height), At(from, far, height), At(to, far, height), At(to, near, height), colour);
    }
    void AddCeiling(MeshBuilder& mesh, float from, float to, float near, float far, float height, Colour colour) const {
        mesh.Quad(At(to, near, height), At(to, far, height), At(from, far, height), At(from, near, height), colour);
    }
    // An end wall of the stand. The outline has points (back, height) and must be convex.
    void AddEndWall(MeshBuilder& mesh, bool isLast, const std::vector<Vec2>& outline, Colour colour) const;

private:
    const StandPlan& Stand;
    float MiddleAngle, HalfFrontLength;
};

void StandCoordinates::AddEndWall(MeshBuilder& mesh, bool isLast, const std::vector<Vec2>& outline, Colour colour) const {
    const float along = isLast ? 1.0f : 0.0f;
    const Vec3 side = Normalised(At(isLast ? 1.0f : 0.0f, 0, 0) - At(isLast ? 0.0f : 1.0f, 0, 0));
    std::vector<uint32_t> corners;
    for (const Vec2& point : outline) corners.push_back(mesh.Vertex(At(along, point.x, point.y), side, colour));
    for (size_t i = 1; i + 1 < corners.size(); ++i) {
        if (isLast)
            mesh.Triangle(corners[0], corners[i], corners[i + 1]);
        else
            mesh.Triangle(corners[0], corners[i + 1], corners[i]);
    }
}

// what a roof covers: its front edge, its back, the height of the last row, the top of the back wall, its depth
struct RoofExtent {
    float Edge, Back, Height, Top, Depth;
};
struct PositionOfSeatingTier { // the position of a tier's first row, and of the end of the tier below
    bool IsLowestSeatingTier;
    float Back, Height, BackOfTierBelow, HeightOfTierBelow;
};
struct Row { // one row of seats, within one block
    const SeatingTierPlan& Tier;
    int Number; // 0 for the front row
    // `From` and `To` are the ends of the block; `Left` and `Right` are the ends of its seats, without the aisles.
    float From, To, Left, Right;
    float Back, Height;
    float ShadeUnderRoof; // how far the row is under the roof, and so how dark: 0 to 1
    bool UsesSecondSeatColour;
    float Light() const { return 1 - 0.45f * ShadeUnderRoof; }
};

class StandBuilder {
public:
    StandBuilder(GroundMeshes& ground, const StandPlan& stand);
    void Build();

private:
    void AddSeatingTierFront(const SeatingTierPlan& tier, const PositionOfSeatingTier& place, int number);
    void AddGlassFrontedRooms(const SeatingTierPlan& tier, const PositionOfSeatingTier& place, float from, float to);
    void AddSeatingTier(const SeatingTierPlan& tier, float back, float height);
    int CountSeatBlocks(const SeatingTierPlan& tier, float back) const; // number of blocks of seats, which aisles separate
    void AddSeats(const Row& row);
    void AddSpectators(const Row& row, float from, float to);
    void AddExit(const Row& row, float from, float to);
    void AddGrassBankOuterSlope(float back, float height, const std::vector<Vec2>& outline);
    void AddBackWall(float back, float height, float top);
    void AddEndWalls(float back, float top, std::vector<Vec2> outline);
    void AddWingShapedRoof(const RoofExtent& place);
    void AddSailRoof(const RoofExtent& place);
    void AddGabledRoof(const RoofExtent& place);
    void AddClockTower(Vec3 foot);
    void AddFlag(Vec3 top, Vec2 size, Colour first, Colour second, bool isHeld = false);

    GroundMeshes& Ground;
    const StandPlan& Stand;
    const StandCoordinates Space;
    MeshBuilder &Solid = Ground.Solid, &Landscape = Ground.Landscape, &Roofs = Ground.RoofsAndPylons, &Glass = Ground.Glass,
                &Lamps = Ground.Lamps, &Glows = Ground.Glows;
    float Depth = 0, RoofDepth, RoofFront; // depth of all tiers, depth of the roof, and where the roof begins
    int StandSectionCount;
};

StandBuilder::StandBuilder(GroundMeshes& ground, const StandPlan& stand) : Ground(ground), Stand(stand), Space(stand) {
    for (const SeatingTierPlan& tier : stand.Tiers) Depth += tier.Back + static_cast<float>(tier.Rows) * tier.Step;
    RoofDepth = stand.RoofDepth > 0 ? stand.RoofDepth : Depth + 2;
    RoofFront = stand.Roof == RoofKind::None ? 1e6f : Depth - RoofDepth;
    StandSectionCount = stand.IsStraight ? 1 : std::max(1, static_cast<int>(std::lround(Space.Length(Depth) / 13)));
}

void StandBuilder::Build() {
    float back = 0, height = 0;
    std::vector<Vec2> outline{{0, 0}};
    for (size_t i = 0; i < Stand.Tiers.size(); ++i) {
        const SeatingTierPlan& tier = Stand.Tiers[i];
        const PositionOfSeatingTier place{i == 0, back + tier.Back, height + tier.Lift, back, height};
        back = place.Back;
        height = place.Height;
        AddSeatingTierFront(tier, place, static_cast<int>(i));
        AddSeatingTier(tier, back, height);
        outline.push_back({back, height});
        back += static_cast<float>(tier.Rows) * tier.Step;
        height += static_cast<float>(tier.Rows - 1) * tier.Rise;
        outline.push_back({back, height});
    }
    outline.push_back({back, 0});
    if (Stand.IsBank) return AddGrassBankOuterSlope(back, height, outline);

    const float top = height + (Stand.Roof == RoofKind::None ? 2.2f : Stand.RoofHeight);
    AddBackWall(back, height, top);
    AddEndWalls(back, top, std::move(outline));
    const RoofExtent roof{back - RoofDepth, back, height, top, RoofDepth};
    if (Stand.Roof == RoofKind::Wing) AddWingShapedRoof(roof);
    if (Stand.Roof == RoofKind::Sails) AddSailRoof(roof);
    if (Stand.Roof == RoofKind::Gable) AddGabledRoof(roof);
}

void StandBuilder::AddSeatingTierFront(const SeatingTierPlan& tier, const PositionOfSeatingTier& place, int number) {
    const float back = place.Back, height = place.Height;
    const float light = place.IsLowestSeatingTier || back < RoofFront ? 1.0f : 0.8f;
    const float parapet = Stand.IsBank ? 0 : place.IsLowestSeatingTier ? 0.9f : 1.0f;
    const float low = place.IsLowestSeatingTier ? 0 : height - (tier.Back < 0 ? 0.9f : tier.Lift);
    // a whole number of adverts, so that none is cut off at the end of the stand
    const float boards = std::max(1.0f, std::round(Space.Length(back) / 12));
    // divided in the same way as the seats, so that a curved front bends where the rows of seats do
    ForEachSectionOfStand(Stand.IsStraight ? 1 : CountSeatBlocks(tier, back), [&](float from, float to) {
        if (tier.HasRibbon)
            Space.AddWallFacingPitch(Ground.Ribbons, from, to, back - 0.06f, height - 0.25f, height + 0.85f, {},
                                     {from * boards, static_cast<float>(number * 2 + 1) / 6, (to - from) * boards, 1.0f / 6});
        Space.AddWallFacingPitch(Solid, from, to, back, low, height + parapet, Shaded(Stand.Wall, light));
        if (!Stand.IsBank) { // the back of the parapet and its top
            Space.AddWallFacingOutwards(Solid, from, to, back + 0.15f, height, height + parapet, Shaded(Stand.Wall, 0.7f));
            Space.AddFloor(Solid, from, to, back, back + 0.15f, height + parapet, Stand.Wall);
        }
        if (!place.IsLowestSeatingTier) AddGlassFrontedRooms(tier, place, from, to);
        // the underside of a tier that overhangs the one below
        if (!place.IsLowestSeatingTier && tier.Back < 0)
            Space.AddCeiling(Solid, from, to, back, place.BackOfTierBelow + 0.5f, low, Shaded(Stand.Wall, 0.5f));
    });
}
// Rooms with a glass front, between this tier and the one below.
void StandBuilder::AddGlassFrontedRooms(const SeatingTierPlan& tier, const PositionOfSeatingTier& place, float from, float to) {
    const float back = place.BackOfTierBelow + 0.4f, top = place.Height - (tier.Back < 0 ? 0.9f : 0.2f),
                wide = Space.Length(back);
    if (tier.Boxes > 0)
        Space.AddWallFacingPitch(Glass, from, to, back, std::max(place.HeightOfTierBelow, top - tier.Boxes), top, {},
                                 {from * wide, 0, (to - from) * wide, tier.Boxes});
    Space.AddWallFacingPitch(Solid, from, to, back + 0.05f, place.HeightOfTierBelow - 0.5f, top, Shaded(Stand.Wall, 0.45f));
}

int StandBuilder::CountSeatBlocks(const SeatingTierPlan& tier, float back) const {
    const float depth = static_cast<float>(tier.Rows) * tier.Step;
    return std::max(1, static_cast<int>(std::lround(Space.Length(back + depth / 2) / 13)));
}
void StandBuilder::AddSeatingTier(const SeatingTierPlan& tier, float back, float height) {
    const int blocks = CountSeatBlocks(tier, back);
    for (int block = 0; block < blocks; ++block) {
        const float from = static_cast<float>(block) / static_cast<float>(blocks),
                    to = static_cast<float>(block + 1) / static_cast<float>(blocks);
        const bool isSecond = Stand.SecondSeats.A > 0 && block % 3 == 1;
        const bool hasDoor = tier.Rows >= 10 && block % 2 == 0 && !Stand.IsBank;
        const int doorRow = tier.Rows / 2 - 2;
        for (int i = 0; i < tier.Rows; ++i) {
            const float at = back + static_cast<float>(i) * tier.Step, aisle = 0.6f / Space.Length(at);
            const Row row{tier,
                          i,
                          from,
                          to,
                          from + aisle,
                          to - aisle,
                          at,
                          height + static_cast<float>(i) * tier.Rise,
                          std::clamp((at - RoofFront) / 14, 0.0f, 1.0f),
                          isSecond};
            AddSeats(row);
            if (hasDoor && i >= doorRow && i < doorRow + 4) {
                const float middle = (row.Left + row.Right) / 2, half = 1.5f / Space.Length(at);
                AddSpectators(row, row.Left, middle - half);
                AddSpectators(row, middle + half, row.Right);
                if (i == doorRow) AddExit(row, middle - half, middle + half);
            } else if (Space.Length(at) / static_cast<float>(blocks) > 2.2f) {
                AddSpectators(row, row.Left, row.Right);
            }
        }
    }
}
void StandBuilder::AddSeats(const Row& row) {
    const float front = row.Back, end = front + row.Tier.Step, light = row.Light();
    if (Stand.IsBank)
        return Landscape.Quad(Space.At(row.From, front, row.Height - row.Tier.Rise), Space.At(row.From, end, row.Height),
                              Space.At(row.To, end, row.Height), Space.At(row.To, front, row.Height - row.Tier.Rise),
                              Shaded(Stand.Seats, 0.94f + 0.06f * static_cast<float>(row.Number & 1)));
    if (row.Number > 0)
        Space.AddWallFacingPitch(Solid, row.From, row.To, front, row.Height - row.Tier.Rise, row.Height,
                                 Shaded(Concrete, light * 0.8f));
    // the first row begins inside the wall in front of it, so that there is no gap
    const float near = row.Number > 0 ? front : front + 0.05f;
    Space.AddFloor(Solid, row.Left, row.Right, near, end, row.Height,
                   Shaded(Shaded(row.UsesSecondSeatColour ? Stand.SecondSeats : Stand.Seats, light), 0.9f));
    for (const auto& [from, to] : {std::pair(row.From, row.Left), std::pair(row.Right, row.To)})
        Space.AddFloor(Solid, from, to, near, end, row.Height, Shaded({0.78f, 0.76f, 0.7f}, light));
}
void StandBuilder::AddSpectators(const Row& row, float from, float to) {
    constexpr float seat = 0.55f;
    constexpr int forFlag = 340; // one flag for this many spectators
    const float count = std::floor((to - from) * Space.Length(row.Back) / seat), at = row.Back + 0.5f;
    if (count < 1) return;
    Colour look = Stand.Shirts;
    look.A = std::clamp(row.Tier.Filled - (row.Number == 0 ? 0.08f : 0), 0.0f, 1.0f);
    // how dark the row is; the crowd's shader receives this value in a texture coordinate
    const float shade = std::floor(row.ShadeUnderRoof * 7 + 0.5f) * 4;
    const float low = row.Number == 0 || Stand.IsBank ? 0 : 0.28f; // legs are not drawn where the row in front hides them
    Space.AddWallFacingPitch(Ground.Crowd, from, to, at, row.Height + 1.6f * low, row.Height + 1.6f, look,
                             {Ground.SpectatorCountSoFar, shade + low, count, 1 - low});
    const int before = static_cast<int>(Ground.SpectatorCountSoFar) / forFlag;
    Ground.SpectatorCountSoFar += count;
    if (static_cast<int>(Ground.SpectatorCountSoFar) / forFlag == before || row.Tier.Filled < 0.3f) return;
    const float where = from + (to - from) * std::fmod(Ground.SpectatorCountSoFar * 0.37f, 1.0f);
    const Colour shirts{Stand.Shirts.R, Stand.Shirts.G, Stand.Shirts.B};
    const std::array<Colour, 3> others{Colour{0.95f, 0.95f, 0.92f}, {0.9f, 0.6f, 0.1f}, shirts};
    AddFlag(Space.At(where, at, row.Height + 2.7f), {1.5f, 1}, shirts, others[static_cast<size_t>(before % 3)], true);
    Solid.Cylinder(Space.At(where, at, row.Height + 1), Space.At(where, at, row.Height + 2.7f), 0.02f, {0.8f, 0.75f, 0.6f}, 3, -1,
                   false);
}
// a doorway between the seats: a dark opening with a beam above
void StandBuilder::AddExit(const Row& row, float from, float to) {
    const float top = row.Height + 2.3f, light = row.Light();
    Space.AddWallFacingPitch(Solid, from, to, row.Back + row.Tier.Step * 1.2f, row.Height, top, {0.07f, 0.07f, 0.09f});
    Space.AddFloor(Solid, from, to, row.Back, row.Back + row.Tier.Step * 5, top, Shaded(Concrete, light));
    Space.AddWallFacingPitch(Solid, from, to, row.Back, top - 0.35f, top, Shaded(Stand.Wall, light));
}

// the outer slope of a grass bank, and its two ends
void StandBuilder::AddGrassBankOuterSlope(float back, float height, const std::vector<Vec2>& outline) {
    const Colour grass = Shaded(Stand.Seats, 0.9f);
    ForEachSectionOfStand(StandSectionCount, [&](float from, float to) {
        Landscape.Quad(Space.At(to, back + 22, -0.5f), Space.At(to, back, height), Space.At(from, back, height),
                       Space.At(from, back + 22, -0.5f), grass);
    });
    for (const bool isLast : {false, true}) Space.AddEndWall(Landscape, isLast, outline, grass);
}
void StandBuilder::AddBackWall(float back, float height, float top) {
    const bool hasRoof = Stand.Roof != RoofKind::None;
    const float wide = Space.Length(back), outside = back + 0.6f;
    ForEachSectionOfStand(StandSectionCount, [&](float from, float to) {
        Space.AddWallFacingPitch(Solid, from, to, back, height - 0.5f, hasRoof ? top : height + 1.5f,
                                 Shaded(Stand.Wall, hasRoof ? 0.55f : 0.85f));
        Space.AddWallFacingOutwards(Glass, from, to, outside, 0, top - 1, {}, {from * wide, 0, (to - from) * wide, top});
        Space.AddWallFacingOutwards(Solid, from, to, outside, top - 1, top, Stand.Wall);
        Space.AddFloor(Solid, from, to, back, outside, top, Stand.Wall);
    });
}
void StandBuilder::AddEndWalls(float back, float top, std::vector<Vec2> outline) {
    outline.insert(outline.end() - 1, Vec2(back, top));
    for (const bool isLast : {false, true}) { // the outline is not convex, so it is divided into strips down to the ground
        for (size_t i = 1; i + 2 < outline.size(); ++i)
            if (outline[i + 1].x > outline[i].x)
                Space.AddEndWall(Solid, isLast, {{outline[i].x, 0}, outline[i], outline[i + 1], {outline[i + 1].x, 0}},
                                 Shaded(Stand.Wall, 0.85f));
        if (Stand.Roof != RoofKind::None)
            Space.AddEndWall(Solid, isLast, {{back - 3, 0}, {back - 3, top}, {back + 0.6f, top}, {back + 0.6f, 0}}, Stand.Wall);
    }
}

void StandBuilder::AddFlag(Vec3 top, Vec2 size, Colour first, Colour second, bool isHeld) {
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
                return Ground.Flags.Vertex(top + along * (away * size.x) + Vec3(0, height, 0), inwards, look, {away, up});
            };
            const float below = band == 0 ? 0.5f : 0, above = band == 0 ? 1 : 0.5f;
            const uint32_t a = corner(from, low, below), b = corner(from, high, above), c = corner(to, high, above),
                           d = corner(to, low, below);
            Ground.Flags.Triangle(a, b, c);
            Ground.Flags.Triangle(a, c, d);
        }
    }
}

// A thin roof like a wing, which rises towards the pitch.
void StandBuilder::AddWingShapedRoof(const RoofExtent& place) {
    const auto& [edge, back, height, top, roofDepth] = place;
    const float lift = roofDepth * 0.12f, thick = 0.7f;
    ForEachSectionOfStand(StandSectionCount, [&](float from, float to) {
        // The top of the roof consists of panels. The front one is brighter: it lets light through. The underside is dark steel.
        const auto height = [&](float back_) { return top + lift * (back + 2 - back_) / (back + 2 - edge); };
        constexpr int panels = 3;
        for (int i = 0; i < panels; ++i) {
            const float near = Lerp(edge, back + 2, static_cast<float>(i) / panels),
                        far = Lerp(edge, back + 2, static_cast<float>(i + 1) / panels);
            Roofs.Quad(Space.At(from, near, height(near) + thick), Space.At(from, far, height(far) + thick),
                       Space.At(to, far, height(far) + thick), Space.At(to, near, height(near) + thick),
                       Shaded(Stand.RoofTint, i == 0  ? 1.05f
                                              : i % 2 ? 0.9f
                                                      : 0.97f));
            Roofs.Quad(Space.At(to, near, height(near)), Space.At(to, far, height(far)), Space.At(from, far, height(far)),
                       Space.At(from, near, height(near)), Shaded(Stand.RoofTint, i == 0 ? 0.85f : 0.55f));
        }
        Space.AddWallFacingPitch(Roofs, from, to, edge, top + lift - 0.25f, top + lift + thick, Shaded(Stand.RoofTint, 0.98f));
        Space.AddWallFacingOutwards(Roofs, from, to, back + 2, top, top + thick, Stand.RoofTint);
        for (const float along : {from, (from + to) / 2}) {
            const auto beam = [&](float drop) {
                return std::pair(Space.At(along, edge + 0.5f, top + lift - drop * 0.4f), Space.At(along, back, top - drop));
            };
            Solid.Cylinder(beam(0.1f).first, beam(0.2f).second, 0.16f, Shaded(Stand.RoofTint, 0.75f), 4, -1, false);
            Solid.Cylinder(beam(0.8f).first, beam(2.2f).second, 0.13f, Shaded(Stand.RoofTint, 0.7f), 4, -1, false);
            for (int i = 0; i < 5; ++i) {
                const float at = static_cast<float>(i) / 5, next = at + 0.2f;
                Solid.Cylinder(Lerp(beam(0.1f).first, beam(0.2f).second, at), Lerp(beam(0.8f).first, beam(2.2f).second, next),
                               0.08f, Shaded(Stand.RoofTint, 0.7f), 3, -1, false);
            }
        }
        // Cables on top hold the roof from a mast at the back.
        const float at = from;
        const Vec3 mast = Space.At(at, back + 1, top + roofDepth * 0.28f), foot = Space.At(at, back + 1, 0);
        AddFlag(mast + Vec3(0, 3.2f, 0), {3.6f, 2.2f}, Stand.Seats, {0.95f, 0.95f, 0.93f});
        Roofs.Cylinder(mast, mast + Vec3(0, 3.4f, 0), 0.08f, Stand.RoofTint, 4, -1, false);
        Roofs.Cylinder(foot, mast, 0.45f, Shaded(Stand.RoofTint, 0.9f), 6, 0.3f, false);
        Roofs.Cylinder(mast, Space.At(at, edge + roofDepth * 0.2f, top + lift * 0.8f + thick), 0.12f,
                       Shaded(Stand.RoofTint, 0.85f), 4, -1, false);
        Roofs.Cylinder(mast, Space.At(at, edge + roofDepth * 0.55f, top + lift * 0.5f + thick), 0.12f,
                       Shaded(Stand.RoofTint, 0.85f), 4, -1, false);
    });
    if (Stand.HasLamps) {
        const int lamps = std::max(2, static_cast<int>(Space.Length(edge) / 3.2f));
        for (int i = 0; i < lamps; ++i) {
            const float along = (static_cast<float>(i) + 0.5f) / static_cast<float>(lamps);
            const Vec3 place = Space.At(along, edge - 0.3f, top + lift + 0.55f), inwards = Normalised(-place);
            const Vec3 across = Normalised(glm::cross(Vec3(0, 1, 0), inwards)) * 0.55f, up(0, 0.3f, 0);
            Lamps.Quad(place + across - up, place + across + up, place - across + up, place - across - up);
            if (i % 2 == 0) Glows.Glow(place + inwards * 0.2f, inwards, {1, 0.98f, 0.93f, 0.8f});
        }
    }
}

// Cloth sails, each held up in its middle by a mast.
void StandBuilder::AddSailRoof(const RoofExtent& place) {
    const auto& [edge, back, height, top, roofDepth] = place;
    const int sails = std::max(1, static_cast<int>(std::lround(Space.Length(back) / 14)));
    for (int i = 0; i < sails; ++i) {
        const float from = static_cast<float>(i) / static_cast<float>(sails),
                    to = static_cast<float>(i + 1) / static_cast<float>(sails);
        const Vec3 peak = Space.At((from + to) / 2, edge + roofDepth * 0.45f, top + 5.5f);
        constexpr int rings = 5, around = 16;
        std::array<std::array<Vec3, around + 1>, rings + 1> points;
        for (int ring = 0; ring <= rings; ++ring)
            for (int k = 0; k <= around; ++k) {
                const float turn = static_cast<float>(k) / around * 4, side = std::fmod(turn, 1.0f);
                const std::array<Vec2, 5> corners{Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0), Vec2(0, 0)};
                const auto corner = static_cast<size_t>(std::min(turn, 3.999f));
                const Vec2 rim = k == around ? corners[4] : glm::mix(corners[corner], corners[corner + 1], side);
                const float lift = 1.3f * 4 * side * (1 - side); // the edge of the cloth rises between its corners
                const Vec3 low = Space.At(Lerp(from, to, rim.x), edge + rim.y * (roofDepth + 1), top + lift);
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
                           Shaded(Stand.RoofTint, light));
            }
        cloth.SmoothNormals();
        const auto above = cloth.Finish();
        Roofs.Add(*above);
        for (size_t k = 0; k < above->Indices.size(); k += 3) std::swap(above->Indices[k], above->Indices[k + 1]);
        for (Vec3& normal : above->Normals) normal = -normal;
        for (auto& colour : above->Colours)
            for (size_t part = 0; part < 3; ++part) colour[part] = static_cast<uint8_t>(colour[part] * 0.86f);
        Roofs.Add(*above);
        Roofs.Cylinder(Space.At((from + to) / 2, edge + roofDepth * 0.45f, height - 2), peak + Vec3(0, 1.2f, 0), 0.16f,
                       {0.9f, 0.9f, 0.92f}, 6, 0.1f);
        for (const float corner : {from, to})
            Roofs.Cylinder(Space.At(corner, edge, 0), Space.At(corner, edge, top), 0.13f, {0.9f, 0.9f, 0.92f}, 6);
    }
}

// A tiled roof with a ridge, gables towards the pitch and white posts.
void StandBuilder::AddGabledRoof(const RoofExtent& place) {
    const auto& [edge, back, height, top, roofDepth] = place;
    const float ridge = top + roofDepth * 0.34f, middle = (edge + back) / 2, over = 0.9f, ends = 1.2f / Space.Length(back);
    const Colour tiles = Stand.RoofTint, white{0.95f, 0.95f, 0.93f};
    Roofs.Quad(Space.At(-ends, edge - over, top - 0.3f), Space.At(0.06f, middle, ridge), Space.At(0.94f, middle, ridge),
               Space.At(1 + ends, edge - over, top - 0.3f), tiles);
    Roofs.Quad(Space.At(1 + ends, back + over, top - 0.3f), Space.At(0.94f, middle, ridge), Space.At(0.06f, middle, ridge),
               Space.At(-ends, back + over, top - 0.3f), tiles);
    for (const bool isLast : {false, true}) {
        const float end = isLast ? 1 + ends : -ends, in = isLast ? 0.94f : 0.06f;
        const Vec3 a = Space.At(end, edge - over, top - 0.3f), b = Space.At(in, middle, ridge),
                   c = Space.At(end, back + over, top - 0.3f);
        const Vec3 normal = Normalised(isLast ? glm::cross(b - a, c - a) : glm::cross(c - a, b - a));
        const uint32_t first = Roofs.Vertex(a, normal, tiles);
        Roofs.Vertex(b, normal, tiles);
        Roofs.Vertex(c, normal, tiles);
        if (isLast)
            Roofs.Triangle(first, first + 1, first + 2);
        else
            Roofs.Triangle(first, first + 2, first + 1);
    }
    Roofs.Quad(Space.At(1 + ends, edge - over, top - 0.35f), Space.At(1 + ends, back, top - 0.35f),
               Space.At(-ends, back, top - 0.35f), Space.At(-ends, edge - over, top - 0.35f), {0.55f, 0.53f, 0.5f});
    Space.AddWallFacingPitch(Roofs, -ends, 1 + ends, edge - over, top - 0.75f, top - 0.25f, white);
    const int gables = std::max(1, static_cast<int>(Space.Length(0) / 16));
    for (int i = 0; i < gables; ++i) {
        const float at = (static_cast<float>(i) + 0.5f) / static_cast<float>(gables), half = 2.6f / Space.Length(0);
        const Vec3 left = Space.At(at - half, edge - over - 0.1f, top - 0.3f),
                   right = Space.At(at + half, edge - over - 0.1f, top - 0.3f),
                   tip = Space.At(at, edge - over - 0.1f, top + 2.6f), far = Space.At(at, middle - 1, top + 2.6f);
        const Vec3 normal = Normalised(glm::cross(tip - left, right - left));
        const uint32_t first = Roofs.Vertex(left, normal, white);
        Roofs.Vertex(tip, normal, white);
        Roofs.Vertex(right, normal, white);
        Roofs.Triangle(first, first + 1, first + 2);
        for (const bool isRight : {false, true}) {
            const Vec3 a = isRight ? tip : left, b = isRight ? right : tip, n = Normalised(glm::cross(far - a, b - a));
            const uint32_t corner = Roofs.Vertex(a, n, tiles);
            Roofs.Vertex(far, n, tiles);
            Roofs.Vertex(b, n, tiles);
            Roofs.Triangle(corner, corner + 1, corner + 2);
        }
    }
    const int posts = std::max(2, static_cast<int>(Space.Length(0) / 6));
    for (int i = 0; i <= posts; ++i) {
        const float at = static_cast<float>(i) / static_cast<float>(posts);
        Roofs.Cylinder(Space.At(at, edge, 0), Space.At(at, edge, top - 0.3f), 0.14f, white, 6, -1, false);
    }
    if (Stand.IsTower) AddClockTower(Space.At(0.5f, middle, ridge - 1.5f));
}
void StandBuilder::AddClockTower(Vec3 foot) {
    const Colour tiles = Stand.RoofTint, white{0.95f, 0.95f, 0.93f};
    const Mat4 before = Roofs.Transform;
    Roofs.Transform = glm::mat4_cast(FromEuler({0, (Stand.From + Stand.To) / 2, 0}));
    Roofs.Transform[3] = Vec4(foot, 1);
    Roofs.Box({0, 2.5f, 0}, {3.6f, 5, 3.6f}, white);
    Roofs.Cylinder({0, 5, 0}, {0, 8.4f, 0}, 3, tiles, 4, 0);
    Roofs.Cylinder({0, 8, 0}, {0, 12, 0}, 0.07f, white, 5);
    AddFlag(foot + Vec3(0, 11.9f, 0), {2.6f, 1.6f}, tiles, white);
    Roofs.Cylinder({0, 3, -1.85f}, {0, 3, -1.8f}, 1.25f, {0.13f, 0.15f, 0.2f}, 20);
    Roofs.Cylinder({0, 3, -1.92f}, {0, 3, -1.84f}, 1.1f, {0.97f, 0.96f, 0.9f}, 20);
    Roofs.Box({0, 3.35f, -1.95f}, {0.1f, 0.8f, 0.03f}, {0.1f, 0.1f, 0.12f});
    Roofs.Box({0.25f, 3, -1.95f}, {0.6f, 0.1f, 0.03f}, {0.1f, 0.1f, 0.12f});
    Roofs.Transform = before;
}
} // namespace

void GroundMeshes::AddStand(const StandPlan& stand) { StandBuilder(*this, stand).Build(); }
