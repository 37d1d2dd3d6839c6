// The files under shaders/ and the programs that are made of them.
#pragma once
#include "platform/rendering/Rendering.h"

struct ShaderFile;

// The variants that a shader is compiled for; they can be combined.
enum ShaderVariant { Plain = 0, Skinned = 1, Instanced = 2, Textured = 4, AlphaTested = 8, ShaderVariants = 16 };

struct Program {
    struct Slot { // a uniform that materials set
        std::string Name;
        int Place;
        uint32_t Kind;
        int Unit; // of a sampler
    };
    uint32_t Handle = 0;
    const ShaderFile* File = nullptr;
    std::vector<Slot> Slots;
    bool IsKnown = false; // its build has been checked, and its uniforms are known
    mutable bool WasDrawn = false;
    int Find(std::string_view uniform) const;

private:
    mutable std::map<std::string, int, std::less<>> Places;
};

// One file holds both stages, except for a "// full screen" one, which holds the second. Other comments at its head tell how it
// is drawn ("// blend: alpha", "// blend: add", "// cull: off") and what its values are unless a material sets them ("//
// _StripeWidth: 4").
struct ShaderFile {
    enum class Blend { None, Alpha, Add };
    std::string Name, Text;
    Blend BlendMode = Blend::None;
    bool ShowsBothSides = false, IsFlat = false, IsFullScreen = false; // flat: not of the scene
    bool IsForShadow = false; // "// for want of a shadow": left out where the sun throws one
    std::map<std::string, Material::Value, std::less<>> Values;

    static const ShaderFile* Named(const std::string& name); // null when there is none
    const Program& For(int kind) const;
    const Program& Begin(int kind) const; // starts to compile without waiting for the result
    static void ForgetPrograms();

private:
    mutable std::array<std::unique_ptr<Program>, ShaderVariants> Programs;
};
