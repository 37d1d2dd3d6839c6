#pragma once

class COrderPlayerSelectionPage;
class Label;
class Picture;

// The tile of a player whom a new user can select for the first eleven. Its colour shows whether the player is selected.
class PlayerTile : public Behaviour {
public:
    Ref<Picture> FadeImage, playerImage, playerType, playerCostBG, coinImage;
    bool m_Selected = false, m_Disabled = false, m_paid = false;
    int playerCost = 0, playerOverall = 0, playerId = 0;
    Ref<COrderPlayerSelectionPage> _cOrderPlayerSelectionPageRef;
    Ref<Label> m_playerCost, m_playerFirstName, m_playerLastName, m_playerOverall, freeText;
    Ref<SceneObject> airplaneImage;

    void onClick();

protected:
    void Update() override;
};
