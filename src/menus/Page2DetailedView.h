#pragma once

struct UserProfileData;

class Page2DetailedView : public Behaviour { // all statistics of the user's career, by length of match
public:
    // Twelve rows, from TotalRuns to 5plusWickets. Each has one cell for each match length, shortest first, with a label "Text"
    // and a picture "Bar", which compares the lengths.
    std::vector<Ref<SceneObject>> m_Rows;
    void DisplayAllUserProfileDetails(UserProfileData& data);
};
