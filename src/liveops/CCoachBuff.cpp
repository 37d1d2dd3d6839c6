#include "liveops/CCoachBuff.h"
#include "data/CGameSettings_Screens.h"

void CCoachBuff::SetBuffBoughtBatting(bool isBought) {
    _isCoachAvail = false;
    BuffBatting = isBought;
}
void CCoachBuff::SetBuffBoughtBowling(bool isBought) {
    _isCoachAvail = false;
    BuffBowling = isBought;
}
void CCoachBuff::Reset() {
    _isCoachAvail = true;
    BuffBatting = BuffBowling = false;
    CGameSettings::m_bIsBattingCoachBuffOn = CGameSettings::m_bIsBowlingCoachBuffOn = false;
}
