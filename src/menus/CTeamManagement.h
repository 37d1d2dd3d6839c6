#pragma once
#include "foundation/VQ_UIPage.h"

class CPlayerTileSubstituteManagement;
class CPlayerTileTeamManagement;
class Label;
class Toggle;

// The page of the whole squad, with a tile for each player. A tap on a tile offers to upgrade or to swap the player.
class CTeamManagement : public VQ_UIPage {
public:
    using Tiles = std::vector<Ref<CPlayerTileTeamManagement>>;
    using ButtonGroups = std::vector<Ref<SceneObject>>;
    Tiles _playingEleven, _substitutes;
    ButtonGroups _mainTileButtonRef, _subTileButtonRef; // each tile's buttons, in the order of the tiles

    // --- Members that get their values from the layout
    Ref<SceneObject> sixTileHolder, fiveTileHolder, substituteContainer, tileTemplate, AddtileTemplate, ComingSoonPopup;
    Ref<SceneObject> m_PlayingList, m_SubstitutesList; // either the eleven or the substitutes are visible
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
    void ShowElevenOrSubstitutes();
    void OpenTeamUpgrade();
    // Counts how often the page was opened, so that cards that arrive late for an earlier opening are ignored.
    int TimesOpened = 0;
};
