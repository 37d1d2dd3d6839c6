// Starting the game, the work of each frame, and reactions to the device.
#include "flow/GameProgram.h"
#include "batting/CHitRegionInUse.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Screens.h"
#include "data/SerializedSave.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CLoadingState.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CGameManager.h"
#include "foundation/CGenericDB.h"
#include "foundation/CState.h"
#include "foundation/CUIPage.h"
#include "foundation/CUtility.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/EventManager.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "foundation/VQ_UIPage.h"
#include "loading/AssetBundleManager.h"
#include "loading/CUserProfileJW.h"
#include "loading/DefaultTables.h"
#include "loading/PlayerDefaultData.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "menus/CSettingsPanel.h"
#include "menus/SquadPages.h"
#include "menus/UpgradeOrRestPurchase.h"
#include "menus/UserProfileManager.h"
#include "modes/CFTUEManager.h"
#include "modes/MatchOfTheDayManager.h"
#include "modes/NewUserIntroduction.h"
#include "modes/SuperOverManager.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CinematicHandler.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchScoreManager.h"
#include "services/CNetworkManager.h"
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

bool GameProgram::ignorecalls = false;
bool GameProgram::skipStadiumdownload = true;
int GameProgram::wdsTotalPoints = 0;
GameProgram::GameProgram() : m_stateEventCardDeckManagement(StateEvents::STORE_STATE) {}

void GameProgram::Awake() {
    CGameFSM::Awake();
    Application::Quitting.Add(this, [] {
        CLocalNotificationManager::p_GetInstance().NotifyInactiveForNumberOfDays(1);
        Preferences::Set("loadingRms", 1);
    });
}
void GameProgram::OnDestroy() {
    EventManager::Instance().DeRegisterEvent(Event::LoginCompleted, this, &GameProgram::LoginCompleted);
    EventManager::Instance().DeRegisterEvent(Event::ResetPasswordResponse, this, &GameProgram::ForgotPasswordCallBack);
}

void GameProgram::ShowConnectionLostDialog(std::function<void()> retry) {
    // Before the game has started, the page manager does not know this dialog yet.
    if (const auto pages = VQ_UIManager::Instance(); pages && !CGenericDB::Get())
        for (const auto& page : FindAllInScenes<CGenericDB>())
            if (page->m_PageId == Page::GENERIC_DB) pages->AddUIPage(page);
    CGenericDB::ShowMessage("CONNECTION LOST", "INTERNET CONNECTION LOST", std::move(retry), "RETRY");
}

void GameProgram::InitAndStartFromHere() {
    CGameSettings::m_userPlayedTutorial = CGameSettings::GetUserPlayerTutorial();
    auto& events = EventManager::Instance();
    if (m_CheckInternetConnection && !Device::IsOnline()) {
        events.DeRegisterEvent(Event::NetworkConnectionGained, this, &GameProgram::OnNetworkGainedForStart);
        events.RegisterEvent(Event::NetworkConnectionGained, this, &GameProgram::OnNetworkGainedForStart);
        return ShowConnectionLostDialog([this] { startInternetcheck(); });
    }
    if (CDebugSettings::IsOn(&CDebugSettings::forceNewUserLogin)) {
        Preferences::DeleteAll();
        SerializedSave::DeleteAllFile();
    }
    // after a lost connection this function can run twice, but it must not register its callbacks twice
    const bool isFirstPass = !std::exchange(HasRegisteredEventCallbacks, true);
    if (isFirstPass) {
        events.RegisterEvent(Event::LoginCompleted, this, &GameProgram::LoginCompleted);
        events.RegisterEvent(Event::ResetPasswordResponse, this, &GameProgram::ForgotPasswordCallBack);
        events.RegisterEvent(Event::NetworkConnectionLost, this, &GameProgram::OnNetowrkLost);
        events.RegisterEvent(Event::NetworkConnectionGained, this, &GameProgram::OnNetowrkGained);
        Run(RegisterAllRPCCallBacks());
    }
    CSettingsPanel::SetQualitySettingOnLaunch();
    Init();
    SetCurrentMode(EGameMode::NetworkLoading);
    ignorecalls = CUserProfileJW::Instance().GetFTUEStatus() <= CFTUEManager_eFTUEStatus::QuickMatchResult;
    NewUserIntroduction::Resume();
    skipStadiumdownload = true;
    TransitionTo(REGISTRATION_STATE);
    if (!isFirstPass) return;
    RemoteConfigController::Instance->OnRemoteConfigFetchComplete.Add(this, [this] { OnRemoteConfigFetched(); });
    CHitRegionInUse::Instance().Initialize(); // reads its zones from the same configuration
    PlatformServices::Instance()->RegisterAllServicesInitializedCallback(this, &GameProgram::OnAllServicesInitialized);
    PlatformServices::Instance()->RegisterTitleDataInitialisedCallback(this, &GameProgram::CheckForVersionUpdatePF);
    SerializedSave::OnSaveCompleteCallback = [] {
        if (const auto program = Instance()) program->OnMatchDataSaveComplete();
    };
}
void GameProgram::StartFromHere() { TransitionTo(NETWORK_LOADING); }

void GameProgram::startInternetcheck() {
    Delay(&Object(), 0.5f, [this] { InitAndStartFromHere(); });
}
void GameProgram::OnNetworkGainedForStart(const GameEventArguments&) {
    EventManager::Instance().DeRegisterEvent(Event::NetworkConnectionGained, this, &GameProgram::OnNetworkGainedForStart);
    VQ_UIManager::Instance()->HidePage(Page::GENERIC_DB);
    PlatformServices::Instance()->Startup();
    if (const auto platform = Tavmo::FirebaseFramework::FirebaseController::Instance) platform->Init();
    InitAndStartFromHere();
}
void GameProgram::OnNetowrkLost(const GameEventArguments&) {
    if (!m_CheckInternetConnection || TimeScaleBeforeDisconnect) return; // the dialog is shown once for each lost connection
    TimeScaleBeforeDisconnect = Time::Scale();
    Time::SetScale(0);
    ShowConnectionLostDialog([this] { OnOkFromNoConnectionDb(); });
}
void GameProgram::OnOkFromNoConnectionDb() {
    if (const auto checker = NetworkChecker::Instance()) checker->RetryConnection();
    // Asks again after a second if the connection is still lost.
    Delay(&Object(), 1, [this] {
        if (const auto checker = NetworkChecker::Instance(); TimeScaleBeforeDisconnect && checker && !checker->ConnectionStatus())
            ShowConnectionLostDialog([this] { OnOkFromNoConnectionDb(); });
    }).UsingClock(Clock::Real); // real time, because the game's own time is stopped
}
void GameProgram::OnNetowrkGained(const GameEventArguments&) {
    if (TimeScaleBeforeDisconnect) {
        // restores the old scale, so that a paused match stays paused
        Time::SetScale(*std::exchange(TimeScaleBeforeDisconnect, std::nullopt));
        VQ_UIManager::Instance()->HidePage(Page::GENERIC_DB);
    }
    ReinstantiateAllShephertzManager();
}

void GameProgram::FinishStartUp() {
    m_StartedAfterServicesInit = true;
    OnAddressableAssetsLoaded();
    CGameSettings::UpdatePlayerNamesInPlayerCards();
    if (!CGameSettings::m_userPlayedTutorial && PlatformServices::Instance()->IsUserLoggedIn()) OnLoginComplete();
}
void GameProgram::Update() {
    if (!m_StartedAfterServicesInit && m_ServicesInitialized >= 2 && CGameSettings::m_IsAddressableAssetsLoaded &&
        m_IsTodayDateIntialized)
        FinishStartUp();
    KeepDateCurrent();
    if (IsInBackgroundOrUnfocused) PauseMatchInBackground();
    if (PauseGame) return;
    const float seconds = Time::Delta();
    GameUpdate(seconds);
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->GameUpdate(seconds);
    if (GameManager()) GameManager()->GameUpdate(seconds);
    if (m_startGameDuration) m_gameDuration += seconds;
}
void GameProgram::LateUpdate() {
    if (PauseGame) return;
    const float seconds = Time::Delta();
    LateGameUpdate(seconds);
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->LateGameUpdate(seconds);
    if (GameManager()) GameManager()->LateGameUpdate(seconds);
}
void GameProgram::FixedUpdate() {
    if (PauseGame) return;
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->FixGameUpdate(Time::FixedStep);
    if (GameManager()) GameManager()->FixGameUpdate(Time::FixedStep);
}

void GameProgram::OnAppFocus(bool a_hasFocus) {
    IsInBackgroundOrUnfocused = !a_hasFocus;
    if (!a_hasFocus && CurrentGameMode == EGameMode::QuickMatch && m_startGameDuration)
        Preferences::Set("QuickMatchDuration", static_cast<float>(m_gameDuration));
}
bool GameProgram::IsInMatchOrNets() const {
    const auto match = CInGameFSM::InGameFSM();
    // The phase `Idle` follows when the match was left. Nobody could end a pause that began on the way to the menu.
    if (match && match->IsCurrentState(CInGameState_StateEvents::Idle)) return false;
    return IsCurrentState(GAMEPLAY_STATE) || IsCurrentState(NETS_GAMEPLEY_STATE);
}
// Pauses an offline match while the game is in the background, but lets cut-scenes and questions to the user finish first.
void GameProgram::PauseMatchInBackground() {
    const auto match = CInGameFSM::InGameFSM();
    const auto adverts = IronSourceMediationHelper::Instance;
    if (PauseGame || !CGameSettings::m_userPlayedTutorial || CGameSettings::ReplayMode || IsMultiplayerGame() || !match ||
        !IsInMatchOrNets() || (adverts && adverts->IsShowingAd()) || !GameplayManager::CanPause())
        return;
    using enum CInGameState_StateEvents;
    for (const auto phase : {CCutSceneState, CinematicCutsceneState, BattingEntryState, BeforeResetForNextBall, PauseState})
        if (match->IsCurrentState(phase)) return;
    GameplayManager::Instance()->OnPauseButtonClicked();
}
void GameProgram::OnAppPause(bool a_paused) {
    IsInBackgroundOrUnfocused = a_paused;
    if (!CGameSettings::m_userPlayedTutorial) return;
    if (IsMultiplayerGame()) SubtractPauseFromOnlineCountdowns(a_paused);
    const auto match = CInGameFSM::InGameFSM();
    // a match is only paused when the user leaves the game, not when the user returns
    if (!a_paused || CGameSettings::ReplayMode || !match) return;
    using enum CInGameState_StateEvents;
    if (match->IsCurrentState(CCutSceneState) || match->IsCurrentState(ResultState)) return;
    if (match->IsCurrentState(CinematicCutsceneState))
        return ModuleHandler()->CameraModuleHandler()->CinematicHandler_->StopCinematic(CinematicScene::NONE);
    if (match->IsCurrentState(BeforeResetForNextBall)) {
        const auto popups = VQ_UIManager::Instance()->GetPagebyID(Page::INGAME_EVENT_POPUPS_PAGE);
        if (popups && popups->Active) return;
    }
    if (IsMultiplayerGame()) return OnAppMinimiseForMultiplayer();
    const auto adverts = IronSourceMediationHelper::Instance;
    if (adverts && adverts->IsShowingAd()) return; // an advertisement covers the game and has already stopped its time
    // `CanPause` is checked here, because a test match could be paused at any moment. A batsman who walks in would disappear.
    if (IsInMatchOrNets() && !match->IsCurrentState(BattingEntryState) && GameplayManager::CanPause())
        GameplayManager::Instance()->OnPauseButtonClicked();
}

void GameProgram::setupStates() {
    for (const auto& state : std::vector(m_lstGameStates))
        if (state) state->Init(*this, state->m_stateEvent);
}
void GameProgram::Init() {
    IsGuest = Preferences::Get("IsGuest", 0) != 0;
    CurrentState = {};
    m_DictGameStates.clear();
    if (CGameModuleHandler::m_ModuleHandler)
        CGameModuleHandler::m_ModuleHandler->DoStart();
    else
        DebugUtils::Log("Module Handler is NULL");
    if (GameManager())
        GameManager()->DoStart();
    else
        DebugUtils::Log("Game Manager is NULL");
    setupStates();
    SetScreenDimmerOFF(false);
    if (CDebugSettings::IsOn(&CDebugSettings::RunningForPCBuild))
        CGameSettings::m_ShowGamePadControls = Preferences::Get("ShowGamePadControles", false);
    SplitDataFileWithRespectToNewFlow("UserSave");
    if (Preferences::Get("LastPlayedGameVersion", 0) == 0) {
        SerializedSave::DeleteFile("VersionData");
        Preferences::Set("LastPlayedGameVersion", 1);
    }
    GameplayManager::Instance()->LoadBowlingMarker();
    m_IsGameInitialized = true;
}
void GameProgram::GameUpdate(float a_fDeltaTime) {
    if (CurrentState) CurrentState->GameUpdate(a_fDeltaTime);
}
void GameProgram::LateGameUpdate(float a_fDeltaTime) {
    if (CurrentState) CurrentState->LateGameUpdate(a_fDeltaTime);
}
void GameProgram::OnMatchDataSaveComplete() {
    if (CurrentGameMode == EGameMode::ZRTAcademy) Preferences::Set("ZRTAcademySaveDate", m_TodayDate.Format("dd-MM-yyyy"));
    if (CurrentGameMode == EGameMode::MatchOfTheDay) Preferences::Set("MatchOfTheDaySaveDate", m_TodayDate.Format("dd-MM-yyyy"));
}

DESCRIBE(GameProgram, m_CheckInternetConnection, m_BuildType, m_DefaultVersionData, m_DefaultWorldTourMatchInfoData,
         m_DefaultAbusiveData, m_DefaultPromotionData, m_DefaultStoreTabData, m_DefaultEconomyValues, m_DefaultEventBase,
         m_DefaultConfigData, m_DefaultSuperStarOfTheDayValue, m_DefaultShowAdsData, m_PlayerDefaultData,
         m_FetchUpdatedDailyObjectives)
