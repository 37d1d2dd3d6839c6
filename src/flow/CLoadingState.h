#pragma once
#include "flow/CGameState.h"
#include "foundation/EventManager.h"

// Shown while the next screen is being loaded, and at the start of the program.
class CLoadingState : public CGameState {
public:
    StateEvents m_NextStateEvent{}, m_PreviousStateEvent{};
    Ref<CGameState> m_NextState;
    std::vector<Ref<SceneObject>> SplashImage; // at the start of the program, the first and the last of these images are shown

    void Initialize() override;
    void DisplaySplashScreens(const GameEventArguments&);
    void OnSplashScreensDisplayed();
    void SetLoadingParameters(StateEvents previous, StateEvents next);
    void OnEnter() override;
    void LoadingComplete() override; // called when the next state has been loaded
    Routine LoadGameScene();
    void AfterLoadingComplete();

protected:
    void Start() override; // starts the splash screens here, because `CGameFSM` and the pages are ready only after every `Awake`

private:
    Routine SplashPageWaittime();
    bool HasSplashStarted = false;
};

class CNetworkLoadingState : public CGameState { // shown while the user's data is being loaded
public:
    void Initialize() override;
    void OnExit() override;
};

class CRegistrationState : public CGameState { // the first state after the program has started
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void AfterRegistrationCallback();
};

class CLoginPageState : public CGameState { // obsolete, because there are no accounts to sign in to; continues at once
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
