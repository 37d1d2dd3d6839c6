// Currencies, inventory and player cards. Goods may be granted only after `done(true)` has been called, because the payment can
// fail.
#pragma once

enum class CGameSettings_TeamIdMode;
enum class CatalogItemType;
struct PlayerCard;

namespace CGameSettings {
// A team's cards. The pointer is null if the account has none, and is shared with `m_CachedPlayerCards`.
using PlayerCards = std::shared_ptr<std::vector<PlayerCard>>;
int GetUserCurrency();
void AddUserCurrency(int64_t amount, std::function<void(bool)> done = {});
void DeductUserCurrency(int64_t amount, std::function<void(bool)> done = {});
// `bought` says what the user gets: names and values of his data. The account stores them together with the deduction, or
// neither.
void DeductUserCurrency(int64_t amount, std::function<void(bool)> done, const std::map<std::string, std::string>& bought);
int GetUserPremiumCurrency();
void AddPremiumCurrency(int amount, std::function<void(bool)> done = {});
void DeductPremiumCurrency(int amount, std::function<void(bool)> done = {});
void DeductPremiumCurrency(int amount, std::function<void(bool)> done, const std::map<std::string, std::string>& bought);
void InvokeInsufficientCurrencyPopup(CatalogItemType missing);
bool GetStadiumUnlockState(std::string_view itemId);
bool IsStadiumBought(std::string_view itemId); // false for a ground that is only rented
bool GetBGMusicUnlockState(std::string_view itemId);
void ConsumeInventoryItem(const std::string& itemId);
bool IsCatalogItemInInventory(std::string_view itemName);
bool IsIAPItemInInventory(std::string_view itemId);
bool IsSavingSwappedPlayersSupported(CGameSettings_TeamIdMode teamIdMode, int teamId);
extern std::map<std::string, PlayerCards> m_CachedPlayerCards; // each team's cards; the map's keys are those of the user data
PlayerCards DefaultCards(int teamId);                          // cards for a new user, with the team's original players
Task<PlayerCards> GetPlayerCardsFromServer(int teamId);
Task<> SetPlayerCardsOnServer(int teamId, PlayerCards cards);
// the team's line-up as compressed text, for a saved match; empty if it is stored in the account
std::string SerializeSessionLineUp(int teamId);
void RestoreLineUp(int teamId, const std::string& packed);
Task<float> GetPlayerCurrentLevel(int playerId);
Task<float> GetPlayerBattingCurrentLevel(int playerId);
Task<float> GetPlayerBowlingCurrentLevel(int playerId);
Task<float> GetPlayerFieldingCurrentLevel(int playerId);
Task<int> GetTeamStrength(int teamId); // strength of the eleven players who are in the team now
Task<int> SetTeamOverallValue();
Task<> UpdatePlayerNamesInPlayerCards();
} // namespace CGameSettings
