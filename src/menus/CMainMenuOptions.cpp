#include "menus/CMainMenuOptions.h"
#include "menus/CMainMenu.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void CMainMenuOptions::Awake() {
    mainMenuUI = Object().InParents<CMainMenu>();
    TileButton = Object().Get<Button>();
}
void CMainMenuOptions::Update() {
    const bool isPressed = TileButton && TileButton->IsPressed();
    if (isPressed != std::exchange(WasPressed, isPressed) && mainMenuUI)
        mainMenuUI->ToggleSelectedOptions(isPressed ? Ref<CMainMenuOptions>(this) : Ref<CMainMenuOptions>());
}
void CMainMenuOptions::SetSelected(bool isSelected) {
    if (selectedObj && m_IsSelectable) selectedObj->SetActive(isSelected);
}
void ExtendedMainMenuOptionUI::EnableOption(bool isEnabled) {
    if (!isEnabled) SetSelected(false);
    m_IsSelectable = isEnabled;
    if (m_ButtonComponent) {
        m_ButtonComponent->IsUsable = isEnabled;
        // `m_CommingSoonSprite` shows that the tile is disabled, so the button itself need not be greyed out
        if (m_CommingSoonSprite) m_ButtonComponent->SetEnabled(isEnabled);
    }
    if (m_CommingSoonSprite) m_CommingSoonSprite->SetActive(!isEnabled);
    if (m_Invitation) m_Invitation->SetActive(isEnabled);
}

DESCRIBE(CMainMenuOptions, selectedObj, m_IsSelectable)
DESCRIBE(ExtendedMainMenuOptionUI, m_CommingSoonSprite, m_Invitation, m_ButtonComponent)
DESCRIBE(MainMenuScrollableOptions)
