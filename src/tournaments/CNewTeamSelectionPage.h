#pragma once
#include "tournaments/CTournamentTeamSelection.h"

class Label;

class CNewTeamSelectionPage : public CTournamentTeamSelection { // the same choice as a wall of sides; its length is given
public:
    struct UserTeam { // what a side's button carries
        int m_TeamID = 0;
        Ref<SceneObject> m_Tab; // its frame, once it is chosen
        Ref<Label> m_TxtTeamName;
    };
    Ref<SceneObject> TeamTemplate, Container;
    Ref<Label> OversText;
    Ref<Button> m_BtnContinue;

    void Init() override;
    void OnTeamButtonClicked(const UserTeam& team);
    void OnContinueClick();
    void ClearALLTeams();

private:
    void Highlight(bool isChosen);
    UserTeam Chosen;
};
