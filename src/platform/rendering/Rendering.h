// The parts of a scene that can be drawn: textures, meshes, materials, cameras, lights, and effects such as particles.
#pragma once
#include "platform/maths/Maths.h"
#include "platform/physics/Layers.h"

struct Texture {
    int Width = 0, Height = 0;
    bool Repeats = false, HasMipmaps = true;
    using Bytes = std::vector<uint8_t>; // RGBA, the lowest row first
    Bytes& Pixels() const;              // if only the graphics driver still has the pixels, they are read back, which is slow
    static std::shared_ptr<Texture> FromBytes(int width, int height, std::span<const uint8_t> rgba);
    // `paint` runs when the pixels are first needed
    static std::shared_ptr<Texture> PaintedOnDemand(int width, int height, std::function<Bytes()> paint);
    static std::shared_ptr<Texture> RenderTarget(int width, int height); // a texture that cameras and effects can draw into
    void MarkChanged() { MarkChanged(0, Height); }                       // to be called after writing new pixels
    void MarkChanged(int firstRow, int rows);                            // uploads only these rows to the graphics driver again
    Texture() = default;
    Texture(const Texture&) = delete;
    ~Texture();

private:
    friend struct Graphics;
    bool IsRenderTarget = false;
    // `ArePixelsOnlyInDriver`: the pixels were freed after the upload, and only the graphics driver has them
    mutable bool ArePixelsOnlyInDriver = false, WasReadBack = false;
    mutable Bytes PixelData;
    mutable std::function<Bytes()> Painter;
    mutable uint32_t Handle = 0, Framebuffer = 0, DepthBuffer = 0;
    mutable int Version = 1, UploadedTextureVersion = 0;
    mutable int FirstChangedRow = 0, ChangedRowsEnd = 0; // the rows that were written since the last upload; the end is exclusive
};
struct Sprite {
    std::shared_ptr<const Texture> Picture;
    Rect TextureRegion; // the part of the texture that is shown, in pixels
};

// A mesh of triangles, whose corners run clockwise as seen from the front. Only `Points` and `Indices` are required.
struct Mesh {
    using FourBytes = std::array<uint8_t, 4>;
    std::vector<Vec3> Points, Normals;
    std::vector<Vec2> TextureCoordinates;
    std::vector<FourBytes> Colours; // gamma-encoded, not linear
    // Skinning: for each vertex the indices of four joints of the renderer, and their weights, which add up to 255.
    std::vector<FourBytes> Joints, JointWeights;
    std::vector<Mat4> InverseBindMatrices; // from the mesh's space into that of each joint
    std::vector<uint32_t> Indices;
    // Where in `Indices` each submesh after the first one begins. Each submesh has its own material.
    std::vector<uint32_t> LaterSubmeshStarts;
    Bounds Extent() const;
    void MarkChanged(); // to be called after changing vertices or indices
    Mesh() = default;
    Mesh(const Mesh&) = delete;
    ~Mesh();

private:
    friend struct Graphics;
    struct DetailLevel { // a level of detail, used if one pixel covers at least `MinMetresPerPixel` metres of the object
        float MinMetresPerPixel;
        std::vector<uint32_t> SubmeshStarts; // where in the index buffer each submesh begins, and where the last one ends
    };
    mutable std::optional<Bounds> CachedExtent;
    mutable std::array<uint32_t, 3> MeshHandles{}; // OpenGL handles of the vertex array, the vertex buffer and the index buffer
    mutable std::vector<DetailLevel> DetailLevels;
    mutable std::vector<uint32_t> DetailIndices; // indices of all detail levels; in the index buffer they follow `Indices`
};

// A shader and the values of its uniforms, such as "_MainTex" or "_Color". The shader is named after its file in shaders/.
class Material {
public:
    using Value = std::variant<float, Vec4, Colour, Mat4, std::shared_ptr<const Texture>>;
    explicit Material(std::string shader = "Lit");
    const std::string& Shader() const { return ShaderName; }
    bool Has(std::string_view property) const;          // whether the material sets this property or its shader declares it
    const Value* Find(std::string_view property) const; // null if neither the material nor its shader has this property
    void Set(std::string_view property, Value value);
    void SetOffset(std::string_view texture, Vec2 offset);
    int DrawOrder = 0; // higher values are drawn later; transparent materials always come after opaque ones

private:
    friend struct Graphics;
    // counts the changes of all materials, so that an unchanged scene is recognised and not drawn again
    static inline uint64_t MaterialChangeCount = 0;
    std::string ShaderName;
    std::map<std::string, Value, std::less<>> Values;
    mutable const struct ShaderFile* File = nullptr;
};

// Instancing: draws one mesh at many places with few draw calls.
struct MeshInstances {
    std::vector<Mat4> InstanceTransforms; // positions of the instances, relative to the renderer's object
    // the part of the texture that each instance shows: x, y, width, height, from 0 to 1; empty: all of it
    std::vector<Vec4> InstanceTextureRegions;
    int VisibleInstanceCount = -1; // draws only this many instances from the beginning of the list; -1: all
    void MarkChanged() { AreInstancesUploaded = HasInstanceClusters = false; }
    MeshInstances() = default;
    MeshInstances(const MeshInstances&) = delete;
    ~MeshInstances();

private:
    friend struct Graphics;
    // Instances that stand close together, and are culled together.
    struct InstanceCluster {
        Bounds Extent;
        uint32_t First, Count; // a range of the uploaded instances
    };
    bool AreInstancesUploaded = false, HasInstanceClusters = false;
    uint32_t Handle = 0;
    // Indices in `InstanceTransforms`, in the order in which the instances are uploaded: those of one cluster follow each other.
    std::vector<uint32_t> InstanceUploadOrder;
    std::vector<InstanceCluster> Clusters;
};

class Camera final : public Behaviour {
public:
    float FieldOfView = 60, Near = 0.3f, Far = 1000;
    int Order = 0;
    Rect Viewport{0, 0, 1, 1};
    LayerMask Shows = ~0u;
    std::shared_ptr<Texture> Target; // the camera draws into this texture instead of the screen
    bool ShowsSky = true;
    Colour Background{0, 0, 0, 0}; // fills the picture if there is no sky
    // Post-processing: called with the finished frame, which it must draw to the screen itself, with `FullScreenPass::Draw`.
    std::function<void(const std::shared_ptr<const Texture>& picture)> PostProcess;
    static Ref<Camera> Main(); // the enabled camera with the tag "MainCamera", or else the first one that draws to the screen
    Vec3 ToViewport(Vec3 world) const; // x and y: 0 to 1 across the screen and up; z: metres in front of the camera
    Vec3 RayThrough(Vec2 pixel) const; // the direction from the camera through this pixel of the window
    Mat4 View() const;
    Mat4 Projection() const;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
// Lets the main camera follow virtual cameras: it takes over the position, rotation and field of view of the one that was enabled
// last.
class CameraDriver : public Behaviour {};
class VirtualCamera final : public Behaviour {
public:
    // Damping: seconds until the camera has almost finished a turn towards its target.
    float FieldOfView = 60, Damping = 0.2f;
    Ref<SceneObject> Target; // the camera turns towards this object; without one it keeps its own rotation

protected:
    void OnEnable() override;
    void OnDisable() override;
};
// A directional light along its object's z axis. The first one that casts shadows is the sun; up to three others are fill lights.
class Light final : public Behaviour {
public:
    Colour Tint;
    // `Bounce`: how much the sun strengthens the ambient light from below, as if the ground reflected it
    float Intensity = 1, Bounce = 0;
    bool CastsShadows = true;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
class Renderer final : public Behaviour {
public:
    std::shared_ptr<const Mesh> Shape;
    std::vector<std::shared_ptr<Material>> Materials;
    std::vector<Ref<SceneObject>> Joints; // the bones of a skinned mesh, in the order of its `InverseBindMatrices`; at most 64
    std::shared_ptr<MeshInstances> Instances; // if set, the mesh is drawn at these places instead of once
    bool CastsShadows = true;
    // a copy of the shared material that only this renderer uses, so that changes do not show on other objects
    Material& UniqueMaterial(int index = 0);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct Graphics;
    std::set<int> ClonedMaterialIndices;
};
class Trail : public Behaviour {
public:
    float Seconds = 0.1f, Width = 0.05f;
    Colour Tint{1, 1, 1, 0.5f};

protected:
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;

private:
    friend struct Graphics;
    std::vector<std::pair<double, Vec3>> Path; // the object's positions during the last `Seconds`, with their times
};
class Line : public Behaviour {
public:
    std::vector<Vec3> Points; // in world coordinates
    float Width = 0.1f;
    Colour From, To;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
class Particles : public Behaviour { // a particle system that emits along the object's y axis
public:
    // In seconds, particles per second, metres and degrees. `Growth`: a particle's size at the end of its life, relative to its
    // first size. `Pull`: vertical acceleration, negative for downwards.
    float Duration = 1, Rate = 60, Lifetime = 0.8f, Speed = 2, Size = 0.08f, Growth = 1, Spread = 25, Pull = -3, Drag = 0;
    Colour From, To{1, 1, 1, 0};
    bool StartsByItself = false, Loops = false;
    int Burst = 0; // how many particles are emitted at once by `Play`
    void Play();
    void Stop(); // emits no new particles; those in the air live on until their lifetime ends
    bool IsPlaying() const { return EmissionTimeLeft > 0 || !LivingParticles.empty(); }

protected:
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

private:
    friend struct Graphics;
    struct Particle {
        Vec3 Position, Velocity;
        float SecondsSinceEmission;
    };
    void EmitParticle();
    std::vector<Particle> LivingParticles;
    // `EmissionTimeLeft` is in seconds. `ParticlesToEmit` may be a fraction, which is carried over to the next frame.
    float EmissionTimeLeft = 0, ParticlesToEmit = 0;
};
// A shadow map of the sun. The game may define the maps itself; without any the engine fits its own to the view.
struct ShadowMap {
    Mat4 WorldToShadowMap{1}; // from world coordinates to those of the map, which go from -1 to 1
    int Size = 1024;
    LayerMask Layers = ~0u;
    // The shadows in a map of static objects are combined with those from the other maps.
    bool HasOnlyStaticShadowCasters = false;
    bool NeedsShadowMapRedraw = false; // set by the game; the next camera that draws updates the map, and resets this flag
    bool IsShadowMapRendered = false;
};
struct RenderingSettings { // settings for drawing that apply to the whole scene: sky, fog, ambient light, shadows and quality
    static std::vector<ShadowMap> ShadowMaps; // the game's own shadow maps, the finest first; at most six
    // the light that the game's shadow maps belong to; it is the sun, even if its `CastsShadows` is false
    static Ref<Light> ShadowLight;
    // Height of level ground. Shadows of moving objects are projected onto this plane if no shadow map shows these objects.
    static std::optional<float> FlatGroundHeight;
    static Listeners<Ref<Camera>> BeforeCameraDraws;
    static std::shared_ptr<Material> Sky;
    static bool HasFog;
    static Colour Fog, SkyAmbient, GroundAmbient; // `SkyAmbient` and `GroundAmbient`: ambient light from above and from below
    static float FogStart, FogEnd, AmbientIntensity;
    // For the engine's own shadow maps, in metres: the fine map reaches `FineShadowDistance` beyond the nearest character, and
    // beyond `MaxShadowDistance` from the camera there are no shadows.
    static float FineShadowDistance, MaxShadowDistance;
    static float FloodlightHeight; // metres: the height of the floodlights; nothing above them is lit
    // metres around the middle of the world that floodlights light up; 0: daylight, which has no limit
    static float FloodlitAreaRadius;
    static void SetShadowDistances(float first, float second);
    static void SetQuality(int level); // from 0 (fastest) to 5 (best looking)
    static int Quality();
    // compiles shaders while a scene loads, so that the first frames do not have to wait for them
    static void CompileShaders(std::initializer_list<const char*> shaders);
    // Global shader values, for all materials that do not set their own.
    static void SetGlobalShaderValue(std::string_view property, Material::Value value);
    static const Material::Value* FindGlobalShaderValue(std::string_view property);
};

// Full-screen passes, such as post-processing. The material's shader reads the input as "_MainTex".
struct FullScreenPass {
    // draws to the screen if `into` is null
    static void Draw(const std::shared_ptr<const Texture>& from, const std::shared_ptr<Texture>& into, Material& look);
};

// A draw call of the last frame, recorded for tests while `ShouldRecordDrawCalls` is set. It works without a window, too.
struct DrawCallRecord {
    std::string Object, Shader;
    int Triangles = 0;
};
extern bool ShouldRecordDrawCalls;
extern std::vector<DrawCallRecord> DrawCallRecords;
