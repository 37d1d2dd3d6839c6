// The colour of each side on scoreboards and pages, by the side's name.
#pragma once
#include "platform/maths/Maths.h"

struct TeamColorCode {
    std::string teamName;
    Colour color;
};
struct TeamBasedColorCodeData {
    std::vector<TeamColorCode> teamsColorCode;
};
