// Detects that a scene looks as in the frame before, so that a paused match is drawn only once.
#include <cstring>

#include "platform/rendering/AllEnabled.h"
#include "platform/rendering/Graphics.h"
#include "platform/rendering/Rendering.h"

namespace {
struct Hash { // a hash of all added values; their order matters
    uint64_t Value = 0x9e3779b97f4a7c15;
    template <class T> void Add(const T& value) {
        static_assert(std::is_trivially_copyable_v<T>);
        std::array<uint64_t, (sizeof(T) + 7) / 8> words{};
        std::memcpy(words.data(), &value, sizeof(T));
        for (const uint64_t word : words) {
            Value = (Value ^ word) * 0xff51afd7ed558ccd;
            Value ^= Value >> 32;
        }
    }
};
} // namespace

std::optional<uint64_t> Graphics::HashStillScene() {
    static double before = -1;
    const bool isStill = Time::Now() == std::exchange(before, Time::Now());
    if (!isStill || std::exchange(IsFrameIncomplete, false)) return {};
    Hash sum;
    sum.Add(Time::Now());
    sum.Add(RenderingSettings::Quality());
    sum.Add(Material::MaterialChangeCount);
    for (const Camera* camera : AllEnabled<Camera>()) {
        sum.Add(camera->Projection() * camera->View());
        sum.Add(camera->Viewport);
        sum.Add(camera->Background);
        sum.Add(camera->Shows);
        sum.Add(camera->ShowsSky);
        sum.Add(camera->PostProcess != nullptr);
        sum.Add(camera->Target.get());
    }
    for (const Renderer* renderer : AllEnabled<Renderer>()) {
        const Mesh* mesh = renderer->Shape.get();
        sum.Add(mesh);
        if (!mesh) continue;
        sum.Add(mesh->MeshHandles);
        sum.Add(renderer->Object().Layer);
        sum.Add(renderer->CastsShadows);
        for (const auto& material : renderer->Materials) sum.Add(material.get());
        if (renderer->Joints.empty()) sum.Add(renderer->Object().LocalToWorld());
        for (const auto& joint : renderer->Joints)
            if (joint) sum.Add(joint->LocalToWorld());
        if (const MeshInstances* many = renderer->Instances.get()) {
            sum.Add(many->AreInstancesUploaded);
            sum.Add(many->VisibleInstanceCount);
        }
    }
    for (const Light* light : AllEnabled<Light>()) {
        sum.Add(light->Object().LocalToWorld());
        sum.Add(light->Tint);
        sum.Add(light->Intensity);
    }
    for (const Line* line : AllEnabled<Line>()) {
        for (const Vec3 point : line->Points) sum.Add(point);
        sum.Add(line->From);
        sum.Add(line->To);
        sum.Add(line->Width);
    }
    for (const Trail* trail : AllEnabled<Trail>()) sum.Add(trail->Path.size());
    for (const Particles* particles : AllEnabled<Particles>()) sum.Add(particles->LivingParticles.size());
    sum.Add(RenderingSettings::Sky.get());
    for (const Colour colour : {RenderingSettings::Fog, RenderingSettings::SkyAmbient, RenderingSettings::GroundAmbient})
        sum.Add(colour);
    for (const float number : {RenderingSettings::FogStart, RenderingSettings::FogEnd, RenderingSettings::AmbientIntensity,
                               RenderingSettings::FloodlightHeight, RenderingSettings::FloodlitAreaRadius})
        sum.Add(number);
    sum.Add(RenderingSettings::HasFog);
    return sum.Value;
}
