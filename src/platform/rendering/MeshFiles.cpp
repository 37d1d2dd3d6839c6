// Reads models that are written by hand. models/bench.xml, for example: <Mesh> <Box Size="2 0.1 0.4" Place="0 0.45 0"
// Colour="#8a6a45"/> ... </Mesh>
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/MeshBuilder.h"

namespace {
Mat4 TransformOf(Vec3 place, Vec3 turn) {
    Mat4 all = glm::mat4_cast(FromEuler(turn));
    all[3] = Vec4(place, 1);
    return all;
}
} // namespace

struct BoxPrimitive {
    Vec3 Place{0}, Turn{0}, Size{1};
    Colour Colour;
};
struct SpherePrimitive {
    Vec3 Place{0};
    float Radius = 0.5f;
    int Pieces = 16;
    Colour Colour;
};
struct CylinderPrimitive {
    Vec3 From{0}, To{0, 1, 0};
    float Radius = 0.5f, EndRadius = -1;
    int Pieces = 12;
    Colour Colour;
};
struct LathePrimitive { // an outline turned about the y axis; x of its points is the distance from the axis, y the height
    Vec3 Place{0}, Turn{0};
    std::vector<Vec2> Outline;
    int Pieces = 24;
    Colour Colour;
};
struct TubePrimitive {
    std::vector<Vec3> Way;
    float Radius = 0.1f;
    int Pieces = 8;
    Colour Colour;
};
struct MeshFile {
    std::vector<BoxPrimitive> Boxes;
    std::vector<SpherePrimitive> Spheres;
    std::vector<CylinderPrimitive> Cylinders;
    std::vector<LathePrimitive> Lathes;
    std::vector<TubePrimitive> Tubes;
    bool IsSmooth = false;
};
DESCRIBE(BoxPrimitive, Place, Turn, Size, Colour)
DESCRIBE(SpherePrimitive, Place, Radius, Pieces, Colour)
DESCRIBE(CylinderPrimitive, From, To, Radius, EndRadius, Pieces, Colour)
DESCRIBE(LathePrimitive, Place, Turn, Outline, Pieces, Colour)
DESCRIBE(TubePrimitive, Way, Radius, Pieces, Colour)
DESCRIBE(MeshFile, Boxes, Spheres, Cylinders, Lathes, Tubes, IsSmooth)
DESCRIBE_ELEMENT(MeshFile, Boxes, "Box")
DESCRIBE_ELEMENT(MeshFile, Spheres, "Sphere")
DESCRIBE_ELEMENT(MeshFile, Cylinders, "Cylinder")
DESCRIBE_ELEMENT(MeshFile, Lathes, "Lathe")
DESCRIBE_ELEMENT(MeshFile, Tubes, "Tube")

namespace {
std::shared_ptr<void> ReadMesh(const std::string& path) {
    const auto text = Assets::ReadFile(path);
    MeshFile file;
    std::string error;
    if (!text || !ReadXml(*text, file, &error)) {
        Log::Write(LogLevel::Error, path + ": " + error);
        return nullptr;
    }
    MeshBuilder builder;
    for (const BoxPrimitive& box : file.Boxes) {
        builder.Transform = TransformOf(box.Place, box.Turn);
        builder.Box(Vec3(0), box.Size, box.Colour);
    }
    for (const LathePrimitive& lathe : file.Lathes) {
        builder.Transform = TransformOf(lathe.Place, lathe.Turn);
        builder.Lathe(lathe.Outline, lathe.Colour, std::max(3, lathe.Pieces));
    }
    builder.Transform = Mat4(1);
    for (const SpherePrimitive& ball : file.Spheres)
        builder.Sphere(ball.Place, ball.Radius, ball.Colour, std::max(4, ball.Pieces));
    for (const CylinderPrimitive& c : file.Cylinders)
        builder.Cylinder(c.From, c.To, c.Radius, c.Colour, std::max(3, c.Pieces), c.EndRadius);
    for (const TubePrimitive& tube : file.Tubes)
        if (!tube.Way.empty()) builder.Tube(tube.Way, tube.Radius, tube.Colour, std::max(3, tube.Pieces));
    if (file.IsSmooth) builder.SmoothNormals();
    return builder.Finish();
}
[[maybe_unused]] const bool RegistersMeshReader = Assets::AddReader(typeid(Mesh), ".xml", ReadMesh);
} // namespace
