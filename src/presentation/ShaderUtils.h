// Switches that all shaders of a scene share.
#pragma once

struct ShaderUtils {
    struct Keywords {
        static constexpr const char* UseCustomShadows = "_USE_CUSTOM_SHADOWS";
    };
    static bool IsEnabled(std::string_view keyword);
    static void Switch(const std::string& keyword, bool enable); // without a word in the log
    static void EnableKeyWord(const std::string& keyword, bool enable);
    static bool UseCustomShadows() { return IsEnabled(Keywords::UseCustomShadows); }
    static void SetUseCustomShadows(bool use) { EnableKeyWord(Keywords::UseCustomShadows, use); }
    static int GlobalMaximumLOD();
    static void SetGlobalMaximumLOD(int level);
};
