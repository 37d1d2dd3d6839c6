// Draws the post-processing effects for one frame.
#include <chrono>

#include "platform/core/Objects.h"
#include "platform/core/Time.h"
#include "platform/rendering/Rendering.h"
#include "presentation/PostProcessingScriptable.h"

namespace {
// blur sizes are given in pixels of a screen with 512 lines, so that they look alike at every resolution
constexpr float UsualExposure = 2, Lines = 512;
} // namespace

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
    const std::string name = m_PPSettings->m_PPShader + "/" + shader;
    if (!look || look->Shader() != name) look = std::make_shared<Material>(name);
    return *look;
}
void PostProcessingScriptable::Draw(const Seen& from, const Picture& into, const std::string& shader) {
    FullScreen::Draw(from, into, Look(shader));
}
void PostProcessingScriptable::Blur(const Seen& from, const Picture& into, Vec2 offsets) {
    Material& look = Look("Blur");
    look.Set("_Steps", Vec4(1 / (Across * Lines), 1 / Lines, 0, 0));
    look.Set("_Offsets", Vec4(offsets, 0, 0));
    look.Set("_IsSmart", m_PPSettings->m_bSmartBlur ? 1.0f : 0.0f);
    FullScreen::Draw(from, into, look);
}
void PostProcessingScriptable::Soften(const Seen& from, const Picture& into, float size, int times) {
    const Picture between = Take(into->Width, into->Height);
    for (int i = 0; i < times; ++i) {
        Blur(i == 0 ? from : into, between, {0, size});
        Blur(between, into, {size, 0});
    }
}

void PostProcessingScriptable::DrawAll(const Seen& given) {
    const auto began = std::chrono::steady_clock::now();
    // If the last frame left a render target unused, the window was resized: releases the targets of the old size.
    if (std::ranges::any_of(Spares, [](const Spare& spare) { return !spare.IsTaken; })) Spares.clear();
    for (Spare& spare : Spares) spare.IsTaken = false;
    Across = static_cast<float>(given->Width) / static_cast<float>(given->Height);
    if (m_bIsPaused) AllocateMenuBlurTextures(given->Width, given->Height);
    DrawEffects(m_bMotionBlur ? Moved(given) : given);
    m_fTimeSpent = std::chrono::duration<float>(std::chrono::steady_clock::now() - began).count();
}
void PostProcessingScriptable::DrawEffects(const Seen& picture) {
    const PostProcessSettings& settings = *m_PPSettings;
    const int width = picture->Width, height = picture->Height;
    const Picture half = Take(width / 2, height / 2), quarter = Take(width / 4, height / 4),
                  bright = settings.m_bHQBloom ? Take(width / 2, height / 2) : Take(width / 8, height / 8);
    Draw(picture, half, "Downsample");
    Draw(half, quarter, "Downsample");
    if (m_bAutoEyeExposure) Measure(quarter);
    Look("Bright").Set("_BloomParams", Vec4(settings.m_fBloomIntensity, settings.m_fBloomThreshold, 0, 0));
    Draw(quarter, bright, "Bright");

    Material& look = Look("Composite");
    AddLight(bright, {width / 8, height / 8}, look);
    if (settings.m_BloomOnly) return DrawBloomAlone(picture, quarter, look);
    if (HasDepth) {
        look.Set("_DOFTexture", Seen(Unsharp(half, quarter)));
        const auto camera = Object().Get<Camera>();
        look.Set("_DOFParameter", Vec4(settings.m_fFocusDistance, settings.m_fApature, camera->Near, camera->Far));
    }
    const Picture rays = HasRays ? Rays(picture, half, quarter) : nullptr;
    if (rays) look.Set("_GodRaysOutput", Seen(rays));
    look.Set("_Shares", Vec4(HasBloom, HasFlares, rays != nullptr, HasDirt ? settings.m_fLensDirtMultiplier : 0));
    SetTones(look);
    if (m_bIsPaused)
        KeepForInterface(picture, look);
    else
        FullScreen::Draw(picture, nullptr, look);
    if (m_bAutoEyeExposure) std::swap(m_AdaptLuminanceRT, m_PrevLuminanceRT);
}
void PostProcessingScriptable::AddLight(const Picture& bright, std::pair<int, int> small,
                                        Material& look) { // adds bloom, lens dirt and lens flares
    if (HasBloom) {
        const Picture glow = Glow(bright);
        look.Set("_Bloom", Seen(glow));
        if (HasDirt) {
            const Picture wide = Take(small.first, small.second);
            Soften(glow, wide, m_PPSettings->m_fLensDirtExtent, 1);
            look.Set("_LensBlur", Seen(wide));
            look.Set("_LensDirt", m_LensDirtTexture);
        }
    }
    if (HasFlares) look.Set("_LensFlare", Seen(Streaks(bright)));
}
void PostProcessingScriptable::DrawBloomAlone(const Seen& picture, const Picture& quarter, const Material& look) {
    const Picture soft = Take(picture->Width / 4, picture->Height / 4);
    Soften(quarter, soft, 4, 2);
    Material& plain = Look("CompositeBloomOnly");
    if (HasBloom) plain.Set("_Bloom", *look.Find("_Bloom"));
    plain.Set("_RTFullBlur", Seen(soft));
    plain.Set("_Shares", Vec4(HasBloom, 0, 0, 0));
    FullScreen::Draw(picture, nullptr, plain);
}
void PostProcessingScriptable::SetTones(Material& look) const {
    const PostProcessSettings& settings = *m_PPSettings;
    if (m_LUT) look.Set("_LUTexture", m_LUT);
    if (m_bAutoEyeExposure) look.Set("_AdaptLuminance", Seen(m_AdaptLuminanceRT));
    look.Set("_Extras", Vec4(settings.m_bDOF, m_LUT ? settings.m_fColorGradingMult : 0, m_bAutoEyeExposure, 0));
    look.Set("_LensFlareColor", settings.m_cLensFlareColor);
    look.Set("_Exposure", std::exp(settings.m_fExposure - UsualExposure));
    look.Set("_Brightness", settings.m_fBrightness);
    look.Set("_Contrast", settings.m_fContrast);
    look.Set("_Saturation", settings.m_fSaturation);
    look.Set("_AberrationAmt", settings.m_Aberration);
    look.Set("_MotionBlurAmt", std::isnan(m_MotionBlurAmt) ? 0.0f : m_MotionBlurAmt);
}

// Motion blur follows the camera's own movement only. A cut to another camera position gets none.
PostProcessingScriptable::Picture PostProcessingScriptable::Moved(const Seen& picture) {
    // the largest movement between two frames that is no cut: metres, and the cosine of the rotation
    constexpr float farthest = 3, widest = 0.96f;
    const bool isJump = glm::distance(Now.Place, Before.Place) > farthest || glm::dot(Now.Way, Before.Way) < widest;
    const Picture way = Take(picture->Width / 4, picture->Height / 4), moved = Take(picture->Width, picture->Height);
    Look("Velocity").Set("_ToPrevViewProjCombined", isJump ? Mat4(1) : Before.Clip * glm::inverse(Now.Clip));
    Draw(picture, way, "Velocity");
    Soften(way, way, 10, 2);
    Material& look = Look("Motion");
    look.Set("_VelocityBuffer", Seen(way));
    look.Set("_VelocityScale", 1 / (std::max(Time::RealDelta(), 0.001f) * 15));
    FullScreen::Draw(picture, moved, look);
    return moved;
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
    Material& look = Look("BloomLevels");
    for (size_t i = 1; i < 4; ++i) look.Set("_BloomHQ" + std::to_string(i + 1), Seen(levels[i]));
    look.Set("_BloomHQInt", settings.m_fBloomIntensities);
    const Picture glow = Take(bright->Width, bright->Height);
    FullScreen::Draw(levels[0], glow, look);
    return glow;
}
// lens flares: horizontal streaks from bright points
PostProcessingScriptable::Picture PostProcessingScriptable::Streaks(const Picture& bright) {
    const Picture between = Take(bright->Width, bright->Height), streaks = Take(bright->Width, bright->Height);
    for (int i = 0; i < m_PPSettings->m_iLensFlareInterations; ++i) {
        const Vec2 step((static_cast<float>(i) * 0.5f + 1) * m_PPSettings->m_fLensFlareSize * 5, 0);
        Blur(i == 0 ? bright : streaks, between, step);
        Blur(between, streaks, step);
    }
    return streaks;
}

// Depth of field with bokeh: a blur along three directions turns points of light into hexagons, as in a camera's lens.
PostProcessingScriptable::Picture PostProcessingScriptable::Unsharp(const Picture& half, const Picture& quarter) {
    const PostProcessSettings& settings = *m_PPSettings;
    const Picture& size = settings.m_bBokeh ? half : quarter;
    const Picture unsharp = Take(size->Width, size->Height);
    if (!settings.m_bBokeh && !m_bIsPaused) {
        Soften(quarter, unsharp, settings.m_fBokehSize, 2);
        return unsharp;
    }
    const auto camera = Object().Get<Camera>();
    const Vec2 focus = m_bIsPaused ? Vec2(0.044f, 500) : Vec2(settings.m_fFocusDistance, settings.m_fApature);
    Look("BokehStart").Set("_DOFParameter", Vec4(focus, camera->Near, camera->Far));
    Draw(half, unsharp, "BokehStart");
    const Vec4 steps(settings.m_fBokehSize / Lines, settings.m_fBokehSize / (Lines / Across), 0, 1);
    const Picture upright = Take(size->Width, size->Height), slanted = Take(size->Width, size->Height);
    for (const char* shader : {"BokehUp", "BokehDown", "BokehEnd"}) Look(shader).Set("_DOFParameter", steps);
    Draw(unsharp, upright, "BokehUp");
    for (const char* shader : {"BokehDown", "BokehEnd"}) Look(shader).Set("_VertBlurRT", Seen(upright));
    Draw(unsharp, slanted, "BokehDown");
    Draw(slanted, unsharp, "BokehEnd");
    return unsharp;
}

PostProcessingScriptable::Picture PostProcessingScriptable::Rays(const Seen& picture, const Picture& half,
                                                                 const Picture& quarter) {
    const auto camera = Object().Get<Camera>();
    if (!m_tSun || !camera) return nullptr;
    constexpr float faraway = 5000;
    const Vec3 sun = camera->ToViewport(m_tSun->Rotation() * Vec3(0, 0, -faraway));
    if (sun.z <= 0) return nullptr; // the sun is behind the camera
    const PostProcessSettings& settings = *m_PPSettings;
    using enum PostProcessSettings_EQuality;
    const Seen from = settings.m_GodRaysQuality == High ? picture : settings.m_GodRaysQuality == Medium ? half : quarter;
    const Picture mask = Take(from->Width, from->Height), rays = Take(from->Width, from->Height);
    const Vec4 place(sun.x, sun.y, sun.z, 0);
    Look("RaysMask").Set("_ScreenLightPos", place);
    Draw(from, mask, "RaysMask");
    Material& look = Look("Rays");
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

void PostProcessingScriptable::Measure(const Picture& quarter) {
    const bool isFirst = m_tempLumRt.empty();
    if (isFirst) {
        for (const int size : LuminanceSizes(quarter->Width * 4, quarter->Height * 4))
            m_tempLumRt.push_back(Texture::Target(size, size));
        for (Picture* single : {&m_CurrLuminanceRT, &m_PrevLuminanceRT, &m_AdaptLuminanceRT}) *single = Texture::Target(1, 1);
    }
    const Picture small = Take(quarter->Width / 4, quarter->Height / 4);
    Draw(quarter, small, "Downsample");
    Draw(small, m_tempLumRt.front(), "Luminance");
    for (size_t i = 1; i < m_tempLumRt.size(); ++i) Draw(m_tempLumRt[i - 1], m_tempLumRt[i], "Downsample");
    Draw(m_tempLumRt.back(), m_CurrLuminanceRT, "Downsample");
    Material& look = Look("Adapt");
    look.Set("_LastLuminance", Seen(m_PrevLuminanceRT));
    // the first frame adapts at once, because there is no earlier brightness to start from
    look.Set("_fDT", isFirst ? 1000 : Time::RealDelta());
    FullScreen::Draw(m_CurrLuminanceRT, m_AdaptLuminanceRT, look);
}

void PostProcessingScriptable::AllocateMenuBlurTextures(int width, int height) {
    if (m_CurrRT && m_CurrRT->Width == width && m_CurrRT->Height == height) return;
    m_CurrRT = Texture::Target(width, height);
    m_BlurCurrRT = Texture::Target(std::max(width / 2, 1), std::max(height / 2, 1));
    Scenery::SetValue(m_PPSettings->m_GrabTextureName, Seen(m_CurrRT));
    Scenery::SetValue(m_PPSettings->m_GrabTextureBlurredName, Seen(m_BlurCurrRT));
}
void PostProcessingScriptable::KeepForInterface(const Seen& picture, Material& look) {
    const Vec4 extras = std::get<Vec4>(*look.Find("_Extras")), focus = std::get<Vec4>(*look.Find("_DOFParameter"));
    look.Set("_Extras", Vec4(0, extras.y, extras.z, 0));
    FullScreen::Draw(picture, m_CurrRT, look);
    look.Set("_Extras", Vec4(1, extras.y, extras.z, 0));
    look.Set("_DOFParameter", Vec4(0.044f, 500, focus.z, focus.w));
    FullScreen::Draw(picture, m_BlurCurrRT, look);
    const int side = m_CurrRT->Width / 2;
    const Picture square = Take(side, side);
    for (int i = 0; i < 2; ++i) {
        Blur(m_BlurCurrRT, square, {0, 2});
        Blur(square, m_BlurCurrRT, {2, 0});
    }
    static Material plain("FullScreen");
    FullScreen::Draw(m_CurrRT, nullptr, plain);
}
