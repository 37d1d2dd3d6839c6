#include <epoxy/gl.h>

#include "platform/application/Application.h"
#include "platform/core/Engine.h"
#include "platform/physics/Physics.h"
#include "platform/rendering/Graphics.h"
#include "platform/rendering/Registered.h"

bool RecordsDrawing = false;
std::vector<Drawn> LastDrawn;

struct Graphics::Piece {
    const Renderer* Shown;
    const Mesh* Shape;
    const Material* Look;
    uint32_t First, Count; // corners
    float Way;             // from the camera
    bool IsBlended;
};

namespace {
constexpr int ShadowSize = 1024;

struct FrameBlock { // as in Common.glsl
    Mat4 ViewProjection{1};
    std::array<Mat4, 2> ShadowPlaces{Mat4(1), Mat4(1)};
    Vec4 CameraPlace{0}, SunDirection{0, 1, 0, 0}, SunColour{0}, SkyAmbient{0}, GroundAmbient{0}, FogColour{0}, FogRange{0};
    std::array<Vec4, 3> HelperDirections{Vec4(0), Vec4(0), Vec4(0)}, HelperColours{Vec4(0), Vec4(0), Vec4(0)};
    Vec4 Screen{0};
};
FrameBlock Frame;
uint32_t FrameBuffer = 0, ShadowMap = 0, ShadowTarget = 0;
uint32_t Smooth = 0, SmoothColour = 0, SmoothDepth = 0; // four samples a pixel
Vec2 SmoothSize{0};

Vec4 Linear(Colour colour, float strength) {
    return {colour.R * colour.R * strength, colour.G * colour.G * strength, colour.B * colour.B * strength, colour.A};
}

bool IsSeen(const Mat4& clip, const Bounds& extent, const Mat4& place) {
    const Mat4 all = clip * place;
    std::array<int, 6> outside{};
    for (int i = 0; i < 8; ++i) {
        const Vec3 corner = extent.Centre + extent.Size * Vec3(i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f);
        const Vec4 at = all * Vec4(corner, 1);
        outside[0] += at.x < -at.w;
        outside[1] += at.x > at.w;
        outside[2] += at.y < -at.w;
        outside[3] += at.y > at.w;
        outside[4] += at.z < -at.w;
        outside[5] += at.z > at.w;
    }
    return std::none_of(outside.begin(), outside.end(), [](int count) { return count == 8; });
}

void ReadLights() {
    Frame.SunColour = Vec4(0);
    Frame.HelperColours = {Vec4(0), Vec4(0), Vec4(0)};
    size_t helpers = 0;
    bool hasSun = false;
    for (const Light* light : Registered<Light>()) {
        const Vec3 towards = light->Object().Rotation() * Vec3(0, 0, -1);
        if (light->CastsShadows && !std::exchange(hasSun, true)) {
            Frame.SunDirection = Vec4(towards, Frame.SunDirection.w);
            Frame.SunColour = Linear(light->Tint, light->Intensity);
        } else if (helpers < 3) {
            Frame.HelperDirections[helpers] = Vec4(towards, 0);
            Frame.HelperColours[helpers++] = Linear(light->Tint, light->Intensity);
        }
    }
    Frame.SkyAmbient = Linear(Scenery::Ambient, Scenery::AmbientIntensity);
    Frame.GroundAmbient = Linear(Scenery::Ground, Scenery::AmbientIntensity);
    Frame.FogColour = {Scenery::Fog.R, Scenery::Fog.G, Scenery::Fog.B, Scenery::HasFog ? 1 : 0};
    Frame.FogRange = {Scenery::FogStart, Scenery::FogEnd, Scenery::ShadowNear, Scenery::ShadowFar};
}

void SendFrame() {
    if (!FrameBuffer) glGenBuffers(1, &FrameBuffer);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, FrameBuffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof(FrameBlock), &Frame, GL_DYNAMIC_DRAW);
}

// Objects that move in fixed steps are drawn between the last two; the ball's body tells where.
class BetweenSteps {
public:
    BetweenSteps() {
        for (Body* body : Registered<Body>()) {
            const Vec3 place = body->Object().Position(), drawn = body->DrawnPosition();
            if (place == drawn) continue;
            Moved.emplace_back(&body->Object(), place);
            body->Object().SetPosition(drawn);
        }
    }
    ~BetweenSteps() {
        for (const auto& [object, place] : Moved) object->SetPosition(place);
    }

private:
    std::vector<std::pair<SceneObject*, Vec3>> Moved;
};

void PrepareShadows() {
    const int maps = Scenery::Quality() >= 4 ? 2 : Scenery::Quality() >= 2 ? 1 : 0;
    Frame.SunDirection.w = static_cast<float>(Frame.SunColour == Vec4(0) ? 0 : maps);
    static int made = -1;
    if (made == maps) return;
    made = maps;
    if (!ShadowMap) glGenTextures(1, &ShadowMap);
    if (!ShadowTarget) glGenFramebuffers(1, &ShadowTarget);
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, ShadowMap);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, ShadowSize * std::max(1, maps), ShadowSize, 0, GL_DEPTH_COMPONENT,
                 GL_UNSIGNED_INT, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
    glBindFramebuffer(GL_FRAMEBUFFER, ShadowTarget);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, ShadowMap, 0);
    const GLenum none = GL_NONE;
    glDrawBuffers(1, &none);
}

// The box that the sun looks at: around what lies in front of the camera, moved by whole pixels so that edges stand still.
Mat4 ShadowPlace(const Camera& camera, float reach) {
    const Vec3 eye = camera.Object().Position(), forward = camera.Object().Rotation() * Vec3(0, 0, 1);
    Vec3 centre = eye + forward * (reach / 2);
    centre.y = std::clamp(centre.y, 0.0f, 2.0f); // everything that casts one stands on the ground
    const float radius = reach * 0.55f;
    const Quat turn = LookRotation(-Vec3(Frame.SunDirection));
    const Quat back = glm::inverse(turn);
    Vec3 at = back * centre;
    const float pixel = 2 * radius / ShadowSize;
    at.x = std::floor(at.x / pixel) * pixel;
    at.y = std::floor(at.y / pixel) * pixel;
    const float depth = std::max(60.0f, radius * 2);
    Mat4 projection(1);
    projection[0][0] = projection[1][1] = 1 / radius;
    projection[2][2] = 1 / depth;
    Mat4 view = glm::mat4_cast(back);
    view[3] = Vec4(-at, 1);
    return projection * view;
}

void PrepareSmooth(Vec2 size) {
    if (SmoothSize == size) return;
    SmoothSize = size;
    const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
    if (!Smooth) {
        glGenFramebuffers(1, &Smooth);
        glGenRenderbuffers(1, &SmoothColour);
        glGenRenderbuffers(1, &SmoothDepth);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, Smooth);
    glBindRenderbuffer(GL_RENDERBUFFER, SmoothColour);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, 4, GL_RGBA8, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, SmoothColour);
    glBindRenderbuffer(GL_RENDERBUFFER, SmoothDepth);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, 4, GL_DEPTH_COMPONENT24, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, SmoothDepth);
}
} // namespace

std::vector<Graphics::Piece> Graphics::PiecesFor(const Camera& camera, bool forShadows) {
    static const Material plain("Lit");
    const Mat4 clip = camera.Projection() * camera.View();
    const Vec3 eye = camera.Object().Position();
    std::vector<Piece> pieces;
    for (const Renderer* renderer : Registered<Renderer>()) {
        const Mesh* mesh = renderer->Shape.get();
        if (!mesh || mesh->Corners.empty() || !(camera.Shows >> renderer->Object().Layer & 1) ||
            (forShadows && !renderer->CastsShadows))
            continue;
        const Mat4& place = renderer->Object().LocalToWorld();
        Bounds extent = mesh->Extent();
        if (!renderer->Joints.empty() && renderer->Joints[0]) extent = {Vec3(0, 1, 0), Vec3(4)}; // wherever its joints carry it
        const Mat4 around =
            renderer->Joints.empty() || !renderer->Joints[0] ? place : glm::translate(Mat4(1), renderer->Joints[0]->Position());
        if (!forShadows && !IsSeen(clip, extent, around)) continue;
        const float way = glm::distance(eye, Vec3(around * Vec4(extent.Centre, 1)));
        if (forShadows && way > Scenery::ShadowFar + glm::length(extent.Size)) continue;
        const size_t parts = mesh->Parts.size() + 1;
        for (size_t i = 0; i < parts; ++i) {
            const uint32_t first = i == 0 ? 0 : mesh->Parts[i - 1];
            const uint32_t end = i + 1 < parts ? mesh->Parts[i] : static_cast<uint32_t>(mesh->Corners.size());
            const Material* look = i < renderer->Materials.size() ? renderer->Materials[i].get()
                                   : renderer->Materials.empty()  ? nullptr
                                                                  : renderer->Materials.back().get();
            if (!look) look = &plain;
            if (end > first) pieces.push_back({renderer, mesh, look, first, end - first, way, false});
        }
    }
    return pieces;
}

void Graphics::DrawPiece(const Piece& piece, const Program& program) {
    Bind(*piece.Shape);
    const auto& joints = piece.Shown->Joints;
    if (joints.empty())
        glUniformMatrix4fv(program.Find("Model"), 1, false, &piece.Shown->Object().LocalToWorld()[0][0]);
    else {
        static std::array<Vec4, 3 * 64> rows;
        const size_t count = std::min<size_t>({joints.size(), piece.Shape->BindPoses.size(), 64});
        for (size_t i = 0; i < count; ++i) {
            const Mat4 place = glm::transpose((joints[i] ? joints[i]->LocalToWorld() : Mat4(1)) * piece.Shape->BindPoses[i]);
            for (int k = 0; k < 3; ++k) rows[i * 3 + static_cast<size_t>(k)] = place[k];
        }
        glUniform4fv(program.Find("Joints"), static_cast<int>(count * 3), &rows[0].x);
    }
    glDrawElements(GL_TRIANGLES, static_cast<int>(piece.Count), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(piece.First * sizeof(uint32_t)));
}

void Graphics::DrawShadows(const Camera& camera, const std::vector<Piece>& pieces) {
    const int maps = static_cast<int>(Frame.SunDirection.w);
    Frame.ShadowPlaces = {ShadowPlace(camera, maps == 1 ? Scenery::ShadowFar : Scenery::ShadowNear),
                          ShadowPlace(camera, Scenery::ShadowFar)};
    glBindFramebuffer(GL_FRAMEBUFFER, ShadowTarget);
    glViewport(0, 0, ShadowSize * maps, ShadowSize);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(true);
    glDisable(GL_BLEND);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 3);
    glDisable(GL_CULL_FACE);
    for (int map = 0; map < maps; ++map) {
        const Mat4& place = Frame.ShadowPlaces[static_cast<size_t>(map)];
        glViewport(ShadowSize * map, 0, ShadowSize, ShadowSize);
        for (const bool isSkinned : {false, true}) {
            const Program& program = ProgramFor("Depth", isSkinned);
            glUseProgram(program.Handle);
            glUniformMatrix4fv(program.Find("Shadow"), 1, false, &place[0][0]);
            for (const Piece& piece : pieces) {
                if (piece.Shown->Joints.empty() == isSkinned || ProgramFor(piece.Look->Shader(), isSkinned).IsBlended) continue;
                if (!isSkinned && !IsSeen(place, piece.Shape->Extent(), piece.Shown->Object().LocalToWorld())) continue;
                glUseProgram(program.Handle);
                DrawPiece(piece, program);
            }
        }
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void Graphics::DrawCamera(const Camera& camera, Vec2 screen) {
    // Cut at the screen's edge, then fitted.
    const float left = std::clamp(camera.Viewport.X, 0.0f, 1.0f), low = std::clamp(camera.Viewport.Y, 0.0f, 1.0f);
    const float right = std::clamp(camera.Viewport.X + camera.Viewport.Width, left, 1.0f),
                high = std::clamp(camera.Viewport.Y + camera.Viewport.Height, low, 1.0f);
    if (right - left <= 0 || high - low <= 0) return;
    const bool isSmooth = Scenery::Quality() >= 4;

    Frame.ViewProjection = camera.Projection() * camera.View();
    Frame.CameraPlace = Vec4(camera.Object().Position(), static_cast<float>(Time::Now()));
    Frame.Screen = {screen.x, screen.y, static_cast<float>(Scenery::Quality()), 0};
    PrepareShadows();
    if (Frame.SunDirection.w > 0) DrawShadows(camera, PiecesFor(camera, true));
    SendFrame();

    if (isSmooth) PrepareSmooth(screen);
    glBindFramebuffer(GL_FRAMEBUFFER, isSmooth ? Smooth : 0);
    const auto pixels = [](float part, float size) { return static_cast<int>(std::lround(part * size)); };
    glViewport(pixels(left, screen.x), pixels(low, screen.y), pixels(right - left, screen.x), pixels(high - low, screen.y));
    glScissor(pixels(left, screen.x), pixels(low, screen.y), pixels(right - left, screen.x), pixels(high - low, screen.y));
    glEnable(GL_SCISSOR_TEST);
    glClearColor(Scenery::Fog.R, Scenery::Fog.G, Scenery::Fog.B, 1);
    glDepthMask(true);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, ShadowMap);

    auto pieces = PiecesFor(camera, false);
    for (Piece& piece : pieces) piece.IsBlended = ProgramFor(piece.Look->Shader(), !piece.Shown->Joints.empty()).IsBlended;
    // Solid things from near to far, so that little is drawn twice; then the sky; then what one sees through, from far to near.
    std::sort(pieces.begin(), pieces.end(), [](const Piece& a, const Piece& b) {
        if (a.IsBlended != b.IsBlended) return b.IsBlended;
        if (a.Look->Order != b.Look->Order) return a.Look->Order < b.Look->Order;
        return a.IsBlended ? a.Way > b.Way : a.Way < b.Way;
    });
    const auto drawAll = [&](bool isBlended) {
        const Program* current = nullptr;
        const Material* look = nullptr;
        for (const Piece& piece : pieces) {
            if (piece.IsBlended != isBlended) continue;
            const Program& program = ProgramFor(piece.Look->Shader(), !piece.Shown->Joints.empty());
            if (&program != current) {
                glUseProgram(program.Handle);
                if (program.ShowsBothSides)
                    glDisable(GL_CULL_FACE);
                else
                    glEnable(GL_CULL_FACE);
                look = nullptr;
                current = &program;
            }
            if (piece.Look != look) Apply(program, *piece.Look);
            look = piece.Look;
            DrawPiece(piece, program);
            if (RecordsDrawing)
                LastDrawn.push_back({piece.Shown->Object().Name, piece.Look->Shader(), static_cast<int>(piece.Count / 3)});
        }
    };
    glDisable(GL_BLEND);
    drawAll(false);

    if (Scenery::Sky) {
        static const auto screenTriangle = [] {
            auto mesh = std::make_shared<Mesh>();
            mesh->Points = {{-1, -1, 0}, {-1, 3, 0}, {3, -1, 0}};
            mesh->Corners = {0, 1, 2};
            return mesh;
        }();
        const Program& program = ProgramFor(Scenery::Sky->Shader(), false);
        glUseProgram(program.Handle);
        Apply(program, *Scenery::Sky);
        const Mat4 fromScreen = glm::inverse(Frame.ViewProjection);
        glUniformMatrix4fv(program.Find("FromScreen"), 1, false, &fromScreen[0][0]);
        glDisable(GL_CULL_FACE);
        Bind(*screenTriangle);
        glDrawElements(GL_TRIANGLES, 3, GL_UNSIGNED_INT, nullptr);
    }
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDepthMask(false);
    drawAll(true);
    DrawRibbons(camera);
    glDepthMask(true);

    if (isSmooth) {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, Smooth);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
        const int x = pixels(left, screen.x), y = pixels(low, screen.y), x2 = pixels(right, screen.x),
                  y2 = pixels(high, screen.y);
        glBlitFramebuffer(x, y, x2, y2, x, y, x2, y2, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
    }
}

// Lines, trails and particles turn towards the camera; they are few, and built anew for each frame.
void Graphics::DrawRibbons(const Camera& camera) {
    Mesh mesh;
    const Vec3 eye = camera.Object().Position();
    const auto corner = [&](Vec3 point, Colour colour) {
        const auto byte = [](float value) { return static_cast<uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255); };
        mesh.Points.push_back(point);
        mesh.Colours.push_back({byte(colour.R), byte(colour.G), byte(colour.B), byte(colour.A)});
    };
    const auto ribbon = [&](const std::vector<Vec3>& points, float width, Colour from, Colour to) {
        for (size_t i = 0; i < points.size(); ++i) {
            const Vec3 along = points[std::min(i + 1, points.size() - 1)] - points[i > 0 ? i - 1 : 0];
            const Vec3 side = Normalised(glm::cross(along, points[i] - eye)) * (width / 2);
            const Colour colour =
                Lerp(from, to, static_cast<float>(i) / static_cast<float>(std::max<size_t>(1, points.size() - 1)));
            corner(points[i] - side, colour);
            corner(points[i] + side, colour);
            const auto last = static_cast<uint32_t>(mesh.Points.size());
            if (i > 0) mesh.Corners.insert(mesh.Corners.end(), {last - 4, last - 3, last - 2, last - 2, last - 3, last - 1});
        }
    };
    for (const auto& line : FindAll<Line>(Search::Active)) ribbon(line->Points, line->Width, line->From, line->To);
    for (const auto& trail : FindAll<Trail>(Search::Active)) {
        std::vector<Vec3> points;
        for (const auto& [time, point] : trail->Way) points.push_back(point);
        Colour gone = trail->Tint;
        gone.A = 0;
        ribbon(points, trail->Width, gone, trail->Tint);
    }
    const Quat turn = camera.Object().Rotation();
    for (const auto& particles : FindAll<Particles>(Search::Active))
        for (const auto& grain : particles->Grains) {
            const Vec3 side = turn * Vec3(particles->Size / 2, 0, 0), up = turn * Vec3(0, particles->Size / 2, 0);
            const Colour colour = Lerp(particles->From, particles->To, grain.Age / particles->Lifetime);
            const auto first = static_cast<uint32_t>(mesh.Points.size());
            for (const Vec3& way : {-side - up, up - side, side + up, side - up}) corner(grain.Place + way, colour);
            mesh.Corners.insert(mesh.Corners.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        }
    if (mesh.Corners.empty()) return;
    static const Material look("Unlit");
    const Program& program = ProgramFor("Unlit", false);
    glUseProgram(program.Handle);
    Apply(program, look);
    const Mat4 still(1);
    glUniformMatrix4fv(program.Find("Model"), 1, false, &still[0][0]);
    glDisable(GL_CULL_FACE);
    Bind(mesh);
    glDrawElements(GL_TRIANGLES, static_cast<int>(mesh.Corners.size()), GL_UNSIGNED_INT, nullptr);
}

void Graphics::DrawScene(Vec2 screen) {
    LastDrawn.clear();
    const BetweenSteps between;
    ReadLights();
    auto cameras = Registered<Camera>();
    std::stable_sort(cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) { return a->Order < b->Order; });
    if (!IsReady()) {
        for (const Camera* camera : cameras)
            if (RecordsDrawing)
                for (const Piece& piece : PiecesFor(*camera, false))
                    LastDrawn.push_back({piece.Shown->Object().Name, piece.Look->Shader(), static_cast<int>(piece.Count / 3)});
        return;
    }
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, static_cast<int>(screen.x), static_cast<int>(screen.y));
    if (cameras.empty()) {
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    for (const Camera* camera : cameras) DrawCamera(*camera, screen);
}
