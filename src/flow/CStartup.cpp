#include "flow/CStartup.h"
#include "data/CGameSettings.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/VQ_UIManager.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "services/FirebaseController.h"

void CStartup::Start() {
    Log::IsOn = m_BuildType != CGameSettings_eBuildType::Production;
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
void CStartup::OpenLinkOnButtonClick(std::string address) { Application::OpenLink(std::move(address)); }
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
    Object().KeepOverScenes();
}
void ThirdPartyController::Start() {
    if (const auto platform = Tavmo::FirebaseFramework::FirebaseController::Instance) platform->Init();
    Application::LowMemory.Add(this, [this] { OnApplicationLowMemory(); });
}
void ThirdPartyController::OnApplicationLowMemory() {
    DebugUtils::Error("Application is in low memory...." + std::to_string(Device::MemoryInMegabytes()));
    FreeUnused();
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

void CRegistrationPage::OnStart() {
    VQ_UIPage::OnStart();
    if (CGameFSM::S_FSM) CGameFSM::S_FSM->StartFromHere();
}

DESCRIBE(CStartup, m_Tavmologo, m_ZRTlogo, m_GDPRPopUp, m_AcceptTermsButton, defaultFPS, m_BuildType)
DESCRIBE_ACTIONS(CStartup, OnAcceptButtonClicked)
DESCRIBE(ThirdPartyController)
DESCRIBE(Preloader, m_PageId, loaderParent, loader)
DESCRIBE(CRegistrationPage, m_PageId)
