#include "menus/CCustomFieldingIntroPopup.h"
#include "data/CGameSettings_Features.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "menus/CMainMenu.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"

void CCustomFieldingIntroPopup::Update() { // any touch on the screen closes the hint, so that it never blocks the menu
    if (Pointer::WasPressed()) OnCloseButtonClicked();
}
void CCustomFieldingIntroPopup::OnCloseButtonClicked() {
    const auto pages = VQ_UIManager::Instance();
    pages->HidePage(EUIPageId::CUSTOM_FIELDING_INTRO_POPUP);
    const auto menu = pages->GetPage<CMainMenu>(EUIPageId::MAIN_MENU_PAGE);
    if (!menu) return;
    menu->ShowNextTutorialHint(); // the menu's other hints were held back while this one was open
    if (!CGameSettings::m_IsRateUsPopUpVisible) menu->CheckForSurveyPopup();
}

DESCRIBE(CCustomFieldingIntroPopup, m_PageId)
DESCRIBE_ACTIONS(CCustomFieldingIntroPopup, OnCloseButtonClicked)
