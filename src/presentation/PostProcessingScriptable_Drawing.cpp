// Draws the post-processing effects for one frame.
#include <chrono>

#include "platform/core/Objects.h"
#include "platform/core/Time.h"
#include "platform/rendering/Rendering.h"
#include "presentation/PostProcessingScriptable.h"

namespace {
// Blur sizes are in pixels of a screen that is `ReferenceScreenHeight` pixels high, so that they look alike at every resolution.
constexpr float NeutralExposure = 2, ReferenceScreenHeight = 512;
} // namespace

// A target stays taken until `PostProcessFrame` resets the flags, so two calls in one frame never
// get the same texture. A reused one may still hold an earlier frame's image, so draw into it
// before reading it.
PostProcessingScriptable::TargetTexture PostProcessingScriptable::BorrowRenderTarget(int width, int height) {
    width = std::max(width, 1);
    height = std::max(height, 1);
    for (PooledRenderTarget& spare : RenderTargetPool)
        if (!spare.IsInUse && spare.Target->Width == width && spare.Target->Height == height) {
            spare.IsInUse = true;
            return spare.Target;
        }
    return RenderTargetPool.emplace_back(PooledRenderTarget{Texture::RenderTarget(width, height), true}).Target;
}
// Materials are kept between frames, so a value stays set until it is set again. A changed
// `m_PPShader` replaces the material and loses its values, so do not keep the returned reference
// beyond the frame.
Material& PostProcessingScriptable::MaterialFor(const std::string& shader) {
    auto& look = MaterialsByShader[shader];
    const std::string name = m_PPSettings->m_PPShader + "/" + shader;
    if (!look || look->Shader() != name) look = std::make_shared<Material>(name);
    return *look;
}
void PostProcessingScriptable::Draw(const SourceTexture& from, const TargetTexture& into, const std::string& shader) {
    FullScreenPass::Draw(from, into, MaterialFor(shader));
}
void PostProcessingScriptable::Blur(const SourceTexture& from, const TargetTexture& into, Vec2 offsets) {
    Material& look = MaterialFor("Blur");
    // Dividing the horizontal step by the aspect ratio makes it as long on the screen as the
    // vertical one: at 16:9 the steps are 1/910 and 1/512 of the image. `AspectRatio` must already
    // fit the current picture.
    look.Set("_Steps", Vec4(1 / (AspectRatio * ReferenceScreenHeight), 1 / ReferenceScreenHeight, 0, 0));
    look.Set("_Offsets", Vec4(offsets, 0, 0));
    look.Set("_IsSmart", m_PPSettings->m_bSmartBlur ? 1.0f : 0.0f);
    FullScreenPass::Draw(from, into, look);
}
// Each round blurs vertically into `between` and horizontally back. Only the first round reads
// `from`, so it may be the same texture as `into`, as in `ApplyMotionBlur`. With 0 rounds `into`
// is not drawn at all.
void PostProcessingScriptable::BlurRepeatedly(const SourceTexture& from, const TargetTexture& into, float size, int times) {
    const TargetTexture between = BorrowRenderTarget(into->Width, into->Height);
    for (int i = 0; i < times; ++i) {
        Blur(i == 0 ? from : into, between, {0, size});
        Blur(between, into, {size, 0});
    }
}

void PostProcessingScriptable::PostProcessFrame(const SourceTexture& given) {
    const auto began = std::chrono::steady_clock::now();
    // Releases all targets if the last frame left one unused: a resized window, for example, needs targets of other sizes.
    if (std::ranges::any_of(RenderTargetPool, [](const PooledRenderTarget& spare) { return !spare.IsInUse; }))
        RenderTargetPool.clear();
    // The flags may only be cleared after the check above; cleared before it, they would make
    // every target look unused and empty the pool in each frame.
    for (PooledRenderTarget& spare : RenderTargetPool) spare.IsInUse = false;
    AspectRatio = static_cast<float>(given->Width) / static_cast<float>(given->Height);
    if (m_bIsPaused) AllocateMenuBlurTextures(given->Width, given->Height);
    DrawEffects(m_bMotionBlur ? ApplyMotionBlur(given) : given);
    m_fTimeSpent = std::chrono::duration<float>(std::chrono::steady_clock::now() - began).count();
}
void PostProcessingScriptable::DrawEffects(const SourceTexture& picture) {
    const PostProcessSettings& settings = *m_PPSettings;
    const int width = picture->Width, height = picture->Height;
    // At 1920 by 1080 these are 960 by 540, 480 by 270 and 240 by 135; with high-quality bloom the
    // last is 960 by 540 too. Each is drawn from the one before.
    const TargetTexture half = BorrowRenderTarget(width / 2, height / 2), quarter = BorrowRenderTarget(width / 4, height / 4),
                        bright = settings.m_bHQBloom ? BorrowRenderTarget(width / 2, height / 2)
                                                     : BorrowRenderTarget(width / 8, height / 8);
    Draw(picture, half, "Downsample");
    Draw(half, quarter, "Downsample");
    if (m_bAutoEyeExposure) MeasureBrightness(quarter);
    MaterialFor("Bright").Set("_BloomParams", Vec4(settings.m_fBloomIntensity, settings.m_fBloomThreshold, 0, 0));
    Draw(quarter, bright, "Bright");

    Material& look = MaterialFor("Composite");
    // Must run before `DrawBloomAlone`, which takes the finished `_Bloom` texture from `look`.
    AddBloomAndFlares(bright, {width / 8, height / 8}, look);
    if (settings.m_BloomOnly) return DrawBloomAlone(picture, quarter, look);
    if (HasDepthOfField) {
        look.Set("_DOFTexture", SourceTexture(MakeDepthOfField(half, quarter)));
        const auto camera = Object().Get<Camera>();
        look.Set("_DOFParameter", Vec4(settings.m_fFocusDistance, settings.m_fApature, camera->Near, camera->Far));
    }
    const TargetTexture rays = HasGodRays ? MakeGodRays(picture, half, quarter) : nullptr;
    if (rays) look.Set("_GodRaysOutput", SourceTexture(rays));
    // The god rays count by their texture and not by `HasGodRays`, since `MakeGodRays` returns
    // null when the sun is behind the camera. `_GodRaysOutput` may then still hold an older image,
    // which a share of 0 marks as unused.
    look.Set("_Shares", Vec4(HasBloom, HasLensFlares, rays != nullptr, HasLensDirt ? settings.m_fLensDirtMultiplier : 0));
    SetCompositeUniforms(look);
    if (m_bIsPaused)
        CopyFrameForPageBackgrounds(picture, look);
    else
        FullScreenPass::Draw(picture, nullptr, look);
    // This frame's adapted brightness becomes the starting point of the next. The swap must follow
    // the drawing, because the composite reads `m_AdaptLuminanceRT`.
    if (m_bAutoEyeExposure) std::swap(m_AdaptLuminanceRT, m_PrevLuminanceRT);
}
void PostProcessingScriptable::AddBloomAndFlares(const TargetTexture& bright, std::pair<int, int> small, Material& look) {
    if (HasBloom) {
        const TargetTexture glow = MakeBloom(bright);
        look.Set("_Bloom", SourceTexture(glow));
        if (HasLensDirt) {
            const TargetTexture wide = BorrowRenderTarget(small.first, small.second);
            BlurRepeatedly(glow, wide, m_PPSettings->m_fLensDirtExtent, 1);
            look.Set("_LensBlur", SourceTexture(wide));
            look.Set("_LensDirt", m_LensDirtTexture);
        }
    }
    if (HasLensFlares) look.Set("_LensFlare", SourceTexture(MakeLensFlares(bright)));
}
void PostProcessingScriptable::DrawBloomAlone(const SourceTexture& picture, const TargetTexture& quarter, const Material& look) {
    const TargetTexture soft = BorrowRenderTarget(picture->Width / 4, picture->Height / 4);
    BlurRepeatedly(quarter, soft, 4, 2);
    Material& plain = MaterialFor("CompositeBloomOnly");
    if (HasBloom) plain.Set("_Bloom", *look.Find("_Bloom"));
    plain.Set("_RTFullBlur", SourceTexture(soft));
    plain.Set("_Shares", Vec4(HasBloom, 0, 0, 0));
    FullScreenPass::Draw(picture, nullptr, plain);
}
void PostProcessingScriptable::SetCompositeUniforms(Material& look) const {
    const PostProcessSettings& settings = *m_PPSettings;
    if (m_LUT) look.Set("_LUTexture", m_LUT);
    if (m_bAutoEyeExposure) look.Set("_AdaptLuminance", SourceTexture(m_AdaptLuminanceRT));
    look.Set("_Extras", Vec4(settings.m_bDOF, m_LUT ? settings.m_fColorGradingMult : 0, m_bAutoEyeExposure, 0));
    look.Set("_LensFlareColor", settings.m_cLensFlareColor);
    // The setting is an exponent: 2 gives the neutral factor exp(0) = 1, 3 gives about 2.72 and 1
    // about 0.37.
    look.Set("_Exposure", std::exp(settings.m_fExposure - NeutralExposure));
    look.Set("_Brightness", settings.m_fBrightness);
    look.Set("_Contrast", settings.m_fContrast);
    look.Set("_Saturation", settings.m_fSaturation);
    look.Set("_AberrationAmt", settings.m_Aberration);
    look.Set("_MotionBlurAmt", std::isnan(m_MotionBlurAmt) ? 0.0f : m_MotionBlurAmt);
}

// Motion blur follows the camera's own movement only. A cut to another camera position gets none.
PostProcessingScriptable::TargetTexture PostProcessingScriptable::ApplyMotionBlur(const SourceTexture& picture) {
    // The camera has cut if it moved more than `farthest` metres, or if the cosine of its turn is below `widest`.
    constexpr float farthest = 3, widest = 0.96f;
    // A cosine of 0.96 is an angle of about 16 degrees between two frames, provided both
    // directions have length 1.
    const bool isJump = glm::distance(CurrentCameraView.Position, PreviousCameraView.Position) > farthest ||
                        glm::dot(CurrentCameraView.Direction, PreviousCameraView.Direction) < widest;
    const TargetTexture way = BorrowRenderTarget(picture->Width / 4, picture->Height / 4),
                        moved = BorrowRenderTarget(picture->Width, picture->Height);
    // The matrix leads from the current clip space back into the world and on into the previous
    // clip space. After a cut the identity makes both positions equal, so no movement is seen.
    MaterialFor("Velocity")
        .Set("_ToPrevViewProjCombined", isJump ? Mat4(1) : PreviousCameraView.Clip * glm::inverse(CurrentCameraView.Clip));
    Draw(picture, way, "Velocity");
    BlurRepeatedly(way, way, 10, 2);
    Material& look = MaterialFor("Motion");
    look.Set("_VelocityBuffer", SourceTexture(way));
    // Movement per frame shrinks as the frame rate rises, so it is scaled by that rate over 15: 4
    // at 60 frames a second, 2 at 30. Streaks thus keep their length at equal camera speed. The
    // limit of a millisecond avoids dividing by zero.
    look.Set("_VelocityScale", 1 / (std::max(Time::RealDelta(), 0.001f) * 15));
    FullScreenPass::Draw(picture, moved, look);
    return moved;
}

PostProcessingScriptable::TargetTexture PostProcessingScriptable::MakeBloom(const TargetTexture& bright) {
    const PostProcessSettings& settings = *m_PPSettings;
    if (!settings.m_bHQBloom) {
        const TargetTexture glow = BorrowRenderTarget(bright->Width, bright->Height);
        BlurRepeatedly(bright, glow, settings.m_fBloomBlurSize, settings.m_iBloomIterations);
        return glow;
    }
    // Each level blurs the one before it, so the glow widens while the square targets shrink: from
    // a `bright` 960 pixels wide, the sides are 960, 480, 320 and 240. The first level is the
    // source of the `BloomLevels` pass, the others are passed as `_BloomHQ2` to `_BloomHQ4`.
    std::array<TargetTexture, 4> levels;
    for (int i = 0; i < 4; ++i) {
        const int side = bright->Width / (i + 1);
        const auto level = static_cast<size_t>(i);
        levels[level] = BorrowRenderTarget(side, side);
        BlurRepeatedly(i == 0 ? bright : levels[level - 1], levels[level], settings.m_fBloomBlurSizes[i],
                       settings.m_iBloomIterations);
    }
    Material& look = MaterialFor("BloomLevels");
    for (size_t i = 1; i < 4; ++i) look.Set("_BloomHQ" + std::to_string(i + 1), SourceTexture(levels[i]));
    look.Set("_BloomHQInt", settings.m_fBloomIntensities);
    const TargetTexture glow = BorrowRenderTarget(bright->Width, bright->Height);
    FullScreenPass::Draw(levels[0], glow, look);
    return glow;
}
// Lens flares are horizontal streaks from bright points.
PostProcessingScriptable::TargetTexture PostProcessingScriptable::MakeLensFlares(const TargetTexture& bright) {
    const TargetTexture between = BorrowRenderTarget(bright->Width, bright->Height),
                        streaks = BorrowRenderTarget(bright->Width, bright->Height);
    for (int i = 0; i < m_PPSettings->m_iLensFlareInterations; ++i) {
        // Both passes blur along x only, and each round reaches further: with a flare size of 1
        // the steps are 5, 7.5 and 10.
        const Vec2 step((static_cast<float>(i) * 0.5f + 1) * m_PPSettings->m_fLensFlareSize * 5, 0);
        Blur(i == 0 ? bright : streaks, between, step);
        Blur(between, streaks, step);
    }
    return streaks;
}

// Depth of field with bokeh: a blur along three directions turns points of light into hexagons, as in a camera's lens.
PostProcessingScriptable::TargetTexture PostProcessingScriptable::MakeDepthOfField(const TargetTexture& half,
                                                                                   const TargetTexture& quarter) {
    const PostProcessSettings& settings = *m_PPSettings;
    const TargetTexture& size = settings.m_bBokeh ? half : quarter;
    const TargetTexture unsharp = BorrowRenderTarget(size->Width, size->Height);
    // A paused frame takes the bokeh path even if `m_bBokeh` is off, though then on targets of
    // quarter size.
    if (!settings.m_bBokeh && !m_bIsPaused) {
        BlurRepeatedly(quarter, unsharp, settings.m_fBokehSize, 2);
        return unsharp;
    }
    const auto camera = Object().Get<Camera>();
    // During a pause the focus is fixed at 0.044 of the far distance, for example 44 of 1000.
    // `CopyFrameForPageBackgrounds` composites with the same two numbers, so change them together.
    const Vec2 focus = m_bIsPaused ? Vec2(0.044f, 500) : Vec2(settings.m_fFocusDistance, settings.m_fApature);
    MaterialFor("BokehStart").Set("_DOFParameter", Vec4(focus, camera->Near, camera->Far));
    Draw(half, unsharp, "BokehStart");
    // Here the vertical step is multiplied by the aspect ratio, which makes both equally long in
    // pixels: a size of 1.2 gives 4.5 pixels each way at 1920 by 1080.
    const Vec4 steps(settings.m_fBokehSize / ReferenceScreenHeight, settings.m_fBokehSize / (ReferenceScreenHeight / AspectRatio),
                     0, 1);
    const TargetTexture upright = BorrowRenderTarget(size->Width, size->Height),
                        slanted = BorrowRenderTarget(size->Width, size->Height);
    for (const char* shader : {"BokehUp", "BokehDown", "BokehEnd"}) MaterialFor(shader).Set("_DOFParameter", steps);
    // `BokehDown` reads both `unsharp` and `upright`, so `unsharp` must not be overwritten before
    // the last pass, which needs only `slanted` and `upright`.
    Draw(unsharp, upright, "BokehUp");
    for (const char* shader : {"BokehDown", "BokehEnd"}) MaterialFor(shader).Set("_VertBlurRT", SourceTexture(upright));
    Draw(unsharp, slanted, "BokehDown");
    Draw(slanted, unsharp, "BokehEnd");
    return unsharp;
}

PostProcessingScriptable::TargetTexture
PostProcessingScriptable::MakeGodRays(const SourceTexture& picture, const TargetTexture& half, const TargetTexture& quarter) {
    const auto camera = Object().Get<Camera>();
    if (!m_tSun || !camera) return nullptr;
    constexpr float faraway = 5000;
    // Only the light's rotation is used, so the sun is placed 5000 units against the direction in
    // which it shines. The projected point tells both shaders where the light is on the screen.
    const Vec3 sun = camera->ToViewport(m_tSun->Rotation() * Vec3(0, 0, -faraway));
    if (sun.z <= 0) return nullptr; // the sun is behind the camera
    const PostProcessSettings& settings = *m_PPSettings;
    using enum PostProcessSettings_EQuality;
    const SourceTexture from = settings.m_GodRaysQuality == High ? picture : settings.m_GodRaysQuality == Medium ? half : quarter;
    const TargetTexture mask = BorrowRenderTarget(from->Width, from->Height),
                        rays = BorrowRenderTarget(from->Width, from->Height);
    const Vec4 place(sun.x, sun.y, sun.z, 0);
    MaterialFor("RaysMask").Set("_ScreenLightPos", place);
    Draw(from, mask, "RaysMask");
    Material& look = MaterialFor("Rays");
    look.Set("_ScreenLightPos", place);
    const auto draw = [&](const TargetTexture& by, const TargetTexture& into, float density) {
        look.Set("_GodRaysParams", Vec4(settings.m_fGodRaysExposure, 0, settings.m_fWeight, density));
        FullScreenPass::Draw(by, into, look);
    };
    // The passes alternate between the two textures, each working on the previous result, and an
    // odd number of them ends in `rays`. `mask` is overwritten on the way. The default densities
    // are 0.29, 0.435 and 0.435.
    draw(mask, rays, settings.m_fDensity);
    draw(rays, mask, settings.m_fDensity * 1.5f);
    draw(mask, rays, settings.m_fDensity * 1.5f);
    return rays;
}

// The image shrinks step by step to one pixel in `m_CurrLuminanceRT`, which `Adapt` combines with
// last frame's value. The luminance textures are not borrowed, because the previous brightness
// must outlive the frame.
void PostProcessingScriptable::MeasureBrightness(const TargetTexture& quarter) {
    const bool isFirst = m_tempLumRt.empty();
    if (isFirst) {
        for (const int size : LuminanceSizes(quarter->Width * 4, quarter->Height * 4))
            m_tempLumRt.push_back(Texture::RenderTarget(size, size));
        for (TargetTexture* single : {&m_CurrLuminanceRT, &m_PrevLuminanceRT, &m_AdaptLuminanceRT})
            *single = Texture::RenderTarget(1, 1);
    }
    const TargetTexture small = BorrowRenderTarget(quarter->Width / 4, quarter->Height / 4);
    Draw(quarter, small, "Downsample");
    Draw(small, m_tempLumRt.front(), "Luminance");
    for (size_t i = 1; i < m_tempLumRt.size(); ++i) Draw(m_tempLumRt[i - 1], m_tempLumRt[i], "Downsample");
    Draw(m_tempLumRt.back(), m_CurrLuminanceRT, "Downsample");
    Material& look = MaterialFor("Adapt");
    look.Set("_LastLuminance", SourceTexture(m_PrevLuminanceRT));
    // the first frame adapts at once, because there is no earlier brightness to start from
    look.Set("_fDT", isFirst ? 1000 : Time::RealDelta());
    FullScreenPass::Draw(m_CurrLuminanceRT, m_AdaptLuminanceRT, look);
}

void PostProcessingScriptable::AllocateMenuBlurTextures(int width, int height) {
    if (m_CurrRT && m_CurrRT->Width == width && m_CurrRT->Height == height) return;
    m_CurrRT = Texture::RenderTarget(width, height);
    m_BlurCurrRT = Texture::RenderTarget(std::max(width / 2, 1), std::max(height / 2, 1));
    // Shaders find the textures by these global names, so new ones must be published at once;
    // otherwise the old ones would stay in use.
    RenderingSettings::SetGlobalShaderValue(m_PPSettings->m_GrabTextureName, SourceTexture(m_CurrRT));
    RenderingSettings::SetGlobalShaderValue(m_PPSettings->m_GrabTextureBlurredName, SourceTexture(m_BlurCurrRT));
}
// Composites the frame twice: without depth of field into `m_CurrRT`, then with it into the
// half-size `m_BlurCurrRT`, which is blurred further. The first value of `_Extras` is the switch.
// `_Extras` and `_DOFParameter` must be on `look` before the call, because they are read back
// here.
void PostProcessingScriptable::CopyFrameForPageBackgrounds(const SourceTexture& picture, Material& look) {
    const Vec4 extras = std::get<Vec4>(*look.Find("_Extras")), focus = std::get<Vec4>(*look.Find("_DOFParameter"));
    look.Set("_Extras", Vec4(0, extras.y, extras.z, 0));
    FullScreenPass::Draw(picture, m_CurrRT, look);
    look.Set("_Extras", Vec4(1, extras.y, extras.z, 0));
    look.Set("_DOFParameter", Vec4(0.044f, 500, focus.z, focus.w));
    FullScreenPass::Draw(picture, m_BlurCurrRT, look);
    const int side = m_CurrRT->Width / 2;
    const TargetTexture square = BorrowRenderTarget(side, side);
    for (int i = 0; i < 2; ++i) {
        Blur(m_BlurCurrRT, square, {0, 2});
        Blur(square, m_BlurCurrRT, {2, 0});
    }
    // `m_CurrRT` already holds the finished colours, so it is only copied; another composite would
    // apply the grading twice. The shader is not from the settings' folder, so `MaterialFor`
    // cannot supply it.
    static Material plain("FullScreen");
    FullScreenPass::Draw(m_CurrRT, nullptr, plain);
}
