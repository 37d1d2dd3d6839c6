#pragma once
#include "batting/BattingEnums.h"
#include "presentation/CQBPlayer.h"

class CBatsman : public CQBPlayer {
public:
    bool m_IsBatsmanOut = false; // on this ball
    CBatsman_ERunningStatus m_eRunningStatus{};
    int m_RegionSeleted = 0; // where the last shot went, 0 to 11
};
