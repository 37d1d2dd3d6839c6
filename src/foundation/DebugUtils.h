#pragma once
#include "platform/maths/Maths.h"

enum class DebugCategory { ALL, USER1, USER2, USER3, USER4, CRITICAL, USER5, USER6, USER7, EVENTS };

// The game's log. `CGameSettings` has separate switches for ordinary messages and for errors.
class DebugUtils {
public:
    static DebugCategory Category; // `Log` only writes messages of this category; `ALL` stands for all categories
    static const std::array<const char*, 16> colors;
    static bool BIsDebugBuild() { return true; }
    static void Log(std::string_view a_objLog, int a_iColor = 0, DebugCategory a_eCategory = DebugCategory::ALL);
    static void Warning(std::string_view a_objWarning);
    static void Error(std::string_view a_objError);
    static void Assert(bool a_condition, std::string_view message = {}); // throws `std::runtime_error` if the condition is false
    static void DrawLine(Vec3 a_vecStart, Vec3 a_vecEnd, Colour a_Color, float a_fDuration);
};
