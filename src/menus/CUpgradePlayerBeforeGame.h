#pragma once
#include "foundation/VQ_UIPage.h"

class CPlayerUpgradeManagement;
class CUpgradePlayerBeforeGame;
class Label;
class Picture;

class CPlayerTileBeforeMatch : public Behaviour {
public:
    int m_id = 0;
    bool m_selected = false, deSelected = false;
    Ref<Picture> m_playerImage, m_playerType;
    Ref<SceneObject> airplaneImage, darkBG, upgradeButton, swapButton;
    Ref<Label> m_playerOverall, m_playerFirstName, m_playerLastName;
    Ref<CUpgradePlayerBeforeGame> _cUpgradePlayerBeforeGameRef;

    void onClickUpgrade();
    void onClickSwap();
    void onClickTile();

protected:
    void Start() override;
};

// Shows the eleven before a quick match. The user can upgrade players or replace them.
class CUpgradePlayerBeforeGame : public VQ_UIPage {
public:
    using Objects = std::vector<Ref<SceneObject>>;
    std::vector<Ref<CPlayerTileBeforeMatch>> _cPlayerTileBeforeMatchRef;
    Objects _buttonRef, _buttonSwapRef, _tileBGRef; // one entry for each tile, in the order of the tiles
    Ref<CPlayerUpgradeManagement> _cPlayerUpgradeRef;

    // --- Members that get their values from the layout
    Ref<Label> teamOverall, teamName;
    Ref<Picture> teamImage;
    Ref<SceneObject> tileTemplate, sixTileHolder, fiveTileHolder, ComingSoonPopup;

    void Init() override;
    Task<> setTiles();
    void onClickTile(const Ref<SceneObject>& upgradeButton);
    void onClickUpgradePlayer(const CPlayerTileBeforeMatch& tile);
    void onClickSwapPlayer(const CPlayerTileBeforeMatch& tile);
    void onClickUpgradeTeam();
    void onClickCloseComingSoonPopup();
    void onClickBack();
    void OnClickNext();

protected:
    void OnEnable() override;

private:
    int TimesOpened = 0;
};
