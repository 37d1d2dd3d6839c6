#include "presentation/ShaderUtils.h"

#include "foundation/DebugUtils.h"
#include "platform/rendering/Rendering.h"

static int MaxShaderLOD = 500;

bool ShaderUtils::IsEnabled(std::string_view keyword) {
    const auto* value = RenderingSettings::FindGlobalShaderValue(keyword);
    const auto* number = value ? std::get_if<float>(value) : nullptr;
    return number && *number > 0;
}
void ShaderUtils::SetKeyword(const std::string& keyword, bool enable) {
    RenderingSettings::SetGlobalShaderValue(keyword, enable ? 1.0f : 0.0f);
}
void ShaderUtils::EnableKeyWord(const std::string& keyword, bool enable) {
    SetKeyword(keyword, enable);
    DebugUtils::Error((enable ? "Enabled keyword: " : "Disabled keyword: ") + keyword);
}
int ShaderUtils::GlobalMaximumLOD() { return MaxShaderLOD; }
void ShaderUtils::SetGlobalMaximumLOD(int level) {
    MaxShaderLOD = level;
    DebugUtils::Warning("GlobalMaximumLOD updated : " + std::to_string(GlobalMaximumLOD()));
}
