#pragma once
#include "tournaments/CTournamentTeamSelection.h"

class Label;

// The page on which the user chooses a team for a tournament from a list of buttons. The user cannot choose the number of overs.
class CNewTeamSelectionPage : public CTournamentTeamSelection {
public:
    struct UserTeam { // the data that a team's button passes to its callback
        int m_TeamID = 0;
        Ref<SceneObject> m_Tab; // a frame that is only visible around the chosen team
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
    UserTeam ChosenTeam;
};
