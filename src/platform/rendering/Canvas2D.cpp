#include "platform/rendering/Canvas2D.h"

#include <epoxy/gl.h>

#include <cstring>

#include "platform/application/Window.h"
#include "platform/rendering/AllEnabled.h"
#include "platform/rendering/Graphics.h"
#include "platform/rendering/MeshBuilder.h"
#include "platform/rendering/Shaders.h"

namespace {
struct Vertex {
    Vec2 Position, Texture;
    Mesh::FourBytes Colour, Border;
    Vec4 ShapeParameters;
    Vec2 ShapeKindAndSoftness;
};
struct DrawBatch { // a draw call: one texture and one clip area
    std::shared_ptr<const Texture> Picture;
    std::optional<Rect> Clip;
    size_t First = 0, Count = 0;
    bool operator==(const DrawBatch&) const = default;
};
} // namespace

struct DrawList {
    std::vector<Vertex> Vertices; // three for each triangle, without an index buffer
    std::vector<DrawBatch> Batches;
};

namespace {
std::vector<Vertex> Vertices;
std::vector<DrawBatch> Batches;
std::optional<Rect> Clip;
struct : DrawList {
    // The scene behind the interface: its plain colour, or a hash if nothing in it moves. Empty while the scene moves.
    std::variant<std::monostate, Colour, uint64_t> Behind;
    Vec2 Screen{0};
} LastInterfaceDrawList;

// Invisible shapes are not drawn: pages have large boxes that only receive touches, and covers that have almost faded out.
bool IsInvisible(Colour colour) { return ToBytes(colour)[3] <= 3; }

// The colour behind the interface if there is no scene; empty if there is one.
std::optional<Colour> ClearColourIfSceneEmpty() {
    const std::vector<Camera*>& cameras = AllEnabled<Camera>();
    if (cameras.empty()) return Colour{0, 0, 0, 1};
    const Camera& camera = *cameras.front();
    const bool isBlank = AllEnabled<Renderer>().empty() && AllEnabled<Line>().empty() && AllEnabled<Trail>().empty() &&
                         AllEnabled<Particles>().empty() && !RenderingSettings::Sky;
    if (!isBlank || cameras.size() > 1 || camera.Target || camera.PostProcess) return {};
    return camera.Background;
}

void AddVertices(const std::shared_ptr<const Texture>& picture, std::initializer_list<Vertex> corners) {
    const bool fits = !Batches.empty() && Batches.back().Clip == Clip &&
                      (!picture || !Batches.back().Picture || Batches.back().Picture == picture);
    if (!fits) Batches.push_back({picture, Clip, Vertices.size(), 0});
    if (picture) Batches.back().Picture = picture;
    Vertices.insert(Vertices.end(), corners);
    Batches.back().Count += corners.size();
}

void AddQuad(const std::shared_ptr<const Texture>& picture, const std::array<Vertex, 4>& c) {
    AddVertices(picture, {c[0], c[1], c[2], c[0], c[2], c[3]});
}

void AddTexturedQuad(const Corners2D& corners, const std::shared_ptr<const Texture>& texture, Rect part, Colour tint, float kind,
                     PictureClipping look = {}) {
    const std::array<Vec2, 4> at{Vec2(part.X, part.Y),
                                 {part.X, part.Y + part.Height},
                                 {part.X + part.Width, part.Y + part.Height},
                                 {part.X + part.Width, part.Y}};
    const Vec2 half{glm::distance(corners[0], corners[3]) / 2, glm::distance(corners[0], corners[1]) / 2};
    const Vec4 shape(half, std::min({look.Radius, half.x, half.y}), 0);
    // Boxes store the colour of their border in `Vertex::Border`. Pictures have no border, and store the positions of their
    // corners and `RadialFillShare` there.
    const auto turn = static_cast<uint8_t>(std::clamp(look.RadialFillShare, 0.0f, 1.0f) * 255 + 0.5f);
    const std::array<Mesh::FourBytes, 4> places{{{0, 0, turn, 0}, {0, 255, turn, 0}, {255, 255, turn, 0}, {255, 0, turn, 0}}};
    std::array<Vertex, 4> four;
    for (size_t i = 0; i < 4; ++i) four[i] = {corners[i], at[i], ToBytes(tint), places[i], shape, {kind, 0}};
    AddQuad(texture, four);
}
} // namespace

Corners2D CornersOf(Rect area) {
    return {Vec2(area.X, area.Y),
            {area.X, area.Y + area.Height},
            {area.X + area.Width, area.Y + area.Height},
            {area.X + area.Width, area.Y}};
}

void Canvas2D::SetClip(std::optional<Rect> area) { Clip = area; }
void Canvas2D::Picture(const Corners2D& corners, const std::shared_ptr<const Texture>& texture, Rect part, Colour tint,
                       PictureClipping look) {
    if (texture && !IsInvisible(tint)) AddTexturedQuad(corners, texture, part, tint, 0, look);
}
void Canvas2D::Glyph(const Corners2D& corners, const std::shared_ptr<const Texture>& atlas, Rect part, Colour tint) {
    if (atlas && !IsInvisible(tint)) AddTexturedQuad(corners, atlas, part, tint, 1);
}

void Canvas2D::Pie(const Corners2D& corners, float part, float ring, Colour tint) {
    const Vec2 half{glm::distance(corners[0], corners[3]) / 2, glm::distance(corners[0], corners[1]) / 2};
    if (half.x <= 0 || half.y <= 0 || IsInvisible(tint)) return;
    constexpr std::array<Vec2, 4> ways{Vec2(-1, -1), {-1, 1}, {1, 1}, {1, -1}};
    std::array<Vertex, 4> four;
    for (size_t i = 0; i < 4; ++i) four[i] = {corners[i], ways[i] * half, ToBytes(tint), {}, {half, part, ring}, {4, 0}};
    AddQuad(nullptr, four);
}

void Canvas2D::Box(const Corners2D& corners, const BoxLook& look) {
    const Vec2 half{glm::distance(corners[0], corners[3]) / 2, glm::distance(corners[0], corners[1]) / 2};
    if (half.x <= 0 || half.y <= 0) return;
    if (IsInvisible(look.Top) && IsInvisible(look.Bottom) && (look.BorderWidth <= 0 || IsInvisible(look.Border))) return;
    // `edge`: the drawn area is larger than the box by so many pixels, as room for the soft edge
    const float radius = std::min({look.Radius, half.x, half.y}), edge = std::max(1.0f, look.SoftEdgeWidth);
    const Vec2 centre = (corners[0] + corners[2]) * 0.5f;
    const Vec2 across = (corners[3] - corners[0]) / (2 * half.x), up = (corners[1] - corners[0]) / (2 * half.y);
    std::array<Vertex, 4> four;
    constexpr std::array<Vec2, 4> ways{Vec2(-1, -1), {-1, 1}, {1, 1}, {1, -1}};
    for (size_t i = 0; i < 4; ++i) {
        const Vec2 at = ways[i] * (half + edge);
        four[i] = {centre + across * at.x + up * at.y,
                   at,
                   ToBytes(ways[i].y > 0 ? look.Top : look.Bottom),
                   ToBytes(look.Border),
                   {half, radius, look.BorderWidth},
                   {2, look.SoftEdgeWidth}};
    }
    AddQuad(nullptr, four);
}

void Canvas2D::Triangles(std::span<const Vec2> points, std::span<const Colour> colours) {
    for (size_t i = 0; i + 2 < points.size(); i += 3) {
        const auto corner = [&](size_t k) {
            return Vertex{points[k], Vec2(0), ToBytes(colours.size() == points.size() ? colours[k] : colours[0]),
                          {},        Vec4(0), {3, 0}};
        };
        AddVertices(nullptr, {corner(i), corner(i + 1), corner(i + 2)});
    }
}

std::shared_ptr<const DrawList> Canvas2D::LastFrame() { return std::make_shared<DrawList>(LastInterfaceDrawList); }
void Canvas2D::ReplaceDrawing(const DrawList& drawing, float alpha) {
    Vertices.clear();
    Batches.clear();
    DrawOnTop(drawing, alpha);
}
void Canvas2D::DrawOnTop(const DrawList& drawing, float alpha) {
    const auto fade = [alpha](Mesh::FourBytes& colour) {
        colour[3] = static_cast<uint8_t>(static_cast<float>(colour[3]) * alpha);
    };
    const size_t first = Vertices.size();
    for (Vertex corner : drawing.Vertices) {
        fade(corner.Colour);
        if (corner.ShapeKindAndSoftness.x == 2) fade(corner.Border);
        Vertices.push_back(corner);
    }
    for (DrawBatch run : drawing.Batches) {
        run.First += first;
        Batches.push_back(run);
    }
}
void Canvas2D::Clear() {
    std::swap(Vertices, LastInterfaceDrawList.Vertices);
    std::swap(Batches, LastInterfaceDrawList.Batches);
    Vertices.clear();
    Batches.clear();
    Clip.reset();
}

// Skips a frame that looks like the last one, such as a menu page or a paused match. Without a graphics card, drawing it again
// would keep the processor busy, and a phone would get warm.
bool Graphics::SkipUnchangedFrame(Vec2 screen) {
    decltype(LastInterfaceDrawList.Behind) behind;
    if (const auto plain = ClearColourIfSceneEmpty())
        behind = *plain;
    else if (const auto scene = HashStillScene())
        behind = *scene;
    const bool mayStay = !std::holds_alternative<std::monostate>(behind);
    const auto hasNewPixels = [](const DrawBatch& run) {
        return run.Picture && run.Picture->UploadedTextureVersion != run.Picture->Version;
    };
    const bool isShown =
        mayStay && Window::IsLastFrameVisible() && LastInterfaceDrawList.Behind == behind &&
        LastInterfaceDrawList.Screen == screen && LastInterfaceDrawList.Batches == Batches &&
        LastInterfaceDrawList.Vertices.size() == Vertices.size() &&
        (Vertices.empty() || // `memcmp` must not get the null pointer of an empty list
         std::memcmp(LastInterfaceDrawList.Vertices.data(), Vertices.data(), Vertices.size() * sizeof(Vertex)) == 0) &&
        std::none_of(Batches.begin(), Batches.end(), hasNewPixels);
    if (isShown)
        Canvas2D::Clear();
    else if (Window::ShouldDrawEveryFrame())
        LastInterfaceDrawList.Behind = behind, LastInterfaceDrawList.Screen = screen;
    return isShown;
}

void Graphics::DrawInterface(Vec2 screen) {
    if (Vertices.empty()) return Canvas2D::Clear();
    static uint32_t array = 0, buffer = 0;
    if (!array) {
        glGenVertexArrays(1, &array);
        glGenBuffers(1, &buffer);
        glBindVertexArray(array);
        glBindBuffer(GL_ARRAY_BUFFER, buffer);
        const auto value = [](uint32_t place, int count, uint32_t type, size_t offset) {
            glEnableVertexAttribArray(place);
            glVertexAttribPointer(place, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                                  reinterpret_cast<const void*>(offset));
        };
        value(0, 2, GL_FLOAT, offsetof(Vertex, Position));
        value(1, 2, GL_FLOAT, offsetof(Vertex, Texture));
        value(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, Colour));
        value(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, Border));
        value(4, 4, GL_FLOAT, offsetof(Vertex, ShapeParameters));
        value(5, 2, GL_FLOAT, offsetof(Vertex, ShapeKindAndSoftness));
    }
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, static_cast<int>(screen.x), static_cast<int>(screen.y));
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(Vertices.size() * sizeof(Vertex)), Vertices.data(), GL_STREAM_DRAW);
    static const ShaderFile* file = ShaderFile::Find("Interface");
    if (!file) return Canvas2D::Clear();
    const ShaderProgram& program = file->ProgramFor(Plain);
    glUseProgram(program.Handle);
    glUniform2f(program.Find("Screen"), screen.x, screen.y);
    glUniform1i(program.Find("Picture"), 0);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glActiveTexture(GL_TEXTURE0);
    for (const DrawBatch& run : Batches) {
        glBindTexture(GL_TEXTURE_2D, run.Picture ? UploadIfChanged(*run.Picture) : 0);
        if (run.Clip) {
            glEnable(GL_SCISSOR_TEST);
            glScissor(static_cast<int>(std::floor(run.Clip->X)), static_cast<int>(std::floor(run.Clip->Y)),
                      std::max(0, static_cast<int>(std::ceil(run.Clip->Width))),
                      std::max(0, static_cast<int>(std::ceil(run.Clip->Height))));
        } else
            glDisable(GL_SCISSOR_TEST);
        glDrawArrays(GL_TRIANGLES, static_cast<int>(run.First), static_cast<int>(run.Count));
    }
    glDisable(GL_SCISSOR_TEST);
    Canvas2D::Clear();
}
