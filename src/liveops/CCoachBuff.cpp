/*
 * Buying either bonus closes the coach for both, and Reset opens it again.
 */
#include "liveops/CCoachBuff.h"
#include "data/CGameSettings_Screens.h"

void CCoachBuff::SetBuffBoughtBatting(bool isBought) {
    _isCoachAvail = false;
    IsBattingBonusBought = isBought;
}
void CCoachBuff::SetBuffBoughtBowling(bool isBought) {
    _isCoachAvail = false;
    IsBowlingBonusBought = isBought;
}
void CCoachBuff::Reset() {
    _isCoachAvail = true;
    IsBattingBonusBought = IsBowlingBonusBought = false;
    // Clearing only the purchases would leave these two switched on.
    CGameSettings::m_bIsBattingCoachBuffOn = CGameSettings::m_bIsBowlingCoachBuffOn = false;
}
