// The colours of teams on scoreboards and pages, by the teams' names
#pragma once
#include "platform/maths/Maths.h"

struct TeamColorCode {
    std::string teamName;
    Colour color;
};
struct TeamBasedColorCodeData {
    std::vector<TeamColorCode> teamsColorCode;
};
