#include "flow/CLoadingState.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Sides.h"
#include "data/StringCipher.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/GameProgram.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "loading/StorageManager.h"
#include "modes/LiveOpsChallengeManager.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"

using enum VQ_UIPage_EUIPageId;
using Event = EventManager::eGameEvents;

void CLoadingState::Start() {
    if (!GameProgram::Instance()->m_CheckInternetConnection || Device::IsOnline()) return DisplaySplashScreens({});
    EventManager::Instance().RegisterEvent(Event::NetworkConnectionGained, this, &CLoadingState::DisplaySplashScreens);
}
void CLoadingState::DisplaySplashScreens(const GameEventArguments&) {
    VQ_UIManager::Instance()->HidePage(PRELOADER);
    // runs only once, because the start-up data must not be loaded twice
    if (!std::exchange(HasSplashStarted, true)) Run(SplashPageWaittime());
}
Routine CLoadingState::SplashPageWaittime() {
    CSceneLoadingHandler::Instance()->LoadMenuUIScene();
    const auto show = [](Ref<SceneObject> image, float seconds) -> Routine {
        if (!image) co_return;
        image->SetActive(true);
        co_await Seconds(seconds);
        image->SetActive(false);
    };
    if (!SplashImage.empty()) { // without images there would only be a black screen
        co_await show(SplashImage.front(), 0.2f);
        co_await show(SplashImage.back(), 1.5f);
    }
    OnSplashScreensDisplayed();
}
void CLoadingState::OnSplashScreensDisplayed() {
    CGameFSM::S_FSM->TransitionTo(StateEvents::LOADING_STATE);
    GameProgram::Instance()->ZenTraboInitialize();
}
void CLoadingState::SetLoadingParameters(StateEvents previous, StateEvents next) {
    m_PreviousStateEvent = previous;
    m_NextStateEvent = next;
}
void CLoadingState::OnEnter() {
    CGameState::OnEnter();
    VQ_UIManager::Instance()->ShowPage(Loading_PAGE);
    VQ_UIManager::Instance()->HidePage(PAUSE_BUTTON_PAGE);
}
void CLoadingState::LoadingComplete() {
    const auto game = CGameFSM::S_FSM;
    if (const auto series = game->m_CurrentLiveOpsChallengeManager) return series->OnLoadingComplete();
    if (const auto showGoal = CurrentMode().ShowGoalBeforeMatch) showGoal();
}
Routine CLoadingState::LoadGameScene() {
    m_NextState = CGameFSM::S_FSM->GetStateByTransitionEvent(m_NextStateEvent);
    if (m_NextState) co_await m_NextState->ExecuteLoading();
}
void CLoadingState::AfterLoadingComplete() {
    if (m_NextState) m_NextState->LoadingComplete();
    TransitionTo(m_NextStateEvent);
    CGameFSM::S_FSM->PlayScreenTransitionSound();
}

void CNetworkLoadingState::OnExit() {
    CGameState::OnExit();
    VQ_UIManager::Instance()->HidePage(Loading_PAGE);
}

void CRegistrationState::OnEnter() {
    CGameState::OnEnter();
    VQ_UIManager::Instance()->ShowPage(REGISTRATION_PAGE);
}
void CRegistrationState::OnExit() {
    CGameState::OnExit();
    VQ_UIManager::Instance()->HidePage(REGISTRATION_PAGE);
}
void CRegistrationState::AfterRegistrationCallback() { GameProgram::Instance()->StartFromHere(); }

void CLoginPageState::OnEnter() {
    CGameState::OnEnter();
    CSceneLoadingHandler::Instance()->DeletionOfLoadingScene();
    GameProgram::Instance()->IsComingFromLoginForWorldCup = false;
    // continues at once, because there are no accounts to sign in to any more
    GameProgram::Instance()->TakeGameToCurrentGameMode();
}

void CMainMenuState::OnEnter() {
    CGameState::OnEnter();
    CGameSettings::RestoreQuickMatchTeams();
    if (GameProgram::Instance()->m_FetchUpdatedDailyObjectives) StorageManager::Instance().LoadLatestDailyObjectives();
    if (CGameSettings::m_userPlayedTutorial || CGameSettings::TutorialWrappedUp || CGameSettings::TutorialSkipped) {
        const auto pages = VQ_UIManager::Instance();
        const auto dialog = CGenericDB::Get();
        // a dialog that opened during the load must stay visible
        const bool isAsked = dialog && dialog->IsOpen();
        pages->HidePage(Loading_PAGE);
        pages->HideAllpages();
        pages->ShowPage(MAIN_MENU_PAGE);
        if (isAsked) dialog->ReopenQuestion();
    }
    CGameSettings::ResetCustomFielding();
    // Nothing of a match is needed in the menu, even if the user has left before its first ball.
    const auto scenes = CSceneLoadingHandler::Instance();
    scenes->UnloadStadiumScene();
    scenes->UnloadGameplayUIScene();
    scenes->DeletionOfLoadingScene();
}
void CMainMenuState::OnExit() {
    CGameState::OnExit();
    // the last two lie above the menu; what they still wait for, such as the end of a video, must not start a match any more
    for (const auto page : {MAIN_MENU_PAGE, LIVE_CHALLENGE_PAGE, SUPER_OVER_SELECTION_PAGE})
        VQ_UIManager::Instance()->HidePage(page);
}
void CLoadingState::Initialize() { m_stateEvent = StateEvents::LOADING_STATE; }
void CNetworkLoadingState::Initialize() { m_stateEvent = StateEvents::NETWORK_LOADING; }
void CRegistrationState::Initialize() { m_stateEvent = StateEvents::REGISTRATION_STATE; }
void CLoginPageState::Initialize() { m_stateEvent = StateEvents::LOGIN_STATE; }
void CMainMenuState::Initialize() { m_stateEvent = StateEvents::MAINMENU_STATE; }

DESCRIBE(CLoadingState, SplashImage)
DESCRIBE(CNetworkLoadingState)
DESCRIBE(CRegistrationState)
DESCRIBE(CLoginPageState)
DESCRIBE(CMainMenuState)
