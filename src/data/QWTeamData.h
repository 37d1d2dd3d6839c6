// Sides as title data holds them, a list for each mode.
#pragma once

enum class CQBTeam_ETeamDifficulty;
enum class CQBTeam_ETeamModeType;

class QWTeamData {
public:
    int ID = 0;
    std::optional<int> CaptainID;
    std::string Name, Flag, ScoreboardName;
    std::string AssetExtension; // of the side's kit
    std::string TeamIcon;
    CQBTeam_ETeamModeType Type{};
    CQBTeam_ETeamDifficulty Difficulty{};
    std::string JerseyNumberColor;
    std::vector<int> Players;
};
using QWTeamDataList = std::vector<std::shared_ptr<QWTeamData>>;

// A record that cannot be read is left out and its id logged; nothing for a text that is no list.
std::optional<QWTeamDataList> ReadTeamList(std::string_view json);

// Which title data hold a mode's lists.
struct QWPlayerAndTeamDataInfo {
    std::string PlayerData, TeamData;
};
