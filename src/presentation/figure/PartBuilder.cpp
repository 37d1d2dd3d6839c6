/*
 * Builds surfaces as grids of corners and paints their textures. Loft and Sheet append such a
 * grid, Join links it into triangles, and a patch remembers where the grid begins, so that Picture
 * can later find point and normal for each pixel by mixing the corners around it. Patches and
 * triangles refer to corners by index, so corners may be appended but not removed or reordered.
 * Shapes are functions that are negative inside, and bindings choose the bones of a corner from
 * its position alone.
 */
#include "presentation/figure/PartBuilder.h"

namespace {
constexpr float Radian = 3.14159265f / 180;

struct Reach { // how far a bone's flesh goes, for sharing corners among bones
    Bone Which;
    Vec3 From, To;
    // Radii in metres at the two ends. Farness blends between them, which makes the flesh a
    // tapered capsule.
    float FromSize, ToSize;
};
// Made at the first call and then kept. The places belong to the resting figure, so points must be
// given in that pose too.
const std::vector<Reach>& Reaches() {
    static const std::vector<Reach> all = [] {
        std::vector<Reach> reaches{
            {Bone::Hips, {-0.05f, 0.93f, 0}, {0.05f, 0.93f, 0}, 0.15f, 0.15f},
            {Bone::Hips, {0, 0.95f, 0}, {0, 1.03f, 0}, 0.16f, 0.15f},
            {Bone::Spine, {0, 1.08f, 0}, {0, 1.16f, 0}, 0.145f, 0.145f},
            {Bone::Chest, {0, 1.21f, -0.01f}, {0, 1.29f, -0.015f}, 0.15f, 0.16f},
            {Bone::UpperChest, {0, 1.34f, -0.02f}, {0, 1.45f, -0.03f}, 0.16f, 0.12f},
            {Bone::Neck, {0, 1.51f, -0.028f}, {0, 1.57f, -0.015f}, 0.06f, 0.06f},
            {Bone::Head, {0, 1.63f, 0.01f}, {0, 1.72f, 0}, 0.075f, 0.09f},
        };
        // Both passes name the left bones and OfSide picks the real one. The left side has
        // negative x.
        for (const bool isRight : {false, true}) {
            const auto at = [&](Bone left) { return PlaceOf(OfSide(left, isRight)); };
            const auto add = [&](Bone left, Vec3 from, Vec3 to, float a, float b) { reaches.push_back({OfSide(left, isRight), from, to, a, b}); };
            const float side = isRight ? 1.0f : -1.0f;
            add(Bone::LeftShoulder, {0.075f * side, 1.47f, -0.02f}, {0.15f * side, 1.455f, -0.024f}, 0.055f, 0.055f);
            // Ends a little short of the elbow, and the forearm begins a little beyond it. The
            // elbow is thus about equally far from both, and its corners are shared.
            add(Bone::LeftArm, at(Bone::LeftArm), Lerp(at(Bone::LeftArm), at(Bone::LeftForearm), 0.96f), 0.052f, 0.045f);
            add(Bone::LeftForearm, Lerp(at(Bone::LeftForearm), at(Bone::LeftHand), 0.04f), at(Bone::LeftHand), 0.045f, 0.03f);
            add(Bone::LeftHand, Lerp(at(Bone::LeftHand), at(Bone::LeftFingers), 0.15f), Lerp(at(Bone::LeftHand), at(Bone::LeftFingers), 0.85f), 0.035f, 0.035f);
            add(Bone::LeftThigh, at(Bone::LeftThigh) - Vec3(0, 0.05f, 0), Lerp(at(Bone::LeftThigh), at(Bone::LeftShin), 0.97f), 0.09f, 0.06f);
            add(Bone::LeftShin, Lerp(at(Bone::LeftShin), at(Bone::LeftFoot), 0.03f), at(Bone::LeftFoot), 0.06f, 0.04f);
            add(Bone::LeftFoot, at(Bone::LeftFoot) - Vec3(0, 0.04f, 0.03f), at(Bone::LeftToes) + Vec3(0, 0.01f, -0.03f), 0.045f, 0.04f);
            add(Bone::LeftToes, at(Bone::LeftToes) + Vec3(0, 0, 0.03f), at(Bone::LeftToes) + Vec3(0, 0, 0.07f), 0.04f, 0.04f);
        }
        return reaches;
    }();
    return all;
}

// Finds the nearest place on the axis and divides the distance to it by the radius there: 0.12 m
// from the axis of the neck, whose radius is 0.06 m, gives 2. From and To must differ, since their
// squared distance is a divisor.
float Farness(const Reach& reach, const Vec3& point) { // 1 at the flesh's surface
    const Vec3 along = reach.To - reach.From;
    const float t = std::clamp(glm::dot(point - reach.From, along) / glm::dot(along, along), 0.0f, 1.0f);
    return glm::distance(point, reach.From + along * t) / (reach.FromSize + (reach.ToSize - reach.FromSize) * t);
}

// Goes outwards from the axis to where the shape ends.
Vec3 Surface(const Distance& shape, const Vec3& from, const Vec3& way, float longest) {
    // Walks outwards until the first step that is no longer inside, so a gap narrower than a step
    // can be missed. If the start already lies outside the shape, the result stays close to the
    // start.
    constexpr float step = 0.012f;
    float inside = 0, outside = step;
    while (outside < longest && shape(from + way * outside) < 0) {
        inside = outside;
        outside += step;
    }
    if (outside >= longest) return from + way * longest;
    // Each pass halves the interval of 12 mm, so seven leave about 0.1 mm. The outer end is
    // returned, which keeps the corner on or just outside the surface.
    for (int i = 0; i < 7; ++i) {
        const float middle = (inside + outside) / 2;
        (shape(from + way * middle) < 0 ? inside : outside) = middle;
    }
    return from + way * outside;
}
} // namespace

// Gives one direction more than there are corners: 4 from -90 gives -90, 0, 90, 180 and 270. The
// repeated last one lets the picture end at 1 where it also begins at 0.
std::vector<float> Around(int corners, float from) {
    std::vector<float> directions;
    for (int i = 0; i <= corners; ++i) directions.push_back(from + 360.0f * static_cast<float>(i) / static_cast<float>(corners));
    return directions;
}

// One bone gets the full share, so the surface moves rigidly with it.
Binding BoundTo(Bone bone) {
    BoneShare share;
    share.Bones[0] = static_cast<uint8_t>(bone);
    share.Shares[0] = 1;
    return [share](const Vec3&) { return share; };
}

// Picks the reaches once, not for each corner. At least one of the bones must have a reach, or the
// shares would add up to 0 and could not be divided by their sum.
Binding BoundTo(std::vector<Bone> bones) {
    std::vector<Reach> reaches;
    for (const Reach& reach : Reaches())
        if (std::find(bones.begin(), bones.end(), reach.Which) != bones.end()) reaches.push_back(reach);
    return [reaches](const Vec3& point) {
        std::array<float, BoneCount> shares{};
        for (const Reach& reach : reaches) {
            // The share falls with the sixth power: a bone at farness 2 gets 1/64 of what one at
            // farness 1 gets. The lower limit of 0.3 avoids a division by zero and lets bones
            // share evenly where a point is deep inside several.
            const float far = std::max(Farness(reach, point), 0.3f), near = 1 / (far * far * far);
            float& share = shares[static_cast<size_t>(reach.Which)];
            // Takes the greatest and not the sum, so that a bone with two reaches, such as the
            // hips, does not count twice.
            share = std::max(share, near * near);
        }
        BoneShare result;
        float sum = 0;
        // Takes the four greatest in turn, clearing each so that the next pass finds the one after
        // it. If fewer bones have a share, the remaining places get a share of 0.
        for (size_t place = 0; place < 4; ++place) {
            const size_t best = static_cast<size_t>(std::max_element(shares.begin(), shares.end()) - shares.begin());
            result.Bones[place] = static_cast<uint8_t>(best);
            result.Shares[place] = shares[best];
            sum += shares[best];
            shares[best] = 0;
        }
        // What the dropped bones had is spread over the others, so that the shares add up to 1
        // again.
        for (float& share : result.Shares) share /= sum;
        return result;
    };
}

// Expects rows times columns corners from first on, row by row, with their normals already set,
// because these decide which way the triangles face.
void PartBuilder::Join(size_t first, size_t rows, size_t columns) {
    const auto corner = [&](size_t row, size_t column) { return static_cast<uint32_t>(first + row * columns + column); };
    const auto add = [&](uint32_t a, uint32_t b, uint32_t c) {
        const Vec3 side = Corners[b].Point - Corners[a].Point, other = Corners[c].Point - Corners[a].Point;
        const Vec3 face = glm::cross(side, other);
        // Where corners fall together, as at the tip of a closed end, a triangle has no area and
        // is left out.
        if (glm::length(face) < 1e-9f) return;
        // Turns the triangle to the side of its normals, so callers may list rings and directions
        // in either order.
        if (glm::dot(face, Corners[a].Normal + Corners[b].Normal + Corners[c].Normal) < 0) std::swap(b, c);
        Triangles.insert(Triangles.end(), {a, b, c});
    };
    for (size_t row = 0; row + 1 < rows; ++row) {
        for (size_t column = 0; column + 1 < columns; ++column) {
            add(corner(row, column), corner(row + 1, column), corner(row + 1, column + 1));
            add(corner(row, column), corner(row + 1, column + 1), corner(row, column + 1));
        }
    }
}

// Sends a ray from the centre of each ring in each direction and puts a corner where it leaves the
// shape. Needs at least two rings and two directions, as the picture is divided by the steps
// between them.
void PartBuilder::Loft(const Distance& shape, const std::vector<Ring>& rings, const std::vector<float>& directions,
                       const Binding& binding, Rect picture, const Paint& paint) {
    const size_t first = Corners.size();
    std::vector<float> across{0}; // wide columns get more of the picture, though not in full
    // Steps of 10 and 40 degrees get widths of 3.16 and 6.32, so one third and two thirds of the
    // picture instead of one fifth and four fifths.
    for (size_t column = 1; column < directions.size(); ++column)
        across.push_back(across.back() + std::sqrt(std::abs(directions[column] - directions[column - 1])));
    for (float& place : across) place /= across.back();
    for (size_t row = 0; row < rings.size(); ++row) {
        const Ring& ring = rings[row];
        for (size_t column = 0; column < directions.size(); ++column) {
            const float around = directions[column] * Radian, rise = ring.Tilt * Radian;
            const Vec3 level = ring.Side * std::cos(around) + ring.Front * std::sin(around);
            // A tilt of 0 keeps the rays in the plane of Side and Front. At 90 they all run along
            // Up and meet in one point, which closes an end.
            const Vec3 way = level * std::cos(rise) + ring.Up * std::sin(rise);
            Corner corner;
            corner.Point = Surface(shape, ring.Centre, way, ring.Longest);
            corner.Normal = NormalOf(shape, corner.Point);
            corner.Texture = {picture.X + picture.Width * across[column],
                              picture.Y + picture.Height * static_cast<float>(row) / static_cast<float>(rings.size() - 1)};
            corner.Bones = binding(corner.Point);
            Corners.push_back(corner);
        }
    }
    Join(first, rings.size(), directions.size());
    Patches.push_back({picture, paint, first, rings.size(), directions.size(), std::move(across)});
}

// All rows need the same number of points, and there must be at least two of each. The order
// decides the side that is lit: rows going down and columns going towards +x face +z.
void PartBuilder::Sheet(const std::vector<std::vector<Vec3>>& rows, const Binding& binding, Rect picture, const Paint& paint,
                        bool isClosed) {
    const size_t first = Corners.size(), columns = rows.front().size();
    for (size_t row = 0; row < rows.size(); ++row) {
        for (size_t column = 0; column < columns; ++column) {
            const auto at = [&](size_t r, size_t c) { return rows[std::min(r, rows.size() - 1)][c]; };
            // In a closed sheet the last column repeats the first, so neighbours are sought across
            // the seam. With 5 columns, both column 0 and column 4 use columns 3 and 1, get the
            // same normal and show no edge.
            const size_t before = column > 0 ? column - 1 : isClosed ? columns - 2 : 0;
            const size_t after = column + 1 < columns ? column + 1 : isClosed ? 1 : columns - 1;
            const Vec3 down = at(row + 1, column) - at(row > 0 ? row - 1 : 0, column), along = at(row, after) - at(row, before);
            Corner corner;
            corner.Point = rows[row][column];
            corner.Normal = Normalised(glm::cross(down, along));
            corner.Texture = {picture.X + picture.Width * static_cast<float>(column) / static_cast<float>(columns - 1),
                              picture.Y + picture.Height * static_cast<float>(row) / static_cast<float>(rows.size() - 1)};
            corner.Bones = binding(corner.Point);
            Corners.push_back(corner);
        }
    }
    Join(first, rows.size(), columns);
    std::vector<float> across;
    for (size_t column = 0; column < columns; ++column) across.push_back(static_cast<float>(column) / static_cast<float>(columns - 1));
    Patches.push_back({picture, paint, first, rows.size(), columns, std::move(across)});
}

// Indices of triangles and patches are shifted by the corners already here. The rectangles in the
// picture stay as they are, so both builders must have been laid out for one picture.
void PartBuilder::Add(const PartBuilder& other) {
    const uint32_t first = static_cast<uint32_t>(Corners.size());
    Corners.insert(Corners.end(), other.Corners.begin(), other.Corners.end());
    for (const uint32_t corner : other.Triangles) Triangles.push_back(first + corner);
    for (Patch patch : other.Patches) {
        patch.First += first;
        Patches.push_back(std::move(patch));
    }
}

// Call it after everything for the first side has been added. The copies keep their texture places
// and get no patches, so paint only sees points of the first side.
void PartBuilder::AddOtherSide() {
    const size_t corners = Corners.size(), triangles = Triangles.size();
    const auto mirror = [](Vec3& place) { place.x = -place.x; };
    for (size_t i = 0; i < corners; ++i) {
        Corner corner = Corners[i];
        mirror(corner.Point);
        mirror(corner.Normal);
        for (uint8_t& bone : corner.Bones.Bones) bone = static_cast<uint8_t>(OtherSide(static_cast<Bone>(bone)));
        Corners.push_back(corner);
    }
    for (size_t i = 0; i < triangles; i += 3) {
        const auto other = [&](size_t corner) { return Triangles[corner] + static_cast<uint32_t>(corners); };
        // Mirroring turns a triangle inside out, so two corners change places: with 100 corners,
        // 0, 1, 2 becomes 100, 102, 101.
        Triangles.insert(Triangles.end(), {other(i), other(i + 2), other(i + 1)});
    }
}

// Pixels outside all patches stay white. Patches are painted in order, and where margins or
// rectangles overlap, the later one wins.
std::vector<uint8_t> PartBuilder::Picture(int size, const Distance& around) const {
    std::vector<uint8_t> pixels(static_cast<size_t>(size * size) * 4, 255);
    const float whole = static_cast<float>(size);
    const int margin = std::max(1, size / 100); // painted beyond the edge: seen from afar, neighbouring pixels run together
    for (const Patch& patch : Patches) {
        std::vector<float> shades(patch.Rows * patch.Columns, 1.0f); // how much sky each corner sees
        for (size_t i = 0; around && i < shades.size(); ++i) {
            const Corner& corner = Corners[patch.First + i];
            float shade = 0;
            // Looks 3 and 8 cm along the normal for something nearer than the corner itself.
            // Distances of 0.015 and 0.08 give 0.25 + 0.5 = 0.75, and so a brightness of about
            // 0.89. Without surroundings it stays 1.
            for (const float reach : {0.03f, 0.08f}) shade += std::clamp(around(corner.Point + corner.Normal * reach) / reach, 0.0f, 1.0f) / 2;
            shades[i] = 0.55f + 0.45f * shade;
        }
        const int left = static_cast<int>(std::floor(patch.Picture.X * whole)), top = static_cast<int>(std::floor(patch.Picture.Y * whole));
        const int right = static_cast<int>(std::ceil((patch.Picture.X + patch.Picture.Width) * whole));
        const int bottom = static_cast<int>(std::ceil((patch.Picture.Y + patch.Picture.Height) * whole));
        for (int y = std::max(top - margin, 0); y < std::min(bottom + margin, size); ++y) {
            for (int x = std::max(left - margin, 0); x < std::min(right + margin, size); ++x) {
                // Measures from the middle of the pixel. Pixels in the margin are clamped to 0 or
                // 1 and so repeat the colour at the edge.
                const auto place = [&](int pixel, float from, float length) {
                    return std::clamp(((static_cast<float>(pixel) + 0.5f) / whole - from) / length, 0.0f, 1.0f);
                };
                const float along = place(x, patch.Picture.X, patch.Picture.Width);
                const float row = place(y, patch.Picture.Y, patch.Picture.Height) * static_cast<float>(patch.Rows - 1);
                size_t c = 0;
                while (c + 2 < patch.Columns && patch.Across[c + 1] < along) ++c;
                // The last row has no row below it, so its pixels use the one before: of 5 rows,
                // place 1 gives row 4, which becomes r = 3 and v = 1.
                const size_t r = std::min(static_cast<size_t>(row), patch.Rows - 2);
                const float u = (along - patch.Across[c]) / (patch.Across[c + 1] - patch.Across[c]), v = row - static_cast<float>(r);
                const auto mix = [&](const auto& value) {
                    const size_t here = r * patch.Columns + c, below = here + patch.Columns;
                    return (value(here) * (1 - u) + value(here + 1) * u) * (1 - v) + (value(below) * (1 - u) + value(below + 1) * u) * v;
                };
                const Vec3 point = mix([&](size_t i) { return Corners[patch.First + i].Point; });
                // A mixture of unit vectors is shorter than 1 where they differ, so its length has
                // to be restored.
                const Vec3 normal = Normalised(mix([&](size_t i) { return Corners[patch.First + i].Normal; }));
                const float shade = mix([&](size_t i) { return shades[i]; });
                const Colour colour = patch.Colours(point, normal);
                const size_t pixel = static_cast<size_t>(y * size + x) * 4;
                const auto byte = [](float value) { return static_cast<uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
                pixels[pixel] = byte(colour.R * shade);
                pixels[pixel + 1] = byte(colour.G * shade);
                pixels[pixel + 2] = byte(colour.B * shade);
                pixels[pixel + 3] = byte(colour.A);
            }
        }
    }
    return pixels;
}
