// Colours, sizes and looks that all pages share, from assets/theme.xml.
#pragma once
#include "platform/maths/Maths.h"

struct StateLook { // how a state, such as pressed, changes the look of a widget and everything on it
    float Alpha = 1, Light = 1, Grey = 0, Zoom = 1;
    std::string Border; // the name of a theme colour
    float BorderWidth = 0;
};
struct Theme {
    std::map<std::string, Colour> Colours;
    std::map<std::string, float> Sizes;
    StateLook Pressed, Disabled, Selected;
    static const Theme& Instance();
};
