#pragma once

class Button;
class CMainMenu;

// A mode on the menu. It is lit while a finger lies on it, and switched off where its mode is not there.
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
    Ref<Button> Pressable;
    bool WasPressed = false;
};

class ExtendedMainMenuOptionUI : public CMainMenuOptions {
public:
    Ref<SceneObject> m_CommingSoonSprite, m_Invitation; // one or the other
    Ref<Button> m_ButtonComponent;
    void EnableOption(bool isEnabled);
};

class MainMenuScrollableOptions : public Behaviour {}; // the base of panels that scroll
