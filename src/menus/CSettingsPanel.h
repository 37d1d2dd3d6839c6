#pragma once
#include "flow/CLoadingBarPage.h"
#include "platform/interface/Interface.h"

// The player's choices. Each is kept at once; nothing waits for a save button.
class CSettingsPanel : public CLoadingBarPage {
public:
    static Ref<CSettingsPanel> Instance;

    Ref<Toggle> m_ControlToggle, m_GraphicsToggle, m_AudioToggle, m_InfoToggle; // the sections
    Ref<SceneObject> m_Controls, m_Graphics, m_Audio, m_Info;                   // where each begins in the list
    Ref<ScrollView> m_List;
    Ref<SceneObject> m_GameAssistToggleParent;
    Ref<Toggle> m_MusicOnToggle, m_SFXOnToggle, m_VibrateOnToggle, m_CommentaryOnToggle, m_BattingAssistOnToggle;
    Ref<Toggle> m_BattingDpadToggle, m_BattingTouchToggle;
    Ref<Toggle> m_MusicTrackShuffleToggle;
    Ref<Dropdown> m_BackgroundMusicTrackSelectionDropdown;
    Ref<SceneObject> m_TrackPanelDisabledImage; // over the tracks while music is off
    Ref<Label> CurrentGraphicSettings;
    Ref<Button> GfxLowButton, GFXHighButton;

    int16_t MaxQualityLevel = 5;
    std::string initialGraphicSetting;
    bool m_isGraphicsSettingsChanged = false, m_IsMatchRunningInBackground = false;
    bool isDataComparePopupOn = false; // it lies above this page, and the back key is not for this one
    int selectedBattingType = 0, m_OldBattingControlType = 0, m_OldBowlingControlType = 0;

    void Init() override;
    void DeInit() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnMenuInit(); // puts the kept controls in force

    // Graphics
    static int m_CurrentSelectedQuality();
    static void SetCurrentSelectedQuality(int level);
    void SetQualitySettingOnLaunch();
    void InitGraphicsUIElements();
    void SetQuilitySettings(int level);
    void OnClickDecreaseGraphics();
    void OnClickIncreaseGraphics();
    void OnClickApplyGraphics();
    bool canSkipGraphicsLevel() const { return m_CurrentSelectedQuality() == 4; }
    void UpdateGraphicChangeButtonStatus();
    void UpdateGraphicsText();
    void BIEventForGraphicsSettings();

    // Sound
    void OnMusicToggle(bool isOn);
    void OnSFXToggle(bool isOn);
    void OnVibrationToggle(bool isOn);
    void OnCommentaryToggle(bool isOn);
    void OnToggleMusicTrackShuffle(bool isOn);
    void HandleBackgroundMusicSelection(int option);
    void InitializeBackgroundMusicTrackSelection();

    // Controls
    void OnClickDPadToggle(bool isOn);
    void OnClickTouchToggle(bool isOn);
    void OnClickBattingAssistToggle(bool isOn);

    // Sections and links
    void OnClickControlToggle(bool isOn);
    void OnToggleGraphicSettings(bool isOn);
    void OnClickAudio(bool isOn);
    void OnClickInformationSettings(bool isOn);
    void OnClickInfo();
    void OnClickSupport();
    void OnClickGlobalTerms();
    void OnClickGlobalPrivacyPolicy();
    void OnClickCross();

protected:
    void Awake() override;
    void Start() override;

private:
    void Show(); // every choice as it is kept
    void RefreshMusicUI();
    void ScrollTo(const Ref<SceneObject>& section);
    void MarkSection();
    void ApplyControls(int battingControl);
    bool HasRecordedControls = false;
    std::string LastMarked;
};

class CInformationPanel : public VQ_UIPage {
public:
    void OnClick1(); // terms of use
    void OnClick2(); // supplemental terms
    void OnClick3(); // privacy policy
    void OnClick4(); // its addendum
    void OnClickCross();
};

namespace SupportMail {
std::string Body();
std::string Address(); // for the device's mail composer, with subject and body
} // namespace SupportMail
