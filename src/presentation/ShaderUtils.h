// Global settings for all shaders of a scene.
#pragma once

struct ShaderUtils {
    struct Keywords {
        static constexpr const char* UseCustomShadows = "_USE_CUSTOM_SHADOWS";
    };
    static bool IsEnabled(std::string_view keyword);
    static void SetKeyword(const std::string& keyword, bool enable); // like `EnableKeyWord`, but writes nothing to the log
    static void EnableKeyWord(const std::string& keyword, bool enable);
    static bool UseCustomShadows() { return IsEnabled(Keywords::UseCustomShadows); }
    static void SetUseCustomShadows(bool use) { EnableKeyWord(Keywords::UseCustomShadows, use); }
    static int GlobalMaximumLOD();
    static void SetGlobalMaximumLOD(int level);
};
