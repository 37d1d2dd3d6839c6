// The players on the pages of the squad. Each tile hands what is tapped to the page that made it.
#pragma once
#include "economy/PlayerCard.h"

class Button;
class CTeamManagement;
class Label;
class Picture;

class CPlayerTileTeamManagement : public Behaviour {
public:
    int m_id = 0;
    Ref<CTeamManagement> _cTeamManagementRef;
    PlayerCard m_PlayerCard;
    Ref<SceneObject> buttonHolder, swapButton, airplaneImage;
    Ref<Picture> m_Image, m_playerType;
    Ref<Label> m_TxtEnergy, m_playerFirstName, m_playerLastName, m_playerOverall;
    Ref<Label> m_TxtBatting, m_TxtBowling, m_TxtFielding;
    Ref<SceneObject> m_Skills; // what the overall is made of; a tired player's gives way to the word
    Ref<Button> m_BtnUpgrade;
    bool m_selected = false, deSelected = false;

    void Show();
    void onClickTile();
    void OnClickUpgrade();
    void OnClickSwap();
};

class CPlayerTileSubstituteManagement : public Behaviour { // a place for somebody who is still to come
public:
    int m_id = 0;
    Ref<CTeamManagement> _cTeamManagementRef;
    Ref<Picture> m_Image;
    Ref<Label> m_playerName, m_ImageName;
    bool m_selected = false, deSelected = false;

    void OnClickUpgrade();
    void onClickStore();
};

class CPlayerDetailsTeamManagement : public Behaviour { // a panel that tells more of one player
public:
    Ref<Label> m_PlayerName, m_playerScore, m_playerRarity, m_playerLevel;
    Ref<Picture> m_playerType, m_playerRarityType;
};
