/*
 * Runs the settings page from opening to closing and handles its section tabs and control choices.
 * Init finds out whether a match is paused behind the page, shows the saved values and may request
 * one scroll, which the next OnGameUpdate carries out. From then on, updates measure the sections
 * again and light the tab of the one in view. Choices of batting and bowling controls are written
 * to CGameSettings and Preferences and then reported to analytics if they differ from the old
 * ones; OnMenuInit reads them back from Preferences.
 */
#include "menus/CSettingsPanel.h"
#include "bowling/BowlingEnums.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "economy/Inventory.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "modes/CGameAssistModuleHandler.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/MenuSounds.h"
#include "presentation/QualityLevel.h"
#include "services/AnalyticsController.h"
#include "services/AnalyticsParameters.h"
#include "services/CFrolTamberNetworkManager.h"

using Page = VQ_UIPage_EUIPageId;
using P = AnalyticsParameters;
using Tavmo::Analytics::AnalyticsController;

Ref<CSettingsPanel> CSettingsPanel::Instance;

void CSettingsPanel::Awake() {
    Instance = this;
    // Only the visible caption follows the shuffled track; the option selected in the list is not
    // touched.
    CGameSoundManager::OnShuffledTrackStarted.Add(this, [this](const std::string& name) {
        const auto tracks = m_BackgroundMusicTrackSelectionDropdown;
        if (tracks && tracks->Caption) tracks->Caption->Text = name;
    });
    // The starting level is kept as a name, taken when the page object wakes and not each time the
    // page opens.
    initialGraphicSetting = NameOf(static_cast<eQuality>(m_CurrentSelectedQuality()));
}
void CSettingsPanel::OnDestroy() {
    Inventory::InventoryLoaded.Disconnect(this, &CSettingsPanel::InitializeBackgroundMusicTrackSelection);
}
void CSettingsPanel::Start() { ShowSavedSettings(); }
void CSettingsPanel::Update() {
    // The time step is 0 here, so whatever must move during a paused match cannot rely on
    // a_fDeltaTime. The blinking hand compares clock times instead.
    if (m_IsMatchRunningInBackground) OnGameUpdate(0); // while a match is paused, pages are not updated by the page manager
}

void CSettingsPanel::Init() {
    CLoadingBarPage::Init();
    const auto& state = CGameFSM::S_FSM->CurrentState;
    // The previous state matters only if the settings state is the current one. In other cases
    // `before` stays empty and the page acts as if no match were running.
    const auto before =
        state && state->m_stateEvent == CGameState_StateEvents::SETTINGS_STATE ? state->m_lastState : Ref<CGameState>();
    // This has to be known early: it decides which objects are shown below, whether Update drives
    // the page, whether the bowling page may be initialised and whether the information section
    // can be reached.
    m_IsMatchRunningInBackground = before && (before->m_stateEvent == CGameState_StateEvents::SCORECARD_STATE ||
                                              before->m_stateEvent == CGameState_StateEvents::GAMEPLAY_STATE);
    for (const auto& object : m_NotDuringMatch) object->SetActive(!m_IsMatchRunningInBackground);
    if (m_GameAssistToggleParent) m_GameAssistToggleParent->SetActive(CGameSettings::EnableGameAssist());
    // The counts come from the enums' registered names, so they follow when a control type is
    // added there.
    BowlingInputTypeCount = static_cast<int>(Types::EnumNames(typeid(::BowlingControlType)).size());
    BattingInputTypeCount = static_cast<int>(Types::EnumNames(typeid(::BattingControlType)).size());
    if (DataComparePopup) DataComparePopup->SetActive(false);
    if (m_ReddemConfirmation) m_ReddemConfirmation->SetActive(false);
    ShowSavedSettings();
    PartnerService = FindFirstInScenes<CFrolTamberNetworkManager>();
    // A service that is present but not configured is treated like a missing one. This has to
    // happen before ShowRewards.
    if (PartnerService && !PartnerService->IsConfigured()) PartnerService = {};
    ShowRewards();
    LimitQuality(Device::MemoryInMegabytes());
    if (m_ProfileToggle) m_ProfileToggle->Set(true);
    ShowTracksAfterInventoryLoads();
    if (SettingsMenuOption) SettingsMenuOption->Clear();
    // A user who comes back to the page keeps the scroll position; otherwise the first update
    // scrolls to the controls.
    ShouldScrollToControls = !HasUserComeBack();
}
void CSettingsPanel::DeInit() {
    // The graphics event is sent when the page closes, so several steps up and down during one
    // visit lead to a single call.
    BIEventForGraphicsSettings();
    CLoadingBarPage::DeInit();
}
void CSettingsPanel::OnGameUpdate(float a_fDeltaTime) {
    CLoadingBarPage::OnGameUpdate(a_fDeltaTime);
    // The page scrolls in its first update, because the size of the list is unknown before that.
    if (std::exchange(ShouldScrollToControls, false)) {
        // ScrollTo needs controlsPosition, which is still 0 or left from an earlier layout until
        // the sections are measured.
        FindSectionPositions();
        ScrollTo(controlsPosition);
    }
    OnContentScrollPositionChange();
    if (m_AnimHand && m_BattingToggle && m_BattingToggle->Value()) {
        // While the batting toggle is on, the hand changes between shown and hidden once at least
        // half a second has passed. With the last change at 10.0, an update at 10.4 does nothing
        // and one at 10.5 flips it.
        const auto now = static_cast<float>(Time::Now());
        if (!m_AnimateHand)
            m_AnimHand->SetActive(false);
        else if (now - m_AnimHandLastEnableTime >= 0.5f) {
            m_AnimHand->SetActive(!m_AnimHand->IsActive());
            m_AnimHandLastEnableTime = now;
        }
    }
    ShowRewards();
}
void CSettingsPanel::OnDisable() {
    // Only a page that was opened to point out the batting controls is reset. Otherwise the
    // batting toggle would be switched off each time the page is disabled.
    if (!m_AnimateHand) return;
    if (m_BattingToggle) m_BattingToggle->Set(false);
    m_AnimateHand = false;
    if (m_AnimHand) m_AnimHand->SetActive(false);
}

// Either toggle may be missing, as layouts differ. SetSilently is used so that showing a saved
// value does not count as a tap, which would save it and log it again.
void CSettingsPanel::SetOnOffToggles(const Ref<Toggle>& on, const Ref<Toggle>& off, bool isOn) {
    if (on) on->SetSilently(isOn);
    if (off) off->SetSilently(!isOn);
}
void CSettingsPanel::ShowSavedSettings() {
    SetOnOffToggles(m_MusicOnToggle, m_MusicOffToggle, CGameSettings::m_CanPlayMusic());
    SetOnOffToggles(m_SFXOnToggle, m_SFXOffToggle, CGameSettings::m_CanPlaySfx());
    SetOnOffToggles(m_VibrateOnToggle, m_VibrateOffToggle, CGameSettings::IsHapticFeedBackOn());
    SetOnOffToggles(m_CommentaryOnToggle, m_CommentaryOffToggle, CGameSettings::m_CanPlayCommentary());
    SetOnOffToggles(m_BattingAssistOnToggle, m_BattingAssistOffToggle, CGameSettings::shouldAssistGame());
    SetOnOffToggles(m_MusicTrackShuffleToggle, {}, CGameSettings::m_IsMusicShuffleToggleOn());
    // The pair stands for two control types: D_Pad lights the first toggle, and any other type
    // lights the second.
    SetOnOffToggles(m_BattingDpadToggle, m_BattingTouchToggle, CGameSettings::BattingControlType == ::BattingControlType::D_Pad);
    const auto bowling = CGameSettings::BowlingControlType;
    // The three bowling toggles have no "Off" partner. Each is compared with the same value, so at
    // most one of them is lit.
    SetOnOffToggles(m_BowlingSmallPitchToggle, {}, bowling == ::BowlingControlType::Touch_MiniPitch);
    SetOnOffToggles(m_BowlingSwipeToggle, {}, bowling == ::BowlingControlType::Touch_BowlingPitch);
    SetOnOffToggles(m_BowlingMetersToggle, {}, bowling == ::BowlingControlType::D_Pad);
    RefreshMusicUI();
}

// --- Sections

float CSettingsPanel::ScrollRange() const { return std::max(0.0f, content->Content->Extent().y - content->Window->Extent().y); }
// Finds the scroll positions at which the heading of each section is at the top of the window.
void CSettingsPanel::FindSectionPositions() {
    if (!content) return;
    const Rect list = content->Content->ScreenArea();
    // Screen areas are measured from below, so Y + Height is a top edge. If the top of the list is
    // at 1000, a heading has Y 650 and Height 50, and the screen scale is 2, the result is (1000 -
    // 700) / 2 = 150 layout units. The limit is needed for the last sections, whose headings
    // cannot reach the top of the window. A missing heading counts as the end of the list.
    const auto place = [&](const Ref<SceneObject>& section) {
        if (!section) return ScrollRange();
        const Rect head = section->Get<Rectangle>()->ScreenArea();
        return std::min(ScrollRange(), (list.Y + list.Height - head.Y - head.Height) / Canvas::ScreenScale());
    };
    controlsPosition = place(ControlSettings);
    graphicsPosition = place(GraphicsSettings);
    audioPosition = place(AudioSettings);
    // During a match this section is hidden. The huge value keeps its tab dark and lets the audio
    // tab stay lit to the end of the list.
    infoPosition = m_IsMatchRunningInBackground ? std::numeric_limits<float>::max() : place(InformationSettings);
}
void CSettingsPanel::ScrollTo(float offsetInLayoutUnits) {
    // Progress is 1 at the top and 0 at the bottom, so the offset is turned round. With a range of
    // 800, an offset of 200 gives 1 - 200 / 800 = 0.75.
    if (content && ScrollRange() > 0) content->SetProgress({0, 1 - offsetInLayoutUnits / ScrollRange()});
}
void CSettingsPanel::OnContentScrollPositionChange() {
    if (!content) return;
    // The positions are measured again before use, because the layout may have changed since the
    // last update.
    FindSectionPositions();
    const float now = (1 - content->Progress().y) * ScrollRange() + 1; // 1 is added in case of rounding errors
    const auto light = [now](const Ref<Toggle>& tab, float head, float end) {
        if (!tab) return;
        // The start belongs to a section and the end does not, so neighbouring tabs are not lit
        // together. With graphics at 300 and audio at 700, a scroll to 300 gives `now` = 301 and
        // lights graphics. If two sections share one position, the first has an empty span and the
        // later one is lit.
        tab->SetSilently(head <= now && now < end);
        if (now > head + 3) tab->Chosen = false; // it stays lit, but can be tapped to return to the head of its section
    };
    light(m_ControlToggle, controlsPosition, graphicsPosition);
    light(m_GraphicsToggle, graphicsPosition, audioPosition);
    light(m_AudioToggle, audioPosition, infoPosition);
    light(m_InfoToggle, infoPosition, std::numeric_limits<float>::infinity());
}
// The tab handlers react only to being switched on, since switching a tab off must not scroll the
// list. They rely on the positions measured by the latest update.
void CSettingsPanel::OnClickControlToggle(bool isOn) {
    if (isOn) ScrollTo(controlsPosition);
}
void CSettingsPanel::OnToggleGraphicSettings(bool isOn) {
    if (isOn) ScrollTo(graphicsPosition);
}
void CSettingsPanel::OnClickAudio(bool isOn) {
    if (!isOn) return;
    MenuSounds::PlayClick();
    ScrollTo(audioPosition);
}
void CSettingsPanel::OnClickInformationSettings(bool isOn) {
    if (isOn) ScrollTo(infoPosition);
}
void CSettingsPanel::OnClickCross() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->onMenuSettingsBackClick();
}
void CSettingsPanel::OnClickSettingsAlertCloseButton() {
    if (SaveSettingsPanel) SaveSettingsPanel->SetActive(false);
}

// --- Controls

void CSettingsPanel::InitBowlingControlPage() const {
    // during a match, the page with the bowling controls is initialised when the match goes on
    if (m_IsMatchRunningInBackground) return;
    if (const auto page = VQ_UIManager::Instance()->GetPagebyID(Page::BOWLING_CONTROL_PAGE)) page->Init();
}
void CSettingsPanel::OnMenuInit() {
    // The default of -1 means that nothing was saved, as 0 can be a real control type. The type
    // already in CGameSettings is then kept.
    if (const int bowling = Preferences::Get("BowlingControlSettings", -1); bowling >= 0) {
        CGameSettings::BowlingControlType = static_cast<::BowlingControlType>(bowling);
        InitBowlingControlPage();
    }
    if (const int batting = Preferences::Get("BattingControlSettings", -1); batting >= 0) {
        CGameSettings::BattingControlType = static_cast<::BattingControlType>(batting);
        SetOnOffToggles(m_BattingDpadToggle, m_BattingTouchToggle,
                        CGameSettings::BattingControlType == ::BattingControlType::D_Pad);
    }
}
// This only starts the hint: OnGameUpdate makes the hand blink, and OnDisable ends it and switches
// the toggle off again.
void CSettingsPanel::SelectBattingControlToggle() {
    if (m_BattingToggle) m_BattingToggle->Set(true);
    m_AnimateHand = true;
}
void CSettingsPanel::OnClickDPadToggle(bool isOn) {
    if (!isOn) return; // this function is also called for the toggle that is switched off
    // The order matters: OnClickApplyControls reads the selected type and records the old one, and
    // the log call afterwards compares the two.
    selectedBattingType = static_cast<int>(::BattingControlType::D_Pad);
    OnClickApplyControls();
    LogBattingControlChangeBIEvent();
}
void CSettingsPanel::OnClickTouchToggle(bool isOn) {
    if (!isOn) return;
    selectedBattingType = static_cast<int>(::BattingControlType::Touch);
    OnClickApplyControls();
    LogBattingControlChangeBIEvent();
}
void CSettingsPanel::OnClickSmallPitchToggle(bool isOn) {
    if (isOn) SelectBowlingControl(::BowlingControlType::Touch_MiniPitch);
}
void CSettingsPanel::OnClickSwipeToggle(bool isOn) {
    if (isOn) SelectBowlingControl(::BowlingControlType::Touch_BowlingPitch);
}
void CSettingsPanel::OnClickMetersToggle(bool isOn) {
    if (isOn) SelectBowlingControl(::BowlingControlType::D_Pad);
}
void CSettingsPanel::SelectBowlingControl(::BowlingControlType control) {
    // The old type is taken in the same step that stores the new one.
    // LogBowlingControlChangeBIEvent needs it, and choosing the same type again leaves both equal,
    // so that no event is sent.
    m_OldBowlingControlType = static_cast<int>(std::exchange(CGameSettings::BowlingControlType, control));
    Preferences::Set("BowlingControlSettings", static_cast<int>(control));
    InitBowlingControlPage();
    LogBowlingControlChangeBIEvent();
}
void CSettingsPanel::OnClickApplyControls() {
    // This is a reference, so assigning to it below changes the game's setting itself.
    auto& control = CGameSettings::BattingControlType;
    InitBowlingControlPage();
    Preferences::Set("BowlingControlSettings", static_cast<int>(CGameSettings::BowlingControlType));
    // The name passed on is that of the control in use before this change, so the block must come
    // before the assignment. It is skipped while D_Pad is in use, and the flag keeps it from
    // running again.
    if (!m_IsControlChangedFromSettings && control != ::BattingControlType::D_Pad) {
        m_IsControlChangedFromSettings = true;
        CGameSettings::SetControlsChangedFromSettings(NameOf(control));
    }
    // The old type must be saved before the next line overwrites it, or the log would see no
    // difference.
    m_OldBattingControlType = static_cast<int>(control);
    control = static_cast<::BattingControlType>(selectedBattingType);
    Preferences::Set("BattingControlSettings", selectedBattingType);
}
void CSettingsPanel::OnClickApplyBattingControl() { InitBowlingControlPage(); }
void CSettingsPanel::LogBattingControlChangeBIEvent() {
    const auto before = static_cast<::BattingControlType>(m_OldBattingControlType), now = CGameSettings::BattingControlType;
    // Applying a type that was already in use is not a change and sends nothing.
    if (before != now)
        AnalyticsController::LogEvents("c_control_selected_batting",
                                       {{P::Param_Batting_Control_Old, CUtilities::ToLower(NameOf(before))},
                                        {P::Param_Batting_Control_New, CUtilities::ToLower(NameOf(now))}});
}
void CSettingsPanel::LogBowlingControlChangeBIEvent() {
    const auto before = static_cast<::BowlingControlType>(m_OldBowlingControlType), now = CGameSettings::BowlingControlType;
    if (before != now)
        AnalyticsController::LogEvents("c_control_selected_bowling",
                                       {{P::Param_Bowling_Control_Old, CUtilities::ToLower(NameOf(before))},
                                        {P::Param_Bowling_Control_New, CUtilities::ToLower(NameOf(now))}});
}
void CSettingsPanel::OnClickBattingAssistToggle() {
    using Source = CGameAssistModuleHandler::AssistAnalytics;
    // The value is read before it is stored, so the event gets both the old state and its opposite
    // as the new one.
    const bool before = CGameSettings::shouldAssistGame();
    CGameAssistModuleHandler::LogBattingAssistToggleEvent(Source::AssistAnalytics_Toggle_From_Settings, before, !before);
    // The new value comes from the "On" toggle, and a layout without that toggle stores false.
    // Both toggles are then set from the stored value, so they show what was really saved.
    CGameSettings::SetShouldAssistGame(m_BattingAssistOnToggle && m_BattingAssistOnToggle->Value());
    CGameSettings::SetRemindOfGameAssist(false);
    SetOnOffToggles(m_BattingAssistOnToggle, m_BattingAssistOffToggle, CGameSettings::shouldAssistGame());
}

DESCRIBE(CSettingsPanel, m_PageId, SettingsMenuOption, m_ControlToggle, m_GraphicsToggle, m_AudioToggle, m_InfoToggle,
         m_ProfileToggle, ControlSettings, GraphicsSettings, AudioSettings, InformationSettings, content, DataComparePopup,
         SaveSettingsPanel, m_GameAssistToggleParent, m_NotDuringMatch, m_MusicOnToggle, m_MusicOffToggle, m_SFXOnToggle,
         m_SFXOffToggle, m_VibrateOnToggle, m_VibrateOffToggle, m_CommentaryOnToggle, m_CommentaryOffToggle,
         m_BattingAssistOnToggle, m_BattingAssistOffToggle, m_BattingDpadToggle, m_BattingTouchToggle, m_BattingToggle,
         m_AnimHand, m_AnimateHand, m_MusicTrackShuffleToggle, m_BackgroundMusicTrackSelectionDropdown, m_TrackPanelDisabledImage,
         CurrentGraphicSettings, m_BowlingSmallPitchToggle, m_BowlingSwipeToggle, m_BowlingMetersToggle, GfxLowButton,
         GFXHighButton, m_Rewards, m_PromoCodeField, m_TamberGoldBalance, m_ReddemMsg, m_ReddemConfirmation)
DESCRIBE_ACTIONS(CSettingsPanel, OnClickDecreaseGraphics, OnClickIncreaseGraphics, OnMusicToggle, OnSFXToggle, OnVibrationToggle,
                 OnCommentaryToggle, OnToggleMusicTrackShuffle, HandleBackgroundMusicSelection, OnClickDPadToggle,
                 OnClickTouchToggle, OnClickSmallPitchToggle, OnClickSwipeToggle, OnClickMetersToggle, OnClickBattingAssistToggle,
                 OnClickControlToggle, OnToggleGraphicSettings, OnClickAudio, OnClickInformationSettings, OnClickInfo,
                 OnClickSupport, OnClickGlobalTerms, OnClickGlobalPrivacyPolicy, OnClickAddendumPrivacyPolicy, OnClickTermsToGTOU,
                 OnClickApplyControls, OnClickApplyBattingControl, UppercaseText, OnClickApply, OnClickRedeem, OnClickOkay,
                 OnClickCross, OnClickSettingsAlertCloseButton)
