// Draws scenes and the interface with OpenGL ES.
#pragma once
#include <unordered_set>

#include "platform/physics/Layers.h"

class Camera;
class Material;
struct MeshInstances;
struct Mesh;
struct ShaderProgram;
struct ShaderFile;
struct Texture;

struct Graphics {
    static bool HasContext(); // false in tests without a window: nothing may call OpenGL then
    static bool IsBackgroundPaintingPending(const Texture& texture);
    static uint32_t UploadIfChanged(const Texture& texture);
    static std::vector<uint8_t> ReadBack(const Texture& texture);
    static uint32_t FramebufferOf(const Texture& target); // creates the framebuffer if the texture has none yet
    static std::shared_ptr<Texture> CreateDepthTexture(int width, int height); // a texture for depth only, which effects can read
    static void Bind(const Mesh& mesh); // uploads the mesh if needed, and selects it for the next draw call
    static void Bind(const Mesh& mesh, MeshInstances& copies, uint32_t firstCopy);
    static void Apply(const ShaderProgram& program, const Material& material);
    static void Release(const Texture& texture);
    static void ReleaseFramebuffer(const Texture& target); // frees the framebuffer; the texture stays
    static void Release(const Mesh& mesh);
    static void Release(const MeshInstances& copies);
    static void DeleteReleasedHandles(); // deletes the OpenGL objects of all released assets
    // Set while a camera draws into a texture: such a picture is often drawn only once, so all its textures must be ready.
    static bool WaitsForTextures;
    static void DrawScene(Vec2 screen);
    static void DrawInterface(Vec2 screen);
    static bool SkipUnchangedFrame(Vec2 screen); // returns true if the window already shows this frame; it is not drawn then
    static void DrawFullScreenTriangle();        // covers the whole render target, for full-screen passes

    struct Item;     // a renderer and its bounds in this frame
    struct DrawCall; // one submesh with its material, for one camera
private:
    // whether this frame has time left for uploads and compiling; if not, the object is drawn in a later frame
    static bool HasTimeToUploadOrCompile();
    // something was not ready in this frame, so the next one must be drawn even if nothing changes
    static inline bool IsFrameIncomplete = false;
    // a hash of everything that the cameras show; empty while game time runs, and after an incomplete frame
    static std::optional<uint64_t> HashStillScene();
    // Measures an upload or the compiling of a shader, from construction to destruction. `HasTimeToUploadOrCompile` limits the
    // sum for each frame. Does nothing if `isNew` is false.
    class UploadAndCompileTimer {
    public:
        explicit UploadAndCompileTimer(bool isNew);
        ~UploadAndCompileTimer();
        UploadAndCompileTimer(const UploadAndCompileTimer&) = delete;

    private:
        static double SecondsNow();
        double StartTime;
    };
    static std::unordered_set<const Material*> EverDrawnMaterials;
    static const ShaderFile& ShaderFileOf(const Material& material);
    static void BuildDetailLevels(const Mesh& mesh);
    // The index ranges of the submeshes, at the level of detail for this pixel size in metres.
    static const std::vector<uint32_t>& SubmeshStartsAtDetail(const Mesh& mesh, float pixelSize);
    static float PixelSizeAtOneMetre(const Camera& camera); // metres that a pixel covers at a distance of one metre
    static void GroupInstancesIntoClusters(const Mesh& mesh, MeshInstances& copies);
    static void CollectRenderItems();
    static void CollectDrawCalls(const Camera& camera, const Mat4& clip);
    static void DrawCamera(Camera& camera, Vec2 screen);
    static void DrawShadows(const Camera& camera);
    static void DrawShadowCasters(const ShaderFile& how, LayerMask layers, const std::function<float(const Item&)>& pixelSizeOf,
                                  const std::function<void(const ShaderProgram&)>& begin);
    static LayerMask LayersWithFlatGroundShadows(const Camera& camera);
    static void DrawFlatShadows(const Camera& camera, const Mat4& clip);
    static void DrawRenderItem(const Item& item, uint32_t first, uint32_t count, const ShaderProgram& program);
    static void RunDrawCalls(bool areBlended);
    static void DrawSky(const Mat4& clip);
    static void DrawLinesAndParticles(const Camera& camera);
};
