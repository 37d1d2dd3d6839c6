// A team as matches and pages use it: a wrapper around its `QWTeamData` record
#pragma once

class QWTeamData;
enum class CQBTeam_ETeamDifficulty;
enum class CQBTeam_ETeamLevelDifficulty;
enum class CQBTeam_ETeamModeType;
struct Sprite;

class CQBTeam {
public:
    using ETeamModeType = CQBTeam_ETeamModeType;
    using ETeamDifficulty = CQBTeam_ETeamDifficulty;
    using ETeamLevelDifficulty = CQBTeam_ETeamLevelDifficulty;

    ETeamLevelDifficulty m_eTeamLevelDifficulty{};

    explicit CQBTeam(std::shared_ptr<QWTeamData> team);
    int ID() const;
    const std::string& TeamName() const;
    const std::string& ScroeBoardName() const;
    std::vector<int>& Players() const; // the list in the team's record itself, not a copy
    const std::string& AssetExtension() const;
    ETeamModeType m_ModeType() const;
    std::shared_ptr<const Sprite> m_teamIcon() const;

private:
    std::shared_ptr<QWTeamData> _team;
};
