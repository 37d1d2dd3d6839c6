// Team records, as the title data contain them in one list for each mode
#pragma once

enum class CQBTeam_ETeamDifficulty;
enum class CQBTeam_ETeamModeType;

class QWTeamData {
public:
    int ID = 0;
    std::optional<int> CaptainID;
    std::string Name, Flag, ScoreboardName;
    std::string AssetExtension; // suffix of the asset names of the team's kit
    std::string TeamIcon;
    CQBTeam_ETeamModeType Type{};
    CQBTeam_ETeamDifficulty Difficulty{};
    std::string JerseyNumberColor;
    std::vector<int> Players;
};
using QWTeamDataList = std::vector<std::shared_ptr<QWTeamData>>;

// Leaves out records that cannot be read and logs their ids. Returns nothing if the text is not a list.
std::optional<QWTeamDataList> ReadTeamList(std::string_view json);

// The title-data keys under which a mode's players and teams are stored
struct QWPlayerAndTeamDataInfo {
    std::string PlayerData, TeamData;
};
