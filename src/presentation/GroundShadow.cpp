/*
 * Chooses by stadium id which of a player's two shadow objects to destroy, and tolerates one that
 * is already absent.
 */
#include "presentation/GroundShadow.h"
#include "data/CGameSettings_Match.h"
#include "presentation/CQBPlayer.h"

bool KeepNightOrDayShadow(CQBPlayer& somebody) {
    const bool isOfLamps = CGameSettings::CurrentStadiumID == 4 || CGameSettings::CurrentStadiumID == 5;
    if (const auto unused = isOfLamps ? somebody.m_RealTimeShadowObject : somebody.m_NightShadowObject) Destroy(unused);
    return isOfLamps;
}
