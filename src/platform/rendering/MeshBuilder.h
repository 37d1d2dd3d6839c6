// Builds meshes from simple shapes. Each shape can be turned, moved and coloured; its colour is stored in the vertices.
#pragma once
#include "platform/rendering/Rendering.h"

class MeshBuilder {
public:
    Mat4 Transform{1}; // applied to every shape that is added from now on

    uint32_t Vertex(Vec3 point, Vec3 normal, Colour colour = {}, Vec2 texture = Vec2(0));
    void Triangle(uint32_t a, uint32_t b, uint32_t c) { Indices.insert(Indices.end(), {a, b, c}); }
    // the corners run clockwise as seen from the front
    void Quad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, Colour colour = {}, Rect texture = {0, 0, 1, 1});
    void Box(Vec3 centre, Vec3 size, Colour colour = {});
    void Sphere(Vec3 centre, float radius, Colour colour = {}, int pieces = 16);
    void Cylinder(Vec3 from, Vec3 to, float radius, Colour colour = {}, int pieces = 12, float endRadius = -1,
                  bool isClosed = true);
    void Disc(Vec3 centre, float radius, Colour colour = {}, int pieces = 32); // the disc lies flat and faces up
    // Turns an outline about the y axis. x of its points is the distance from the axis, y the height.
    void Lathe(const std::vector<Vec2>& outline, Colour colour = {}, int pieces = 24);
    void Tube(const std::vector<Vec3>& way, float radius, Colour colour = {}, int pieces = 8);
    void Glow(Vec3 centre, Vec3 facing, Colour colour = {}); // a lamp's glare, for materials with the shader "Glow"
    void Add(const Mesh& mesh); // merges static meshes into one, which needs only one draw call; joints are left out
    void SmoothNormals(); // for round surfaces: vertices at the same point get the same normal, so that no edges are visible
    std::shared_ptr<Mesh> Finish();

private:
    std::vector<Vec3> Points, Normals;
    std::vector<Vec2> TextureCoordinates;
    std::vector<Mesh::FourBytes> Colours;
    std::vector<uint32_t> Indices;
};
Mesh::FourBytes ToBytes(Colour colour);
