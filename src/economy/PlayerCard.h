// A member of a side as the squad screens and the set-up of a match handle him. His ratings live in the player database.
#pragma once

class CPlayerAttributes;
enum class CQBModelPlayer_EPlayerType;

// In the user's side he is worth what the user has made of him. None for somebody whom the player database does not know.
std::optional<CPlayerAttributes> WorthOf(int playerId, bool isInUsersSide);

struct PlayerCard {
    int m_PlayerId = 0;
    std::string m_PlayerName;
    int m_PlayerOrder = 0; // in the batting
    CQBModelPlayer_EPlayerType m_playerType{};
    bool m_IsInPlaying11 = false, m_IsCaptain = false;

    // 0 for somebody whom the player database does not know.
    int GetOverAllScore() const;
    int16_t GetBattingScore() const;
    int16_t GetBowlingScore() const;
    int16_t GetFieldingScore() const;
    void SetDefaultPlayerStats() {}
};

struct PlayerIdWithRank { // a candidate for a pack of cards
    int teamId = 0, playerId = 0;
    int16_t rank = 0;
};
