// Card packs and the training cards in them. The price of a pack is in the server's catalogue, under "CARD_PACK_" and the pack's
// ID.
#pragma once

class CQBTeam;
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
struct CardConfigFromPack { // a number of training cards for one player, who is chosen at random when the pack is opened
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
    // Returns the id of a random player whom the user does not own yet, or 0 if there is none.
    int OpenNewPlayerPackOverMyTeam(int packId) const;
    // returns how many training cards each player gets, by the player's id
    std::map<int, int> OpenUpgradationPackOverMyTeam(int packId) const;
    // False if no player of the user can improve any further. A pack of training cards would then be useless.
    bool CanAnybodyTrain() const;

protected:
    void Awake() override { Instance = this; }
};
} // namespace Gacha

// Training cards improve the player that they show. Each card adds a point to batting or bowling, whichever the player is better
// at, or to another skill once that one is at its maximum. The number of unused cards is saved on the device, like the players'
// points.
namespace TrainingCards {
std::shared_ptr<CQBTeam> TrainedTeam(); // the team whose players get the cards; null if the user has not chosen his club yet
int CountUnusedTrainingCards(int playerId);
bool CanImproveAnySkill(int playerId); // false if none of the player's skills can improve any further
void Add(const std::map<int, int>& cards);
// Returns a text about the player's improvement, or "" if no card was used.
std::string UseAllCards(int playerId);
struct PlayerOfOtherTeam {
    std::shared_ptr<const QWPlayerData> Player;
    std::shared_ptr<const QWTeamData> Team;
};
// players who have training cards, but are not in the trained team
std::vector<PlayerOfOtherTeam> OtherTeamPlayersWithCards();
} // namespace TrainingCards
