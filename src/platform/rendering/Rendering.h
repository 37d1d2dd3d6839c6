// What a camera sees: meshes with materials, light, sky and fog.
#pragma once
#include "platform/maths/Maths.h"
#include "platform/physics/Layers.h"

struct Texture {
    int Width = 0, Height = 0;
    static std::shared_ptr<Texture> FromBytes(int width, int height, std::span<const uint8_t> rgba);
};
struct Sprite {
    std::shared_ptr<const Texture> Picture;
    Rect Part;
};
struct Mesh {
    std::vector<Vec3> Points, Normals;
    std::vector<Vec2> TexturePoints;
    std::vector<uint32_t> Corners;
};
class Material {
public:
    explicit Material(std::string shader);
    bool Has(std::string_view property) const;
    void Set(std::string_view property, std::variant<float, Vec4, Colour, Mat4, std::shared_ptr<const Texture>> value);
    void SetOffset(std::string_view texture, Vec2 offset);
};
class Camera : public Behaviour {
public:
    float FieldOfView = 60, Near = 0.3f, Far = 1000;
    int Order = 0;
    Rect Viewport{0, 0, 1, 1};
    LayerMask Shows = ~0u;
    static Ref<Camera> Main();
    Vec3 ToViewport(Vec3 world) const;
    Vec3 RayThrough(Vec2 pixel) const; // direction from the camera
};
class CameraDriver : public Behaviour {};
class VirtualCamera : public Behaviour {
public:
    float FieldOfView = 60, Damping = 0.2f;
    Ref<SceneObject> Target;
};
class Light : public Behaviour {
public:
    Colour Tint;
    float Intensity = 1;
    bool CastsShadows = true;
};
class Renderer : public Behaviour {
public:
    std::shared_ptr<const Mesh> Shape;
    std::vector<std::shared_ptr<Material>> Materials;
    bool CastsShadows = true;
    Material& OwnMaterial(int index = 0);
};
class Trail : public Behaviour {
public:
    float Seconds = 0.1f;
};
class Line : public Behaviour {
public:
    std::vector<Vec3> Points;
    float Width = 0.1f;
    Colour From, To;
};
class Particles : public Behaviour {
public:
    float Duration = 1;
    void Play();
    void Stop();
};
struct Scenery {
    static std::shared_ptr<Material> Sky;
    static bool HasFog;
    static Colour Fog, Ambient;
    static float FogStart, FogEnd, AmbientIntensity;
    static void SetShadowDistances(float first, float second);
    static void SetQuality(int level);
};
