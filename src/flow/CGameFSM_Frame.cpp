// The start-up pass, the work of each frame, and what the device does to the game.
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CUserProfileJW.h"
#include "data/SerializedSave.h"
#include "devtools/CDebugSettings.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/GameModes.h"
#include "foundation/CGameManager.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/EventManager.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "menus/CSettingsPanel.h"
#include "modes/CFTUEManager.h"
#include "modes/FirstRun.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CinematicHandler.h"
#include "platform/application/Application.h"
#include "platform/core/Tween.h"
#include "platform/storage/Storage.h"
#include "services/FirebaseController.h"
#include "services/IronSourceMediationHelper.h"
#include "services/NetworkChecker.h"
#include "services/Notifications.h"
#include "services/PlatformServices.h"
#include "services/RemoteConfigController.h"
#include <fmt/format.h>

using enum CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;
using Event = EventManager::eGameEvents;

void CGameFSM::Awake() {
    startDtTime = DateTime::Utc();
    CGameSettings::ResumeMatch = false;
    // `CGameFSMController::Start` calls through this pointer without a check, so it must be set
    // before that runs.
    S_FSM = this;
    Application::Quitting.Add(this, [] {
        CLocalNotificationManager::p_GetInstance().NotifyInactiveForNumberOfDays(1);
        Preferences::Set("loadingRms", 1);
    });
}
void CGameFSM::OnDestroy() {
    EventManager::Instance().DeRegisterEvent(Event::LoginCompleted, this, &CGameFSM::LoginCompleted);
    EventManager::Instance().DeRegisterEvent(Event::ResetPasswordResponse, this, &CGameFSM::ForgotPasswordCallBack);
}

// `retry` is run by the dialog's RETRY button. Both functions passed here end by showing the
// dialog again if there is still no connection, so the player is asked until it is back.
void CGameFSM::ShowConnectionDialog(std::function<void()> retry) {
    if (const auto pages = VQ_UIManager::Instance();
        pages && !CGenericDB::Get()) // which learns of its pages once the game begins
        for (const auto& page : FindAll<CGenericDB>())
            if (page->m_PageId == Page::GENERIC_DB) pages->AddUIPage(page);
    CGenericDB::Notice("CONNECTION LOST", "INTERNET CONNECTION LOST", std::move(retry), "RETRY");
}

// May run several times: after a RETRY, when the network returns, or through both. Steps that must
// happen once are therefore kept behind `isFirstPass`.
void CGameFSM::InitAndStartFromHere() {
    CGameSettings::m_userPlayedTutorial = CGameSettings::GetUserPlayerTutorial();
    auto& events = EventManager::Instance();
    if (m_CheckInternetConnection && !Device::IsOnline()) {
        // Removing the handler before adding it leaves exactly one, however many tries fail in a
        // row. The return below comes before `HasRegistered` is set, so a try without a connection
        // does not count as the first pass.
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
        Run(RegisterAllRPCCallBacks());
    }
    CSettingsPanel::SetQualitySettingOnLaunch();
    Init();
    CurrentGameMode = EGameMode::NetworkLoading;
    // Relies on the order of the enumerators: true up to and including `QuickMatchResult`, false
    // for each later status.
    ignorecalls = CUserProfileJW::Instance().GetFTUEStatus() <= CFTUEManager_eFTUEStatus::QuickMatchResult;
    FirstRun::Resume();
    skipStadiumdownload = true;
    TransitionTo(REGISTRATION_STATE);
    // A repeated pass stops here, with the state already changed; the callbacks below are still in
    // place from the first one.
    if (!isFirstPass) return;
    RemoteConfigController::Instance->OnRemoteConfigFetchComplete.Add(this, [this] { OnRemoteConfigFetched(); });
    PlatformServices::Instance()->RegisterAllServicesInitializedCallback(this, &CGameFSM::OnAllServicesInitialized);
    PlatformServices::Instance()->RegisterTitleDataInitialisedCallback(this, &CGameFSM::CheckForVersionUpdatePF);
    // This callback has no owner that could remove it, so it looks up `S_FSM` when called instead
    // of capturing `this`.
    SerializedSave::OnSaveCompleteCallback = [] {
        if (S_FSM) S_FSM->OnMatchDataSaveComplete();
    };
}
void CGameFSM::StartFromHere() { TransitionTo(NETWORK_LOADING); }

void CGameFSM::startInternetcheck() {
    Delay(&Object(), 0.5f, [this] { InitAndStartFromHere(); });
}
// Removes itself first, because `InitAndStartFromHere` adds it again if the device turns out to be
// offline after all. The services are started before that pass begins.
void CGameFSM::OnNetworkGainedForStart(const GameEventArguments&) {
    EventManager::Instance().DeRegisterEvent(Event::NetworkConnectionGained, this, &CGameFSM::OnNetworkGainedForStart);
    VQ_UIManager::Instance()->HidePage(Page::GENERIC_DB);
    PlatformServices::Instance()->Startup();
    if (const auto platform = Tavmo::FirebaseFramework::FirebaseController::Instance) platform->Init();
    InitAndStartFromHere();
}
void CGameFSM::OnNetowrkLost(const GameEventArguments&) {
    // `ScaleBeforeLoss` is both the saved time scale and the sign that the connection is lost. A
    // second loss must not get past this line: it would save the 0 set below, and time would stay
    // still after the return. A saved 0 from a paused match still counts as lost, since only an
    // empty optional means connected.
    if (!m_CheckInternetConnection || ScaleBeforeLoss) return; // once, until it is back
    ScaleBeforeLoss = Time::Scale();
    Time::SetScale(0);
    ShowConnectionDialog([this] { OnOkFromNoConnectionDb(); });
}
void CGameFSM::OnOkFromNoConnectionDb() {
    if (const auto checker = NetworkChecker::Instance()) checker->RetryConnection();
    // The second gives the checker time to find out. If `OnNetowrkGained` comes meanwhile, it
    // empties `ScaleBeforeLoss`, and the dialog stays away.
    Delay(&Object(), 1,
          [this] { // still lost: the dialog comes back
              if (const auto checker = NetworkChecker::Instance(); ScaleBeforeLoss && checker && !checker->ConnectionStatus())
                  ShowConnectionDialog([this] { OnOkFromNoConnectionDb(); });
          })
        .In(Clock::Real); // the game's stands still
}
void CGameFSM::OnNetowrkGained(const GameEventArguments&) {
    if (ScaleBeforeLoss) {
        Time::SetScale(*std::exchange(ScaleBeforeLoss, std::nullopt)); // a match that was paused stays so
        VQ_UIManager::Instance()->HidePage(Page::GENERIC_DB);
    }
    // Done at each gain of the network, even if no loss was recorded.
    ReinstantiateAllShephertzManager();
}

void CGameFSM::OpenGate() {
    // Set first, since `Update` tests it each frame: the gate opens once.
    m_StartedAfterServicesInit = true;
    OnAddressableAssetsLoaded();
    CGameSettings::UpdatePlayerNamesInPlayerCards();
    if (!CGameSettings::m_userPlayedTutorial && PlatformServices::Instance()->IsUserLoggedIn()) OnLoginComplete();
}
void CGameFSM::Update() {
    // Start-up waits here, frame by frame, for at least two counted initialisations, the assets
    // and the date. A server that fails to answer does not hold it up for good, as
    // `FetchTodayDate` then marks the device's own date as initialised. The test stands before
    // that of `PauseGame`, so a pause does not delay the start.
    if (!m_StartedAfterServicesInit && m_ServicesInitialized >= 2 && CGameSettings::m_IsAddressableAssetsLoaded &&
        m_IsTodayDateIntialized)
        OpenGate();
    if (PauseGame) return;
    const float seconds = Time::Delta();
    // The machine's own state goes first, then the match's modules, then the manager, all with the
    // same step; `LateUpdate` keeps this order. The last two may be absent, hence the checks.
    GameUpdate(seconds);
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->GameUpdate(seconds);
    if (GameManager()) GameManager()->GameUpdate(seconds);
    // Time under `PauseGame` is not counted, because the method has returned by then.
    if (m_startGameDuration) m_gameDuration += seconds;
}
void CGameFSM::LateUpdate() {
    if (PauseGame) return;
    const float seconds = Time::Delta();
    LateGameUpdate(seconds);
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->LateGameUpdate(seconds);
    if (GameManager()) GameManager()->LateGameUpdate(seconds);
}
// The machine has no fixed work of its own; the modules and the manager get the constant step
// instead of the frame's time.
void CGameFSM::FixedUpdate() {
    if (PauseGame) return;
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->FixGameUpdate(Time::FixedStep);
    if (GameManager()) GameManager()->FixGameUpdate(Time::FixedStep);
}

void CGameFSM::OnAppFocus(bool a_hasFocus) {
    // Saved on loss of focus because the system may end the game in the background without another
    // call. `AssignPreviousGameDuration` reads the value back.
    if (!a_hasFocus && CurrentGameMode == EGameMode::QuickMatch && m_startGameDuration)
        Preferences::Set("QuickMatchDuration", static_cast<float>(m_gameDuration));
}
// Decides what leaving the app does to a match. The order of the tests matters: each early return
// keeps a situation away from the pause button at the end, and nothing happens at all until the
// tutorial has been played.
void CGameFSM::OnAppPause(bool a_paused) {
    if (!CGameSettings::GetUserPlayerTutorial()) return;
    // Stands before the return below because online play has to count both leaving and coming
    // back.
    if (IsMultiplayerGame()) CountPauseOnline(a_paused);
    const auto match = CInGameFSM::InGameFSM();
    if (!a_paused || CGameSettings::ReplayMode || !match) return; // coming back changes nothing more
    using enum CInGameState_StateEvents;
    if (match->IsCurrentState(CCutSceneState) || match->IsCurrentState(ResultState)) return;
    // A cinematic is stopped rather than paused, and the match is not paused on top of it.
    if (match->IsCurrentState(CinematicCutsceneState))
        return ModuleHandler()->CameraModuleHandler()->CinematicHandler_->StopCinematic(CinematicScene::NONE);
    // Between two balls an open popup page already holds the screen, so the pause menu is not
    // opened over it.
    if (match->IsCurrentState(BeforeResetForNextBall)) {
        const auto popups = VQ_UIManager::Instance()->GetPagebyID(Page::INGAME_EVENT_POPUPS_PAGE);
        if (popups && popups->Active) return;
    }
    // An online match takes its own path and never reaches the pause button.
    if (IsMultiplayerGame()) return OnAppMinimiseForMultiplayer();
    const auto adverts = IronSourceMediationHelper::Instance;
    if (adverts && adverts->IsShowingAd()) return; // it has taken the screen, and time stands still
    // `PauseState` is excluded so that a match already paused is not paused again.
    if (IsCurrentState(GAMEPLAY_STATE) && !match->IsCurrentState(BattingEntryState) && !match->IsCurrentState(PauseState))
        GameplayManager::Instance()->OnPauseButtonClicked();
}

void CGameFSM::ResetQMDuration() { Preferences::Set("QuickMatchDuration", 0.0f); }
// Starts the counting in `Update` from the saved seconds, or from 0 if none were saved; after
// `ResetQMDuration` it starts from 0 too.
void CGameFSM::AssignPreviousGameDuration() {
    S_FSM->m_startGameDuration = true;
    S_FSM->m_gameDuration = Preferences::Get("QuickMatchDuration", 0.0f);
}
// Fractions are cut off: 3725.9 seconds become 3725 and give 01:02:05. Hours wrap after a day, so
// 90000 seconds, which are 25 hours, give 01:00:00.
std::string CGameFSM::GetGameModePlayDuration() const {
    const int seconds = static_cast<int>(m_gameDuration);
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}
// True keeps the screen awake; false lets the device dim it again.
void CGameFSM::SetScreenDimmerOFF(bool a_override) { Application::KeepAwake(a_override); }
