/*
 * Sorts team strengths into tiers, each with a level name and an icon name. TierOf does the lookup
 * for both the setter, which stores the result for one of the two teams, and the getBoosted
 * functions, which only return it.
 */
#include "menus/CTeamStrengthManager.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"

// Each range includes `From` and excludes `Below`, and each `Below` equals the next `From`, so
// there are no gaps: 2109 is Novice-II and 2110 is Amateur-I. Keep this when changing a limit.
const std::array<CTeamStrengthManager::Tier, 15> CTeamStrengthManager::teamStrengthParameters{{
    {0, 1990, "Novice", "Novice-I"},
    {1990, 2110, "Novice", "Novice-II"},
    {2110, 2230, "Amateur", "Amateur-I"},
    {2230, 2350, "Amateur", "Amateur-II"},
    {2350, 2470, "Professional", "Professional-I"},
    {2470, 2590, "Professional", "Professional-II"},
    {2590, 2710, "Intercity", "Intercity-I"},
    {2710, 2830, "Intercity", "Intercity-II"},
    {2830, 2950, "League", "League-I"},
    {2950, 3070, "League", "League-II"},
    {3070, 3190, "National", "National-I"},
    {3190, 3310, "National", "National-II"},
    {3310, 3430, "International", "International-I"},
    {3430, 3550, "International", "International-II"},
    {3550, 100000, "Ultimate", "Ultimate"},
}};

namespace {
const CTeamStrengthManager::Tier* TierOf(int strength) {
    for (const auto& tier : CTeamStrengthManager::teamStrengthParameters)
        if (tier.From <= strength && strength < tier.Below) return &tier;
    // Reached for negative strengths and from 100000 on; callers must check for null.
    return nullptr;
}
} // namespace

void CTeamStrengthManager::Awake() {
    CQBGameManager::Awake();
    teamStrengthManager = this;
    highestMyTeamStrength = Preferences::Get(highestTeamStrengthString, 0);
}
// Overwrites the stored strength with the current total, but leaves the icon and level names as
// they were.
int CTeamStrengthManager::getMyteamStrength() { return myTeamStrength = CGameSettings::totalTeamStrength; }
int CTeamStrengthManager::getOppTeamStrength() { return oppTeamStrength = CGameSettings::OpptotalTeamStrength; }
void CTeamStrengthManager::setTeamStrengthParamaters(int val, int whichTeam) {
    const Tier* tier = TierOf(val);
    // A strength outside the table changes nothing, so strength, icon and level keep matching each
    // other.
    if (!tier) return;
    const bool isMine = whichTeam == 0;
    (isMine ? myTeamStrength : oppTeamStrength) = val;
    (isMine ? myTeamStrengthIconName : oppTeamStrengthIconName) = tier->Icon;
    (isMine ? myTeamStrengthRangelevel : oppTeamStrengthRangelevel) = tier->Level;
}
std::string CTeamStrengthManager::getBoostedTeamStrengthLevel(int strength) {
    const Tier* tier = TierOf(strength);
    return tier ? tier->Level : "";
}
std::string CTeamStrengthManager::getBoostedTeamStrengthLevelIconName(int strength) {
    const Tier* tier = TierOf(strength);
    return tier ? tier->Icon : "";
}

DESCRIBE(CTeamStrengthManager)
