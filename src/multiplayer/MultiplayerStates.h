// The screens between the main menu and the toss of an online match.
#pragma once
#include "flow/SmallStates.h"

class CMultiplayerModeSelection : public CPageState {
public:
    CMultiplayerModeSelection()
        : CPageState(StateEvents::MULTIPLAYER_MODE_SELECTION_STATE, VQ_UIPage_EUIPageId::MP_MODE_SELECTION) {}
};
class CMultiplayerMainMenuState : public CPageState { // the side is chosen
public:
    CMultiplayerMainMenuState() : CPageState(StateEvents::MULTI_PLAYER_TEAM_SELECTION_STATE) {}
    void OnEnter() override;
    void OnExit() override;

protected:
    VQ_UIPage_EUIPageId PageNow() const override;
};
class CMultiplayerMatchMakingState : public CGameState { // its page leaves by itself, over the next one
public:
    void Initialize() override { m_stateEvent = StateEvents::MULTIPLAYER_MATCH_MAKING_STATE; }
    void OnEnter() override;
};
class CMultiplayerMatchStartState : public CPageState {
public:
    CMultiplayerMatchStartState() : CPageState(StateEvents::MULTIPAYER_MATCH_START_STATE, VQ_UIPage_EUIPageId::MP_MATCH_START_PAGE) {}
    void OnEnter() override;
};
