#include "presentation/figure/FigurePartBuilder.h"
#include "presentation/figure/Skeleton.h"

namespace {
constexpr float RadiansPerDegree = 3.14159265f / 180;

struct BoneCapsule { // the flesh around a bone; a vertex follows the bones whose flesh is nearest
    Bone Which;
    Vec3 From, To;
    float CapsuleRadiusAtStart, CapsuleRadiusAtEnd;
};
const std::vector<BoneCapsule>& BoneCapsules() {
    static const std::vector<BoneCapsule> all = [] {
        std::vector<BoneCapsule> reaches{
            {Bone::Hips, {-0.05f, 0.93f, 0}, {0.05f, 0.93f, 0}, 0.15f, 0.15f},
            {Bone::Hips, {0, 0.95f, 0}, {0, 1.03f, 0}, 0.16f, 0.15f},
            {Bone::Spine, {0, 1.08f, 0}, {0, 1.16f, 0}, 0.145f, 0.145f},
            {Bone::Chest, {0, 1.21f, -0.01f}, {0, 1.29f, -0.015f}, 0.15f, 0.16f},
            {Bone::UpperChest, {0, 1.34f, -0.02f}, {0, 1.45f, -0.03f}, 0.16f, 0.12f},
            {Bone::Neck, {0, 1.51f, -0.028f}, {0, 1.57f, -0.015f}, 0.06f, 0.06f},
            {Bone::Head, {0, 1.63f, 0.01f}, {0, 1.72f, 0}, 0.075f, 0.09f},
        };
        for (const bool isRight : {false, true}) {
            const auto at = [&](Bone left) { return PositionOf(BoneOnSide(left, isRight)); };
            const auto add = [&](Bone left, Vec3 from, Vec3 to, float a, float b) {
                reaches.push_back({BoneOnSide(left, isRight), from, to, a, b});
            };
            const float side = isRight ? 1.0f : -1.0f;
            add(Bone::LeftShoulder, {0.075f * side, 1.47f, -0.02f}, {0.15f * side, 1.455f, -0.024f}, 0.055f, 0.055f);
            add(Bone::LeftDeltoid, at(Bone::LeftArm), Lerp(at(Bone::LeftArm), at(Bone::LeftForearm), 0.25f), 0.064f, 0.064f);
            add(Bone::LeftArm, Lerp(at(Bone::LeftArm), at(Bone::LeftForearm), 0.4f),
                Lerp(at(Bone::LeftArm), at(Bone::LeftForearm), 0.96f), 0.052f, 0.045f);
            add(Bone::LeftForearm, Lerp(at(Bone::LeftForearm), at(Bone::LeftHand), 0.04f), at(Bone::LeftHand), 0.045f, 0.03f);
            add(Bone::LeftHand, Lerp(at(Bone::LeftHand), at(Bone::LeftFingers), 0.15f),
                Lerp(at(Bone::LeftHand), at(Bone::LeftFingers), 0.85f), 0.035f, 0.035f);
            add(Bone::LeftThigh, at(Bone::LeftThigh) - Vec3(0, 0.05f, 0), Lerp(at(Bone::LeftThigh), at(Bone::LeftShin), 0.97f),
                0.09f, 0.06f);
            add(Bone::LeftShin, Lerp(at(Bone::LeftShin), at(Bone::LeftFoot), 0.03f), at(Bone::LeftFoot), 0.06f, 0.04f);
            add(Bone::LeftFoot, at(Bone::LeftFoot) - Vec3(0, 0.04f, 0.03f), at(Bone::LeftToes) + Vec3(0, 0.01f, -0.03f), 0.045f,
                0.04f);
            add(Bone::LeftToes, at(Bone::LeftToes) + Vec3(0, 0, 0.03f), at(Bone::LeftToes) + Vec3(0, 0, 0.07f), 0.04f, 0.04f);
        }
        return reaches;
    }();
    return all;
}

// Returns the distance of a point from the bone, relative to the thickness of the body there: 0 at the bone, 1 at the surface.
float RelativeBoneDistance(const BoneCapsule& reach, const Vec3& point) {
    const Vec3 along = reach.To - reach.From;
    const float t = std::clamp(glm::dot(point - reach.From, along) / glm::dot(along, along), 0.0f, 1.0f);
    return glm::distance(point, reach.From + along * t) /
           (reach.CapsuleRadiusAtStart + (reach.CapsuleRadiusAtEnd - reach.CapsuleRadiusAtStart) * t);
}

// Moves a point near the upper arm towards its axis. Skin and sleeve, though of different width, then bend in the same way, and
// the arm does not show through the sleeve.
Vec3 PullToArmAxis(const Vec3& point) {
    static const Vec3 shoulder = PositionOf(Bone::LeftArm), way = Normalised(PositionOf(Bone::LeftForearm) - shoulder);
    const float side = point.x < 0 ? 1.0f : -1.0f;
    const Vec3 left(point.x * side, point.y, point.z);
    const float along = glm::dot(left - shoulder, way);
    const Vec3 axis = shoulder + way * along;
    const float share = SmoothStep(0, 1, (along - 0.02f) / 0.14f) * SmoothStep(0, 1, (0.13f - glm::distance(left, axis)) / 0.05f);
    const Vec3 within = Lerp(left, axis, 0.9f * share);
    return {within.x * side, within.y, within.z};
}

// Searches outwards from the axis for the point where the shape ends.
Vec3 FindSurface(const DistanceFunction& shape, const Vec3& from, const Vec3& direction, float maxDistance) {
    constexpr float step = 0.012f;
    float inside = 0, outside = step;
    while (outside < maxDistance && shape(from + direction * outside) < 0) {
        inside = outside;
        outside += step;
    }
    if (outside >= maxDistance) return from + direction * maxDistance;
    for (int i = 0; i < 7; ++i) {
        const float middle = (inside + outside) / 2;
        (shape(from + direction * middle) < 0 ? inside : outside) = middle;
    }
    return from + direction * outside;
}
} // namespace

std::vector<float> EvenDirections(int corners, float from) {
    std::vector<float> directions;
    for (int i = 0; i <= corners; ++i) directions.push_back(from + 360.0f * static_cast<float>(i) / static_cast<float>(corners));
    return directions;
}

Binding BindTo(Bone bone) {
    BoneWeights share;
    share.BoneIndices[0] = static_cast<uint8_t>(bone);
    share.Weights[0] = 1;
    return [share](const Vec3&) { return share; };
}

Binding BindTo(std::vector<Bone> bones) {
    std::vector<BoneCapsule> reaches;
    for (const BoneCapsule& reach : BoneCapsules())
        if (std::find(bones.begin(), bones.end(), reach.Which) != bones.end()) reaches.push_back(reach);
    return [reaches](const Vec3& place) {
        const Vec3 point = PullToArmAxis(place);
        std::array<float, BoneCount> shares{};
        for (const BoneCapsule& reach : reaches) {
            const float far = std::max(RelativeBoneDistance(reach, point), 0.3f), near = 1 / (far * far * far);
            float& share = shares[static_cast<size_t>(reach.Which)];
            share = std::max(share, near * near);
        }
        BoneWeights result;
        float sum = 0;
        for (size_t place = 0; place < 4; ++place) {
            const size_t best = static_cast<size_t>(std::max_element(shares.begin(), shares.end()) - shares.begin());
            result.BoneIndices[place] = static_cast<uint8_t>(best);
            result.Weights[place] = shares[best];
            sum += shares[best];
            shares[best] = 0;
        }
        for (float& share : result.Weights) share /= sum;
        return result;
    };
}

void FigurePartBuilder::AddTriangles(size_t first, size_t rows, size_t columns) {
    const auto corner = [&](size_t row, size_t column) { return static_cast<uint32_t>(first + row * columns + column); };
    const auto add = [&](uint32_t a, uint32_t b, uint32_t c) {
        const Vec3 side = Vertices[b].Point - Vertices[a].Point, other = Vertices[c].Point - Vertices[a].Point;
        const Vec3 face = glm::cross(side, other);
        if (glm::length(face) < 1e-9f) return;
        if (glm::dot(face, Vertices[a].Normal + Vertices[b].Normal + Vertices[c].Normal) < 0) std::swap(b, c);
        Triangles.insert(Triangles.end(), {a, b, c});
    };
    for (size_t row = 0; row + 1 < rows; ++row) {
        for (size_t column = 0; column + 1 < columns; ++column) {
            add(corner(row, column), corner(row + 1, column), corner(row + 1, column + 1));
            add(corner(row, column), corner(row + 1, column + 1), corner(row, column + 1));
        }
    }
}

void FigurePartBuilder::Loft(const DistanceFunction& shape, const std::vector<VertexRing>& rings,
                             const std::vector<float>& directions, const Binding& binding, Rect picture, const Paint& paint) {
    const size_t first = Vertices.size();
    std::vector<float> across{0}; // a wider column gets more of the texture: twice as much if it is four times as wide
    for (size_t column = 1; column < directions.size(); ++column)
        across.push_back(across.back() + std::sqrt(std::abs(directions[column] - directions[column - 1])));
    for (float& place : across) place /= across.back();
    for (size_t row = 0; row < rings.size(); ++row) {
        const VertexRing& ring = rings[row];
        for (size_t column = 0; column < directions.size(); ++column) {
            const float around = directions[column] * RadiansPerDegree, rise = ring.SurfaceSearchRayElevation * RadiansPerDegree;
            const Vec3 level = ring.Side * std::cos(around) + ring.Front * std::sin(around);
            const Vec3 way = level * std::cos(rise) + ring.Up * std::sin(rise);
            Vertex corner;
            corner.Point = FindSurface(shape, ring.Centre, way, ring.MaxSurfaceSearchDistance);
            corner.Normal = NormalOf(shape, corner.Point, SurfaceNormalStep);
            corner.Texture = {picture.X + picture.Width * across[column],
                              picture.Y + picture.Height * static_cast<float>(row) / static_cast<float>(rings.size() - 1)};
            corner.Bones = binding(corner.Point);
            Vertices.push_back(corner);
        }
    }
    AddTriangles(first, rings.size(), directions.size());
    PaintedMeshPatches.push_back({picture, paint, first, rings.size(), directions.size(), std::move(across)});
}

namespace {
struct ShapeCutByPlanes {
    const DistanceFunction& Shape;
    const std::vector<CuttingPlane>& Ends;

    static float DistanceBeyond(const CuttingPlane& end, const Vec3& p) {
        const float away = glm::dot(p - end.Point, end.Normal);
        return glm::distance(p, end.Point + end.Normal * away) < end.Reach ? away : -end.Reach;
    }
    float operator()(const Vec3& p) const {
        float distance = Shape(p);
        for (const CuttingPlane& end : Ends) distance = std::max(distance, DistanceBeyond(end, p));
        return distance;
    }
    // the plane that cuts the shape at this point; null where the shape itself ends
    const CuttingPlane* EndAt(const Vec3& p) const {
        const CuttingPlane* cut = nullptr;
        float most = Shape(p);
        for (const CuttingPlane& end : Ends)
            if (const float away = DistanceBeyond(end, p); away > most) {
                most = away;
                cut = &end;
            }
        return cut;
    }
};

struct Grid {
    Vec3 From;
    float Size;
    std::array<int, 3> Count, Step; // number of points along each axis, and how far neighbours are apart in `Values`
    std::vector<float> Values;      // distance from the shape at each point, negative inside

    Grid(Vec3 from, Vec3 to, float size) : From(from), Size(size) {
        for (int axis = 0; axis < 3; ++axis) Count[axis] = static_cast<int>((to[axis] - from[axis]) / size) + 2;
        Step = {1, Count[0], Count[0] * Count[1]};
    }
    Vec3 PositionOf(int x, int y, int z) const {
        return From + Vec3(static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)) * Size;
    }
    void Each(int z, int first, int withoutLast, const auto& call) const { // runs `call` for each grid point of a layer
        for (int y = first; y < Count[1] - withoutLast; ++y)
            for (int x = first; x < Count[0] - withoutLast; ++x) call(x, y, z);
    }
    int IndexOf(int x, int y, int z) const { return x + y * Step[1] + z * Step[2]; }
};

struct SurfaceMesh {
    std::vector<Vec3> Points;
    // The plane that cuts the shape at each point, or null: `CutEdgePlaneByPoint` at the edge of the cut, `CutFacePlaneByPoint`
    // inside it.
    std::vector<const CuttingPlane*> CutEdgePlaneByPoint, CutFacePlaneByPoint;
    std::vector<std::array<int, 4>> Faces;
};

// Adds one point for every cell that the surface passes through. `pointOf` gets the index of each cell's point, or -1.
void AddMeshPoints(SurfaceMesh& net, std::vector<int>& pointOf, const Grid& grid, int layer, const ShapeCutByPlanes& shape) {
    grid.Each(layer, 0, 1, [&](int x, int y, int z) {
        Vec3 sum(0);
        float crossings = 0, cuts = 0;
        const CuttingPlane* end = nullptr;
        for (int corner = 0; corner < 8; ++corner) {
            const int right = corner & 1, up = corner >> 1 & 1, ahead = corner >> 2 & 1;
            for (int axis = 0; axis < 3; ++axis) {
                if (corner >> axis & 1) continue;
                const int from = grid.IndexOf(x + right, y + up, z + ahead);
                const float here = grid.Values[from], there = grid.Values[from + grid.Step[axis]];
                if ((here < 0) == (there < 0)) continue;
                Vec3 at = grid.PositionOf(x + right, y + up, z + ahead);
                at[axis] += grid.Size * here / (here - there);
                sum += at;
                ++crossings;
                if (const CuttingPlane* cut = shape.EndAt(at)) {
                    end = cut;
                    ++cuts;
                }
            }
        }
        if (crossings == 0) return;
        pointOf[grid.IndexOf(x, y, z)] = static_cast<int>(net.Points.size());
        net.Points.push_back(sum / crossings);
        net.CutEdgePlaneByPoint.push_back(cuts < crossings ? end : nullptr);
        net.CutFacePlaneByPoint.push_back(cuts < crossings ? nullptr : end);
    });
}
// Adds one face for every line of the grid that crosses the surface.
void AddMeshFaces(SurfaceMesh& mesh, const std::vector<int>& pointOf, const Grid& grid, int layer) {
    grid.Each(layer, 1, 1, [&](int x, int y, int z) {
        const int cell = grid.IndexOf(x, y, z);
        for (int axis = 0; axis < 3; ++axis) {
            const bool isInside = grid.Values[cell] < 0;
            if (isInside == (grid.Values[cell + grid.Step[axis]] < 0)) continue;
            const int u = grid.Step[(axis + 1) % 3], v = grid.Step[(axis + 2) % 3];
            const int a = pointOf[cell - u], b = pointOf[cell - v];
            mesh.Faces.push_back({pointOf[cell], isInside ? a : b, pointOf[cell - u - v], isInside ? b : a});
        }
    });
}

// moves a point back onto the surface and, at an edge, onto that edge
void SnapToSurface(SurfaceMesh& net, size_t i, const DistanceFunction& shape, float farthest) {
    Vec3& point = net.Points[i];
    const CuttingPlane* const edge = net.CutEdgePlaneByPoint[i];
    for (int round = 0; round < (edge ? 6 : 2); ++round) {
        const Vec3 normal = NormalOf(shape, point);
        const float slope = (shape(point + normal * 0.004f) - shape(point - normal * 0.004f)) / 0.008f;
        point -= normal * std::clamp(shape(point) / std::max(slope, 0.3f), -farthest, farthest);
        if (edge) point -= edge->Normal * ShapeCutByPlanes::DistanceBeyond(*edge, point);
    }
}
// the average of each point's neighbours; for a point on an edge, only neighbours on the same edge count
std::vector<Vec3> AverageNeighbours(const SurfaceMesh& net) {
    std::vector<Vec3> sums(net.Points.size(), Vec3(0));
    std::vector<float> weights(net.Points.size(), 0);
    for (const auto& face : net.Faces)
        for (size_t i = 0; i < 4; ++i) {
            const int a = face[i], b = face[(i + 1) % 4];
            for (const auto& [one, other] : {std::pair{a, b}, {b, a}}) {
                if (net.CutEdgePlaneByPoint[one] && net.CutEdgePlaneByPoint[one] != net.CutEdgePlaneByPoint[other]) continue;
                sums[one] += net.Points[other];
                ++weights[one];
            }
        }
    for (size_t i = 0; i < sums.size(); ++i) sums[i] = weights[i] > 0 ? sums[i] / weights[i] : net.Points[i];
    return sums;
}
} // namespace

SlicedWork<FigurePartBuilder> FigurePartBuilder::BuildClothMesh(GarmentPlan cloth, Binding binding) {
    const ShapeCutByPlanes whole{cloth.Shape, cloth.Ends};
    Grid grid(cloth.From, cloth.To, cloth.Size);
    const int layers = grid.Count[2];
    for (int z = 0; z < layers; ++z) {
        grid.Each(z, 0, 0, [&](int x, int y, int z) { grid.Values.push_back(whole(grid.PositionOf(x, y, z))); });
        co_await Yield();
    }
    SurfaceMesh net;
    std::vector<int> pointOf(grid.Values.size(), -1);
    for (int z = 0; z + 1 < layers; ++z) {
        AddMeshPoints(net, pointOf, grid, z, whole);
        co_await Yield();
    }
    for (int z = 1; z + 1 < layers; ++z) AddMeshFaces(net, pointOf, grid, z);
    std::vector<Vec3>& points = net.Points;
    for (int round = 0; round < 4; ++round) {
        const std::vector<Vec3> even = AverageNeighbours(net);
        for (size_t i = 0; i < points.size(); ++i) {
            if (net.CutFacePlaneByPoint[i]) continue;
            if (round > 0) points[i] = Lerp(points[i], even[i], 0.6f);
            SnapToSurface(net, i, cloth.Shape, cloth.Size);
            if (i % 32 == 0) co_await Yield();
        }
    }

    // Triangles in the same region of the texture share vertices. Where a region closes around the body, it continues a little
    // past the seam, so that no triangle spans the whole texture.
    FigurePartBuilder sewn;
    std::map<std::array<int, 3>, uint32_t> corners;
    const auto add = [&](const std::array<int, 3>& triangle) {
        const Vec3 middle = (points[triangle[0]] + points[triangle[1]] + points[triangle[2]]) / 3.0f;
        const size_t chart = cloth.ChartIndexAt(middle);
        const auto& [picture, where] = cloth.Charts[chart];
        const float centre = where(middle).x;
        for (const int i : triangle) {
            Vec2 at = where(points[i]);
            const int turn = at.x - centre > 0.5f ? -1 : at.x - centre < -0.5f ? 1 : 0;
            const auto [known, isNew] =
                corners.try_emplace({i, static_cast<int>(chart), turn}, static_cast<uint32_t>(sewn.Vertices.size()));
            if (isNew) {
                at = {0.06f + 0.88f * (at.x + static_cast<float>(turn)), std::clamp(at.y, 0.0f, 1.0f)};
                sewn.Vertices.push_back({points[i],
                                         NormalOf(cloth.Shape, points[i]),
                                         {picture.X + picture.Width * at.x, picture.Y + picture.Height * at.y},
                                         binding(points[i])});
            }
            sewn.Triangles.push_back(known->second);
        }
    };
    for (size_t i = 0; i < net.Faces.size(); ++i) {
        const auto& face = net.Faces[i];
        const bool isOtherWay = glm::distance(points[face[0]], points[face[2]]) > glm::distance(points[face[1]], points[face[3]]);
        const size_t start = isOtherWay ? 1 : 0;
        add({face[start], face[start + 1], face[start + 2]});
        add({face[start], face[start + 2], face[(start + 3) % 4]});
        if (i % 64 == 0) co_await Yield();
    }
    co_return sewn;
}

void FigurePartBuilder::AddSurface(const std::vector<std::vector<Vec3>>& rows, const Binding& binding, Rect picture,
                                   const Paint& paint, bool isClosed) {
    const size_t first = Vertices.size(), columns = rows.front().size();
    const auto before = [&](size_t column) { return column > 0 ? column - 1 : isClosed ? columns - 2 : 0; };
    const auto after = [&](size_t column) { return column + 1 < columns ? column + 1 : isClosed ? 1 : columns - 1; };
    const auto above = [](size_t row) { return row > 0 ? row - 1 : 0; };
    const auto below = [&](size_t row) { return std::min(row + 1, rows.size() - 1); };
    const auto upright = [&](size_t row, size_t column) {
        return Normalised(glm::cross(rows[below(row)][column] - rows[above(row)][column],
                                     rows[row][after(column)] - rows[row][before(column)]));
    };
    for (size_t row = 0; row < rows.size(); ++row) {
        for (size_t column = 0; column < columns; ++column) {
            Vertex corner;
            corner.Point = rows[row][column];
            corner.Normal = upright(row, column);
            if (corner.Normal == Vec3(0)) { // rows or columns meet in this point: use the average normal of its neighbours
                for (const size_t r : {above(row), row, below(row)})
                    for (const size_t c : {before(column), column, after(column)}) corner.Normal += upright(r, c);
                corner.Normal = Normalised(corner.Normal);
            }
            corner.Texture = {picture.X + picture.Width * static_cast<float>(column) / static_cast<float>(columns - 1),
                              picture.Y + picture.Height * static_cast<float>(row) / static_cast<float>(rows.size() - 1)};
            corner.Bones = binding(corner.Point);
            Vertices.push_back(corner);
        }
    }
    AddTriangles(first, rows.size(), columns);
    std::vector<float> across;
    for (size_t column = 0; column < columns; ++column)
        across.push_back(static_cast<float>(column) / static_cast<float>(columns - 1));
    PaintedMeshPatches.push_back({picture, paint, first, rows.size(), columns, std::move(across)});
}

void FigurePartBuilder::Add(const FigurePartBuilder& other) {
    const uint32_t first = static_cast<uint32_t>(Vertices.size());
    Vertices.insert(Vertices.end(), other.Vertices.begin(), other.Vertices.end());
    for (const uint32_t corner : other.Triangles) Triangles.push_back(first + corner);
    for (PaintedMeshPatch patch : other.PaintedMeshPatches) {
        patch.First += first;
        PaintedMeshPatches.push_back(std::move(patch));
    }
}

void FigurePartBuilder::AddMirrorImage() {
    const size_t corners = Vertices.size(), triangles = Triangles.size();
    const auto mirror = [](Vec3& place) { place.x = -place.x; };
    for (size_t i = 0; i < corners; ++i) {
        Vertex corner = Vertices[i];
        mirror(corner.Point);
        mirror(corner.Normal);
        for (uint8_t& bone : corner.Bones.BoneIndices) bone = static_cast<uint8_t>(MirroredBone(static_cast<Bone>(bone)));
        Vertices.push_back(corner);
    }
    for (size_t i = 0; i < triangles; i += 3) {
        const auto other = [&](size_t corner) { return Triangles[corner] + static_cast<uint32_t>(corners); };
        Triangles.insert(Triangles.end(), {other(i), other(i + 2), other(i + 1)});
    }
}

void SetPixel(uint8_t* pixel, const Colour& colour, float light) {
    const auto byte = [](float value) { return static_cast<uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    pixel[0] = byte(colour.R * light);
    pixel[1] = byte(colour.G * light);
    pixel[2] = byte(colour.B * light);
    pixel[3] = byte(colour.A);
}

namespace {
struct Canvas {
    int Size;
    std::vector<uint8_t> Pixels = std::vector<uint8_t>(static_cast<size_t>(Size * Size) * 4, 255);
    int MarginPixels = TextureMarginPixels(Size);

    // Width in pixels of the margin that is painted around each surface, because mipmaps mix neighbouring pixels.
    static int TextureMarginPixels(int size) { return std::max(1, size / 100); }

    float Whole() const { return static_cast<float>(Size); }
    void Draw(int x, int y, const Colour& colour, float shade) {
        SetPixel(&Pixels[static_cast<size_t>(y * Size + x) * 4], colour, shade);
    }
};

float AmbientLightAt(const FigurePartBuilder::Vertex& corner, const DistanceFunction& around) {
    if (!around) return 1;
    float shade = 0;
    for (const float reach : {0.03f, 0.08f})
        shade += std::clamp(around(corner.Point + corner.Normal * reach) / reach, 0.0f, 1.0f) / 2;
    return 0.55f + 0.45f * shade;
}

struct TexelMap { // what each pixel of a texture shows
    int TextureSize, MarginAroundTriangles;
    std::vector<TexelSurfacePoint> Texels;
    std::vector<bool> AreInsideTriangle; // true inside a triangle, false in the margin beside it
};
// Fills in the pixels inside a triangle or, without `isInside`, the margin around it, which repeats the nearest edge.
void MapTriangle(TexelMap& shown, const std::array<const FigurePartBuilder::Vertex*, 3>& corners,
                 const std::array<float, 3>& lights, bool isInside) {
    const float whole = static_cast<float>(shown.TextureSize),
                rim = isInside ? 0 : static_cast<float>(shown.MarginAroundTriangles);
    const Vec2 a = corners[0]->Texture * whole, b = corners[1]->Texture * whole, c = corners[2]->Texture * whole;
    const auto turn = [](Vec2 from, Vec2 to) { return from.x * to.y - from.y * to.x; };
    const float area = turn(b - a, c - a);
    if (std::abs(area) < 0.01f) return;
    const auto range = [&](float one, float two, float three) {
        return std::pair{std::max(0, static_cast<int>(std::min({one, two, three}) - rim)),
                         std::min(shown.TextureSize - 1, static_cast<int>(std::max({one, two, three}) + rim))};
    };
    const auto [left, right] = range(a.x, b.x, c.x);
    const auto [top, bottom] = range(a.y, b.y, c.y);
    for (int y = top; y <= bottom; ++y)
        for (int x = left; x <= right; ++x) {
            const size_t pixel = static_cast<size_t>(y * shown.TextureSize + x);
            if (!isInside && shown.AreInsideTriangle[pixel]) continue;
            const Vec2 at(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f);
            std::array<float, 3> part{turn(b - at, c - at) / area, turn(c - at, a - at) / area, 0};
            part[2] = 1 - part[0] - part[1];
            if (isInside) {
                if (std::min({part[0], part[1], part[2]}) < -0.001f) continue;
                shown.AreInsideTriangle[pixel] = true;
            } else {
                float sum = 0;
                for (float& share : part) sum += share = std::max(share, 0.0f);
                for (float& share : part) share /= sum;
                if (glm::distance(at, a * part[0] + b * part[1] + c * part[2]) > rim) continue;
            }
            TexelSurfacePoint& spot = shown.Texels[pixel];
            spot.Point = corners[0]->Point * part[0] + corners[1]->Point * part[1] + corners[2]->Point * part[2];
            spot.Light = std::clamp(lights[0] * part[0] + lights[1] * part[1] + lights[2] * part[2], 0.5f, 1.0f);
        }
}

// For each pixel of a row: between which columns of the patch it lies. This is the same in every row, so it is computed once.
struct TexturePatchColumnsByPixel {
    int Left, Right;
    // the column to the left of each pixel, and the position between this column and the next: 0 to 1
    std::vector<std::pair<uint32_t, float>> Columns;
};
float FractionAlong(int pixel, float whole, float from, float length) {
    return std::clamp(((static_cast<float>(pixel) + 0.5f) / whole - from) / length, 0.0f, 1.0f);
}
TexturePatchColumnsByPixel FindTexturePatchColumnsByPixel(const Canvas& canvas, const auto& patch) {
    const float whole = canvas.Whole();
    const int left = static_cast<int>(std::floor(patch.Picture.X * whole)),
              right = static_cast<int>(std::ceil((patch.Picture.X + patch.Picture.Width) * whole));
    TexturePatchColumnsByPixel across{
        std::max(left - canvas.MarginPixels, 0), std::min(right + canvas.MarginPixels, canvas.Size), {}};
    uint32_t c = 0;
    for (int x = across.Left; x < across.Right; ++x) {
        const float along = FractionAlong(x, whole, patch.Picture.X, patch.Picture.Width);
        while (c + 2 < patch.Columns && patch.Across[c + 1] < along) ++c;
        across.Columns.emplace_back(c, (along - patch.Across[c]) / (patch.Across[c + 1] - patch.Across[c]));
    }
    return across;
}
struct ShadedPoint {
    Vec3 Point, Normal;
    float Light;
};
ShadedPoint Interpolate(const ShadedPoint& a, const ShadedPoint& b, float share) {
    const float rest = 1 - share;
    return {a.Point * rest + b.Point * share, a.Normal * rest + b.Normal * share, a.Light * rest + b.Light * share};
}
void DrawTexturePatchRow(Canvas& canvas, int y, const auto& patch, const TexturePatchColumnsByPixel& across,
                         const std::vector<ShadedPoint>& corners) {
    const float row =
        FractionAlong(y, canvas.Whole(), patch.Picture.Y, patch.Picture.Height) * static_cast<float>(patch.Rows - 1);
    const size_t r = std::min(static_cast<size_t>(row), patch.Rows - 2);
    std::vector<ShadedPoint> line;
    for (size_t here = r * patch.Columns; here < (r + 1) * patch.Columns; ++here)
        line.push_back(Interpolate(corners[here], corners[here + patch.Columns], row - static_cast<float>(r)));
    for (int x = across.Left; x < across.Right; ++x) {
        const auto& [column, share] = across.Columns[static_cast<size_t>(x - across.Left)];
        const ShadedPoint at = Interpolate(line[column], line[column + 1], share);
        canvas.Draw(x, y, patch.Colours(at.Point, Normalised(at.Normal)), at.Light);
    }
}
} // namespace

SlicedWork<std::vector<uint8_t>> FigurePartBuilder::PaintTexture(int size, DistanceFunction around) const {
    Canvas canvas{size};
    // fills the space between the patches with a similar colour, because mipmaps mix neighbouring pixels
    if (!PaintedMeshPatches.empty()) {
        const PaintedMeshPatch& main = PaintedMeshPatches.front();
        const Vertex& middle = Vertices[main.First + main.Rows / 2 * main.Columns + main.Columns / 4];
        for (int i = 0; i < size * size; ++i) canvas.Draw(i % size, i / size, main.Colours(middle.Point, middle.Normal), 1);
    }
    for (const PaintedMeshPatch& patch : PaintedMeshPatches) {
        std::vector<ShadedPoint> corners;
        for (size_t i = patch.First; i < patch.First + patch.Rows * patch.Columns; ++i) {
            corners.push_back({Vertices[i].Point, Vertices[i].Normal, AmbientLightAt(Vertices[i], around)});
            if (i % 64 == 0) co_await Yield();
        }
        const TexturePatchColumnsByPixel across = FindTexturePatchColumnsByPixel(canvas, patch);
        const int top = static_cast<int>(std::floor(patch.Picture.Y * canvas.Whole())) - canvas.MarginPixels,
                  bottom = static_cast<int>(std::ceil((patch.Picture.Y + patch.Picture.Height) * canvas.Whole())) +
                           canvas.MarginPixels;
        for (int y = std::max(top, 0); y < std::min(bottom, size); ++y) {
            DrawTexturePatchRow(canvas, y, patch, across, corners);
            co_await Yield();
        }
    }
    co_return std::move(canvas.Pixels);
}

SlicedWork<std::vector<TexelSurfacePoint>> FigurePartBuilder::MapTexelsToSurface(int size, DistanceFunction around) const {
    TexelMap shown{size, Canvas::TextureMarginPixels(size), {}, {}};
    const size_t row = static_cast<size_t>(size), all = row * row;
    shown.AreInsideTriangle.resize(all);
    for (shown.Texels.reserve(all); shown.Texels.size() < all; shown.Texels.resize(shown.Texels.size() + row))
        co_await Yield(); // the memory grows row by row, because allocating it all at once takes long
    std::vector<float> lights;
    for (size_t i = 0; i < Vertices.size(); ++i) {
        lights.push_back(AmbientLightAt(Vertices[i], around));
        if (i % 64 == 0) co_await Yield();
    }
    for (const bool isInside : {true, false})
        for (size_t i = 0; i < Triangles.size(); i += 3) {
            const uint32_t a = Triangles[i], b = Triangles[i + 1], c = Triangles[i + 2];
            MapTriangle(shown, {&Vertices[a], &Vertices[b], &Vertices[c]}, {lights[a], lights[b], lights[c]}, isInside);
            if (i % 24 == 0) co_await Yield();
        }
    co_return std::move(shown.Texels);
}
