#include "flow/CNewLoadingPage.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "flow/GameProgram.h"
#include "foundation/CGenericDB.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/EventManager.h"
#include "foundation/VQ_UIManager.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"
#include <fmt/format.h>

using enum VQ_UIPage_EUIPageId;

void CNewLoadingPage::Start() {
    if (m_AppVersion) m_AppVersion->Text = "v " + Application::Version();
}
void CNewLoadingPage::Init() {
    CLoadingBarPage::Init();
    messageIndex = 0;
    UseStaticMessages = true;
    SetLoadingBarProgress(0);
}
void CNewLoadingPage::OnStart() {
    CLoadingBarPage::OnStart();
    AssetLoadFailureSubscription =
        DataManager::Instance()->OnAddressableLoadedFail.Add(this, [](std::string text) { DebugUtils::Log(text); });
}
void CNewLoadingPage::OnStop() {
    CLoadingBarPage::OnStop();
    if (DataManager::Instance()) DataManager::Instance()->OnAddressableLoadedFail.Remove(AssetLoadFailureSubscription);
}
void CNewLoadingPage::OnGameUpdate(float a_fDeltaTime) {
    CLoadingBarPage::OnGameUpdate(a_fDeltaTime);
    if (m_BallImage)
        m_BallImage->Object().SetLocalRotation(m_BallImage->Object().LocalRotation() *
                                               FromEuler({0, 0, -6 * m_BallRotationSpeedInRPM * a_fDeltaTime}));
    // Some loading steps take seconds. Meanwhile the ball rolls on towards the end of the bar, ever more slowly. `furthest` is
    // the share of the remaining bar that the ball may cover before the next step is reported.
    constexpr float furthest = 0.8f, seconds = 4;
    const float end = ReportedLoadingProgress + furthest * (1 - ReportedLoadingProgress);
    if (ReportedLoadingProgress > 0 && ShownLoadingProgress < end)
        ShowProgress(ShownLoadingProgress + (end - ShownLoadingProgress) * std::min(a_fDeltaTime / seconds, 1.0f));
}

void CNewLoadingPage::SetLoadingBarProgress(float progress) {
    const bool beginsAnew = progress < ReportedLoadingProgress;
    ReportedLoadingProgress = progress;
    ShowProgress(beginsAnew ? progress : std::max(progress, ShownLoadingProgress));
}
void CNewLoadingPage::ShowProgress(float progress) {
    ShownLoadingProgress = progress;
    const float percent = progress * 100;
    if (UseStaticMessages && !MessageArrayAccoringToPercentage.empty()) {
        const auto& messages = MessageArrayAccoringToPercentage;
        if (percent < messages.back().MaxPercentage && messages[static_cast<size_t>(messageIndex)].MaxPercentage < percent)
            ++messageIndex;
        message = messages[static_cast<size_t>(messageIndex)].Message + " - ";
    }
    if (UseStaticMessages && m_ProgressBar) m_ProgressBar->Fill = progress;
    if (m_BallImage && m_LoadingBarImage) m_BallImage->Place = {m_LoadingBarImage->Extent().x * (progress - 0.5f), 0};
    if (m_textProgressBarText) m_textProgressBarText->Text = message + fmt::format("<color=accent>{:05.2f}%</color>", percent);
}
void CNewLoadingPage::SetupAfterLoadingComplete() { GameProgram::Instance()->AfterAddressablesLoaded(); }

void CNewLoadingPage::ShowLoginButtons(bool isShown) {
    if (loginBtnsParent) loginBtnsParent->SetActive(isShown);
    if (gpgLoginBtn) gpgLoginBtn->Object().SetActive(Service<PlatformAccount>().IsAvailable());
    if (m_LoadingBarImage) m_LoadingBarImage->Object().SetActive(!isShown);
    if (m_textProgressBarText) m_textProgressBarText->Object().SetActive(!isShown);
}
void CNewLoadingPage::OnLoginResult(bool isSignedIn, const char* who) {
    DebugUtils::Log(std::string(who) + " login status :: result = " + (isSignedIn ? "True" : "False"));
    VQ_UIManager::Instance()->HidePage(PRELOADER);
    if (isSignedIn) {
        Preferences::Delete("issueOnLastLogin");
        return GameProgram::Instance()->LoginDoneOrSkip();
    }
    CGenericDB::ShowMessage("SIGN IN FAILED",
                            PlayfabManager::AppendLastErrorReason("You could not be signed in. Please try again."));
}
void CNewLoadingPage::OnGuestLoginClicked() {
    DebugUtils::Log("On Guest Login Clicked...");
    VQ_UIManager::Instance()->ShowPage(PRELOADER);
    PlatformServices::Instance()->LoginWithAuthService([self = Ref<CNewLoadingPage>(this)](bool isSignedIn) {
        if (self) self->OnLoginResult(isSignedIn, "guest");
    });
}
void CNewLoadingPage::OnGPGLoginClicked() {
    DebugUtils::Log("On GPG Login Clicked...");
    VQ_UIManager::Instance()->ShowPage(PRELOADER);
    PlatformServices::Instance()->LoginWithGoogle([self = Ref<CNewLoadingPage>(this)](bool isSignedIn) {
        if (self) self->OnLoginResult(isSignedIn, "platform");
    });
}

void CGameEntryLoadingPage::SetupAfterLoadingComplete() {
    CGameFSM::S_FSM->SetAllPlayerAndTeamData();
    VQ_UIManager::Instance()->HidePage(GAME_ENTRY_LOADING_PAGE);
    EventManager::Instance().TriggerEvent(EventManager::eGameEvents::EventPlayerAndTeamDataLoadedForCurrentGameMode);
}

DESCRIBE(MessagesAccoringToPercentage, MaxPercentage, Message)
DESCRIBE(CNewLoadingPage, m_PageId, m_textProgressBarText, m_AppVersion, m_ProgressBar, m_LoadingBarImage, m_BallImage,
         m_BallRotationSpeedInRPM, MessageArrayAccoringToPercentage, loginBtnsParent, guestLoginBtn, gpgLoginBtn)
DESCRIBE_ACTIONS(CNewLoadingPage, OnGuestLoginClicked, OnGPGLoginClicked)
DESCRIBE(CGameEntryLoadingPage, m_PageId, m_textProgressBarText, m_AppVersion, m_ProgressBar, m_LoadingBarImage, m_BallImage,
         m_BallRotationSpeedInRPM, MessageArrayAccoringToPercentage)
