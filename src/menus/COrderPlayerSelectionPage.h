#pragma once

class PlayerTile;

// A new player picks his first eleven by hand.
class COrderPlayerSelectionPage : public Behaviour {
public:
    void OnClick(PlayerTile& tile);
};
