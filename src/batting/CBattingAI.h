#pragma once
#include "batting/BattingEnums.h"

enum class EBattingTactics { None, Defensive, Balanced, Aggressive };

class CBattingAI { // decides for the computer's batsman, once for each ball
public:
    bool m_CanDefeanceBall = false; // he may block this one
    CGameSettings_BattingShotTimingRegion GetBattingShotTimingRegion();
    void SetDefensiveShotElevation();
    void SetEdgeCaseShotAffection(Vec3 shotDirection);
};
