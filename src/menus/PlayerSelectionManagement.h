#pragma once
#include "foundation/VQ_UIPage.h"

class COrderPlayerSelectionPage;
class Label;
class Picture;
class PlayerTile;

// The page on which a new user gets the first squad. The game suggests an eleven, or the user selects one.
class PlayerSelectionManagement : public VQ_UIPage {
public:
    Ref<SceneObject> _selectionTeamPanelref, _selectionModePanelref, _selectPlayersPanelref, _totalPlayersPanelref,
        _playingElevenPanelref, KeepEditingButton, m_playerTileFinal, sixTileHolder, fiveTileHolder;
    std::vector<Ref<PlayerTile>> listSelected; // tiles of the suggested eleven
    Ref<COrderPlayerSelectionPage> _cOrderPlayerSelectionPageRef;
    Ref<Label> teamOverallText, selectedPlayersText, teamName;
    Ref<Picture> teamLogo;
    bool autoSelect = false;
    float _popUpBlockTimer = 0;

    void Init() override;
    void SelectTeam(int teamId);
    void onClickAutoSelect();
    void onClickSelectTeam(); // opens the list in which the user selects the eleven
    void onClickNext();
    void onClickTotalPlayers();
    void onClickContinue();
    Task<> setTiles();
    void SetUserTeamPlayers(); // takes back all upgrades of the user's players, and their fatigue
    void DisplayWelcomePopUp();

    static void ClearOwnedPlayersAndEleven(); // marks all players as not owned and not in the eleven
    struct ElevenTileLayout {
        Ref<SceneObject> Tile, FirstTileRow, SecondTileRow;
        Ref<COrderPlayerSelectionPage> TapReceiver; // the page that is notified of taps on the tiles, or null
    };
    // Fills two rows with a tile for each player of the eleven. Returns their mean rating, or nothing if a later call has
    // replaced this one.
    static Task<std::optional<int>> ShowElevenTiles(ElevenTileLayout place, std::vector<Ref<PlayerTile>>& tiles);

private:
    static Task<> SaveEleven();
};
