/*
 * Prepares the camera's picture effects from a settings object. RefreshAssets loads the settings
 * and their textures, and SetShaderParams then decides which effects apply and hangs
 * PostProcessFrame on the camera. Pausing and a changed quality level run SetShaderParams again,
 * while OnDisable takes the hook away and drops the textures.
 */
#include "presentation/PostProcessingScriptable.h"

#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Objects.h"
#include "platform/rendering/Rendering.h"
#include "presentation/QualityLevel.h"

DESCRIBE_ENUM(PostProcessSettings_EQuality, Low, Medium, High)
DESCRIBE(PostProcessSettings, m_bBloom, m_fBloomThreshold, m_fBloomIntensity, m_iBloomIterations, m_fBloomBlurSize, m_bHQBloom,
         m_fBloomIntensities, m_fBloomBlurSizes, m_bLensFlares, m_cLensFlareColor, m_fLensFlareSize, m_iLensFlareInterations,
         m_bLensDirt, m_LensDirtTexture, m_LensDirtPath, m_fLensDirtMultiplier, m_fLensDirtExtent, m_fExposure, m_fBrightness,
         m_fContrast, m_fSaturation, m_LUT, m_LUTPath, m_fColorGradingMult, m_bDOF, m_bBokeh, m_fBokehSize, m_fFocusDistance,
         m_fApature, m_bSmartBlur, m_bGodRays, m_fGodRaysExposure, m_fDensity, m_fWeight, m_GodRaysQuality, m_Aberration,
         m_PPShader, m_Path, m_BloomOnly, m_GrabTextureName, m_GrabTextureBlurredName)
DESCRIBE(PostProcessingScriptable, m_PPSettings, m_PPSettingsPath, m_bAutoEyeExposure, m_bMotionBlur)

namespace {
constexpr int HighestQualityLevel = 5;
} // namespace

void PostProcessingScriptable::Awake() { RefreshAssets(); }
void PostProcessingScriptable::OnEnable() { m_MotionBlurAmt = 0; }
void PostProcessingScriptable::Start() {
    // The order matters: loading replaces m_PPSettings, which would undo the aberration, and
    // SetShaderParams needs the settings and the sun found here.
    RefreshAssets();
    SetAberration(0);
    SetShaderParams();
}

void PostProcessingScriptable::RefreshAssets() {
    if (!m_PPSettingsPath.empty()) {
        // A path takes precedence over settings that were assigned directly. If loading fails, the
        // component switches itself off.
        m_PPSettings = Load<PostProcessSettings>(m_PPSettingsPath);
        if (!m_PPSettings) return SetEnabled(false);
    }
    if (!m_PPSettings) return;
    m_tSun = FindByName("GodRaysDirection");
    // Without a path the settings' own texture is used. With one, the file is loaded only if the
    // effect wants it, and not again for the same path while the settings have a texture of their
    // own; otherwise the picture stays as it was.
    const auto read = [](SourceTexture& picture, std::string& known, const std::string& path, const SourceTexture& own,
                         bool isWanted) {
        if (path.empty()) {
            picture = own;
            known.clear();
        } else if (isWanted && (!own || path != known)) {
            picture = Load<Texture>(path);
            known = path;
        }
    };
    const PostProcessSettings& settings = *m_PPSettings;
    read(m_LensDirtTexture, m_sCurrentLensDirtPath, settings.m_LensDirtPath, settings.m_LensDirtTexture, settings.m_bLensDirt);
    read(m_LUT, m_sLUTPath, settings.m_LUTPath, settings.m_LUT, settings.m_fColorGradingMult > 0);
}

// `RenderingSettings::Quality` is limited by the device as well as by the user's choice in the settings.
bool PostProcessingScriptable::AreEffectsAllowedByQuality() const {
    return RenderingSettings::Quality() >= static_cast<int>(eQuality::High);
}

void PostProcessingScriptable::SetShaderParams() {
    const auto camera = Object().Get<Camera>();
    if (!camera) return;
    // Removed first, so that each early return below leaves the camera without effects.
    camera->PostProcess = {};
    if (!m_PPSettings || !IsActiveAndEnabled()) return;
    const PostProcessSettings& settings = *m_PPSettings;
    if (QualityLevel::m_iQualityLevel < HighestQualityLevel) {
        // Below the highest level only the exposure is passed on: a setting of 0 gives 1024.
        RenderingSettings::SetGlobalShaderValue("_Exposure", std::exp(settings.m_fExposure) * 1024);
        return SetEnabled(false);
    }
    if (settings.m_PPShader.empty()) return SetEnabled(false);
    // Remembered before the return below, so that LateUpdate can see when the answer changes and
    // does not set up everything again in each frame.
    WereEffectsAllowedByQuality = AreEffectsAllowedByQuality();
    if (!WereEffectsAllowedByQuality) return;
    HasBloom = settings.m_bBloom && settings.m_iBloomIterations > 0;
    HasLensFlares = settings.m_bLensFlares && settings.m_iLensFlareInterations > 0;
    // Dirt on the lens appears only together with bloom, and only once its texture is loaded.
    HasLensDirt = HasBloom && settings.m_bLensDirt && settings.m_fLensDirtMultiplier > 0 && m_LensDirtTexture;
    HasGodRays = settings.m_bGodRays && m_tSun;
    // A pause blurs the picture even if the settings have no depth of field.
    HasDepthOfField = settings.m_bDOF || m_bIsPaused;
    RenderingSettings::SetGlobalShaderValue("_NeedsDepth", HasDepthOfField || m_bMotionBlur ? 1.0f : 0.0f);
    // Holds a Ref and tests it, because the camera's function can be called after this component
    // is gone.
    camera->PostProcess = [self = Ref(this)](const SourceTexture& picture) {
        if (self) self->PostProcessFrame(picture);
    };
}
void PostProcessingScriptable::SetAberration(float amount) {
    // An unchanged amount returns here, which spares a copy of the settings.
    if (!m_PPSettings || m_PPSettings->m_Aberration == amount) return;
    m_PPSettings = std::make_shared<PostProcessSettings>(*m_PPSettings); // changes a copy, because the loaded settings are shared
    m_PPSettings->m_Aberration = amount;
}
void PostProcessingScriptable::OnPause(bool isPaused) {
    m_bIsPaused = isPaused;
    // Has to come after m_bIsPaused is stored, which it reads, and before the test of PostProcess,
    // which it sets.
    SetShaderParams();
    if (const auto camera = Object().Get<Camera>(); isPaused && camera && camera->PostProcess) {
        const Vec2 size = Window::Size();
        AllocateMenuBlurTextures(static_cast<int>(size.x), static_cast<int>(size.y));
        return;
    }
    // Reached when the game goes on, and also on a pause without effects. With no blur texture
    // there is nothing to release.
    if (!m_CurrRT || !m_PPSettings) return;
    // The shaders' global textures are emptied before the textures themselves are let go.
    RenderingSettings::SetGlobalShaderValue(m_PPSettings->m_GrabTextureName, SourceTexture());
    RenderingSettings::SetGlobalShaderValue(m_PPSettings->m_GrabTextureBlurredName, SourceTexture());
    m_CurrRT = m_BlurCurrRT = nullptr;
}

void PostProcessingScriptable::LateUpdate() {
    if (m_PPSettings && WereEffectsAllowedByQuality != AreEffectsAllowedByQuality())
        SetShaderParams(); // the user, or `AdaptiveQuality`, has changed the graphics level
    const auto camera = Object().Get<Camera>();
    if (!m_bMotionBlur || !camera) return;
    RenderingSettings::SetGlobalShaderValue("_NeedsDepth", 1.0f);
    // The old view is saved before it is overwritten, so motion blur can compare two successive
    // frames.
    PreviousCameraView = CurrentCameraView;
    CurrentCameraView = {camera->Projection() * camera->View(), Object().Position(), Object().Rotation() * Vec3(0, 0, 1)};
}
void PostProcessingScriptable::OnDisable() {
    if (const auto camera = Object().Get<Camera>()) camera->PostProcess = {};
    m_MotionBlurAmt = 0;
    ReleaseRefractionSource();
    RenderTargetPool.clear();
    m_tempLumRt.clear();
    m_CurrLuminanceRT = m_PrevLuminanceRT = m_AdaptLuminanceRT = nullptr;
}

std::shared_ptr<Texture> PostProcessingScriptable::CreateRefractionSource(int width, int height) {
    // Keeps the texture while the size is the same; a new size replaces it.
    if (!m_RefractionSource || m_RefractionSource->Width != width || m_RefractionSource->Height != height)
        m_RefractionSource = Texture::RenderTarget(width, height);
    return m_RefractionSource;
}
// Sizes of the square steps by which the picture's brightness is reduced, each a quarter of the
// one before and ending with 4.
std::vector<int> PostProcessingScriptable::LuminanceSizes(int width, int height) {
    // For 1920 by 1080 this is 67. The loop then passes 64 and stops at 256 with a count of 3, so
    // the sizes are 64, 16 and 4. At 16 or less the only size is 4.
    const int least = std::min(width, height) / 16;
    int first = 4;
    size_t count = 1;
    if (least > 16) {
        int size = 16;
        do {
            size *= 4;
            ++count;
        } while (size < least);
        first = size / 4;
    }
    std::vector<int> sizes;
    for (int size = first; sizes.size() < count; size /= 4) sizes.push_back(std::max(size, 1));
    return sizes;
}
