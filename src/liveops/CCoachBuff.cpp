#include "data/CGameSettings_Screens.h"
#include "liveops/CCoachBuff.h"

void CCoachBuff::Reset() {
    IsAvailable = true;
    BattingBuff = BowlingBuff = 0;
    CGameSettings::m_bIsBattingCoachBuffOn = CGameSettings::m_bIsBowlingCoachBuffOn = false;
}
