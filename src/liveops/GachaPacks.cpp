#include "liveops/GachaPacks.h"

#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "data/DataManager.h"
#include "data/PlayerProgress.h"
#include "data/QWTeamData.h"
#include "economy/PlayerCard.h"
#include "foundation/GameModes.h"
#include "foundation/NumberAndNoun.h"
#include "menus/SquadPages.h"
#include "menus/UpgradeOrRestPurchase.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"

namespace Gacha {
Ref<GachaManager> GachaManager::Instance;

namespace {
std::vector<int> FilterPlayersByOwnership(bool areOwned) {
    std::vector<int> players;
    if (const auto team = TrainingCards::TrainedTeam())
        for (const int id : team->Players())
            if (CGameSettings::GetPlayerOwn(id) == areOwned) players.push_back(id);
    return players;
}
int PickRandomPlayer(const std::vector<int>& players) {
    return players.empty() ? 0 : players[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(players.size())))];
}
} // namespace

std::vector<int> GachaManager::GetOwnedPlayersFromUsersTeam() const { return FilterPlayersByOwnership(true); }
std::vector<int> GachaManager::GetNonOwnedPlayersFromUsersTeam() const { return FilterPlayersByOwnership(false); }
int GachaManager::OpenNewPlayerPackOverMyTeam(int) const { return PickRandomPlayer(GetNonOwnedPlayersFromUsersTeam()); }

bool GachaManager::CanAnybodyTrain() const {
    return std::ranges::any_of(GetOwnedPlayersFromUsersTeam(), &TrainingCards::CanImproveAnySkill);
}
std::map<int, int> GachaManager::OpenUpgradationPackOverMyTeam(int packId) const {
    std::map<int, int> cards;
    const auto& packs = GachaPacks.UpgradationPacks;
    const auto pack = std::ranges::find(packs, packId, &GachaUpgradationPack::ID);
    if (pack == packs.end()) return cards;
    auto owned = GetOwnedPlayersFromUsersTeam();
    if (CanAnybodyTrain()) std::erase_if(owned, [](int id) { return !TrainingCards::CanImproveAnySkill(id); });
    for (const CardConfigFromPack& part : pack->playerCards)
        if (const int player = PickRandomPlayer(FilterPlayersFromUsersTeamWithCardType(owned, part.cardType)))
            cards[player] += part.noOfCards; // added, because several parts of a pack can bring cards for the same player
    return cards;
}
} // namespace Gacha

namespace TrainingCards {
namespace {
std::string Key(int playerId) { return std::to_string(playerId) + "_TrainingCards"; }
} // namespace

std::shared_ptr<CQBTeam> TrainedTeam() { return CQBTeamManagement::FindTeam(CGameSettings::TrainedTeamID()); }
int CountUnusedTrainingCards(int playerId) { return Preferences::Get(Key(playerId), 0); }
bool CanImproveAnySkill(int playerId) {
    const auto player = SquadPages::FindPlayer(playerId);
    return !player ||
           std::ranges::any_of(PlayerProgress::AllSkills, [&](auto skill) { return PlayerProgress::CanImprove(*player, skill); });
}

void Add(const std::map<int, int>& cards) {
    for (const auto& [player, count] : cards) Preferences::Set(Key(player), CountUnusedTrainingCards(player) + count);
}

std::vector<PlayerOfOtherTeam> OtherTeamPlayersWithCards() {
    using enum CGameFSM_EGameMode;
    const auto data = DataManager::Instance();
    std::vector<PlayerOfOtherTeam> others;
    for (const auto& lists :
         {data->GetDataInfoForGameMode(QuickMatch), data->GetDataInfoForGameMode(QPLTournament, "VORN_PREMIER_LEAGUE")}) {
        if (!lists) continue;
        const auto sides = ReadTeamList(PlatformServices::TitleDataText(lists->TeamData));
        const auto players = ReadPlayerList(PlatformServices::TitleDataText(lists->PlayerData));
        if (!sides || !players) continue;
        for (const auto& player : *players) {
            if (player->TeamID == CGameSettings::TrainedTeamID() || CountUnusedTrainingCards(player->ID) <= 0) continue;
            const auto side = std::ranges::find(*sides, player->TeamID, &QWTeamData::ID);
            if (side != sides->end()) others.push_back({player, *side});
        }
    }
    return others;
}

std::string UseAllCards(int playerId) {
    using PlayerProgress::Skill;
    const auto player = SquadPages::FindPlayer(playerId);
    const int cards = CountUnusedTrainingCards(playerId);
    if (!player || cards <= 0) return "";
    const auto now = PlayerProgress::Attributes(*player);
    std::vector<std::pair<int, Skill>> skills{{now.m_Batting.GetOverAllBatting(), Skill::Batting},
                                              {now.m_Bowling.GetOverAllBowling(), Skill::Bowling},
                                              {now.m_Fielding.GetOverAllFielding(), Skill::Fielding}};
    // The skill at which the player is better: batting or bowling. Fielding is left out, because it is the highest score of
    // nearly every player.
    const Skill trade = std::max(skills[0], skills[1]).second;
    std::erase_if(skills, [&](const auto& skill) { return !PlayerProgress::CanImprove(*player, skill.second); });
    if (skills.empty()) return "";
    const Skill skill = PlayerProgress::CanImprove(*player, trade) ? trade : std::ranges::max_element(skills)->second;
    const int before = PlayerProgress::Points(*player, skill), points = std::min(PlayerProgress::MaxSkillPoints, before + cards);
    const int from = PlayerProgress::Level(*player, skill), to = PlayerProgress::LevelReachedWith(*player, skill, points);
    UpgradeOrRestPurchase order;
    order.Values = {{Key(playerId), cards - (points - before)},
                    {PlayerProgress::SkillPointsKey(playerId, skill), points},
                    {PlayerProgress::SkillLevelKey(playerId, skill), to}};
    const int missing = PlayerProgress::PointsToNextUpgrade(*player, skill, points);
    std::string gains = PlayerProgress::DescribeGains(*player, skill, from, to);
    order.PayAndApply([](bool) {});
    CGameSettings::SetTeamOverallValue();
    for (size_t at; (at = gains.find('\n')) != std::string::npos;) gains.replace(at, 1, at + 1 < gains.size() ? ", " : ".");
    const char* names[]{"batting", "bowling", "fielding"};
    return NumberAndNoun(points - before, "point") + " for his " + names[static_cast<int>(skill)] + "." +
           (gains.empty() ? "" : " " + gains) +
           (missing > 0 ? " His next step is " + NumberAndNoun(missing, "point") + " away." : "");
}
} // namespace TrainingCards

using namespace Gacha;
DESCRIBE_ENUM(GachaPackRarityType, Common, Rare, Epic)
DESCRIBE_ENUM(CardType, Rookie, Pro, Master, Legend)
DESCRIBE(GachaNewPlayerPack, ID, name, rarityType, cost, playerCard)
DESCRIBE(GachaNewSpecificPlayerPack, ID, name, rarityType, cost, playerCard, playerID)
DESCRIBE(CardConfigFromPack, cardType, noOfCards)
DESCRIBE(GachaUpgradationPack, ID, name, rarityType, cost, coins, playerCards)
DESCRIBE(GachaPacksScriptableObject, UpgradationPacks, NewPlayerPacks, SpecificPlayerPacks)
DESCRIBE(GachaManager, GachaPacks)
