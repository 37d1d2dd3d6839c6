#pragma once
#include "foundation/VQ_UIPage.h"

class COrderPlayerSelectionPage;
class Label;
class Picture;
class PlayerTile;

// A new player takes his first squad over, with the eleven that was picked for him or one of his own.
class PlayerSelectionManagement : public VQ_UIPage {
public:
    Ref<SceneObject> _selectionTeamPanelref, _selectionModePanelref, _selectPlayersPanelref, _totalPlayersPanelref,
        _playingElevenPanelref, KeepEditingButton, m_playerTileFinal, sixTileHolder, fiveTileHolder;
    std::vector<Ref<PlayerTile>> listSelected; // in the summary
    Ref<COrderPlayerSelectionPage> _cOrderPlayerSelectionPageRef;
    Ref<Label> teamOverallText, selectedPlayersText, teamName;
    Ref<Picture> teamLogo;
    bool autoSelect = false;
    float _popUpBlockTimer = 0;

    void Init() override;
    void SelectTeam(int teamId);
    void onClickAutoSelect();
    void onClickSelectTeam(); // by hand
    void onClickNext();
    void onClickTotalPlayers();
    void onClickContinue();
    Task<> setTiles();
    void SetUserTeamPlayers(); // starting values
    void DisplayWelcomePopUp();

    static void ClearMarks(); // nobody is owned or plays
    // A tile for each of the eleven, in two rows; a later call drops an earlier one. Gives their average, unless it was dropped.
    struct Summary {
        Ref<SceneObject> Tile, Six, Five;
        Ref<COrderPlayerSelectionPage> Taps; // where the tiles can be tapped
    };
    static Task<std::optional<int>> Summarise(Summary place, std::vector<Ref<PlayerTile>>& tiles);

private:
    static Task<> PlayWithThem();
};
