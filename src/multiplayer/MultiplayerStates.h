// The game's states between the main menu and the toss of an online match.
#pragma once
#include "flow/PageStates.h"

class CMultiplayerModeSelection : public CPageState {
public:
    CMultiplayerModeSelection();
};
class CMultiplayerMainMenuState : public CPageState { // the user chooses a team
public:
    CMultiplayerMainMenuState();
    void OnEnter() override;
    void OnExit() override;

protected:
    VQ_UIPage_EUIPageId CurrentPage() const override;
};
// Does not hide its page: the page closes itself while the next one is already shown.
class CMultiplayerMatchMakingState : public CGameState {
public:
    void Initialize() override;
    void OnEnter() override;
};
class CMultiplayerMatchStartState : public CPageState {
public:
    CMultiplayerMatchStartState();
    void OnEnter() override;
};
