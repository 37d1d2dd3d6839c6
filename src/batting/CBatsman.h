#pragma once
#include "presentation/CQBPlayer.h"

class CBatsman : public CQBPlayer {
public:
    int m_RegionSeleted = 0; // where the last shot went, 0 to 11
};
