#pragma once

enum class CQBModelPlayer_EPlayerLevel;
enum class CQBTeam_ETeamLevelDifficulty;

struct CCardLevel { // levels of the players in matches against a team of the level `m_eTeamLevel`
    CQBTeam_ETeamLevelDifficulty m_eTeamLevel{};
    CQBModelPlayer_EPlayerLevel m_playerlevel{}, m_AIPlayerlevel{};
};
// Table that makes the level of the AI's players grow with the level of the user's players.
class CAIDifficultyRamp : public Behaviour {
public:
    std::vector<CCardLevel> m_lstOfAIDifficulty;
};
