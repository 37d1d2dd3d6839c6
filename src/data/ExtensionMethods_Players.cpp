/*
 * Chooses and sorts elevens from player records, and turns records into `CQBModelPlayer` objects
 * with attributes and display texts. For a side, ids become records, `FilterPlayers` picks ids
 * from them, and `ResizeToEleven` corrects the number. Both steps need the same record list,
 * because only ids pass between them. Attributes combine the upgrade lists that
 * `CreateCQBModelPlayer` puts into a model with the steps saved in `Preferences`, so the model
 * must be filled first.
 */
#include "data/ExtensionMethods_Players.h"
#include "data/CCareerModeMatchDataVO.h"
#include "data/CGameSettings_Players.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/PlayingElevenConfig.h"
#include "data/Upgrade.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Random.h"
#include "platform/storage/Storage.h"

using Type = CQBModelPlayer_EPlayerType;

namespace ExtensionMethods {
namespace {
constexpr size_t TeamSize = 11;
constexpr int MaxOverseasPlayers = PlayingElevenConfig::NoOfOverseas.Max;

// Keeps the order of the ids and drops those without a record, so the result can be shorter than
// the input but contains no null pointers.
QWPlayerDataList FindPlayerRecords(const std::vector<int>& ids) {
    QWPlayerDataList players;
    for (const int id : ids)
        if (auto player = DataManager::Instance()->GetPlayerDataById(id)) players.push_back(std::move(player));
    return players;
}
std::vector<int> FindPlayerIds(const QWPlayerDataList& players, const std::function<bool(const QWPlayerData&)>& fits) {
    std::vector<int> ids;
    for (const auto& player : players)
        if (fits(*player)) ids.push_back(player->ID);
    return ids;
}
bool Contains(const std::vector<int>& ids, int id) { return std::ranges::find(ids, id) != ids.end(); }

// Removes or adds players at random until the team has eleven. It stays smaller if `players` contains too few.
std::vector<int> ResizeToEleven(std::vector<int> eleven, const QWPlayerDataList& players) {
    if (eleven.size() > TeamSize) return PickSomeInRandomOrder(std::move(eleven), TeamSize);
    while (eleven.size() < TeamSize) {
        // Recomputed in each round, because the player added last must no longer count as free.
        const auto free = FindPlayerIds(players, [&](const QWPlayerData& player) { return !Contains(eleven, player.ID); });
        // Stops the loop when every record is already used; otherwise it would index an empty
        // list.
        if (free.empty()) {
            DebugUtils::Error("A side has fewer than eleven players");
            break;
        }
        eleven.push_back(free[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(free.size())))]);
    }
    return eleven;
}

// Replaces randomly chosen surplus overseas players with others who are not overseas. With two
// above the limit, two ids are removed and up to two are added at the end. Every id in `chosen`
// must occur in `players`, because `find` dereferences its result without a check.
void LimitOverseasPlayers(std::vector<int>& chosen, const QWPlayerDataList& players) {
    const auto find = [&](int id) { return *std::ranges::find(players, id, [](const auto& player) { return player->ID; }); };
    std::vector<int> overseas;
    for (const int id : chosen)
        if (find(id)->IsOverseas) overseas.push_back(id);
    if (overseas.size() <= MaxOverseasPlayers) return;
    const std::vector<int> kept = PickSomeInRandomOrder(overseas, MaxOverseasPlayers);
    for (const int id : overseas) {
        if (Contains(kept, id)) continue;
        std::erase(chosen, id);
        const Type role = find(id)->PlayerType;
        // Draws at most one player of the given type who is not overseas and not yet chosen. It
        // reads `chosen` at each call, so a replacement added in an earlier round is not drawn
        // again.
        const auto free = [&](Type type) {
            return PickSomeInRandomOrder(FindPlayerIds(players,
                                                       [&](const QWPlayerData& player) {
                                                           return !Contains(chosen, player.ID) && !player.IsOverseas &&
                                                                  player.PlayerType == type;
                                                       }),
                                         1);
        };
        auto replacement = free(role);
        // A batsman stands in if the role has no free player. If there is no free batsman either,
        // nothing is inserted and `chosen` becomes one shorter.
        if (replacement.empty()) replacement = free(Type::Batsman);
        chosen.insert(chosen.end(), replacement.begin(), replacement.end());
    }
}
} // namespace

// Pairs each id with a random number, sorts by that number and keeps the first `maxCount`. If
// `maxCount` exceeds the list, all ids come back shuffled; zero or less gives an empty list.
std::vector<int> PickSomeInRandomOrder(std::vector<int> someTypes, int maxCount) {
    // the seed is the current second, so that repeated calls within a second choose the same players
    Random chance(static_cast<uint64_t>(DateTime::Local().Seconds % 60));
    std::vector<std::pair<uint64_t, int>> drawn;
    for (const int id : someTypes) drawn.emplace_back(chance.Next(), id);
    std::ranges::sort(drawn);
    someTypes.clear();
    for (const auto& [number, id] : drawn)
        if (static_cast<int>(someTypes.size()) < maxCount) someTypes.push_back(id);
    return someTypes;
}
// Takes the first player for each order number, both ends included. Gaps are skipped: with orders
// 1, 2 and 4, asking for 1 to 4 gives three players. A second player with the same number is
// ignored.
QWPlayerDataList PickFromPredefinedOrder(const QWPlayerDataList& players, int startOrder, int endOrder) {
    QWPlayerDataList ordered;
    for (int order = startOrder; order <= endOrder; ++order) {
        const auto found = std::ranges::find(players, order, [](const auto& player) { return player->PlayerOrder; });
        if (found != players.end()) ordered.push_back(*found);
    }
    return ordered;
}

// The result can have fewer than eleven ids, because a role may have too few players or an order
// number may be unused. The callers therefore pass it through `ResizeToEleven`.
std::vector<int> FilterPlayers(const QWPlayerDataList& players, int noOfWicketKeeper, int noOfAllRounder, int noOfBatsman,
                               int noOfBowler, bool getRandom) {
    // The predefined order alone decides here; the four role counts apply only to the random
    // choice.
    if (!getRandom) return FindPlayerIds(PickFromPredefinedOrder(players, 1, TeamSize), [](const QWPlayerData&) { return true; });
    std::vector<int> chosen;
    // Returns how many players of the type exist, not how many were drawn, so that the caller can
    // work out a shortage.
    const auto draw = [&](Type type, int count) {
        const auto all = FindPlayerIds(players, [&](const QWPlayerData& player) { return player.PlayerType == type; });
        const auto some = PickSomeInRandomOrder(all, count);
        chosen.insert(chosen.end(), some.begin(), some.end());
        return static_cast<int>(all.size());
    };
    draw(Type::WicketKeeper, noOfWicketKeeper);
    // All-rounders are drawn before batsmen and bowlers, because a shortage changes how many of
    // those are needed.
    const int allRounders = draw(Type::AllRounder, noOfAllRounder), missing = noOfAllRounder - allRounders;
    // One or two missing all-rounders are made up by specialists. If 2 are wanted and 1 exists,
    // one bowler is added; if 3 are wanted and 1 exists, one bowler and one batsman are added.
    // With no all-rounders at all, the counts stay as they are.
    if (allRounders > 0 && (missing == 1 || missing == 2)) {
        ++noOfBowler;
        noOfBatsman += missing - 1;
    }
    draw(Type::Batsman, noOfBatsman);
    draw(Type::Bowler, noOfBowler);
    LimitOverseasPlayers(chosen, players);
    return chosen;
}

// Starts with the players at orders 1 to 11. If order 7 is unused, ten remain and `ResizeToEleven`
// adds a random other player of the team.
std::vector<int> GetUsersInitialPlaying11(const QWTeamData& teamData) {
    const auto players = FindPlayerRecords(teamData.Players);
    return ResizeToEleven(FilterPlayers(players, 1, 2, 5, 3, false), players);
}
// `ResizeToEleven` receives the AI team's own records, so players who fill gaps also come from
// that team.
std::vector<int> GetAIPlaying11(int AITeamId, const std::vector<int>& userTeamPlayers) {
    const auto users = FindPlayerRecords(userTeamPlayers);
    const auto count = [&](Type type) {
        return static_cast<int>(std::ranges::count(users, type, [](const auto& player) { return player->PlayerType; }));
    };
    const auto players = FindPlayerRecords(DataManager::Instance()->GetPlayersOfTeam(AITeamId));
    return ResizeToEleven(FilterPlayers(players, count(Type::WicketKeeper), count(Type::AllRounder), count(Type::Batsman),
                                        count(Type::Bowler), false),
                          players);
}

// Sorts by role, then by falling overall score, which is negated because the sort is ascending. A
// batsman with 80 gives (0, -80) and precedes one with 70, and both precede a wicketkeeper with 95
// at (1, -95). Equal entries keep their order, and a type outside the four roles goes last.
void SortPlaying11(CCareerModeMatchDataVO& careerModeTeamData) {
    using enum CQBModelPlayer_EPlayerType;
    const auto place = [](const CCareerModeTeamDataVO& line) {
        constexpr std::array order{Batsman, WicketKeeper, AllRounder, Bowler};
        const auto kind = std::ranges::find(order, line.m_ModelPlayer->PlayerType) - order.begin();
        return std::pair(kind, -line.m_ModelPlayer->m_PlayerAttributes.CalculateOverallScore());
    };
    std::ranges::stable_sort(careerModeTeamData.m_TeamData, {}, place);
}

void SetNames(CQBModelPlayer& player, const QWPlayerData& record) {
    player.m_strPlayerName = CGameSettings::GetPlayerName(record.ID, record.Name);
    player.m_strPlayerDisplayName = CGameSettings::GetPlayerName(record.ID, record.DisplayName);
}
// For a `BowlerType` from 1 to 4 the value combines type and arm: type 3 with a nonzero
// `BowlingHand` gives 23 + 6 + 1 = 30, which `GetBowlerTypeString` turns back into "LEFT ARM
// FAST". Such records need a non-null `ModelData`. Other types leave the model's default value.
std::shared_ptr<CQBModelPlayer> CreateCQBModelPlayer(const QWPlayerData& playerData) {
    auto model = std::make_shared<CQBModelPlayer>();
    model->m_iID = playerData.ID;
    SetNames(*model, playerData);
    model->PlayerOrder = playerData.PlayerOrder;
    model->PlayerModelDetail = playerData.ModelData;
    model->m_PlayerAttributes = playerData.PlayerAttributes;
    model->SetBattingLevelType(playerData.BattingLevel);
    model->SetBowlingLevelType(playerData.BowlingLevel);
    model->m_BowlingStyle = playerData.BowlingStyle;
    model->PlayerType = playerData.PlayerType;
    // A missing upgrade list becomes an empty one, for which `AttributesFromUpgrades` uses a
    // default step.
    model->ListOfBattingUpgrade = playerData.ListOfBattingUpgrade.value_or(std::vector<BattingUpgrade>());
    model->ListOfBowlingUpgrade = playerData.ListOfBowlingUpgrade.value_or(std::vector<BowlingUpgrade>());
    model->ListOfFieldingUpgrade = playerData.ListOfFieldingUpgrade.value_or(std::vector<FieldingUpgrade>());
    model->PerUPBat = playerData.PerUPBat;
    model->PerUPBowl = playerData.PerUPBowl;
    model->PerUPField = playerData.PerUPField;
    // `CQBModelPlayer_EBowlerType` has two values for each bowling type from 25 on: right-handed, then left-handed
    if (const int type = static_cast<int>(playerData.BowlerType); type >= 1 && type <= 4)
        model->m_PlayerBowlerType = static_cast<CQBModelPlayer_EBowlerType>(
            23 + 2 * type + (static_cast<int>(playerData.ModelData->BowlingHand) == 0 ? 0 : 1));
    return model;
}

namespace {
// Takes the upgrade steps from the lists of `player`, but their saved indexes from the preferences
// of `owner`, who can be a different player.
CPlayerAttributes AttributesFromUpgrades(const CQBModelPlayer& player, int owner, bool hasOwnPrecision) {
    const std::string id = std::to_string(owner);
    const bool isBought = Preferences::Has(id + "_PlayerID");
    const auto step = [&](const auto& list, const char* key) {
        using Step = typename std::decay_t<decltype(list)>::value_type;
        if (list.empty()) return Step{};
        // A player without a saved "_PlayerID" entry uses the first step, whatever other values
        // are stored.
        const int index = isBought ? Preferences::Get(id + key, 0) : 0;
        // Clamping keeps a stored index inside a shorter list: with 5 steps, a saved 7 becomes 4,
        // the last one.
        return list[static_cast<size_t>(std::clamp(index, 0, static_cast<int>(list.size()) - 1))];
    };
    const auto batting = step(player.ListOfBattingUpgrade, "_BT");
    const auto bowling = step(player.ListOfBowlingUpgrade, "_BO");
    const auto fielding = step(player.ListOfFieldingUpgrade, "_FD");
    CPlayerAttributes attributes;
    attributes.m_Batting = {batting.m_BattingPower, batting.m_BattingAbility, batting.m_BattingElevation,
                            batting.m_BattingAccuracy};
    attributes.m_Bowling = {bowling.m_BowlingPower, bowling.m_BowlingAbility,
                            hasOwnPrecision && isBought ? bowling.m_BowlingPrecision : int16_t{50}, bowling.m_BowlingAccuracy};
    attributes.m_Fielding = {fielding.m_FieldingRunningSpeed, fielding.m_FieldingCatching};
    // Comes after all three groups are assigned, so that the calculation works on the final
    // values.
    attributes.CalculateOverallScore();
    return attributes;
}
} // namespace
// The player's own id selects the saved steps, and bowling precision stays at 50.
CPlayerAttributes RetrievePlayerAttributeBasedOnUpgradeValues(const CQBModelPlayer& player) {
    return AttributesFromUpgrades(player, player.m_iID, false);
}
// The AI player gets the steps saved for the user's player, applied to the AI player's own lists.
// Precision comes from the bowling step only if the user's player has a "_PlayerID" entry, and is
// 50 otherwise.
CPlayerAttributes RetrieveAIPlayerAttributeBasedOnUserUpgradeValues(const CQBModelPlayer& player,
                                                                    const CQBModelPlayer& userTeamPlayer) {
    return AttributesFromUpgrades(player, userTeamPlayer.m_iID, true);
}

// Also accepts the plain kinds 1 to 4, which are described as right arm. Above 24, odd values are
// right arm and even ones left: 32 gives kind (32 - 25) / 2 + 1 = 4, "LEFT ARM MEDIUM FAST".
// Values that lead to no kind from 1 to 4 give an empty text.
std::string GetBowlerTypeString(const CQBModelPlayer& player) {
    const int type = static_cast<int>(player.m_PlayerBowlerType);
    const int kind = type >= 25 ? (type - 25) / 2 + 1 : type; // from 25 on, each kind has two values: right and left arm
    static constexpr std::array<const char*, 5> kinds{"", "LEG SPIN", "OFF SPIN", "FAST", "MEDIUM FAST"};
    if (kind < 1 || kind > 4) return "";
    return std::string(type >= 25 && type % 2 == 0 ? "LEFT ARM " : "RIGHT ARM ") + kinds[static_cast<size_t>(kind)];
}
// Any nonzero `BattingHand` counts as left-handed. `ModelData` must not be null.
std::string GetBatsmanHandnessText(const QWPlayerData& playerData) {
    return static_cast<int>(playerData.ModelData->BattingHand) != 0 ? "LEFT HAND BATTER" : "RIGHT HAND BATTER";
}
} // namespace ExtensionMethods
