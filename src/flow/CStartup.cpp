#include "flow/CStartup.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/GameProgram.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/MenuRecords.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "menus/DocumentReader.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "services/FirebaseController.h"

void CStartup::Start() {
    Log::IsEnabled = m_BuildType != CGameSettings_eBuildType::Production;
    CGameSettings::LockTargetFPS(defaultFPS);
    if (CGameSettings::isGDPRTermsAccepted()) {
        Run(LoadTavmoLogo());
        return;
    }
    m_GDPRPopUp->SetActive(true);
    m_AcceptTermsButton->IsUsable = true;
}
void CStartup::OnAcceptButtonClicked() {
    CGameSettings::SetIsGDPRTermsAccepted(true);
    m_AcceptTermsButton->IsUsable = false;
    m_GDPRPopUp->SetActive(false);
    Run(LoadTavmoLogo());
}
void CStartup::OpenLinkOnButtonClick(std::string address) { DocumentReader::Open(address); }
Routine CStartup::LoadTavmoLogo() {
    m_Tavmologo->SetActive(true);
    co_await Seconds(1.5f);
    m_Tavmologo->SetActive(false);
    m_ZRTlogo->SetActive(true);
    co_await Seconds(1);
    Scenes::Load("BaseScene");
}

Ref<ThirdPartyController> ThirdPartyController::Instance;
void ThirdPartyController::Awake() {
    if (Instance && Instance != Ref<ThirdPartyController>(this)) return Destroy(&Object());
    Instance = this;
    Object().KeepAcrossScenes();
}
void ThirdPartyController::Start() {
    if (const auto platform = Tavmo::FirebaseFramework::FirebaseController::Instance) platform->Init();
    Application::LowMemory.Add(this, [this] { OnApplicationLowMemory(); });
}
void ThirdPartyController::OnApplicationLowMemory() {
    DebugUtils::Error("Application is in low memory...." + std::to_string(Device::MemoryInMegabytes()));
    UnloadUnusedAssets();
}

void Preloader::OnEnable() {
    canRotate = true;
    if (loaderParent) loaderParent->SetActive(true);
    Run(HideAuto());
}
void Preloader::OnDisable() {
    canRotate = false;
    if (loaderParent) loaderParent->SetActive(false);
}
void Preloader::Update() {
    if (canRotate && loader) loader->SetLocalRotation(loader->LocalRotation() * FromEuler({0, 0, -200 * Time::RealDelta()}));
}
Routine Preloader::HideAuto() {
    co_await RealSeconds(20);
    VQ_UIManager::Instance()->HidePage(m_PageId);
}

void CRegistrationPage::Init() {
    VQ_UIPage::Init();
    if (m_SplashObjets.empty()) return GameProgram::Instance()->StartFromHere();
    index = 0;
    m_currentTime = 0;
    m_currentSplashObject = &m_SplashObjets.front();
    m_currentSplashObject->showObject();
}
void CRegistrationPage::OnGameUpdate(float a_fDeltaTime) {
    VQ_UIPage::OnGameUpdate(a_fDeltaTime);
    m_currentTime += a_fDeltaTime;
    if (!m_currentSplashObject || m_currentSplashObject->m_completed || m_currentTime < m_currentSplashObject->m_WaitTime) return;
    m_currentSplashObject->m_completed = true;
    m_currentSplashObject->hideObject();
    m_currentTime = 0;
    if (++index >= static_cast<int>(m_SplashObjets.size())) return GameProgram::Instance()->StartFromHere();
    m_currentSplashObject = &m_SplashObjets[static_cast<size_t>(index)];
    m_currentSplashObject->showObject();
}

void CSplashPage::LoadBaseScene() {
    using enum CGameSettings_EGameScenes;
    VQ_UIManager::Instance()->HidePage(m_PageId);
    CSceneLoadingHandler::Instance()->SwitchLevel(SplashScene, BaseScene);
}
void CSplashState::OnEnter() {
    CGameState::OnEnter();
    if (const auto picture = Load<SceneObject>("SPLASH")) Splash = Instantiate(*picture);
    Run(WaitFor3Sec());
}
void CSplashState::OnExit() {
    CGameState::OnExit();
    if (Splash) Destroy(Splash);
}
Routine CSplashState::WaitFor3Sec() {
    co_await Seconds(3);
    CGameFSM::S_FSM->TransitionTo(StateEvents::MAINMENU_STATE);
}

void CEmptySceneScript::OnEnable() {
    SceneLoadedSubscription = Scenes::Loaded.Add(this, [this](int scene) { OnLevelFinishedLoading(scene); });
}
void CEmptySceneScript::OnDisable() { Scenes::Loaded.Remove(SceneLoadedSubscription); }
void CEmptySceneScript::OnLevelFinishedLoading(int scene) {
    using enum CGameFSM_EGameMode;
    const auto mode = CGameFSM::S_FSM->CurrentGameMode;
    if (scene == static_cast<int>(CGameSettings_EGameScenes::EmptyScene) && mode != Store && mode != ManageTeam &&
        CGameSettings::m_userPlayedTutorial)
        CGameFSM::S_FSM->TransitionTo(CGameState_StateEvents::MAINMENU_STATE);
}
void ExternalAppLauncher::OpenExternalApp(std::string_view, std::string_view) {
    DebugUtils::Error("Plugin ExternalAppLauncher only supported for iOS");
}
void CSplashState::Initialize() { m_stateEvent = StateEvents::SPLASH_STATE; }

DESCRIBE(CStartup, m_Tavmologo, m_ZRTlogo, m_GDPRPopUp, m_AcceptTermsButton, defaultFPS, m_BuildType, TermsAddress,
         PrivacyAddress)
DESCRIBE_ACTIONS(CStartup, OnAcceptButtonClicked, OpenTerms, OpenPrivacy)
DESCRIBE(ThirdPartyController)
DESCRIBE(Preloader, m_PageId, loaderParent, loader)
DESCRIBE(CRegistrationPage, m_PageId, m_SplashObjets)
DESCRIBE(CSplashPage, m_PageId)
DESCRIBE(CSplashState)
DESCRIBE(CEmptySceneScript)
