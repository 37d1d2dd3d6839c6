// What a camera sees: meshes with materials, light, sky and fog.
#pragma once
#include "platform/maths/Maths.h"
#include "platform/physics/Layers.h"

struct Texture {
    int Width = 0, Height = 0;
    bool Repeats = false, HasSmallerLevels = true;
    using Bytes = std::vector<uint8_t>; // four for each pixel, the lowest row first
    Bytes& Pixels() const;              // once it is drawn the graphics driver has them, and they come back to whoever asks
    static std::shared_ptr<Texture> FromBytes(int width, int height, std::span<const uint8_t> rgba);
    static std::shared_ptr<Texture> Painted(int width, int height, std::function<Bytes()> paint); // once somebody looks at it
    static std::shared_ptr<Texture> Target(int width, int height); // for cameras and passes to draw into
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
    mutable uint32_t Handle = 0, Frame = 0, Depth = 0;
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
    std::vector<Vec2> TexturePoints;
    std::vector<Four> Colours;        // as one sees them
    std::vector<Four> Joints, Shares; // numbers of a renderer's joints, and how much each one moves the corner, of 255
    std::vector<Mat4> BindPoses;      // from the figure into each joint, as it was built
    std::vector<uint32_t> Corners;
    std::vector<uint32_t> Parts; // where the corners of the second and each further material begin
    Bounds Extent() const;
    void Changed(); // after new corners
    Mesh() = default;
    Mesh(const Mesh&) = delete;
    ~Mesh();

private:
    friend struct Graphics;
    struct Level { // for a distance at which a cell of this size is a pixel
        float Cell;
        std::vector<uint32_t> Starts; // of its parts, and the end of the last
    };
    mutable std::optional<Bounds> Measured;
    mutable std::array<uint32_t, 3> Handles{}; // array, corners, triangles
    mutable std::vector<Level> Levels;
    mutable std::vector<uint32_t> Coarse; // the levels' corners, behind the mesh's own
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
    static inline uint64_t Changes = 0; // of any material's values
    std::string ShaderName;
    std::map<std::string, Value, std::less<>> Values;
    mutable const struct ShaderFile* File = nullptr;
};

// Many places for one mesh, drawn at once.
struct Copies {
    std::vector<Mat4> Places; // below the renderer's object
    std::vector<Vec4> Parts;  // of the picture, one for each copy: x, y, width, height; empty: all of it
    int Count = -1;           // only the first ones; -1: all
    void Changed() { IsUploaded = IsMeasured = false; }
    Copies() = default;
    Copies(const Copies&) = delete;
    ~Copies();

private:
    friend struct Graphics;
    struct Clump {
        Bounds Around;
        uint32_t First, Count; // in the order in which they are uploaded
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
    // Draws the finished picture on, in place of the engine: for effects over the whole of it. See FullScreen.
    std::function<void(const std::shared_ptr<const Texture>& picture)> Finish;
    static Ref<Camera> Main();         // of those that are on: the one tagged "MainCamera", or else the first
    Vec3 ToViewport(Vec3 world) const; // 0 to 1 across and up, and the way in front
    Vec3 RayThrough(Vec2 pixel) const; // direction from the camera
    Mat4 View() const;
    Mat4 Projection() const;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
// While it is on, the main camera goes where the virtual camera is that was switched on last.
class CameraDriver : public Behaviour {};
class VirtualCamera final : public Behaviour {
public:
    float FieldOfView = 60, Damping = 0.2f; // seconds until it has all but turned to its target
    Ref<SceneObject> Target;                // looked at, where there is one

protected:
    void OnEnable() override;
    void OnDisable() override;
};
// Shines along its object's z axis. The first that casts shadows is the sun; three more may help it.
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
    std::vector<Ref<SceneObject>> Joints; // of a skinned mesh, by number; at most 64
    std::shared_ptr<Copies> Many;         // where there are several of it
    bool CastsShadows = true;
    Material& OwnMaterial(int index = 0); // a copy for this renderer alone

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct Graphics;
    std::set<int> Own;
};
class Trail : public Behaviour { // the way that the object has come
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
class Particles : public Behaviour { // soft grains that leave along the object's y axis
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
// What the sun sees of the scene. The game may place the maps itself; without any the engine fits its own to what is shown.
struct ShadowMap {
    Mat4 Place{1}; // the world in the map, which reaches from -1 to 1
    int Size = 1024;
    LayerMask Shows = ~0u;
    bool IsStill = false; // counts besides the others, which hold what moves
    bool IsDue = false;   // drawn before the next camera; until then what was drawn stays
    bool IsDrawn = false;
};
struct Scenery {
    static std::vector<ShadowMap> Shadows;      // the finest first, at most six
    static Ref<Light> ShadowLight;              // that they belong to: the sun, though it casts none by itself
    static std::optional<float> FlatGround;     // the height of level ground, on which whatever no map holds throws its shadow
    static Listeners<Ref<Camera>> BeforeCamera; // it is about to draw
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
    static void
    Prepare(std::initializer_list<const char*> shaders); // while a scene loads: else the first frame that needs one is late
    // For all materials that do not say otherwise, also those made later.
    static void SetValue(std::string_view property, Material::Value value);
    static const Material::Value* Value(std::string_view property);
};

// Effects over a whole picture: the material's shader finds it as "_MainTex".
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
