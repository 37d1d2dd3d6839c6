// Shader files from shaders/, and the programs that are compiled from them.
#pragma once
#include "platform/rendering/Rendering.h"

struct ShaderFile;

// The variants that a shader is compiled for; they can be combined.
enum ShaderVariant { Plain = 0, Skinned = 1, Instanced = 2, Textured = 4, AlphaTested = 8, ShaderVariantCount = 16 };

struct ShaderProgram {
    struct MaterialUniform { // a uniform that materials set
        std::string Name;
        int UniformLocation;
        uint32_t Type;
        int TextureUnit; // only used by uniforms that are textures
    };
    uint32_t Handle = 0;
    const ShaderFile* File = nullptr;
    std::vector<MaterialUniform> MaterialUniforms;
    bool IsShaderLinkChecked = false; // true once compiling has ended: errors have been logged, or the uniforms read
    mutable bool WasProgramUsedInDrawCall = false;
    int Find(std::string_view uniform) const;

private:
    mutable std::map<std::string, int, std::less<>> UniformLocations;
};

// A shader file holds both stages, or only the fragment shader if it contains "// full screen". Comments in it set how it is
// drawn ("// blend: alpha", "// blend: add", "// cull: off") and the default values of its uniforms ("// _StripeWidth: 4").
struct ShaderFile {
    enum class Blend { None, Alpha, Add };
    std::string Name, Text;
    Blend BlendMode = Blend::None;
    // `SkipsCommonCode`: a file with "// flat", such as the interface's shader, is compiled without Common.glsl
    bool ShowsBothSides = false, SkipsCommonCode = false, IsFullScreenPass = false;
    bool IsFakeShadowShader =
        false; // "// for want of a shadow" in the file: its objects are drawn only if there are no real shadows
    std::map<std::string, Material::Value, std::less<>> Values;

    static const ShaderFile* Find(const std::string& name); // null if there is no such file
    const ShaderProgram& ProgramFor(int kind) const;
    const ShaderProgram& StartCompiling(int kind) const; // starts to compile without waiting for the result
    static void DeleteProgramsOfAllShaders();

private:
    mutable std::array<std::unique_ptr<ShaderProgram>, ShaderVariantCount> Programs;
};
