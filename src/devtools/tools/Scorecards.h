// Writes the scorecards of a scripted match that begins in the middle: "[101,45,30,CATCH,205,207]&[102,12,9,NOT_OUT]". The fields
// of SkillMatchData take them as they are.
#pragma once
#include "data/QWPlayerData.h"
#include "data/QWTeamData.h"

struct LiveOpsBattingScore {
    std::string Batsman, WicketType = "NOT_OUT", Fielder = "NONE", Bowler = "NONE";
    int RunsScored = 0, BallsFaced = 0;
};
struct LiveOpsBowling {
    std::string Bowler = "NONE";
    int RunsGiven = 0, BallsBowled = 0, WicketsGained = 0;
};

struct LiveOpsTeams { // the lists of a mode, to choose people from
    QWTeamDataList m_TeamDataList;
    QWPlayerDataList m_PlayerDataList;
    int GetPlayerIdFromName(const std::string& name, int teamId) const; // 0: nobody there is called so
    std::vector<std::string> NamesOf(int teamId) const;
};

namespace LiveOpsBattingScoreTool {
// What is wrong comes as an error: nobody looks for a player with the number 0 later.
std::optional<std::string> GetBattingScoreString(const LiveOpsTeams& teams, int batting, int bowling,
                                                 const std::vector<LiveOpsBattingScore>& rows, std::string& problem);
} // namespace LiveOpsBattingScoreTool
namespace LiveOpsBowlingTool {
std::optional<std::string> GetBowlingDataString(const LiveOpsTeams& teams, int bowling, const std::vector<LiveOpsBowling>& rows,
                                                std::string& problem);
}
