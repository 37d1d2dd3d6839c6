// Puts meshes together from simple shapes. Every shape can be turned, moved and coloured; corners carry their colour.
#pragma once
#include "platform/rendering/Rendering.h"

class MeshBuilder {
public:
    Mat4 Place{1}; // applied to all that is added

    uint32_t Vertex(Vec3 point, Vec3 normal, Colour colour = {}, Vec2 texture = Vec2(0));
    void Triangle(uint32_t a, uint32_t b, uint32_t c) { Indices.insert(Indices.end(), {a, b, c}); }
    void Quad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, Colour colour = {}, Rect texture = {0, 0, 1, 1}); // clockwise as it is seen
    void Box(Vec3 centre, Vec3 size, Colour colour = {});
    void Sphere(Vec3 centre, float radius, Colour colour = {}, int pieces = 16);
    void Cylinder(Vec3 from, Vec3 to, float radius, Colour colour = {}, int pieces = 12, float endRadius = -1,
                  bool isClosed = true);
    void Disc(Vec3 centre, float radius, Colour colour = {}, int pieces = 32); // flat on the ground
    // Turns an outline (way from the axis, height) about the y axis.
    void Lathe(const std::vector<Vec2>& outline, Colour colour = {}, int pieces = 24);
    void Tube(const std::vector<Vec3>& way, float radius, Colour colour = {}, int pieces = 8);
    void Glow(Vec3 centre, Vec3 facing, Colour colour = {}); // for the shader "Glow"
    void Add(const Mesh& mesh);                              // without its joints: many still things become one
    void SmoothNormals();                                    // from the triangles, shared where corners lie together
    std::shared_ptr<Mesh> Finish();

private:
    std::vector<Vec3> Points, Normals;
    std::vector<Vec2> TextureCoordinates;
    std::vector<Mesh::Four> Colours;
    std::vector<uint32_t> Indices;
};
Mesh::Four ToBytes(Colour colour);
