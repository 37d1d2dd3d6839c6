#pragma once
#include "menus/CTeamSelection_UIPage.h"

class Button;
class FigurePicture;
class Picture;
class Toggle;

class CTournamentTeamSelection : public CTeamSelection_UIPage { // with whom a tournament is played, and over how many overs
public:
    std::vector<int> TeamIds;
    int16_t m_Overs = 0;
    int m_SelectedTeamID = 0, m_DefaultSelectedOver = 50;

    // Set in the layout
    Ref<SceneObject> m_OversTabList; // 2, 5, 10, 20 and 50 overs
    Ref<Button> m_PlayButton;
    Ref<Picture> m_Flag;
    Ref<FigurePicture> m_Figure;

    void Init() override;
    void OnArrow(Ref<SceneObject> arrow);
    void OnOversTab(Ref<Toggle> tab);
    void SetOvers(int16_t overs, bool isOn);
    void ResetOversPanel(int16_t overs);
    void OnPlayButtonClicked();

protected:
    virtual bool HasLength(int16_t overs) const;
    void SetDataForSelectedTeam(int teamId);
    void StoreRun();
};
class CVplTeamSelection : public CTournamentTeamSelection { // the league has no long matches
protected:
    bool HasLength(int16_t overs) const override { return overs != 50; }
};
