// The start-up pass, the work of each frame, and what the device does to the game.
#include "data/CGameSettings.h"
#include "data/CUserProfileJW.h"
#include "data/SerializedSave.h"
#include "devtools/CDebugSettings.h"
#include "flow/CGameFSM.h"
#include "foundation/CGameManager.h"
#include "foundation/CGenericDB.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/GameplayManager.h"
#include "menus/CSettingsPanel.h"
#include "modes/CFTUEManager.h"
#include "platform/application/Application.h"
#include "platform/core/Tween.h"
#include "platform/storage/Storage.h"
#include "services/FirebaseController.h"
#include "services/NetworkChecker.h"
#include "services/PlatformServices.h"
#include "services/RemoteConfigController.h"
#include <fmt/format.h>

using enum CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;
using Event = EventManager::eGameEvents;

void CGameFSM::Awake() {
    startDtTime = DateTime::Utc();
    CGameSettings::ResumeMatch = false;
    S_FSM = this;
}
void CGameFSM::OnDestroy() {
    EventManager::Instance().DeRegisterEvent(Event::LoginCompleted, this, &CGameFSM::LoginCompleted);
    EventManager::Instance().DeRegisterEvent(Event::ResetPasswordResponse, this, &CGameFSM::ForgotPasswordCallBack);
}

void CGameFSM::ShowConnectionDialog(std::function<void()> retry) {
    CGenericDB::Notice("CONNECTION LOST", "INTERNET CONNECTION LOST", std::move(retry), "RETRY");
}

void CGameFSM::InitAndStartFromHere() {
    CGameSettings::m_userPlayedTutorial = CGameSettings::GetUserPlayerTutorial();
    auto& events = EventManager::Instance();
    if (m_CheckInternetConnection && !Device::IsOnline()) {
        events.DeRegisterEvent(Event::NetworkConnectionGained, this, &CGameFSM::OnNetworkGainedForStart);
        events.RegisterEvent(Event::NetworkConnectionGained, this, &CGameFSM::OnNetworkGainedForStart);
        return ShowConnectionDialog([this] { startInternetcheck(); });
    }
    if (CDebugSettings::IsOn(&CDebugSettings::forceNewUserLogin)) {
        Preferences::DeleteAll();
        SerializedSave::DeleteAllFile();
    }
    const bool isFirstPass = !std::exchange(HasRegistered, true); // a second one must not count each signal twice
    if (isFirstPass) {
        events.RegisterEvent(Event::LoginCompleted, this, &CGameFSM::LoginCompleted);
        events.RegisterEvent(Event::ResetPasswordResponse, this, &CGameFSM::ForgotPasswordCallBack);
        events.RegisterEvent(Event::NetworkConnectionLost, this, &CGameFSM::OnNetowrkLost);
        events.RegisterEvent(Event::NetworkConnectionGained, this, &CGameFSM::OnNetowrkGained);
    }
    if (VQ_UIManager::Instance())
        if (const auto settings = VQ_UIManager::Instance()->GetPage<CSettingsPanel>(Page::SETTINGS_PAGE))
            settings->SetQualitySettingOnLaunch();
    Init();
    CurrentGameMode = EGameMode::NetworkLoading;
    ignorecalls = CUserProfileJW::Instance().GetFTUEStatus() <= CFTUEManager_eFTUEStatus::QuickMatchResult;
    if (ignorecalls && FTUEManager()) FTUEManager()->SetFTUEStart();
    skipStadiumdownload = true;
    TransitionTo(REGISTRATION_STATE);
    if (!isFirstPass) return;
    RemoteConfigController::Instance->OnRemoteConfigFetchComplete.Add(this, [this] { OnServicesInitComplete(); });
    PlatformServices::Instance()->RegisterAllServicesInitializedCallback(this, &CGameFSM::OnServicesInitComplete);
    PlatformServices::Instance()->RegisterTitleDataInitialisedCallback(this, &CGameFSM::CheckForVersionUpdatePF);
}
void CGameFSM::StartFromHere() { TransitionTo(NETWORK_LOADING); }

void CGameFSM::startInternetcheck() {
    Delay(&Object(), 0.5f, [this] { InitAndStartFromHere(); });
}
void CGameFSM::OnNetworkGainedForStart(const GameEventArguments&) {
    EventManager::Instance().DeRegisterEvent(Event::NetworkConnectionGained, this, &CGameFSM::OnNetworkGainedForStart);
    VQ_UIManager::Instance()->HidePage(Page::GENERIC_DB);
    PlatformServices::Instance()->Startup();
    if (const auto platform = Tavmo::FirebaseFramework::FirebaseController::Instance) platform->Init();
    InitAndStartFromHere();
}
void CGameFSM::OnNetowrkLost(const GameEventArguments&) {
    if (!m_CheckInternetConnection || Time::Scale() == 0) return; // once, until it is back
    Time::SetScale(0);
    ShowConnectionDialog([this] { OnOkFromNoConnectionDb(); });
}
void CGameFSM::OnOkFromNoConnectionDb() {
    if (const auto checker = NetworkChecker::Instance()) checker->RetryConnection();
    Delay(&Object(), 1, [this] { // still lost: the dialog comes back
        if (const auto checker = NetworkChecker::Instance(); Time::Scale() == 0 && checker && !checker->ConnectionStatus())
            ShowConnectionDialog([this] { OnOkFromNoConnectionDb(); });
    });
}
void CGameFSM::OnNetowrkGained(const GameEventArguments&) {
    if (m_CheckInternetConnection && Time::Scale() == 0) {
        Time::SetScale(1);
        VQ_UIManager::Instance()->HidePage(Page::GENERIC_DB);
    }
    ReinstantiateAllShephertzManager();
}

void CGameFSM::OpenGate() {
    m_StartedAfterServicesInit = true;
    OnAddressableAssetsLoaded();
    CGameSettings::UpdatePlayerNamesInPlayerCards();
    if (!CGameSettings::m_userPlayedTutorial && PlatformServices::Instance()->IsUserLoggedIn()) OnLoginComplete();
}
void CGameFSM::Update() {
    if (!m_StartedAfterServicesInit && m_ServicesInitialized >= 2 && CGameSettings::m_IsAddressableAssetsLoaded &&
        m_IsTodayDateIntialized)
        OpenGate();
    if (PauseGame) return;
    const float seconds = Time::Delta();
    GameUpdate(seconds);
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->GameUpdate(seconds);
    if (GameManager()) GameManager()->GameUpdate(seconds);
    if (m_startGameDuration) m_gameDuration += seconds;
}
void CGameFSM::LateUpdate() {
    if (PauseGame) return;
    const float seconds = Time::Delta();
    LateGameUpdate(seconds);
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->LateGameUpdate(seconds);
    if (GameManager()) GameManager()->LateGameUpdate(seconds);
}
void CGameFSM::FixedUpdate() {
    if (PauseGame) return;
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->FixGameUpdate(Time::FixedStep);
    if (GameManager()) GameManager()->FixGameUpdate(Time::FixedStep);
}

void CGameFSM::OnAppFocus(bool a_hasFocus) {
    if (!a_hasFocus && CurrentGameMode == EGameMode::QuickMatch && m_startGameDuration)
        Preferences::Set("QuickMatchDuration", static_cast<float>(m_gameDuration));
}
void CGameFSM::OnAppPause(bool) {
    const auto match = CInGameFSM::InGameFSM();
    if (!CGameSettings::GetUserPlayerTutorial() || CGameSettings::ReplayMode || !match || IsMultiplayerGame()) return;
    using enum CInGameState_StateEvents;
    for (const auto phase : {CCutSceneState, ResultState, CinematicCutsceneState, BattingEntryState, PauseState})
        if (match->IsCurrentState(phase)) return;
    if (IsCurrentState(GAMEPLAY_STATE)) GameplayManager::Instance()->OnPauseButtonClicked();
}

void CGameFSM::ResetQMDuration() { Preferences::Set("QuickMatchDuration", 0.0f); }
void CGameFSM::AssignPreviousGameDuration() {
    S_FSM->m_startGameDuration = true;
    S_FSM->m_gameDuration = Preferences::Get("QuickMatchDuration", 0.0f);
}
std::string CGameFSM::GetGameModePlayDuration() const {
    const int seconds = static_cast<int>(m_gameDuration);
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}
void CGameFSM::SetScreenDimmerOFF(bool a_override) { Application::KeepAwake(a_override); }
