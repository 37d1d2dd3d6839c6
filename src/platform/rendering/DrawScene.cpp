#include <epoxy/gl.h>

#include "platform/application/FramePacing.h"
#include "platform/application/Window.h"
#include "platform/core/StepInterpolation.h"
#include "platform/rendering/AllEnabled.h"
#include "platform/rendering/FrameState.h"
#include "platform/rendering/Rendering.h"
#include "platform/rendering/Shaders.h"

bool ShouldRecordDrawCalls = false;
std::vector<DrawCallRecord> DrawCallRecords;
FrameUniformBlock FrameUniforms;
std::vector<Graphics::Item> Items;

namespace {
// OpenGL may require that each mesh's range of the buffer begins at a multiple of 256 bytes
constexpr size_t MaxJoints = 64, RowsPerSkin = MaxJoints * 3, SkinAlignmentInRows = 16;
std::vector<Vec4> JointMatrices; // 3x4 matrices of all skinned meshes
std::vector<Graphics::DrawCall> DrawCalls;
std::vector<Camera*> Cameras;
uint32_t FrameUniformBuffer = 0, JointMatrixBuffer = 0;

Vec4 ToLinear(Colour colour, float strength) {
    return {colour.R * colour.R * strength, colour.G * colour.G * strength, colour.B * colour.B * strength, colour.A};
}

void CollectLights() {
    FrameUniforms.SunColour = Vec4(0);
    FrameUniforms.FillLightColours = {Vec4(0), Vec4(0), Vec4(0)};
    size_t helpers = 0;
    bool hasSun = false;
    float bounce = 0;
    for (const Light* light : AllEnabled<Light>()) {
        const Vec3 towards = light->Object().Rotation() * Vec3(0, 0, -1);
        if ((RenderingSettings::ShadowLight ? RenderingSettings::ShadowLight.Get() == light : light->CastsShadows) &&
            !std::exchange(hasSun, true)) {
            FrameUniforms.SunDirection = Vec4(towards, 0);
            FrameUniforms.SunColour = ToLinear(light->Tint, light->Intensity);
            bounce = light->Bounce * std::max(towards.y, 0.0f) * 0.25f;
        } else if (helpers < 3) {
            FrameUniforms.FillLightDirections[helpers] = Vec4(towards, 0);
            FrameUniforms.FillLightColours[helpers++] = ToLinear(light->Tint, light->Intensity);
        }
    }
    FrameUniforms.SkyAmbient = ToLinear(RenderingSettings::SkyAmbient, RenderingSettings::AmbientIntensity);
    FrameUniforms.GroundAmbient = ToLinear(RenderingSettings::GroundAmbient, RenderingSettings::AmbientIntensity) * (1 + bounce);
    FrameUniforms.FogColour = {RenderingSettings::Fog.R, RenderingSettings::Fog.G, RenderingSettings::Fog.B,
                               RenderingSettings::HasFog ? 1 : 0};
    FrameUniforms.FogRange = {RenderingSettings::FogStart,
                              std::max(RenderingSettings::FogEnd, RenderingSettings::FogStart + 0.01f),
                              RenderingSettings::FloodlitAreaRadius, RenderingSettings::FloodlightHeight};
    FrameUniforms.Screen.w = static_cast<float>(helpers);
}

// Adds the skinning matrices of a character model, without their last row, which is always the same.
int AddJointMatrices(const Renderer& renderer, const Mesh& mesh, Vec3& centre, Vec3& half) {
    const size_t count = std::min({renderer.Joints.size(), mesh.InverseBindMatrices.size(), MaxJoints});
    const size_t first = (JointMatrices.size() + SkinAlignmentInRows - 1) / SkinAlignmentInRows * SkinAlignmentInRows;
    JointMatrices.resize(first + count * 3);
    Vec3 least(1e9f), most(-1e9f);
    for (size_t i = 0; i < count; ++i) {
        const Mat4& place = renderer.Joints[i] ? renderer.Joints[i]->LocalToWorld() : renderer.Object().LocalToWorld();
        const Mat4& back = mesh.InverseBindMatrices[i];
        const Mat4 moved = glm::transpose(place * back);
        for (size_t k = 0; k < 3; ++k) JointMatrices[first + i * 3 + k] = moved[static_cast<int>(k)];
        least = glm::min(least, Vec3(place[3]));
        most = glm::max(most, Vec3(place[3]));
    }
    constexpr float flesh = 0.35f; // metres: the bounding box only knows the joints, and needs room for the body, a cap and a bat
    centre = (least + most) * 0.5f;
    half = (most - least) * 0.5f + Vec3(flesh);
    return static_cast<int>(first);
}

// Offscreen framebuffers, whose content is then scaled, resolved or post-processed.
struct Framebuffer {
    Vec2 Size{0};
    int MultisampleCount = 0;
    uint32_t Handle = 0, Colour = 0, Depth = 0;
    int LastFrame = DrawnFrameCount(); // the last frame that used it
};
void Free(const Framebuffer& surface) {
    glDeleteFramebuffers(1, &surface.Handle);
    glDeleteRenderbuffers(1, &surface.Colour);
    glDeleteRenderbuffers(1, &surface.Depth);
}
std::vector<Framebuffer> Framebuffers;
// With the best graphics, each size of the screen needs up to 100 MB. The size changes when a phone is turned or the browser
// shows its bars, and the user may choose other graphics.
void DeleteUnusedFramebuffers() {
    std::erase_if(Framebuffers, [](const Framebuffer& surface) {
        const bool isUnused = DrawnFrameCount() - surface.LastFrame > 30;
        if (isUnused) Free(surface);
        return isUnused;
    });
}
const Framebuffer& FramebufferFor(Vec2 size, int samples) {
    const auto known = std::ranges::find_if(
        Framebuffers, [&](const Framebuffer& surface) { return surface.Size == size && surface.MultisampleCount == samples; });
    if (known != Framebuffers.end()) {
        known->LastFrame = DrawnFrameCount();
        return *known;
    }
    if (Framebuffers.size() >= 4) { // while a window is resized, each size needs a framebuffer of its own: deletes the oldest
        Free(Framebuffers.front());
        Framebuffers.erase(Framebuffers.begin());
    }
    Framebuffer& surface = Framebuffers.emplace_back(Framebuffer{size, samples});
    const auto make = [&](uint32_t& buffer, uint32_t format, uint32_t place) {
        glGenRenderbuffers(1, &buffer);
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, static_cast<int>(size.x), static_cast<int>(size.y));
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    glGenFramebuffers(1, &surface.Handle);
    glBindFramebuffer(GL_FRAMEBUFFER, surface.Handle);
    make(surface.Colour, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    make(surface.Depth, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
    return surface;
}

struct PixelArea {
    int X = 0, Y = 0, Width = 0, Height = 0;
};
// Converts shares of a picture to pixels, and cuts off what lies outside the picture.
PixelArea ToPixelArea(const Rect& part, Vec2 size) {
    const auto at = [](float fraction, float whole) {
        return static_cast<int>(std::lround(std::clamp(fraction, 0.0f, 1.0f) * whole));
    };
    const int x = at(part.X, size.x), y = at(part.Y, size.y);
    return {x, y, at(part.X + part.Width, size.x) - x, at(part.Y + part.Height, size.y) - y};
}
bool CoversScreen(const Camera& camera) {
    const Rect& part = camera.Viewport;
    return !camera.Target && part.X <= 0 && part.Y <= 0 && part.X + part.Width >= 1 && part.Y + part.Height >= 1;
}
} // namespace

void TransformBounds(const Bounds& extent, const Mat4& place, Vec3& centre, Vec3& half) {
    centre = Vec3(place * Vec4(extent.Centre, 1));
    half = (glm::abs(Vec3(place[0])) * extent.Size.x + glm::abs(Vec3(place[1])) * extent.Size.y +
            glm::abs(Vec3(place[2])) * extent.Size.z) *
           0.5f;
}

void UploadFrameUniforms() {
    if (!FrameUniformBuffer) glGenBuffers(1, &FrameUniformBuffer);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, FrameUniformBuffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof(FrameUniformBlock), &FrameUniforms, GL_DYNAMIC_DRAW);
}

bool IsInFrustum(const Mat4& clip, Vec3 centre, Vec3 half) {
    const Mat4 rows = glm::transpose(clip);
    for (int i = 0; i < 3; ++i)
        for (const float side : {1.0f, -1.0f}) {
            const Vec4 plane = rows[3] + rows[i] * side;
            const Vec3 normal(plane);
            if (glm::dot(normal, centre) + plane.w + glm::dot(glm::abs(normal), half) < 0) return false;
        }
    return true;
}

static bool IsInsideShadowMap(const Mat4& map, Vec3 centre, Vec3 half) {
    const Mat4 rows = glm::transpose(map);
    for (int i = 0; i < 2; ++i)
        if (std::abs(glm::dot(rows[i], Vec4(centre, 1))) + glm::dot(glm::abs(Vec3(rows[i])), half) > 0.99f) return false;
    return true;
}

const ShaderFile& Graphics::ShaderFileOf(const Material& material) {
    if (!material.File) material.File = ShaderFile::Find(material.Shader());
    if (!material.File) material.File = ShaderFile::Find("Unlit");
    if (!material.File) throw std::runtime_error("shaders/Unlit.glsl is missing");
    return *material.File;
}

void Graphics::CollectRenderItems() {
    Items.clear();
    JointMatrices.clear();
    for (const Renderer* renderer : AllEnabled<Renderer>()) {
        const Mesh* mesh = renderer->Shape.get();
        if (!mesh || mesh->Indices.empty()) continue;
        Item item{renderer, mesh, {}, {}, -1};
        if (!renderer->Joints.empty() && !mesh->InverseBindMatrices.empty())
            item.FirstJointRow = AddJointMatrices(*renderer, *mesh, item.Centre, item.HalfSize);
        else if (MeshInstances* copies = renderer->Instances.get()) {
            if (copies->InstanceTransforms.empty() || copies->VisibleInstanceCount == 0) continue;
            if (!copies->HasInstanceClusters || (copies->VisibleInstanceCount >= 0 && copies->Clusters.size() > 1))
                GroupInstancesIntoClusters(*mesh, *copies);
            for (const MeshInstances::InstanceCluster& clump : copies->Clusters) {
                TransformBounds(clump.Extent, renderer->Object().LocalToWorld(), item.Centre, item.HalfSize);
                item.FirstInstance = clump.First;
                item.InstanceCount = copies->VisibleInstanceCount < 0
                                         ? clump.Count
                                         : std::min(static_cast<uint32_t>(copies->VisibleInstanceCount), clump.Count);
                Items.push_back(item);
            }
            continue;
        } else
            TransformBounds(mesh->Extent(), renderer->Object().LocalToWorld(), item.Centre, item.HalfSize);
        Items.push_back(item);
    }
    if (!HasContext() || JointMatrices.empty()) return;
    // each draw call binds `RowsPerSkin` rows, which must not reach beyond the end of the buffer
    JointMatrices.resize(JointMatrices.size() + RowsPerSkin);
    if (!JointMatrixBuffer) glGenBuffers(1, &JointMatrixBuffer);
    glBindBuffer(GL_UNIFORM_BUFFER, JointMatrixBuffer);
    glBufferData(GL_UNIFORM_BUFFER, static_cast<GLsizeiptr>(JointMatrices.size() * sizeof(Vec4)), JointMatrices.data(),
                 GL_STREAM_DRAW);
}

// Whether the shadow maps show moving objects. If not, `DrawFlatShadows` may draw the shadows of these objects.
static bool HasMovingObjectShadowMaps() {
    if (RenderingSettings::Quality() < 2 || RenderingSettings::FloodlitAreaRadius > 0) return false;
    const auto holdsPeople = [](const ShadowMap& map) {
        return !map.HasOnlyStaticShadowCasters && (map.NeedsShadowMapRedraw || map.IsShadowMapRendered);
    };
    return RenderingSettings::ShadowMaps.empty() || std::ranges::any_of(RenderingSettings::ShadowMaps, holdsPeople);
}

void Graphics::CollectDrawCalls(const Camera& camera, const Mat4& clip) {
    static const Material plain("Lit");
    const Vec3 eye = camera.Object().Position();
    const float pixelSize = PixelSizeAtOneMetre(camera);
    const bool hasShadows = HasMovingObjectShadowMaps() || LayersWithFlatGroundShadows(camera) != 0;
    DrawCalls.clear();
    // the driver compiles these shaders in parallel: their results are only awaited after the loop
    std::set<std::pair<const ShaderFile*, int>> begun;
    for (const Item& item : Items) {
        const Renderer& renderer = *item.Owner;
        if (!(camera.Shows >> renderer.Object().Layer & 1) || !IsInFrustum(clip, item.Centre, item.HalfSize)) continue;
        // Large objects such as the ground and the stands are sorted behind everything that stands on them, wherever their centre
        // is.
        const float size = glm::length(item.HalfSize), way = glm::distance(eye, item.Centre);
        const int shelf = static_cast<int>(std::log2(std::max(way + (size > 5 ? size : 0), 1.0f)) * 3);
        const bool isNew = item.Shape->DetailLevels.empty();
        if (isNew && !HasTimeToUploadOrCompile()) continue;
        const UploadAndCompileTimer preparing(isNew);
        const auto& starts = SubmeshStartsAtDetail(*item.Shape, pixelSize * std::max(way - size, 0.0f));
        for (size_t i = 0; i + 1 < starts.size(); ++i) {
            const uint32_t first = starts[i], end = starts[i + 1];
            const Material* look =
                renderer.Materials.empty() ? nullptr : renderer.Materials[std::min(i, renderer.Materials.size() - 1)].get();
            if (!look) look = &plain;
            if (end <= first) continue;
            const ShaderFile& file = ShaderFileOf(*look);
            if (file.IsFakeShadowShader && hasShadows) continue;
            int kind = item.FirstJointRow >= 0 ? Skinned : renderer.Instances ? Instanced : Plain;
            const auto* picture = look->Find("_MainTex");
            const auto* texture = picture ? std::get_if<std::shared_ptr<const Texture>>(picture) : nullptr;
            if (texture && *texture) kind |= Textured;
            const auto* cut = look->Find("_Cutoff");
            if (cut && std::holds_alternative<float>(*cut) && std::get<float>(*cut) > 0) kind |= AlphaTested;
            const ShaderProgram* program = HasContext() ? &file.StartCompiling(kind) : nullptr;
            DrawCalls.push_back(
                {&item, look, program, first, end - first, way, shelf, file.BlendMode != ShaderFile::Blend::None});
            if (program && !program->IsShaderLinkChecked) begun.emplace(&file, kind);
        }
    }
    for (const auto& [file, kind] : begun) file->ProgramFor(kind);
    std::sort(DrawCalls.begin(), DrawCalls.end(), [](const DrawCall& a, const DrawCall& b) {
        if (a.IsBlended != b.IsBlended) return b.IsBlended;
        if (a.Look->DrawOrder != b.Look->DrawOrder) return a.Look->DrawOrder < b.Look->DrawOrder;
        if (a.IsBlended) return a.Distance > b.Distance;
        if (a.DepthBucket != b.DepthBucket) return a.DepthBucket < b.DepthBucket;
        if (a.Shader != b.Shader) return std::less<const ShaderProgram*>()(a.Shader, b.Shader);
        if (a.Look != b.Look) return std::less<const Material*>()(a.Look, b.Look);
        return a.Distance < b.Distance;
    });
    if (!ShouldRecordDrawCalls) return;
    for (const DrawCall& piece : DrawCalls)
        DrawCallRecords.push_back(
            {piece.Source->Owner->Object().Name, piece.Look->Shader(), static_cast<int>(piece.IndexCount / 3)});
}

void Graphics::DrawRenderItem(const Item& item, uint32_t first, uint32_t count, const ShaderProgram& program) {
    const auto* from = reinterpret_cast<const void*>(first * sizeof(uint32_t));
    const int corners = static_cast<int>(count);
    if (item.FirstJointRow >= 0) {
        Bind(*item.Shape);
        glBindBufferRange(GL_UNIFORM_BUFFER, 1, JointMatrixBuffer,
                          static_cast<GLintptr>(static_cast<size_t>(item.FirstJointRow) * sizeof(Vec4)),
                          RowsPerSkin * sizeof(Vec4));
        return glDrawElements(GL_TRIANGLES, corners, GL_UNSIGNED_INT, from);
    }
    glUniformMatrix4fv(program.Find("Model"), 1, false, &item.Owner->Object().LocalToWorld()[0][0]);
    MeshInstances* copies = item.Owner->Instances.get();
    if (!copies) {
        Bind(*item.Shape);
        return glDrawElements(GL_TRIANGLES, corners, GL_UNSIGNED_INT, from);
    }
    Bind(*item.Shape, *copies, item.FirstInstance);
    glDrawElementsInstanced(GL_TRIANGLES, corners, GL_UNSIGNED_INT, from, static_cast<int>(item.InstanceCount));
}

void Graphics::RunDrawCalls(bool areBlended) {
    const ShaderProgram* current = nullptr;
    const Material* look = nullptr;
    for (const DrawCall& piece : DrawCalls) {
        if (piece.IsBlended != areBlended) continue;
        const ShaderProgram& program = *piece.Shader;
        const Item& item = *piece.Source;
        const bool wasSeen = EverDrawnMaterials.contains(piece.Look) && item.Shape->MeshHandles[0] &&
                             (!item.Owner->Instances || item.Owner->Instances->AreInstancesUploaded),
                   isNew = !wasSeen || !program.WasProgramUsedInDrawCall;
        // Only objects that were never drawn may wait for a later frame. After a change of quality all shaders are compiled anew,
        // and visible objects would disappear if they had to wait, too.
        if (!wasSeen && !HasTimeToUploadOrCompile()) continue;
        const UploadAndCompileTimer preparing(isNew);
        if (&program != current) {
            glUseProgram(program.Handle);
            if (program.File->ShowsBothSides)
                glDisable(GL_CULL_FACE);
            else
                glEnable(GL_CULL_FACE);
            if (areBlended)
                glBlendFuncSeparate(GL_SRC_ALPHA,
                                    program.File->BlendMode == ShaderFile::Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE,
                                    GL_ONE_MINUS_SRC_ALPHA);
            look = nullptr;
            current = &program;
        }
        if (piece.Look != look) Apply(program, *piece.Look);
        look = piece.Look;
        DrawRenderItem(item, piece.FirstIndex, piece.IndexCount, program);
        if (isNew) EverDrawnMaterials.insert(look);
        program.WasProgramUsedInDrawCall = true;
    }
}

void Graphics::DrawShadows(const Camera& camera) {
    const int maps = RenderingSettings::Quality() >= 3 ? 2 : RenderingSettings::Quality() == 2 ? 1 : 0;
    FrameUniforms.SunDirection.w = 0;
    if (RenderingSettings::FloodlitAreaRadius > 0)
        return; // floodlights shine from all sides, so there is no shadow as dark as that of the sun
    if (maps == 0 || Vec3(FrameUniforms.SunColour) == Vec3(0)) return;
    PlaceShadowMaps(camera);
    if (FrameUniforms.SunDirection.w == 0) return;
    glEnable(GL_DEPTH_TEST);
    glDepthMask(true);
    glDisable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    static const ShaderFile* depth = ShaderFile::Find("Depth");
    for (size_t map = 0; depth && map < static_cast<size_t>(FrameUniforms.SunDirection.w); ++map) {
        const Vec4 area = FrameUniforms.ShadowMapAreas[map];
        ShadowMap* own = map < RenderingSettings::ShadowMaps.size() ? &RenderingSettings::ShadowMaps[map] : nullptr;
        if (area.z == 0 || (own && !own->NeedsShadowMapRedraw)) continue;
        if (own) own->IsShadowMapRendered = !(own->NeedsShadowMapRedraw = false);
        const int left = static_cast<int>(area.x), size = static_cast<int>(area.z);
        glViewport(left, 0, size, size);
        glScissor(left, 0, size, size);
        glEnable(GL_SCISSOR_TEST);
        glClear(GL_DEPTH_BUFFER_BIT);
        glDisable(GL_SCISSOR_TEST);
        DrawShadowCasters(
            *depth, own ? own->Layers : camera.Shows,
            [&](const Item& item) {
                if (!IsInFrustum(FrameUniforms.WorldToShadowMaps[map], item.Centre, item.HalfSize)) return -1.0f;
                const bool isInFiner = !own && map == 1 && FrameUniforms.ShadowMapAreas[0].z > 0 &&
                                       IsInsideShadowMap(FrameUniforms.WorldToShadowMaps[0], item.Centre, item.HalfSize);
                // objects inside the finer map are left out, because their shadows fall into that map as well
                return isInFiner ? -1.0f : area.w;
            },
            [&](const ShaderProgram& program) {
                glUniformMatrix4fv(program.Find("Shadow"), 1, false, &FrameUniforms.WorldToShadowMaps[map][0][0]);
            });
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
}

// Draws all shadow casters with one shader. `pixelSizeOf` returns the metres that a pixel covers, which selects the level of
// detail; below 0 the object is left out.
void Graphics::DrawShadowCasters(const ShaderFile& how, LayerMask layers, const std::function<float(const Item&)>& pixelSizeOf,
                                 const std::function<void(const ShaderProgram&)>& begin) {
    const ShaderProgram* current = nullptr;
    for (const Item& item : Items) {
        const Renderer& renderer = *item.Owner;
        if (!renderer.CastsShadows || !(layers >> renderer.Object().Layer & 1)) continue;
        const float pixelSize = pixelSizeOf(item);
        if (pixelSize < 0) continue;
        const Material* look = renderer.Materials.empty() ? nullptr : renderer.Materials.front().get();
        if (look && ShaderFileOf(*look).BlendMode != ShaderFile::Blend::None) continue;
        const bool isNew = !item.Shape->MeshHandles[0];
        if (isNew && !HasTimeToUploadOrCompile()) continue;
        const UploadAndCompileTimer preparing(isNew);
        const auto* cut = look ? look->Find("_Cutoff") : nullptr;
        const bool isCut = cut && std::holds_alternative<float>(*cut) && std::get<float>(*cut) > 0;
        const ShaderProgram& program = how.ProgramFor((item.FirstJointRow >= 0 ? Skinned
                                                       : renderer.Instances    ? Instanced
                                                                               : Plain) |
                                                      (isCut ? AlphaTested : 0));
        if (&program != current) {
            glUseProgram(program.Handle);
            begin(program);
        }
        current = &program;
        if (isCut) Apply(program, *look);
        const auto& starts = SubmeshStartsAtDetail(*item.Shape, pixelSize);
        DrawRenderItem(item, starts.front(), starts.back() - starts.front(), program);
    }
}

// The layers of all objects that cast their shadows onto the flat ground instead of into a shadow map: all but buildings.
LayerMask Graphics::LayersWithFlatGroundShadows(const Camera& camera) {
    if (!RenderingSettings::FlatGroundHeight || camera.Target || RenderingSettings::Quality() == 0 ||
        RenderingSettings::FloodlitAreaRadius > 0 || HasMovingObjectShadowMaps())
        return 0;
    if (FrameUniforms.SunDirection.y < 0.1f || Vec3(FrameUniforms.SunColour) == Vec3(0)) return 0;
    LayerMask thrown = camera.Shows;
    for (const ShadowMap& map : RenderingSettings::ShadowMaps)
        if (map.HasOnlyStaticShadowCasters) thrown &= ~map.Layers;
    return thrown;
}

// Draws moving objects a second time, projected onto the ground along the sunlight. The stencil buffer keeps overlapping shadows
// from getting darker.
void Graphics::DrawFlatShadows(const Camera& camera, const Mat4& clip) {
    const LayerMask thrown = LayersWithFlatGroundShadows(camera);
    static const ShaderFile* flat = ShaderFile::Find("FlatShadow");
    if (!thrown || !flat) return;
    // a coarse level of detail is enough, because only the outline of a shadow is visible
    const float ground = *RenderingSettings::FlatGroundHeight, pixelSize = PixelSizeAtOneMetre(camera) * 4;
    const Vec3 eye = camera.Object().Position(), slope = Vec3(FrameUniforms.SunDirection) / FrameUniforms.SunDirection.y;
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, 0, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
    glDisable(GL_CULL_FACE);
    glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
    DrawShadowCasters(
        *flat, thrown,
        [&](const Item& item) {
            const float above = item.Centre.y - ground;
            const Vec3 centre = item.Centre - slope * above,
                       half = Vec3(item.HalfSize.x, 0, item.HalfSize.z) + glm::abs(slope) * item.HalfSize.y;
            return IsInFrustum(clip, centre, half) ? pixelSize * std::max(glm::distance(eye, centre) - glm::length(half), 0.0f)
                                                   : -1.0f;
        },
        [&](const ShaderProgram& program) { glUniform1f(program.Find("Ground"), ground); });
    glDisable(GL_STENCIL_TEST);
}

void Graphics::DrawSky(const Mat4& clip) {
    const ShaderProgram& program = ShaderFileOf(*RenderingSettings::Sky).ProgramFor(Plain);
    glUseProgram(program.Handle);
    Apply(program, *RenderingSettings::Sky);
    const Mat4 fromScreen = glm::inverse(clip);
    glUniformMatrix4fv(program.Find("FromScreen"), 1, false, &fromScreen[0][0]);
    DrawFullScreenTriangle();
}

// Returns less than 1 if the scene is drawn at a lower resolution than the screen's. Phones have up to nine physical pixels for
// a CSS pixel, and post-processing would take too long for all of them.
float RenderScaleOf(const Camera& camera) {
    constexpr float lowest = 0.7f, most = 2; // `most`: rendered pixels for each CSS pixel, in each direction
    if (camera.Target || RenderingSettings::Quality() >= 5) return 1;
    if (camera.PostProcess) return std::min(1.0f, most / DevicePixelRatio());
    return RenderingSettings::Quality() == 0 ? lowest : 1;
}

static void Clear(const PixelArea& shown, Colour behind) {
    glViewport(shown.X, shown.Y, shown.Width, shown.Height);
    glScissor(shown.X, shown.Y, shown.Width, shown.Height);
    glEnable(GL_SCISSOR_TEST);
    glClearColor(behind.R, behind.G, behind.B, behind.A);
    glDepthMask(true);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glFrontFace(GL_CW);
    glDisable(GL_BLEND);
}

static void BlitFramebuffer(uint32_t from, uint32_t to, const PixelArea& drawn, const PixelArea& shown, uint32_t what) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    glBlitFramebuffer(drawn.X, drawn.Y, drawn.X + drawn.Width, drawn.Y + drawn.Height, shown.X, shown.Y, shown.X + shown.Width,
                      shown.Y + shown.Height, what,
                      drawn.Width == shown.Width && drawn.Height == shown.Height ? GL_NEAREST : GL_LINEAR);
}

static bool HasSize(const std::shared_ptr<Texture>& picture, Vec2 size) {
    return picture && Vec2(picture->Width, picture->Height) == size;
}
static const std::shared_ptr<Texture>& PostProcessInput(Vec2 size) {
    static std::shared_ptr<Texture> picture;
    if (!HasSize(picture, size)) picture = Texture::RenderTarget(static_cast<int>(size.x), static_cast<int>(size.y));
    return picture;
}

// Lets the game apply its post-processing. Shaders can read the depth of each pixel from "_CameraDepthTexture", but only while
// "_NeedsDepth" is set, because the depth buffer has to be copied for it.
static void PostProcess(const Camera& camera, uint32_t drawn, const PixelArea& area, Vec2 size) {
    static std::shared_ptr<Texture> depth;
    const auto& picture = PostProcessInput(size);
    if (const uint32_t into = Graphics::FramebufferOf(*picture); into != drawn)
        BlitFramebuffer(drawn, into, area, area, GL_COLOR_BUFFER_BIT);
    const Material::Value* const needsDepth = RenderingSettings::FindGlobalShaderValue("_NeedsDepth");
    if (needsDepth && std::get<float>(*needsDepth) > 0) {
        if (!HasSize(depth, size)) {
            depth = Graphics::CreateDepthTexture(picture->Width, picture->Height);
            RenderingSettings::SetGlobalShaderValue("_CameraDepthTexture", std::shared_ptr<const Texture>(depth));
        }
        BlitFramebuffer(drawn, Graphics::FramebufferOf(*depth), area, area, GL_DEPTH_BUFFER_BIT);
    }
    camera.PostProcess(picture);
}

void Graphics::DrawCamera(Camera& camera, Vec2 screen) {
    const int tier = RenderingSettings::Quality();
    if (camera.Target) screen = Vec2(camera.Target->Width, camera.Target->Height);
    const PixelArea shown = ToPixelArea(camera.Viewport, screen);
    if (shown.Width <= 0 || shown.Height <= 0) return;

    RenderingSettings::BeforeCameraDraws(&camera);
    const Mat4 clip = camera.Projection() * camera.View();
    FrameUniforms.ViewProjection = clip;
    FrameUniforms.CameraPosition = Vec4(camera.Object().Position(), static_cast<float>(Time::Now()));
    FrameUniforms.Screen = {screen.x, screen.y, static_cast<float>(tier), FrameUniforms.Screen.w};
    // browsers refuse to draw shadows while the uniform buffer that their shader declares is missing
    if (!FrameUniformBuffer) UploadFrameUniforms();
    DrawShadows(camera);
    UploadFrameUniforms();
    CollectDrawCalls(camera, clip);

    const uint32_t shadows = ShadowTexture(), screenFrame = camera.Target ? FramebufferOf(*camera.Target) : 0;
    const int samples = tier >= 5 ? 4 : 0; // multisampling costs more than everything else that the higher quality levels add
    const float sharpness = RenderScaleOf(camera);
    const bool isDirect = samples == 0 && !camera.PostProcess && sharpness == 1,
               hasSky = RenderingSettings::Sky && camera.ShowsSky;
    const Vec2 size = glm::round(screen * sharpness);
    const PixelArea drawnArea = ToPixelArea(camera.Viewport, size);
    const uint32_t drawn = isDirect                             ? screenFrame
                           : camera.PostProcess && samples == 0 ? FramebufferOf(*PostProcessInput(size))
                                                                : FramebufferFor(size, samples).Handle;
    glBindFramebuffer(GL_FRAMEBUFFER, drawn);
    Clear(drawnArea,
          hasSky ? Colour{RenderingSettings::Fog.R, RenderingSettings::Fog.G, RenderingSettings::Fog.B, 1} : camera.Background);
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, shadows);
    // Opaque objects are drawn front to back to avoid overdraw, then the sky, then transparent ones.
    RunDrawCalls(false);
    if (hasSky) DrawSky(clip);
    glEnable(GL_BLEND);
    glDepthMask(false);
    DrawFlatShadows(camera, clip);
    RunDrawCalls(true);
    DrawLinesAndParticles(camera);
    glDepthMask(true);
    if (isDirect) return;
    if (camera.PostProcess)
        PostProcess(camera, drawn, drawnArea, size);
    else
        BlitFramebuffer(drawn, screenFrame, drawnArea, shown, GL_COLOR_BUFFER_BIT);
}

void Graphics::DrawScene(Vec2 screen) {
    DrawCallRecords.clear();
    const bool hasTargets = std::any_of(AllEnabled<Camera>().begin(), AllEnabled<Camera>().end(),
                                        [](const Camera* camera) { return camera->Target != nullptr; });
    if (!Window::ShouldDrawEveryFrame() && !(HasContext() && hasTargets) && !ShouldRecordDrawCalls) return;
    CollectRenderItems();
    CollectLights();
    Cameras = AllEnabled<Camera>();
    std::stable_sort(Cameras.begin(), Cameras.end(), [](const Camera* a, const Camera* b) {
        return std::pair(!a->Target, a->Order) < std::pair(!b->Target, b->Order);
    });
    // Skips cameras that a later one covers completely.
    const auto last = std::find_if(Cameras.rbegin(), Cameras.rend(), [](const Camera* camera) { return CoversScreen(*camera); });
    const size_t covering = last == Cameras.rend() ? 0 : static_cast<size_t>(Cameras.rend() - last) - 1;
    if (HasContext()) {
        DeleteReleasedHandles();
        DeleteUnusedFramebuffers();
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        if (last == Cameras.rend()) {
            glClearColor(0, 0, 0, 1);
            glClear(GL_COLOR_BUFFER_BIT);
        }
    }
    for (size_t i = 0; i < Cameras.size(); ++i) {
        if (i < covering && !Cameras[i]->Target) continue;
        // cameras with a texture as their target also draw in frames that the window skips, because the texture may be shown
        // later
        if (HasContext() && !Window::ShouldDrawEveryFrame() && !Cameras[i]->Target) continue;
        WaitsForTextures = Cameras[i]->Target != nullptr;
        if (HasContext())
            DrawCamera(*Cameras[i], screen);
        else
            CollectDrawCalls(*Cameras[i], Cameras[i]->Projection() * Cameras[i]->View());
    }
    if (HasContext()) glBindFramebuffer(GL_FRAMEBUFFER, 0);
}
