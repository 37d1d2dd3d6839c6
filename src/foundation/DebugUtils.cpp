#include "foundation/DebugUtils.h"

#include <fstream>

#include "data/CGameSettings_Features.h"
#include "foundation/CDebugSettings.h"
#include "platform/application/Application.h"
#include "platform/rendering/Rendering.h"

DebugCategory DebugUtils::Category = DebugCategory::ALL;
const std::array<const char*, 16> DebugUtils::colors{"000000", "C0C0C0", "FF0000", "FF9933", "669999", "52CC29",
                                                     "99CCFF", "FFFF00", "CC6699", "D96EBF", "66FFCC", "FFFFFF",
                                                     "666699", "AC5930", "BAC74A", "E38B81"};

void DebugUtils::Log(std::string_view a_objLog, int a_iColor, DebugCategory a_eCategory) {
    if (!CGameSettings::m_EnableLogs) return;
    if (CDebugSettings::Instance && CDebugSettings::Instance->RunningForPCBuild)
        std::ofstream("BUILDLOG.txt", std::ios::app) << a_objLog << " ==> \n";
    if (Category != DebugCategory::ALL && a_eCategory != Category) return;
    const char* colour = colors[a_iColor < 0 || a_iColor > 15 ? 0 : a_iColor];
    ::Log::Write(LogLevel::Information, "<color=#" + std::string(colour) + "><b>" + std::string(a_objLog) + "</b></color>");
}

void DebugUtils::Warning(std::string_view a_objWarning) { ::Log::Write(LogLevel::Warning, a_objWarning); }

void DebugUtils::Error(std::string_view a_objError) {
    if (CGameSettings::m_EnableLogError) ::Log::Write(LogLevel::Error, a_objError);
}

void DebugUtils::Assert(bool a_condition, std::string_view message) {
    if (!a_condition) throw std::runtime_error(std::string(message));
}

void DebugUtils::DrawLine(Vec3 a_vecStart, Vec3 a_vecEnd, Colour a_Color, float a_fDuration) {
    const auto object = SceneObject::Create("Debug line");
    const auto line = object->Add<Line>();
    line->Points = {a_vecStart, a_vecEnd};
    line->Width = 0.02f;
    line->From = line->To = a_Color;
    Destroy(object, a_fDuration);
}
