#include "menus/UserProfilePage.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "match_screens/MatchPages.h"
#include "menus/Page2DetailedView.h"
#include "menus/PerformmanceTemplate.h"
#include "menus/SquadPages.h"
#include "menus/UserProfileManager.h"
#include "platform/accounts/PlayerName.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "services/PlatformServices.h"

using MatchPages::Show, MatchPages::WriteText;

namespace {
constexpr const char* UserDescriptionKey = "PlayerDetails";
constexpr int MaxUserNameLength = 12, MaxDescriptionLength = 50;

const char* UserNameKey(std::string_view loginType) {
    if (loginType == PlatformServices::GUEST) return PlatformServices::GUEST_USER_NAME;
    if (loginType == PlatformServices::GPG) return PlatformServices::GPG_USER_NAME;
    return nullptr;
}
} // namespace

void UserProfilePage::Init() {
    VQ_UIPage::Init();
    m_UserProfileManager = CGameFSM::S_FSM->m_UserProfileManager;
    ClearAllPerformmanceCards();
    AllProfileData = m_UserProfileManager ? m_UserProfileManager->m_UserProfileData : nullptr;
    ShowUserDetails();
    DisableProfileEdit();
    HideProblemText();
    SetPage01Details();
}
void UserProfilePage::ShowUserDetails() {
    const auto services = PlatformServices::Instance();
    const auto face = services ? services->gpgUserProfilePic : nullptr;
    if (m_ProfilePic) {
        if (face) m_ProfilePic->Shown = face;
        if (const auto place = m_ProfilePic->Object().Get<Rectangle>()) place->Size = face ? Vec2(175, 175) : Vec2(94, 123);
    }
    isUserLoggedIn = services && services->IsUserLoggedIn();
    if (isUserLoggedIn) {
        loggedInType = services->LoggedInType();
        if (const char* key = UserNameKey(loggedInType)) {
            const std::string name = Preferences::Get(key, "");
            WriteText(m_PlayerName, name.empty() ? PlatformServices::GUEST_USER_NAME : name);
        }
    }
    if (const std::string details = Preferences::Get(UserDescriptionKey, ""); !details.empty())
        WriteText(m_PlayerDetails, details);
}
void UserProfilePage::DeInit() {
    VQ_UIPage::DeInit();
    if (m_UserProfileManager) m_UserProfileManager->SaveUserProfileData();
    ClearAllPerformmanceCards();
}

// --- Career figures

void UserProfilePage::SetPage01Details() {
    Show(m_Page02, false);
    Show(m_Page01, true);
    CheckRanks();
    ClearAllPerformmanceCards();
    if (!m_UserProfileManager || !AllProfileData || !m_PerformmanceTemplate) return;
    for (const int overs : {Rank_1, Rank_2, Rank_3}) {
        const auto record = m_UserProfileManager->GetOverBasedProfileData(overs);
        if (!record) continue;
        const auto card = MatchPages::AddRow(m_PerformmanceTemplate, m_Page1Content);
        const auto figures = card->Get<PerformmanceTemplate>();
        const bool isTest = overs == 90; // 90 stands for test matches of any length
        WriteText(figures->m_OversText, isTest ? "TEST" : std::to_string(overs));
        if (isTest) WriteText(figures->m_OversWord, "MATCHES");
        figures->SetData(record.get());
        m_PerformmanceTemplateList.push_back(card);
    }
}
void UserProfilePage::CheckRanks() {
    std::array<int, 6> lengths{2, 5, 10, 20, 50, 90};
    const auto played = [this](int overs) {
        const auto record = AllProfileData ? AllProfileData->StatisticsForOvers(overs) : nullptr;
        return record ? record->TotalMatches : 0;
    };
    std::ranges::stable_sort(lengths, std::greater(), played);
    std::tie(Rank_1, Rank_2, Rank_3) = std::tie(lengths[0], lengths[1], lengths[2]);
}
void UserProfilePage::ClearAllPerformmanceCards() {
    for (const auto& card : m_PerformmanceTemplateList)
        if (card) {
            card->SetActive(false); // hidden, because a destroyed object takes up room until the end of the frame
            Destroy(card);
        }
    m_PerformmanceTemplateList.clear();
}
void UserProfilePage::OnViewMoreButtonClicked() {
    MenuSounds::PlayClick();
    ClearAllPerformmanceCards();
    Show(m_Page01, false);
    Show(m_Page02, true);
    const auto all = m_Page02 ? m_Page02->Get<Page2DetailedView>() : Ref<Page2DetailedView>();
    if (all && AllProfileData) all->DisplayAllUserProfileDetails(*AllProfileData);
}
void UserProfilePage::OnViewLessButtonClicked() {
    MenuSounds::PlayClick();
    SetPage01Details();
}

// --- Editing name and description

void UserProfilePage::StartEditing(const Ref<Label>& text, const Ref<TextField>& field, std::string present) {
    MenuSounds::PlayClick();
    text->Object().SetActive(false);
    field->Object().SetActive(true);
    field->Edit(std::move(present));
    Show(m_SaveButton, true);
    Show(m_CancelButton, true);
}
void UserProfilePage::OnEditPlayerName() { StartEditing(m_PlayerName, m_PlayerNameEdit, m_PlayerName->Text); }
void UserProfilePage::OnEditPlayerDetails() {
    StartEditing(m_PlayerDetails, m_PlayerDetailsEdit, Preferences::Get(UserDescriptionKey, ""));
}
void UserProfilePage::DisableProfileEdit() {
    for (const auto& field : {m_PlayerNameEdit, m_PlayerDetailsEdit}) {
        field->SetSilently("");
        field->Object().SetActive(false);
    }
    for (const auto& text : {m_PlayerName, m_PlayerDetails}) text->Object().SetActive(true);
    Show(m_SaveButton, false);
    Show(m_CancelButton, false);
}
void UserProfilePage::OnCancelButtonClicked() {
    MenuSounds::PlayClick();
    DisableProfileEdit();
}
std::optional<std::string> UserProfilePage::ReadTextIfChangedAndValid(const Ref<TextField>& field, const Ref<Label>& currentText,
                                                                      int mostLetters) {
    // An unchanged name is not checked, because a guest's default name is longer than allowed. A text of spaces or of "<" and ">"
    // counts as empty.
    if (!field->Object().IsActive() || CleanName(field->Value()).empty() || field->Value() == currentText->Text) return {};
    const std::string problem = Rules->FindTextProblem(field->Value(), mostLetters);
    if (problem.empty()) return field->Value();
    WriteText(ConditionText, problem);
    return {};
}
void UserProfilePage::OnSaveButtonClick() {
    MenuSounds::PlayClick();
    WriteText(ConditionText, "");
    if (auto name = ReadTextIfChangedAndValid(m_PlayerNameEdit, m_PlayerName, MaxUserNameLength)) {
        name = CleanName(*name); // makes the name safe to show to other users
        if (const char* key = UserNameKey(loggedInType))
            Preferences::Set(key, *name);
        else
            DebugUtils::Log("Player not logged In");
        WriteText(m_PlayerName, *name);
        if (const auto services = PlatformServices::Instance()) services->SaveDisplayName(); // leaderboards show this name
    }
    if (const auto details = ReadTextIfChangedAndValid(m_PlayerDetailsEdit, m_PlayerDetails, MaxDescriptionLength)) {
        Preferences::Set(UserDescriptionKey, *details);
        WriteText(m_PlayerDetails, *details);
    }
    DisableProfileEdit();
    if (ConditionText) ConditionText->Object().SetActive(true);
    CancelInvoke(&UserProfilePage::HideProblemText);
    Invoke(&UserProfilePage::HideProblemText, 5);
}
void UserProfilePage::HideProblemText() {
    if (!ConditionText) return;
    ConditionText->Text.clear();
    ConditionText->Object().SetActive(false);
}

DESCRIBE(UserProfilePage, m_PageId, m_PlayerName, m_PlayerDetails, ConditionText, m_PlayerNameEdit, m_PlayerDetailsEdit,
         m_ProfilePic, m_SaveButton, m_CancelButton, m_PerformmanceTemplate, m_Page1Content, m_Page01, m_Page02)
DESCRIBE_ACTIONS(UserProfilePage, OnEditPlayerName, OnEditPlayerDetails, OnSaveButtonClick, OnCancelButtonClicked,
                 OnViewMoreButtonClicked, OnViewLessButtonClicked)
DESCRIBE_PAGE_STATE(UserProfileState, USER_PROFILE_STATE, USER_PROFILE_PAGE)
