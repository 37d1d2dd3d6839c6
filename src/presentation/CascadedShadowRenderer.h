// Draws the sun's shadows as cascades, one for each range of distance. The last cascade covers the whole ground with its
// buildings and is only drawn again when something has changed. The others show people and are drawn every frame, on fast devices
// only.
#pragma once
#include "platform/maths/Maths.h"

class Camera;

enum class CascadedShadowRenderer_EShadowResolution {
    x256 = 256,
    x512 = 512,
    x768 = 768,
    x1024 = 1024,
    x1536 = 1536,
    x2048 = 2048,
    x4096 = 4096,
    x8192 = 8192
};

class CascadedShadowRenderer : public Behaviour {
public:
    using EShadowResolution = CascadedShadowRenderer_EShadowResolution;
    static constexpr int MaxCascades = 6;
    template <class T> using Each = std::array<T, MaxCascades>;
    struct ShadowCamera { // looks along its -z axis
        Mat4 worldToCamera{1}, projection{1};
    };

    Each<EShadowResolution> m_shadowResolutions{EShadowResolution::x1024, EShadowResolution::x512,  EShadowResolution::x512,
                                                EShadowResolution::x1024, EShadowResolution::x1024, EShadowResolution::x1024};
    int m_Cascades = 3;
    float m_CascadeRatio = 0.95f; // 0: ranges of equal length; 1: each range is longer than the one before
    Each<float> m_fDepthBias{};
    std::array<float, MaxCascades + 1> m_SplitDepths{};
    bool m_ManualCascadeDistances = false; // uses `m_SplitDepths` as the scene sets them, and ignores `m_CascadeRatio`
    uint32_t m_ShadowFarDistance = 200;
    float m_ShadowBlurAmount = 1;
    Each<std::vector<std::string>> m_LayerMask; // names of the layers that each cascade shows; no names: all layers
    float farPlane = 300;                       // metres; also half the width of the area that the last cascade covers
    Ref<SceneObject> sunTransfromOverride;      // if set, the last cascade is drawn from this position instead of the light's
    float m_SecondCascadeDistance = 100, nearClipOffset = 10;

    Ref<SceneObject> m_LightSource;
    Ref<Camera> curCam;
    std::vector<ShadowCamera> m_shadowCameras;
    std::vector<Mat4> m_shadowSpaceMatrix, m_shadowMatrix;
    std::array<Vec3, 8> frustumCorners{}, frustumCornersVS{}, splitFrustumCornersVS{}, frustumCornersLS{};
    std::vector<Vec2> lightClipPlanes;
    Mat4 m_WorldMatrix{1}, m_ViewMatrix{1};
    uint32_t m_RenderCount = 0;
    bool m_IsLastCached = false;
    int m_iCacheCount = 0;

    void Reset();
    void RefreshShadow();
    void CreateSplits();
    void AllocateTargets();
    void CreateShadowCameras();
    Mat4 CreateShadowSpaceMatrix(int cascade) const;
    void DestroyCameras();
    void DestroyTargets();
    void EnsureLightSource() { m_LightSource = &Object(); }
    void CalculateFrustumCorners();
    ShadowCamera CalcOrthoMatrix(int cascade, float minZ, float maxZ, bool fullCoverage);
    void OnWillRender(Ref<Camera> camera);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void SetShaderKeywords() const;
    int GraphicsListenerId = 0, CameraDrawListenerId = 0;
};
