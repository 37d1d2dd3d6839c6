#include "menus/CommentaryIntroPopups.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"
#include "presentation/MenuSounds.h"

using enum VQ_UIPage_EUIPageId;

void CommentaryIntroPopup::OnGoToSettingsClick() {
    MenuSounds::PlayClick();
    const auto game = CGameFSM::S_FSM;
    game->ChangeToMenuSettingsPage();
    const auto settings = game->GetStateByTransitionEvent(CGameState_StateEvents::SETTINGS_STATE);
    // In the settings, the button Back must lead to the main menu, not to this popup.
    if (settings) settings->m_lastState = game->GetStateByTransitionEvent(CGameState_StateEvents::MAINMENU_STATE);
}
void CommentaryIntroPopup::OnCancelClick() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->CheckForTouchTutorialPopUp();
}

void CommentaryIntroPopupState::OnEnter() {
    CGameState::OnEnter();
    const auto pages = VQ_UIManager::Instance();
    pages->HidePage(Loading_PAGE);
    pages->HideAllpages();
    pages->ShowPage(Page());
}
void CommentaryIntroPopupState::OnExit() {
    CGameState::OnExit();
    VQ_UIManager::Instance()->HidePage(Page());
}
VQ_UIPage_EUIPageId CHindiCommentaryIntroPopupState::Page() const { return HINDI_COMMENTARY_INTRO_POPUP_PAGE; }
VQ_UIPage_EUIPageId CEzroCommentaryIntroPopupState::Page() const { return EZRO_COMMENTARY_INTRO_POPUP_PAGE; }
void CHindiCommentaryIntroPopupState::Initialize() { m_stateEvent = StateEvents::HINDI_COMMENTARY_INTRO_POPUP_STATE; }
void CEzroCommentaryIntroPopupState::Initialize() { m_stateEvent = StateEvents::EZRO_COMMENTARY_INTRO_POPUP_STATE; }

DESCRIBE(CommentaryIntroPopup, m_PageId)
DESCRIBE_ACTIONS(CommentaryIntroPopup, OnGoToSettingsClick, OnCancelClick)
DESCRIBE(CHindiCommentaryIntroPopup)
DESCRIBE(CEzroCommentaryIntroPopup)
DESCRIBE(CHindiCommentaryIntroPopupState)
DESCRIBE(CEzroCommentaryIntroPopupState)
