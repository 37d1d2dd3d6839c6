#include "foundation/Choices.h"
#include "foundation/MenuRecords.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "platform/rendering/Rendering.h"

void CUiButton::Awake() {
    Clicked.Add(this, [this] {
        if (const auto call = OnClickCallback) call(Data);
    });
}

void CUiUpdateButtonElements::UpdateAppearance(bool isSelected, bool doScaling) {
    for (const ImageSelectionElements& element : m_ImageSelectionElements) {
        if (element.m_ChangeColor)
            element.m_Image->Tint = isSelected ? element.m_SelectedColor : element.m_UnSelectedColor;
        else
            element.m_Image->Shown = isSelected ? element.m_SelectedSprite : element.m_UnselectedSprite;
    }
    for (const TextSelectionElements& element : m_TextSelectionElements)
        for (const auto& text : {element.m_Text, element.m_TxtMeshPro})
            if (text) text->Tint = isSelected ? element.m_SelectedColor : element.m_UnselectedColor;
    if (doScaling) Object().SetLocalScale(isSelected ? m_SelectedScale : m_UnSelectedScale);
}
void CUiUpdateButtonElements::OnSelect(bool doScaling) {
    UpdateAppearance(true, doScaling);
    OnCommentatorClick();
}
void CUiUpdateButtonElements::OnUnselect(bool doScaling) { UpdateAppearance(false, doScaling); }
void CUiUpdateButtonElements::OnSelectPanel(bool isApplied, bool doScaling) {
    for (const ImageSelectionElements& element : m_ImageSelectionElements)
        element.m_Image->Shown = isApplied ? element.m_AppliedSprite : element.m_SelectedSprite;
    Object().SetLocalScale(doScaling ? m_SelectedScale : m_UnSelectedScale);
}
void CUiUpdateButtonElements::OnUnselectPanel(bool doScaling, std::string_view name) {
    for (const ImageSelectionElements& element : m_ImageSelectionElements)
        element.m_Image->Shown = name == Object().Name ? element.m_AppliedSprite : element.m_UnselectedSprite;
    if (doScaling) Object().SetLocalScale(m_UnSelectedScale);
}
void CUiUpdateButtonElements::OnCommentatorClick() {
    if (const auto call = ButtonSelected) call(m_ItemKey);
}
void CUiUpdateButtonElements::ShowLockStatus(bool isLocked) {
    if (m_LockImage) m_LockImage->SetActive(isLocked);
}

void CTextToggle::OnEnable() {
    ToggleListenerId = m_BtnToggle->Changed.Add(this, [this](bool isOn) { OnSelect(isOn); });
    OnSelect(m_BtnToggle->Value());
}
void CTextToggle::OnDisable() { // removes only its own subscription, because the page listens to the same toggle
    if (m_BtnToggle) m_BtnToggle->Changed.Remove(ToggleListenerId);
}
void CTextToggle::OnSelect(bool isOn) { m_Txt->Tint = isOn ? m_SelectedColor : m_UnselectedColor; }

void CToggleButton::Start() {
    m_leftMovement = m_rightMovement = startAction = false;
    m_ButtonState = true;
    m_OnObject->SetActive(true);
    m_OffObject->SetActive(false);
    m_thumbObject->SetLocalPosition(rightMostPosition);
}
void CToggleButton::ToggleButtonReleased() {
    startAction = m_dragOn = false;
    SetButtonPosition();
    m_leftMovement = m_rightMovement = false;
    firstClickposition = secondClickposition = Vec3(0);
}
void CToggleButton::SetButtonState(bool isOn) {
    m_ButtonState = isOn;
    m_TriggerOnOffAnimation = true;
}
void CToggleButton::MoveThumb(bool isOn) {
    m_thumbObject->SetLocalPosition(isOn ? rightMostPosition : leftMostPosition);
    SetButtonState(isOn);
}
void CToggleButton::SetButtonPosition() {
    const float x = m_thumbObject->LocalPosition().x;
    if (x <= leftMostPosition.x || x >= rightMostPosition.x) return;
    m_TriggerOnOffAnimation = true;
    if (m_leftMovement) MoveThumb(false);
    if (m_rightMovement) MoveThumb(true);
}
void CToggleButton::CheckButtonPosition() {
    const float x = m_thumbObject->LocalPosition().x;
    if (x < leftMostPosition.x) MoveThumb(false);
    if (x > rightMostPosition.x) MoveThumb(true);
}
void CToggleButton::Update() {
    if (m_TriggerOnOffAnimation && (time += Time::RealDelta()) > 0.2f) {
        m_OnObject->SetActive(m_ButtonState);
        m_OffObject->SetActive(!m_ButtonState);
    }
    if (startAction && Pointer::WasPressed()) {
        m_dragOn = true;
        firstClickposition = Vec3(Pointer::Pixel(), 0);
    } else if (startAction && Pointer::WasReleased()) {
        m_dragOn = false;
        if (m_leftMovement || m_rightMovement) CheckButtonPosition();
        m_leftMovement = m_rightMovement = false;
    }
    if (!m_dragOn) return;
    secondClickposition = Vec3(Pointer::Pixel(), 0);
    if (secondClickposition.x != firstClickposition.x) {
        m_leftMovement = secondClickposition.x < firstClickposition.x;
        m_rightMovement = !m_leftMovement;
    }
    const float step = m_leftMovement ? -1.0f : m_rightMovement ? 1.0f : 0.0f;
    m_thumbObject->SetLocalPosition(m_thumbObject->LocalPosition() + Vec3(step, 0, 0));
    CheckButtonPosition();
}

void PanelButtonHelper::OnButtonClick(int newIndex) {
    ResetButton(currentIndex, normalText, unselected);
    currentIndex = newIndex;
    ResetButton(currentIndex, selectedText, selected);
}
void PanelButtonHelper::ResetButton(int index, Colour color, std::shared_ptr<const Sprite> sprite) {
    const TabButtons& tab = tabButtons.at(static_cast<size_t>(index));
    tab.buttonText->Tint = color;
    tab.buttonImage->Shown = std::move(sprite);
}

void RunTemplate::ResetElemets() {
    Dot->SetActive(false);
    Run->Object().SetActive(false);
    Run->Text.clear();
}
void RunTemplate::Init(std::string_view run) {
    ResetElemets();
    if (run == "0") return Dot->SetActive(true);
    if (run.starts_with('0')) run.remove_prefix(1); // a wide without other runs, such as "0WD", is shown as "WD"
    Run->Text = run;
    if (run.starts_with("WK")) Run->Text.erase(1, 1); // a wicket is drawn as "W", as on television and under LAST BALLS
    Run->Object().SetActive(true);
}
void RunTemplate::Reset() {
    ResetElemets();
    Object().SetActive(false);
}

DESCRIBE(CUiButton, Clicked, IsSelected)
DESCRIBE(TextSelectionElements, m_Text, m_TxtMeshPro, m_SelectedColor, m_UnselectedColor)
DESCRIBE(CUiUpdateButtonElements, m_ImageSelectionElements, m_TextSelectionElements, m_LockImage, m_SelectedScale,
         m_UnSelectedScale, m_ItemKey)
DESCRIBE_ACTIONS(CUiUpdateButtonElements, OnSelect, OnUnselect, OnCommentatorClick)
DESCRIBE(CUiTab, m_PlayerType, m_ImageSelectionElements, m_TextSelectionElements, m_LockImage, m_SelectedScale, m_UnSelectedScale,
         m_ItemKey)
DESCRIBE(CTextToggle, m_Txt, m_SelectedColor, m_UnselectedColor, m_BtnToggle)
DESCRIBE(CToggleButton, m_baseObject, m_thumbObject, m_OnObject, m_OffObject, rightMostPosition, leftMostPosition)
DESCRIBE_ACTIONS(CToggleButton, ToggleButtonPressed, ToggleButtonReleased)
DESCRIBE(PanelButtonHelper::TabButtons, buttonText, buttonImage)
DESCRIBE(PanelButtonHelper, normalText, selectedText, selected, unselected, tabButtons)
DESCRIBE_ACTIONS(PanelButtonHelper, OnButtonClick)
DESCRIBE(TogglePanelManager::ToggleContent, m_ToggleButton, m_Status, m_OnImage, m_OffImage)
DESCRIBE(TogglePanelManager)
DESCRIBE(RunTemplate, Dot, Run)
DESCRIBE(CInningStrip, m_Title)
