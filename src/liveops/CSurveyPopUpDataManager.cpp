/*
 * Invites the user to a survey and pays a reward for opening it. The progress is kept in
 * Preferences, so it survives a restart: the time of the last invitation, whether the survey was
 * opened, and whether its reward is due or paid. CheckForSurveyStatus reads these and shows either
 * the invitation or an uncollected reward. The buttons of CSurveyPopUp move the state on: opening
 * the survey makes the reward due, and the continue button pays it.
 */
#include "liveops/CSurveyPopUpDataManager.h"
#include "economy/Catalog.h"
#include "economy/Owed.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "menus/CSendEmail.h"
#include "platform/assets/Assets.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "services/LiveDocument.h"
#include "store/CoinParticlePlacementController.h"
#include "store/StorePurchase.h"

using MatchPages::Show, MatchPages::WriteText;

namespace {
// Used both to write and to read the saved time. If it changes, times saved earlier may no longer
// be readable.
constexpr const char* TimePattern = "dd-MM-yyyy HH:mm:ss";
constexpr const char* RewardStatusKey = "survey_reward"; // "due" until the user collects the reward, then "paid"
constexpr int64_t Day = 24 * 60 * 60;
struct SurveyDocument {
    std::vector<SurveyContent> content; // the game only shows the first survey of the list
};
} // namespace

void CSurveyPopUpDataManager::CheckForSurveyStatus() {
    if (Preferences::Get(SURVEY_COMPLETED, "no") != "yes") {
        if (CanShowSurveyPopUpNow()) FetchDataFromPlayfab();
    } else if (IsRewardDue()) { // the game was closed before the user had collected the reward
        const auto page = VQ_UIManager::Instance()->GetPage<CSurveyPopUp>(VQ_UIPage_EUIPageId::SURVEY_POPUP);
        // Without a positive amount in the catalog nothing is shown. The status stays "due", so a
        // later check tries again.
        if (!page || GetRewardValue() <= 0) return;
        page->SetReward(GetRewardValue(), GetRewardType());
        page->ShowReward();
    }
}
bool CSurveyPopUpDataManager::IsRewardDue() { return Preferences::Get(RewardStatusKey, "") == "due"; }
bool CSurveyPopUpDataManager::CanShowSurveyPopUpNow() {
    const auto last = DateTime::Parse(Preferences::Get(SHOWED_LAST_TIME_SURVEY_POPUP, ""), TimePattern);
    // A missing or unreadable time counts as never shown. Otherwise a full 86400 seconds must have
    // passed: after 86399 the answer is still false. Both times are in UTC, so a change of time
    // zone has no effect.
    return !last || DateTime::Utc().Seconds - last->Seconds >= Day;
}
void CSurveyPopUpDataManager::FetchDataFromPlayfab() {
    const auto document = LiveDocument::Read<SurveyDocument>(SURVEY_DATA_KEY);
    const auto page = VQ_UIManager::Instance()->GetPage<CSurveyPopUp>(VQ_UIPage_EUIPageId::SURVEY_POPUP);
    // Returns before the time is saved, so a failed attempt does not use up the invitation of the
    // day.
    if (!document || document->content.empty() || document->content.front().surveyURL.empty() || !page) return;
    // The reward is written first, because SetSurveyPopUpData already opens the page.
    page->SetReward(GetRewardValue(), GetRewardType());
    page->SetSurveyPopUpData(document->content.front());
    Preferences::Set(SHOWED_LAST_TIME_SURVEY_POPUP, DateTime::Utc().Format(TimePattern));
}
// Despite its name it returns an amount: 0 if the catalog lacks the item, and never less than 0.
int CSurveyPopUpDataManager::GetPackageContentTypeByID(const std::string& currency) {
    const auto* item = Catalog::Find(SURVEY_REWARD_ID);
    return item ? std::max(0, item->BundledAmount(currency)) : 0;
}
// "PC" is also the answer if the catalog has no such item; GetRewardValue is then 0.
std::string CSurveyPopUpDataManager::GetRewardType() { return GetPackageContentTypeByID("GC") > 0 ? "GC" : "PC"; }
// Both keys are needed: the first stops further invitations, and the second lets
// CheckForSurveyStatus offer the reward again if the user has not collected it.
void CSurveyPopUpDataManager::SetSurveyCompleted() {
    Preferences::Set(SURVEY_COMPLETED, "yes");
    Preferences::Set(RewardStatusKey, "due");
}
void CSurveyPopUpDataManager::RewardsAchieved(const Ref<SceneObject>& amount, const std::string& currency) {
    StorePurchase::FreezeDisplayedBalances(true); // the displayed balance must not change before the coins fly to it
    if (Catalog::Find(SURVEY_REWARD_ID)) {
        // From here on IsRewardDue is false, so the reward is not offered again. If the item is
        // not in the catalog, nothing is paid and the status stays "due".
        Preferences::Set(RewardStatusKey, "paid");
        Owed::AddAndPay({"Survey", SURVEY_REWARD_ID});
    }
    // The popup stays open during the animation and is hidden by its callback.
    CoinParticlePlacementController::AnimateCoins(amount, currency, currency == "PC" ? 5 : 500, false, [](bool) {
        VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::SURVEY_POPUP);
    });
}

// Opens the page in its first form, the invitation. The address is kept until RedirectToSurveyPage
// uses it up.
void CSurveyPopUp::SetSurveyPopUpData(const SurveyContent& text) {
    WriteText(m_HeaderText, CUtilities::ToUpper(text.headerText));
    WriteText(m_BodyText, CUtilities::ToUpper(text.bodyText));
    WriteText(m_RewardText, CUtilities::ToUpper(text.rewardText));
    m_SurveyURL = text.surveyURL;
    IsRewardCollected = false;
    VQ_UIManager::Instance()->ShowPage(m_PageId);
    Show(m_SurveyPopUpContainer, true);
    Show(m_SurveyRewardPopUp, false);
}
void CSurveyPopUp::SetReward(int amount, const std::string& currency) {
    // Kept for OnContinueBtnClicked, which passes it on for the coin animation.
    m_RewardType = currency;
    for (const auto& sign : m_RewardSigns) sign->Shown = Load<Sprite>(currency == "PC" ? "Icons/cash" : "Icons/coin");
    for (const auto& label : {m_SurveyPopUpTextValue, m_RewardPopUpTextValue}) WriteText(label, "X " + std::to_string(amount));
}
// Changes no preference, so an invitation that is closed here returns once a day has passed.
void CSurveyPopUp::CloseSurveyPopUp() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->HidePage(m_PageId);
}
void CSurveyPopUp::RedirectToSurveyPage() {
    if (m_SurveyURL.empty()) return; // the button was pressed twice; the first press has opened the survey
    MenuSounds::PlayClick();
    // The exchange empties m_SurveyURL in the same step, which makes the check above stop a second
    // press.
    Links::OpenIfOnOwnDomain(std::exchange(m_SurveyURL, ""));
    CSurveyPopUpDataManager::SetSurveyCompleted();
    // The reward is already marked as due, so it is not lost if the game is closed during the
    // wait.
    Run(ShowRewardsPopUp());
}
Routine CSurveyPopUp::ShowRewardsPopUp() {
    co_await RealSeconds(1);
    ShowReward();
}
// Switches the page to its second form, the reward. It opens the page itself, because
// CheckForSurveyStatus calls it without an invitation before it.
void CSurveyPopUp::ShowReward() {
    IsRewardCollected = false;
    VQ_UIManager::Instance()->ShowPage(m_PageId);
    Show(m_SurveyPopUpContainer, false);
    Show(m_SurveyRewardPopUp, true);
}
void CSurveyPopUp::OnContinueBtnClicked() {
    // The exchange returns the old value, so only the first press after ShowReward gets past this
    // line and the reward is not requested twice.
    if (std::exchange(IsRewardCollected, true)) return;
    MenuSounds::PlayClick();
    CSurveyPopUpDataManager::RewardsAchieved(m_RewardAmount, m_RewardType);
}

DESCRIBE(SurveyContent, headerText, bodyText, rewardText, surveyURL)
DESCRIBE(SurveyDocument, content)
DESCRIBE(CSurveyPopUp, m_RewardSigns, m_SurveyPopUpContainer, m_SurveyRewardPopUp, m_RewardAmount, m_HeaderText, m_BodyText,
         m_RewardText, m_SurveyPopUpTextValue, m_RewardPopUpTextValue)
DESCRIBE_ACTIONS(CSurveyPopUp, CloseSurveyPopUp, RedirectToSurveyPage, OnContinueBtnClicked)
