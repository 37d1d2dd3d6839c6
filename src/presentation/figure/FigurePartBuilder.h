// Builds one part that people wear: its surface, how it is bound to the skeleton, and its texture, painted by position.
#pragma once
#include "platform/core/BackgroundJobs.h"
#include "presentation/figure/Shape.h"

enum class Bone;

struct VertexRing { // a ring of vertices: each lies where a ray from the centre leaves the shape
    Vec3 Centre;
    Vec3 Side{1, 0, 0}, Front{0, 0, 1}, Up{0, 1, 0};
    float SurfaceSearchRayElevation = 0;   // angle in degrees by which the rays rise towards `Up`
    float MaxSurfaceSearchDistance = 0.3f; // metres; a longer ray ends there, where another surface hides the vertex
};
struct CuttingPlane { // cuts off the part of a shape towards which `Normal` points
    Vec3 Point, Normal;
    float Reach = 2; // radius in metres within which the plane cuts
};
// A region of the texture. `Place` returns where a point of the surface lies in it: 0 to 1 around the body, and 0 to 1 downwards.
struct TextureChart {
    Rect Picture;
    std::function<Vec2(const Vec3&)> Place;
};
// A garment. Its shape may branch, like a shirt with sleeves, and still becomes a single mesh.
struct GarmentPlan {
    DistanceFunction Shape;
    Vec3 From, To; // corners of a box that contains the shape
    float Size;    // metres between the points of the grid that samples the shape
    std::vector<CuttingPlane> Ends;
    std::vector<TextureChart> Charts;
    std::function<size_t(const Vec3&)> ChartIndexAt;
};
struct BoneWeights {
    std::array<uint8_t, 4> BoneIndices{};
    std::array<float, 4> Weights{};
};
using Binding = std::function<BoneWeights(const Vec3&)>;
using Paint = std::function<Colour(const Vec3& point, const Vec3& normal)>;
struct TexelSurfacePoint { // the point of the surface that a pixel of the texture shows, and its light; colours are added later
    Vec3 Point{0};
    float Light = 0; // 0 if the pixel shows nothing
};
void SetPixel(uint8_t* pixel, const Colour& colour, float light);

class FigurePartBuilder {
public:
    struct Vertex {
        Vec3 Point, Normal;
        Vec2 Texture;
        BoneWeights Bones;
    };
    std::vector<Vertex> Vertices;
    std::vector<uint32_t> Triangles;
    float SurfaceNormalStep = 0.004f; // metres; smaller details do not affect the normals, and so the light

    // Adds a surface around an axis, through one ring of vertices after the other. `directions` are degrees from a ring's `Side`
    // towards its `Front`. In a closed surface, the last direction is a full turn after the first.
    void Loft(const DistanceFunction& shape, const std::vector<VertexRing>& rings, const std::vector<float>& directions,
              const Binding& binding, Rect picture, const Paint& paint);
    static SlicedWork<FigurePartBuilder> BuildClothMesh(GarmentPlan cloth, Binding binding); // makes the mesh without colours
    // Adds a surface through the given points, row by row.
    void AddSurface(const std::vector<std::vector<Vec3>>& rows, const Binding& binding, Rect picture, const Paint& paint,
                    bool isClosed);
    void Add(const FigurePartBuilder& other); // `other` must use the same texture
    void AddMirrorImage(); // adds a mirrored copy of everything so far; both sides share the same pixels of the texture

    // Paints every surface into one texture, darker where cloth or skin is close to something else.
    SlicedWork<std::vector<uint8_t>> PaintTexture(int size, DistanceFunction around) const;
    // Returns, for each pixel of the texture, the point of the surface that it shows. Used for meshes from `BuildClothMesh`,
    // which have no colours of their own.
    SlicedWork<std::vector<TexelSurfacePoint>> MapTexelsToSurface(int size, DistanceFunction around) const;

private:
    struct PaintedMeshPatch {
        Rect Picture;
        Paint Colours;
        size_t First, Rows, Columns;
        std::vector<float> Across; // where each column lies in the texture, 0 to 1
    };
    void AddTriangles(size_t first, size_t rows, size_t columns);
    std::vector<PaintedMeshPatch> PaintedMeshPatches;
};

std::vector<float> EvenDirections(int corners, float from = -90); // evenly spread directions, which begin at the seam in the back
Binding BindTo(std::vector<Bone> bones);                          // the nearer a bone is, the more it moves a vertex
Binding BindTo(Bone bone);
