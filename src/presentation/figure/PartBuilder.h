// Puts one wearable part together: surfaces lofted around axes, bound to the skeleton, and painted by place.
#pragma once
#include "platform/core/BackgroundJobs.h"
#include "presentation/figure/Shape.h"

enum class Bone;

struct Ring { // where the rays of one ring of corners start and how they spread
    Vec3 Centre;
    Vec3 Side{1, 0, 0}, Front{0, 0, 1}, Up{0, 1, 0};
    float Tilt = 0;       // degrees that the rays rise towards Up
    float Longest = 0.3f; // metres; what is not reached by then stays hidden inside another surface
};
struct Plane { // where a surface ends
    Vec3 Point, Away;
    float Reach = 2; // metres to all sides
};
struct Chart { // a piece of the picture, and where points of the surface lie in it: around 0 to 1, down 0 to 1
    Rect Picture;
    std::function<Vec2(const Vec3&)> Place;
};
struct Cloth { // what branches: all of a shape's surface in one piece
    Distance Shape;
    Vec3 From, To; // where it lies
    float Size;    // of its cells, metres
    std::vector<Plane> Ends;
    std::vector<Chart> Charts;
    std::function<size_t(const Vec3&)> ChartAt; // every place belongs to one of them
};
struct BoneShare {
    std::array<uint8_t, 4> Bones{};
    std::array<float, 4> Shares{};
};
using Binding = std::function<BoneShare(const Vec3&)>;
using Paint = std::function<Colour(const Vec3& point, const Vec3& normal)>;
struct Spot { // what a pixel shows, whatever its colour will be
    Vec3 Point{0};
    float Light = 0; // none where it shows nothing
};
void SetPixel(uint8_t* pixel, const Colour& colour, float light);

class PartBuilder {
public:
    struct Corner {
        Vec3 Point, Normal;
        Vec2 Texture;
        BoneShare Bones;
    };
    std::vector<Corner> Corners;
    std::vector<uint32_t> Triangles;
    float Finest = 0.004f; // metres: smaller shapes do not show in the light

    // Directions are degrees from Side over Front; the first and the last are the same for a closed surface.
    void Loft(const Distance& shape, const std::vector<Ring>& rings, const std::vector<float>& directions, const Binding& binding,
              Rect picture, const Paint& paint);
    static SlicedWork<PartBuilder> Sew(Cloth cloth, Binding binding); // without colours
    // A surface through given points, row by row.
    void Sheet(const std::vector<std::vector<Vec3>>& rows, const Binding& binding, Rect picture, const Paint& paint,
               bool isClosed);
    void Add(const PartBuilder& other); // shares the picture
    void AddOtherSide();                // all that there is once more for the right side, painted alike

    // Paints every surface into one picture, darker where cloth or skin lies close to something else.
    SlicedWork<std::vector<uint8_t>> Picture(int size, Distance around) const;
    SlicedWork<std::vector<Spot>> Spots(int size, Distance around) const; // of what was sewn, row by row

private:
    struct Patch {
        Rect Picture;
        Paint Colours;
        size_t First, Rows, Columns;
        std::vector<float> Across; // where each column lies in the picture, 0 to 1
    };
    void Join(size_t first, size_t rows, size_t columns);
    std::vector<Patch> Patches;
};

std::vector<float> Around(int corners, float from = -90); // evenly, with the seam at the back
Binding BoundTo(std::vector<Bone> bones);                 // by nearness
Binding BoundTo(Bone bone);
