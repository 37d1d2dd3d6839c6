#pragma once

enum class CQBModelPlayer_EPlayerLevel;
enum class CQBTeam_ETeamLevelDifficulty;

struct CCardLevel { // against a side of that level
    CQBTeam_ETeamLevelDifficulty m_eTeamLevel{};
    CQBModelPlayer_EPlayerLevel m_playerlevel{}, m_AIPlayerlevel{};
};
// How the computer's players keep up with the user's.
class CAIDifficultyRamp : public Behaviour {
public:
    std::vector<CCardLevel> m_lstOfAIDifficulty;
};
