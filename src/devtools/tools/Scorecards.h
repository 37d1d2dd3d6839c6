// Writes scorecards for scripted matches that start in the middle, such as "[101,45,30,CATCH,205,207]&[102,12,9,NOT_OUT]".
// `SkillMatchData` has fields for them.
#pragma once
#include "data/QWPlayerData.h"
#include "data/QWTeamData.h"

struct LiveOpsBattingScore {
    std::string Batsman, WicketType = "NOT_OUT", Fielder = "NONE", Bowler = "NONE";
    int RunsScored = 0, BallsFaced = 0;
};
struct ScorecardBowlerRow {
    std::string Bowler = "NONE";
    int RunsGiven = 0, BallsBowled = 0, WicketsGained = 0;
};

struct TeamsAndPlayers { // the teams and players of a game mode, to choose from
    QWTeamDataList m_TeamDataList;
    QWPlayerDataList m_PlayerDataList;
    int GetPlayerIdFromName(const std::string& name, int teamId) const; // 0 if no player of the team has this name
    std::vector<std::string> PlayerNamesOf(int teamId) const;
};

namespace LiveOpsBattingScoreTool {
// An unknown player is an error, because an id of 0 in the scorecard would be easy to overlook later.
std::optional<std::string> GetBattingScoreString(const TeamsAndPlayers& teams, int batting, int bowling,
                                                 const std::vector<LiveOpsBattingScore>& rows, std::string& problem);
} // namespace LiveOpsBattingScoreTool
namespace LiveOpsBowlingTool {
std::optional<std::string> GetBowlingDataString(const TeamsAndPlayers& teams, int bowling,
                                                const std::vector<ScorecardBowlerRow>& rows, std::string& problem);
}
