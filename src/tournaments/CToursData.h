// The tours that tournaments are copied from.
#pragma once

struct CWorldTour;

struct CToursData {
    std::vector<std::shared_ptr<CWorldTour>> m_lstOfTours;
    std::vector<int> oldTeamIdList, newTeamIdList; // side by side, for ChangeTeamIds
    void ChangeTeamIds();                          // in the first stage of the eighth tour, when sides get other ids
};
