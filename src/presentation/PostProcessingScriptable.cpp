#include "presentation/PostProcessingScriptable.h"

#include "platform/core/Describe.h"
#include "platform/core/Objects.h"
#include "platform/rendering/Rendering.h"
#include "presentation/QualityLevel.h"

DESCRIBE_ENUM(PostProcessSettings_EQuality, Low, Medium, High)
DESCRIBE(PostProcessSettings, m_bBloom, m_fBloomThreshold, m_fBloomIntensity, m_iBloomIterations, m_fBloomBlurSize, m_bHQBloom,
         m_fBloomIntensities, m_fBloomBlurSizes, m_bLensFlares, m_cLensFlareColor, m_fLensFlareSize, m_iLensFlareInterations,
         m_fExposure, m_fBrightness, m_fContrast, m_fSaturation, m_bGodRays, m_fGodRaysExposure, m_fDensity, m_fWeight,
         m_GodRaysQuality, m_Aberration, m_Path)
DESCRIBE(PostProcessingScriptable, m_PPSettings, m_PPSettingsPath)

namespace {
constexpr int BestDevice = 5;
constexpr float UsualExposure = 2, Lines = 512; // blurs reach equally far on every screen
} // namespace

void PostProcessingScriptable::Refresh() {
    if (!m_PPSettingsPath.empty()) m_PPSettings = Load<PostProcessSettings>(m_PPSettingsPath);
    m_tSun = FindByName("GodRaysDirection");
}
void PostProcessingScriptable::SetShaderParams() {
    const auto camera = Object().Get<Camera>();
    if (!camera) return;
    camera->Finish = {};
    if (!m_PPSettings) return;
    if (QualityLevel::m_iQualityLevel < BestDevice || !IsActiveAndEnabled()) return;
    const PostProcessSettings& settings = *m_PPSettings;
    HasBloom = settings.m_bBloom && settings.m_iBloomIterations > 0;
    HasFlares = settings.m_bLensFlares && settings.m_iLensFlareInterations > 0;
    HasRays = settings.m_bGodRays && m_tSun;
    camera->Finish = [self = Ref(this)](const Seen& picture) {
        if (self) self->Draw(picture);
    };
}
void PostProcessingScriptable::SetAberration(float amount) {
    if (!m_PPSettings) return;
    m_PPSettings = std::make_shared<PostProcessSettings>(*m_PPSettings); // the asset is shared
    m_PPSettings->m_Aberration = amount;
}
void PostProcessingScriptable::OnDisable() {
    if (const auto camera = Object().Get<Camera>()) camera->Finish = {};
    Spares.clear();
}

PostProcessingScriptable::Picture PostProcessingScriptable::Take(int width, int height) {
    width = std::max(width, 1);
    height = std::max(height, 1);
    for (Spare& spare : Spares)
        if (!spare.IsTaken && spare.Target->Width == width && spare.Target->Height == height) {
            spare.IsTaken = true;
            return spare.Target;
        }
    return Spares.emplace_back(Spare{Texture::Target(width, height), true}).Target;
}
Material& PostProcessingScriptable::Look(const std::string& shader) {
    auto& look = Looks[shader];
    if (!look) look = std::make_shared<Material>(shader);
    return *look;
}
void PostProcessingScriptable::Blur(const Seen& from, const Picture& into, Vec2 offsets) {
    Material& look = Look("effects/Blur");
    look.Set("_Steps", Vec4(1 / (Across * Lines), 1 / Lines, 0, 0));
    look.Set("_Offsets", Vec4(offsets, 0, 0));
    FullScreen::Draw(from, into, look);
}
void PostProcessingScriptable::Soften(const Seen& from, const Picture& into, float size, int times) {
    const Picture between = Take(into->Width, into->Height);
    for (int i = 0; i < times; ++i) {
        Blur(i == 0 ? from : into, between, {0, size});
        Blur(between, into, {size, 0});
    }
}

void PostProcessingScriptable::Draw(const Seen& picture) {
    // A window that was drawn to another size leaves pictures behind that nobody takes any more.
    if (std::ranges::any_of(Spares, [](const Spare& spare) { return !spare.IsTaken; })) Spares.clear();
    for (Spare& spare : Spares) spare.IsTaken = false;
    const PostProcessSettings& settings = *m_PPSettings;
    const int width = picture->Width, height = picture->Height;
    Across = static_cast<float>(width) / static_cast<float>(height);
    const Picture half = Take(width / 2, height / 2), quarter = Take(width / 4, height / 4),
                  bright = settings.m_bHQBloom ? Take(width / 2, height / 2) : Take(width / 8, height / 8);
    FullScreen::Draw(picture, half, Look("FullScreen"));
    FullScreen::Draw(half, quarter, Look("FullScreen"));
    Look("effects/Bright").Set("_BloomParams", Vec4(settings.m_fBloomIntensity, settings.m_fBloomThreshold, 0, 0));
    FullScreen::Draw(quarter, bright, Look("effects/Bright"));

    Material& look = Look("effects/Composite");
    const auto show = [&look](const char* name, const Picture& shown) { look.Set(name, Seen(shown)); };
    if (HasBloom) show("_Bloom", Glow(bright));
    if (HasFlares) show("_LensFlare", Streaks(bright));
    const Picture rays = HasRays ? Rays(picture, half, quarter) : nullptr;
    if (rays) show("_GodRaysOutput", rays);
    look.Set("_Shares", Vec4(HasBloom, HasFlares, rays != nullptr, 0));
    look.Set("_LensFlareColor", settings.m_cLensFlareColor);
    look.Set("_Exposure", std::exp(settings.m_fExposure - UsualExposure));
    look.Set("_Brightness", settings.m_fBrightness);
    look.Set("_Contrast", settings.m_fContrast);
    look.Set("_Saturation", settings.m_fSaturation);
    look.Set("_AberrationAmt", settings.m_Aberration);
    FullScreen::Draw(picture, nullptr, look);
}
PostProcessingScriptable::Picture PostProcessingScriptable::Glow(const Picture& bright) {
    const PostProcessSettings& settings = *m_PPSettings;
    if (!settings.m_bHQBloom) {
        const Picture glow = Take(bright->Width, bright->Height);
        Soften(bright, glow, settings.m_fBloomBlurSize, settings.m_iBloomIterations);
        return glow;
    }
    std::array<Picture, 4> levels;
    for (int i = 0; i < 4; ++i) {
        const int side = bright->Width / (i + 1);
        const auto level = static_cast<size_t>(i);
        levels[level] = Take(side, side);
        Soften(i == 0 ? bright : levels[level - 1], levels[level], settings.m_fBloomBlurSizes[i], settings.m_iBloomIterations);
    }
    Material& look = Look("effects/BloomLevels");
    for (size_t i = 1; i < 4; ++i) look.Set("_BloomHQ" + std::to_string(i + 1), Seen(levels[i]));
    look.Set("_BloomHQInt", settings.m_fBloomIntensities);
    const Picture glow = Take(bright->Width, bright->Height);
    FullScreen::Draw(levels[0], glow, look);
    return glow;
}
PostProcessingScriptable::Picture PostProcessingScriptable::Streaks(const Picture& bright) { // they lie across the picture
    const Picture between = Take(bright->Width, bright->Height), streaks = Take(bright->Width, bright->Height);
    for (int i = 0; i < m_PPSettings->m_iLensFlareInterations; ++i) {
        const Vec2 step((static_cast<float>(i) * 0.5f + 1) * m_PPSettings->m_fLensFlareSize * 5, 0);
        Blur(i == 0 ? bright : streaks, between, step);
        Blur(between, streaks, step);
    }
    return streaks;
}
PostProcessingScriptable::Picture PostProcessingScriptable::Rays(const Seen& picture, const Picture& half, const Picture& quarter) {
    const auto camera = Object().Get<Camera>();
    if (!m_tSun || !camera) return nullptr;
    constexpr float faraway = 5000;
    const Vec3 sun = camera->ToViewport(m_tSun->Rotation() * Vec3(0, 0, -faraway));
    if (sun.z <= 0) return nullptr; // behind the camera
    const PostProcessSettings& settings = *m_PPSettings;
    using enum PostProcessSettings_EQuality;
    const Seen from = settings.m_GodRaysQuality == High ? picture : settings.m_GodRaysQuality == Medium ? half : quarter;
    const Picture mask = Take(from->Width, from->Height), rays = Take(from->Width, from->Height);
    const Vec4 place(sun.x, sun.y, sun.z, 0);
    Look("effects/RaysMask").Set("_ScreenLightPos", place);
    FullScreen::Draw(from, mask, Look("effects/RaysMask"));
    Material& look = Look("effects/Rays");
    look.Set("_ScreenLightPos", place);
    const auto draw = [&](const Picture& by, const Picture& into, float density) {
        look.Set("_GodRaysParams", Vec4(settings.m_fGodRaysExposure, 0, settings.m_fWeight, density));
        FullScreen::Draw(by, into, look);
    };
    draw(mask, rays, settings.m_fDensity);
    draw(rays, mask, settings.m_fDensity * 1.5f);
    draw(mask, rays, settings.m_fDensity * 1.5f);
    return rays;
}
