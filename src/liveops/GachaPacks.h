// Card packs and the training cards in them. The price of a pack is in the server's catalogue, under "CARD_PACK_" and the pack's
// ID.
#pragma once

class QWPlayerData;
class QWTeamData;

namespace Gacha {
enum class GachaPackRarityType { Common, Rare, Epic };
enum class CardType { Rookie, Pro, Master, Legend };

struct GachaPack {
    int ID = 0;
    std::string name;
    GachaPackRarityType rarityType{};
    int cost = 0; // in coins
    std::string ItemId() const { return "CARD_PACK_" + std::to_string(ID); }
};
struct GachaNewPlayerPack : GachaPack {
    int playerCard = 0;
};
struct GachaNewSpecificPlayerPack : GachaNewPlayerPack {
    int playerID = 0;
};
struct CardConfigFromPack { // a number of cards for one player, who is drawn when the pack is opened
    CardType cardType{};
    int noOfCards = 0;
};
struct GachaUpgradationPack : GachaPack {
    int coins = 0;
    std::vector<CardConfigFromPack> playerCards;
};
struct GachaPacksScriptableObject {
    std::vector<GachaUpgradationPack> UpgradationPacks;
    std::vector<GachaNewPlayerPack> NewPlayerPacks;
    std::vector<GachaNewSpecificPlayerPack> SpecificPlayerPacks;
};

class GachaManager : public Behaviour {
public:
    static Ref<GachaManager> Instance;
    GachaPacksScriptableObject GachaPacks;

    const std::vector<GachaNewPlayerPack>& GetAllNewPlayerPacks() const { return GachaPacks.NewPlayerPacks; }
    const std::vector<GachaUpgradationPack>& GetAllUpgradationPacks() const { return GachaPacks.UpgradationPacks; }
    std::vector<int> GetOwnedPlayersFromUsersTeam() const;
    std::vector<int> GetNonOwnedPlayersFromUsersTeam() const;
    std::vector<int> FilterPlayersFromUsersTeamWithCardType(const std::vector<int>& players, CardType type) const {
        return players;
    }
    // returns the id of the drawn player, or 0 if the user owns all players
    int OpenNewPlayerPackOverMyTeam(int packId) const;
    // returns the number of new cards by the player's id
    std::map<int, int> OpenUpgradationPackOverMyTeam(int packId) const;
    // false if all players of the user are at their best: a pack of training cards would be useless then
    bool CanAnybodyTrain() const;

protected:
    void Awake() override { Instance = this; }
};
} // namespace Gacha

// Training cards improve the player that they show. Each card adds a point to batting or bowling, whichever the player is better
// at. The number of unused cards is saved on the device, like the players' points.
namespace TrainingCards {
int CountFor(int playerId);
bool CanTrain(int playerId); // false if the player can learn nothing more
void Add(const std::map<int, int>& cards);
std::string
UseAll(int playerId); // uses all cards of this player; returns a text about the improvement, or "" if no card was used
struct PlayerOfOtherTeam {
    std::shared_ptr<const QWPlayerData> Player;
    std::shared_ptr<const QWTeamData> Team;
};
// players who have training cards, but whose team is not the user's current one
std::vector<PlayerOfOtherTeam> PlayersOfOtherTeams();
} // namespace TrainingCards
