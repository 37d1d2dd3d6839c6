#pragma once
#include "flow/CLoadingBarPage.h"

class Button;
class CFrolTamberNetworkManager;
class Dropdown;
class Group;
class Label;
class ScrollView;
class TextField;
class Toggle;
class ToggleGroup;
enum class BowlingControlType;

// The settings page: controls, graphics, sound and information. Each change is saved at once.
class CSettingsPanel : public CLoadingBarPage {
public:
    static Ref<CSettingsPanel> Instance;

    // Some layouts have one toggle for each setting, and no "Off" toggles. Others have a pair for ON and OFF.
    Ref<Toggle> m_MusicOnToggle, m_MusicOffToggle, m_SFXOnToggle, m_SFXOffToggle, m_VibrateOnToggle, m_VibrateOffToggle;
    Ref<Toggle> m_CommentaryOnToggle, m_CommentaryOffToggle, m_BattingAssistOnToggle, m_BattingAssistOffToggle;
    static const char* GetLableString(bool isOn) { return isOn ? "ON" : "OFF"; }

    // --- The sections of the page, and the list that contains them
    Ref<ToggleGroup> SettingsMenuOption;
    Ref<Toggle> m_ControlToggle, m_GraphicsToggle, m_AudioToggle, m_InfoToggle, m_ProfileToggle;
    Ref<SceneObject> ControlSettings, GraphicsSettings, AudioSettings, InformationSettings; // the headings of the page's sections
    Ref<ScrollView> content;
    // scroll positions at which the sections begin, in layout units
    float controlsPosition = 0, graphicsPosition = 0, audioPosition = 0, infoPosition = 0;
    bool isDataComparePopupOn = false; // true while the user chooses between two balances; the back key is then ignored
    Ref<SceneObject> DataComparePopup, SaveSettingsPanel;
    bool m_IsMatchRunningInBackground = false;
    std::vector<Ref<SceneObject>> m_NotDuringMatch; // account, purchases and documents: hidden while a match is paused

    // Defined in CSettingsPanel.cpp: the page, its sections, controls
    void Init() override;
    void DeInit() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnMenuInit(); // applies the saved controls
    void OnClickControlToggle(bool isOn);
    void OnToggleGraphicSettings(bool isOn);
    void OnClickAudio(bool isOn);
    void OnClickInformationSettings(bool isOn);
    void OnToggleProfileSettings(bool) {}
    void OnContentScrollPositionChange();
    void OnClickCross();
    void OnClickSettingsAlertCloseButton();

    Ref<Toggle> m_BattingDpadToggle, m_BattingTouchToggle, m_BattingToggle;
    // the hand blinks beside the batting controls while `m_AnimateHand` is true
    Ref<SceneObject> m_GameAssistToggleParent, m_AnimHand;
    bool m_AnimateHand = false, m_IsControlChangedFromSettings = false;
    float m_AnimHandLastEnableTime = 0;
    int selectedBattingType = 0, m_OldBattingControlType = 0, m_OldBowlingControlType = 0;
    int BattingInputTypeCount = 0, BowlingInputTypeCount = 0;
    void SelectBattingControlToggle(); // called by the tutorial, to point out the batting controls
    void OnClickDPadToggle(bool isOn);
    void OnClickTouchToggle(bool isOn);
    Ref<Toggle> m_BowlingSmallPitchToggle, m_BowlingSwipeToggle, m_BowlingMetersToggle;
    void OnClickSmallPitchToggle(bool isOn);
    void OnClickSwipeToggle(bool isOn);  // for bowling: swipes on the pitch
    void OnClickMetersToggle(bool isOn); // for bowling: the meters for speed and swing
    void OnClickApplyControls();
    void OnClickApplyBattingControl();
    void OnClickBattingAssistToggle();
    void LogBattingControlChangeBIEvent();
    void LogBowlingControlChangeBIEvent();

    // Defined in CSettingsPanel_Graphics.cpp: the graphics level
    int16_t MaxQualityLevel = 5;
    std::string initialGraphicSetting;
    bool m_isGraphicsSettingsChanged = false;
    Ref<Label> CurrentGraphicSettings;
    Ref<Button> GfxLowButton, GFXHighButton;
    static int m_CurrentSelectedQuality();
    static void SetCurrentSelectedQuality(int level);
    static void SetQualitySettingOnLaunch(); // applies the level that the user has chosen, else the device's default
    void LimitQuality(int memory);           // limits the graphics level by the device's memory in megabytes
    void InitGraphicsUIElements();
    static void SetQuilitySettings(int level);
    void OnClickDecreaseGraphics();
    void OnClickIncreaseGraphics();
    void OnClickApplyGraphics();
    bool canSkipGraphicsLevel() const { return m_CurrentSelectedQuality() == 4; }
    void UpdateGraphicChangeButtonStatus();
    void UpdateGraphicsText();
    void BIEventForGraphicsSettings();

    // Defined in CSettingsPanel_Sound.cpp: music, sound effects, vibration and commentary
    Ref<Toggle> m_MusicTrackShuffleToggle;
    Ref<Dropdown> m_BackgroundMusicTrackSelectionDropdown;
    Ref<SceneObject> m_TrackPanelDisabledImage; // covers the list of music tracks while music is off
    void OnMusicToggle();
    void OnSFXToggle();
    void OnVibrationToggle();
    void OnCommentaryToggle();
    void OnMusicToggleButtonClicked(bool isOn);
    void OnSFXToggleButtonClicked(bool isOn);
    void OnVibrationToggleButtonClicked(bool isOn);
    void OnCommentaryToggleButtonClicked(bool isOn);
    void OnToggleMusicTrackShuffle(bool isOn);
    void HandleBackgroundMusicSelection(int option);
    void InitializeBackgroundMusicTrackSelection();

    // Defined in CSettingsPanel_Links.cpp: documents, support, and the partner's rewards
    Ref<Group> m_Rewards; // only visible if the partner's service is available
    Ref<TextField> m_PromoCodeField;
    Ref<Label> m_TamberGoldBalance, m_ReddemMsg;
    Ref<SceneObject> m_ReddemConfirmation;
    void OnClickInfo();
    void OnClickSupport();
    Routine OnUserSupport();
    void OnClickGlobalTerms();
    void OnClickGlobalPrivacyPolicy();
    void OnClickAddendumPrivacyPolicy() { OnClickGlobalPrivacyPolicy(); }
    void OnClickTermsToGTOU() { OnClickGlobalPrivacyPolicy(); }
    void UppercaseText();
    void OnClickApply();
    void OnClickRedeem();
    void OnClickOkay();
    void ShowReddemConfirmationPopup(const std::string& message);

protected:
    void Awake() override;
    void Start() override;
    void Update() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    void ShowSavedSettings();
    void ShowRewards();
    void RefreshMusicUI();
    void ShowTracksAfterInventoryLoads();
    void FindSectionPositions();
    void ScrollTo(float offsetInLayoutUnits);
    float ScrollRange() const; // how far the list can be scrolled, in layout units
    void InitBowlingControlPage() const;
    void SelectBowlingControl(::BowlingControlType control);
    bool ShouldScrollToControls = false;
    Ref<CFrolTamberNetworkManager> PartnerService;
    static void SetOnOffToggles(const Ref<Toggle>& on, const Ref<Toggle>& off, bool isOn);
};
