#pragma once
#include "foundation/VQ_UIPage.h"

class CPlayerTileSubstituteManagement;
class CPlayerTileTeamManagement;
class Label;
class Toggle;

// The whole squad, a tile for each player: tap one to better him or to swap him.
class CTeamManagement : public VQ_UIPage {
public:
    using Tiles = std::vector<Ref<CPlayerTileTeamManagement>>;
    using Holders = std::vector<Ref<SceneObject>>;
    Tiles _playingEleven, _substitutes;
    Holders _mainTileButtonRef, _subTileButtonRef; // the tiles' buttons, in the same order

    // Set in the layout
    Ref<SceneObject> sixTileHolder, fiveTileHolder, substituteContainer, tileTemplate, AddtileTemplate, ComingSoonPopup;
    Ref<SceneObject> m_PlayingList, m_SubstitutesList; // one of them is seen
    Ref<Toggle> playingToggle, substitutesToggle;
    Ref<Label> playing, substitutes;

    void Init() override;
    void OnGameUpdate(float a_fDeltaTime) override;

    void OnClickTile(CPlayerTileTeamManagement& tile);
    void onClickUpgradePlayer(const CPlayerTileTeamManagement& tile);
    void onClickUpgradePlayer(const CPlayerTileSubstituteManagement& tile);
    void onClickSwap(const CPlayerTileTeamManagement& tile);
    void onClickStore();
    void onClickUpgradeTeam();
    void onClickCloseComingSoonPopup();
    void onClickBack();
    void OnNextClick();

protected:
    void OnEnable() override;

private:
    Task<> createTiles();
    void ShowLists();
    void ToTeamUpgrade();
    int Showing = 0; // counts the openings: cards that come late belong to an older one
};
