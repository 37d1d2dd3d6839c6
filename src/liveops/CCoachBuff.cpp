#include "liveops/CCoachBuff.h"
#include "data/CGameSettings.h"

void CCoachBuff::Reset() {
    IsAvailable = true;
    BattingBuff = BowlingBuff = 0;
    CGameSettings::m_bIsBattingCoachBuffOn = CGameSettings::m_bIsBowlingCoachBuffOn = false;
}
