// A member of a team, for the squad pages and the set-up of a match. The skills are stored in the player database.
#pragma once

class CPlayerAttributes;
enum class CQBModelPlayer_EPlayerType;

// Skills of a player. In the user's team they include the upgrades that the user has bought. Empty if the player is not in the
// database.
std::optional<CPlayerAttributes> FindSkills(int playerId, bool isInUsersSide);

struct PlayerCard {
    int m_PlayerId = 0;
    std::string m_PlayerName;
    int m_PlayerOrder = 0; // position in the batting order
    CQBModelPlayer_EPlayerType m_playerType{};
    bool m_IsInPlaying11 = false, m_IsCaptain = false;

    // These functions return 0 if the player is not in the database.
    int GetOverAllScore() const;
    int16_t GetBattingScore() const;
    int16_t GetBowlingScore() const;
    int16_t GetFieldingScore() const;
    void SetDefaultPlayerStats() {}
};

struct PlayerIdWithRank { // a player who may be drawn for a pack of cards
    int teamId = 0, playerId = 0;
    int16_t rank = 0;
};
