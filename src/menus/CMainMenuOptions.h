#pragma once

class Button;
class CMainMenu;

// A mode's tile in the main menu. It is highlighted while it is pressed, and disabled if the mode is not available.
class CMainMenuOptions : public Behaviour {
public:
    Ref<SceneObject> selectedObj;
    Ref<CMainMenu> mainMenuUI;
    bool m_IsSelectable = true;
    void SetSelected(bool isSelected);

protected:
    void Awake() override;
    void Update() override;

private:
    Ref<Button> TileButton;
    bool WasPressed = false;
};

class ExtendedMainMenuOptionUI : public CMainMenuOptions {
public:
    // `m_Invitation` is shown while the tile is enabled, `m_CommingSoonSprite` while it is disabled.
    Ref<SceneObject> m_CommingSoonSprite, m_Invitation;
    Ref<Button> m_ButtonComponent;
    void EnableOption(bool isEnabled);
};

class MainMenuScrollableOptions : public Behaviour {}; // base class of panels that scroll
