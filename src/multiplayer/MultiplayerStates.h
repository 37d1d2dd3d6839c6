// The screens between the main menu and the toss of an online match.
#pragma once
#include "flow/SmallStates.h"

class CMultiplayerModeSelection : public CPageState {
public:
    CMultiplayerModeSelection();
};
class CMultiplayerMainMenuState : public CPageState { // the side is chosen
public:
    CMultiplayerMainMenuState();
    void OnEnter() override;
    void OnExit() override;

protected:
    VQ_UIPage_EUIPageId PageNow() const override;
};
class CMultiplayerMatchMakingState : public CGameState { // its page leaves by itself, over the next one
public:
    void Initialize() override;
    void OnEnter() override;
};
class CMultiplayerMatchStartState : public CPageState {
public:
    CMultiplayerMatchStartState();
    void OnEnter() override;
};
