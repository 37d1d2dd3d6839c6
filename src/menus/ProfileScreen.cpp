#include "menus/ProfileScreen.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Progress.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "menus/CLevelingModule.h"
#include "menus/CSettingsPanel.h"
#include "menus/SquadPages.h"
#include "menus/UserLevel.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "services/PlatformServices.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;

void ProfileScreen::OnEnable() {
    RefreshGPGStatus();
    FetchLocalData();
    Show(Possessions, S::m_UsePlayerUpgradeSystem);
    if (!S::m_UsePlayerUpgradeSystem) return;
    PopulateUserDetails();
    PopulateTokenTypes();
    LoadUserLevels();
}

// --- Who is signed in

void ProfileScreen::RefreshGPGStatus() {
    const auto services = PlatformServices::Instance();
    if (!services || !services->IsUserLoggedIn()) return;
    const std::string kind = services->LoggedInType();
    const bool isGuest = kind == PlatformServices::GUEST;
    if (!isGuest && kind != PlatformServices::GPG) return;
    WriteText(userName, Preferences::Get(isGuest ? PlatformServices::GUEST_USER_NAME : PlatformServices::GPG_USER_NAME, ""));
    AssignProfilePic(isGuest ? defaultUserPic : services->gpgUserProfilePic);
    WriteText(loggedInAsText, isGuest ? "LOGGED IN AS GUEST" : "LOGGED IN WITH GOOGLE");
    if (loggedInAsText) loggedInAsText->Object().SetActive(true);
    if (GPGSignInButton) GPGSignInButton->Object().SetActive(isGuest && Service<PlatformAccount>().IsAvailable());
    if (GPGSignOutButton) GPGSignOutButton->Object().SetActive(!isGuest);
}
void ProfileScreen::AssignProfilePic(std::shared_ptr<const Sprite> picture) {
    if (!picture) return DebugUtils::Error("Passed Texture is null");
    if (profilePic) profilePic->Shown = std::move(picture);
}
void ProfileScreen::FetchLocalData() { localData.coins = S::GetUserCurrency(); }

void ProfileScreen::OnGPGLoginClicked() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::PRELOADER);
    DebugUtils::Log("On GPG Login Clicked....From Settings Screen....");
    PlatformServices::Instance()->LinkWithGoogle([self = Ref<ProfileScreen>(this)](bool isSignedIn) {
        if (self)
            self->OnGPGLoginStatus(isSignedIn);
        else
            VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::PRELOADER);
    });
}
void ProfileScreen::OnGPGLoginStatus(bool isSignedIn) {
    Scenes::RoutineHost().Run(OnGPGLoginStatusWithDelay(this, 2, isSignedIn));
}
// Static, because the waiting page must also be hidden if the settings were closed meanwhile.
Routine ProfileScreen::OnGPGLoginStatusWithDelay(Ref<ProfileScreen> self, float seconds, bool isSignedIn) {
    co_await Seconds(seconds);
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::PRELOADER);
    if (!isSignedIn || !self) co_return;
    self->cloudData.coins = S::GetUserCurrency();
    DebugUtils::Log("After Login success :: currency = " + std::to_string(self->cloudData.coins));
    if (!self->DataComparePopup) co_return self->RefreshGPGStatus();
    if (CSettingsPanel::Instance) CSettingsPanel::Instance->isDataComparePopupOn = true;
    self->DataComparePopup->Object().SetActive(true);
    self->DataComparePopup->InitFillData(self->localData, self->cloudData, [self] {
        if (self) self->RefreshGPGStatus();
    });
}

void ProfileScreen::OnGPGLogoutClicked() {
    MenuSounds::PlayClick();
    Show(gpgLogoutConfirmPopupParent, true);
    gpgLogoutConfirmPopup->SetLocalScale(Vec3(0));
    TweenValue(gpgLogoutConfirmPopup, 0.0f, 1.0f, tweenTime, [popup = gpgLogoutConfirmPopup](float size) {
        popup->SetLocalScale(Vec3(size));
    }).Eased(Ease::OutBack);
}
void ProfileScreen::ShrinkLogoutPopup(bool isCancelled) {
    TweenValue(gpgLogoutConfirmPopup, 1.0f, 0.0f, tweenTime,
               [popup = gpgLogoutConfirmPopup](float size) { popup->SetLocalScale(Vec3(size)); })
        .Eased(isCancelled ? Ease::InBack : Ease::Linear)
        .Then([parent = gpgLogoutConfirmPopupParent] { Show(parent, false); });
}
void ProfileScreen::OnLogoutCancel() {
    MenuSounds::PlayClick();
    ShrinkLogoutPopup(true);
}
// Unfinished matches stay with the account that is signed out.
void ProfileScreen::OnGPGLogoutCofirmed() {
    MenuSounds::PlayClick();
    PlatformServices::Instance()->GPGLogout();
    PlatformServices::Instance()->LoginWithAuthService([self = Ref<ProfileScreen>(this)](bool) {
        if (self) self->RefreshGPGStatus();
    });
    ShrinkLogoutPopup(false);
}

// --- Balances, tokens and levels

void ProfileScreen::PopulateUserDetails() {
    WriteText(m_CurrencyCoins, S::GetUserCurrency());
    WriteText(m_CurrencyCash, S::GetUserPremiumCurrency());
    using enum CGameSettings_eTokenType;
    WriteText(m_CurrencyTokens, S::GetToken(Amateur) + S::GetToken(Beginner) + S::GetToken(Pro) + S::GetToken(Legendry));
    const auto levels = CGameModuleHandler::LevelModule();
    if (!levels) return;
    WriteText(m_UserLevel, levels->Level());
    const auto next = static_cast<size_t>(levels->Level()) + 1;
    const bool hasNext = levels->m_XPData && next < levels->m_XPData->m_lstXpObjects.size();
    WriteText(m_UserXP,
              std::to_string(levels->GameXP()) +
                  (hasNext ? "/" + std::to_string(levels->m_XPData->m_lstXpObjects[next].m_iTotalXpToReachCurrentLevel) : ""));
}
void ProfileScreen::PopulateTokenTypes() {
    using enum CGameSettings_eTokenType;
    WriteText(m_TokenAmateur, S::GetToken(Amateur));
    WriteText(m_TokenBeginner, S::GetToken(Beginner));
    WriteText(m_TokenPro, S::GetToken(Pro));
    WriteText(m_TokenLegend, S::GetToken(Legendry));
}
void ProfileScreen::LoadUserLevels() {
    const auto levels = CGameModuleHandler::LevelModule();
    if (!levels || !m_UserLevelTemplate || !m_UserLevelContent) return;
    SquadPages::DestroyChildren(m_UserLevelContent);
    constexpr int last = 4;
    for (int level = 0; level <= last; ++level) {
        const auto tile = MatchPages::AddRow<UserLevel>(m_UserLevelTemplate, m_UserLevelContent);
        const bool isLocked = levels->Level() < level;
        WriteText(tile->m_Title, "Level " + std::to_string(level));
        if (tile->m_LevelIcon) tile->m_LevelIcon->Object().SetActive(!isLocked);
        if (tile->m_Lock) tile->m_Lock->Object().SetActive(isLocked);
        if (tile->m_horizontalLine && level == last) tile->m_horizontalLine->Object().SetActive(false);
        if (tile->m_ButtonBg && tile->m_BgSprites.size() == 2) tile->m_ButtonBg->Shown = tile->m_BgSprites[isLocked ? 0 : 1];
    }
}
void ProfileScreen::OnToggleTokenTypes() {
    MenuSounds::PlayClick();
    const bool isOpen = !TokenPanel->IsActive();
    TokenPanel->SetActive(isOpen);
    if (m_ButtonImage && m_DropdownButtonSprites.size() == 2) m_ButtonImage->Shown = m_DropdownButtonSprites[isOpen];
}

DESCRIBE(ProfileScreen, userName, loggedInAsText, profilePic, GPGSignInButton, GPGSignOutButton, DataComparePopup,
         gpgLogoutConfirmPopupParent, gpgLogoutConfirmPopup, tweenTime, defaultUserPic, TokenPanel, Possessions, m_TokenAmateur,
         m_TokenBeginner, m_TokenPro, m_TokenLegend, m_CurrencyCoins, m_CurrencyCash, m_CurrencyTokens, m_UserLevel, m_UserXP,
         m_UserLevelTemplate, m_UserLevelContent, m_ButtonImage, m_DropdownButtonSprites)
DESCRIBE_ACTIONS(ProfileScreen, OnGPGLoginClicked, OnGPGLogoutClicked, OnLogoutCancel, OnGPGLogoutCofirmed, OnToggleTokenTypes)
