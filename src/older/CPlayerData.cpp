#include "data/CPlayerData.h"

int16_t CPlayerData::p_CurrentBattingLevel() const { return std::max<int16_t>(0, m_BattingLevel); }

int16_t CPlayerData::p_CurrentBowlingLevel() const { return std::max<int16_t>(0, m_BowlingLevel); }

int16_t CPlayerData::CurrentBattingStrength() const {
    return static_cast<int16_t>(p_CurrentBattingPower() + p_CurrentBattingAccuracy() + p_CurrentBattingAbility() +
                                p_CurrentBattingElevation());
}

int16_t CPlayerData::CurrentBowlingStrength() const {
    return static_cast<int16_t>(p_CurrentBowlingPower() + p_CurrentBowlingAccuracy() + p_CurrentBowlingAbility());
}

int16_t CPlayerData::CurrentFieldingStrength() const {
    return static_cast<int16_t>(p_CurrentFieldingRunningSpeed() + p_CurrentFieldingDexterity() + p_CurrentFieldingCatching() +
                                p_CurrentFieldingThrowing());
}

int16_t CPlayerData::CurrentTotal() const {
    return static_cast<int16_t>(CurrentPower() + CurrentAccuracy() + CurrentAbility() + CurrentDexterity());
}
