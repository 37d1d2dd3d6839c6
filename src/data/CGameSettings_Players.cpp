#include "data/CGameSettings_Players.h"
#include "platform/storage/Storage.h"

namespace {
std::string PreferenceKey(int playerId, const char* what) { return std::to_string(playerId) + what; }
} // namespace

std::string CGameSettings::GetPlayerName(int playerId, const std::string& own) {
    const std::string given = Preferences::Get(std::to_string(playerId), "No Name");
    return given == "No Name" ? own : given;
}
void CGameSettings::SetPlayerName(int playerId, const std::string& given) {
    given.empty() ? Preferences::Delete(std::to_string(playerId)) : Preferences::Set(std::to_string(playerId), given);
}
bool CGameSettings::GetPlayerID_HasKey(int playerId) { return Preferences::Has(PreferenceKey(playerId, "_PlayerID")); }
void CGameSettings::SetPlayerID_Prefs(int playerId) { Preferences::Set(PreferenceKey(playerId, "_PlayerID"), playerId); }
int CGameSettings::GetPlayerBT(int playerId) { return Preferences::Get(PreferenceKey(playerId, "_BT"), 0); }
void CGameSettings::SetPlayerBT(int playerId, int level) { Preferences::Set(PreferenceKey(playerId, "_BT"), level); }
int CGameSettings::GetPlayerBO(int playerId) { return Preferences::Get(PreferenceKey(playerId, "_BO"), 0); }
void CGameSettings::SetPlayerBO(int playerId, int level) { Preferences::Set(PreferenceKey(playerId, "_BO"), level); }
int CGameSettings::GetPlayerFD(int playerId) { return Preferences::Get(PreferenceKey(playerId, "_FD"), 0); }
void CGameSettings::SetPlayerFD(int playerId, int level) { Preferences::Set(PreferenceKey(playerId, "_FD"), level); }
int CGameSettings::GetPlayerCurrentBTUpgrade(int playerId) { return Preferences::Get(PreferenceKey(playerId, "_Current_BT"), 0); }
void CGameSettings::SetPlayerCurrentBTUpgrade(int playerId, int value) {
    Preferences::Set(PreferenceKey(playerId, "_Current_BT"), value);
}
int CGameSettings::GetPlayerCurrentBOUpgrade(int playerId) { return Preferences::Get(PreferenceKey(playerId, "_Current_BO"), 0); }
void CGameSettings::SetPlayerCurrentBOUpgrade(int playerId, int value) {
    Preferences::Set(PreferenceKey(playerId, "_Current_BO"), value);
}
int CGameSettings::GetPlayerCurrentFDUpgrade(int playerId) { return Preferences::Get(PreferenceKey(playerId, "_Current_FD"), 0); }
void CGameSettings::SetPlayerCurrentFDUpgrade(int playerId, int value) {
    Preferences::Set(PreferenceKey(playerId, "_Current_FD"), value);
}
// The stored tier may be too low, because older versions of the game raised it only every few batting levels.
int CGameSettings::GetPlayerSH(int playerId) {
    return std::max(Preferences::Get(PreferenceKey(playerId, "_SH"), 0), std::min(GetPlayerBT(playerId), 4));
}
void CGameSettings::SetPlayerSH(int playerId, int tier) { Preferences::Set(PreferenceKey(playerId, "_SH"), tier); }
float CGameSettings::GetPlayerCurrentFatigue(int playerId) { return Preferences::Get(PreferenceKey(playerId, "_FT"), 0.0f); }
void CGameSettings::SetPlayerCurrentFatigue(int playerId, float fatigue) {
    Preferences::Set(PreferenceKey(playerId, "_FT"), fatigue);
}
std::string CGameSettings::GetPlayerStartFatigueTime(int playerId) {
    return Preferences::Get(PreferenceKey(playerId, "_FStartTime"), "");
}
void CGameSettings::SetPlayerStartFatigueTime(int playerId, const std::string& time) {
    Preferences::Set(PreferenceKey(playerId, "_FStartTime"), time);
}
std::string CGameSettings::GetPlayerEndFatigueTime(int playerId) {
    return Preferences::Get(PreferenceKey(playerId, "_FEndTime"), "");
}
void CGameSettings::SetPlayerEndFatigueTime(int playerId, const std::string& time) {
    Preferences::Set(PreferenceKey(playerId, "_FEndTime"), time);
}
bool CGameSettings::GetIsPlayerFatigue(int playerId) { return Preferences::Get(PreferenceKey(playerId, "_InFT"), false); }
void CGameSettings::SetIsPlayerFatigue(int playerId, bool fatigued) {
    Preferences::Set(PreferenceKey(playerId, "_InFT"), fatigued);
}
int CGameSettings::GetPlayerFTMoney(int playerId) { return Preferences::Get(PreferenceKey(playerId, "_InFTMoneySpent"), 0); }
void CGameSettings::SetPlayerFTMoney(int playerId, int coins) {
    Preferences::Set(PreferenceKey(playerId, "_InFTMoneySpent"), coins);
}
bool CGameSettings::GetPlayerPartofEleven(int playerId) {
    return Preferences::Get(PreferenceKey(playerId, "_PartofEleven"), false);
}
void CGameSettings::SetPlayerPartofEleven(int playerId, bool isPart) {
    Preferences::Set(PreferenceKey(playerId, "_PartofEleven"), isPart);
}
