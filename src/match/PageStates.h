// Match phases that only show a page.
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

class CScoreState : public CInGameState { // the scorecard between two innings and after the result
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

private:
    void setUpUI();
    void destroyUI();
};
