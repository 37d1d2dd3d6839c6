// State that the source files which draw a scene share. Its lists are reused in each frame, so that they rarely need new memory.
#pragma once
#include "platform/rendering/Graphics.h"

class Camera;
class Material;
class Renderer;
struct MeshInstances;
struct Mesh;
struct ShaderProgram;

struct FrameUniformBlock { // the uniform block "Frame" of Common.glsl
    Mat4 ViewProjection{1};
    std::array<Mat4, 6> WorldToShadowMaps; // from world coordinates to each shadow map
    // The square of each shadow map in the shared depth texture: left, bottom and width in pixels, then the metres that one pixel
    // covers. A width of 0 means that the map is not used.
    std::array<Vec4, 6> ShadowMapAreas;
    // `SunDirection` points towards the sun. Some of these vectors also hold other values: `CameraPosition.w` the game time,
    // `SunDirection.w` the number of shadow maps, and `FogRange.zw` the radius and the height of the floodlights' area.
    Vec4 CameraPosition{0}, SunDirection{0, 1, 0, 0}, SunColour{0}, SkyAmbient{0}, GroundAmbient{0}, FogColour{0}, FogRange{0};
    std::array<Vec4, 3> FillLightDirections{Vec4(0), Vec4(0), Vec4(0)}, FillLightColours{Vec4(0), Vec4(0), Vec4(0)};
    Vec4 Screen{0}, StaticShadowMapIndex{-1}; // `StaticShadowMapIndex.x`: index of the shadow map with static objects; -1: none
};
extern FrameUniformBlock FrameUniforms;
void UploadFrameUniforms();

struct Graphics::Item {
    const Renderer* Owner;
    const Mesh* Shape;
    Vec3 Centre, HalfSize; // the bounding box, in world coordinates
    int FirstJointRow;     // the row of the joint buffer where this object's matrices begin; -1: not skinned
    uint32_t FirstInstance = 0, InstanceCount = 0;
};
struct Graphics::DrawCall {
    const Item* Source;
    const Material* Look;
    const ShaderProgram* Shader;
    uint32_t FirstIndex, IndexCount; // a range of the mesh's index buffer
    float Distance;                  // metres from the camera
    int DepthBucket;                 // opaque objects are drawn front to back, bucket by bucket
    bool IsBlended;
};
extern std::vector<Graphics::Item> Items;

// Moves a mesh's bounding box into the world. The new box is axis-aligned again, so it may be larger than the mesh.
void TransformBounds(const Bounds& extent, const Mat4& place, Vec3& centre, Vec3& half);
// Whether a camera can see any part of a box. `clip` is the camera's projection times its view.
bool IsInFrustum(const Mat4& clip, Vec3 centre, Vec3 half);
uint32_t ShadowTexture();
void PlaceShadowMaps(const Camera& camera); // places the shadow maps for this camera, and writes them into `FrameUniforms`
float RenderScaleOf(const Camera& camera);  // the scene's resolution as a share of the screen's, each way
