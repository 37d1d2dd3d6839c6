/*
 * Handles the settings panel's buttons for information, support and legal texts, and its block for
 * the partner's coupon codes and rewards. A coupon code goes from OnClickApply to PartnerService
 * behind a loading popup. Errors come back through CFrolTamberNetworkManager::ShowErrorPopup,
 * which closes that popup and shows the message in the panel's confirmation box until OnClickOkay.
 */
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "menus/CSendEmail.h"
#include "menus/CSettingsPanel.h"
#include "menus/DocumentReader.h"
#include "platform/application/Application.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"
#include "services/AnalyticsController.h"
#include "services/AnalyticsParameters.h"
#include "services/CFrolTamberNetworkManager.h"
#include "services/PlatformServices.h"

using Page = VQ_UIPage_EUIPageId;

// --- Documents and support

void CSettingsPanel::OnClickInfo() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->ShowPage(Page::INFORMATION_PANEL);
}
void CSettingsPanel::OnClickSupport() {
    MenuSounds::PlayClick();
    Scenes::RoutineHost().Run(OnUserSupport());
}
Routine CSettingsPanel::OnUserSupport() {
    Application::OpenLink(SupportMail::MailToLink());
    DebugUtils::Log("FeedbackDone");
    co_await NextFrame();
}
void CSettingsPanel::OnClickGlobalTerms() {
    MenuSounds::PlayClick();
    DocumentReader::Open(Links::Terms);
}
void CSettingsPanel::OnClickGlobalPrivacyPolicy() {
    MenuSounds::PlayClick();
    DocumentReader::Open(Links::Privacy);
}

// --- The partner's rewards

void CSettingsPanel::ShowRewards() {
    // Without a PartnerService the whole block is hidden. An empty balance is shown as "0", so the
    // label is not left blank.
    if (m_Rewards) m_Rewards->Object().SetActive(bool(PartnerService));
    if (m_TamberGoldBalance)
        m_TamberGoldBalance->Text =
            PartnerService && !PartnerService->m_FrolTamberBalance.empty() ? PartnerService->m_FrolTamberBalance : "0";
}
void CSettingsPanel::UppercaseText() {
    if (m_PromoCodeField) m_PromoCodeField->SetSilently(CUtilities::ToUpper(m_PromoCodeField->Value()));
}
void CSettingsPanel::OnClickApply() {
    if (!PartnerService || !m_PromoCodeField) return;
    // An empty code is answered at once, with no loading popup and no request.
    if (m_PromoCodeField->Value().empty()) return PartnerService->ShowErrorPopup("Invalid coupon code");
    // The popup goes up before the request, so that an error, which hides it again, finds it
    // already open.
    PartnerService->ShowLoadingPopup();
    PartnerService->GetEncryptionKeyForEvent(m_PromoCodeField->Value());
}
void CSettingsPanel::ShowReddemConfirmationPopup(const std::string& message) {
    if (m_ReddemConfirmation) m_ReddemConfirmation->SetActive(true);
    if (m_ReddemMsg) m_ReddemMsg->Text = message;
}
void CSettingsPanel::OnClickOkay() {
    if (m_ReddemConfirmation) m_ReddemConfirmation->SetActive(false);
    if (PartnerService) PartnerService->HideLoadingPopup();
}
void CSettingsPanel::OnClickRedeem() {
    // The stored flag limits the click event to one per user, while the store link below opens on
    // later clicks too.
    if (const auto services = PlatformServices::Instance();
        services && !stringExtensions::ToBool(services->GetUserData("CWC23_REDEEM"))) {
        services->SetUserData("CWC23_REDEEM", "true");
        const auto account = services->GetService<Tavmo::Framework::PlatformServices::AuthService::IAuthService>();
        Tavmo::Analytics::AnalyticsController::LogEvents(
            "CWC23_REDEEM_CLICK", {{AnalyticsParameters::Param_playfab_id, account ? account->PlayerId() : ""}});
    }
    const auto partner = FindFirstInScenes<CFrolTamberNetworkManager>();
    // StoreURL is opened just when it begins with the known store address; otherwise the click has
    // no visible effect.
    if (partner && partner->StoreURL.starts_with(Links::RewardsStore)) Application::OpenLink(partner->StoreURL);
}

void CFrolTamberNetworkManager::ShowErrorPopup(const std::string& message) {
    HideLoadingPopup();
    // The panel is looked up on the first error and kept for later ones. If no scene has one, the
    // message is dropped, but the loading popup is already gone.
    if (!m_SettingsPanel) m_SettingsPanel = FindFirstInScenes<CSettingsPanel>();
    if (m_SettingsPanel) m_SettingsPanel->ShowReddemConfirmationPopup(message);
}
