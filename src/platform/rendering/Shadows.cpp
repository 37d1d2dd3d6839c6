// Shadow maps of the sun, side by side in one depth texture. Unless the game defines its own there are two: a fine one for the
// nearest characters and a coarse one for the rest.
#include <epoxy/gl.h>

#include "platform/rendering/FrameState.h"
#include "platform/rendering/Rendering.h"

namespace {
constexpr float MinHalfSizeOfBuildings = 8; // metres from the centre to a corner: larger objects count as buildings
uint32_t ShadowDepthTexture = 0, ShadowFramebuffer = 0;
int ShadowTextureWidth = 0, ShadowTextureHeight = 0;

struct LightSpaceRect { // in metres, in a plane at right angles to the sunlight
    Vec2 Min{1e9f}, Max{-1e9f};
    void Add(Vec2 point) {
        Min = glm::min(Min, point);
        Max = glm::max(Max, point);
    }
    void Add(const LightSpaceRect& other) {
        Add(other.Min);
        Add(other.Max);
    }
    LightSpaceRect Intersection(const LightSpaceRect& other) const {
        return {glm::max(Min, other.Min), glm::min(Max, other.Max)};
    }
    bool IsEmpty() const { return Min.x >= Max.x || Min.y >= Max.y; }
};

void ResizeShadowTexture(int width, int height) {
    if (!ShadowDepthTexture) glGenTextures(1, &ShadowDepthTexture);
    if (!ShadowFramebuffer) glGenFramebuffers(1, &ShadowFramebuffer);
    if (width != ShadowTextureWidth || height != ShadowTextureHeight) {
        ShadowTextureWidth = width;
        ShadowTextureHeight = height;
        for (ShadowMap& map : RenderingSettings::ShadowMaps) map.NeedsShadowMapRedraw |= map.IsShadowMapRendered;
        glActiveTexture(GL_TEXTURE1);
        glBindTexture(GL_TEXTURE_2D, ShadowDepthTexture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, width, height, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, nullptr);
        for (const auto& [what, value] : {std::pair(GL_TEXTURE_MIN_FILTER, GL_LINEAR),
                                          {GL_TEXTURE_MAG_FILTER, GL_LINEAR},
                                          {GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE},
                                          {GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE},
                                          {GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE},
                                          {GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL}})
            glTexParameteri(GL_TEXTURE_2D, static_cast<uint32_t>(what), value);
        glBindFramebuffer(GL_FRAMEBUFFER, ShadowFramebuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, ShadowDepthTexture, 0);
        const GLenum none = GL_NONE;
        glDrawBuffers(1, &none);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, ShadowFramebuffer);
}

// Places the shadow maps that the game has defined in `RenderingSettings` side by side in the depth texture.
void PackGameDefinedShadowMaps() {
    int width = 0, height = 0;
    const auto isThere = [](const ShadowMap& map) { return map.NeedsShadowMapRedraw || map.IsShadowMapRendered; };
    for (const ShadowMap& map : RenderingSettings::ShadowMaps) {
        // unused maps take no memory: most phones only use the map of the ground, and each map needs 17 MB
        if (!isThere(map)) continue;
        width += map.Size;
        height = std::max(height, map.Size);
    }
    ResizeShadowTexture(std::max(width, 1), std::max(height, 1));
    int left = 0;
    const size_t count = std::min(RenderingSettings::ShadowMaps.size(), FrameUniforms.WorldToShadowMaps.size());
    for (size_t i = 0; i < count; ++i) {
        const ShadowMap& map = RenderingSettings::ShadowMaps[i];
        // This vector's length tells how long a metre is in the map, whose coordinates go from -1 to 1.
        const Vec3 across(glm::transpose(map.WorldToShadowMap)[0]);
        const int size = isThere(map) ? map.Size : 0;
        FrameUniforms.WorldToShadowMaps[i] = map.WorldToShadowMap;
        FrameUniforms.ShadowMapAreas[i] =
            Vec4(left, 0, size, 2 / (std::max(glm::length(across), 1e-6f) * static_cast<float>(map.Size)));
        if (map.HasOnlyStaticShadowCasters) FrameUniforms.StaticShadowMapIndex.x = static_cast<float>(i);
        left += size;
    }
    FrameUniforms.SunDirection.w = static_cast<float>(count);
}
} // namespace

uint32_t ShadowTexture() {
    if (!ShadowDepthTexture)
        ResizeShadowTexture(1, 1); // shaders that declare shadow maps need a texture even if no shadow is drawn
    return ShadowDepthTexture;
}

namespace {
struct SunView { // the scene as the sun sees it: x and y go across its light, z along it
    Quat WorldToSun = glm::inverse(LookRotation(-Vec3(FrameUniforms.SunDirection)));
    glm::mat3 Rotation = glm::mat3_cast(WorldToSun);
    glm::mat3 AbsoluteValuesOfRotation{glm::abs(Rotation[0]), glm::abs(Rotation[1]), glm::abs(Rotation[2])};
    LightSpaceRect Project(const Graphics::Item& item) const {
        const Vec3 centre = Rotation * item.Centre, half = AbsoluteValuesOfRotation * item.HalfSize;
        return LightSpaceRect{Vec2(centre - half), Vec2(centre + half)};
    }
};

struct CameraView { // the camera for which the shadow maps are placed
    Vec3 Position, Forward;
    Mat4 ClipToWorld = glm::inverse(FrameUniforms.ViewProjection);
    explicit CameraView(const Camera& camera)
        : Position(camera.Object().Position()), Forward(camera.Object().Rotation() * Vec3(0, 0, 1)) {}
    // The part of the camera's view between two distances, projected along the sunlight.
    LightSpaceRect ProjectFrustumSlice(const SunView& sun, float from, float to) const {
        LightSpaceRect area;
        for (int i = 0; i < 4; ++i) {
            const Vec4 far = ClipToWorld * Vec4(i & 1 ? 1 : -1, i & 2 ? 1 : -1, 1, 1);
            const Vec3 ray = Vec3(far) / far.w - Position;
            for (const float way : {from, to}) area.Add(Vec2(sun.Rotation * (Position + ray * (way / glm::dot(ray, Forward)))));
        }
        return area;
    }
};

// The range of all shadow casters along the sunlight, and the distance of the nearest character from the camera.
struct ShadowCasterRange {
    float LowestDepth = 1e9f, Highest = -1e9f, Nearest = RenderingSettings::MaxShadowDistance;
    ShadowCasterRange(const SunView& sun, const CameraView& eye) {
        for (const Graphics::Item& item : Items) {
            if (!item.Owner->CastsShadows) continue;
            const float depth = (sun.Rotation * item.Centre).z, reach = (sun.AbsoluteValuesOfRotation * item.HalfSize).z;
            LowestDepth = std::min(LowestDepth, depth - reach);
            Highest = std::max(Highest, depth + reach);
            if (glm::length(item.HalfSize) < MinHalfSizeOfBuildings &&
                IsInFrustum(FrameUniforms.ViewProjection, item.Centre, item.HalfSize))
                Nearest = std::min(Nearest, glm::dot(item.Centre - eye.Position, eye.Forward) - glm::length(item.HalfSize));
        }
        Nearest = std::max(Nearest, 0.1f);
    }
};

// Fits a shadow map to an area. Its size changes in steps and its position by whole pixels, so that the edges of shadows do not
// flicker while the camera moves.
void FitShadowMapToArea(size_t map, int size, const LightSpaceRect& area, const SunView& sun, const ShadowCasterRange& casting) {
    const Vec2 span = area.Max - area.Min + Vec2(0.2f);
    const float side = std::exp2(std::ceil(std::log2(std::max(span.x, span.y)) * 3) / 3),
                grain = side / static_cast<float>(size - 8);
    const Vec2 middle = glm::floor((area.Min + area.Max) * 0.5f / grain) * grain;
    const float half = grain * static_cast<float>(size) / 2,
                depth = std::max(casting.Highest - casting.LowestDepth, 1.0f) * 0.5f + 60;
    Mat4 view = glm::mat4_cast(sun.WorldToSun);
    view[3] = Vec4(-middle, -(casting.LowestDepth + casting.Highest) * 0.5f, 1);
    Mat4 projection(1);
    projection[0][0] = projection[1][1] = 1 / half;
    projection[2][2] = 1 / depth;
    FrameUniforms.WorldToShadowMaps[map] = projection * view;
    FrameUniforms.ShadowMapAreas[map] = {size * static_cast<int>(map), 0, size, grain};
}
} // namespace

void PlaceShadowMaps(const Camera& camera) {
    FrameUniforms.StaticShadowMapIndex = Vec4(-1);
    if (!RenderingSettings::ShadowMaps.empty()) return PackGameDefinedShadowMaps();
    const SunView sun;
    const CameraView eye(camera);
    const ShadowCasterRange casting(sun, eye);
    if (casting.LowestDepth > casting.Highest) return;
    const size_t maps = RenderingSettings::Quality() >= 3 ? 2 : 1;
    const int size = RenderingSettings::Quality() >= 5 ? 2048 : 1024;
    ResizeShadowTexture(size * static_cast<int>(maps), size);
    // The fine map begins at the nearest character, because a distant camera with a narrow field of view needs detail there.
    const float split = std::min(casting.Nearest + RenderingSettings::FineShadowDistance, RenderingSettings::MaxShadowDistance);
    bool isAny = false;
    for (size_t map = 0; map < maps; ++map) {
        const bool isFine = map == 0 && maps == 2;
        const LightSpaceRect seen = eye.ProjectFrustumSlice(
            sun, map == 0 ? casting.Nearest : split, isFine ? split : std::max(RenderingSettings::MaxShadowDistance, split + 1));
        LightSpaceRect cast;
        for (const Graphics::Item& item : Items) {
            if (!item.Owner->CastsShadows || (isFine && glm::length(item.HalfSize) >= MinHalfSizeOfBuildings)) continue;
            const LightSpaceRect area = sun.Project(item).Intersection(seen);
            if (!area.IsEmpty()) cast.Add(area);
        }
        FrameUniforms.ShadowMapAreas[map] = Vec4(0);
        if (cast.IsEmpty()) continue;
        isAny = true;
        FitShadowMapToArea(map, size, cast, sun, casting);
    }
    FrameUniforms.SunDirection.w = isAny ? static_cast<float>(maps) : 0;
}
