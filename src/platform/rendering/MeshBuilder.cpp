#include "platform/rendering/MeshBuilder.h"

namespace {
constexpr float TwoPi = 6.2831853f;
struct SideAndFrontAxes {
    Vec3 Side, Front;
};
SideAndFrontAxes PerpendicularAxes(Vec3 way) { // two directions at right angles to `way` and to each other
    const Vec3 side = Normalised(glm::cross(std::abs(way.y) < 0.9f ? Vec3(0, 1, 0) : Vec3(0, 0, 1), way));
    return {side, glm::cross(way, side)};
}
} // namespace

Mesh::FourBytes ToBytes(Colour colour) {
    const auto byte = [](float value) { return static_cast<uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    return {byte(colour.R), byte(colour.G), byte(colour.B), byte(colour.A)};
}

uint32_t MeshBuilder::Vertex(Vec3 point, Vec3 normal, Colour colour, Vec2 texture) {
    Points.push_back(Vec3(Transform * Vec4(point, 1)));
    Normals.push_back(Normalised(glm::mat3(Transform) * normal));
    Colours.push_back(ToBytes(colour));
    TextureCoordinates.push_back(texture);
    return static_cast<uint32_t>(Points.size() - 1);
}

void MeshBuilder::Quad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, Colour colour, Rect texture) {
    const Vec3 normal = Normalised(glm::cross(b - a, c - a) + glm::cross(c - a, d - a));
    const uint32_t first = Vertex(a, normal, colour, {texture.X, texture.Y});
    Vertex(b, normal, colour, {texture.X, texture.Y + texture.Height});
    Vertex(c, normal, colour, {texture.X + texture.Width, texture.Y + texture.Height});
    Vertex(d, normal, colour, {texture.X + texture.Width, texture.Y});
    Triangle(first, first + 1, first + 2);
    Triangle(first, first + 2, first + 3);
}

void MeshBuilder::Box(Vec3 centre, Vec3 size, Colour colour) {
    const Vec3 h = size * 0.5f;
    const auto at = [&](float x, float y, float z) { return centre + h * Vec3(x, y, z); };
    Quad(at(-1, -1, -1), at(-1, 1, -1), at(1, 1, -1), at(1, -1, -1), colour);
    Quad(at(1, -1, 1), at(1, 1, 1), at(-1, 1, 1), at(-1, -1, 1), colour);
    Quad(at(-1, -1, 1), at(-1, 1, 1), at(-1, 1, -1), at(-1, -1, -1), colour);
    Quad(at(1, -1, -1), at(1, 1, -1), at(1, 1, 1), at(1, -1, 1), colour);
    Quad(at(-1, 1, -1), at(-1, 1, 1), at(1, 1, 1), at(1, 1, -1), colour);
    Quad(at(-1, -1, 1), at(-1, -1, -1), at(1, -1, -1), at(1, -1, 1), colour);
}

void MeshBuilder::Lathe(const std::vector<Vec2>& outline, Colour colour, int pieces) {
    const auto first = static_cast<uint32_t>(Points.size()), row = static_cast<uint32_t>(pieces + 1);
    for (size_t i = 0; i < outline.size(); ++i) {
        const Vec2 along = outline[std::min(i + 1, outline.size() - 1)] - outline[i > 0 ? i - 1 : 0];
        const Vec2 out = glm::length(along) > 0 ? glm::normalize(Vec2(along.y, -along.x)) : Vec2(1, 0);
        for (int k = 0; k <= pieces; ++k) {
            const float turn = TwoPi * static_cast<float>(k) / static_cast<float>(pieces), x = std::sin(turn), z = std::cos(turn);
            Vertex({outline[i].x * x, outline[i].y, outline[i].x * z}, {out.x * x, out.y, out.x * z}, colour,
                   {static_cast<float>(k) / static_cast<float>(pieces),
                    static_cast<float>(i) / static_cast<float>(std::max<size_t>(1, outline.size() - 1))});
        }
    }
    for (uint32_t i = 0; i + 1 < outline.size(); ++i)
        for (uint32_t k = 0; k + 1 < row; ++k) {
            const uint32_t a = first + i * row + k;
            Triangle(a, a + 1, a + row + 1);
            Triangle(a, a + row + 1, a + row);
        }
}

void MeshBuilder::Sphere(Vec3 centre, float radius, Colour colour, int pieces) {
    std::vector<Vec2> outline;
    const int rows = std::max(4, pieces / 2);
    for (int i = 0; i <= rows; ++i) {
        const float turn = TwoPi / 2 * static_cast<float>(i) / static_cast<float>(rows);
        outline.emplace_back(std::sin(turn) * radius, -std::cos(turn) * radius);
    }
    const Mat4 before = Transform;
    Transform[3] = Transform * Vec4(centre, 1);
    Lathe(outline, colour, pieces);
    Transform = before;
}

void MeshBuilder::Cylinder(Vec3 from, Vec3 to, float radius, Colour colour, int pieces, float endRadius, bool isClosed) {
    if (endRadius < 0) endRadius = radius;
    const float length = glm::length(to - from);
    const Vec3 way = Normalised(to - from);
    const SideAndFrontAxes axes = PerpendicularAxes(way);
    const Mat4 before = Transform;
    Transform = before * Mat4(Vec4(axes.Side, 0), Vec4(way, 0), Vec4(glm::cross(axes.Side, way), 0), Vec4(from, 1));
    Lathe({{radius, 0}, {endRadius, length}}, colour, pieces);
    if (isClosed && radius > 0) Lathe({{0, 0}, {radius, 0}}, colour, pieces);
    if (isClosed && endRadius > 0) Lathe({{endRadius, length}, {0, length}}, colour, pieces);
    Transform = before;
}

void MeshBuilder::Disc(Vec3 centre, float radius, Colour colour, int pieces) {
    const uint32_t middle = Vertex(centre, {0, 1, 0}, colour, Vec2(0.5f));
    for (int i = 0; i <= pieces; ++i) {
        const float turn = TwoPi * static_cast<float>(i) / static_cast<float>(pieces), x = std::sin(turn), z = std::cos(turn);
        Vertex(centre + Vec3(x, 0, z) * radius, {0, 1, 0}, colour, {0.5f + x / 2, 0.5f + z / 2});
        if (i > 0) Triangle(middle, middle + static_cast<uint32_t>(i), middle + static_cast<uint32_t>(i) + 1);
    }
}

void MeshBuilder::Tube(const std::vector<Vec3>& way, float radius, Colour colour, int pieces) {
    const auto first = static_cast<uint32_t>(Points.size()), row = static_cast<uint32_t>(pieces + 1);
    for (size_t i = 0; i < way.size(); ++i) {
        const Vec3 along = Normalised(way[std::min(i + 1, way.size() - 1)] - way[i > 0 ? i - 1 : 0]);
        const SideAndFrontAxes axes = PerpendicularAxes(along);
        for (int k = 0; k <= pieces; ++k) {
            const float turn = TwoPi * static_cast<float>(k) / static_cast<float>(pieces);
            const Vec3 out = axes.Side * std::cos(turn) + axes.Front * std::sin(turn);
            Vertex(way[i] + out * radius, out, colour,
                   {static_cast<float>(k) / static_cast<float>(pieces), static_cast<float>(i)});
        }
    }
    for (uint32_t i = 0; i + 1 < way.size(); ++i)
        for (uint32_t k = 0; k + 1 < row; ++k) {
            const uint32_t a = first + i * row + k;
            Triangle(a, a + 1, a + row + 1);
            Triangle(a, a + row + 1, a + row);
        }
}

void MeshBuilder::Glow(Vec3 centre, Vec3 facing, Colour colour) {
    const uint32_t first = Vertex(centre, facing, colour, {0, 0});
    for (const Vec2 at : {Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}) Vertex(centre, facing, colour, at);
    Triangle(first, first + 1, first + 2);
    Triangle(first, first + 2, first + 3);
}

void MeshBuilder::Add(const Mesh& mesh) {
    const auto first = static_cast<uint32_t>(Points.size());
    for (size_t i = 0; i < mesh.Points.size(); ++i) {
        Vertex(mesh.Points[i], i < mesh.Normals.size() ? mesh.Normals[i] : Vec3(0, 1, 0), {},
               i < mesh.TextureCoordinates.size() ? mesh.TextureCoordinates[i] : Vec2(0));
        if (i < mesh.Colours.size()) Colours.back() = mesh.Colours[i];
    }
    for (const uint32_t corner : mesh.Indices) Indices.push_back(first + corner);
}

void MeshBuilder::SmoothNormals() {
    const auto keyOf = [](Vec3 point) {
        return std::array<int, 3>{static_cast<int>(std::lround(point.x * 5000)), static_cast<int>(std::lround(point.y * 5000)),
                                  static_cast<int>(std::lround(point.z * 5000))};
    };
    std::map<std::array<int, 3>, Vec3> sums;
    for (size_t i = 0; i + 2 < Indices.size(); i += 3) {
        const Vec3 &a = Points[Indices[i]], &b = Points[Indices[i + 1]], &c = Points[Indices[i + 2]];
        for (size_t k = 0; k < 3; ++k) sums[keyOf(Points[Indices[i + k]])] += glm::cross(b - a, c - a);
    }
    for (size_t i = 0; i < Points.size(); ++i) Normals[i] = Normalised(sums[keyOf(Points[i])] * 1000.0f);
}

std::shared_ptr<Mesh> MeshBuilder::Finish() {
    auto mesh = std::make_shared<Mesh>();
    mesh->Points = std::move(Points);
    mesh->Normals = std::move(Normals);
    mesh->TextureCoordinates = std::move(TextureCoordinates);
    mesh->Colours = std::move(Colours);
    mesh->Indices = std::move(Indices);
    return mesh;
}
