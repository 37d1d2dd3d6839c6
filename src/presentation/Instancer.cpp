/*
 * Hands many transforms of one mesh to a single renderer. In each LateUpdate the collider's box is
 * tested against the camera's view, and the renderer, created when first needed, is switched on or
 * off. The list of instances is rebuilt only when the array's address or the number to draw has
 * changed.
 */
#include "presentation/Instancer.h"

#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/physics/Physics.h"
#include "platform/rendering/Rendering.h"
#include "presentation/ShaderUtils.h"

DESCRIBE(Instancer, meshToDraw, material, UseLODs, SetMaterialArray, CastsShadows, m_MaterialUV)

void Instancer::Start() { m_Collider = Object().Get<Collider>(); }
void Instancer::OnDisable() {
    if (InstanceRenderer) InstanceRenderer->SetEnabled(false);
}

int Instancer::CountCopiesToDraw() const {
    const auto all = static_cast<float>(matTest.size());
    const int detail = ShaderUtils::GlobalMaximumLOD();
    // Of 200 copies, a detail of 500 or more draws 200, from 300 up it draws 150, and below that
    // 90.
    return static_cast<int>(!UseLODs || detail >= 500 ? all : detail >= 300 ? all * 0.75f : all * 0.45f);
}

bool Instancer::IsInView() {
    const Ref<Camera> camera = Camera::Main();
    // Without a box or a camera nothing can be ruled out, so the copies count as visible.
    if (!m_Collider || !camera) return true;
    // glm stores columns, so transposing makes each row of the matrix available by index.
    const Mat4 rows = glm::transpose(camera->Projection() * camera->View());
    const Bounds box = m_Collider->Extent();
    bool isSeen = true;
    for (size_t i = 0; i < planes.size(); ++i) {
        // Each plane is the w row plus or minus the x, y or z row. The planes are not normalised,
        // as only the sign of the result matters.
        planes[i] = rows[3] + rows[static_cast<int>(i / 2)] * (i % 2 ? -1.0f : 1.0f);
        const Vec3 normal(planes[i]);
        // The last term is how far the box reaches towards the plane. The box is out of view if
        // even its nearest corner lies behind one plane.
        isSeen = isSeen && glm::dot(normal, box.Centre) + planes[i].w + glm::dot(glm::abs(normal), box.Size * 0.5f) >= 0;
    }
    return isSeen;
}

void Instancer::LateUpdate() {
    const bool isShown = IsInView() && !matTest.empty() && !material.empty() && meshToDraw;
    if (!InstanceRenderer && isShown) InstanceRenderer = SceneObject::Create("Instances", &Object())->Add<Renderer>();
    if (!InstanceRenderer) return;
    InstanceRenderer->SetEnabled(isShown);
    if (!isShown) return;
    InstanceRenderer->Object().Layer = Object().Layer;
    InstanceRenderer->Shape = meshToDraw;
    InstanceRenderer->Materials = material;
    InstanceRenderer->CastsShadows = CastsShadows;
    const std::pair<const Mat4*, int> wanted(matTest.data(), CountCopiesToDraw());
    // Matrices changed in place, with the same address and count, are not noticed here.
    if (std::exchange(LastDrawnTransforms, wanted) == wanted) return;
    // Passes on only the copies to be drawn. The engine groups them by position and skips groups outside the view.
    InstanceRenderer->Instances = std::make_shared<MeshInstances>();
    // Takes the front of matTest, so its order decides which copies disappear at lower detail.
    InstanceRenderer->Instances->InstanceTransforms.assign(matTest.begin(), matTest.begin() + wanted.second);
    if (SetMaterialArray) InstanceRenderer->Instances->InstanceTextureRegions = m_MaterialUV;
}

void Instancer::GenerateRandomUV() { // chooses one of the 11 by 6 cells of the texture for each copy
    static Random chance(17);        // separate from the match's random numbers, which graphics must not change
    m_MaterialUV.clear();
    for (size_t i = 0; i < matTest.size(); ++i) {
        // Column 3 and row 2 give x = 0.2727 and y = 0.3333; the fixed width and height are 1/11
        // and 1/6.
        const float column = static_cast<float>(chance.Between(0, 11)), row = static_cast<float>(chance.Between(0, 6));
        m_MaterialUV.emplace_back(column / 11, row / 6, 0.0909f, 0.166667f);
    }
}
Vec3 Instancer::ExtractPosition(const Mat4& matrix) { return Vec3(matrix[3]); }
// Columns 2 and 1 hold the forward and upward axes.
Quat Instancer::ExtractRotation(const Mat4& matrix) { return LookRotation(Vec3(matrix[2]), Vec3(matrix[1])); }
Vec3 Instancer::ExtractScale(const Mat4& matrix) {
    // The lengths are never negative, so a mirrored axis loses its sign.
    return {glm::length(matrix[0]), glm::length(matrix[1]), glm::length(matrix[2])};
}
