// Interface elements for choosing: selectable buttons, tabs and switches
#pragma once
#include "foundation/MenuRecords.h"
#include "platform/interface/Interface.h"
#include <any>

enum class CQBModelPlayer_EPlayerType;
struct Sprite;

class CUiButton : public Button { // a button that stores a value and passes it to its callback
public:
    std::any Data;
    std::function<void(const std::any&)> OnClickCallback;

protected:
    void Awake() override;
};

struct TextSelectionElements {
    Ref<Label> m_Text, m_TxtMeshPro;
    Colour m_SelectedColor{0, 0, 1, 1}, m_UnselectedColor;
};

// A button whose pictures, text colours and size show whether it is selected
class CUiUpdateButtonElements : public Behaviour {
public:
    std::function<void(const std::string&)> ButtonSelected; // called with `m_ItemKey` when the button is tapped
    std::vector<ImageSelectionElements> m_ImageSelectionElements;
    std::vector<TextSelectionElements> m_TextSelectionElements;
    Ref<SceneObject> m_LockImage;
    Vec3 m_SelectedScale{1.1f}, m_UnSelectedScale{1};
    std::string m_ItemKey;

    virtual void OnSelect(bool doScaling);
    virtual void OnUnselect(bool doScaling);
    void OnSelectPanel(bool isApplied, bool doScaling);
    void OnUnselectPanel(bool doScaling, std::string_view name);
    void OnCommentatorClick();
    void ShowLockStatus(bool isLocked);
    const std::string& GetItemKey() const { return m_ItemKey; }

private:
    void UpdateAppearance(bool isSelected, bool doScaling);
};

class CUiTab : public CUiUpdateButtonElements {
public:
    CQBModelPlayer_EPlayerType m_PlayerType{};
};

class CTextToggle : public Behaviour { // colours a text depending on the state of a toggle
public:
    Ref<Label> m_Txt;
    Colour m_SelectedColor, m_UnselectedColor{0.05700427f, 0.1922686f, 0.5754717f, 1};
    Ref<Toggle> m_BtnToggle;
    void OnSelect(bool isOn);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    int ToggleListenerId = 0;
};

// A switch whose thumb can be dragged from one end to the other
class CToggleButton : public Behaviour {
public:
    Ref<SceneObject> m_baseObject, m_thumbObject, m_OnObject, m_OffObject;
    bool m_dragOn = false, m_leftMovement = false, m_rightMovement = false;
    Vec3 firstClickposition{0}, secondClickposition{0};
    bool startAction = false, m_ButtonState = true, m_TriggerOnOffAnimation = false;
    float time = 0;
    Vec3 rightMostPosition{27, -1, 0}, leftMostPosition{-21, -1, 0}; // positions of the thumb for on and off

    void ToggleButtonPressed() { startAction = true; }
    void ToggleButtonReleased();
    void SetButtonState(bool isOn);
    bool GetButtonState() const { return m_ButtonState; }
    void SetButtonPosition();
    void CheckButtonPosition();

protected:
    void Start() override;
    void Update() override;

private:
    void MoveThumb(bool isOn);
};

class PanelButtonHelper : public Behaviour { // a row of tabs
public:
    struct TabButtons {
        Ref<Label> buttonText;
        Ref<Picture> buttonImage;
    };
    Colour normalText, selectedText;
    std::shared_ptr<const Sprite> selected, unselected;
    std::vector<TabButtons> tabButtons;
    int currentIndex = 0;
    void OnButtonClick(int newIndex);
    void ResetButton(int index, Colour color, std::shared_ptr<const Sprite> sprite);
};

class TogglePanelManager : public Behaviour {
public:
    struct ToggleContent {
        Ref<Toggle> m_ToggleButton;
        Ref<Label> m_Status;
        Ref<Picture> m_OnImage, m_OffImage;
    };
};

class RunTemplate : public Behaviour { // the cell of one ball in the display of an over
public:
    Ref<SceneObject> Dot;
    Ref<Label> Run;
    void Init(std::string_view run);
    void ResetElemets();
    void Reset();
};

class CInningStrip : public Behaviour {
public:
    Ref<Label> m_Title;
};
