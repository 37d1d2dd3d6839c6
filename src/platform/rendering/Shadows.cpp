// Maps from the sun's view, side by side in one picture. Unless the game places them there are two: a fine one for what stands
// nearest and one for the rest.
#include <epoxy/gl.h>

#include "platform/rendering/FrameState.h"
#include "platform/rendering/Rendering.h"

namespace {
constexpr float Tall = 8; // metres: what is larger is a building
uint32_t Picture = 0, Target = 0;
int MadeWidth = 0, MadeHeight = 0;

struct Flat { // a rectangle as the sun sees it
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

// Where the game's own maps lie.
void PlaceShadows() {
    int width = 0, height = 0;
    for (const ShadowMap& map : Scenery::Shadows) {
        width += map.Size;
        height = std::max(height, map.Size);
    }
    Prepare(width, height);
    int left = 0;
    const size_t count = std::min(Scenery::Shadows.size(), Frame.ShadowPlaces.size());
    for (size_t i = 0; i < count; ++i) {
        const ShadowMap& map = Scenery::Shadows[i];
        const Vec3 across(glm::transpose(map.Place)[0]); // a metre's share of half the map
        const bool isThere = map.IsDue || map.IsDrawn;
        Frame.ShadowPlaces[i] = map.Place;
        Frame.ShadowAreas[i] = Vec4(left, 0, isThere ? map.Size : 0, 2 / (std::max(glm::length(across), 1e-6f) * static_cast<float>(map.Size)));
        if (map.IsStill) Frame.ShadowOfStill.x = static_cast<float>(i);
        left += map.Size;
    }
    Frame.SunDirection.w = static_cast<float>(count);
}
} // namespace

uint32_t ShadowPicture() {
    if (!Picture) Prepare(1, 1); // a shader that asks for one must find one
    return Picture;
}

void FitShadows(const Camera& camera) {
    Frame.ShadowOfStill = Vec4(-1);
    if (!Scenery::Shadows.empty()) return PlaceShadows();
    const int maps = Scenery::Quality() >= 3 ? 2 : 1, size = Scenery::Quality() >= 5 ? 2048 : 1024;
    const Vec3 eye = camera.Object().Position(), forward = camera.Object().Rotation() * Vec3(0, 0, 1);
    const Quat back = glm::inverse(LookRotation(-Vec3(Frame.SunDirection)));
    const glm::mat3 toSun = glm::mat3_cast(back);
    const glm::mat3 sizes{glm::abs(toSun[0]), glm::abs(toSun[1]), glm::abs(toSun[2])};
    const auto seenBySun = [&](const Graphics::Item& item) {
        const Vec3 centre = toSun * item.Centre, half = sizes * item.Half;
        return Flat{Vec2(centre - half), Vec2(centre + half)};
    };
    const Mat4 fromClip = glm::inverse(Frame.ViewProjection);
    // What the camera sees between two distances, flattened by the sun.
    const auto slice = [&](float from, float to) {
        Flat area;
        for (int i = 0; i < 4; ++i) {
            const Vec4 far = fromClip * Vec4(i & 1 ? 1 : -1, i & 2 ? 1 : -1, 1, 1);
            const Vec3 ray = Vec3(far) / far.w - eye;
            for (const float way : {from, to}) area.Add(Vec2(toSun * (eye + ray * (way / glm::dot(ray, forward)))));
        }
        return area;
    };
    // The fine map begins where the nearest person stands: a camera far off with a long lens needs it there.
    float nearest = Scenery::ShadowFar, lowest = 1e9f, highest = -1e9f;
    for (const Graphics::Item& item : Items) {
        if (!item.Shown->CastsShadows) continue;
        const float depth = (toSun * item.Centre).z, reach = (sizes * item.Half).z;
        lowest = std::min(lowest, depth - reach);
        highest = std::max(highest, depth + reach);
        if (glm::length(item.Half) < Tall && IsSeen(Frame.ViewProjection, item.Centre, item.Half))
            nearest = std::min(nearest, glm::dot(item.Centre - eye, forward) - glm::length(item.Half));
    }
    if (lowest > highest) return;
    nearest = std::max(nearest, 0.1f);
    const float split = std::min(nearest + Scenery::ShadowNear, Scenery::ShadowFar);
    Prepare(size * maps, size);
    bool isAny = false;
    for (int map = 0; map < maps; ++map) {
        const Flat seen =
            slice(map == 0 ? nearest : split, maps == 2 && map == 0 ? split : std::max(Scenery::ShadowFar, split + 1));
        Flat cast;
        for (const Graphics::Item& item : Items) {
            if (!item.Shown->CastsShadows || (map == 0 && maps == 2 && glm::length(item.Half) >= Tall)) continue;
            const Flat area = seenBySun(item).Common(seen);
            if (!area.IsEmpty()) cast.Add(area);
        }
        const size_t place = static_cast<size_t>(map);
        Frame.ShadowAreas[place] = Vec4(0);
        if (cast.IsEmpty()) continue;
        isAny = true;
        // Its size changes in steps and its place by whole pixels, so that edges stand still.
        const Vec2 span = cast.Most - cast.Least + Vec2(0.2f);
        const float side = std::exp2(std::ceil(std::log2(std::max(span.x, span.y)) * 3) / 3),
                    grain = side / static_cast<float>(size - 8);
        const Vec2 middle = glm::floor((cast.Least + cast.Most) * 0.5f / grain) * grain;
        const float half = grain * static_cast<float>(size) / 2, depth = std::max(highest - lowest, 1.0f) * 0.5f + 60;
        Mat4 view = glm::mat4_cast(back);
        view[3] = Vec4(-middle, -(lowest + highest) * 0.5f, 1);
        Mat4 projection(1);
        projection[0][0] = projection[1][1] = 1 / half;
        projection[2][2] = 1 / depth;
        Frame.ShadowPlaces[place] = projection * view;
        Frame.ShadowAreas[place] = {size * map, 0, size, grain};
    }
    Frame.SunDirection.w = isAny ? static_cast<float>(maps) : 0;
}
