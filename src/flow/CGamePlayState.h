#pragma once
#include "flow/CGameState.h"

class CNewInGameScoreHud;

class CGamePlayState : public CGameState { // a match
public:
    Ref<CNewInGameScoreHud> scoreBoard;
    void Initialize() override;
    Routine ExecuteLoading() override; // behind the loading page
    void LoadingComplete() override;
    void OnEnter() override;
    void OnExit() override;

private:
    Routine SetUpInnings();
    Routine LoadStadium();
};
