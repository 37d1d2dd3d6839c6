#pragma once
#include "batting/BattingEnums.h"

enum class EBattingTactics { None, Defensive, Balanced, Aggressive };

class CBattingAI { // decides for the computer's batsman, once for each ball
public:
    CGameSettings_BattingShotTimingRegion GetBattingShotTimingRegion();
    void SetDefensiveShotElevation();
    void SetEdgeCaseShotAffection(Vec3 shotDirection);
};
