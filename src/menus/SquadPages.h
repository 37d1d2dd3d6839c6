// Helpers shared by the pages around the user's squad.
#pragma once
#include "data/CGameSettings_Cards.h"

class CQBModelPlayer;
class Label;
class Picture;
enum class CQBModelPlayer_EPlayerType;
struct PlayerCard;

namespace SquadPages {
using PlayerRole = CQBModelPlayer_EPlayerType;
// Returns a copy that can be changed: the cards in the cache must not change before they are saved.
CGameSettings::PlayerCards CopyCards(const CGameSettings::PlayerCards& cards);
Task<CGameSettings::PlayerCards> LoadSquadCards(); // a copy of the cards of the user's squad, never null
Task<CGameSettings::PlayerCards> LoadSquadCards(int team);
const PlayerCard* FindCard(const CGameSettings::PlayerCards& cards, int playerId);
std::vector<int> PlayersInEleven(const CGameSettings::PlayerCards& cards);
int CountOverseasPlayersInEleven(const CGameSettings::PlayerCards& cards);
// Replaces a player of the eleven. The new player takes over the place in the batting order and, if it was the captain's, the
// captaincy.
bool SwapPlayers(CGameSettings::PlayerCards& cards, int leaves, int comes);

std::shared_ptr<CQBModelPlayer> FindPlayer(int playerId);  // null if the player database does not have this player
std::string NameOf(int playerId);                          // the name that the user has given the player, else the real one
void RenamePlayer(int playerId, const std::string& given); // an empty name gives the player his own one back
PlayerRole RoleOf(int playerId); // the role in the user's eleven, for which he may have chosen another wicketkeeper
void WriteName(const Ref<Label>& first, const Ref<Label>& last, const std::string& name);
void ShowPhoto(const Ref<Picture>& picture, int playerId); // hides the picture if there is no photograph
void ShowRoleIcon(const Ref<Picture>& icon, int playerId);
void ShowPlayer(int playerId, const Ref<Picture>& photograph, const Ref<Picture>& role, const Ref<Label>& first,
                const Ref<Label>& last);
void DestroyChildren(const Ref<SceneObject>& holder);
void ShowNotEnoughCoins();
void ShowFloatingText(const char* text);
// Gives starting values to players who have just joined the user's squad.
void InitialiseNewPlayers(const CGameSettings::PlayerCards& cards);
} // namespace SquadPages
