#pragma once

class Label;
class Picture;
struct OverBasedProfileData;

class PerformmanceTemplate : public Behaviour { // a card with the user's statistics in matches of one length
public:
    Ref<Label> m_OversText, m_OversWord, m_TotalMatches, m_TotalRuns, m_Boundaries, m_HighestScore, m_Wickets, m_Economy,
        m_BestBowling, m_MostPlayedTeam;
    Ref<Picture> m_TeamFlag;
    Ref<SceneObject> m_Content, m_Message; // `m_Message` is shown while the user has no statistics for this match length
    void SetData(const OverBasedProfileData* data);
};
