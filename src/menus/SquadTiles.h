// The tiles of players on the pages of the squad. Each tile reports taps to the page that has created it.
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
    Ref<SceneObject> m_Skills; // contains the three ratings above; hidden for a tired player, who has the word TIRED instead
    Ref<Button> m_BtnUpgrade;
    bool m_selected = false, deSelected = false;

    void Show();
    void onClickTile();
    void OnClickUpgrade();
    void OnClickSwap();
};

class CPlayerTileSubstituteManagement : public Behaviour { // an empty tile that leads to the store, to get another player
public:
    int m_id = 0;
    Ref<CTeamManagement> _cTeamManagementRef;
    Ref<Picture> m_Image;
    Ref<Label> m_playerName, m_ImageName;
    bool m_selected = false, deSelected = false;

    void OnClickUpgrade();
    void onClickStore();
};

class CPlayerDetailsTeamManagement : public Behaviour {
public:
    Ref<Label> m_PlayerName, m_playerScore, m_playerRarity, m_playerLevel;
    Ref<Picture> m_playerType, m_playerRarityType;
};
