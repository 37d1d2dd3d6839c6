// What this device stores about each player: skill levels, fatigue, and membership of the eleven. BT, BO, FD and SH stand for
// batting, bowling, fielding and shots.
#pragma once

namespace CGameSettings {
// The name that the user has given to a player, or `own` if he has not renamed him
std::string GetPlayerName(int playerId, const std::string& own);
void SetPlayerName(int playerId, const std::string& given); // an empty name gives the player his own one back
bool GetPlayerID_HasKey(int playerId);
void SetPlayerID_Prefs(int playerId);
int GetPlayerBT(int playerId);
void SetPlayerBT(int playerId, int level);
int GetPlayerBO(int playerId);
void SetPlayerBO(int playerId, int level);
int GetPlayerFD(int playerId);
void SetPlayerFD(int playerId, int level);
int GetPlayerCurrentBTUpgrade(int playerId);
void SetPlayerCurrentBTUpgrade(int playerId, int value);
int GetPlayerCurrentBOUpgrade(int playerId);
void SetPlayerCurrentBOUpgrade(int playerId, int value);
int GetPlayerCurrentFDUpgrade(int playerId);
void SetPlayerCurrentFDUpgrade(int playerId, int value);
int GetPlayerSH(int playerId); // 0 to 4: the player's set of shots; never lower than the batting level
void SetPlayerSH(int playerId, int tier);
float GetPlayerCurrentFatigue(int playerId);
void SetPlayerCurrentFatigue(int playerId, float fatigue);
std::string GetPlayerStartFatigueTime(int playerId);
void SetPlayerStartFatigueTime(int playerId, const std::string& time);
std::string GetPlayerEndFatigueTime(int playerId);
void SetPlayerEndFatigueTime(int playerId, const std::string& time);
bool GetIsPlayerFatigue(int playerId);
void SetIsPlayerFatigue(int playerId, bool fatigued);
int GetPlayerFTMoney(int playerId); // coins that the user must pay to remove the player's fatigue
void SetPlayerFTMoney(int playerId, int coins);
bool GetPlayerPartofEleven(int playerId);
void SetPlayerPartofEleven(int playerId, bool isPart);
} // namespace CGameSettings
