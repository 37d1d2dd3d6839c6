#pragma once

struct CWorldTourTeam;
struct teamstats;

struct SaveOnGoingMatchData { // what the save of a tournament match remembers of its tournament
    std::shared_ptr<CWorldTourTeam> m_OngoingMatchFixtureData;
    std::vector<std::shared_ptr<teamstats>> m_GroupATeamStats; // the whole table where there are no groups
    std::vector<std::shared_ptr<teamstats>> m_GroupBTeamStats;
};
