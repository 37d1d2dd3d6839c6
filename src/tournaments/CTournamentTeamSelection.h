#pragma once
#include "menus/CTeamSelection_UIPage.h"

class Button;
class FigurePicture;
class Picture;
class Toggle;

class CTournamentSideTile : public Behaviour {
public:
    Ref<Picture> m_Flag;
    Ref<Label> m_Name, m_Overall;
    Ref<SceneObject> m_Chosen;
    int TeamId = 0;
    std::function<void()> OnClicked;
    void OnClick() {
        if (OnClicked) OnClicked();
    }
};

// The page on which the user chooses a team and the number of overs for a tournament.
class CTournamentTeamSelection : public CTeamSelection_UIPage {
public:
    std::vector<int> TeamIds;
    int16_t m_Overs = 0;
    int m_SelectedTeamID = 0, m_DefaultSelectedOver = 50;

    // These members are set in the layout.
    Ref<SceneObject> m_OversTabList; // tabs for 2, 5, 10, 20 and 50 overs
    Ref<Button> m_PlayButton;
    Ref<Picture> m_Flag;
    Ref<FigurePicture> m_Figure;
    Ref<SceneObject> m_SideTile, m_SideList; // m_SideTile is copied into m_SideList for each team
    // m_Cost shows the fees for the chosen number of overs, m_Note how long a match takes.
    Ref<Label> m_Cost, m_Note;
    std::vector<Ref<CTournamentSideTile>> m_Tiles;

    void Init() override;
    void OnArrow(Ref<SceneObject> arrow);
    void OnOversTab(Ref<Toggle> tab);
    void SetOvers(int16_t overs, bool isOn);
    void ResetOversPanel(int16_t overs);
    void OnPlayButtonClicked();

protected:
    void SetDataForSelectedTeam(int teamId);
    void SaveTeamAndOvers();

private:
    bool IsOversChoiceAvailable(int16_t overs) const;
    Task<> ShowTeamTiles();
    // the default number of overs: as many as the user can afford, but at most m_DefaultSelectedOver
    int16_t AffordableDefaultOvers() const;
};
class CVplTeamSelection : public CTournamentTeamSelection {}; // the Vorn Premier League has its own page in the layout
