#pragma once
#include "flow/CGameState.h"

class CNewInGameScoreHud;

class CGamePlayState : public CGameState {
public:
    Ref<CNewInGameScoreHud> scoreBoard;
    void Initialize() override;
    Routine ExecuteLoading() override; // sets up the innings while the loading page is shown
    void LoadingComplete() override;
    void OnEnter() override;
    void OnExit() override;

private:
    Routine SetUpInnings();
    Routine LoadStadium();
};
