#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;

// Shown if a player of the eleven is too tired to play. The user pays for the player's recovery, or chooses a substitute.
class CFatigueOutPopUp : public VQ_UIPage {
public:
    int playerID = 0, Amount = 0;
    Ref<Label> m_PlayerFirstName, m_PlayerLastName, m_PlayerOverAll, m_ReplenishText;
    Ref<Picture> m_PlayerImage, m_PlayerType, m_Flight;
    Ref<SceneObject> m_ReplenishButton, m_ReplenishADButton;

    void Init() override;
    void OnClickReplenish();
    void OnClickSubstitute();
    void OnCloseClick();
    void OnClickReplensihAD() { OnCloseClick(); } // only closes the popup: there is no advert for the player's recovery

private:
    Task<> ShowTiredPlayer();
};
