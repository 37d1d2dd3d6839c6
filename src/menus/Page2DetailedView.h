#pragma once

struct UserProfileData;

class Page2DetailedView : public Behaviour { // all that the player has done, by length of match
public:
    // A row for each of twelve figures, from TotalRuns to 5plusWickets. In it stands a cell for each length, shortest first, with
    // a "Text" and a "Bar" that shows how much it is beside the others.
    std::vector<Ref<SceneObject>> m_Rows;
    void DisplayAllUserProfileDetails(UserProfileData& data);
};
