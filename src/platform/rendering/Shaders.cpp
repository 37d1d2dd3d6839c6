#include "platform/rendering/Shaders.h"

#include <epoxy/gl.h>

#include <sstream>

#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/assets/Assets.h"

namespace {
std::map<std::string, std::unique_ptr<ShaderFile>>& Files() {
    static std::map<std::string, std::unique_ptr<ShaderFile>> files;
    return files;
}

Material::Value DefaultValue(const std::string& kind, const std::string& numbers) {
    std::istringstream text(numbers);
    Vec4 value(0);
    for (int i = 0; i < 4 && text >> value[i]; ++i) {}
    if (kind == "float") return value.x;
    if (kind == "mat4") return Mat4(1);
    if (kind == "sampler2D") return std::shared_ptr<const Texture>();
    return value;
}

void ReadUniformDefaults(ShaderFile& file) {
    std::map<std::string, std::string> given{{"_Color", "1 1 1 1"}, {"_TintColor", "1 1 1 1"}, {"_MainTex_ST", "1 1 0 0"}};
    std::istringstream lines(file.Text);
    for (std::string line; std::getline(lines, line);) {
        if (line.starts_with("// _")) {
            const size_t colon = line.find(':');
            if (colon != std::string::npos) given[line.substr(3, colon - 3)] = line.substr(colon + 1);
        }
        if (!line.starts_with("uniform ")) continue;
        std::istringstream words(line.substr(8, line.find(';') - 8));
        std::string kind, name;
        words >> kind;
        while (words >> name) {
            if (name.ends_with(',')) name.pop_back();
            if (name.starts_with('_')) file.Values[name] = DefaultValue(kind, given[name]);
        }
    }
}

uint32_t CompileShaderStage(uint32_t kind, const std::string& text) {
    const uint32_t shader = glCreateShader(kind);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    return shader;
}
void LogShaderErrors(uint32_t program, const std::string& name) {
    const auto tell = [&](auto read, uint32_t of) {
        std::array<char, 2000> problem{};
        read(of, static_cast<int>(problem.size()) - 1, nullptr, problem.data());
        if (problem[0]) Log::Write(LogLevel::Error, "shaders/" + name + ".glsl: " + problem.data());
    };
    std::array<uint32_t, 2> stages{};
    int count = 0;
    glGetAttachedShaders(program, static_cast<int>(stages.size()), &count, stages.data());
    for (int i = 0; i < count; ++i) tell(glGetShaderInfoLog, stages[static_cast<size_t>(i)]);
    tell(glGetProgramInfoLog, program);
}
} // namespace

const ShaderFile* ShaderFile::Find(const std::string& name) {
    const auto [entry, isNew] = Files().try_emplace(name);
    if (!isNew) return entry->second.get();
    const auto text = Assets::ReadFile(Assets::AssetFolder() + "/shaders/" + name + ".glsl");
    if (!text) {
        Log::Write(LogLevel::Error, "There is no shader \"" + name + "\"");
        return nullptr;
    }
    auto file = std::make_unique<ShaderFile>();
    file->Name = name;
    file->Text = *text;
    const auto tells = [&](const char* what) { return text->find(what) != std::string::npos; };
    file->BlendMode = tells("// blend: add") ? Blend::Add : tells("// blend: alpha") ? Blend::Alpha : Blend::None;
    file->ShowsBothSides = tells("// cull: off");
    file->SkipsCommonCode = tells("// flat");
    file->IsFullScreenPass = tells("// full screen");
    file->IsFakeShadowShader = tells("// for want of a shadow");
    ReadUniformDefaults(*file);
    entry->second = std::move(file);
    return entry->second.get();
}

// Only starts to compile, so that the driver can compile several shaders at the same time. Asking for the result would block.
const ShaderProgram& ShaderFile::StartCompiling(int kind) const {
    auto& program = Programs[static_cast<size_t>(kind)];
    if (program) return *program;
    program = std::make_unique<ShaderProgram>();
    program->File = this;
    std::string head = "#version 300 es\n#define TIER " + std::to_string(RenderingSettings::Quality()) + "\n";
    for (const auto& [bit, name] :
         {std::pair(Skinned, "SKINNED"), {Instanced, "INSTANCED"}, {Textured, "TEXTURED"}, {AlphaTested, "ALPHA_TESTED"}})
        if (kind & bit) head += std::string("#define ") + name + "\n";
    const auto part = [](const char* name) { return Assets::ReadFile(Assets::AssetFolder() + "/shaders/" + name).value_or(""); };
    const std::string common = (SkipsCommonCode ? "" : part("Common.glsl")) + (IsFullScreenPass ? part("WholePicture.glsl") : "");
    program->Handle = glCreateProgram();
    for (const auto& [stage, define] : {std::pair(GL_VERTEX_SHADER, "#define VERTEX\n"), std::pair(GL_FRAGMENT_SHADER, "")}) {
        const std::string own = IsFullScreenPass && stage == GL_VERTEX_SHADER ? "" : "\n#line 1\n" + Text;
        const uint32_t shader = CompileShaderStage(static_cast<uint32_t>(stage), head + define + common + own);
        glAttachShader(program->Handle, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(program->Handle);
    return *program;
}
const ShaderProgram& ShaderFile::ProgramFor(int kind) const {
    StartCompiling(kind);
    auto& program = Programs[static_cast<size_t>(kind)];
    if (std::exchange(program->IsShaderLinkChecked, true)) return *program;
    int isGood = 0, count = 0;
    glGetProgramiv(program->Handle, GL_LINK_STATUS, &isGood);
    if (!isGood) {
        LogShaderErrors(program->Handle, Name);
        return *program;
    }
    for (const auto& [block, place] : {std::pair("Frame", 0u), std::pair("Skin", 1u)})
        if (const uint32_t index = glGetUniformBlockIndex(program->Handle, block); index != GL_INVALID_INDEX)
            glUniformBlockBinding(program->Handle, index, place);
    glUseProgram(program->Handle);
    glUniform1i(program->Find("ShadowMaps"), 1);
    int unit = 2;
    glGetProgramiv(program->Handle, GL_ACTIVE_UNIFORMS, &count);
    for (int i = 0; i < count; ++i) {
        std::array<char, 64> name{};
        int length = 0;
        uint32_t type = 0;
        glGetActiveUniform(program->Handle, static_cast<uint32_t>(i), name.size(), nullptr, &length, &type, name.data());
        if (name[0] != '_') continue;
        const bool isPicture = type == GL_SAMPLER_2D;
        program->MaterialUniforms.push_back({name.data(), program->Find(name.data()), type, isPicture ? unit : 0});
        if (isPicture) glUniform1i(program->MaterialUniforms.back().UniformLocation, unit++);
    }
    return *program;
}

void ShaderFile::DeleteProgramsOfAllShaders() {
    for (const auto& [name, file] : Files())
        if (file)
            for (auto& program : file->Programs) {
                if (program && Window::IsOpen()) glDeleteProgram(program->Handle);
                program.reset();
            }
}

int ShaderProgram::Find(std::string_view uniform) const {
    const auto known = UniformLocations.find(uniform);
    if (known != UniformLocations.end()) return known->second;
    const std::string name(uniform);
    return UniformLocations.emplace(name, glGetUniformLocation(Handle, name.c_str())).first->second;
}
