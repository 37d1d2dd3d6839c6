/*
 * Handles the buttons of a sign-in page and of a page that advertises an app. The sign-in choices
 * first set the guest flag of `GameProgram`, then leave the screen change or the account creation
 * to it. A guest gets an account with a generated name and password. The advertising page only
 * shows or hides its objects and opens a link.
 */
#include "older/OlderPromotionPages.h"

#include <fmt/format.h>

#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "flow/GameProgram.h"
#include "menus/CSendEmail.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/storage/Storage.h"

using State = CGameState_StateEvents;

// Opens the screen only if it still exists: the old accounts are gone, and their screens with them.
static void OpenAccountScreen(GameProgram& game, State screen) {
    // The guest flag is cleared even if the screen does not exist and no transition follows.
    game.IsGuest = false;
    if (game.GetStateByTransitionEvent(screen)) game.TransitionTo(screen);
}
void CCrossPromotionLoginPage::OnLoginButtonClicked() { OpenAccountScreen(*GameProgram::Instance(), State::LOGIN_STATE); }
void CCrossPromotionLoginPage::OnRegisterButtonClicked() {
    OpenAccountScreen(*GameProgram::Instance(), State::CREATE_ACCOUNT_STATE);
}
void CCrossPromotionLoginPage::OnContinueAsGuestButtonClicked() {
    GameProgram::Instance()->IsGuest = true;
    Preferences::Set("IsGuest", 1);
    constexpr int64_t from1601To1970 = 11'644'473'600;
    const auto now = DateTime::Utc();
    // The name holds the last nine digits of a millisecond count since 1601, without leading
    // zeros. For 1,700,000,000 seconds since 1970 the count is 13,344,473,600,000, which gives
    // "g473600000".
    const std::string name = fmt::format("g{}", (now.Seconds + from1601To1970) * 1000 % 1'000'000'000);
    std::string password;
    // Twelve bytes give 24 hexadecimal digits, since each is padded to two. The cast keeps bytes
    // above 127 from being read as negative numbers.
    for (const char byte : RandomBytes(12)) password += fmt::format("{:02x}", static_cast<unsigned char>(byte));
    GameProgram::Instance()->OnCreateAccountOkClicked(name, name + "@" + GuestEmailDomain, password, password);
}
void CCrossPromotionLoginPage::OnHomeBackButtonClicked() { GameProgram::Instance()->OnCrossPromotionLoginBackClicked(); }

void CCrossPromotionPage::OnStart() {
    // Both buttons start hidden. Either reference may be empty.
    for (const auto& button : {m_TopCrossPromotionButton, m_BottonCrossPromotionButton})
        if (button) button->SetActive(false);
}
void CCrossPromotionPage::CrossPromotionButtonClicked() {
    if (m_CrossPromotionPopup) m_CrossPromotionPopup->SetActive(true);
}
void CCrossPromotionPage::CrossButtonClicked() {
    if (m_CrossPromotionPopup) m_CrossPromotionPopup->SetActive(false);
}
void CCrossPromotionPage::DownloadNowButtonClicked() { Links::OpenIfOnOwnDomain(PromotedAppLink); }

DESCRIBE(CCrossPromotionLoginPage)
DESCRIBE_ACTIONS(CCrossPromotionLoginPage, OnLoginButtonClicked, OnRegisterButtonClicked, OnContinueAsGuestButtonClicked,
                 OnHomeBackButtonClicked)
DESCRIBE(CCrossPromotionPage, m_TopCrossPromotionButton, m_BottonCrossPromotionButton, m_CrossPromotionPopup)
DESCRIBE_ACTIONS(CCrossPromotionPage, CrossPromotionButtonClicked, DownloadNowButtonClicked, CrossButtonClicked)
