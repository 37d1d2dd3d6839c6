// What the sources that draw a scene share among themselves. Lists keep their room from frame to frame.
#pragma once
#include "platform/rendering/Graphics.h"

class Camera;
class Material;
class Renderer;
struct Copies;
struct Mesh;
struct Program;

struct FrameBlock { // as in Common.glsl
    Mat4 ViewProjection{1};
    std::array<Mat4, 6> ShadowPlaces; // the world as each map sees it
    std::array<Vec4, 6>
        ShadowAreas; // the corner and side in their picture, the metres that a pixel covers; side 0: there is none
    Vec4 CameraPlace{0}, SunDirection{0, 1, 0, 0}, SunColour{0}, SkyAmbient{0}, GroundAmbient{0}, FogColour{0}, FogRange{0};
    std::array<Vec4, 3> HelperDirections{Vec4(0), Vec4(0), Vec4(0)}, HelperColours{Vec4(0), Vec4(0), Vec4(0)};
    Vec4 Screen{0}, ShadowOfStill{-1}; // the map that holds buildings only and counts besides the others
};
extern FrameBlock Frame;
void SendFrame();

struct Graphics::Item {
    const Renderer* Shown;
    const Mesh* Shape;
    Vec3 Centre, Half; // of the box around it in the world
    int Skin;          // where its joints begin among those of all; -1 without
    uint32_t FirstCopy = 0, Copies = 0;
};
struct Graphics::Piece {
    const Item* Of;
    const Material* Look;
    const Program* How;
    uint32_t First, Count; // corners
    float Way;             // from the camera
    int Shelf;             // solid things are drawn shelf by shelf, from near to far
    bool IsBlended;
};
extern std::vector<Graphics::Item> Items;

void Enclose(const Bounds& extent, const Mat4& place, Vec3& centre, Vec3& half); // the box around a box that was moved
bool IsSeen(const Mat4& clip, Vec3 centre, Vec3 half);                           // touches the clip space
uint32_t ShadowPicture();
void FitShadows(const Camera& camera);   // into Frame
float SharpnessOf(const Camera& camera); // what its scene has of the screen's pixels, each way; the interface has all of them
