// Match phases in which a batsman leaves and the next one walks in, and three phases that do nothing.
#pragma once
#include "flow/CGameState.h"
#include "match/CInGameFSM.h"

class CBatsmanExit : public CInGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

private:
    void FinishWalk();
};
class CBatsmanEntry : public CInGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void OnSkip() override { FinishWalk(); }

private:
    bool HasFinishedWalk = false;
    void ShowSkipButton();
    void FinishWalk();
};
class CStadiumViewState : public CInGameState {
public:
    void Initialize() override;
};
class COpponentSelectionandLocationState : public CInGameState {
public:
    void Initialize() override;
};
class CStadiumEntryBowlingTeamState : public CGameState {
public:
    void Initialize() override;
};
