#include "platform/rendering/Graphics.h"

#include <epoxy/gl.h>

#include <chrono>

#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/rendering/BackgroundTexturePainter.h"
#include "platform/rendering/Mipmaps.h"
#include "platform/rendering/Rendering.h"
#include "platform/rendering/Shaders.h"

namespace {
struct HandlesToDelete {
    std::vector<uint32_t> TexturesToDelete, BuffersToDelete, VertexArraysToDelete, FramebuffersToDelete, RenderbuffersToDelete;
};
HandlesToDelete& Released() { // never destroyed, because some assets are released only when the program ends
    static auto& dead = *new HandlesToDelete;
    return dead;
}

void DeleteLater(std::vector<uint32_t>& dead, uint32_t handle) {
    if (handle) dead.push_back(handle);
}
} // namespace

bool Graphics::HasContext() { return Window::IsOpen(); }
bool Graphics::IsBackgroundPaintingPending(const Texture& texture) {
    const auto* const painted = texture.Painter.target<BackgroundTexturePainter>();
    return painted && !painted->IsReady();
}

void Graphics::Release(const Texture& texture) {
    DeleteLater(Released().TexturesToDelete, texture.Handle);
    ReleaseFramebuffer(texture);
}
void Graphics::ReleaseFramebuffer(const Texture& target) {
    DeleteLater(Released().FramebuffersToDelete, std::exchange(target.Framebuffer, 0));
    DeleteLater(Released().RenderbuffersToDelete, std::exchange(target.DepthBuffer, 0));
}
void Graphics::Release(const Mesh& mesh) {
    DeleteLater(Released().VertexArraysToDelete, mesh.MeshHandles[0]);
    DeleteLater(Released().BuffersToDelete, mesh.MeshHandles[1]);
    DeleteLater(Released().BuffersToDelete, mesh.MeshHandles[2]);
}
void Graphics::Release(const MeshInstances& copies) { DeleteLater(Released().BuffersToDelete, copies.Handle); }

bool Graphics::WaitsForTextures = false;

// The time that this frame has spent on compiling shaders and uploading meshes and textures. In a window, this work stops after
// 0.01 seconds and continues in the next frame.
static float UploadAndCompileSecondsInFrame = 0;
std::unordered_set<const Material*> Graphics::EverDrawnMaterials;

bool Graphics::HasTimeToUploadOrCompile() {
    const bool may =
        UploadAndCompileSecondsInFrame < 0.01f || WaitsForTextures || !HasContext() || Application::Arguments().IsOffscreen;
    IsFrameIncomplete |= !may;
    return may;
}
Graphics::UploadAndCompileTimer::UploadAndCompileTimer(bool isNew) : StartTime(isNew ? SecondsNow() : 0) {}
Graphics::UploadAndCompileTimer::~UploadAndCompileTimer() {
    if (StartTime > 0) UploadAndCompileSecondsInFrame += static_cast<float>(SecondsNow() - StartTime);
}
double Graphics::UploadAndCompileTimer::SecondsNow() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void Graphics::DeleteReleasedHandles() {
    UploadAndCompileSecondsInFrame = 0;
    const auto free = [](std::vector<uint32_t>& dead, auto call) {
        if (!dead.empty()) call(static_cast<int>(dead.size()), dead.data());
        dead.clear();
    };
    free(Released().TexturesToDelete, glDeleteTextures);
    free(Released().BuffersToDelete, glDeleteBuffers);
    free(Released().VertexArraysToDelete, glDeleteVertexArrays);
    free(Released().FramebuffersToDelete, glDeleteFramebuffers);
    free(Released().RenderbuffersToDelete, glDeleteRenderbuffers);
}

uint32_t Graphics::UploadIfChanged(const Texture& texture) {
    if (texture.Handle && texture.UploadedTextureVersion == texture.Version) return texture.Handle;
    const bool isKnown = texture.Handle != 0;
    if (!isKnown) glGenTextures(1, &texture.Handle);
    texture.UploadedTextureVersion = texture.Version;
    glBindTexture(GL_TEXTURE_2D, texture.Handle);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const size_t size = static_cast<size_t>(texture.Width) * static_cast<size_t>(texture.Height) * 4;
    const Texture::Bytes& pixels = texture.Pixels();
    const bool isThere = pixels.size() >= size, hasLevels = isThere && texture.HasMipmaps && !texture.IsRenderTarget;
    const int from = std::exchange(texture.FirstChangedRow, 0), rows = std::exchange(texture.ChangedRowsEnd, 0) - from;
    if (isKnown && isThere && !hasLevels && rows > 0 && rows < texture.Height) {
        const uint8_t* first = pixels.data() + static_cast<size_t>(from) * static_cast<size_t>(texture.Width) * 4;
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, from, texture.Width, rows, GL_RGBA, GL_UNSIGNED_BYTE, first);
        return texture.Handle;
    }
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.Width, texture.Height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 isThere ? pixels.data() : nullptr);
    if (hasLevels) {
        Texture::Bytes own;
        // textures from `BackgroundTexturePainter` already have their mipmaps
        if (pixels.size() == size) AddMipmaps(own = pixels, texture.Width, texture.Height);
        const uint8_t* at = (pixels.size() == size ? own : pixels).data();
        for (int level = 1, width = texture.Width, height = texture.Height; width > 1 || height > 1; ++level) {
            at += static_cast<size_t>(width) * static_cast<size_t>(height) * 4;
            width = std::max(1, width / 2);
            height = std::max(1, height / 2);
            glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, at);
        }
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasLevels ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    const int edge = texture.Repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
    // Frees the pixels after the upload, as phones have little memory. Textures that are written to again, such as glyph
    // atlases, keep them.
    if (isThere && texture.Version == 1 && !texture.WasReadBack) {
        Texture::Bytes().swap(texture.PixelData); // unlike `clear`, this frees the memory
        texture.ArePixelsOnlyInDriver = true;
    }
    return texture.Handle;
}

std::vector<uint8_t> Graphics::ReadBack(const Texture& texture) {
    texture.WasReadBack = true; // the pixels will probably be read again, so they stay in memory from now on
    std::vector<uint8_t> pixels(static_cast<size_t>(texture.Width) * static_cast<size_t>(texture.Height) * 4);
    if (!HasContext()) return pixels;
    int before = 0;
    uint32_t frame = 0;
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.Handle, 0);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, texture.Width, texture.Height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<uint32_t>(before));
    glDeleteFramebuffers(1, &frame);
    return pixels;
}

uint32_t Graphics::FramebufferOf(const Texture& target) {
    if (target.Framebuffer) return target.Framebuffer;
    UploadIfChanged(target);
    glGenFramebuffers(1, &target.Framebuffer);
    glGenRenderbuffers(1, &target.DepthBuffer);
    glBindRenderbuffer(GL_RENDERBUFFER, target.DepthBuffer);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, target.Width, target.Height);
    glBindFramebuffer(GL_FRAMEBUFFER, target.Framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.Handle, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, target.DepthBuffer);
    return target.Framebuffer;
}

std::shared_ptr<Texture> Graphics::CreateDepthTexture(int width, int height) {
    auto target = Texture::RenderTarget(width, height);
    target->UploadedTextureVersion = target->Version;
    glGenTextures(1, &target->Handle);
    glBindTexture(GL_TEXTURE_2D, target->Handle);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH24_STENCIL8, width, height, 0, GL_DEPTH_STENCIL, GL_UNSIGNED_INT_24_8,
                 nullptr); // must be the format of the scene's depth buffer, which is copied into this texture
    for (const uint32_t filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_NEAREST);
    for (const uint32_t edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
    glGenFramebuffers(1, &target->Framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, target->Framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_TEXTURE_2D, target->Handle, 0);
    return target;
}

// Uploads the mesh at its first use, with all vertex attributes interleaved in one buffer.
void Graphics::Bind(const Mesh& mesh) {
    if (mesh.MeshHandles[0]) return glBindVertexArray(mesh.MeshHandles[0]);
    struct PackedVertex {
        Vec3 Point;
        std::array<int8_t, 4> Normal;
        Vec2 Texture;
        Mesh::FourBytes Colour, Joints, JointWeights;
    };
    std::vector<PackedVertex> corners(mesh.Points.size());
    for (size_t i = 0; i < corners.size(); ++i) {
        PackedVertex& corner = corners[i];
        const Vec3 normal = i < mesh.Normals.size() ? mesh.Normals[i] : Vec3(0, 1, 0);
        corner.Point = mesh.Points[i];
        for (int k = 0; k < 3; ++k)
            corner.Normal[static_cast<size_t>(k)] = static_cast<int8_t>(std::lround(std::clamp(normal[k], -1.0f, 1.0f) * 127));
        corner.Texture = i < mesh.TextureCoordinates.size() ? mesh.TextureCoordinates[i] : Vec2(0);
        corner.Colour = i < mesh.Colours.size() ? mesh.Colours[i] : Mesh::FourBytes{255, 255, 255, 255};
        corner.Joints = i < mesh.Joints.size() ? mesh.Joints[i] : Mesh::FourBytes{};
        corner.JointWeights = i < mesh.JointWeights.size() ? mesh.JointWeights[i] : Mesh::FourBytes{255, 0, 0, 0};
    }
    glGenVertexArrays(1, &mesh.MeshHandles[0]);
    glGenBuffers(2, &mesh.MeshHandles[1]);
    glBindVertexArray(mesh.MeshHandles[0]);
    glBindBuffer(GL_ARRAY_BUFFER, mesh.MeshHandles[1]);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(PackedVertex)), corners.data(), GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mesh.MeshHandles[2]);
    if (mesh.DetailLevels.empty()) BuildDetailLevels(mesh);
    const size_t own = mesh.Indices.size() * sizeof(uint32_t), coarse = mesh.DetailIndices.size() * sizeof(uint32_t);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(own + coarse), nullptr, GL_STATIC_DRAW);
    glBufferSubData(GL_ELEMENT_ARRAY_BUFFER, 0, static_cast<GLsizeiptr>(own), mesh.Indices.data());
    if (coarse)
        glBufferSubData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLintptr>(own), static_cast<GLsizeiptr>(coarse),
                        mesh.DetailIndices.data());
    const auto value = [](uint32_t place, int count, uint32_t type, bool isNormalised, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, count, type, isNormalised, sizeof(PackedVertex), reinterpret_cast<const void*>(offset));
    };
    value(0, 3, GL_FLOAT, false, offsetof(PackedVertex, Point));
    value(1, 3, GL_BYTE, true, offsetof(PackedVertex, Normal));
    value(2, 2, GL_FLOAT, false, offsetof(PackedVertex, Texture));
    value(3, 4, GL_UNSIGNED_BYTE, true, offsetof(PackedVertex, Colour));
    glEnableVertexAttribArray(4);
    glVertexAttribIPointer(4, 4, GL_UNSIGNED_BYTE, sizeof(PackedVertex),
                           reinterpret_cast<const void*>(offsetof(PackedVertex, Joints)));
    value(5, 4, GL_UNSIGNED_BYTE, true, offsetof(PackedVertex, JointWeights));
}

// Attributes of each instance: the first three rows of its transform (the fourth is always the same), and its texture region.
void Graphics::Bind(const Mesh& mesh, MeshInstances& copies, uint32_t firstCopy) {
    Bind(mesh);
    struct Copy {
        std::array<Vec4, 3> Rows;
        Vec4 Part;
    };
    if (!copies.Handle) glGenBuffers(1, &copies.Handle);
    glBindBuffer(GL_ARRAY_BUFFER, copies.Handle);
    if (!std::exchange(copies.AreInstancesUploaded, true)) {
        std::vector<Copy> rows(copies.InstanceTransforms.size());
        for (size_t i = 0; i < rows.size(); ++i) {
            const uint32_t copy = copies.InstanceUploadOrder[i];
            const Mat4 place = glm::transpose(copies.InstanceTransforms[copy]);
            rows[i] = {{place[0], place[1], place[2]},
                       copy < copies.InstanceTextureRegions.size() ? copies.InstanceTextureRegions[copy] : Vec4(0, 0, 1, 1)};
        }
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(rows.size() * sizeof(Copy)), rows.data(), GL_STATIC_DRAW);
    }
    for (uint32_t i = 0; i < 4; ++i) {
        glEnableVertexAttribArray(6 + i);
        glVertexAttribPointer(6 + i, 4, GL_FLOAT, false, sizeof(Copy),
                              reinterpret_cast<const void*>(firstCopy * sizeof(Copy) + i * sizeof(Vec4)));
        glVertexAttribDivisor(6 + i, 1);
    }
}

void Graphics::Apply(const ShaderProgram& program, const Material& material) {
    static const auto white = Texture::FromBytes(1, 1, std::array<uint8_t, 4>{255, 255, 255, 255});
    static const auto plain = Texture::FromBytes(1, 1, std::array<uint8_t, 4>{150, 140, 130, 255});
    // Textures that are still being painted, or too many that are ready at once, must not delay a frame in a window.
    const auto isAwaited = [](const BackgroundTexturePainter* painted) {
        return painted && !WaitsForTextures && !Application::Arguments().IsOffscreen &&
               (!painted->IsReady() || !HasTimeToUploadOrCompile());
    };
    for (const ShaderProgram::MaterialUniform& slot : program.MaterialUniforms) {
        const Material::Value* value = material.Find(slot.Name);
        if (!value) value = &program.File->Values.find(slot.Name)->second;
        if (slot.Type == GL_SAMPLER_2D) {
            const auto* texture = std::get_if<std::shared_ptr<const Texture>>(value);
            glActiveTexture(GL_TEXTURE0 + static_cast<uint32_t>(slot.TextureUnit));
            const Texture& shown = texture && *texture ? **texture : *white;
            const auto* const painted = shown.Painter.target<BackgroundTexturePainter>();
            const bool mustWait = isAwaited(painted);
            IsFrameIncomplete |= mustWait;
            const UploadAndCompileTimer preparing(painted && !mustWait &&
                                                  // `RunDrawCalls` already measures the whole first draw call of a material
                                                  EverDrawnMaterials.contains(&material));
            glBindTexture(GL_TEXTURE_2D, UploadIfChanged(mustWait ? *plain : shown));
        } else if (const auto* matrix = std::get_if<Mat4>(value)) {
            if (slot.Type == GL_FLOAT_MAT4) glUniformMatrix4fv(slot.UniformLocation, 1, false, &(*matrix)[0][0]);
        } else if (const auto* number = std::get_if<float>(value)) {
            if (slot.Type == GL_FLOAT) glUniform1f(slot.UniformLocation, *number);
        } else if (slot.Type == GL_FLOAT_VEC4) {
            if (const auto* vector = std::get_if<Vec4>(value)) glUniform4fv(slot.UniformLocation, 1, &vector->x);
            if (const auto* colour = std::get_if<Colour>(value)) glUniform4fv(slot.UniformLocation, 1, &colour->R);
        }
    }
}

void Graphics::DrawFullScreenTriangle() {
    static const auto triangle = [] {
        auto mesh = std::make_shared<Mesh>();
        mesh->Points = {{-1, -1, 0}, {-1, 3, 0}, {3, -1, 0}};
        mesh->Indices = {0, 1, 2};
        return mesh;
    }();
    glDisable(GL_CULL_FACE);
    Bind(*triangle);
    glDrawElements(GL_TRIANGLES, 3, GL_UNSIGNED_INT, nullptr);
}

void FullScreenPass::Draw(const std::shared_ptr<const Texture>& from, const std::shared_ptr<Texture>& into, Material& look) {
    const ShaderFile* file = Graphics::HasContext() ? ShaderFile::Find(look.Shader()) : nullptr;
    if (!file) return;
    if (from) look.Set("_MainTex", from);
    const Vec2 size = into ? Vec2(into->Width, into->Height) : Window::Size();
    glBindFramebuffer(GL_FRAMEBUFFER, into ? Graphics::FramebufferOf(*into) : 0);
    glViewport(0, 0, static_cast<int>(size.x), static_cast<int>(size.y));
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_BLEND);
    const ShaderProgram& program = file->ProgramFor(Plain);
    glUseProgram(program.Handle);
    Graphics::Apply(program, look);
    Graphics::DrawFullScreenTriangle();
}
