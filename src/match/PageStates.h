// Phases of a match that show one page.
#pragma once
#include "match/CInGameFSM.h"

class CPauseState : public CInGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

private:
    void setUpUI();
    void destroyUI();
};

class CScoreState : public CInGameState { // between innings and after the result
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

private:
    void setUpUI();
    void destroyUI();
};
