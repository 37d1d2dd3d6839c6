#pragma once

class WC23ResultPanelController : public Behaviour { // how the world cup of 2023 goes on after a match
public:
    void InitializeResultPage(bool isWon);
};
