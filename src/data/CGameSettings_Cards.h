// Currencies, inventory and player cards. Goods are granted only once `done` says that they are paid.
#pragma once

enum class CGameSettings_TeamIdMode;
enum class CatalogItemType;
struct Payment;
struct PlayerCard;

namespace CGameSettings {
using PlayerCards = std::shared_ptr<std::vector<PlayerCard>>; // shared with the cache; null where nothing is stored
int GetUserCurrency();
void AddUserCurrency(int64_t amount, std::function<void(bool)> done = {});
void DeductUserCurrency(int64_t amount, std::function<void(bool)> done = {});
void DeductUserCurrency(int64_t amount, std::function<void(bool)> done, const Payment& payment); // and what it buys
int GetUserPremiumCurrency();
void AddPremiumCurrency(int amount, std::function<void(bool)> done = {});
void DeductPremiumCurrency(int amount, std::function<void(bool)> done = {});
void DeductPremiumCurrency(int amount, std::function<void(bool)> done, const Payment& payment);
void InvokeInsufficientCurrencyPopup(CatalogItemType missing);
bool GetStadiumUnlockState(std::string_view itemId);
bool GetBGMusicUnlockState(std::string_view itemId);
void ConsumeInventoryItem(const std::string& itemId);
bool IsCatalogItemInInventory(std::string_view itemName);
bool IsIAPItemInInventory(std::string_view itemId);
bool IsSavingSwappedPlayersSupported(CGameSettings_TeamIdMode teamIdMode, int teamId);
extern std::map<std::string, PlayerCards> m_CachedPlayerCards; // by user-data key
PlayerCards BuiltInCards(int teamId);                          // as its list has them
Task<PlayerCards> GetPlayerCardsFromServer(int teamId);
Task<> SetPlayerCardsOnServer(int teamId, PlayerCards cards);
std::string ConfirmedLineUp(int teamId); // packed; empty where the account keeps it
void TakeUpLineUp(int teamId, const std::string& packed);
Task<float> GetPlayerCurrentLevel(int playerId);
Task<float> GetPlayerBattingCurrentLevel(int playerId);
Task<float> GetPlayerBowlingCurrentLevel(int playerId);
Task<float> GetPlayerFieldingCurrentLevel(int playerId);
Task<int> GetTeamOverall(int teamId); // of its eleven, as the menu tells it
Task<int> SetTeamOverallValue();
Task<> UpdatePlayerNamesInPlayerCards();
} // namespace CGameSettings
