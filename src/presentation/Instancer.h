// Many copies of one mesh, each with its own part of a picture; fewer of them where shaders are simple.
#pragma once
#include "platform/maths/Maths.h"

class Material;
class Renderer;
struct Mesh;

class Instancer : public Behaviour {
public:
    std::shared_ptr<const Mesh> meshToDraw;
    std::vector<std::shared_ptr<Material>> material; // for each of the mesh's parts
    std::vector<Mat4> matTest;                       // their places
    Ref<Collider> m_Collider;                        // stands for all of them
    std::array<Vec4, 6> planes{};                    // of what the main camera sees
    bool UseLODs = false, SetMaterialArray = false, CastsShadows = true;
    std::vector<Vec4> m_MaterialUV; // x, y, width and height in the picture

    void GenerateRandomUV();
    static Vec3 ExtractPosition(const Mat4& matrix);
    static Quat ExtractRotation(const Mat4& matrix);
    static Vec3 ExtractScale(const Mat4& matrix);
    int CountNow() const; // how many are drawn at the present level of detail

protected:
    void Start() override;
    void LateUpdate() override;
    void OnDisable() override;

private:
    bool IsInView();
    Ref<Renderer> Shown;
    std::pair<const Mat4*, int> Drawn; // the places that were handed over, and how many
};
