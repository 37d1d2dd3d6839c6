// The look that all pages share, from assets/theme.xml.
#pragma once
#include "platform/maths/Maths.h"

struct StateLook { // what a state makes of a widget and all that lies on it
    float Alpha = 1, Light = 1, Grey = 0, Zoom = 1;
    std::string Border; // a colour's name
    float BorderWidth = 0;
};
struct Theme {
    std::map<std::string, Colour> Colours;
    std::map<std::string, float> Sizes;
    StateLook Pressed, Disabled, Selected;
    static const Theme& The();
};
