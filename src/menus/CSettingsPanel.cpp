#include "menus/CSettingsPanel.h"
#include "data/CGameSettings.h"
#include "economy/Inventory.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/VQ_UIManager.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "presentation/QualityLevel.h"
#include "services/AnalyticsController.h"
#include "services/AnalyticsParameters.h"
#include "services/PlatformServices.h"

using enum VQ_UIPage_EUIPageId;
using P = AnalyticsParameters;

Ref<CSettingsPanel> CSettingsPanel::Instance;

namespace {
constexpr const char* TermsPage = "https://cricket.invalid/terms"; // settings of the release
constexpr const char* PrivacyPage = "https://cricket.invalid/privacy";
std::string LevelName(int level) { return NameOf(static_cast<eQuality>(level)); }
std::string Form(const std::string& text) { // for a link: blanks too
    std::string out;
    for (const char letter : text) {
        if (std::isalnum(static_cast<unsigned char>(letter)) || std::strchr("-_.", letter)) {
            out += letter;
            continue;
        }
        static constexpr const char* digits = "0123456789ABCDEF";
        const auto byte = static_cast<unsigned char>(letter);
        out += {'%', digits[byte >> 4], digits[byte & 15]};
    }
    return out;
}
} // namespace

void CSettingsPanel::Awake() {
    Instance = this;
    initialGraphicSetting = LevelName(m_CurrentSelectedQuality());
}
void CSettingsPanel::Start() {
    Show();
    if (Inventory::isLoaded)
        InitializeBackgroundMusicTrackSelection();
    else
        Inventory::InventoryLoaded.Connect(this, &CSettingsPanel::InitializeBackgroundMusicTrackSelection);
}
void CSettingsPanel::Init() {
    CLoadingBarPage::Init();
    const auto state = CGameFSM::S_FSM->CurrentState;
    m_IsMatchRunningInBackground =
        state && state->m_lastState && state->m_lastState->m_stateEvent == CGameState_StateEvents::SCORECARD_STATE;
    if (m_GameAssistToggleParent) m_GameAssistToggleParent->SetActive(CGameSettings::EnableGameAssist());
    Show();
    InitGraphicsUIElements();
    InitializeBackgroundMusicTrackSelection();
    if (m_List) m_List->SetProgress({0, 1});
    LastMarked.clear();
}
void CSettingsPanel::DeInit() {
    BIEventForGraphicsSettings();
    CLoadingBarPage::DeInit();
}
void CSettingsPanel::OnGameUpdate(float a_fDeltaTime) {
    CLoadingBarPage::OnGameUpdate(a_fDeltaTime);
    MarkSection();
}

void CSettingsPanel::Show() {
    for (const auto& [toggle, isOn] : std::initializer_list<std::pair<Ref<Toggle>, bool>>{
             {m_MusicOnToggle, CGameSettings::m_CanPlayMusic()},
             {m_SFXOnToggle, CGameSettings::m_CanPlaySfx()},
             {m_VibrateOnToggle, CGameSettings::IsHapticFeedBackOn()},
             {m_CommentaryOnToggle, CGameSettings::m_CanPlayCommentary()},
             {m_BattingAssistOnToggle, CGameSettings::shouldAssistGame()},
             {m_MusicTrackShuffleToggle, CGameSettings::m_IsMusicShuffleToggleOn()},
             {m_BattingDpadToggle, CGameSettings::BattingControlType == BattingControlType::D_Pad},
             {m_BattingTouchToggle, CGameSettings::BattingControlType == BattingControlType::Touch}})
        if (toggle) toggle->SetSilently(isOn);
    RefreshMusicUI();
}

// --- Graphics

int CSettingsPanel::m_CurrentSelectedQuality() {
    return Preferences::Get("QualityLevelKey", CGameSettings::DefaultQualitySettings);
}
void CSettingsPanel::SetCurrentSelectedQuality(int level) { Preferences::Set("QualityLevelKey", level); }
void CSettingsPanel::SetQualitySettingOnLaunch() {
    const int memory = Device::MemoryInMegabytes();
    MaxQualityLevel = 5;
    if (memory <= 4096) MaxQualityLevel = static_cast<int16_t>(CGameSettings::DefaultQualitySettings = memory <= 3072 ? 1 : 2);
    InitGraphicsUIElements();
}
void CSettingsPanel::InitGraphicsUIElements() {
    SetQuilitySettings(m_CurrentSelectedQuality());
    UpdateGraphicChangeButtonStatus();
    UpdateGraphicsText();
}
void CSettingsPanel::SetQuilitySettings(int level) {
    CGameSettings::EnableBlobShadow = level < 2;
    if (Application::Asked().Tier < 0) Scenery::SetQuality(level); // the command line comes first
}
void CSettingsPanel::OnClickDecreaseGraphics() {
    int level = m_CurrentSelectedQuality() - 1;
    if (level == 4) level = 3;
    if (MaxQualityLevel != 0) level %= MaxQualityLevel;
    SetCurrentSelectedQuality(std::max(level, 1));
    OnClickApplyGraphics();
}
void CSettingsPanel::OnClickIncreaseGraphics() {
    int level = m_CurrentSelectedQuality() + 1;
    if (level == 4) level = 5;
    SetCurrentSelectedQuality(level % (MaxQualityLevel + 1));
    OnClickApplyGraphics();
}
void CSettingsPanel::OnClickApplyGraphics() {
    m_isGraphicsSettingsChanged = true;
    InitGraphicsUIElements();
}
void CSettingsPanel::UpdateGraphicChangeButtonStatus() {
    if (GfxLowButton) GfxLowButton->IsUsable = m_CurrentSelectedQuality() > 1;
    if (GFXHighButton) GFXHighButton->IsUsable = m_CurrentSelectedQuality() < MaxQualityLevel;
}
void CSettingsPanel::UpdateGraphicsText() {
    if (CurrentGraphicSettings) CurrentGraphicSettings->Text = CUtilities::ToUpper(LevelName(m_CurrentSelectedQuality()));
}
void CSettingsPanel::BIEventForGraphicsSettings() {
    const std::string now = LevelName(m_CurrentSelectedQuality());
    if (!m_isGraphicsSettingsChanged || now == initialGraphicSetting) return;
    AnalyticsController::LogEvents(
        "c_control_change_graphics_settings",
        {{P::Param_Setting_From, CUtilities::ToLower(initialGraphicSetting)}, {P::Param_Setting_To, CUtilities::ToLower(now)}});
    initialGraphicSetting = now;
    m_isGraphicsSettingsChanged = false;
}

// --- Sound

void CSettingsPanel::RefreshMusicUI() {
    const bool isOn = CGameSettings::m_CanPlayMusic();
    if (isOn) MenuSounds::PlayMusic();
    if (m_TrackPanelDisabledImage) m_TrackPanelDisabledImage->SetActive(!isOn);
    if (m_MusicTrackShuffleToggle) m_MusicTrackShuffleToggle->IsUsable = isOn;
    if (m_BackgroundMusicTrackSelectionDropdown)
        m_BackgroundMusicTrackSelectionDropdown->IsUsable = isOn && !CGameSettings::m_IsMusicShuffleToggleOn();
}
void CSettingsPanel::OnMusicToggle(bool isOn) {
    CGameSettings::SetCanPlayMusic(isOn);
    RefreshMusicUI();
}
void CSettingsPanel::OnSFXToggle(bool isOn) { CGameSettings::SetCanPlaySfx(isOn); }
void CSettingsPanel::OnVibrationToggle(bool isOn) {
    CGameSettings::SetIsHapticFeedBackOn(isOn);
    if (isOn) Pulse();
}
void CSettingsPanel::OnCommentaryToggle(bool isOn) { CGameSettings::SetCanPlayCommentary(isOn); }
void CSettingsPanel::InitializeBackgroundMusicTrackSelection() {
    Inventory::InventoryLoaded.Disconnect(this, &CSettingsPanel::InitializeBackgroundMusicTrackSelection);
    if (!m_BackgroundMusicTrackSelectionDropdown) return;
    m_BackgroundMusicTrackSelectionDropdown->SetOptions(MenuSounds::Tracks());
    m_BackgroundMusicTrackSelectionDropdown->SetSilently(MenuSounds::CurrentTrack());
}
void CSettingsPanel::OnToggleMusicTrackShuffle(bool isOn) {
    CGameSettings::SetIsMusicShuffleToggleOn(isOn);
    if (isOn) MenuSounds::Shuffle();
    RefreshMusicUI();
    InitializeBackgroundMusicTrackSelection();
}
void CSettingsPanel::HandleBackgroundMusicSelection(int option) { MenuSounds::PlayTrack(option); }

// --- Controls

void CSettingsPanel::OnMenuInit() {
    if (const int bowling = Preferences::Get("BowlingControlSettings", -1); bowling >= 0)
        CGameSettings::BowlingControlType = static_cast<::BowlingControlType>(bowling);
    if (const int batting = Preferences::Get("BattingControlSettings", -1); batting >= 0)
        CGameSettings::BattingControlType = static_cast<::BattingControlType>(batting);
    Show();
}
void CSettingsPanel::OnClickDPadToggle(bool isOn) {
    if (isOn) ApplyControls(static_cast<int>(BattingControlType::D_Pad));
}
void CSettingsPanel::OnClickTouchToggle(bool isOn) {
    if (isOn) ApplyControls(static_cast<int>(BattingControlType::Touch));
}
void CSettingsPanel::ApplyControls(int battingControl) {
    selectedBattingType = battingControl;
    Preferences::Set("BowlingControlSettings", static_cast<int>(CGameSettings::BowlingControlType));
    if (!HasRecordedControls && CGameSettings::BattingControlType != BattingControlType::D_Pad) {
        HasRecordedControls = true;
        CGameSettings::SetControlsChangedFromSettings(NameOf(CGameSettings::BattingControlType));
    }
    m_OldBattingControlType = static_cast<int>(CGameSettings::BattingControlType);
    CGameSettings::BattingControlType = static_cast<::BattingControlType>(battingControl);
    Preferences::Set("BattingControlSettings", battingControl);
    if (m_OldBattingControlType != battingControl)
        AnalyticsController::LogEvents(
            "c_control_selected_batting",
            {{P::Param_Batting_Control_Old,
              CUtilities::ToLower(NameOf(static_cast<::BattingControlType>(m_OldBattingControlType)))},
             {P::Param_Batting_Control_New, CUtilities::ToLower(NameOf(CGameSettings::BattingControlType))}});
}
void CSettingsPanel::OnClickBattingAssistToggle(bool isOn) {
    CGameSettings::SetShouldAssistGame(isOn);
    CGameSettings::SetRemindOfGameAssist(false);
}

// --- Sections and links

void CSettingsPanel::ScrollTo(const Ref<SceneObject>& section) {
    if (!m_List || !section) return;
    const auto shape = section->Get<Rectangle>();
    const auto& content = m_List->Content;
    const Rect whole = content->OnScreen(), part = shape->OnScreen();
    const float room = content->Extent().y - m_List->Window->Extent().y;
    const float below = (whole.Y + whole.Height - part.Y - part.Height) / Canvas::ScreenScale();
    if (room > 0) m_List->SetProgress({0, 1 - std::clamp(below / room, 0.0f, 1.0f)});
    m_List->Velocity = Vec2(0);
}
void CSettingsPanel::MarkSection() { // the last one whose head is in the upper half
    if (!m_List) return;
    const Rect window = m_List->Window->OnScreen();
    Ref<Toggle> marked = m_ControlToggle;
    for (const auto& [section, toggle] : std::initializer_list<std::pair<Ref<SceneObject>, Ref<Toggle>>>{
             {m_Graphics, m_GraphicsToggle}, {m_Audio, m_AudioToggle}, {m_Info, m_InfoToggle}})
        if (section) {
            const Rect head = section->Get<Rectangle>()->OnScreen();
            if (head.Y + head.Height > window.Y + window.Height * 0.55f) marked = toggle;
        }
    if (m_List->Progress().y <= 0.01f && m_InfoToggle) marked = m_InfoToggle;
    if (!marked || marked->Object().Name == LastMarked) return;
    LastMarked = marked->Object().Name;
    for (const auto& toggle : {m_ControlToggle, m_GraphicsToggle, m_AudioToggle, m_InfoToggle})
        if (toggle) toggle->SetSilently(toggle == marked);
}
void CSettingsPanel::OnClickControlToggle(bool isOn) {
    if (isOn) ScrollTo(m_Controls);
}
void CSettingsPanel::OnToggleGraphicSettings(bool isOn) {
    if (isOn) ScrollTo(m_Graphics);
}
void CSettingsPanel::OnClickAudio(bool isOn) {
    if (isOn) ScrollTo(m_Audio);
}
void CSettingsPanel::OnClickInformationSettings(bool isOn) {
    if (isOn) ScrollTo(m_Info);
}
void CSettingsPanel::OnClickInfo() {
    MenuSounds::Button();
    VQ_UIManager::Instance()->ShowPage(INFORMATION_PANEL);
}
void CSettingsPanel::OnClickSupport() {
    MenuSounds::Button();
    Application::OpenLink(SupportMail::Address());
}
void CSettingsPanel::OnClickGlobalTerms() {
    MenuSounds::Button();
    Application::OpenLink(TermsPage);
}
void CSettingsPanel::OnClickGlobalPrivacyPolicy() {
    MenuSounds::Button();
    Application::OpenLink(PrivacyPage);
}
void CSettingsPanel::OnClickCross() {
    MenuSounds::Button();
    CGameFSM::S_FSM->onMenuSettingsBackClick();
}

std::string SupportMail::Body() {
    const bool isPlatform = Preferences::Get("LOGIN_TYPE", "") == "GPG_LOGIN";
    return "Please type your message here\nMessage: \n\n\n\n\n\n\n________\n\nPlease Do Not Modify Below Information\n\nApp "
           "Version: " +
           Application::Version() + "\n\nLogin Type: " + (isPlatform ? "Google Play Games" : "Guest") +
           "\n\nPlayer ID: " + Preferences::Get("PLAYER_ID", "") + "\n\nDevice Name: " + Device::Name() +
           "\n\nOS Version: " + Device::System() + "\n\n________";
}
std::string SupportMail::Address() {
    return "mailto:support@cricket.invalid?subject=" + Form(Application::ProductName() + " - Customer Support Ticket.") +
           "&body=" + Form(Body());
}

namespace {
void OpenPage(const char* address) {
    MenuSounds::Button();
    Application::OpenLink(address);
}
} // namespace
void CInformationPanel::OnClick1() { OpenPage(TermsPage); }
void CInformationPanel::OnClick2() { OpenPage("https://cricket.invalid/supplemental-terms"); }
void CInformationPanel::OnClick3() { OpenPage(PrivacyPage); }
void CInformationPanel::OnClick4() { OpenPage("https://cricket.invalid/privacy-addendum"); }
void CInformationPanel::OnClickCross() {
    MenuSounds::Button();
    VQ_UIManager::Instance()->HidePage(INFORMATION_PANEL);
}

DESCRIBE(CSettingsPanel, m_PageId, m_ControlToggle, m_GraphicsToggle, m_AudioToggle, m_InfoToggle, m_Controls, m_Graphics,
         m_Audio, m_Info, m_List, m_GameAssistToggleParent, m_MusicOnToggle, m_SFXOnToggle, m_VibrateOnToggle,
         m_CommentaryOnToggle, m_BattingAssistOnToggle, m_BattingDpadToggle, m_BattingTouchToggle, m_MusicTrackShuffleToggle,
         m_BackgroundMusicTrackSelectionDropdown, m_TrackPanelDisabledImage, CurrentGraphicSettings, GfxLowButton, GFXHighButton)
DESCRIBE_ACTIONS(CSettingsPanel, OnClickDecreaseGraphics, OnClickIncreaseGraphics, OnMusicToggle, OnSFXToggle, OnVibrationToggle,
                 OnCommentaryToggle, OnToggleMusicTrackShuffle, HandleBackgroundMusicSelection, OnClickDPadToggle,
                 OnClickTouchToggle, OnClickBattingAssistToggle, OnClickControlToggle, OnToggleGraphicSettings, OnClickAudio,
                 OnClickInformationSettings, OnClickInfo, OnClickSupport, OnClickGlobalTerms, OnClickGlobalPrivacyPolicy,
                 OnClickCross)
DESCRIBE(CInformationPanel, m_PageId)
DESCRIBE_ACTIONS(CInformationPanel, OnClick1, OnClick2, OnClick3, OnClick4, OnClickCross)
