// Shadow maps of the sun, side by side in one depth texture. Unless the game defines its own there are two: a fine one for the
// nearest characters and a coarse one for the rest.
#include <epoxy/gl.h>

#include "platform/rendering/FrameState.h"
#include "platform/rendering/Rendering.h"

namespace {
constexpr float Tall = 8; // metres from the centre to a corner: larger objects count as buildings
uint32_t Picture = 0, Target = 0;
int MadeWidth = 0, MadeHeight = 0;

struct Flat { // a rectangle in the plane across the sunlight, in metres
    Vec2 Least{1e9f}, Most{-1e9f};
    void Add(Vec2 point) {
        Least = glm::min(Least, point);
        Most = glm::max(Most, point);
    }
    void Add(const Flat& other) {
        Add(other.Least);
        Add(other.Most);
    }
    Flat Common(const Flat& other) const { return {glm::max(Least, other.Least), glm::min(Most, other.Most)}; }
    bool IsEmpty() const { return Least.x >= Most.x || Least.y >= Most.y; }
};

void Prepare(int width, int height) {
    if (!Picture) glGenTextures(1, &Picture);
    if (!Target) glGenFramebuffers(1, &Target);
    if (width != MadeWidth || height != MadeHeight) {
        MadeWidth = width;
        MadeHeight = height;
        for (ShadowMap& map : Scenery::Shadows) map.IsDue |= map.IsDrawn;
        glActiveTexture(GL_TEXTURE1);
        glBindTexture(GL_TEXTURE_2D, Picture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, width, height, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, nullptr);
        for (const auto& [what, value] : {std::pair(GL_TEXTURE_MIN_FILTER, GL_LINEAR),
                                          {GL_TEXTURE_MAG_FILTER, GL_LINEAR},
                                          {GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE},
                                          {GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE},
                                          {GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE},
                                          {GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL}})
            glTexParameteri(GL_TEXTURE_2D, static_cast<uint32_t>(what), value);
        glBindFramebuffer(GL_FRAMEBUFFER, Target);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, Picture, 0);
        const GLenum none = GL_NONE;
        glDrawBuffers(1, &none);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, Target);
}

// Places the game's own shadow maps side by side in the depth texture.
void PlaceShadows() {
    int width = 0, height = 0;
    const auto isThere = [](const ShadowMap& map) { return map.IsDue || map.IsDrawn; };
    for (const ShadowMap& map : Scenery::Shadows) {
        // unused maps take no memory: most phones only use the map of the ground, and each map needs 17 MB
        if (!isThere(map)) continue;
        width += map.Size;
        height = std::max(height, map.Size);
    }
    Prepare(std::max(width, 1), std::max(height, 1));
    int left = 0;
    const size_t count = std::min(Scenery::Shadows.size(), Frame.ShadowPlaces.size());
    for (size_t i = 0; i < count; ++i) {
        const ShadowMap& map = Scenery::Shadows[i];
        // its length is that of one metre in the map, whose coordinates go from -1 to 1
        const Vec3 across(glm::transpose(map.Place)[0]);
        const int size = isThere(map) ? map.Size : 0;
        Frame.ShadowPlaces[i] = map.Place;
        Frame.ShadowAreas[i] = Vec4(left, 0, size, 2 / (std::max(glm::length(across), 1e-6f) * static_cast<float>(map.Size)));
        if (map.IsStill) Frame.ShadowOfStill.x = static_cast<float>(i);
        left += size;
    }
    Frame.SunDirection.w = static_cast<float>(count);
}
} // namespace

uint32_t ShadowPicture() {
    if (!Picture) Prepare(1, 1); // shaders that declare shadow maps need a texture even if no shadow is drawn
    return Picture;
}

namespace {
struct Sun { // the scene as the sun sees it: x and y go across its light, z along it
    Quat Back = glm::inverse(LookRotation(-Vec3(Frame.SunDirection)));
    glm::mat3 Turn = glm::mat3_cast(Back);
    glm::mat3 Sizes{glm::abs(Turn[0]), glm::abs(Turn[1]), glm::abs(Turn[2])};
    Flat See(const Graphics::Item& item) const {
        const Vec3 centre = Turn * item.Centre, half = Sizes * item.Half;
        return Flat{Vec2(centre - half), Vec2(centre + half)};
    }
};

struct Eye { // the camera for which the shadow maps are placed
    Vec3 Place, Forward;
    Mat4 FromClip = glm::inverse(Frame.ViewProjection);
    explicit Eye(const Camera& camera) : Place(camera.Object().Position()), Forward(camera.Object().Rotation() * Vec3(0, 0, 1)) {}
    // The part of the camera's view between two distances, projected along the sunlight.
    Flat Slice(const Sun& sun, float from, float to) const {
        Flat area;
        for (int i = 0; i < 4; ++i) {
            const Vec4 far = FromClip * Vec4(i & 1 ? 1 : -1, i & 2 ? 1 : -1, 1, 1);
            const Vec3 ray = Vec3(far) / far.w - Place;
            for (const float way : {from, to}) area.Add(Vec2(sun.Turn * (Place + ray * (way / glm::dot(ray, Forward)))));
        }
        return area;
    }
};

struct Casting { // how far all shadow casters reach along the sunlight, and how far the nearest character is from the camera
    float Lowest = 1e9f, Highest = -1e9f, Nearest = Scenery::ShadowFar;
    Casting(const Sun& sun, const Eye& eye) {
        for (const Graphics::Item& item : Items) {
            if (!item.Shown->CastsShadows) continue;
            const float depth = (sun.Turn * item.Centre).z, reach = (sun.Sizes * item.Half).z;
            Lowest = std::min(Lowest, depth - reach);
            Highest = std::max(Highest, depth + reach);
            if (glm::length(item.Half) < Tall && IsInFrustum(Frame.ViewProjection, item.Centre, item.Half))
                Nearest = std::min(Nearest, glm::dot(item.Centre - eye.Place, eye.Forward) - glm::length(item.Half));
        }
        Nearest = std::max(Nearest, 0.1f);
    }
};

// Fits a shadow map to an area. Its size changes in steps and its position by whole pixels, so that the edges of shadows do not
// flicker while the camera moves.
void PlaceMap(size_t map, int size, const Flat& area, const Sun& sun, const Casting& casting) {
    const Vec2 span = area.Most - area.Least + Vec2(0.2f);
    const float side = std::exp2(std::ceil(std::log2(std::max(span.x, span.y)) * 3) / 3),
                grain = side / static_cast<float>(size - 8);
    const Vec2 middle = glm::floor((area.Least + area.Most) * 0.5f / grain) * grain;
    const float half = grain * static_cast<float>(size) / 2, depth = std::max(casting.Highest - casting.Lowest, 1.0f) * 0.5f + 60;
    Mat4 view = glm::mat4_cast(sun.Back);
    view[3] = Vec4(-middle, -(casting.Lowest + casting.Highest) * 0.5f, 1);
    Mat4 projection(1);
    projection[0][0] = projection[1][1] = 1 / half;
    projection[2][2] = 1 / depth;
    Frame.ShadowPlaces[map] = projection * view;
    Frame.ShadowAreas[map] = {size * static_cast<int>(map), 0, size, grain};
}
} // namespace

void FitShadows(const Camera& camera) {
    Frame.ShadowOfStill = Vec4(-1);
    if (!Scenery::Shadows.empty()) return PlaceShadows();
    const Sun sun;
    const Eye eye(camera);
    const Casting casting(sun, eye);
    if (casting.Lowest > casting.Highest) return;
    const size_t maps = Scenery::Quality() >= 3 ? 2 : 1;
    const int size = Scenery::Quality() >= 5 ? 2048 : 1024;
    Prepare(size * static_cast<int>(maps), size);
    // The fine map begins at the nearest character, because a distant camera with a narrow field of view needs detail there.
    const float split = std::min(casting.Nearest + Scenery::ShadowNear, Scenery::ShadowFar);
    bool isAny = false;
    for (size_t map = 0; map < maps; ++map) {
        const bool isFine = map == 0 && maps == 2;
        const Flat seen =
            eye.Slice(sun, map == 0 ? casting.Nearest : split, isFine ? split : std::max(Scenery::ShadowFar, split + 1));
        Flat cast;
        for (const Graphics::Item& item : Items) {
            if (!item.Shown->CastsShadows || (isFine && glm::length(item.Half) >= Tall)) continue;
            const Flat area = sun.See(item).Common(seen);
            if (!area.IsEmpty()) cast.Add(area);
        }
        Frame.ShadowAreas[map] = Vec4(0);
        if (cast.IsEmpty()) continue;
        isAny = true;
        PlaceMap(map, size, cast, sun, casting);
    }
    Frame.SunDirection.w = isAny ? static_cast<float>(maps) : 0;
}
