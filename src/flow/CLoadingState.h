#pragma once
#include "flow/CGameState.h"
#include "foundation/EventManager.h"

// What the player sees between two screens of which the second has to be loaded, and at the start of the game.
class CLoadingState : public CGameState {
public:
    StateEvents m_NextStateEvent{}, m_PreviousStateEvent{};
    Ref<CGameState> m_NextState;
    std::vector<Ref<SceneObject>> SplashImage; // the first and the last are shown at the start

    void Initialize() override;
    void DisplaySplashScreens(const GameEventArguments&);
    void OnSplashScreensDisplayed();
    void SetLoadingParameters(StateEvents previous, StateEvents next);
    void OnEnter() override;
    void LoadingComplete() override; // the next state has loaded
    Routine LoadGameScene();
    void AfterLoadingComplete();

protected:
    void Start() override; // once the machine and the pages are awake

private:
    Routine SplashPageWaittime();
    bool HasBegun = false;
};

class CNetworkLoadingState : public CGameState { // while the player's data arrive
public:
    void Initialize() override;
    void OnExit() override;
};

class CRegistrationState : public CGameState { // the first of every run
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void AfterRegistrationCallback();
};

class CLoginPageState : public CGameState { // of the retired accounts
public:
    void Initialize() override;
    void OnEnter() override;
};

class CMainMenuState : public CGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
};
