#pragma once
#include "economy/PlayerCard.h"

class Label;
class PlayerTile;

// A new player picks his first eleven by hand. What he cannot pay stays grey, and so does everybody else once eleven are chosen.
class COrderPlayerSelectionPage : public Behaviour {
public:
    std::vector<Ref<PlayerTile>> m_listOfTile, listSelected; // of the squad, and of the summary
    Ref<SceneObject> m_PlayerTile, Parent, m_playerTileFinal, sixTileHolder, fiveTileHolder, nextButton;
    int totalSelected = 0, team_Overall = 0, overSeasPlayers = 0;
    Ref<Label> m_TeamOverall, m_PlayersSelected;
    Ref<SceneObject> _totalPlayersPanelref, _playingElevenPanelref, KeepEditingButton;
    Colour redTab{0.6f, 0.1f, 0.12f, 1}; // behind a price
    std::vector<int> allPlayerIds;
    std::vector<PlayerCard> playerCardsList;

    Task<> initialize();
    Task<> createTiles(std::vector<PlayerCard> cards);
    void OnClick(PlayerTile& tile);
    void onClickNext();
    void onClickKeepEditing();

private:
    void Recount();
    int Building = 0;
};
