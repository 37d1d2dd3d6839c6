// What the sources that draw a scene share among themselves. Lists keep their room from frame to frame.
#pragma once
#include "platform/rendering/Graphics.h"

class Camera;
class Material;
class Renderer;
struct MeshInstances;
struct Mesh;
struct Program;

struct FrameBlock { // the uniform block "Frame" of Common.glsl
    Mat4 ViewProjection{1};
    std::array<Mat4, 6> ShadowPlaces; // world to shadow map
    std::array<Vec4, 6>
        ShadowAreas; // the corner and side in their picture, the metres that a pixel covers; side 0: there is none
    Vec4 CameraPlace{0}, SunDirection{0, 1, 0, 0}, SunColour{0}, SkyAmbient{0}, GroundAmbient{0}, FogColour{0}, FogRange{0};
    std::array<Vec4, 3> HelperDirections{Vec4(0), Vec4(0), Vec4(0)}, HelperColours{Vec4(0), Vec4(0), Vec4(0)};
    Vec4 Screen{0}, ShadowOfStill{-1}; // x: the index of the map with static objects; -1: none
};
extern FrameBlock Frame;
void SendFrame();

struct Graphics::Item {
    const Renderer* Shown;
    const Mesh* Shape;
    Vec3 Centre, Half; // the bounding box in the world
    int Skin;          // the first of its matrices in the joint buffer; -1 without joints
    uint32_t FirstCopy = 0, Copies = 0;
};
struct Graphics::DrawCall {
    const Item* Of;
    const Material* Look;
    const Program* How;
    uint32_t First, Count; // corners
    float Distance;        // from the camera
    int DepthBucket;       // opaque objects are drawn front to back, bucket by bucket
    bool IsBlended;
};
extern std::vector<Graphics::Item> Items;

void Enclose(const Bounds& extent, const Mat4& place, Vec3& centre, Vec3& half); // the bounding box of a transformed box
bool IsInFrustum(const Mat4& clip, Vec3 centre, Vec3 half);                      // frustum culling
uint32_t ShadowPicture();
void FitShadows(const Camera& camera);     // into Frame
float RenderScaleOf(const Camera& camera); // the scene's resolution as a share of the screen's, each way
