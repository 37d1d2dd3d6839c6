// The original tours. Each tournament that the user plays is a copy of one of them.
#pragma once

struct CWorldTour;

struct CToursData {
    std::vector<std::shared_ptr<CWorldTour>> m_lstOfTours;
    std::vector<int> oldTeamIdList, newTeamIdList; // parallel lists of the old and new ids for ChangeTeamIds
    // replaces the old ids of teams in the first stage of the eighth tour
    void ChangeTeamIds();
};
