#pragma once

struct CWorldTourTeam;
struct teamstats;

struct SaveOnGoingMatchData { // the part of a tournament match's save that belongs to the tournament
    std::shared_ptr<CWorldTourTeam> m_OngoingMatchFixtureData;
    std::vector<std::shared_ptr<teamstats>> m_GroupATeamStats; // all teams, if the tournament has no groups
    std::vector<std::shared_ptr<teamstats>> m_GroupBTeamStats;
};
