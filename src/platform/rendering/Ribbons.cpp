// Draws lines, trails and particles as flat shapes that turn towards the camera. They are few, so their vertices are built anew
// in each frame.
#include <epoxy/gl.h>

#include "platform/core/Random.h"
#include "platform/rendering/AllEnabled.h"
#include "platform/rendering/FrameState.h"
#include "platform/rendering/MeshBuilder.h"
#include "platform/rendering/Shaders.h"

#define DEFINE_ON_ENABLE_AND_DISABLE(Type, ...)                                                                                  \
    void Type::OnEnable() {                                                                                                      \
        AllEnabled<Type>().push_back(this);                                                                                      \
        __VA_ARGS__                                                                                                              \
    }                                                                                                                            \
    void Type::OnDisable() { std::erase(AllEnabled<Type>(), this); }
DEFINE_ON_ENABLE_AND_DISABLE(Line)
DEFINE_ON_ENABLE_AND_DISABLE(Trail, Path.clear();)
DEFINE_ON_ENABLE_AND_DISABLE(Particles, if (StartsByItself) Play();)

void Trail::LateUpdate() {
    const double now = Time::Now();
    if (Path.empty() || Path.back().second != Object().Position()) Path.emplace_back(now, Object().Position());
    std::erase_if(Path, [&](const auto& entry) { return entry.first < now - Seconds; });
}

void Particles::Play() {
    EmissionTimeLeft = Duration;
    for (int i = 0; i < Burst; ++i) EmitParticle();
}
void Particles::Stop() { EmissionTimeLeft = 0; }

void Particles::EmitParticle() {
    static Random chance(7); // a generator of its own, because effects must not change the random numbers of the match
    const Quat turn = Object().Rotation() * FromEuler({chance.Between(-Spread, Spread), 0, chance.Between(-Spread, Spread)});
    LivingParticles.push_back({Object().Position(), turn * Vec3(0, Speed * chance.Between(0.6f, 1.2f), 0), 0});
}

void Particles::Update() {
    const float seconds = Time::Delta();
    for (Particle& grain : LivingParticles) {
        grain.SecondsSinceEmission += seconds;
        grain.Velocity *= std::max(0.0f, 1 - Drag * seconds);
        grain.Velocity.y += Pull * seconds;
        grain.Position += grain.Velocity * seconds;
    }
    std::erase_if(LivingParticles, [this](const Particle& grain) { return grain.SecondsSinceEmission >= Lifetime; });
    if (EmissionTimeLeft <= 0) return;
    EmissionTimeLeft -= seconds;
    if (EmissionTimeLeft <= 0 && Loops) EmissionTimeLeft = Duration;
    for (ParticlesToEmit += Rate * seconds; ParticlesToEmit >= 1; ParticlesToEmit -= 1) EmitParticle();
}

namespace {
struct Vertex {
    Vec3 Position;
    Vec2 NormalisedOffsetInQuad; // the position between the middle (0) and the edge (length 1), where the colour fades out
    Mesh::FourBytes Tint;
};
std::vector<Vertex> Vertices;

void AddQuad(const std::array<Vertex, 4>& four) {
    for (const size_t i : {0u, 1u, 2u, 0u, 2u, 3u}) Vertices.push_back(four[i]);
}

// Adds a ribbon from point to point. Its colour changes gradually from one end to the other.
template <class PointAt> void AddRibbon(size_t count, PointAt pointAt, Vec3 eye, float width, Colour from, Colour to) {
    std::array<Vertex, 2> last;
    for (size_t i = 0; i < count; ++i) {
        const Vec3 point = pointAt(i), along = pointAt(std::min(i + 1, count - 1)) - pointAt(i > 0 ? i - 1 : 0);
        const Vec3 side = Normalised(glm::cross(along, point - eye)) * (width / 2);
        const Mesh::FourBytes tint =
            ToBytes(Lerp(from, to, static_cast<float>(i) / static_cast<float>(std::max<size_t>(1, count - 1))));
        const std::array<Vertex, 2> next{Vertex{point - side, {-1, 0}, tint}, {point + side, {1, 0}, tint}};
        if (i > 0) AddQuad({last[0], last[1], next[1], next[0]});
        last = next;
    }
}
} // namespace

void Graphics::DrawLinesAndParticles(const Camera& camera) {
    Vertices.clear();
    const Vec3 eye = camera.Object().Position();
    const auto isShown = [&](const Behaviour& component) { return (camera.Shows >> component.Object().Layer & 1) != 0; };
    for (const Line* line : AllEnabled<Line>())
        if (isShown(*line))
            AddRibbon(line->Points.size(), [&](size_t i) { return line->Points[i]; }, eye, line->Width, line->From, line->To);
    for (const Trail* trail : AllEnabled<Trail>()) {
        Colour gone = trail->Tint;
        gone.A = 0;
        if (isShown(*trail))
            AddRibbon(trail->Path.size(), [&](size_t i) { return trail->Path[i].second; }, eye, trail->Width, gone, trail->Tint);
    }
    const Quat turn = camera.Object().Rotation();
    for (const Particles* particles : AllEnabled<Particles>()) {
        if (!isShown(*particles)) continue;
        for (const auto& grain : particles->LivingParticles) {
            const float age = grain.SecondsSinceEmission / particles->Lifetime,
                        half = particles->Size * (1 + (particles->Growth - 1) * age) / 2;
            const Vec3 side = turn * Vec3(half, 0, 0), up = turn * Vec3(0, half, 0);
            const Mesh::FourBytes tint = ToBytes(Lerp(particles->From, particles->To, age));
            AddQuad({Vertex{grain.Position - side - up, {-1, -1}, tint},
                     {grain.Position - side + up, {-1, 1}, tint},
                     {grain.Position + side + up, {1, 1}, tint},
                     {grain.Position + side - up, {1, -1}, tint}});
        }
    }
    static const ShaderFile* file = ShaderFile::Find("Soft");
    if (Vertices.empty() || !file) return;
    static uint32_t array = 0, buffer = 0;
    if (!array) {
        glGenVertexArrays(1, &array);
        glGenBuffers(1, &buffer);
    }
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(Vertices.size() * sizeof(Vertex)), Vertices.data(), GL_STREAM_DRAW);
    const auto value = [](uint32_t place, int count, uint32_t type, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                              reinterpret_cast<const void*>(offset));
    };
    value(0, 3, GL_FLOAT, offsetof(Vertex, Position));
    value(2, 2, GL_FLOAT, offsetof(Vertex, NormalisedOffsetInQuad));
    value(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, Tint));
    glUseProgram(file->ProgramFor(Plain).Handle);
    glDisable(GL_CULL_FACE);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDrawArrays(GL_TRIANGLES, 0, static_cast<int>(Vertices.size()));
}
