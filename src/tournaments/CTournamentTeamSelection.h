#pragma once
#include "menus/CTeamSelection_UIPage.h"

class Button;
class FigurePicture;
class Picture;
class Toggle;

class CTournamentSideTile : public Behaviour { // one of those that take part
public:
    Ref<Picture> m_Flag;
    Ref<Label> m_Name, m_Overall;
    Ref<SceneObject> m_Chosen;
    int TeamId = 0;
    std::function<void()> Clicked;
    void OnClick() {
        if (Clicked) Clicked();
    }
};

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
    Ref<SceneObject> m_SideTile, m_SideList; // all sides, each with its flag and how good it is
    Ref<Label> m_Cost, m_Note;               // of the chosen length
    std::vector<Ref<CTournamentSideTile>> m_Tiles;

    void Init() override;
    void OnArrow(Ref<SceneObject> arrow);
    void OnOversTab(Ref<Toggle> tab);
    void SetOvers(int16_t overs, bool isOn);
    void ResetOversPanel(int16_t overs);
    void OnPlayButtonClicked();

protected:
    void SetDataForSelectedTeam(int teamId);
    void StoreRun();

private:
    bool HasLength(int16_t overs) const;
    Task<> ListSides();
    int16_t UsualLength() const; // one that he can pay
};
class CVplTeamSelection : public CTournamentTeamSelection {}; // the league's own page
