// Packs of cards as the game knows them. What one costs, the backend's catalogue says: its item there is "CARD_PACK_" and the ID.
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
    int cost = 0; // coins
    std::string ItemId() const { return "CARD_PACK_" + std::to_string(ID); }
};
struct GachaNewPlayerPack : GachaPack {
    int playerCard = 0;
};
struct GachaNewSpecificPlayerPack : GachaNewPlayerPack {
    int playerID = 0;
};
struct CardConfigFromPack { // so many cards for one player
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
    int OpenNewPlayerPackOverMyTeam(int packId) const;                  // the player drawn; 0: he has them all
    std::map<int, int> OpenUpgradationPackOverMyTeam(int packId) const; // cards by player
    bool CanAnybodyTrain() const;                                       // else no pack of cards is worth its coins

protected:
    void Awake() override { Instance = this; }
};
} // namespace Gacha

// Cards train the player that they show: each is a point of the skill that he is best at. They lie beside his points.
namespace TrainingCards {
int Of(int playerId);
bool CanTrain(int playerId); // not who is at his best
void Add(const std::map<int, int>& cards);
std::string Use(int playerId); // all of his; what they brought him, "" where nothing happened
struct Other {
    std::shared_ptr<const QWPlayerData> Player;
    std::shared_ptr<const QWTeamData> Side;
};
std::vector<Other> OfOtherSides(); // who has cards, and plays for a side that is not the user's at the moment
} // namespace TrainingCards
