/*
 * Joins the team, player and attribute tables by id and derives line-ups from a squad.
 * `GetPlayers` builds a new list on each call, which the line-up functions then sort, shorten or
 * take the keeper out of without touching the shared tables. The batting line-up is drawn from the
 * whole squad, keeper included, while the bowling side sets him apart first.
 */
#include "netmatch/Teams.h"

#include "foundation/DebugUtils.h"
#include "foundation/ListUtils.h"

namespace tAvmo::CricketGame::Data {
DESCRIBE(TeamData, ID, FullName, ShortName, AssetExtension, Players)
namespace Tables {
DESCRIBE(TeamDataConfig, m_Rows)
DESCRIBE(PlayerDataConfig, m_Rows)
DESCRIBE(PlayerAttributesConfig, m_Rows)
} // namespace Tables

Teams::Teams(std::shared_ptr<const Tables::TeamDataConfig> teams, std::shared_ptr<const Tables::PlayerDataConfig> players,
             std::shared_ptr<const Tables::PlayerAttributesConfig> attributes)
    : m_Teams(std::move(teams)), m_Players(std::move(players)), m_Attributes(std::move(attributes)) {}

PlayerAndAttributes Teams::GetPlayer(uint32_t playerId) const {
    // Both tables are keyed by the same player id, so a player needs a row in each.
    return {m_Players->Lookup(playerId), m_Attributes->Lookup(playerId)};
}

std::vector<PlayerAndAttributes> Teams::GetPlayers(uint32_t teamId) const {
    std::vector<PlayerAndAttributes> players;
    for (const uint32_t id : GetTeam(teamId).Players) players.push_back(GetPlayer(id));
    return players;
}

std::vector<PlayerAndAttributes> Teams::GetBattingLineup(uint32_t teamId) const {
    auto players = GetPlayers(teamId);
    ListUtils::SortOnDescending(players, [](const PlayerAndAttributes& player) { return player.BatsmanSortOrder(); });
    ListUtils::Resize(players, 11);
    return players;
}

std::vector<PlayerAndAttributes> Teams::GetBowlingLineupAndKeeper(uint32_t teamId, PlayerAndAttributes& keeper) const {
    auto players = GetPlayers(teamId);
    // Must come before the sort. `FilterKeeper` picks the first match in list order, which is the
    // squad's order here; after sorting, its fallback would choose the best-ranked bowler among
    // the all-rounders. It also keeps the keeper from taking one of the ten places.
    keeper = FilterKeeper(players, teamId);
    ListUtils::SortOnDescending(players, [](const PlayerAndAttributes& player) { return player.BowlerSortOrder(); });
    ListUtils::Resize(players, 10);
    return players;
}

// Falls back in steps: the first wicketkeeper, then the first all-rounder, then the first player
// of any type. A squad without a keeper whose first all-rounder is at index 3 loses that player
// from `players`.
PlayerAndAttributes Teams::FilterKeeper(std::vector<PlayerAndAttributes>& players, uint32_t teamId) const {
    const auto firstOf = [&](PlayerType type) {
        return std::find_if(players.begin(), players.end(),
                            [&](const PlayerAndAttributes& player) { return player.Player.PlayerType == type; });
    };
    auto found = firstOf(PlayerType::WicketKeeper);
    if (found == players.end()) {
        DebugUtils::Warning("Team id=" + std::to_string(teamId) +
                            " has no wicket keeper! Choosing the first AllRounder as keeper.");
        found = firstOf(PlayerType::AllRounder);
    }
    if (found == players.end()) {
        DebugUtils::Warning("Choosing the first player as the keeper in team id=" + std::to_string(teamId));
        found = players.begin();
    }
    // Copied before `erase`, which would shift the later players into his place. For an empty
    // squad, `at(0)` throws before `erase` could be given the end iterator.
    const PlayerAndAttributes keeper = players.at(static_cast<size_t>(found - players.begin())); // throws if the squad is empty
    players.erase(found);
    return keeper;
}
} // namespace tAvmo::CricketGame::Data
