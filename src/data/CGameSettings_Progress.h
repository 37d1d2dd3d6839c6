// Progress and purchases that belong to the user's account and are available on every device
#pragma once

enum class CGameSettings_eTokenType;

namespace CGameSettings {
void SetData(const std::string& key, const std::string& value);
void SetData(const std::string& key, const char* value);
void SetData(const std::string& key, bool value); // stored as "True" or "False"
void SetData(const std::string& key, int value);
std::string GetData(const std::string& key); // "" if there is no value
bool GetPlayerOwn(int playerId);
void SetPlayerOwn(int playerId, bool owned);
bool GetCommentatorPurchased(const std::string& productId);
void SetCommentatorPurchased(const std::string& productId);
std::string CommentatorRentedKey(const std::string& productId);
bool GetCommentatorRented(const std::string& productId);
void SetCommentatorRented(const std::string& productId);
void ReSetCommentatorRented(const std::string& productId);
std::string IsTournamentPurchased(const std::string& tournamentName); // "" if it has not been bought
void SetTournamentPurchased(const std::string& tournamentName);
std::string GetCareermodeProgressData();
void SetCareermodeProgressData(const std::string& progress);
std::string GetAdsRemovalStatus(); // "OWN" once the user has bought the removal of advertisements
void SetAdsRemovalStatus();
int GetPlayerXp();
extern Listeners<int> m_XpGained;
void SetPlayerXp(int gained); // adds the points to the current ones
int GetToken(CGameSettings_eTokenType tokenType);
void AddToken(CGameSettings_eTokenType tokenType, int value);
std::string GetUserGameName();
void SetUserGameName(const std::string& name);
int GetTeamTotalMatchesPlayed();
void SetTeamTotalMatchesPlayed(); // adds one to the stored number
int GetTeamTotalMatchesWon();
void SetTeamTotalMatchesWon(); // adds one to the stored number
int CalculateTeamWinPercentage();
bool ShowTournamentTeamSelection();
void SetTournamentTeamSelection(bool isChosen);
void SetTeamIdfor(const std::string& key, int teamId);
} // namespace CGameSettings
