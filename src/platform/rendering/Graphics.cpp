#include "platform/rendering/Graphics.h"

#include <epoxy/gl.h>

#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/assets/Assets.h"

namespace {
std::map<std::pair<std::string, bool>, Program> Programs;
std::vector<uint32_t> DeadTextures;
std::vector<std::array<uint32_t, 3>> DeadMeshes;

uint32_t Compile(uint32_t kind, const std::string& text, const std::string& name) {
    const uint32_t shader = glCreateShader(kind);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    int isGood = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (isGood) return shader;
    std::array<char, 2000> problem{};
    glGetShaderInfoLog(shader, problem.size() - 1, nullptr, problem.data());
    Log::Write(LogLevel::Error, "shaders/" + name + ".glsl: " + problem.data());
    return shader;
}
} // namespace

bool Graphics::IsReady() { return Window::IsOpen(); }

int Program::Find(std::string_view uniform) const {
    const auto known = Places.find(uniform);
    if (known != Places.end()) return known->second;
    const std::string name(uniform);
    return Places.emplace(name, glGetUniformLocation(Handle, name.c_str())).first->second;
}

const Program& Graphics::ProgramFor(const std::string& shader, bool isSkinned) {
    const auto [entry, isNew] = Programs.try_emplace({shader, isSkinned});
    Program& program = entry->second;
    if (!isNew) return program;
    const auto text = Assets::ReadFile(Assets::Folder() + "/shaders/" + shader + ".glsl");
    if (!text) {
        Log::Write(LogLevel::Error, "There is no shader \"" + shader + "\"");
        program = ProgramFor("Unlit", isSkinned);
        return program;
    }
    const bool isScene = shader != "Interface";
    const std::string common = isScene ? Assets::ReadFile(Assets::Folder() + "/shaders/Common.glsl").value_or("") : "";
    const std::string head =
        "#version 310 es\n#define TIER " + std::to_string(Scenery::Quality()) + "\n" + (isSkinned ? "#define SKINNED\n" : "");
    program.IsBlended = text->find("// blend: alpha") != std::string::npos;
    program.ShowsBothSides = text->find("// cull: off") != std::string::npos;
    program.IsLast = text->find("// depth: last") != std::string::npos;
    program.Handle = glCreateProgram();
    for (const auto& [kind, define] : {std::pair(GL_VERTEX_SHADER, "#define VERTEX\n"), std::pair(GL_FRAGMENT_SHADER, "")}) {
        const uint32_t stage = Compile(static_cast<uint32_t>(kind), head + define + common + "\n#line 1\n" + *text, shader);
        glAttachShader(program.Handle, stage);
        glDeleteShader(stage);
    }
    glLinkProgram(program.Handle);
    if (const uint32_t block = glGetUniformBlockIndex(program.Handle, "Frame"); block != GL_INVALID_INDEX)
        glUniformBlockBinding(program.Handle, block, 0);
    glUseProgram(program.Handle);
    glUniform1i(program.Find("ShadowMaps"), 1);
    return program;
}

void Graphics::ForgetPrograms() {
    if (IsReady())
        for (const auto& [name, program] : Programs) glDeleteProgram(program.Handle);
    Programs.clear();
}

uint32_t Graphics::Upload(const Texture& texture) {
    if (texture.Handle && texture.Uploaded == texture.Version) return texture.Handle;
    if (!texture.Handle) glGenTextures(1, &texture.Handle);
    texture.Uploaded = texture.Version;
    glBindTexture(GL_TEXTURE_2D, texture.Handle);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.Width, texture.Height, 0, GL_RGBA, GL_UNSIGNED_BYTE, texture.Pixels.data());
    if (texture.HasSmallerLevels) glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, texture.HasSmallerLevels ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    const int edge = texture.Repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
    return texture.Handle;
}

void Graphics::Release(Texture& texture) {
    if (texture.Handle) DeadTextures.push_back(texture.Handle);
}
void Graphics::Release(Mesh& mesh) {
    if (mesh.Handles[0]) DeadMeshes.push_back(mesh.Handles);
}

// One buffer holds all of a corner's values.
void Graphics::Bind(const Mesh& mesh) {
    if (!DeadTextures.empty()) {
        glDeleteTextures(static_cast<int>(DeadTextures.size()), DeadTextures.data());
        DeadTextures.clear();
    }
    for (const auto& handles : std::exchange(DeadMeshes, {})) {
        glDeleteVertexArrays(1, &handles[0]);
        glDeleteBuffers(2, &handles[1]);
    }
    if (mesh.Handles[0]) return glBindVertexArray(mesh.Handles[0]);

    struct Corner {
        Vec3 Point;
        std::array<int8_t, 4> Normal;
        Vec2 Texture;
        Mesh::Four Colour, Joints, Shares;
    };
    std::vector<Corner> corners(mesh.Points.size());
    for (size_t i = 0; i < corners.size(); ++i) {
        Corner& corner = corners[i];
        const Vec3 normal = i < mesh.Normals.size() ? mesh.Normals[i] : Vec3(0, 1, 0);
        corner.Point = mesh.Points[i];
        for (int k = 0; k < 3; ++k)
            corner.Normal[static_cast<size_t>(k)] = static_cast<int8_t>(std::lround(std::clamp(normal[k], -1.0f, 1.0f) * 127));
        corner.Texture = i < mesh.TexturePoints.size() ? mesh.TexturePoints[i] : Vec2(0);
        corner.Colour = i < mesh.Colours.size() ? mesh.Colours[i] : Mesh::Four{255, 255, 255, 255};
        corner.Joints = i < mesh.Joints.size() ? mesh.Joints[i] : Mesh::Four{};
        corner.Shares = i < mesh.Shares.size() ? mesh.Shares[i] : Mesh::Four{255, 0, 0, 0};
    }
    glGenVertexArrays(1, &mesh.Handles[0]);
    glGenBuffers(2, &mesh.Handles[1]);
    glBindVertexArray(mesh.Handles[0]);
    glBindBuffer(GL_ARRAY_BUFFER, mesh.Handles[1]);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(Corner)), corners.data(), GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mesh.Handles[2]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(mesh.Corners.size() * sizeof(uint32_t)), mesh.Corners.data(),
                 GL_STATIC_DRAW);
    const auto value = [](uint32_t place, int count, uint32_t type, bool isNormalised, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, count, type, isNormalised, sizeof(Corner), reinterpret_cast<const void*>(offset));
    };
    value(0, 3, GL_FLOAT, false, offsetof(Corner, Point));
    value(1, 3, GL_BYTE, true, offsetof(Corner, Normal));
    value(2, 2, GL_FLOAT, false, offsetof(Corner, Texture));
    value(3, 4, GL_UNSIGNED_BYTE, true, offsetof(Corner, Colour));
    glEnableVertexAttribArray(4);
    glVertexAttribIPointer(4, 4, GL_UNSIGNED_BYTE, sizeof(Corner), reinterpret_cast<const void*>(offsetof(Corner, Joints)));
    value(5, 4, GL_UNSIGNED_BYTE, true, offsetof(Corner, Shares));
}

void Graphics::Apply(const Program& program, const Material& material) {
    static const auto white = Texture::FromBytes(1, 1, std::array<uint8_t, 4>{255, 255, 255, 255});
    const auto setColour = [&](const char* name, Colour otherwise) { // what a material leaves out
        if (const int place = program.Find(name); place >= 0 && !material.Has(name))
            glUniform4f(place, otherwise.R, otherwise.G, otherwise.B, otherwise.A);
    };
    setColour("_Color", {});
    setColour("_MainTex_ST", {1, 1, 0, 0});
    for (const char* name : {"_Gloss", "_Cutoff", "_Emission"})
        if (const int place = program.Find(name); place >= 0 && !material.Has(name)) glUniform1f(place, 0);
    int unit = 2;
    const auto setTexture = [&](int place, const Texture& texture) {
        glActiveTexture(GL_TEXTURE0 + static_cast<uint32_t>(unit));
        glBindTexture(GL_TEXTURE_2D, Upload(texture));
        glUniform1i(place, unit++);
    };
    if (const int place = program.Find("_MainTex"); place >= 0 && !material.Has("_MainTex")) setTexture(place, *white);
    for (const auto& [name, value] : material.Values) {
        const int place = program.Find(name);
        if (place < 0) continue;
        if (const auto* number = std::get_if<float>(&value))
            glUniform1f(place, *number);
        else if (const auto* vector = std::get_if<Vec4>(&value))
            glUniform4fv(place, 1, &vector->x);
        else if (const auto* colour = std::get_if<Colour>(&value))
            glUniform4fv(place, 1, &colour->R);
        else if (const auto* matrix = std::get_if<Mat4>(&value))
            glUniformMatrix4fv(place, 1, false, &(*matrix)[0][0]);
        else if (const auto& texture = std::get<std::shared_ptr<const Texture>>(value))
            setTexture(place, *texture);
        else
            setTexture(place, *white);
    }
}
