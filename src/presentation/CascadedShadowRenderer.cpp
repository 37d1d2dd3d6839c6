/*
 * Computes, before a camera draws, the matrices with which each cascade's shadow map is drawn and
 * later read. `Reset` has to run first: it creates the splits, shadow maps, shadow cameras and
 * bias matrices, and until then `OnWillRender` only sets the keywords. For each cascade, the
 * camera's frustum is cut to the cascade's range, turned into the light's space and enclosed in an
 * orthographic box. The last cascade is left out once it counts as cached, until `Reset` or
 * `RefreshShadow` clears that flag.
 */
#include "presentation/CascadedShadowRenderer.h"

#include "data/CGameSettings_Features.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "presentation/QualityLevel.h"
#include "presentation/ShaderUtils.h"

DESCRIBE_ENUM(CascadedShadowRenderer_EShadowResolution, x256, x512, x768, x1024, x1536, x2048, x4096, x8192)
DESCRIBE(CascadedShadowRenderer, m_shadowResolutions, m_Cascades, m_CascadeRatio, m_fDepthBias, m_SplitDepths,
         m_ManualCascadeDistances, m_ShadowFarDistance, m_ShadowBlurAmount, m_LayerMask, farPlane, sunTransfromOverride,
         m_SecondCascadeDistance, nearClipOffset)

void CascadedShadowRenderer::OnEnable() {
    // The count can come from scene data. It indexes arrays of `MaxCascades` entries and is a
    // divisor in `CreateSplits`, so it must stay between 1 and 6.
    m_Cascades = std::clamp(m_Cascades, 1, MaxCascades);
    // The listeners capture `this`, so `OnDisable` needs both ids to remove them.
    GraphicsListenerId = CGameSettings::OnApplyGraphicsChanges.Add(this, [this] { Reset(); });
    CameraDrawListenerId = RenderingSettings::BeforeCameraDraws.Add(this, [this](Ref<Camera> camera) { OnWillRender(camera); });
}
void CascadedShadowRenderer::OnDisable() {
    CGameSettings::OnApplyGraphicsChanges.Remove(GraphicsListenerId);
    RenderingSettings::BeforeCameraDraws.Remove(CameraDrawListenerId);
    DestroyCameras();
    DestroyTargets();
}

void CascadedShadowRenderer::SetShaderKeywords() const {
    // The same limit decides in `OnWillRender` whether the cascades before the last are redrawn,
    // so the two must change together.
    const bool drawsAll = QualityLevel::m_iQualityLevel >= 5;
    ShaderUtils::SetKeyword("_STATIC_SHADOW_ONLY", !drawsAll);
    ShaderUtils::SetKeyword("_ALL_SHADOW", drawsAll);
}

void CascadedShadowRenderer::Reset() {
    // the engine's own shadows are replaced by these cascades
    if (const auto light = Object().Get<Light>()) light->CastsShadows = false;
    m_IsLastCached = false;
    CreateSplits();
    // The old entries go first, because `AllocateTargets` and the loop over `m_shadowSpaceMatrix`
    // append to their lists.
    DestroyCameras();
    DestroyTargets();
    curCam = Camera::Main();
    ShaderUtils::SetUseCustomShadows(!CGameSettings::EnableBlobShadow);
    SetShaderKeywords();
    EnsureLightSource();
    AllocateTargets();
    CreateShadowCameras();
    for (int i = 0; i < m_Cascades; ++i) m_shadowSpaceMatrix.push_back(CreateShadowSpaceMatrix(i));
    m_RenderCount = 0;
}

void CascadedShadowRenderer::RefreshShadow() {
    m_IsLastCached = false;
    // With the count at 0, the last cascade is drawn for two more cameras before it is cached: the
    // first raises the count to 1, the second to 2, and the third skips it.
    m_iCacheCount = 0;
}

void CascadedShadowRenderer::CreateSplits() {
    constexpr float near = 0.1f;
    const float far = static_cast<float>(m_ShadowFarDistance);
    m_SplitDepths[0] = near;
    m_SplitDepths[static_cast<size_t>(m_Cascades)] = far;
    // Manual distances concern only the inner limits; the first and the last have been set above
    // in either case.
    if (m_ManualCascadeDistances) return;
    for (int i = 1; i < m_Cascades; ++i) {
        const float part = static_cast<float>(i) / static_cast<float>(m_Cascades);
        // Blends a linear and a geometric division. With the default 3 cascades, ratio 0.95 and
        // far distance 200, the limits are about 0.1, 5.5, 22.7 and 200, which leaves the finest
        // shadows to what is near.
        m_SplitDepths[static_cast<size_t>(i)] =
            (1 - m_CascadeRatio) * (far - near) * (part + near) + m_CascadeRatio * near * std::pow(far / near, part);
    }
}

void CascadedShadowRenderer::AllocateTargets() {
    RenderingSettings::ShadowLight = Object().Get<Light>();
    for (int i = 0; i < m_Cascades; ++i) {
        const auto place = static_cast<size_t>(i);
        ShadowMap map;
        map.Size = static_cast<int>(m_shadowResolutions[place]);
        // Only the last cascade is limited to static casters, which is what allows its map to be
        // kept between frames.
        map.HasOnlyStaticShadowCasters = i == m_Cascades - 1;
        if (!m_LayerMask[place].empty()) map.Layers = 0;
        for (const std::string& layer : m_LayerMask[place]) map.Layers |= Layers({layer});
        RenderingSettings::ShadowMaps.push_back(map);
    }
}
void CascadedShadowRenderer::DestroyTargets() {
    // keeps the shadow maps if another light's component has already replaced them
    if (RenderingSettings::ShadowLight && &RenderingSettings::ShadowLight->Object() != &Object()) return;
    RenderingSettings::ShadowMaps.clear();
    RenderingSettings::ShadowLight = {};
}
void CascadedShadowRenderer::CreateShadowCameras() { m_shadowCameras.resize(static_cast<size_t>(m_Cascades)); }
void CascadedShadowRenderer::DestroyCameras() {
    m_shadowCameras.clear();
    m_shadowSpaceMatrix.clear();
}

Mat4 CascadedShadowRenderer::CreateShadowSpaceMatrix(int cascade) const {
    // Scales clip space from -1..1 to the 0..1 of a texture: -1 becomes 0 and 1 becomes 1. The
    // last column replaces the 0.5 that this constructor also puts in the corner, and takes the
    // bias off the depth so that surfaces do not shadow themselves.
    Mat4 space(0.5f);
    space[3] = Vec4(0.5f, 0.5f, 0.5f - m_fDepthBias[static_cast<size_t>(cascade)], 1);
    return space;
}

void CascadedShadowRenderer::OnWillRender(Ref<Camera> camera) {
    SetShaderKeywords();
    if (!camera || m_shadowCameras.empty()) return;
    ++m_RenderCount;
    curCam = camera;
    m_WorldMatrix = camera->Object().LocalToWorld();
    m_ViewMatrix = glm::inverse(m_WorldMatrix);
    CalculateFrustumCorners();
    // These copies must be made before the loop, because `CalcOrthoMatrix` reuses `frustumCorners`
    // for the corners of a single cascade.
    for (size_t i = 0; i < frustumCorners.size(); ++i) frustumCornersVS[i] = Vec3(m_ViewMatrix * Vec4(frustumCorners[i], 1));
    m_shadowMatrix.assign(static_cast<size_t>(m_Cascades), Mat4(1));
    // A cached cascade keeps the shader matrix and the shadow map matrix that were last set; only
    // its entry in `m_shadowMatrix` becomes the identity.
    const int count = m_Cascades - (m_IsLastCached ? 1 : 0);
    for (int i = 0; i < count; ++i) {
        const auto place = static_cast<size_t>(i);
        const bool isLast = i == m_Cascades - 1;
        ShadowCamera& eye = m_shadowCameras[place];
        eye = CalcOrthoMatrix(i, m_SplitDepths[place], m_SplitDepths[place + 1], isLast);
        if (isLast) m_IsLastCached = ++m_iCacheCount > 1;
        ShadowMap& map = RenderingSettings::ShadowMaps.at(place);
        map.WorldToShadowMap = eye.projection * eye.worldToCamera;
        // Clip depth spans 2 units and texture depth 1, so the bias counts double here: 0.01 in
        // `m_shadowSpaceMatrix` equals 0.02 in this matrix.
        map.WorldToShadowMap[3][2] -= 2 * m_fDepthBias[place];
        map.NeedsShadowMapRedraw = isLast || QualityLevel::m_iQualityLevel >= 5;
        m_shadowMatrix[place] = m_shadowSpaceMatrix[place] * eye.projection * eye.worldToCamera;
        RenderingSettings::SetGlobalShaderValue("_ShadowMatrix_" + std::to_string(i), m_shadowMatrix[place]);
    }
    lightClipPlanes.clear();
    // Covers the cached cascade too, because `CascadedShadowHandler` can move the limits without a
    // `Reset`.
    for (int i = 0; i < m_Cascades; ++i) {
        const auto place = static_cast<size_t>(i);
        const Vec2 planes = lightClipPlanes.emplace_back(-m_SplitDepths[place], -m_SplitDepths[place + 1]);
        RenderingSettings::SetGlobalShaderValue("_SplitDepth_" + std::to_string(i), Vec4(planes, 0, 0));
    }
    RenderingSettings::SetGlobalShaderValue("_BlurDistance", m_ShadowBlurAmount);
}

void CascadedShadowRenderer::CalculateFrustumCorners() {
    if (!curCam) return DebugUtils::Error("Main camera not found.");
    const SceneObject& eye = curCam->Object();
    const Vec3 forward = eye.Rotation() * Vec3(0, 0, 1), up = eye.Rotation() * Vec3(0, 1, 0),
               right = eye.Rotation() * Vec3(1, 0, 0);
    const Mat4 lens = curCam->Projection();
    size_t corner = 0;
    // Dividing by the lens entries gives half the height and width at a distance: with a vertical
    // angle of 90 degrees the entry is 1, so at 300 metres half the height is 300.
    // `CalcOrthoMatrix` relies on the order, with four near corners followed by four far ones.
    for (const float distance : {curCam->Near, farPlane}) {
        const Vec3 centre = eye.Position() + forward * distance, high = up * (distance / lens[1][1]),
                   wide = right * (distance / lens[0][0]);
        for (const Vec3& place : {centre + high - wide, centre + high + wide, centre - high - wide, centre - high + wide})
            frustumCorners[corner++] = place;
    }
}

CascadedShadowRenderer::ShadowCamera CascadedShadowRenderer::CalcOrthoMatrix(int cascade, float minZ, float maxZ,
                                                                             bool fullCoverage) {
    for (size_t i = 0; i < 8; ++i) {
        // In view space the eye is the origin, so scaling a far corner slides it along its edge of
        // the frustum. With `farPlane` 300 and a limit of 30, the corner (100, 50, 300) becomes
        // (10, 5, 30).
        splitFrustumCornersVS[i] = frustumCornersVS[4 + i % 4] * ((i < 4 ? minZ : maxZ) / farPlane);
        frustumCorners[i] = Vec3(m_WorldMatrix * Vec4(splitFrustumCornersVS[i], 1));
    }
    const Quat turn = Object().Rotation();
    const Vec3 forward = turn * Vec3(0, 0, 1),
               from = fullCoverage && sunTransfromOverride ? sunTransfromOverride->Position() : Object().Position();
    Mat4 place = glm::mat4_cast(turn);
    place[3] = Vec4(from - forward * 10.0f, 1);
    ShadowCamera camera;
    camera.worldToCamera = glm::inverse(place);
    // Negates the z row, because the light shines along its +z axis while the projection below
    // expects to look along -z.
    for (int column = 0; column < 4; ++column) camera.worldToCamera[column][2] *= -1;

    Vec3 least(1e9f), most(-1e9f);
    for (size_t i = 0; i < 8; ++i) {
        frustumCornersLS[i] = Vec3(camera.worldToCamera * Vec4(frustumCorners[i], 1));
        least = glm::min(least, frustumCornersLS[i]);
        most = glm::max(most, frustumCornersLS[i]);
    }
    // The cascade is a square whose edges lie on whole texels, so that shadows do not flicker while the camera moves.
    const float side = glm::distance(frustumCorners[0], frustumCorners[7]);
    const float texel = side / static_cast<float>(m_shadowResolutions[static_cast<size_t>(cascade)]);
    // With a side of 51.2 and 512 texels, a texel is 0.1 wide and an edge at 3.27 moves to 3.2.
    const auto snapped = [&](float value) { return texel * std::floor(value / texel); };
    // Half of the missing length goes to each side, which centres the square on the cascade: a
    // side of 51.2 around an extent of 31.2 adds 10 at either end.
    const float padX = (side - (most.x - least.x)) / 2, padY = (side - (most.y - least.y)) / 2;
    float left = snapped(least.x - padX), right = snapped(most.x + padX), bottom = snapped(least.y - padY),
          top = snapped(most.y + padY);
    // Looking along -z, the nearest corner has the greatest z. `nearClipOffset` pulls the near
    // plane towards the light, to include casters that stand in front of the visible range.
    float near = -snapped(most.z) - nearClipOffset, far = -snapped(least.z);
    // This box depends on the light's position and not on the camera, so the map stays valid while
    // the camera moves.
    if (fullCoverage) {
        const float half = cascade == m_Cascades - 1 ? farPlane : m_SecondCascadeDistance;
        left = bottom = -half;
        right = top = half;
        near = -1;
        far = 20000;
    }
    // The four vectors are columns. They map left, bottom and near to -1, and right, top and far
    // to 1.
    camera.projection =
        Mat4(Vec4(2 / (right - left), 0, 0, 0), Vec4(0, 2 / (top - bottom), 0, 0), Vec4(0, 0, -2 / (far - near), 0),
             Vec4(-(right + left) / (right - left), -(top + bottom) / (top - bottom), -(far + near) / (far - near), 1));
    return camera;
}
