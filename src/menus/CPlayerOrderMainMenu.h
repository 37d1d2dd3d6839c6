#pragma once

class Button;
class CMainMenu;
class Label;
class Picture;

// The row of one player of the user's eleven in the main menu.
class CPlayerOrderMainMenu : public Behaviour {
public:
    int m_id = 0;
    Ref<CMainMenu> _cMainMenuRef;
    Ref<Label> m_PlayerName, m_PlayerOverValue, m_TimerText;
    Ref<Picture> PlayerType, m_Face, MainBG, m_AirplaneImage, m_fatigueImage, m_TimerBG;
    float m_Fatigue = 0; // despite its name: 1 is fully rested, 0 is exhausted
    Ref<Button> m_ReplenishButton, m_ReplenishButton_Ad;

    void onClickUpgrade();
    void OnClickReplenish();
    void OnClickReplenish_WithAD() { OnClickReplenish(); }
    void ShowFatigue();

protected:
    void Update() override; // updates the row when the player recovers while the menu is open
};
