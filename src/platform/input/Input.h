// What was pressed or released holds for one frame: read it in Update.
#pragma once
#include "platform/maths/Maths.h"

struct Pointer {
    static Vec2 Pixel();
    static bool IsHeld(), WasPressed(), WasReleased(), WasSecondPressed();
};
bool WasKeyPressed(std::string_view name);
void SetControl(std::string_view path, float value);
void Pulse();     // one short vibration
class ActionMap { // reads while it exists
public:
    explicit ActionMap(std::string_view file);
    float Axis(std::string_view action) const;
    bool WasPressed(std::string_view action) const;
};
