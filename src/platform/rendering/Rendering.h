// What a camera sees: meshes with materials, light, sky and fog.
#pragma once
#include "platform/maths/Maths.h"
#include "platform/physics/Layers.h"

struct Texture {
    int Width = 0, Height = 0;
    bool Repeats = false, HasMipmaps = true;
    using Bytes = std::vector<uint8_t>; // RGBA, the lowest row first
    Bytes& Pixels() const;              // after the upload only the driver has them; they are read back when somebody asks
    static std::shared_ptr<Texture> FromBytes(int width, int height, std::span<const uint8_t> rgba);
    static std::shared_ptr<Texture> Painted(int width, int height, std::function<Bytes()> paint); // runs when first needed
    static std::shared_ptr<Texture> Target(int width, int height); // a render target for cameras and effects
    void Changed() { Changed(0, Height); }                         // after new pixels
    void Changed(int firstRow, int rows);                          // only these are sent to the graphics driver again
    Texture() = default;
    Texture(const Texture&) = delete;
    ~Texture();

private:
    friend struct Graphics;
    bool IsTarget = false;
    mutable bool IsLent = false, WasAskedFor = false; // lent to the driver
    mutable Bytes Painting;
    mutable std::function<Bytes()> Paint;
    mutable uint32_t Handle = 0, Framebuffer = 0, Depth = 0;
    mutable int Version = 1, Uploaded = 0;
    mutable int ChangedFrom = 0, ChangedTo = 0; // rows since it was uploaded
};
struct Sprite {
    std::shared_ptr<const Texture> Picture;
    Rect Part; // in pixels
};

// Triangles with clockwise corners. Only the points must be there.
struct Mesh {
    using Four = std::array<uint8_t, 4>;
    std::vector<Vec3> Points, Normals;
    std::vector<Vec2> TextureCoordinates;
    std::vector<Four> Colours;              // as one sees them
    std::vector<Four> Joints, JointWeights; // skinning: four of the renderer's joints, and their weights of 255
    std::vector<Mat4> BindPoses;            // inverse bind matrices: from the mesh into each joint
    std::vector<uint32_t> Indices;
    std::vector<uint32_t> Parts; // submeshes: where the indices of the second and each further material begin
    Bounds Extent() const;
    void Changed(); // after new corners
    Mesh() = default;
    Mesh(const Mesh&) = delete;
    ~Mesh();

private:
    friend struct Graphics;
    struct Level { // a level of detail, for a distance at which one pixel covers a cell of this size
        float Cell;
        std::vector<uint32_t> Starts; // of its parts, and the end of the last
    };
    mutable std::optional<Bounds> Measured;
    mutable std::array<uint32_t, 3> Handles{}; // array, corners, triangles
    mutable std::vector<Level> DetailLevels;
    mutable std::vector<uint32_t> DetailIndices; // of the detail levels; they follow the mesh's own indices in the buffer
};

// A shader's name, which is a file under shaders/, and its values: "_MainTex", "_Color", "_TintColor" ...
class Material {
public:
    using Value = std::variant<float, Vec4, Colour, Mat4, std::shared_ptr<const Texture>>;
    explicit Material(std::string shader = "Lit");
    const std::string& Shader() const { return ShaderName; }
    bool Has(std::string_view property) const;          // set here or known to the shader
    const Value* Find(std::string_view property) const; // null for one that it has not
    void Set(std::string_view property, Value value);
    void SetOffset(std::string_view texture, Vec2 offset);
    int Order = 0; // later materials are drawn over earlier ones

private:
    friend struct Graphics;
    static inline uint64_t Changes = 0; // a counter for all materials
    std::string ShaderName;
    std::map<std::string, Value, std::less<>> Values;
    mutable const struct ShaderFile* File = nullptr;
};

// Instancing: one mesh at many places, in one draw call.
struct MeshInstances {
    std::vector<Mat4> Places; // below the renderer's object
    std::vector<Vec4> Parts;  // the part of the texture for each instance: x, y, width, height; empty: all of it
    int Count = -1;           // only the first ones; -1: all
    void Changed() { IsUploaded = IsMeasured = false; }
    MeshInstances() = default;
    MeshInstances(const MeshInstances&) = delete;
    ~MeshInstances();

private:
    friend struct Graphics;
    struct Clump {
        Bounds Around;
        uint32_t First, Count; // a range of the uploaded instances
    };
    bool IsUploaded = false, IsMeasured = false;
    uint32_t Handle = 0;
    std::vector<uint32_t> Order;
    std::vector<Clump> Clumps;
};

class Camera final : public Behaviour {
public:
    float FieldOfView = 60, Near = 0.3f, Far = 1000;
    int Order = 0;
    Rect Viewport{0, 0, 1, 1};
    LayerMask Shows = ~0u;
    std::shared_ptr<Texture> Target; // drawn into instead of the screen
    bool ShowsSky = true;
    Colour Background{0, 0, 0, 0}; // where there is no sky
    // Post-processing: gets the finished frame and draws it to the screen. See FullScreen.
    std::function<void(const std::shared_ptr<const Texture>& picture)> Finish;
    static Ref<Camera> Main();         // the enabled camera with the tag "MainCamera", or else the first one
    Vec3 ToViewport(Vec3 world) const; // 0 to 1 across and up, and the way in front
    Vec3 RayThrough(Vec2 pixel) const; // direction from the camera
    Mat4 View() const;
    Mat4 Projection() const;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
// While it is enabled, the main camera follows the virtual camera that was enabled last.
class CameraDriver : public Behaviour {};
class VirtualCamera final : public Behaviour {
public:
    float FieldOfView = 60, Damping = 0.2f; // seconds until it has all but turned to its target
    Ref<SceneObject> Target;                // looked at, where there is one

protected:
    void OnEnable() override;
    void OnDisable() override;
};
// A directional light along its object's z axis. The first that casts shadows is the sun; three more may be fill lights.
class Light final : public Behaviour {
public:
    Colour Tint;
    float Intensity = 1, Bounce = 0; // bounce: how much of it comes back from the ground
    bool CastsShadows = true;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
class Renderer final : public Behaviour {
public:
    std::shared_ptr<const Mesh> Shape;
    std::vector<std::shared_ptr<Material>> Materials;
    std::vector<Ref<SceneObject>> Joints;     // of a skinned mesh, by number; at most 64
    std::shared_ptr<MeshInstances> Instances; // where there are several of it
    bool CastsShadows = true;
    Material& OwnMaterial(int index = 0); // a copy for this renderer alone

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct Graphics;
    std::set<int> Own;
};
class Trail : public Behaviour { // a ribbon behind a moving object
public:
    float Seconds = 0.1f, Width = 0.05f;
    Colour Tint{1, 1, 1, 0.5f};

protected:
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;

private:
    friend struct Graphics;
    std::vector<std::pair<double, Vec3>> Way;
};
class Line : public Behaviour {
public:
    std::vector<Vec3> Points; // in the world
    float Width = 0.1f;
    Colour From, To;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
class Particles : public Behaviour { // a particle system that emits along the object's y axis
public:
    float Duration = 1, Rate = 60, Lifetime = 0.8f, Speed = 2, Size = 0.08f, Growth = 1, Spread = 25, Pull = -3, Drag = 0;
    Colour From, To{1, 1, 1, 0};
    bool StartsByItself = false, Loops = false;
    int Burst = 0; // at once, when it begins
    void Play();
    void Stop(); // what is in the air ends its way
    bool IsPlaying() const { return Left > 0 || !Grains.empty(); }

protected:
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

private:
    friend struct Graphics;
    struct Grain {
        Vec3 Place, Way;
        float Age;
    };
    void Emit();
    std::vector<Grain> Grains;
    float Left = 0, Due = 0;
};
// A shadow map of the sun. The game may place the maps itself; without any the engine fits its own to the view.
struct ShadowMap {
    Mat4 Place{1}; // the world in the map, which reaches from -1 to 1
    int Size = 1024;
    LayerMask Shows = ~0u;
    bool IsStill = false; // holds only static objects, and is combined with the others
    bool IsDue = false;   // must be redrawn before the next camera; until then the old content stays
    bool IsDrawn = false;
};
struct Scenery {
    static std::vector<ShadowMap> Shadows;      // the finest first, at most six
    static Ref<Light> ShadowLight;              // that they belong to: the sun, though it casts none by itself
    static std::optional<float> FlatGround;     // height of level ground for projected shadows, which need no map
    static Listeners<Ref<Camera>> BeforeCamera; // called before each camera draws
    static std::shared_ptr<Material> Sky;
    static bool HasFog;
    static Colour Fog, Ambient, Ground; // what comes from above and from below
    static float FogStart, FogEnd, AmbientIntensity;
    static float ShadowNear, ShadowFar;
    static float LightHeight; // of the lamps: nothing above them is lit
    static float LightReach;  // metres from the middle of the world that floodlights light up; 0: the sun, everywhere
    static void SetShadowDistances(float first, float second);
    static void SetQuality(int level); // 0 to 5
    static int Quality();
    static void Prepare(std::initializer_list<const char*> shaders); // compiles shaders ahead of time, while a scene loads
    // Global shader values, for all materials that do not set their own.
    static void SetValue(std::string_view property, Material::Value value);
    static const Material::Value* Value(std::string_view property);
};

// Full-screen passes: the material's shader finds the input as "_MainTex".
struct FullScreen {
    static void Draw(const std::shared_ptr<const Texture>& from, const std::shared_ptr<Texture>& into, // none: the screen
                     Material& look);
};

// What was drawn last, for tests: also without a window.
struct Drawn {
    std::string Object, Shader;
    int Triangles = 0;
};
extern bool RecordsDrawing;
extern std::vector<Drawn> LastDrawn;
