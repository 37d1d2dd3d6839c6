// All teams of the current mode
#pragma once

class CQBTeam;
class QWTeamData;
enum class CQBModelPlayer_EPlayerLevel;
enum class CQBTeam_ETeamLevelDifficulty;
struct Texture;

struct CCardLevel {
    CQBTeam_ETeamLevelDifficulty m_eTeamLevel{};
    CQBModelPlayer_EPlayerLevel m_playerlevel{}, m_AIPlayerlevel{};
};

class CQBTeamManagement {
public:
    std::vector<std::shared_ptr<CQBTeam>> m_lstOfTeams;
    std::shared_ptr<const Texture> m_texture;
    std::vector<CCardLevel> m_lstOfAIDifficulty;

    CQBTeamManagement() = default;
    explicit CQBTeamManagement(const std::vector<std::shared_ptr<QWTeamData>>& teams);
    std::vector<std::shared_ptr<CQBTeam>>& ListOfTeams() { return m_lstOfTeams; }
    void SetListOfTeams(std::vector<std::shared_ptr<CQBTeam>> teams) { m_lstOfTeams = std::move(teams); }
    void AddTeamtoList(std::shared_ptr<CQBTeam> team);
    std::shared_ptr<CQBTeam> GetTeamByID(int id) const; // the first team with this id; null if there is none
    std::shared_ptr<CQBTeam> GetTeamByPlayerID(int id) const;

    // finds a team of the current mode; null if there is no such team or no teams are loaded
    static std::shared_ptr<CQBTeam> FindTeam(int id);
    static std::string NameOfTeam(int id);
    struct Names {
        std::string User, Opponent;
    };
    static Names TeamNamesInMatch(); // names of the two teams in the match, seen from this device
};
