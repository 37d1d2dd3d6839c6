// A batsman leaves, the next one comes in; and three phases in which nothing happens.
#pragma once
#include "flow/CGameState.h"
#include "match/CInGameFSM.h"

class CBatsmanExit : public CInGameState {
public:
    void Initialize() override { m_stateEvent = StateEvents::BatsmanExit; }
    void OnEnter() override;
    void OnExit() override;

private:
    void GoOn();
};
class CBatsmanEntry : public CInGameState {
public:
    void Initialize() override { m_stateEvent = StateEvents::BatsmanEntry; }
    void OnEnter() override;
    void OnExit() override;
    void OnSkip() override { GoOn(); }

private:
    bool HasGoneOn = false;
    void OfferSkip();
    void GoOn();
};
class CStadiumViewState : public CInGameState {
public:
    void Initialize() override { m_stateEvent = StateEvents::StadiumViewState; }
};
class COpponentSelectionandLocationState : public CInGameState {
public:
    void Initialize() override { m_stateEvent = StateEvents::OpponentSelectionAndLocationState; }
};
class CStadiumEntryBowlingTeamState : public CGameState {
public:
    void Initialize() override { m_stateEvent = StateEvents::FIELDINGTEAMSTADIUMENTRY_STATE; }
};
