#include "data/CGameSettings_Features.h"
#include "foundation/CUtilities_Text.h"
#include "menus/CSettingsPanel.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/AdaptiveQuality.h"
#include "presentation/QualityLevel.h"
#include "services/AnalyticsController.h"
#include "services/AnalyticsParameters.h"

using P = AnalyticsParameters;

namespace {
std::string QualityLevelName(int level) { return NameOf(static_cast<eQuality>(level)); }
} // namespace

int CSettingsPanel::m_CurrentSelectedQuality() {
    return Preferences::Get("QualityLevelKey",
                            std::min<int>(CGameSettings::DefaultQualitySettings, AdaptiveQuality::HighestQualityLevel()));
}
void CSettingsPanel::SetCurrentSelectedQuality(int level) { Preferences::Set("QualityLevelKey", level); }
// Returns the highest graphics level for a device with this much memory. With little memory the default is limited to it, too.
static int LimitQualityByMemory(int memoryInMegabytes) {
    if (memoryInMegabytes > 4096) return static_cast<int>(eQuality::Ultra);
    const int highest = memoryInMegabytes <= 3072 ? 1 : 2;
    CGameSettings::DefaultQualitySettings = std::min(CGameSettings::DefaultQualitySettings, highest);
    return highest;
}
void CSettingsPanel::SetQualitySettingOnLaunch() {
    // without a graphics chip, the lowest level is the default
    if (Device::DrawsInSoftware()) CGameSettings::DefaultQualitySettings = 1;
    LimitQualityByMemory(Device::MemoryInMegabytes());
    SetQuilitySettings(m_CurrentSelectedQuality());
}
void CSettingsPanel::LimitQuality(int memory) {
    MaxQualityLevel = static_cast<int16_t>(LimitQualityByMemory(memory));
    InitGraphicsUIElements();
}
void CSettingsPanel::InitGraphicsUIElements() {
    SetQuilitySettings(m_CurrentSelectedQuality());
    UpdateGraphicChangeButtonStatus();
    UpdateGraphicsText();
}
void CSettingsPanel::SetQuilitySettings(int level) {
    // Players have simple round shadows on the lowest level, and always under floodlights, which cast no shadows.
    CGameSettings::EnableBlobShadow = level < 2 || RenderingSettings::FloodlitAreaRadius > 0;
    // On devices with little memory, the lowest level is reduced even further.
    const bool isWeak = level == 1 && Device::MemoryInMegabytes() <= 2048;
    if (Application::Arguments().GraphicsTier < 0)
        RenderingSettings::SetQuality(isWeak ? 0 : level); // a graphics level given on the command line has priority
}
// The "very high" level (4) is skipped, because it hardly differs from its neighbours.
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
    std::string shown = CUtilities::ToUpper(QualityLevelName(m_CurrentSelectedQuality()));
    if (shown.starts_with("VERY")) shown.insert(4, " ");
    if (CurrentGraphicSettings) CurrentGraphicSettings->Text = shown;
}
void CSettingsPanel::BIEventForGraphicsSettings() {
    const std::string now = QualityLevelName(m_CurrentSelectedQuality());
    if (!m_isGraphicsSettingsChanged || now == initialGraphicSetting) return;
    Tavmo::Analytics::AnalyticsController::LogEvents(
        "c_control_change_graphics_settings",
        {{P::Param_Setting_From, CUtilities::ToLower(initialGraphicSetting)}, {P::Param_Setting_To, CUtilities::ToLower(now)}});
    initialGraphicSetting = now;
    m_isGraphicsSettingsChanged = false;
}
