// Draws many copies of one mesh, each with its own part of a texture, and fewer copies at lower levels of detail.
#pragma once
#include "platform/maths/Maths.h"

class Material;
class Renderer;
struct Mesh;

class Instancer : public Behaviour {
public:
    std::shared_ptr<const Mesh> meshToDraw;
    std::vector<std::shared_ptr<Material>> material; // one material for each part of the mesh
    std::vector<Mat4> matTest;                       // the transform of each copy
    Ref<Collider> m_Collider;                        // its box encloses all copies; nothing is drawn while the box is out of view
    std::array<Vec4, 6> planes{};                    // the view frustum of the main camera
    bool UseLODs = false, SetMaterialArray = false, CastsShadows = true;
    std::vector<Vec4> m_MaterialUV; // the part of the texture for each copy: x, y, width and height

    void GenerateRandomUV();
    static Vec3 ExtractPosition(const Mat4& matrix);
    static Quat ExtractRotation(const Mat4& matrix);
    static Vec3 ExtractScale(const Mat4& matrix);
    int CountCopiesToDraw() const; // how many copies are drawn at the current level of detail

protected:
    void Start() override;
    void LateUpdate() override;
    void OnDisable() override;

private:
    bool IsInView();
    Ref<Renderer> InstanceRenderer;
    std::pair<const Mat4*, int> LastDrawnTransforms; // the transforms that were last passed to the renderer, and their number
};
