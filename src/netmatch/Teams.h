#pragma once
#include "foundation/TableAsset.h"
#include "netmatch/PlayerRecords.h"

namespace tAvmo::CricketGame::Data {
struct TeamData {
    uint32_t ID = 0;
    std::string FullName, ShortName, AssetExtension;
    std::vector<uint32_t> Players; // ids of the whole squad
    uint32_t Key() const { return ID; }
};

namespace Tables {
using TeamDataConfig = Foundation::TableAsset<uint32_t, TeamData>;
using PlayerDataConfig = Foundation::TableAsset<uint32_t, PlayerData>;
using PlayerAttributesConfig = Foundation::TableAsset<uint32_t, PlayerAttributes>;
} // namespace Tables

// Looks up teams and players, and selects who bats and who bowls. Throws for an unknown id.
class Teams {
public:
    Teams(std::shared_ptr<const Tables::TeamDataConfig> teams, std::shared_ptr<const Tables::PlayerDataConfig> players,
          std::shared_ptr<const Tables::PlayerAttributesConfig> attributes);
    int NumTeams() const { return m_Teams->Count(); }
    TeamData GetTeam(uint32_t teamId) const { return m_Teams->Lookup(teamId); }
    TeamData GetTeamByIndex(int index) const { return (*m_Teams)[index]; }
    PlayerAndAttributes GetPlayer(uint32_t playerId) const;
    std::vector<PlayerAndAttributes> GetPlayers(uint32_t teamId) const;
    std::vector<PlayerAndAttributes> GetBattingLineup(uint32_t teamId) const; // always eleven, the best batsmen first
    // Returns the ten players other than the wicketkeeper, the best bowlers first.
    std::vector<PlayerAndAttributes> GetBowlingLineupAndKeeper(uint32_t teamId, PlayerAndAttributes& keeper) const;
    // Removes the wicketkeeper from `players` and returns him.
    PlayerAndAttributes FilterKeeper(std::vector<PlayerAndAttributes>& players, uint32_t teamId) const;

private:
    std::shared_ptr<const Tables::TeamDataConfig> m_Teams;
    std::shared_ptr<const Tables::PlayerDataConfig> m_Players;
    std::shared_ptr<const Tables::PlayerAttributesConfig> m_Attributes;
};
} // namespace tAvmo::CricketGame::Data
