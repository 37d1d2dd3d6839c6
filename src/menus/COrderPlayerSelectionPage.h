#pragma once
#include "economy/PlayerCard.h"

class Label;
class PlayerTile;

// A new user chooses the first eleven. Players who are too expensive are greyed out, and so are all others once eleven are
// chosen.
class COrderPlayerSelectionPage : public Behaviour {
public:
    std::vector<Ref<PlayerTile>> m_listOfTile, listSelected; // tiles of all players, and tiles of the chosen eleven
    Ref<SceneObject> m_PlayerTile, Parent, m_playerTileFinal, sixTileHolder, fiveTileHolder, nextButton;
    int totalSelected = 0, team_Overall = 0, overSeasPlayers = 0;
    Ref<Label> m_TeamOverall, m_PlayersSelected;
    Ref<SceneObject> _totalPlayersPanelref, _playingElevenPanelref, KeepEditingButton;
    Colour redTab{0.6f, 0.1f, 0.12f, 1}; // background colour of a player's price
    std::vector<int> allPlayerIds;
    std::vector<PlayerCard> playerCardsList;

    Task<> initialize();
    Task<> createTiles(std::vector<PlayerCard> cards);
    void OnClick(PlayerTile& tile);
    void onClickNext();
    void onClickKeepEditing();

private:
    void UpdateSelectionTotals();
    int TileBuildCount = 0;
};
